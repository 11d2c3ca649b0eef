/*
 * Brings actors into the battle, gives them models and takes them out again. CreateAvatar finds
 * the record behind a message and hands it to the AddAvatar for that kind, which goes through
 * bringIn: checks, setup, model, then the list. The three view builders differ in their
 * constructer and all end in completeView. The battle model decides who is host or rival, and the
 * scene supplies the places, so views need both, while an actor without a scene exists as data
 * alone.
 */
#include "battle/actors/AvatarManager.h"

#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "battle/autoplay/ActorAgent.h"
#include "battle/playback/BattleModel.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Battle3 {

List<Ref<AvatarInfo>> AvatarManager::hostAvatars() const {
  // Filtered anew at each call; the result keeps the order by id that AddAvatar gives the
  // container.
  return container.where([this](auto& avatar) { return battleModel->IsActorInHostTeam(*avatar); });
}

List<Ref<AvatarInfo>> AvatarManager::rivalAvatars() const {
  return container.where([this](auto& avatar) { return battleModel->IsActorInRivalTeam(*avatar); });
}

Ref<AvatarInfo> AvatarManager::GetAvatar(int actorId) const {
  return container.find([&](auto& avatar) { return avatar->id == actorId; });
}

Ref<AvatarInfo> AvatarManager::GetAvatar(const ActorPosition& slot) const {
  return container.find([&](auto& avatar) { return avatar->slot->Equals(slot); });
}

// Coming and going

Ref<AvatarInfo> AvatarManager::CreateAvatar(
    const ActorMsgEntry& createMsg, const BattleDisplayInfo& displayInfo, const Created& callback) {
  // Heroes and companions are sought by this id among the records sent along for display, monsters
  // in the game's config.
  auto isHim = [&](auto& record) { return record->id == createMsg.configId; };
  if (createMsg.actorType == ActorType::Hero) {
    if (auto hero = displayInfo.heroInfo.find(isHim)) return AddAvatar(createMsg, hero, callback);
  } else if (createMsg.actorType == ActorType::NPC) {
    if (auto npc = displayInfo.npcInfo.find(isHim)) return AddAvatar(createMsg, npc, callback);
  } else if (ActorTypeExtention::IsMonster(createMsg.actorType)) {
    // An id that is no number is looked up as 0.
    int id = parseNumber(createMsg.configId).orElse(0);
    if (auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(id))
      return AddAvatar(createMsg, shape, callback);
  }
  // Reached by an unknown type as well as by a known type whose record was not found.
  logError(format("[AvatarManager] nobody knows actor {0} ({1})", createMsg.actorId, createMsg.configId));
  return {};
}

Ref<AvatarInfo> AvatarManager::AddAvatar(
    const ActorMsgEntry& createMsg, const Ref<DAOHero>& hero, const Created& callback) {
  auto info = make<AvatarInfoHero>(hero);
  return bringIn(info, createMsg, [&] { CreateHeroView(info, hero, createMsg.ai, callback); });
}

Ref<AvatarInfo> AvatarManager::AddAvatar(
    const ActorMsgEntry& createMsg, const Ref<DAONPC>& npc, const Created& callback) {
  auto info = make<AvatarInfoNpc>(npc);
  return bringIn(info, createMsg, [&] { CreateNpcView(info, npc, createMsg.ai, callback); });
}

Ref<AvatarInfo> AvatarManager::AddAvatar(
    const ActorMsgEntry& createMsg, const Ref<ConfigMonsterShape>& monster, const Created& callback) {
  auto info = make<AvatarInfoMonster>(monster);
  return bringIn(info, createMsg, [&] { CreateMonsterView(info, monster, createMsg.ai, callback); });
}

Ref<AvatarInfo> AvatarManager::bringIn(
    const Ref<AvatarInfo>& info, const ActorMsgEntry& createMsg, const std::function<void()>& createView) {
  // Checked before anything is built, so a refused actor leaves no model behind.
  if (isTaken(createMsg.actorId) || isFull()) return {};
  // Must come before the view: the model's name uses the id, and its place uses the slot.
  info->SetupWithSyncMsg(createMsg);
  if (scene) guard(this, "the model of an actor", createView);
  // Comes after the view, so whoever is called back on creation cannot yet find him through
  // GetAvatar.
  AddAvatar(info);
  return info;
}

void AvatarManager::AddAvatar(const Ref<AvatarInfo>& info) {
  // Looked at again because this overload can also be called directly, without bringIn.
  if (isTaken(info->id)) return;
  container.add(info);
  container.sortBy([](auto& avatar) { return avatar->id; });
}

bool AvatarManager::isTaken(int actorId) const {
  if (!GetAvatar(actorId)) return false;
  logError(format("[Create Avatar]角色ID : {0} 已经存在", actorId));
  return true;
}

bool AvatarManager::isFull() const {
  if (container.size() < MOST_ACTORS) return false;
  logError(format("a battle has at most {0} actors", MOST_ACTORS));
  return true;
}

void AvatarManager::DeleteAvatar(int actorId) {
  auto avatar = GetAvatar(actorId);
  if (!avatar) return;
  container.remove(avatar);
  // The info lives on here for lookups after he has left, though GetAvatar no longer finds him.
  removedAvatars.add(avatar);
  DestroyAvatarView(avatar->avatarView);
  // Somebody in another form still has his first body hidden in the scene, so that has to go as
  // well.
  DestroyAvatarView(avatar->originalView);
  avatar->avatarView = nullptr;
}

