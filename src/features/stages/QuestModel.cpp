/*
 * Combines the stage tables with the account's won stages into ChapterInfos, and answers from them
 * what is open, won or still allowed today. A sync merges new results into the account, then
 * UpdateChapterInfo recounts the stars and refreshes the chapters before S2C_SYNC_STAGE goes out.
 * Lookups such as FindStage read ChapterInfos, so they are as fresh as the last update. A Star of
 * -1 marks a stage without a result, which differs from one won with 0 stars.
 */
#include "features/stages/QuestModel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/GameContext.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using Chapter = Ref<Model::Domain::ChapterInfo>;

namespace {

constexpr int castleId = 1;
// Reported as the daily limit when there is none, so that a test of count against limit passes.
constexpr int unlimited = INT32_MAX;

Ref<GameConfigMgr> rows() { return GameConfigMgr::Instance(); }

// Level and island together identify a chapter; the same island exists once per difficulty.
Chapter chapterOf(const List<Chapter>& chapters, StageLevel level, int island) {
  return chapters.find([&](const Chapter& each) { return each->Level == level && each->Island == island; });
}

}  // namespace

void QuestModel::OnRegistered() {
  accountModel = mvc->Find<AccountModel>();
  NetworkModel::OnRegistered();
}

// Uses CheckStageComplete, so a result with 0 stars on the third easy stage is enough.
bool QuestModel::OffersExit() { return CheckStageComplete(StageLevel::EASY, 1, 3); }

// Keeping up with the account

void QuestModel::LoginReset(const Ref<DAOGameAccount>&) {
  // Has to run before the loop: chapters kept from earlier can gain NewStars in this very update.
  UpdateChapterInfo();
  for (const Chapter& chapter : ChapterInfos)  // what was won before is no news
    for (const Ref<StageInfo>& stage : chapter->Stages) {
      stage->NewStars = 0;
      stage->IsNewlyOpen = false;
    }
}

bool QuestModel::Syncable(ChunkType type) {
  return type == ChunkType::CHUNK_TYPE_CHAPTER || type == ChunkType::CHUNK_TYPE_REWARD_BUNDLE ||
         type == ChunkType::CHUNK_TYPE_GM_CHAPTER;
}

void QuestModel::Sync(const ChunkNode& chunk) {
  if (chunk.chunk == ChunkType::CHUNK_TYPE_REWARD_BUNDLE) {
    // The list may come as JSON inside a string or as plain JSON: if the text does not parse, the
    // chunk's data is read directly. It replaces the old list as a whole, unlike stages, which are
    // merged.
    auto text = parseJson(textOf(chunk.data));
    accountModel->GameAccount->rewardBundle = read<List<int>>(text ? text.value : chunk.data);
    notifier->SendNotify(GameNotifyIds::S2C_SYNC_STAGE_START_REWARD);
  } else if (chunk.chunk == ChunkType::CHUNK_TYPE_CHAPTER) {
    UpdateGameAccount(read<List<Ref<DAOStage>>>(chunk.data));
    notifier->SendNotify(GameNotifyIds::S2C_SYNC_STAGE);
  }
}

// Merges by configId: known stages are replaced, new ones added, and those not mentioned stay.
// With 5 and 6 stored, an update of 6 and 7 leaves 5, the new 6, and 7.
void QuestModel::UpdateGameAccount(const List<Ref<DAOStage>>& stages) {
  auto& won = accountModel->GameAccount->stageList;
  for (const Ref<DAOStage>& stage : stages) {
    int known = won.indexWhere([&](const Ref<DAOStage>& each) { return each->configId == stage->configId; });
    if (known < 0)
      won.add(stage);
    else
      won[known] = stage;
  }
  UpdateChapterInfo();
}

const List<Ref<DAOStage>>& QuestModel::wonStages() const {
  // Gives callers an empty list to refer to while there is no account; a local one would be gone
  // on return.
  static const List<Ref<DAOStage>> none;
  auto account = accountModel->GameAccount;
  return account ? account->stageList : none;
}

void QuestModel::UpdateChapterInfo() {
  // Comes first, because isChapterUnlock compares against the star counts made here.
  AddStar();
  int highestHero = 1;
  if (auto account = accountModel->GameAccount)
    for (const Ref<DAOHero>& hero : account->heros) highestHero = std::max(highestHero, hero->level);

  // Old chapters are set aside and reused. Views that hold a chapter or stage thus see the new
  // values, and fill can compare them with the old ones.
  auto before = std::exchange(ChapterInfos, {});
  for (const auto& [id, row] : tables().QuestStage) {
    // The table has a row per stage, so a chapter is built at its first row and skipped at the
    // others. ChapterInfos therefore follows the table's order, on which the backward searches
    // below rely.
    if (!row || chapterOf(ChapterInfos, StageLevel(row->level), row->island)) continue;
    Chapter chapter = chapterOf(before, StageLevel(row->level), row->island);
    if (!chapter) chapter = make<Model::Domain::ChapterInfo>();
    chapter->Island = row->island;
    chapter->Level = StageLevel(row->level);
    chapter->Name = row->islandName;
    fill(*chapter, highestHero);
    ChapterInfos.add(chapter);
  }
  // Comes last: it asks CheckStagePass, which reads the finished ChapterInfos.
  CheckBuildLock();
}

