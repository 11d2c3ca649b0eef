#pragma once
#include "battle/actors/AvatarInfo.h"
#include "ui/common.h"

namespace UI::View {

struct UIBattleDebugInputView : GameView {
  Child<Dropdown> DpdCaster{this, "*/DpdCaster"};
  Child<Dropdown> DpdSkill{this, "*/DpdSkill"};
  Child<Dropdown> DpdTarget{this, "*/DpdTarget"};
  Child<Button> BtnClose{this, "*/BtnClose"};
  Child<Button> BtnGo{this, "*/BtnGo"};
};

}  // namespace UI::View

namespace Kiv::Battle3 {

/// Offers every actor, each of his skills and every place of the field, whatever the rules say. What was
/// chosen last stays chosen while it is there, but nobody is proposed his own side.
class BattleDebugView : public UI::View::UIBattleDebugInputView {
 public:
  Action<> OnGo, OnClose;
  Ref<AvatarInfo> caster;
  Ref<AvatarSkill> skill;  ///< none for a caster without skills, who cannot go
  Ref<ActorPosition> targetSlot;

  void OnInitialize() override;
  /// Begins a round.
  void SetupActors(const List<Ref<AvatarInfo>>& all);
  void EndRound();

 private:
  void listTargets();
  void chooseCaster(int index);
  void chooseSkill(int index);
  void chooseTarget(int index);
  void showHalos();
  void showHalo(Ref<Node>& halo, const std::string& address, const Ref<Node>& place);
  std::string labelOf(const ActorPosition& place) const;

  List<Ref<AvatarInfo>> actors;
  List<Ref<ActorPosition>> targetSlots;
  Ref<Node> casterHalo_, targetHalo_;
  bool isWaiting_ = false;
};

}  // namespace Kiv::Battle3
