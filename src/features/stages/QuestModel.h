#pragma once
#include <array>
#include "battle/logic/Neighbours.h"
#include "core/AccountModel.h"
#include "core/BattleRecords.h"
#include "ui/dialogs/IExitRule.h"

namespace Kiv::Models {

/// How far the player has come in the story: chapters (an island at one difficulty) with their stages, stars
/// and locks. Made anew from the account whenever a stage is cleared; the chapters and stages themselves stay
/// the same objects, so views may hold them.
///
/// The order of the stage table has a meaning: islands 1, 2, 3 and stages 1, 2, 3, without gaps.
class QuestModel
    : public NetworkModel,
      public ISyncModel,
      public ILoginReset,
      public IQuestModel,
      public UI::IExitRule {
 public:
  bool OffersExit() override;

  List<Ref<Model::Domain::ChapterInfo>> ChapterInfos;
  int TotalStar = 0;
  std::array<int, 3> levelStar{};  ///< by difficulty
  List<int> islandStar;            ///< by island, from 1, over all difficulties

  Ref<Model::Domain::ChapterInfo> ChapterInfo;  ///< for the map, which comes back to it
  int isFromBattleSuccessfulView = 0;           ///< 1 when the map opens after a won battle

  // Chapters
  List<Ref<Model::Domain::ChapterInfo>> FindChapters(StageLevel level) const;
  List<Ref<Model::Domain::ChapterInfo>> GetChapterOfLevel(StageLevel level) const {
    return FindChapters(level);
  }
  Ref<Model::Domain::ChapterInfo> FindChapter(StageLevel level, int island) const;
  Ref<Model::Domain::ChapterInfo> FindLastNewUnlockChapter() const;
  /// Of one difficulty; NONE: of all. The first chapter when none is open.
  Ref<Model::Domain::ChapterInfo> FindLastNewUnlockChapter(StageLevel level) const;
  /// The island that the player has come to: the one of his newest stage may still wait for stars.
  Ref<Model::Domain::ChapterInfo> FindLastOpenChapter(StageLevel level) const;
  /// The last completed one, else the first.
  Ref<Model::Domain::ChapterInfo> FindNewDungeon() const;

  // Stages
  Ref<StageInfo> FindStage(StageLevel level, int island, int stage) const;
  Ref<StageInfo> FindChapterInfo(int stageId) const;  ///< a stage, by its row
  Ref<StageInfo> FindLastNewUnlockStage(StageLevel level) const;
  /// The row that this one opens at the same difficulty, else the first stage of all.
  Ref<ConfigStage> FindNextConfigStage(int stageId) const;

  bool CheckStageOpen(StageLevel level, int island, int stage) const;
  bool CheckStageComplete(StageLevel level, int island, int stage) const override;
  bool CheckStagePass(StageLevel level, int island, int stage) const;  ///< with a star
  bool CheckStagePass(int stageId) const;

  // Read from the account itself
  Ref<DAOStage> FindDAOStage(int stageId) const;
  /// -1 before it was won.
  int GetStageStar(int island, StageLevel level, int stage) const;
  /// Today's battles, and how many there may be.
  void GetChallengeCount(StageLevel level, int island, int stage, int& battleCount, int& totalCount) const;

  // Why a chapter is locked: a text, or its key
  std::string GetChapterLockString(StageLevel level, int island) const;
  std::string GetCondString(const Ref<ConfigStage>& first) const;
  std::string GetLowerLevelStr(StageLevel level) const;

  void UpdateChapterInfo();
  void UpdateGameAccount(const List<Ref<DAOStage>>& stages);
  void RequestBuildUnlock();

  bool Syncable(ChunkType type) override;
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

  // For scripts
  Ref<Model::Domain::ChapterInfo> GetChapterOfLevelAndIsland(StageLevel level, int island) const {
    return FindChapter(level, island);
  }
  Ref<StageInfo> GetStageInfo(StageLevel level, int island, int stage) const;
  void UpdateGameAccountChapter(const Ref<DAOChapterStageSync>& /*value*/) { UpdateChapterInfo(); }
  void UpdateGameAccountChapter() { UpdateChapterInfo(); }
  /// The very first stage is its own predecessor.
  Ref<StageInfo> FindPrevStage(StageLevel level, int island, int stage) const;

 protected:
  void OnRegistered() override;

 private:
  const List<Ref<DAOStage>>& wonStages() const;
  bool isWon(int stageId) const { return stageId == 0 || FindDAOStage(stageId); }
  void AddStar();
  int GetChapterStars(int island, StageLevel level) const;
  void fill(Model::Domain::ChapterInfo& chapter, int highestHero) const;
  bool isStageUnlock(int island, StageLevel level, int stage) const;
  bool isChapterUnlock(int island, StageLevel level, int highestHero) const;
  bool IsChapterComplete(int island, StageLevel level) const;
  void CheckBuildLock();

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Models
