// What the panel shows of the actors: the order of their turns, their HUDs and the numbers that fly off them.
#include "battle/hud/BattlePanel.h"
#include "battle/hud/PopTexts.h"
#include "config/GameConfigMgr.h"
#include "framework/Languages.h"
#include "ui/widgets/Anchors.h"

namespace Kiv::Battle3 {

using UI::Battle::BattlePopText;
using UI::Battle::IHud;

namespace {

/// Bars count in 32 bits, which the health of a clan's boss outgrows.
constexpr double MOST_POINTS = INT32_MAX;

// The clamp has to come before the cast, as converting a double beyond the range of int is
// undefined. Negative amounts become 0.
int pointsOf(double amount) { return int(std::clamp(amount, 0.0, MOST_POINTS)); }

struct BarPoints {
  int value, max;
};

BarPoints barOf(double value, double max) {
  // Both numbers shrink by the same unit, so the bar keeps its proportion. A maximum of 4294967294
  // gives unit 2, and a value of 3000000000 becomes 1500000000. Any maximum up to INT32_MAX keeps
  // unit 1 and is not scaled up.
  double unit = std::max(max / MOST_POINTS, 1.0);
  return {pointsOf(value / unit), pointsOf(max / unit)};
}

Vec3 placeOfHud(const AvatarView& actor) { return actor.node().position() + actor.hudPosition; }

}  // namespace

// The order of turns

void BattlePanel::RefreshActorIcon(List<Ref<AvatarInfo>> actors) {
  ZoneAction->setActive(true);
  // Hidden first and shown again below, so the icons of actors who are dead or no longer listed
  // disappear without being destroyed.
  for (auto& [id, icon] : playerIconDict) icon->SetActive(false);
  // Distances of 0.9 and 0.2 give the keys 0.1 and 0.8. Distances above 1 all count as 0, those
  // below 0 all as 1.
  actors.sortBy([](const Ref<AvatarInfo>& actor) { return clamp01(1 - actor->actionDistance()); });
  int place = 0;
  for (const Ref<AvatarInfo>& actor : actors) {
    if (actor->isDead()) continue;
    auto icon = iconOf(actor);
    icon->RefreshHp();
    icon->node().setLocalPosition({0, place * ICON_HEIGHT, 0});
    icon->node().moveToFront();
    // The place moves on for living actors alone, so the dead leave no gap. Places 0 to 4 are
    // visible, at heights 0 to 240; later icons are placed too but stay hidden.
    icon->SetActive(place++ < SHOWN_ICONS);
  }
}

// An actor keeps one icon, found by his id. SetData and Refresh run just when he first gets it;
// after that RefreshActorIcon updates his health and decides whether the icon is visible.
Ref<BattlePlayerIcon> BattlePanel::iconOf(const Ref<AvatarInfo>& actor) {
  if (auto known = FindIcon(actor->id)) return known;
  auto icon = freeIcon();
  icon->SetActive(true);
  icon->SetData(actor);
  icon->Refresh();
  playerIconDict.set(actor->id, icon);
  return icon;
}

Ref<BattlePlayerIcon> BattlePanel::freeIcon() {
  if (inactivePlayerIcons.empty())
    return InstantiateViewComponent<BattlePlayerIcon>(
        GetDependency("UI/Battle/BattlePlayerIcon"), ZoneAction);
  auto icon = inactivePlayerIcons.first();
  // Taken off the list, so that the same icon is not given to a second actor.
  inactivePlayerIcons.removeAt(0);
  return icon;
}

void BattlePanel::RefreshCast(const AvatarInfo& actor, const AvatarSkill& skill) {
  auto icon = FindIcon(actor.id);
  // Casts are announced for the host's own team and not for the enemy.
  if (icon && skill.config() && battleModel->IsActorInHostTeam(actor))
    icon->ShowCastText(ToLang(skill.config()->key_skill_name));
}

// HUDs

void BattlePanel::RefreshHud(const List<Ref<AvatarInfo>>& actors) {
  Huds->setActive(true);
  for (const Ref<AvatarInfo>& actor : actors) {
    RefreshHud(actor);
    RefreshBuff(*actor);
  }
  // HUDs of actors missing from the list are hidden but stay in the dictionary for their return.
  for (auto& [id, hud] : hudDict)
    if (!actors.any([&](const Ref<AvatarInfo>& actor) { return actor->id == id; })) hud->SetActive(false);
}

void BattlePanel::RefreshHud(const Ref<AvatarInfo>& actor) {
  if (actor->isDead()) return RemoveHud(actor->id);
  auto hud = FindHud(actor->id);
  // The HUD is made when a living actor is first refreshed. One that RemoveHud has hidden is found
  // again and reused if he comes back to life.
  if (!hud) hudDict.set(actor->id, hud = makeHud(actor));
  BarPoints hp = barOf(actor->hp(), actor->maxHp()), shield = barOf(actor->Shield(), actor->maxShield());
  hud->RefreshHpProgress(hp.value, hp.max, false);
  hud->RefreshShieldProgress(shield.value, shield.max, false);
  hud->SetActive(true);
}

Ref<IHud> BattlePanel::makeHud(const Ref<AvatarInfo>& actor) {
  enum { HeroTier = 1, MonsterTier = 2, BossTier = 3 };
  // Asked before isBoss(), so a hero never gets the boss HUD.
  bool isMonster = actor->actorType == ActorType::Monster || actor->actorType == ActorType::Boss;
  bool isBoss = isMonster && actor->isBoss();
  Ref<IHud> hud;
  if (isBoss) {
    hud = InstantiateViewComponent<UI::Battle::BattleBossHud>(GetDependency("UI/Battle/BattleBossHud"), Huds);
    // A fixed place on the screen, which holds unless follow() is called for this HUD below.
    Rect::of(*hud->sceneObject()).setAnchoredPosition(Vec2(0));
  } else {
    hud = InstantiateViewComponent<UI::Battle::BattleHud>(GetDependency("UI/Battle/BattleHud"), Huds);
  }
  int tier = isBoss ? BossTier : isMonster ? MonsterTier : HeroTier;
  // Here the health is capped at INT32_MAX, not scaled as in barOf: the tier is looked up by
  // actual points.
  hud->SetHpCount(GameConfigMgr::Instance()->FindHpTier(tier, pointsOf(actor->maxHp())));
  hud->SetHpType(battleModel->IsActorInHostTeam(*actor) ? 0 : 1);
  if (auto label = hud->sceneObject()->child("Text")) label->setActive(false);
  // Ordinary HUDs follow their actor, and so does the boss HUD of an ActorType::Boss. A Monster
  // that counts as a boss keeps the fixed place.
  if (!isBoss || actor->actorType == ActorType::Boss) follow(hud->sceneObject(), actor);
  // As silent as a tap on the fighter himself.
  clicks(hud->sceneObject()).clicked.set({this, [this, place = actor->slot] { OnPlace(*place); }});
  return hud;
}

void BattlePanel::follow(const Ref<Node>& hud, const Ref<AvatarInfo>& actor) {
  auto anchor = hud->add<::UI::UIAnchor>();
  anchor->sceneCanvas = &Rect::of(*Huds).canvas()->root();
  // The actor is held weakly, so his HUD does not keep him alive. While he has no view that is
  // ready, the target is the origin.
  anchor->GetTargetPostion = [actor = Weak<AvatarInfo>(actor)] {
    auto view = actor && actor->isAvatarViewReady() ? actor->avatarView.lock() : nullptr;
    return view ? placeOfHud(*view) : Vec3(0);
  };
}

void BattlePanel::RefreshBuff(const AvatarInfo& actor) {
  if (auto hud = FindHud(actor.id)) hud->RefreshBuff(actor.buffs);
}

void BattlePanel::AddHudBuff(int actorId, const AvatarBuff& buff) {
  auto hud = FindHud(actorId);
  // Buffs without a config or an icon name have nothing to draw and are left out.
  if (hud && buff.config() && !buff.config()->icon.empty()) hud->AddBuff(buff);
}

void BattlePanel::UpdateHudBuff(int actorId, const AvatarBuff& buff) {
  if (auto hud = FindHud(actorId)) hud->UpdateBuff(buff);
}

void BattlePanel::RemoveHudBuff(int actorId, const AvatarBuff& buff) {
  if (auto hud = FindHud(actorId)) hud->RemoveBuff(buff);
}

void BattlePanel::RemoveHud(int actorId) {
  if (auto hud = FindHud(actorId)) hud->SetActive(false);
}

void BattlePanel::ShowHuds() {
  for (auto& [id, hud] : hudDict) hud->SetActive(true);
}

void BattlePanel::HideHuds() {
  for (auto& [id, hud] : hudDict) hud->SetActive(false);
}

void BattlePanel::ClearHudTargetMark() {
  for (auto& [id, hud] : hudDict) hud->ClearTargetMarkStatus();
}

void BattlePanel::TargetMarkStatus(int actorId, bool isTarget) {
  if (auto hud = FindHud(actorId)) hud->TartgetMarkStatus(isTarget);
}

// Numbers

void BattlePanel::RefreshHudBattleText(const SyncMsgHit& message) {
  bool showsHp = message.act & HitAction::ShowHp;
  // Hits that neither change health nor miss produce no text. If both bits are set, the number
  // wins over the miss.
  if (!showsHp && !(message.act & HitAction::Miss)) return;
  std::string text = showsHp ? std::to_string(roundAway<int64_t>(message.val)) : BattlePopText::MISS;
  // The sign of the value tells the kind: -120 is passed on as hurt, 120 is not.
  RefreshHudBattleText(
      message.act, message.actor, text, showsHp && message.val < 0, message.act & HitAction::Cirt);
}

/// Numbers jump out of the chest, a miss stands at the HUD.
void BattlePanel::RefreshHudBattleText(
    int type, int actorId, const std::string& text, bool isHurt, bool isCrit) {
  auto actor = battleModel->FindAvatarInfo(actorId);
  auto view = actor ? actor->avatarView.lock() : nullptr;
  // The text needs a place in the world to start from, so an actor without a view gets none.
  if (!view) return;
  auto pop = InstantiateViewComponent<BattlePopText>(GetDependency("UI/Battle/BattlePopText"), root());
  // A boss is the exception: even a miss starts at his chest.
  bool isAtChest = type & HitAction::ShowHp || actor->isBoss();
  pop->start = isAtChest ? view->GetBoneTransform(EffectLocation::Chest)->position() : placeOfHud(*view);
  // The text is held weakly, as it receives this callback itself and a strong reference would make
  // it hold on to itself.
  Action<> close{this, [this, shown = Weak<BattlePopText>(pop)] { viewManager()->CloseView(shown.lock()); }};
  pop->Show(text, isHurt, close, 1, 0, isCrit);
}

}  // namespace Kiv::Battle3
