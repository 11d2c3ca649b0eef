#include "features/arena/ArenaMatchPopup.h"

#include "battle/requests/BattleRequestModel.h"
#include "config/GameConfigMgr.h"
#include "features/arena/ArenaMusic.h"
#include "framework/Languages.h"
#include "framework/LumoTimer.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/ChosenName.h"

namespace Kiv::UI {
namespace {

// Seconds. The scene of the battle takes the pop-up along; one that is still there after all tries to reach
// the room would bar the screen for good.
constexpr float appearAt = 0.04f, vanishAt = 1.5f, beginAt = 2.3f, giveWayAt = 20;

void showIcon(const Ref<Node>& place, const Ref<ConfigPlayerAvatar>& row) {
  if (row) ShowPicture(place->component<Image>(), "PlayerIcon/" + row->icon);
}

}  // namespace

void ArenaMatchPopup::RefreshView() {
  LumoTimer::SetTimeout(giveWayAt, {this, &ArenaMatchPopup::giveWay});
  mvc->Find<Battle3::BattleRequestModel>()->StartFailed.add({this, &ArenaMatchPopup::giveWay});
  for (NotifyId question : {GameNotifyIds::SHOW_CONFIRM_DIALOG, GameNotifyIds::SHOW_NET_ERROR_POPUP_MSG})
    NotifyCenter::Instance()->Receive(question, {this, &ArenaMatchPopup::giveWay});
  auto sides = Data().items()[0].as<Ref<ArenaBattleInfo>>();
  UpdatePlayer(*sides->player, Player);
  UpdatePlayer(*sides->enemy, Enemy);
  scaleSides(0);
  LumoTimer::SetTimeout(appearAt, {this, [this] { scaleSides(1); }});
  LumoTimer::SetTimeout(vanishAt, {this, [this] { scaleSides(0); }});
  LumoTimer::SetTimeout(beginAt, {this, &ArenaMatchPopup::beginBattle});
  PlayMusic("Audio/Wex_SE132", false);
}

void ArenaMatchPopup::UpdatePlayer(const ArenaPlayerWrapper& side, const Ref<Node>& node) {
  auto tables = GameConfigMgr::Instance();
  showIcon(node->child("Icon"), tables->FindConfigPlayerAvatar(side.photo));
  showIcon(node->child("IconBorder"), tables->FindConfigPlayerAvatarFrame(side.photoBorder));

  auto name = node->child("TxtName")->component<Text>(), score = node->child("TxtScore")->component<Text>();
  ShowChosenName(name, side.name);
  node->child("TxtLevel")->component<Text>()->setText(std::to_string(side.level));
  std::string label = score->text();
  score->setText(format(ToLang("{0}:{1}"), ToLang(label.substr(0, label.find(':'))), side.score));
}

void ArenaMatchPopup::scaleSides(float scale) {
  Player->setLocalScale(Vec3(scale));
  Enemy->setLocalScale(Vec3(scale));
}

/// The room may take its time. Until it answers, or this gives way, the screen says so.
void ArenaMatchPopup::beginBattle() {
  NotifyHelper::Send(GameNotifyIds::CMD_ARENA_BATTLE_START, Data().items()[1]);
  NotifyHelper::Send(GameNotifyIds::SCENE_LOCK, Ref(this));
  PlayMusic("Audio/BGM03", true);
}

void ArenaMatchPopup::giveWay() {
  PlayMusic("Audio/BGM02", true);  // that of the arena
  viewManager()->CloseView(*this);
}

}  // namespace Kiv::UI
