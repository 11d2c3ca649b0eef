#pragma once
#include "engine/assets/catalogue.h"

namespace engine {

struct CatalogueFile : Object {
  List<Ref<CatalogueEntry>> entries;
  Map<std::string, std::string> aliases;
  int64_t serial = 0;  // of packaged ones: that of the newest index whose content they hold
};

}  // namespace engine