void QuestModel::fill(Model::Domain::ChapterInfo& chapter, int highestHero) const {
  auto stages = rows()->FindConfigStages(chapter.Island, int(chapter.Level));
  // Must be read before stages are added below. A chapter seen for the first time has nothing to
  // compare with and reports no news.
  bool isKnown = !chapter.Stages.empty();
  while (chapter.Stages.size() < stages.size()) chapter.Stages.add(make<StageInfo>());
  // Cuts stages that the table no longer has; the loop above only adds.
  chapter.Stages.resize(stages.size());
  for (int i = 0; i < stages.size(); ++i) {
    StageInfo& stage = *chapter.Stages[i];
    stage.configStage = stages[i];
    int stars = GetStageStar(chapter.Island, chapter.Level, stages[i]->stage);
    bool isOpen = isStageUnlock(chapter.Island, chapter.Level, stages[i]->stage);
    if (isKnown) {
      // The -1 of an unwon stage counts as 0 here: going from -1 to 2 adds 2, not 3, and from 2 to
      // 3 adds 1. Gains add up over several syncs until someone resets them.
      stage.NewStars += std::max(stars, 0) - std::max(stage.Star, 0);
      stage.IsNewlyOpen |= isOpen && !stage.Unlock;
    }
    // Stored after the comparison above, which needs the previous values.
    stage.Star = stars;
    stage.Unlock = isOpen;
  }
  chapter.IsComplete = IsChapterComplete(chapter.Island, chapter.Level);
  chapter.TotalStar = GetChapterStars(chapter.Island, chapter.Level);
  chapter.Unlock = isChapterUnlock(chapter.Island, chapter.Level, highestHero);
}

/// Counts stars. A stage that the tables don't know counts nowhere, but for the total.
void QuestModel::AddStar() {
  TotalStar = 0;
  levelStar = {};
  // One slot per island, sized by the easy chapters; stars of an island are summed over its
  // difficulties.
  islandStar = List<int>::filled(rows()->FindConfigChapterCount(int(StageLevel::EASY)));
  for (const Ref<DAOStage>& won : wonStages()) {
    TotalStar += won->star;
    auto row = rows()->FindConfigStage(won->configId);
    if (!row) continue;
    if (row->level >= 0 && row->level < int(levelStar.size())) levelStar[size_t(row->level)] += won->star;
    // Islands count from 1 and slots from 0, so island 3 adds to slot 2.
    if (islandStar.hasIndex(row->island - 1)) islandStar[row->island - 1] += won->star;
  }
}

// Counts one difficulty of the island, unlike islandStar.
int QuestModel::GetChapterStars(int island, StageLevel level) const {
  int stars = 0;
  for (const Ref<DAOStage>& won : wonStages()) {
    auto row = rows()->FindConfigStage(won->configId);
    if (row && row->island == island && row->level == int(level)) stars += won->star;
  }
  return stars;
}

bool QuestModel::isStageUnlock(int island, StageLevel level, int stage) const {
  auto row = rows()->FindConfigStage(island, int(level), stage);
  // Looks at the preceding stage alone; the chapter's own condition is checked in isChapterUnlock.
  return row && isWon(row->preconditionId);
}

bool QuestModel::isChapterUnlock(int island, StageLevel level, int highestHero) const {
  // The row of a chapter's first stage carries the condition for the whole chapter.
  auto first = rows()->FindConfigStage(island, int(level), 1);
  if (!first || !isWon(first->preconditionId)) return false;
  // The value is compared with the best hero's level (1), all stars (2), stars at this difficulty
  // (3) or stars on this island (4). For type 3 with a value of 20, 19 stars keep it locked.
  // Unknown types stay locked.
  switch (first->unlockType) {
    case 1:
      return highestHero >= first->unlockValue;
    case 2:
      return TotalStar >= first->unlockValue;
    case 3:
      return levelStar.at(size_t(level)) >= first->unlockValue;
    case 4:
      return (islandStar.hasIndex(island - 1) ? islandStar[island - 1] : 0) >= first->unlockValue;
    default:
      return false;
  }
}

