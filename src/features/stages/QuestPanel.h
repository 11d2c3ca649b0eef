#pragma once
#include "config/Missions.h"
#include "features/stages/BundleRewardView.h"
#include "features/stages/MapData.h"
#include "features/stages/QuestModel.h"
#include "features/stages/StageBar.h"

class ScrollMapCenter;

namespace Kiv::UI {

class StageInfoPanel;

/// The chapter map: one island at one difficulty, with its stages and star chests. A stage that is selected
/// comes closer and gets a panel beside it.
class QuestPanel : public UI::View::UIQuestPanel {
 public:
  static constexpr int ISLANDS = 7;
  static constexpr float smallScale = 0.7f;  ///< of an island's picture

  Action<> AddEnergy, OnBack, OnShowMissionPanel;
  Action<const Ref<ChapterInfo>&> GoDungeon;
  Action<const Ref<StageInfo>&> GotoBattle, GotoDeploy;
  Action<int, int> OnClaimBundle;  ///< the chest's place, its bundle
  Action<const Ref<ConfigRewardStarItem>&, int> ShowBundle;
  Action<const std::string&> ShowPopupMsg = tellPlayer;
  Ref<ConfigJumpPoint> jump;  ///< until it is carried out

  StageLevel crtLevel = StageLevel::NONE;
  List<Ref<IslandItem>> islandItems;
  Cells<StageBar> stageBars;  ///< a hidden stage stands last
  Ref<BundleRewardView> bundleView;
  Ref<MapPostionInfo> mapPostion;

  /// The one that is shown. The model keeps it for the next visit.
  Ref<ChapterInfo> chapterInfo() const { return questModel->ChapterInfo; }
  void chapterInfo(const Ref<ChapterInfo>& value) { questModel->ChapterInfo = value; }
  /// That of the canvas.
  Ref<Camera> camera() const;

  void OnInitialize() override;
  void RefreshView() override;
  void OnUpdate() override;
  void OnDestroy() override;

  /// Shows what a jump point names.
  void Follow(const Ref<ConfigJumpPoint>& target);
  void RefreshRes();
  /// Which of them are open, and their stars.
  void RefreshIslands();
  void ShowHomeBtn();
  void ShowMissionBtn();
  void RefreshBundleState();
  void OnStageCancel();

  void OnSelectDiff(int index, bool refresh);
  void OnIslandClick(int island);
  void OnStageSelect(int stage);
  void OnStageSelect(StageBar& bar);
  Vec3 GetStagePostion(const Ref<StageInfo>& stage, const Ref<MapPostionInfo>& map) const;
  bool IsIslandLaid() const { return loading_.done(); }

  // For scripts
  /// Sparks for the last stage that has a star.
  void PlayEffectMove();
  static bool HasCurvePosInfo(const List<DrawCurve::CurvePosInfo>& points);

 private:
  void wireControls();
  /// For a player who has not been shown the way home yet. Scripts may make more of it.
  void PlayHomeBtnAnim();
  void OnStarRewardClick(int index, BundleState state);
  List<Ref<ConfigRewardStarItem>> chests() const;
  Task<> starMove(Ref<StageInfo> stage);

  // Which island is shown
  void JumpStage();
  List<Ref<ChapterInfo>> islandsOf(StageLevel level) const;
  Ref<ChapterInfo> chapterToOpen(const List<Ref<ChapterInfo>>& all) const;
  Ref<ChapterInfo> nearestTo(StageLevel level) const;
  Task<> OnDiff();
  void OnChapterSelect(const Ref<ChapterInfo>& chapter);
  void RefreshLevelLock();
  void refreshStages();

  // Its map
  Task<> LoadBg();
  Task<> AfterLoadBg(List<std::string> addresses);
  Task<> showNews();
  void layPieces(const List<Ref<Texture>>& pieces);
  float spread() const;
  void UpdateStageBar(const List<Ref<StageInfo>>& stages);
  Ref<StageBar> placeBar(int index, Vec3 position);
  bool offersHiddenStage(const MapPostionInfo& map) const;
  void ShowHideStage(const Ref<MapPostionInfo>& map, int index);
  void bringIntoView(int stage);
  void followJump();
  Task<> tellComplete();

  // A selected stage
  void showCloseUp(bool isClose);
  void ShowStagePanel(const Ref<StageInfo>& stage);
  void wireStagePanel(StageInfoPanel& panel);
  void HideStagePanel();
  void PlaySelectEffect(StageBar& bar);

  Ref<AccountModel> accountModel;
  Ref<QuestModel> questModel;
  List<Ref<Image>> diffs;
  List<Ref<Node>> diffMasks;
  List<Ref<ChapterInfo>> chapters;  // of the difficulty, by island
  Ref<IslandItem> selectItem;
  Ref<ScrollMapCenter> scrollMap;
  Ref<ScrollView> scroll;
  Ref<Node> selectEffect;  // once a stage was selected
  float spread_ = 0;       // of the map as it lies; 0 before there is one
  float window_ = 0;       // its width
  int stageInView_ = 0;    // for which the map was scrolled
  float broughtTo_ = 0;    // so far
  List<std::string> islandImgAddrs;
  TaskHandle loading_;
};

}  // namespace Kiv::UI
