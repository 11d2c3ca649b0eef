#include "demo/server/features/content.h"

#include "demo/server/feature.h"
#include "demo/server/keys.h"

namespace demo {
namespace {

std::string version;

}  // namespace

void offerContent(const std::filesystem::path& folder) {
  version = readWhole(folder / "version").value_or("");
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    Page("content/" + std::filesystem::relative(entry.path(), folder).string(),
         [file = entry.path()](World&, int) { return readWhole(file).value_or(""); });
  }
}

std::string offeredVersion() { return version; }

}  // namespace demo
