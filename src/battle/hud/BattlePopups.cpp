#include "battle/hud/BattlePopups.h"

#include "battle/hud/BuffIcons.h"
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "engine/core/class_tables.h"
#include "framework/Framework.h"
#include "ui/cells/HeroFace.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/ChosenName.h"
#include "ui/widgets/ComeIn.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(Kiv::Battle3::BattleBossPanel, (engine::Component), ())

void UI::Battle::BattleOptionPopup::OnInitialize() {
  OnTap(ButtonCancel, {this, [this] { OnCloseClick(); }});
  OnTap(ButtonQuit, {this, &BattleOptionPopup::OnQuitClick});
}

void UI::Battle::BattleOptionPopup::OnQuitClick() {
  OnQuit();
  OnCloseClick();
}

namespace Kiv::Battle3 {

// Who somebody is

void BattleActorDetailPopup::OnInitialize() { BuffList->ItemPrototype<BattleBuffRenderer>(); }

void BattleActorDetailPopup::RefreshView() {
  auto actor = shown();
  if (auto monster = actor.to<AvatarInfoMonster>()) return RefreshView(*monster);
  if (auto npc = actor.to<AvatarInfoNpc>()) return RefreshView(*npc);
  if (auto hero = actor.to<AvatarInfoHero>()) return RefreshView(*hero);
}

void BattleActorDetailPopup::RefreshView(const AvatarInfoMonster& actor) {
  ShowMonster(*actor.config, isRival(actor));
  ShowBuff(actor);
}

void BattleActorDetailPopup::RefreshView(const AvatarInfoNpc& actor) {
  ShowNpc(*actor.daoNpc, isRival(actor));
  ShowBuff(actor);
}

void BattleActorDetailPopup::RefreshView(const AvatarInfoHero& actor) {
  ShowHero(*actor.daoHero, isRival(actor));
  ShowBuff(actor);
}

bool BattleActorDetailPopup::isRival(const AvatarInfo& actor) const {
  return mvc->Find<BattleModel>()->IsActorInRivalTeam(actor);
}

void BattleActorDetailPopup::ShowHero(const DAOHero& hero, bool inRivalTeam) {
  SetLevel(*TxtLv, hero.level);
  if (inRivalTeam) TxtLv->setText("");
  UI::ShowChosenName(TxtName, inRivalTeam ? "" : hero.name);
  TxtTag->setText(ToLang(format("TEXT_BATTLE_HERO_TAGS_{0}", int(hero.job))));
  showJob(hero);
  UI::ShowFace(hero, IconEye, IconFace, IconHair);
}

void BattleActorDetailPopup::ShowNpc(const DAONPC& npc, bool inRivalTeam) {
  if (inRivalTeam) TxtLv->setText("");
  TxtName->setText(inRivalTeam ? "" : ToLang(npc.npcInfo()->name));
  TxtTag->node().setActive(false);
  showJob(npc);
  constexpr int skin = 1;  // the layer
  UI::ShowFace("Face/" + UI::FaceLayers(npc)[skin], IconEye, IconFace, IconHair);
}

void BattleActorDetailPopup::showJob(const DAOHero& hero) {
  TxtActorDes->setText(ToLang(format("TEXT_BATTLE_HERO_DESC_{0}", int(hero.job))));
  UI::ShowWeaponSign(IconJob, hero.jobCategory);
}

void BattleActorDetailPopup::ShowMonster(const ConfigMonsterShape& monster, bool /*inRivalTeam*/) {
  TxtName->setText(ToLang(monster.name));
  TxtActorDes->setText(ToLang(monster.desc));
  TxtTag->setText("");
  TxtLv->setText("");
  IconJob->node().setActive(false);
  UI::ShowFace("Face/" + monster.icon, IconEye, IconFace, IconHair);
}

void BattleActorDetailPopup::ShowBuff(const AvatarInfo& actor) {
  auto buffs = actor.buffs.where([](const Ref<AvatarBuff>& buff) {
    auto row = buff->config();
    return row && !row->icon.empty();
  });
  buffs.sort([](const Ref<AvatarBuff>& a, const Ref<AvatarBuff>& b) { return BuffSort(*a, *b) < 0; });
  BuffList->Fill(buffs);
  if (auto word = node().child("NoBuffs")) word->setActive(buffs.empty());
}

int BattleActorDetailPopup::BuffSort(const AvatarBuff& a, const AvatarBuff& b) {
  return a.configId == b.configId ? b.lifeTime - a.lifeTime : a.configId - b.configId;
}

// Signs

void PVPDeathModeTips::OnShown() {
  constexpr float time = 1.5f;
  timer(this, time, {this, [this] { viewManager()->CloseView(*this); }}, {.clock = TimeKind::Real});
}

namespace {

void introduce(const ConfigMonsterShape& boss, const Ref<Text>& name, const Ref<Text>& desc) {
  name->setText(replaced(ToLang(boss.name), " ", "\n"));  // a word on each line
  desc->setText(ToLang(boss.label));
}

}  // namespace

void BattleBossShowPanel::OnInitialize() {
  if (auto boss = GameConfigMgr::Instance()->FindMonsterShapeById(shown()))
    introduce(*boss, TextBossName, TextBossDesc);
}

void BattleBossPanel::onStart() {
  auto& actors = Framework::Instance()->mvc->Find<BattleModel>()->allAvatars();
  auto boss = actors.find([](const Ref<AvatarInfo>& actor) { return actor->isBoss(); });
  if (!boss) boss = actors.find([](const Ref<AvatarInfo>& actor) { return bool(actor->config); });
  auto name = node().child("TextBossName"), desc = node().child("TextBossDesc");
  if (boss) introduce(*boss->config, name->component<Text>(), desc->component<Text>());
  ::UI::ComeInTurn(List<Ref<Node>>{name, desc}, 0);
}

}  // namespace Kiv::Battle3
