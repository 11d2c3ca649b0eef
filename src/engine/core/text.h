#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Numbers as players read them: at most 15 digits (a float 7), never an exponent, the same on every device.
std::string numberText(int64_t number);
std::string numberText(double number);
std::string numberText(float number);

}  // namespace engine
