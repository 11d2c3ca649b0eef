#include "features/guide/panels/ControlPanels.h"

#include "features/equipment/EquipmentModel.h"
#include "features/inventory/shared/IBagCells.h"
#include "framework/kits/Pointers.h"

namespace Kiv::UI {
namespace {

// A step's first parameter: 1 is the control at the path, 2 a child of it, 3 a grandchild.
constexpr int grandchild = 3;
constexpr int inPlace = 4;  // nothing is dimmed or pointed at: the step only waits
constexpr int greatGrandchild = 5;

bool isBetween(int mode, int first, int last) { return mode >= first && mode <= last; }

void showOnlyOutOfPlace(NewbieGuideBasePanel& panel) {
  bool points = panel.config->param1 != inPlace;
  panel.Finger->node().setActive(points);
  panel.node().component<Image>()->setEnabled(points);
}

}  // namespace

// A tap on a control

bool NewbieGuideNormalPanel::Action() {
  int mode = takeStep()->param1;
  if (mode == greatGrandchild) logError("寻找按钮未有参数5！");
  auto button = isBetween(mode, 1, inPlace) ? named(mode - 1).FindAlsoInPopups(*mvc.lock()) : nullptr;
  if (!button) {
    logDebug("button not find," + config->button);  // its screen may still be opening
    return false;
  }
  if (!isUsable(*button) || !SetClickEvent(button)) return true;
  SetClickRegion(button);
  ShowInfo(config);
  logDebug(format("button action init,step:{0}", config->step));
  return true;
}

bool NewbieGuideNormalPanel::SetClickEvent(const Ref<Node>& target) {
  using enum ClickType;
  ClickType type = FindClickType(*target, {Selectable, TouchPointer, Button, Toggle});
  if (type == None) {
    logError("can not find boxcollider,button:" + config->button + ",objName:" + target->name);
    OnException();
    return false;
  }
  hook_.Hear(*target, type, {this, [this] { ResetClickRegion(this->target()); }}, this);
  return true;
}

void NewbieGuideNormalPanel::ResetClickEvent(const Ref<Node>&) { hook_.End(); }

void NewbieGuideNormalPanel::SetClickRegion(const Ref<Node>& target) {
  if (config->param1 == inPlace)
    hold(target);
  else
    lift(target);
}

void NewbieGuideNormalPanel::ShowInfo(const Step& step) {
  NewbieGuideBasePanel::ShowInfo(step);
  dim(0.3f);
  showOnlyOutOfPlace(*this);
}

void NewbieGuideNormalPanel::Clear() {
  ResetClickEvent(target());
  NewbieGuideBasePanel::Clear();
}

// A tap on a cell

bool NewbieGuideInventoryPanel::Action() {
  takeStep();
  item = findCell();
  if (!item || !item->Item()) return false;  // an empty cell takes no tap
  if (!isUsable(item->node())) return true;
  SetClickEvent(item->root());
  SetClickRegion(item->root());
  ShowInfo(config);
  return true;
}

/// What a lesson has given depends on the hero, so its script cannot name the row. 0 with an empty bag.
int NewbieGuideInventoryPanel::newestPiece() const {
  auto pieces = mvc->Find<EquipmentModel>()->FindInventoryEquipments(EquipSlotEnum::NONE, DressType::equip);
  return pieces.empty() ? 0 : pieces.last()->configId;
}

Ref<InventoryItem> NewbieGuideInventoryPanel::findCell() {
  constexpr int ofItem = 1, ofRow = 2;
  if (config->param1 == ofItem) {
    auto bag = mvc->Find<IBagCells>();
    return bag ? bag->FindInventoryItem(config->param2 ? config->param2 : newestPiece()) : nullptr;
  }
  if (config->param1 != ofRow) return item;
  auto place = named(0).Find(*mvc.lock());
  auto list = place ? place->component<UIScroller>() : nullptr;
  return list ? list->GetItemByIndex(config->param2 - 1).to<InventoryItem>() : nullptr;
}

void NewbieGuideInventoryPanel::SetClickEvent(const Ref<Node>&) {
  hook_.Hear(clicks(item->ImgQuality->node()).clicked, {this, [this] { ResetClickRegion(target()); }},
             {this, [this] { MyOnItemClick(item); }});
}

void NewbieGuideInventoryPanel::ShowInfo(const Step& step) {
  NewbieGuideBasePanel::ShowInfo(step);
  showOnlyOutOfPlace(*this);
}

void NewbieGuideInventoryPanel::Clear() {
  ResetClickEvent(target());
  NewbieGuideBasePanel::Clear();
}

// A long press. The click area takes it, so that a short one does nothing.

void NewbieGuideLongPressPanel::OnInitialize() {
  auto press = ClickArea->node().add<TouchPointer>();
  press->OnLongPressSuccess = {this, &NewbieGuideLongPressPanel::LongPressSuccess};
  press->OnLongPressEnd = {this, &NewbieGuideLongPressPanel::LongPressEnd};
  NoviceGuide_02->setActive(false);
  NoviceGuide_04->setActive(true);
  NewbieGuideBasePanel::OnInitialize();
}

bool NewbieGuideLongPressPanel::Action() {
  int mode = takeStep()->param1;
  if (!isBetween(mode, 1, greatGrandchild)) return false;
  int depth = mode == inPlace ? 0 : std::min(mode - 1, 3);
  auto button = named(depth).Find(*mvc.lock());
  if (!button) return false;
  if (!isUsable(*button) || !SetClickEvent(button)) return true;
  SetClickRegion(button);
  ShowInfo(config);
  showOnlyOutOfPlace(*this);
  return true;
}

bool NewbieGuideLongPressPanel::SetClickEvent(const Ref<Node>& target) {
  auto pointer = target->component<TouchPointer>();
  if (!pointer) {
    logError("can not find boxcollider,button:" + config->button);
    OnException();
    return false;
  }
  OnLongPressSuccess = pointer->OnLongPressSuccess;
  OnLongPressEnd = pointer->OnLongPressEnd;
  return true;
}

/// What the press has opened closes, also when the step is broken off.
void NewbieGuideLongPressPanel::ResetClickEvent(const Ref<Node>&) {
  if (std::exchange(isTrigger, false)) OnLongPressEnd();
  OnLongPressSuccess = {};
  OnLongPressEnd = {};
}

void NewbieGuideLongPressPanel::SetClickRegion(const Ref<Node>& target) {
  if (config->param1 == inPlace)
    hold(target);
  else
    lift(target);
  coverWithClickArea(*target);
}

void NewbieGuideLongPressPanel::LongPressSuccess(const Ref<Node>& pressed) {
  isTrigger = true;
  HideInfo();  // it would lie over what the press shows
  OnLongPressSuccess(pressed);
}

void NewbieGuideLongPressPanel::LongPressEnd() {
  if (isTrigger) complete();
}

void NewbieGuideLongPressPanel::Clear() {
  ResetClickEvent(target());
  NewbieGuideBasePanel::Clear();
}

// What is only shown

bool GuideShowPanel::Action() {
  int mode = takeStep()->param1;
  auto button = isBetween(mode, 1, grandchild) ? named(mode - 1).Find(*mvc.lock()) : nullptr;
  if (!button) return false;
  if (!isUsable(*button)) return true;
  SetClickRegion(button);
  SetClickArea(button);
  ShowInfo(config);
  return true;
}

void GuideShowPanel::ShowInfo(const Step& step) {
  NewbieGuideBasePanel::ShowInfo(step);
  Finger->node().setActive(false);
}

// An explanation

void NewbieGuideFuncDescPanel::OnInitialize() {
  ClickArea->node().add<CommEventHandler>()->OnClick = {this, &NewbieGuideFuncDescPanel::OnPanelClick};
  NewbieGuideBasePanel::OnInitialize();
}

void NewbieGuideFuncDescPanel::OnPanelClick(const PointerEvent&) {
  ResetClickRegion(target());
  complete();
}

// A part of the screen

void NewbieGuideAreaPanel::OnInitialize() {
  node().add<CommEventHandler>()->OnClick = {this, &NewbieGuideAreaPanel::OnPanelClick};
  ClickArea->node().add<CommEventHandler>()->OnClick = {this, &NewbieGuideAreaPanel::AreaOnClick};
  NewbieGuideBasePanel::OnInitialize();
}

void NewbieGuideAreaPanel::OnPanelClick(const PointerEvent&) {
  if (!target()) return;  // there is nothing to see yet
  ResetClickRegion(target());
  complete();
}

/// On to the first thing below that takes taps. What is shown lies in front of all else, but may be no more
/// than a frame around it.
void NewbieGuideAreaPanel::PassEvent(const PointerEvent& event) {
  auto hits = hitsAt(event.position);
  std::erase_if(hits, [this](const Hit& hit) {
    return hit.node->isBelow(node()) && !hit.node->isBelow(*target());
  });
  ResetClickRegion(target());
  for (const Hit& hit : hits)
    if (deliver(event, hit.node)) break;
  OnPanelClick(event);
}

}  // namespace Kiv::UI
