/*
 * Lets the stored player id out only if it passes the check, so that a damaged value counts as no
 * player.
 */
#include "framework/StoredIds.h"

#include "engine/data/preferences.h"
#include "framework/Prelude.h"

namespace Kiv::Game::StoredIds {

bool IsPlayer(std::string_view id) {
  constexpr size_t longest = 1024;
  // Unsigned, since a signed char would put the bytes of UTF-8 text below the space and refuse
  // them.
  return !trimmed(id).empty() && id.size() <= longest && std::ranges::none_of(id, [](unsigned char c) {
    return c < ' ' || c == 127;
  });
}

std::string Player() {
  std::string stored = preferences().text(account);
  return IsPlayer(stored) ? stored : std::string();
}

}  // namespace Kiv::Game::StoredIds
