#pragma once
#include "assets/VideoPlayerCom.h"
#include "features/heroes/shared/HeroCards.h"
#include "features/heroes/shared/SkillCells.h"
#include "ui/cells/CommonSimpleBox.h"

namespace Kiv::UI {

/// All about one skill of a hero: what it does, what it asks for, and its talents, which are bought here.
class HeroSkillInfoPanel : public UI::View::UIHeroSkillInfoPanel {
 public:
  static constexpr const char* TalentLayout = "UI/Hero/HeroSkillUpgradeItem";
  /// What its owner loads for it.
  static constexpr const char* CellLayouts[] = {
      TalentLayout, HeroOccRequireLevel::LayoutPath, CommonJudgeNumItem::LayoutPath};

  Action<> skillInfoPanelClose;
  Action<const Ref<ConfSkillLevel>&> skillInfoPanelEquip;

  void OnInitialize() override;
  /// `selectJob` is the one that teaches the skill, NONE for a skill outside of the tree.
  void ResetSkillInfo(
      int skillId, const Ref<DAOHero>& heroData, bool bShowEquip, HeroJob selectJob, bool bEquipEnable);
  /// After a talent was bought.
  void ResetSkillTalentTree();
  /// The player has more or less coins than before.
  void RefreshPrice() { SkillUpgradeItemClick(currTalentEnhanceConf); }
  /// From now on talents can only be looked at.
  void HideApplyButton();

  void OnEquipButtonClick() { skillInfoPanelEquip(configData); }
  void OnApllyButtonClick();
  void OnCloseBtnClick();
  void SkillUpgradeItemClick(const Ref<ConfigSkillUpgrade>& conf);
  void StartPlayVideo() { videoPlayer->Play(); }
  void StopPlayVideo() { videoPlayer->Stop(); }
  /// Of the way between two points against the x axis: -180 to below 180 degrees.
  static float GetAngle(Vec2 startPos, Vec2 endPos);

 private:
  Ref<DAOSkill> unlockedSkill() const;
  void ShowSkillBasicInfo(const ConfigNewSkillData& newConfig);
  void showRequirement();
  void showVideo();
  void LoadComplete() { showVideoCover(false); }
  void PlayComplete() { showVideoCover(true); }
  void showVideoCover(bool show);

  void BuildSkillTalentTree(const ConfSkillLevel& config, const Ref<DAOSkill>& daoSkill);
  void BuildLine(const List<Ref<ConfigSkillUpgrade>>& talents, const Ref<DAOSkill>& daoSkill);
  void drawLine(const Node& from, const Node& to, bool isGrey);
  void FindAndSelectNextTalent(const ConfSkillLevel& config, const Ref<DAOSkill>& daoSkill);
  void CancelSkillUpgradeItemSelect() { SkillUpgradeItemClick(nullptr); }

  bool GenerateTalentUpgradeCost();
  bool showItemCost(const ConfigSkillUpgradeCost& cost, int index);
  void showGoldCost(int price);
  void HideAllTalentCostItem();

  Ref<DAOHero> currHeroData;
  HeroJob currSelectJob{};
  Ref<ConfSkillLevel> configData;
  Ref<VideoPlayerCom> videoPlayer;
  Map<int, Ref<HeroSkillUpgradeItem>> upgradeItemStorage;  // by the talent's number
  Ref<ConfigSkillUpgrade> currTalentEnhanceConf;
  List<Ref<CommonJudgeNumItem>> skillTalentCostItem;
  Ref<CombineNeedItemData> goldNeed_;  // of the talent that is for sale; none when it costs no gold
  bool sellsTalents_ = true;
};

}  // namespace Kiv::UI
