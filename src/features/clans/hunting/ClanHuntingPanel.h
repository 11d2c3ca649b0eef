#pragma once
#include "assets/ModelShowcase.h"
#include "assets/NpcConstructer.h"
#include "features/clans/hunting/ClanHuntingPrivatePanel.h"
#include "features/clans/hunting/ClanHuntingPublicPanel.h"

namespace Kiv::UI {

/// The screen of the clan's hunts: the monster with its skills, levels and rewards, and a tab for each kind
/// of hunt. Its data may be a jump point, whose `level1` is the tab.
class ClanHuntingPanel : public Shows<Ref<ConfigJumpPoint>, UI::View::UIClanHuntingPanel> {
 public:
  static constexpr const char* LEVEL_STRING = "Lv. {0}";

  Action<ClanHuntingType> onRulesClick, onUpgradeHuntingGroundClick;
  Action<> onPublicHuntingRankingClick, onClose;
  Ref<ClanHuntingPublicPanel> publicHuntingPanel;
  Ref<ClanHuntingPrivatePanel> privateHuntingPanel;
  ClanHuntingType currentPanelType = ClanHuntingType::None;

  /// Null while no tab is chosen.
  IClanHuntingPanelPublicAction* currentPanel() const;

  void OnInitialize() override;
  void OnShown() override;
  /// Both the button's action and the hook of closing.
  void OnClose() override;

  void SwitchPanel(ClanHuntingType type);
  /// Counted from 1.
  void SetToggleGroupActive(int index);

  // What the tabs say
  void SetupMonsterLevelDropdown(int currentLevel, const List<int>& levels);
  void SetMonsterSwithButtons(bool previous, bool next);
  void SetMonsterView(const Ref<ConfigMonsterShape>& shape);
  void SetupRewards(int bundleId);

  Task<> SetupMonster(Ref<ConfigMonsterShape> shape);
  void SetupSkills(const Ref<ConfigMonsterShape>& shape);
  void OnLongPressSkill(const Ref<ConfigNewSkillData>& skill);
  void OnLongPressSkillReleased() { SkillTips->setActive(false); }

  // What is passed on to them
  void OnPreviousHunting();
  void OnNextHunting();
  void OnMonsterLevelButtonClick();
  void OnMosterHuntingLevelSelected(int level);

 private:
  template <class Tab>
  Ref<Tab> makeTab(const std::string& layout);
  void showSkill(Node& slot, const Ref<ConfigNewSkillData>& skill);
  void showLevel(Node& entry, int level);

  List<Ref<Node>> skillItems;
  Ref<ModelShowcase> film_;
  Ref<Node> showCase;               // its stage
  std::string currentMonsterModel;  // shown, or on its way
  Ref<MonsterConstructer> currentMonsterConstructer;
  Cells<CommonItemBox> publicItemBoxes;
  bool isClosing_ = false;
};

}  // namespace Kiv::UI
