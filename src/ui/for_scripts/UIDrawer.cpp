/*
 * Shows caps with foldable rows below them in a scroll view, making items only for what is in the
 * window. A LayoutCell keeps data, state and position whether or not it has an item; ShowCell
 * borrows items from idle_ and CacheCelltem returns them. SetData lays everything out at once,
 * while folding and refreshes go through AnimateLayout, whose tween moves the cells, resizes the
 * content and so checks again what is visible. Positions count downwards from the top of the
 * content.
 */
#include "ui/for_scripts/UIDrawer.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"
#include "framework/Framework.h"

ENGINE_ENUM(LumoSDK::UI::UIDrawer::Expand, (None, OnlySingle, Single, Multi, All))
ENGINE_CLASS(LumoSDK::UI::UIDrawer, (engine::Component),
             (expand, canCapActive, capCellSize, subCellSize, gap2Cap, gap2Sub, gapCapSub, gapSubCap))

namespace LumoSDK::UI {

// Rows

Ref<UIDrawer::LayoutCell> UIDrawer::makeRow(const Value& data, const Ref<LayoutCell>& cap) {
  auto row = make<LayoutCell>();
  row->isCap = !cap;
  row->parent = cap;
  row->size = cap ? subCellSize : capCellSize;
  row->data = data;
  return row;
}

// A subIndex of -1 asks for the cap itself; an index out of range gives null.
Ref<UIDrawer::LayoutCell> UIDrawer::GetCell(int capIndex, int subIndex) const {
  if (!cells.hasIndex(capIndex)) return {};
  const Ref<LayoutCell>& cap = cells[capIndex];
  if (subIndex == -1) return cap;
  return cap->subLayout.hasIndex(subIndex) ? cap->subLayout[subIndex] : nullptr;
}

/// The rows of a cap come before it, so that they lie below it.
List<Ref<UIDrawer::LayoutCell>> UIDrawer::allCells() const {
  List<Ref<LayoutCell>> all;
  for (const Ref<LayoutCell>& cap : cells) {
    for (const Ref<LayoutCell>& row : cap->subLayout) all.add(row);
    all.add(cap);
  }
  return all;
}

void UIDrawer::ClearItems() {
  // The tween goes first, as its steps walk the rows; items return to the pool before the rows
  // that hold them are dropped.
  moving_.kill();
  for (const Ref<LayoutCell>& row : allCells()) CacheCelltem(*row);
  cells.clear();
  lastActiveCell = lastExpandCap = nullptr;
}

void UIDrawer::SetData(
    const List<Value>& capData, const List<List<Value>>& subData, InitExpand initExpand, bool activeFirst) {
  ClearItems();
  CreateCells(capData, subData);
  SetupLayout(initExpand, activeFirst);
  ResizeContent();
  // A y of 1 is the top, since the window is computed from 1 - y.
  if (Scroller()) scroller_->setPosition({1, 1});
}

void UIDrawer::CreateCells(const List<Value>& capData, const List<List<Value>>& subData) {
  for (int i = 0; i < capData.size(); ++i) {
    auto cap = cells.add(makeRow(capData[i], {}));
    if (subData.hasIndex(i))
      for (const Value& data : subData[i]) cap->subLayout.add(makeRow(data, cap));
  }
}

float UIDrawer::openHeight(const LayoutCell& cap) const {
  if (!cap.isExpand || cap.subLayout.empty()) return capCellSize.y;
  // Each row brings a gap, and the one after the last is taken off: cap 100, gapCapSub 10, three
  // rows of 50 with gap2Sub 5 make 100 + 10 + 165 - 5 = 270.
  return capCellSize.y + gapCapSub + (subCellSize.y + gap2Sub) * float(cap.subLayout.size()) - gap2Sub;
}

void UIDrawer::SetupLayout(InitExpand initExpand, bool activeFirst) {
  if (auto before = std::exchange(lastActiveCell, nullptr)) before->isActive = false;
  float y = 0;
  for (int i = 0; i < cells.size(); ++i) {
    LayoutCell& cap = *cells[i];
    cap.isExpand = initExpand == InitExpand::All || (initExpand == InitExpand::First && i == 0);
    cap.position = {0, y};
    // The exchange lets only the first candidate win: the first cap if caps can be active,
    // otherwise the first row of the first open cap that has rows.
    if (canCapActive && std::exchange(activeFirst, false)) lastActiveCell = &cap;
    for (int j = 0; j < cap.subLayout.size(); ++j) {
      LayoutCell& row = *cap.subLayout[j];
      row.position =
          cap.isExpand ? Vec2(0, y + capCellSize.y + gapCapSub + (subCellSize.y + gap2Sub) * float(j))
                       : row.parked();
      if (cap.isExpand && std::exchange(activeFirst, false)) lastActiveCell = &row;
    }
    y += openHeight(cap) + gapBelow(cap);
  }
  if (!lastActiveCell) return;
  lastActiveCell->isActive = true;
  (lastActiveCell->isCap ? onCapActive : onSubActive)(lastActiveCell->data, true);
}

void UIDrawer::UpdateItem(int capIndex, int subIndex, const Value& data) {
  auto row = GetCell(capIndex, subIndex);
  if (!row) return;
  row->data = data;
  if (row->item) row->item->OnSetData(data, row->isExpand, row->isActive);
}

void UIDrawer::RefreshData(const List<Value>& capData, const List<List<Value>>& subData) {
  // Rows are matched by index, not by data, so open and active states stay with the place in the
  // list.
  RefreshLayerData(cells, capData, {});
  for (int i = 0; i < cells.size(); ++i) {
    LayoutCell& cap = *cells[i];
    RefreshLayerData(cap.subLayout, subData.hasIndex(i) ? subData[i] : List<Value>(), &cap);
    if (cap.isExpand && cap.subLayout.empty() && cap.item) cap.item->OnExpand(false);
  }
  // The active cell was cut off with the end of its list, so the first cap or row takes over as if
  // tapped.
  if (lastActiveCell && !allCells().contains(lastActiveCell)) {
    lastActiveCell = nullptr;
    auto next = canCapActive ? GetCell(0, -1) : GetCell(0, 0);
    if (next) OnLayoutCellClick(next);
  }
  AnimateLayout();
}

void UIDrawer::RefreshLayerData(
    List<Ref<LayoutCell>>& rows, const List<Value>& data, const Ref<LayoutCell>& cap) {
  while (rows.size() > data.size()) {
    // The rows of a surplus cap vanish with it, so their items have to go back to the pool first.
    for (const Ref<LayoutCell>& below : rows.last()->subLayout) CacheCelltem(*below);
    CacheCelltem(*rows.last());
    rows.removeAt(rows.size() - 1);
  }
  for (int i = 0; i < data.size(); ++i) {
    if (i >= rows.size()) {
      // New rows start where the last one lies and slide to their own place in AnimateLayout;
      // after a parked row they are parked as well.
      Vec2 start = rows.empty() ? Vec2(0) : rows.last()->position;
      rows.add(makeRow(data[i], cap))->position = start;
      continue;
    }
    LayoutCell& row = *rows[i];
    row.data = data[i];
    if (row.item) row.item->OnSetData(row.data, row.isExpand, row.isActive);
    if (row.isActive) (row.isCap ? onCapActive : onSubActive)(row.data, true);
  }
}

void UIDrawer::Sort(const Order& capSort, const Order& subSort, bool refresh) {
  auto sort = [](List<Ref<LayoutCell>>& rows, const Order& order) {
    if (order)
      rows.sort([&](const Ref<LayoutCell>& a, const Ref<LayoutCell>& b) {
        return order(a->data, b->data) < 0;
      });
  };
  sort(cells, capSort);
  for (const Ref<LayoutCell>& cap : cells) sort(cap->subLayout, subSort);
  // Sorting changes only the order; without refresh the cells keep their old places until the next
  // layout.
  if (refresh) AnimateLayout();
}

// Items

Ref<ScrollView> UIDrawer::Scroller() {
  if (scroller_) return scroller_;
  scroller_ = node().componentBelow<ScrollView>();
  if (scroller_)
    scroller_->moved.content({this, [this] { OnScrollRectPositionChanged(scroller_->position()); }});
  return scroller_;
}

void UIDrawer::ResizeContent() {
  if (!Scroller() || !scroller_->content) return;
  // The last cap ends the content, also in mid-move: at 300 with an open height of 270, the
  // content is 570 high.
  scroller_->content->setHeight(cells.empty() ? 0 : cells.last()->position.y + openHeight(*cells.last()));
  OnScrollRectPositionChanged(scroller_->position());
}

void UIDrawer::OnScrollRectPositionChanged(Vec2 pos) {
  windowSize = Rect::of(Scroller()->node()).size();
  // Content of 1000 and a window of 400 leave 600 to scroll: a y of 1 gives 0, a y of 0.25 gives
  // 450. Content smaller than the window stays at 0.
  windowPosition = glm::max(scroller_->content->size() - windowSize, Vec2(0)) * Vec2(pos.x, 1 - pos.y);
  for (const Ref<LayoutCell>& row : allCells()) ShowCell(*row);
}

bool UIDrawer::IsCellInWindow(const LayoutCell& row) const {
  if (row.position == row.parked()) return false;
  Vec2 low = row.position - windowPosition, high = low + row.size;
  return high.x >= 0 && high.y >= 0 && low.x <= windowSize.x && low.y <= windowSize.y;
}

void UIDrawer::ShowCell(LayoutCell& row) {
  if (!IsCellInWindow(row)) return CacheCelltem(row);
  SetCellItem(row);
  row.item->node().moveToFront();
}

void UIDrawer::SetCellItem(LayoutCell& row) {
  if (row.item) return;
  auto& idle = idle_[row.isCap];
  row.item = idle.empty() ? makeItem(row.isCap) : idle.first();
  idle.remove(row.item);
  row.item->node().setActive(true);
  // A reused item still has the place of the row it served before.
  row.ApplyPosition();
  row.item->OnSetData(row.data, row.isExpand, row.isActive);
}

Ref<IUIDrawerItem> UIDrawer::makeItem(bool isCap) {
  const auto& prototype = prototypes_[isCap];
  if (!prototype) fail("the drawer does not know its items", node().path());
  auto item = prototype->make().as<IUIDrawerItem>();
  // Without a declared or loaded layout a placeholder takes its part, so the item still gets a
  // root.
  Ref<engine::Template> layout;
  if (auto* declared = item->UIAttr())
    layout = Kiv::Game::ResourceManager::TryGetAsset<engine::Template>(declared->address());
  Node* content = &scroller_->content->node();
  auto place =
      layout ? Mvc::MVCViewBase::copyLayout(layout, content, *prototype->type)
             : placeholder(item->bindings(), "Item", content);
  item->SetRoot(place);
  item->OnSetupClickAction({this, [this, item = item.raw()] { OnDrawerItemClick(*item); }});
  item->Initializer();
  return item;
}

void UIDrawer::CacheCelltem(LayoutCell& row) {
  if (!row.item) return;
  row.item->OnCache();
  row.item->node().setActive(false);
  idle_[row.isCap].add(std::exchange(row.item, nullptr));
}

void UIDrawer::LayoutCell::ApplyPosition() {
  if (!item) return;
  Rect& rect = Rect::of(item->node());
  rect.setAnchors({0, 1, 0, 1});
  rect.setPivot({0, 1});
  rect.setSize(size);
  // The anchor is the top left and y points up there, so a row 120 down gets -120.
  rect.setAnchoredPosition({position.x, -position.y});
}

// Taps

void UIDrawer::OnDrawerItemClick(IUIDrawerItem& item) {
  // Items pass from row to row as the list scrolls, so the row has to be looked up at each tap.
  auto row = allCells().find([&](const Ref<LayoutCell>& each) { return each->item == &item; });
  if (row) OnLayoutCellClick(row);
}

void UIDrawer::activate(const Ref<LayoutCell>& row) {
  // A cap that cannot be active still opens and closes, as the tap goes on after this.
  if (row == lastActiveCell || (row->isCap && !canCapActive)) return;
  if (lastActiveCell) {
    lastActiveCell->isActive = false;
    if (lastActiveCell->item) lastActiveCell->item->OnActive(false);
  }
  lastActiveCell = row;
  row->isActive = true;
  if (row->item) row->item->OnActive(true);
  (row->isCap ? onCapActive : onSubActive)(row->data, true);
}

void UIDrawer::OnLayoutCellClick(const Ref<LayoutCell>& row) {
  activate(row);
  if (!row->hasSubLayout() || !cells.contains(row)) return;  // a handler may have brought other rows
  List<Ref<LayoutCell>> changed;
  auto set = [&](const Ref<LayoutCell>& cap, bool open) {
    if (!cap || cap->isExpand == open) return;
    cap->isExpand = open;
    changed.add(cap);
  };
  // OnlySingle never closes the tapped cap, Single and Multi toggle it; None and All leave the
  // folding alone.
  bool opens = expand == Expand::OnlySingle || !row->isExpand;
  if (expand == Expand::None || expand == Expand::All) return;
  if (expand != Expand::Multi && opens && lastExpandCap != row) set(lastExpandCap, false);
  set(row, opens);
  if (expand != Expand::Multi) lastExpandCap = opens ? row : nullptr;
  if (changed.empty()) return;
  for (const Ref<LayoutCell>& cap : changed) {
    if (cap->item) cap->item->OnExpand(cap->isExpand);
    if (cap->isExpand)
      for (const Ref<LayoutCell>& below : cap->subLayout)
        below->position = cap->position;  // they slide out from under it
  }
  AnimateLayout();
}

// Moves

void UIDrawer::AnimateLayout() {
  float farthest = 0, y = 0;
  auto send = [&](LayoutCell& row, Vec2 to) {
    row.animStartPos = row.position;
    row.animEndPos = to;
    float distance = glm::distance(row.animStartPos, row.animEndPos);
    row.animate = distance > 0.1f;
    farthest = std::max(farthest, distance);
  };
  for (const Ref<LayoutCell>& cap : cells) {
    send(*cap, {0, y});
    for (int j = 0; j < cap->subLayout.size(); ++j) {
      LayoutCell& row = *cap->subLayout[j];
      // Already out of sight: sending it would make it fly in from parked() to its closed cap.
      if (!cap->isExpand && row.position == row.parked()) {
        row.animate = false;
        continue;
      }
      float below = capCellSize.y + gapCapSub + (subCellSize.y + gap2Sub) * float(j);
      // Rows of a closing cap slide up under it, and AnimateUpdate parks them at the end.
      send(row, {0, cap->isExpand ? y + below : y});
    }
    y += openHeight(*cap) + gapBelow(*cap);
  }
  moving_.kill();
  // The time grows with the longest way but stops at 0.2; one tween drives all cells, so they
  // arrive together.
  float time = std::min(farthest / ANIM_SPEED, 0.2f);
  moving_ = tween(this, 0.0f, 1.0f, time, [this](float value) { TweenSetter(value); });
  moving_.ease(Ease::InQuad);
}

void UIDrawer::TweenSetter(float value) {
  for (const Ref<LayoutCell>& row : allCells()) row->AnimateUpdate(value);
  ResizeContent();
}

void UIDrawer::LayoutCell::AnimateUpdate(float scale) {
  // Clearing animate keeps the step below from pulling the parked row back to its cap.
  if (parent && !parent->isExpand && scale > 0.99f) {
    position = parked();
    animate = false;
  }
  if (animate) position = animStartPos + (animEndPos - animStartPos) * scale;
  ApplyPosition();
}

}  // namespace LumoSDK::UI
