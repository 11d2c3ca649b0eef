#include "battle/results/DefeatViews.h"

#include "battle/hud/StageProgress.h"
#include "battle/logic/Neighbours.h"
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/IFunctionLocks.h"
#include "core/TaskService.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(UI::Battle::PveDefeatView, (engine::View), ())
ENGINE_CLASS(UI::Battle::DungeonDefeatView, (engine::View), ())
ENGINE_CLASS(UI::Battle::PagodaDefeatView, (engine::View), ())
ENGINE_CLASS(UI::Battle::ClanPrivateHuntingDefeatView, (engine::View), ())
ENGINE_CLASS(UI::Battle::ClanHuntingDefeatView, (engine::View), ())
ENGINE_CLASS(UI::Battle::ImproveItem, (engine::View), ())
ENGINE_ENUM(Kiv::Game::Enum::ImproveType, (CRAFTING, ZODIAC, CHURCH, GEMHOUSE))

namespace UI::Battle {

using namespace Kiv::Battle3;

void DefeatView::OnInitialize() {
  ButtonExtentions::AddClick(ButtonAgain, {this, [this] { OnFightAgain(); }});
  ButtonExtentions::AddClick(ButtonContinue, {this, [this] { OnContinue(); }});
  ButtonExtentions::AddClick(BtnHome, {this, [this] { OnBackHome(); }});
  if (auto animation = GetDependency<engine::Template>("UI/Battle/BattleLoserAnim"))
    animation->instantiate(&node());
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Audio/BGM06", SoundType::BGM));
}

void DefeatView::RefreshView() {
  Choice offered = choice();
  ButtonAgain->node().setActive(offered.again);
  EntryPayBox->setActive(bool(offered.cost));
  if (offered.cost) EntryPay->setText(std::to_string(*offered.cost));
  BtnHome->node().setActive(offered.home);
  ShowImprove();
}

Ref<BattleDisplayInfo> DefeatView::displayInfo() const {
  return mvc->Find<BattleModel>()->dataProvider->displayInfo;
}

bool DefeatView::knowsHome() { return WasStagePlayed(1, 2); }

void DefeatView::tellDefeat(int mode, int level, int island, int stage) {
  constexpr int battleFailed = 5;
  NotifyHelper::Send(
      GameNotifyIds::NEWBIE_GUIDE_CHECK_TRIGGER_TIME,
      Value(List<int>{battleFailed, mode, level, island, stage}));
  // Also when the player has left by then.
  timer(nullptr, 1, [] { NotifyHelper::Send(GameNotifyIds::BATTLE_EFFECT_COMPLETE); });
}

void DefeatView::tellDefeat(int mode, const ConfigShowWaveInfo& wave) {
  tellDefeat(mode, wave.level, wave.islandId, wave.stageId);
}

// Places to become stronger

struct DefeatView::Improvement {
  Ref<Button> button;
  int jumpPoint;
};

/// The best two that the player may go to.
void DefeatView::ShowImprove() {
  const Improvement ways[] = {
      {ImprvEquipment, 1005}, {ImprvAltar, 1026}, {ImprvAddHero, 1051}, {ImprvHero, 1008}};
  constexpr int most = 2;
  int shown = 0;
  for (const Improvement& way : ways) {
    auto target = tables().JumpPoint.orElse(way.jumpPoint, nullptr);
    bool isOpen = shown < most && target && TaskService::Instance()->IsConditonMeet(target->conditionId);
    way.button->node().setActive(isOpen);
    if (!isOpen) continue;
    way.button->node().setIndex(shown++);
    ButtonExtentions::AddClick(way.button, {this, [this, target] { JumpTo(target); }});
  }
}

// The modes

DefeatView::Choice PveDefeatView::choice() {
  constexpr int mode = 1;
  if (auto hidden = displayInfo().to<BattleHiddenLevelDisplayInfo>()) {
    tellDefeat(mode, hidden->cfgHiddenLevel->level, hidden->cfgHiddenLevel->islandId, 0);
    return {.again = false, .home = knowsHome()};
  }
  auto stage = displayInfo().as<BattleStageDisplayInfo>()->cfgStageInfo;
  tellDefeat(mode, stage->level, stage->island, stage->stage);
  return {.cost = stage->entryCostAmount, .home = knowsHome()};
}

namespace {

/// None for a fight that is no dungeon.
Opt<int> dungeonCost(const ConfigShowWaveInfo& wave) {
  auto dungeon = GameConfigMgr::Instance()->FindDungeonByWaveId(wave.id);
  return dungeon ? Opt<int>(dungeon->energyPay) : Opt<int>();
}

}  // namespace

DefeatView::Choice DungeonDefeatView::choice() {
  constexpr int mode = 2;
  auto wave = displayInfo().as<BattlePveDisplayInfo>()->cfgWaveInfo;
  tellDefeat(mode, *wave);
  return {.cost = dungeonCost(*wave)};
}

DefeatView::Choice PagodaDefeatView::choice() {
  constexpr int mode = 5;
  tellDefeat(mode, *displayInfo().as<BattlePveDisplayInfo>()->cfgWaveInfo);
  return {.again = false, .home = knowsHome()};
}

DefeatView::Choice ClanPrivateHuntingDefeatView::choice() {
  constexpr int mode = 2;  // as dungeons
  auto wave = displayInfo().as<BattlePveDisplayInfo>()->cfgWaveInfo;
  tellDefeat(mode, *wave);
  return {.cost = dungeonCost(*wave)};
}

void ClanHuntingDefeatView::RefreshView() {
  Desc->setText(format(ToLang("CLAN_HUNTING_BOSS_DAMAGE"), Data()));
  DefeatView::RefreshView();
}

DefeatView::Choice ClanHuntingDefeatView::choice() {
  auto boss = mvc->Find<IClanModel>()->ActiveBOSS();
  return {.again = boss && boss->hp > 0};
}

// A single way

void ImproveItem::OnInitialize() {
  auto type = ImproveType(*parseNumber(Data().text()));
  Icon->ChangeClipByIndex(int(type));
  Icon->AddClick({this, [this, type] { OnImproveEnter(type); }});
  Name->setText(ToLang("TEXT_" + nameOf(type)));
  constexpr Color gray{133 / 255.f, 133 / 255.f, 133 / 255.f, 1};
  Icon->node().component<Image>()->setColor(isOpen(type) ? Color(1) : gray);
  Lock->setActive(!isOpen(type));
}

bool ImproveItem::isOpen(ImproveType type) const {
  auto locks = mvc->Find<IFunctionLocks>();
  auto isUnlocked = [&](FunctionID function) { return !locks || !locks->IsFunctionLocked(function); };
  constexpr int gemHouse = 9;
  switch (type) {
    case ImproveType::CRAFTING:
      return isUnlocked(FunctionID::FUNCTION_ID_CRAFTING);
    case ImproveType::ZODIAC:
      return isUnlocked(FunctionID::FUNCTION_ID_CONSTELLATION);
    case ImproveType::GEMHOUSE:
      return mvc->Find<AccountModel>()->GameAccount->builds.any([](const Ref<DAOBuild>& build) {
        return build->configId == gemHouse && build->status != BUILD_STATUS::LOCK &&
               build->status != BUILD_STATUS::LOCK_ACTIVE;
      });
    default:
      return true;
  }
}

}  // namespace UI::Battle
