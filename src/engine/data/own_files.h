// Files of ours that can be had again, whatever others have put in their place.
#pragma once
#include "engine/data/files.h"

namespace engine {

/// Whether a plain file lies there that is no longer than this. 0: nobody knows how long it should be.
bool hasFileUpTo(const Folder& folder, std::string_view name, int64_t size);
/// None without such a file.
Opt<std::string> readUpTo(const Folder& folder, std::string_view name, int64_t size = 64 << 20);

/// Takes away what keeps a file from being written: a folder in its place with all in it, a link that leads
/// out, a file in the place of one of its folders.
void makeRoom(const Folder& folder, std::string_view name);
/// Writes where it has made room.
bool replaceFile(const Folder& folder, std::string_view name, std::string_view bytes);
/// Writes behind what a file has; false when there is none.
bool extendFile(const Folder& folder, std::string_view name, std::string_view bytes);

}  // namespace engine
