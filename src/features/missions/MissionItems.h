#pragma once
#include "features/missions/MissionBindings.h"
#include "net/records/Missions.h"

namespace Kiv::UI {

/// What the screens show of a mission of the story: the character who gives it, and how many hearts this
/// character has for the player.
struct MissionFace {
  static constexpr int MAX_NPC_HEART_ON_UI = 3;

  /// Hides the picture of a mission without a character.
  static void ShowIcon(const CfgMission& row, const Ref<Image>& icon);
  /// `hearts` holds "ImgHeart1" to "ImgHeart3", each with an empty and a full picture.
  static void ShowHearts(const CfgMission& row, const Ref<Node>& hearts);
  /// A text of the row with its numbers.
  static std::string Text(const CfgMission& row, const std::string& key);
  /// Hearts and the score of the day are shown as rewards, though no table has them.
  static Ref<ConfigReward> Points(int currency, int amount);
};

/// A special or branch mission in the list of the main tab.
class MainMissionItem : public UI::View::UIMainMissionItem {
 public:
  Ref<DAOMissionInfo> mission;

  void SetClickHandler(ClickHandler callback) override;
  void SetData(Value data) override;
  void SetActive(bool active) override;  ///< shows the choice; what is chosen can't be tapped
};

/// A mission of the day with its rewards and its own buttons.
class DailyMissionItem : public UI::View::UIDailyMissionItem {
 public:
  static constexpr int SCORE_CURRENCY = 14;

  Ref<DAOMissionInfo> Info;  ///< none in an empty cell
  Action<const Ref<DAOMissionInfo>&> onClickGo, onClickReceive;

  void OnInitialize() override;
  void SetData(Value data) override;
  void SetActive(bool active) override { SelectedBg->setActive(active); }
  /// Where the score stands; none in an empty cell.
  Ref<Node> ScoreBox() const;

 private:
  void SetupView();
  void SetEmptyData();
  void ShowRewards();

  Child<Image> ImgBg{this, "NormalBg"};  // what is tapped
  Cells<CommonItemBox> itemBoxes;
};

}  // namespace Kiv::UI
