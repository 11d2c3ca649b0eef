#include "features/teams/shared/DeployUtil.h"

#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "core/GameConstants.h"
#include "features/teams/shared/DeploySlots.h"
#include "features/teams/TeamModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/KeepsWidth.h"

namespace Kiv::UI {

namespace {

constexpr float designAspect = 1334 / 750.f, aspectTolerance = 0.1f;

}  // namespace

DeployUtil::DeployUtil() = default;
DeployUtil::~DeployUtil() = default;

// The stage

Ref<Node> DeployUtil::BuildStage(
    MVCViewBase& screen, Node& places, const Ref<Node>& heads, const Ref<Image>& overUI) {
  auto space = screen.GetDependency<Template>("SceneData/_common/deploy_camera")->instantiate();
  WorldCamera = space->componentBelow<Camera>();
  UICamera = Rect::of(places).canvas()->root().camera;
  heroParent = space->child("Heros");
  for (int i = 0; i < heroParent->childCount(); ++i) {
    auto slot = Slots.add(places.child(i)->child(0)->add<DeployHeroSlot>());
    slot->util = this;
    slot->Index = i;
    slot->point = heroParent->child(i);
    slot->headItem = screen.InstantiateViewComponent<DeployHeadItem>(
        screen.GetDependency("UI/Quest/DeployHeadItem"), heads);
    slot->Init(screen.mvc.lock(), heads, overUI);
    slot->ShowOverEffect(false);
  }
  return space;
}

void DeployUtil::Clear() {
  models.clear();
  building_.clear();
  Slots.clear();
  Storages.clear();
  WorldCamera = UICamera = nullptr;
  DragHero = nullptr;
}

void DeployUtil::SpreadPlaces(Node& places, Vec2 screen) {
  float aspect = ratio(screen.x, screen.y);
  if (aspect <= 0 || std::abs(aspect - designAspect) <= aspectTolerance) return;
  float spread = std::max(aspect / designAspect, designAspect / aspect);
  for (const Ref<Node>& place : places.children()) place->setPosition(place->position() * spread);
}

void DeployUtil::Widen(Camera& camera) {
  if (camera.aspect() >= designAspect - aspectTolerance) return;
  camera.fieldOfView = KeepsWidth::Widened(camera.fieldOfView, designAspect, camera.aspect());
}

// The team

Ref<DAOHero> DeployUtil::GetDaoHero(int index) const {
  if (!Team.hasIndex(index) || Team[index].empty()) return {};
  return heros.find([&](const Ref<DAOHero>& hero) { return hero->id == Team[index]; });
}

int DeployUtil::GetTeamCount() const {
  return Team.count([](const std::string& id) { return !id.empty(); });
}

bool DeployUtil::CheckTeamFull() const { return GetTeamCount() >= TeamModel::MAX_MEMBERS; }

void DeployUtil::ModifyTeam(int index, const std::string& id) {
  if (!id.empty() && Team[index] == id) return logError("ModifyTeam same value???");
  Team[index] = id;
  NotifyHelper::Send(GameNotifyIds::TEAM_CHANGE);
}

// The bench

List<Ref<DAOHero>> DeployUtil::WithCompanions(List<Ref<DAOHero>> heroes, const List<Ref<DAONPC>>& npcs) {
  for (const Ref<DAONPC>& npc : npcs)
    if (!heroes.any([&](const Ref<DAOHero>& hero) { return hero->id == npc->id; })) heroes.add(npc);
  return heroes;
}

void DeployUtil::AddStorage(const Ref<DeployStorageSlot>& slot) { Storages.add(slot); }

Ref<DeployStorageSlot> DeployUtil::GetStorageSlot(const Ref<DAOHero>& hero) const {
  return Storages.find([&](const Ref<DeployStorageSlot>& slot) { return slot->OwnerItem() == hero; });
}

void DeployUtil::ShowTeam() {
  for (const Ref<DeployHeroSlot>& slot : Slots) slot->RecyleModel();
  for (const Ref<DeployHeroSlot>& slot : Slots) slot->UpdateView();
  for (const Ref<DeployStorageSlot>& slot : Storages)
    slot->UIControl->IsJoin(CheckHeroJoin(slot->OwnerItem()->id));
}

// Models

Task<> DeployUtil::BuildModel(Ref<DAOHero> hero) {
  Ref<DeployUtil> self = this;
  std::string id = hero->id;
  if (models.has(id)) co_return;
  if (building_.has(id)) {
    co_await until([self, id] { return !self->building_.has(id); });
    co_return;
  }
  Node* stage = heroParent->parentOrNull();
  Ref<GameCharacter> model;
  if (auto npc = hero.to<DAONPC>())
    model = NpcConstructer::NewNpcConstructer(npc, stage);
  else
    model = HeroConstructer::NewHeroConstructer(hero, stage);
  building_.set(id, model);
  co_await model->ConstructAsync();
  building_.remove(id);
  if (!model) co_return;  // the stage has closed
  model->SetLayer(GameConstants::LAYER_MODEL());
  AddGameHero(id, model);
  RecyleGameHero(id);
}

void DeployUtil::AddGameHero(const std::string& heroId, const Ref<GameCharacter>& model) {
  if (!models.has(heroId)) models.set(heroId, model);
}

Ref<GameCharacter> DeployUtil::GetGameHero(const std::string& id) {
  auto model = models.orElse(id, nullptr);
  if (!model) return {};
  model->node().setActive(true);
  model->PlayAnimation("idle");
  return model;
}

Ref<Node> DeployUtil::ShowHeroModel(const std::string& heroId) {
  auto model = GetGameHero(heroId);
  return model ? Ref<Node>(&model->node()) : nullptr;
}

// It waits on the first point, since a dragged model keeps its distance to the camera.
void DeployUtil::RecyleGameHero(const std::string& id) {
  auto model = models.orElse(id, nullptr);
  if (!model) return;
  model->node().setPosition(heroParent->child(0)->position());
  model->node().setActive(false);
}

}  // namespace Kiv::UI
