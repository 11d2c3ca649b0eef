#include "features/teams/shared/DeploySlots.h"

#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

ENGINE_CLASS(Kiv::UI::DeployHeroSlot, (engine::Component), (Index))
ENGINE_CLASS(Kiv::UI::DeployStorageSlot, (engine::Component), ())

namespace Kiv::UI {

namespace {

void sendToBench(DeployUtil& util, const Ref<DAOHero>& hero) {
  util.RecyleGameHero(hero->id);
  util.GetStorageSlot(hero)->Replace(hero);
}

}  // namespace

// Dragging

bool DeployItemSlot::wantsPointer(const PointerEvent& event) const {
  bool isDragging = event.kind == Pointer::Drag || event.kind == Pointer::EndDrag;
  return isDragging && (isDrag || canDrag());
}

void DeployItemSlot::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Drag)
    OnDrag(event);
  else
    OnPointerUp(event);
}

void DeployItemSlot::OnDrag(const PointerEvent& event) {
  if (!isDrag) {
    if (!canDrag()) return;
    isDrag = true;
    util->DragHero = OwnerItem();
    began();
    util->Cursor->OnDrag(event.pressPosition);  // held where it was touched, however fast the finger is
  }
  finger = event.position;
  UpdateCursor();
}

void DeployItemSlot::UpdateCursor() {
  util->Cursor->OnDrag(finger);
  CheckOverPoint();
}

void DeployItemSlot::CheckOverPoint() {
  overSlot = nullptr;
  if (!model) return;
  for (const Ref<DeployHeroSlot>& slot : util->Slots) {
    slot->ShowOverEffect(false);
    if (isOver(slot->point->position()) && slot->OwnerItem() != OwnerItem()) overSlot = slot;
  }
  if (overSlot) overSlot->ShowOverEffect(true);
}

/// As the player sees it: a dragged hero keeps his distance to the camera, which the back row is further
/// from.
bool DeployItemSlot::isOver(Vec3 place) const {
  const Camera& camera = *util->WorldCamera;
  Vec2 seen(camera.toScreen(model->node().position()));
  Vec3 besidePlace = camera.toWorld({seen, camera.toScreen(place).z});
  return glm::distance(besidePlace, place) <= OVER_DISTANCE;
}

void DeployItemSlot::OnPointerUp(const PointerEvent& event) {
  if (!std::exchange(isDrag, false)) return;
  util->Cursor->OnPointerUp(event.position);
  auto over = std::exchange(overSlot, nullptr);
  if (over) over->ShowOverEffect(false);
  dropped(over);
}

// Places of the team

/// The effects stand on the hero point, so that they come and go with the stage.
void DeployHeroSlot::Init(
    const Ref<MVCContext>& /*mvc*/, const Ref<Node>& headParent, const Ref<Image>& OverUI) {
  OverUI_ = OverUI;
  OverUI->setColor(COLOR_HIDE);
  effectPos = CommonEffectMgr::Instance()->Play("Effect/ui_team_001", point, Vec3(0));
  headItem->node().setParent(headParent.get(), Place::Local);
  ShowHeadItem(false, nullptr);
}

void DeployHeroSlot::SetPosSelectState(bool flag) {
  if (flag && !effectSelect)
    effectSelect = CommonEffectMgr::Instance()->Play("Effect/ui_team_002", point, Vec3(0));
  if (effectSelect) effectSelect.node()->setActive(flag);
}

void DeployHeroSlot::UpdateCursor() {
  DeployItemSlot::UpdateCursor();
  isOverUI = Canvas::contains(finger, OverUI_->rect());
  OverUI_->setColor(isOverUI ? COLOR_SHOW : COLOR_HIDE);
}

void DeployHeroSlot::dropped(const Ref<DeployHeroSlot>& over) {
  OverUI_->setColor(COLOR_HIDE);
  if (over)
    Replace(over->Replace(hero));
  else if (isOverUI)
    sendToBench(*util.lock(), Replace(nullptr));
  else
    show(hero);
}

Ref<DAOHero> DeployHeroSlot::Replace(const Ref<DAOHero>& item) {
  util->ModifyTeam(Index, item ? item->id : "");
  auto before = hero;
  show(item);
  return before;
}

void DeployHeroSlot::show(const Ref<DAOHero>& dao) {
  hero = dao;
  model = nullptr;
  ShowHeadItem(false, nullptr);
  start(CreateHeroAvatarAsync(dao), EndWith{point});
}

/// Whoever came here meanwhile is shown instead.
Task<> DeployHeroSlot::CreateHeroAvatarAsync(Ref<DAOHero> dao) {
  if (!dao) co_return;
  Ref<DeployHeroSlot> self = this;
  co_await util->BuildModel(dao);
  if (!self || hero != dao) co_return;
  model = util->GetGameHero(dao->id);
  if (!model) co_return;
  AttachDragEvent(model);
  ShowHeadItem(true, dao);
}

void DeployHeroSlot::AttachDragEvent(const Ref<GameCharacter>& hero) {
  hero->node().setPosition(point->position());
  auto drag = hero->node().componentOrAdd<CommDrag>();
  drag->OnDragHandle = {this, &DeployItemSlot::OnDrag};
  drag->OnPointerUpHandle = {this, &DeployItemSlot::OnPointerUp};
}

void DeployHeroSlot::RecyleModel() {
  if (model) util->RecyleGameHero(hero->id);
}

void DeployHeroSlot::ShowHeadItem(bool flag, const Ref<DAOHero>& dao) {
  headItem->SetActive(flag);
  if (!flag) return;
  headItem->SetData(dao);
  headItem->Refresh();
}

/// The camera sees the stage otherwise on a screen of another shape.
void DeployHeroSlot::onFrame() {
  constexpr float overTheHead = 2;
  if (!util->WorldCamera) return;  // the stage has closed
  follow(*node().parent(), 0);
  follow(headItem->node(), overTheHead);
}

void DeployHeroSlot::follow(Node& widget, float height) const {
  Vec2 screen(util->WorldCamera->toScreen(point->position() + Vec3(0, height, 0)));
  if (auto place = Canvas::toWorld(screen, Rect::of(widget))) widget.setPosition(*place);
}

// The bench

bool DeployStorageSlot::wantsPointer(const PointerEvent& event) const {
  constexpr float flat = 3;  // the stage is reached at a slant, too
  Vec2 way = glm::abs(event.position - event.pressPosition);
  bool isSideways = event.kind == Pointer::Drag && !event.dragging && way.x > flat * way.y;
  return !isSideways && DeployItemSlot::wantsPointer(event);
}

void DeployStorageSlot::dropped(const Ref<DeployHeroSlot>& over) {
  model = nullptr;
  bool hasRoom = over && (over->OwnerItem() || !util->CheckTeamFull());
  if (!hasRoom) {
    util->RecyleGameHero(OwnerItem()->id);
    if (over) ShowPopup("TEXT_FORMATION_MAX");
    return;
  }
  auto displaced = over->Replace(OwnerItem());
  Replace(displaced);
  if (displaced) sendToBench(*util.lock(), displaced);
}

Ref<DAOHero> DeployStorageSlot::Replace(const Ref<DAOHero>& item) {
  UIControl->IsJoin(item != OwnerItem());
  return {};
}

void DeployStorageSlot::ShowPopup(const std::string& text) {
  NotifyHelper::Send(GameNotifyIds::SCENE_SHOWPOPMSG, text);
}

}  // namespace Kiv::UI
