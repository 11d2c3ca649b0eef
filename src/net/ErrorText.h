#pragma once
#include <string>

namespace Kiv::Networking {

/// What a player reads about a code with which the server refuses.
std::string ErrorText(int code);

}  // namespace Kiv::Networking
