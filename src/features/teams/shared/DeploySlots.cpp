#include "features/teams/shared/DeploySlots.h"

#include "assets/HeroConstructer.h"
#include "assets/NpcConstructer.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/HeroLook.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

ENGINE_CLASS(Kiv::UI::DeployHeadItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::DeployStorageItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::DeployHeroSlot, (engine::Component), (Index))
ENGINE_CLASS(Kiv::UI::DeployStorageSlot, (engine::Component), ())

namespace Kiv::UI {

constexpr const char* IDLE = "idle";

void ShowNameAndJob(const DAOHero& hero, const Ref<Text>& name, const Ref<UIImageClip>& job) {
  auto npc = dynamic_cast<const DAONPC*>(&hero);
  auto row = npc ? npc->npcInfo() : nullptr;
  name->setText(row ? row->name : hero.name);
  job->node().setActive(!npc);
  if (!npc) job->ChangeClipByIndex(int(hero.jobCategory) - 1);
}

// The stage

Ref<Node> DeployUtil::BuildStage(
    GameView& screen, Node& places, const Ref<Node>& heads, const Ref<Image>& overUI) {
  auto space = screen.GetDependency<Template>("SceneData/_common/deploy_camera")->instantiate();
  WorldCamera = space->componentBelow<Camera>();
  heroParent = space->child("Heros");
  overUI->setColor(Color(0));
  for (int i = 0; i < heroParent->childCount(); ++i) {
    auto slot = Slots.add(places.child(i)->child(0)->add<DeployHeroSlot>());
    slot->util = this;
    slot->Index = i;
    slot->point = heroParent->child(i);
    slot->OverUI = overUI;
    slot->headItem = screen.InstantiateViewComponent<DeployHeadItem>(
        screen.GetDependency("UI/Quest/DeployHeadItem"), heads);
    slot->headItem->SetActive(false);
    slot->ShowOverEffect(false);
  }
  return space;
}

// The team

List<Ref<DAOHero>> DeployUtil::WithCompanions(List<Ref<DAOHero>> heroes, const List<Ref<DAONPC>>& npcs) {
  for (const Ref<DAONPC>& npc : npcs)
    if (!heroes.any([&](const Ref<DAOHero>& hero) { return hero->id == npc->id; })) heroes.add(npc);
  return heroes;
}

Ref<DAOHero> DeployUtil::GetDaoHero(int index) const {
  if (!Team.hasIndex(index) || Team[index].empty()) return {};
  return heros.find([&](const Ref<DAOHero>& hero) { return hero->id == Team[index]; });
}

int DeployUtil::GetTeamCount() const {
  return Team.count([](const std::string& id) { return !id.empty(); });
}

void DeployUtil::ModifyTeam(int index, const std::string& id) {
  if (!id.empty() && Team[index] == id) return logError("ModifyTeam same value???");
  Team[index] = id;
  Changed();
  NotifyHelper::Send(GameNotifyIds::TEAM_CHANGE);
}

// Models

Task<> DeployUtil::BuildModel(Ref<DAOHero> hero) {
  if (auto known = models.find(hero->id)) {
    co_await until([known] { return known->isReady || !known->model; });
    co_return;
  }
  auto made = models.set(hero->id, make<Stand>());
  Node* stage = heroParent->parentOrNull();
  if (auto npc = hero.to<DAONPC>())
    made->model = NpcConstructer::NewNpcConstructer(npc, stage);
  else
    made->model = HeroConstructer::NewHeroConstructer(hero, stage);
  co_await made->model->ConstructAsync();
  if (!made->model) co_return;  // the stage has closed
  made->model->SetLayer(GameConstants::LAYER_MODEL());
  made->isReady = true;
  RecyleGameHero(hero->id);
}

Ref<DeployUtil::Stand> DeployUtil::ready(const std::string& id) const {
  auto known = models.find(id);
  return known && known->isReady && known->model ? known : nullptr;
}

Ref<GameCharacter> DeployUtil::GetGameHero(const std::string& id) {
  auto known = ready(id);
  if (!known) return {};
  known->model->node().setActive(true);
  known->model->PlayAnimation(IDLE);
  return known->model;
}

Ref<Node> DeployUtil::ShowHeroModel(const std::string& heroId) {
  auto model = GetGameHero(heroId);
  return model ? Ref<Node>(&model->node()) : nullptr;
}

// It waits on the first point, since a dragged model keeps its distance to the camera.
void DeployUtil::RecyleGameHero(const std::string& id) {
  auto known = ready(id);
  if (!known) return;
  known->model->node().setPosition(heroParent->child(0)->position());
  known->model->node().setActive(false);
}

void DeployUtil::HideModels() {
  for (auto& hero : heros) RecyleGameHero(hero->id);
}

Ref<DeployHeroSlot> DeployUtil::FindOverSlot(const DAOHero& dragged) {
  constexpr float reach = 1;
  auto known = ready(dragged.id);
  Ref<DeployHeroSlot> over;
  for (auto& slot : Slots) {
    slot->ShowOverEffect(false);
    bool isOwn = slot->OwnerItem() && slot->OwnerItem()->id == dragged.id;
    if (!known || isOwn) continue;
    if (glm::distance(slot->point->position(), known->model->node().position()) <= reach) over = slot;
  }
  if (over) over->ShowOverEffect(true);
  return over;
}

void DeployUtil::Clear() {
  models.clear();
  Slots.clear();
  WorldCamera = nullptr;
  DragHero = nullptr;
}

// Dragging

bool DeployItemSlot::wantsPointer(const PointerEvent& event) const {
  bool isDragging = event.kind == Pointer::Drag || event.kind == Pointer::EndDrag;
  return isDragging && (isDrag || canDrag());
}

void DeployItemSlot::onPointer(const PointerEvent& event) {
  event.kind == Pointer::Drag ? OnDrag(event) : OnPointerUp(event);
}

void DeployItemSlot::OnDrag(const PointerEvent& event) {
  if (!isDrag) {
    if (!canDrag()) return;
    isDrag = true;
    util->DragHero = OwnerItem();
    began();
  }
  finger = event.position;
  UpdateCursor();
}

void DeployItemSlot::UpdateCursor() {
  util->Cursor->OnDrag(finger);
  CheckOverPoint();
}

void DeployItemSlot::CheckOverPoint() { overSlot = util->FindOverSlot(*util->DragHero); }

void DeployItemSlot::OnPointerUp(const PointerEvent& event) {
  if (!std::exchange(isDrag, false)) return;
  util->Cursor->OnPointerUp(event.position);
  auto over = std::exchange(overSlot, nullptr);
  if (over) over->ShowOverEffect(false);
  dropped(over);
}

// Places of the team

void DeployHeroSlot::UpdateCursor() {
  constexpr Color shown{56 / 255.f, 154 / 255.f, 97 / 255.f, 1}, hidden{0};
  DeployItemSlot::UpdateCursor();
  isOverUI = Canvas::contains(finger, OverUI->rect());
  OverUI->setColor(isOverUI ? shown : hidden);
}

void DeployHeroSlot::dropped(const Ref<DeployHeroSlot>& over) {
  OverUI->setColor(Color(0));
  if (over) {
    Replace(over->Replace(hero));
  } else if (std::exchange(isOverUI, false)) {
    util->RecyleGameHero(Replace(nullptr)->id);
  } else {
    show(hero);
  }
}

Ref<DAOHero> DeployHeroSlot::Replace(const Ref<DAOHero>& item) {
  util->ModifyTeam(Index, item ? item->id : "");
  auto before = hero;
  show(item);
  return before;
}

void DeployHeroSlot::show(const Ref<DAOHero>& dao) {
  hero = dao;
  headItem->SetActive(false);
  if (dao) start(showModel(dao), EndWith{this});
}

/// Whoever came here meanwhile is shown instead.
Task<> DeployHeroSlot::showModel(Ref<DAOHero> dao) {
  co_await util->BuildModel(dao);
  if (hero != dao) co_return;
  auto model = util->GetGameHero(dao->id);
  if (!model) co_return;
  AttachDragEvent(model);
  headItem->SetData(dao);
  headItem->Refresh();
  headItem->SetActive(true);
}

void DeployHeroSlot::AttachDragEvent(const Ref<GameCharacter>& model) {
  model->node().setPosition(point->position());
  auto drag = model->node().componentOrAdd<CommDrag>();
  drag->OnDragHandle = {this, &DeployItemSlot::OnDrag};
  drag->OnPointerUpHandle = {this, &DeployItemSlot::OnPointerUp};
}

void DeployHeroSlot::onFrame() {
  constexpr float overTheHead = 2;
  if (!util->WorldCamera) return;  // the stage has closed
  Vec2 size = util->WorldCamera->pixelSize();
  if (std::exchange(screenSize_, size) == size) return;
  follow(*node().parent(), 0);
  follow(headItem->node(), overTheHead);
}

void DeployHeroSlot::follow(Node& widget, float height) const {
  Vec2 screen(util->WorldCamera->toScreen(point->position() + Vec3(0, height, 0)));
  if (auto place = Canvas::toWorld(screen, Rect::of(widget))) widget.setPosition(*place);
}

void DeployHeadItem::RefreshView() {
  constexpr float besideTheName = 56;
  auto hero = Data().to<Ref<DAOHero>>();
  if (!hero) return;
  ShowNameAndJob(*hero, Name, Job);
  Rect::of(node()).setWidth(Name->preferredWidth() + besideTheName);
}

// The bench

void DeployStorageItem::OnInitialize() {
  SceneObjectUIExtentions::AddClick(DragObj, {this, [this] { OnClick(*this); }});
  SelectImg->setActive(false);
}

void DeployStorageItem::RefreshView() {
  auto shown = hero();
  if (!shown) return;
  ShowFace(*shown, IconEye, IconFace, IconHair);
  ShowNameAndJob(*shown, Name, Job);
  Lv->setText(format("Lv.{0}", shown->level));
}

bool DeployStorageSlot::wantsPointer(const PointerEvent& event) const {
  constexpr float flat = 3;  // the stage is reached at a slant, too
  Vec2 way = glm::abs(event.position - event.pressPosition);
  bool isSideways = event.kind == Pointer::Drag && !event.dragging && way.x > flat * way.y;
  return !isSideways && DeployItemSlot::wantsPointer(event);
}

void DeployStorageSlot::dropped(const Ref<DeployHeroSlot>& over) {
  auto hero = OwnerItem();
  bool hasRoom = over && (over->OwnerItem() || !util->CheckTeamFull());
  if (!hasRoom) {
    util->RecyleGameHero(hero->id);
    if (over) NotifyHelper::Send(GameNotifyIds::SCENE_SHOWPOPMSG, "TEXT_FORMATION_MAX");
  } else if (auto displaced = over->Replace(hero)) {
    util->RecyleGameHero(displaced->id);
  }
}

}  // namespace Kiv::UI
