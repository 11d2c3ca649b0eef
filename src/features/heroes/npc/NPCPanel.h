#pragma once
#include "features/heroes/npc/NpcBindings.h"
#include "features/heroes/npc/NPCModel.h"

namespace Kiv::UI {

/// How an NPC hero is obtained: a button to claim him, or one that leads to what is still to be done.
struct NpcWayButtons {
  Ref<Button> claim, condition;
  Ref<Text> text;
  Ref<UIImageClip> icon;

  /// Of any binding that names them as the NPC screens do.
  template <class View>
  static NpcWayButtons Of(const View& view) {
    return {view.BtnReceive, view.conditionBg, view.conditionText, view.conditionImg};
  }
  void Bind(GameView& view, std::function<Ref<ConfigNPCInfo>()> shown) const;
  void Show(NPCModel& model, const ConfigNPCInfo& row) const;
  void Hide() const;
};

/// The card of an NPC hero, a ConfigNPCInfo.
class NPCUnlockItem : public UI::View::UINPCUnlockItem {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 private:
  void showOpen(const ConfigNPCInfo& row);
  void showLocked(const ConfigNPCInfo& row);
  void OnShowNPCClick();
};

/// The NPC heroes that the player has or could get next.
class NPCPanel : public UI::View::UINPCPanel {
 public:
  void OnInitialize() override;
  void OnShown() override;
  void RefreshView() override;
  /// Who can be claimed soon, then who is locked, then who has joined.
  List<Ref<ConfigNPCInfo>> Listed() const;
};

/// All about one NPC hero, a ConfigNPCInfo.
class NPCModelDetailPanel : public UI::View::UINPCModelDetailPanel {
 public:
  void OnInitialize() override;
  void RefreshView() override;
  void OnSkillImgClick(int skill);

 private:
  void showJob();
  void showSkills();

  Ref<ConfigNPCInfo> row_;
};

/// Welcomes an NPC hero, a DAONPC.
class NPCObtainSuccessPanel : public UI::View::UINPCObtainSuccessPanel {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 private:
  void closePanel();
};

}  // namespace Kiv::UI
