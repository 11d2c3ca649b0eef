#pragma once
#include "config/GameConfigMgr.h"
#include "features/clans/ClanRules.h"

namespace Kiv::UI {

/// A tab of the hunting panel. The panel owns the widgets that all hunts have: it passes their taps on, and
/// is told what they show.
class IClanHuntingPanelPublicAction {
 public:
  virtual ~IClanHuntingPanelPublicAction() = default;

  Action<int, const List<int>&> onSetMonsterLevel;  ///< the shown level, and the hunt's other ones
  Action<bool, bool> onSetHuntingSwith;             ///< whether there is a previous hunt, and a next one
  Action<const Ref<ConfigMonsterShape>&> onSetMonsterView;
  Action<int> onSetRewards;  ///< a bundle

  virtual void OnMonsterLevelChanged(int level) = 0;
  virtual void OnPreviousMonsterHunting() = 0;
  virtual void OnNextMonsterHunting() = 0;
  virtual void OnOpen() = 0;
  virtual void OnHide() = 0;

 protected:
  template <class Row>
  void tellPanel(const HuntBrowser<Row>& hunts, const Ref<ConfigMonsterShape>& monster, int rewards) {
    otherLevels = hunts.otherLevels();
    onSetHuntingSwith(bool(hunts.previous()), bool(hunts.next()));
    onSetMonsterView(monster);
    onSetMonsterLevel(hunts.here.level, otherLevels);
    onSetRewards(rewards);
  }

  List<int> otherLevels;  // of the shown hunt
};

}  // namespace Kiv::UI
