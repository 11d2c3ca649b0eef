#pragma once
#include <filesystem>

namespace demo {

/// Offers newer content for download: all files of the folder, below "content/".
void offerContent(const std::filesystem::path& folder);
/// Whether there is any, and its version.
std::string offeredVersion();

}  // namespace demo
