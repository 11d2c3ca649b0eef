#pragma once
#include "battle/requests/ArenaSides.h"
#include "features/arena/ArenaBindings.h"

namespace Kiv::UI {

/// Presents both sides of a match, then lets it begin. Its data is the ArenaBattleInfo and the server's
/// reply.
class ArenaMatchPopup : public UI::View::UIArenaMatchPopup {
 public:
  void RefreshView() override;

 private:
  void UpdatePlayer(const ArenaPlayerWrapper& side, const Ref<Node>& node);
  void scaleSides(float scale);
  void beginBattle();
  void giveWay();
};

}  // namespace Kiv::UI
