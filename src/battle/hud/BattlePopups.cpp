#include "battle/hud/BattlePopups.h"

#include "battle/hud/BuffIcons.h"
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "framework/Framework.h"
#include "ui/cells/HeroFace.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(UI::Battle::BattleOptionPopup, (engine::View), ())
ENGINE_CLASS(UI::Battle::BattleTargetArrow, (engine::View), ())
ENGINE_CLASS(Kiv::Battle3::BattleActorDetailPopup, (engine::View), ())
ENGINE_CLASS(Kiv::Battle3::PVPDeathModeTips, (engine::View), ())
ENGINE_CLASS(Kiv::Battle3::BattleBossShowPanel, (engine::View), ())
ENGINE_CLASS(Kiv::Battle3::BattleBossPanel, (engine::Component), ())
ENGINE_CLASS(Kiv::UI::SpecialBuffViewPopup, (engine::View), (sceneBuffs, playerBuffs, activeBuffs))
ENGINE_CLASS(BattleItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIBattleGodItem, (engine::View), ())
ENGINE_CLASS(UI::View::UIBuffItem, (LumoSDK::UI::IUIScrollItem), ())

void UI::Battle::BattleOptionPopup::OnInitialize() {
  ButtonExtentions::AddClick(ButtonCancel, {this, [this] { OnCloseClick(); }});
  ButtonExtentions::AddClick(
      ButtonQuit,
      {this, [this] {
         OnQuit();
         OnCloseClick();
       }});
}

namespace Kiv::Battle3 {

// Who somebody is

void BattleActorDetailPopup::OnInitialize() { BuffList->ItemPrototype<BattleBuffRenderer>(); }

void BattleActorDetailPopup::RefreshView() {
  auto actor = Data().as<Ref<AvatarInfo>>();
  if (actor->daoNpc)
    showNpc(*actor->daoNpc);
  else if (actor->daoHero)
    showHero(*actor->daoHero);
  else if (actor->config)
    showMonster(*actor->config);
  else
    return;
  bool isStranger = !actor->config && mvc->Find<BattleModel>()->IsActorInRivalTeam(*actor);
  if (isStranger) {
    TxtName->setText("");
    TxtLv->setText("");
  }
  showBuffs(*actor);
}

void BattleActorDetailPopup::showHero(const DAOHero& hero) {
  SetLevel(*TxtLv, hero.level);
  TxtName->setPlain(true);
  TxtName->setText(hero.name);
  TxtTag->setText(ToLang(format("TEXT_BATTLE_HERO_TAGS_{0}", int(hero.job))));
  showJob(hero);
  UI::ShowFace(hero, IconEye, IconFace, IconHair);
}

void BattleActorDetailPopup::showNpc(const DAONPC& npc) {
  TxtName->setText(ToLang(npc.npcInfo()->name));
  TxtTag->node().setActive(false);
  showJob(npc);
  UI::ShowFace(npc, IconEye, IconFace, IconHair);
}

void BattleActorDetailPopup::showJob(const DAOHero& hero) {
  TxtActorDes->setText(ToLang(format("TEXT_BATTLE_HERO_DESC_{0}", int(hero.job))));
  UI::ShowWeaponSign(IconJob, hero.jobCategory);
}

void BattleActorDetailPopup::showMonster(const ConfigMonsterShape& monster) {
  TxtName->setText(ToLang(monster.name));
  TxtActorDes->setText(ToLang(monster.desc));
  TxtTag->setText("");
  TxtLv->setText("");
  IconJob->node().setActive(false);
  UI::ShowFace("Face/" + monster.icon, IconEye, IconFace, IconHair);
}

void BattleActorDetailPopup::showBuffs(const AvatarInfo& actor) {
  auto buffs = actor.buffs.where([](const Ref<AvatarBuff>& buff) {
    auto row = buff->config();
    return row && !row->icon.empty();
  });
  buffs.sortBy([](const Ref<AvatarBuff>& buff) { return std::pair(buff->configId, -buff->lifeTime); });
  BuffList->Fill(buffs);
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
  if (auto boss = GameConfigMgr::Instance()->FindMonsterShapeById(Data().as<int>()))
    introduce(*boss, TextBossName, TextBossDesc);
}

void BattleBossPanel::onStart() {
  auto& actors = Framework::Instance()->mvc->Find<BattleModel>()->allAvatars();
  auto boss = actors.find([](const Ref<AvatarInfo>& actor) { return actor->isBoss(); });
  if (!boss) boss = actors.find([](const Ref<AvatarInfo>& actor) { return bool(actor->config); });
  if (boss)
    introduce(*boss->config, node().child("TextBossName")->component<Text>(),
              node().child("TextBossDesc")->component<Text>());
}

}  // namespace Kiv::Battle3