// A chapter is complete once its boss has a result, even with other stages open. If several rows
// are bosses the last one counts, and without a boss it cannot complete. It reads the account
// directly, since fill calls it while ChapterInfos is being rebuilt.
bool QuestModel::IsChapterComplete(int island, StageLevel level) const {
  Ref<ConfigStage> boss;
  for (const Ref<ConfigStage>& row : rows()->FindConfigStages(island, int(level)))
    if (row->stageType == StageType::Boss) boss = row;
  return boss && FindDAOStage(boss->id);
}

/// Buildings wait for a stage. The server opens them, once it is asked to look again.
void QuestModel::CheckBuildLock() {
  auto account = accountModel->GameAccount;
  if (!account) return;
  auto building = [&](int kind) {
    return account->builds.find([&](const Ref<DAOBuild>& each) { return each->configId == kind; });
  };
  auto castle = building(castleId);
  if (!castle) return;
  // One building that meets its needs is enough, as a single request makes the server check.
  bool ready = tables().Builds.any([&](const Ref<ConfigBuild>& kind) {
    auto build = building(int(kind->id));
    if (!build || build->status != BUILD_STATUS::LOCK) return false;
    // Levels 0 and 1 both use the first row, and level 3 uses index 2.
    auto row = at(kind->levels, std::max(build->level, 1) - 1);
    return row && row->stageReq != 0 && castle->level >= row->castleLvlReq &&
           account->level >= row->charLvlReq && CheckStagePass(row->stageReq);
  });
  if (ready) RequestBuildUnlock();
}

void QuestModel::RequestBuildUnlock() { Post(ProtocolIds::HOME_BUILD_CHECK_UNLOCK); }

// Chapters

List<Chapter> QuestModel::FindChapters(StageLevel level) const {
  return ChapterInfos.where([&](const Chapter& each) { return each->Level == level; });
}

Chapter QuestModel::FindChapter(StageLevel level, int island) const {
  return chapterOf(ChapterInfos, level, island);
}

Chapter QuestModel::FindLastNewUnlockChapter() const {
  for (int i = ChapterInfos.size(); i-- > 0;)
    if (ChapterInfos[i]->Unlock) return ChapterInfos[i];
  return FindChapter(StageLevel::EASY, 1);
}

Chapter QuestModel::FindLastNewUnlockChapter(StageLevel level) const {
  if (level == StageLevel::NONE) return FindLastNewUnlockChapter();
  // The chapter of the newest open stage may itself still be locked; FindLastOpenChapter looks for
  // one that is open.
  auto stage = FindLastNewUnlockStage(level);
  return stage ? FindChapter(level, stage->configStage->island) : FindChapter(StageLevel::EASY, 1);
}

Chapter QuestModel::FindLastOpenChapter(StageLevel level) const {
  Chapter last;
  for (const Chapter& each : FindChapters(level))
    if (each->Unlock && (!last || each->Island > last->Island)) last = each;
  return last ? last : FindChapter(StageLevel::EASY, 1);
}

Chapter QuestModel::FindNewDungeon() const {
  for (int i = ChapterInfos.size(); i-- > 0;)
    if (ChapterInfos[i]->IsComplete) return ChapterInfos[i];
  return FindChapter(StageLevel::EASY, 1);
}

// Stages

Ref<StageInfo> QuestModel::FindStage(StageLevel level, int island, int stage) const {
  auto chapter = FindChapter(level, island);
  // Takes the number as a position, so stage 3 is at index 2. This needs rows numbered from 1
  // without gaps; GetStageInfo compares the numbers instead.
  return chapter ? at(chapter->Stages, stage - 1) : nullptr;
}

Ref<StageInfo> QuestModel::GetStageInfo(StageLevel level, int island, int stage) const {
  auto chapter = FindChapter(level, island);
  if (!chapter) return {};
  return chapter->Stages.find([&](const Ref<StageInfo>& each) { return each->configStage->stage == stage; });
}

Ref<StageInfo> QuestModel::FindPrevStage(StageLevel level, int island, int stage) const {
  // Stage 1 of island 2 leads back to the last stage of island 1, and the very first stage returns
  // itself.
  if (stage > 1) return FindStage(level, island, stage - 1);
  if (island <= 1) return FindStage(level, island, stage);
  auto before = FindChapter(level, island - 1);
  return before ? at(before->Stages, before->Stages.size() - 1) : nullptr;
}

Ref<StageInfo> QuestModel::FindChapterInfo(int stageId) const {
  for (const Chapter& chapter : ChapterInfos)
    for (const Ref<StageInfo>& stage : chapter->Stages)
      if (stage->configStage->id == stageId) return stage;
  return {};
}

Ref<StageInfo> QuestModel::FindLastNewUnlockStage(StageLevel level) const {
  auto chapters = FindChapters(level);
  for (int i = chapters.size(); i-- > 0;)
    for (int j = chapters[i]->Stages.size(); j-- > 0;)
      if (chapters[i]->Stages[j]->Unlock) return chapters[i]->Stages[j];
  return {};
}

