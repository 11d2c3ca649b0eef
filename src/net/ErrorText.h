#pragma once
#include <cstdint>
#include <string>

namespace Kiv::Networking {

/// What a player reads about a code with which the server refuses.
std::string ErrorText(int code);
/// The same for the http status of a reply that nobody can use.
std::string StatusText(int64_t status);

}  // namespace Kiv::Networking