namespace Kiv::UI {

// Special rules

void SpecialBuffViewPopup::OnInitialize() {
  for (auto* hidden : {&ItemRenderer, &ItemNoBlessBuff, &ItemNoStageBuff}) (*hidden)->setActive(false);
  BtnClose->clicked.set({this, [this] { viewManager()->CloseView(*this); }});
}

void SpecialBuffViewPopup::RefreshView() {
  showSection(SceneBuffTitle, sceneBuffs, ItemNoStageBuff);
  showSection(PlayerBuffTitle, playerBuffs, ItemNoBlessBuff);
}

/// The title and what belongs to it become the last ones of the list.
void SpecialBuffViewPopup::showSection(
    const Ref<Node>& title, const Opt<List<int>>& buffs, const Ref<Node>& nothing) {
  auto append = [&](const Ref<Node>& part) {
    part->setParent(Content.get(), Place::Local);
    part->setActive(true);
  };
  append(title);
  if (!buffs || buffs->empty()) return append(nothing);
  for (int id : *buffs)
    if (auto row = GameConfigMgr::Instance()->FindConfigMonsterHidden(id)) addRow(*row);
}

void SpecialBuffViewPopup::addRow(const ConfigMonsterHidden& buff) {
  auto row = copyNode(*ItemRenderer, Content.get());
  row->setActive(true);
  auto icon = row->child("ImgIcon")->component<Image>();
  UIComponentExtensions::DOGray(icon, !activeBuffs || !activeBuffs->contains(buff.id));
  ShowPicture(icon, "Icon/" + buff.icon);

  auto write = [&](const char* label, const std::string& key, const List<std::string>& params) {
    Values values;
    for (const std::string& param : params) values.emplace_back(param);
    std::string text = ToLang(key);
    row->child(label)->component<Text>()->setText(values.empty() ? text : formatList(text, values));
  };
  write("TxtTitle", buff.title, buff.titleParams);
  write("TxtDes", buff.des, buff.desParams);

  row->child("GoQuality")->setActive(buff.quality >= 1);
  if (buff.quality < 1) return;
  row->child("GoQuality/ImgClipQuality")->component<UIImageClip>()->ChangeClipByIndex(buff.quality);
  auto quality = row->child("GoQuality/TxtQuality")->component<Text>();
  quality->setText(ToLang(format(quality->text(), buff.quality)));
}

}  // namespace Kiv::UI

// Gods

void BattleItem::RefreshView() {
  using namespace Kiv;
  CoolMask->node().setActive(false);
  auto god = Data().to<Ref<DAOGod>>();
  if (!god) return;
  auto summoned = GameContext::Instance()->Account()->FindSchedule(ScheduleTypes::SUMMONGOD);
  CoolMask->node().setActive(summoned && summoned->timeAt > GameContext::Instance()->ServerTimeMills());
  ImageExtentions::SetClick(Ref<Image>(Icon), {this, [this] { OnSelect(Data().to<Ref<DAOGod>>()); }});
}
