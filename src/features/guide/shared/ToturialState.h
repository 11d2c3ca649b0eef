#pragma once

namespace NSThirdSDK {

/// What the tracking is told of a lesson, or of one of its steps.
enum class ToturialState : int { Start = 1, Complate = 2 };

}  // namespace NSThirdSDK