// Views

void AvatarManager::CreateHeroView(
    const Ref<AvatarInfo>& info, const Ref<DAOHero>& hero, const std::string& btName,
    const Created& callback) {
  auto builder = HeroConstructer::NewHeroConstructer(hero, nullptr, info->name());
  builder->Construct();
  auto view = builder->Skeleton->node().add<AvatarViewHero>();
  view->SetupHero(info, hero);
  completeView(*view, btName, callback);
}

void AvatarManager::CreateNpcView(
    const Ref<AvatarInfo>& info, const Ref<DAONPC>& npc, const std::string& btName, const Created& callback) {
  auto builder = NpcConstructer::NewNpcConstructer(npc, nullptr, info->name());
  builder->Construct();
  auto view = builder->Skeleton->node().add<AvatarViewNpc>();
  view->SetupNpc(info, npc);
  completeView(*view, btName, callback);
}

void AvatarManager::CreateMonsterView(
    const Ref<AvatarInfo>& info, const Ref<ConfigMonsterShape>& monster, const std::string& btName,
    const Created& callback) {
  auto builder = MonsterConstructer::NewMonsterConstructer(monster, nullptr, info->name());
  builder->Construct();
  // Ends before a view exists and without the callback, so an actor who was to change his form
  // keeps the one he has.
  if (!builder->Skeleton) return logError(format("[AvatarManager] Create Monster Failed! {0}", monster->id));
  auto view = builder->Skeleton->node().add<AvatarViewMonster>();
  view->SetupMonster(info, monster);
  // The builder's node may go only when the view no longer hangs below it, for destroying a parent
  // takes its children along.
  if (!view->node().isBelow(builder->node()))
    destroy(Ref<Node>(&builder->node()));  // a new form has moved out
  // Zero or less means no scale of its own, and the size stays as built. A value of 1.5 applies to
  // all three axes.
  if (monster->modelScale > 0) view->node().setLocalScale(Vec3(monster->modelScale));
  completeView(*view, btName, callback);
}

void AvatarManager::completeView(AvatarView& view, const std::string& btName, const Created& callback) {
  // The setup before this must have given the view its info. The callback comes last, so it finds
  // the tree, the place and the finished view.
  CreateBehaviourTree(view.avatarInfo, view, btName);
  SetPosition(*view.avatarInfo, view);
  view.OnCreateComplete();
  callback(view.avatarInfo);
}

void AvatarManager::CreateBehaviourTree(const Ref<AvatarInfo>& info, AvatarView& view, std::string btName) {
  auto files = TreeFiles::installed();
  // A blank name means the default tree without complaint; a name whose file is missing is logged
  // first and then replaced by the default too.
  if (trimmed(btName).empty()) btName = DEFALUT_BT;
  if (btName != DEFALUT_BT && files && !files->exists(btName)) {
    logError("[BT] 行为树不存在 ： " + btName + " ");
    btName = DEFALUT_BT;
  }
  view.castBT = view.node().add<Ai::ActorAgent>();
  // Where even the default has no file, or no tree files are installed, the agent stays without a
  // tree but is still attached and set up.
  if (files && files->exists(btName)) view.castBT->setTree(btName);
  view.castBT->Setup(info);
}

void AvatarManager::SetPosition(const AvatarInfo& info, AvatarView& view) const {
  // Stored and not just applied: AvatarController later sends him back to this place and
  // orientation. The second line needs the first, since he looks from here.
  view.standPosition = GetFormationCellTransform(info)->position();
  view.standOrientation = lookRotation(GetLookAtPosition(info)->position() - view.standPosition);
  view.node().setPosition(view.standPosition);
  view.node().setRotation(view.standOrientation);
}

Ref<Node> AvatarManager::GetFormationCellTransform(const AvatarInfo& info) const {
  // Somebody of neither team gets the enemy list here, and hasPlace below keeps him from using it.
  const auto& cells = battleModel->IsActorInHostTeam(info) ? scene->playerPositions : scene->enemyPositions;
  bool hasPlace = battleModel->IsActorInHostTeam(info) || battleModel->IsActorInRivalTeam(info);
  // Slot 1 takes index 0. If the layout has five places, slot 6 asks for index 5, which does not
  // exist, and he stands in the centre.
  return hasPlace && cells.hasIndex(info.slot->slot - 1) ? cells[info.slot->slot - 1] : scene->centerPosition;
}

Ref<Node> AvatarManager::GetLookAtPosition(const AvatarInfo& info) const {
  // Each team faces the other's centre. One of neither team looks at the centre of the field,
  // which is also where he stands.
  if (battleModel->IsActorInHostTeam(info)) return scene->effectCenterEnemy;
  if (battleModel->IsActorInRivalTeam(info)) return scene->effectCenterPlayer;
  return scene->centerPosition;
}

void AvatarManager::DestroyAvatarView(const Ref<AvatarView>& view) {
  // Null is accepted, so DeleteAvatar can pass both views without asking whether he had them.
  if (!view) return;
  view->node().setActive(false);
  destroy(Ref<Node>(&view->node()), 1);
}

}  // namespace Kiv::Battle3