Ref<ConfigStage> QuestModel::FindNextConfigStage(int stageId) const {
  Ref<ConfigStage> next;
  // The follower is the row at the same difficulty that names this stage as its precondition; if
  // several do, the last one wins. The fallback below spares callers a check at the end of a
  // difficulty.
  if (auto current = rows()->FindConfigStage(stageId))
    for (const auto& [id, row] : tables().QuestStage)
      if (row && row->preconditionId == stageId && row->level == current->level) next = row;
  return next ? next : rows()->FindConfigStage(1, int(StageLevel::EASY), 1);
}

bool QuestModel::CheckStageOpen(StageLevel level, int island, int stage) const {
  auto found = FindStage(level, island, stage);
  return found && found->Unlock;
}

bool QuestModel::CheckStageComplete(StageLevel level, int island, int stage) const {
  auto found = FindStage(level, island, stage);
  // Accepts a win with 0 stars, while CheckStagePass asks for at least one.
  return found && found->Star >= 0;
}

bool QuestModel::CheckStagePass(StageLevel level, int island, int stage) const {
  auto found = FindStage(level, island, stage);
  return found && found->Star > 0;
}

bool QuestModel::CheckStagePass(int stageId) const {
  auto found = FindChapterInfo(stageId);
  return found && found->Star > 0;
}

Ref<DAOStage> QuestModel::FindDAOStage(int stageId) const {
  return wonStages().find([&](const Ref<DAOStage>& each) { return each->configId == stageId; });
}

int QuestModel::GetStageStar(int island, StageLevel level, int stage) const {
  auto row = rows()->FindConfigStage(island, int(level), stage);
  int star = -1;
  if (row)
    for (const Ref<DAOStage>& won : wonStages())
      if (won->configId == row->id) star = won->star;
  return star;
}

void QuestModel::GetChallengeCount(
    StageLevel level, int island, int stage, int& battleCount, int& totalCount) const {
  // Set first, so that each early return leaves 0 of unlimited. Without a record for today a row's
  // limit is not reported, but the comparison with 0 comes out the same.
  battleCount = 0;
  totalCount = unlimited;
  auto flags = accountModel->GameAccount ? accountModel->GameAccount->dayFlags : nullptr;
  if (!flags) return;
  auto today = flags->pveDayCountList.find([&](const Ref<BattleDayCount>& each) {
    return each->level == int(level) && each->chapter == island && each->stage == stage;
  });
  if (!today) return;
  battleCount = today->count;
  auto row = rows()->FindConfigStage(island, int(level), stage);
  // A challengeTimes below 1 means no limit.
  if (row && row->challengeTimes >= 1) totalCount = row->challengeTimes;
}

// Texts

std::string QuestModel::GetChapterLockString(StageLevel level, int island) const {
  bool isEasy = level == StageLevel::EASY;
  // Finds the chapter that must be completed first, by list position. Easy island 3 looks at index
  // 1, the island before it; on a harder level island 3 looks at index 2, the same island one
  // difficulty lower. Both need the list in island order.
  auto before =
      isEasy ? at(FindChapters(level), island - 2) : at(FindChapters(StageLevel(int(level) - 1)), island - 1);
  // The first easy island asks for index -1, finds nothing and counts as having no chapter to
  // complete.
  bool isComplete = !before || before->IsComplete;
  if (!isComplete && !isEasy)
    return format(ToLang("TEXT_QUEST_UNCOMPLETE_PREV_LEVEL"), GetLowerLevelStr(before->Level));
  auto first = rows()->FindConfigStage(island, int(level), 1);
  // Harder islands may follow each other, too: then stars alone do not open them.
  if (!isComplete || !isWon(first->preconditionId)) return "TEXT_QUEST_UNCOMPLETE_PREV_ISLAND";
  return GetCondString(first);
}

std::string QuestModel::GetCondString(const Ref<ConfigStage>& first) const {
  // The type picks the text: type 2 uses TEXT_QUEST_UNLOCK_ISLAND2. Type 4 speaks of one island
  // and therefore takes its name ahead of the value.
  std::string text = ToLang(format("TEXT_QUEST_UNLOCK_ISLAND{0}", first->unlockType));
  if (first->unlockType == 4) return format(text, ToLang(first->islandName), first->unlockValue);
  return format(text, first->unlockValue);
}

std::string QuestModel::GetLowerLevelStr(StageLevel level) const {
  static constexpr const char* names[] = {"TEXT_QUEST_EASY", "TEXT_QUEST_HARD", "TEXT_QUEST_INFERNAL"};
  // The level is an index into names, so values outside that range return an empty text instead.
  if (level < StageLevel::EASY || level > StageLevel::HARD) return {};
  return lowerCase(ToLang(names[int(level)]));
}

}  // namespace Kiv::Models
