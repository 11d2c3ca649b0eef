/*
 * Lays out caps and their rows in a scrolling list and gives items only to those in the window.
 * Rows are plain data with a position measured down from the top; items go back to an idle list,
 * one for caps and one for the rest, when their row leaves the window. A tap changes the active
 * row and which caps are open; AnimateLayout then works out the new places, and a tween moves the
 * rows there. SetData starts over and places everything at once, while RefreshData keeps rows and
 * their state by index.
 */
#include "ui/widgets/UIDrawer.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"
#include "framework/Framework.h"

ENGINE_ENUM(LumoSDK::UI::UIDrawer::Expand, (None, OnlySingle, Single, Multi, All))
ENGINE_CLASS(LumoSDK::UI::UIDrawer, (engine::Component),
             (expand, canCapActive, capCellSize, subCellSize, gap2Cap, gap2Sub, gapCapSub, gapSubCap))

namespace LumoSDK::UI {

// Rows

Ref<UIDrawer::Row> UIDrawer::makeRow(const Value& data, const Ref<Row>& cap) {
  auto row = make<Row>();
  row->isCap = !cap;
  row->cap = cap;
  row->data = data;
  return row;
}

Ref<UIDrawer::Row> UIDrawer::GetCell(int capIndex, int subIndex) const {
  if (!caps_.hasIndex(capIndex)) return {};
  const Ref<Row>& cap = caps_[capIndex];
  if (subIndex == -1) return cap;
  return cap->rows.hasIndex(subIndex) ? cap->rows[subIndex] : nullptr;
}

/// The rows of a cap come before it, so that they lie below it.
template <class Visit>
void UIDrawer::each(const Visit& visit) const {
  for (const Ref<Row>& cap : caps_) {
    for (const Ref<Row>& row : cap->rows) visit(*row);
    visit(*cap);
  }
}

void UIDrawer::Clear() {
  // The tween goes first, and the items return to the idle lists before the rows that hold them
  // are dropped, so that they can serve again.
  moving_.kill();
  each([&](Row& row) { putItem(row); });
  caps_.clear();
  lastActive_ = lastExpandCap_ = nullptr;
}

void UIDrawer::SetData(
    const List<Value>& capData, const List<List<Value>>& subData, InitExpand initExpand, bool activeFirst) {
  Clear();
  for (int i = 0; i < capData.size(); ++i) {
    auto cap = caps_.add(makeRow(capData[i], {}));
    if (subData.hasIndex(i))
      for (const Value& data : subData[i]) cap->rows.add(makeRow(data, cap));
  }
  // Data may come before the component starts, and ResizeContent needs the scroller; once that is
  // found, a further run returns at once.
  onStart();
  SetupLayout(initExpand, activeFirst);
  ResizeContent();
  if (scroller_) scroller_->setPosition({1, 1});
}

float UIDrawer::openHeight(const Row& cap) const {
  if (!cap.isExpand || cap.rows.empty()) return capCellSize.y;
  // With a cap of 60, gapCapSub 10, gap2Sub 5 and three rows of 40 this is 60 + 10 + 45 * 3 - 5 =
  // 200: the last row has no gap after it.
  return capCellSize.y + gapCapSub + (subCellSize.y + gap2Sub) * float(cap.rows.size()) - gap2Sub;
}

void UIDrawer::SetupLayout(InitExpand initExpand, bool activeFirst) {
  float y = 0;
  for (int i = 0; i < caps_.size(); ++i) {
    Row& cap = *caps_[i];
    cap.isExpand = initExpand == InitExpand::All || (initExpand == InitExpand::First && i == 0);
    cap.position = {0, y};
    // exchange spends the flag on the first match: the first cap if caps can be active, else the
    // first row of the first open cap that has rows.
    if (canCapActive && std::exchange(activeFirst, false)) lastActive_ = &cap;
    for (int j = 0; j < cap.rows.size(); ++j) {
      Row& row = *cap.rows[j];
      row.position =
          cap.isExpand ? Vec2(0, y + capCellSize.y + gapCapSub + (subCellSize.y + gap2Sub) * float(j))
                       : parked(row);
      if (cap.isExpand && std::exchange(activeFirst, false)) lastActive_ = &row;
    }
    y += openHeight(cap) + gapBelow(cap);
  }
  if (!lastActive_) return;
  // No row has an item yet; takeItem passes isActive on when it gets one.
  lastActive_->isActive = true;
  (lastActive_->isCap ? onCapActive : onSubActive)(lastActive_->data, true);
}

void UIDrawer::UpdateItem(int capIndex, int subIndex, const Value& data) {
  auto row = GetCell(capIndex, subIndex);
  if (!row) return;
  row->data = data;
  if (row->item) row->item->OnSetData(data, row->isExpand, row->isActive);
}

void UIDrawer::RefreshData(const List<Value>& capData, const List<List<Value>>& subData) {
  refreshRows(caps_, capData, {});
  for (int i = 0; i < caps_.size(); ++i) {
    Row& cap = *caps_[i];
    refreshRows(cap.rows, subData.hasIndex(i) ? subData[i] : List<Value>(), &cap);
    if (cap.isExpand && cap.rows.empty() && cap.item) cap.item->OnExpand(false);
  }
  bool known = false;
  each([&](Row& row) { known |= lastActive_ == &row; });
  if (lastActive_ && !known) {
    // The active row was dropped with its data, so the first one left takes over as if it were
    // tapped.
    lastActive_ = nullptr;
    auto next = canCapActive ? GetCell(0, -1) : GetCell(0, 0);
    if (next) click(next);
  }
  AnimateLayout();
}

void UIDrawer::refreshRows(List<Ref<Row>>& rows, const List<Value>& data, const Ref<Row>& cap) {
  while (rows.size() > data.size()) {
    for (const Ref<Row>& below : rows.last()->rows) putItem(*below);
    putItem(*rows.last());
    rows.removeAt(rows.size() - 1);
  }
  for (int i = 0; i < data.size(); ++i) {
    if (i >= rows.size()) {
      // A new row starts where the last one stands and slides to its place from there.
      Vec2 start = rows.empty() ? Vec2(0) : rows.last()->position;
      rows.add(makeRow(data[i], cap))->position = start;
      continue;
    }
    Row& row = *rows[i];
    row.data = data[i];
    if (row.item) row.item->OnSetData(row.data, row.isExpand, row.isActive);
    // State stays with the index, so an active row may now hold other data and has to report it.
    if (row.isActive) (row.isCap ? onCapActive : onSubActive)(row.data, true);
  }
}

void UIDrawer::Sort(const Order& capSort, const Order& subSort, bool refresh) {
  auto sort = [](List<Ref<Row>>& rows, const Order& order) {
    // Whole rows change places, so one that is active or open stays so along with its data.
    if (order) rows.sort([&](const Ref<Row>& a, const Ref<Row>& b) { return order(a->data, b->data) < 0; });
  };
  sort(caps_, capSort);
  for (const Ref<Row>& cap : caps_) sort(cap->rows, subSort);
  if (refresh) AnimateLayout();
}

// Items

void UIDrawer::onStart() {
  if (scroller_) return;
  scroller_ = node().componentBelow<ScrollView>();
  if (scroller_) scroller_->moved.content({this, [this] { showVisible(); }});
}

void UIDrawer::ResizeContent() {
  if (!scroller_ || !scroller_->content) return;
  // Taken from where the last cap stands now, so the height follows a running tween.
  float height = caps_.empty() ? 0 : caps_.last()->position.y + openHeight(*caps_.last());
  scroller_->content->setHeight(height);
  showVisible();
}

void UIDrawer::showVisible() {
  each([&](Row& row) {
    if (!isVisible(row)) return putItem(row);
    takeItem(row);
    // Done in the order of each, this leaves a cap above its own rows whichever items were reused.
    row.item->node().moveToFront();
  });
}

bool UIDrawer::isVisible(const Row& row) const {
  if (!scroller_ || !scroller_->content || row.position == parked(row)) return false;
  Vec2 window = Rect::of(scroller_->node()).size(), spare = scroller_->content->size() - window;
  // A vertical position of 1 is the top. With content of 1000 in a window of 400 and a position of
  // 0.75, 600 * 0.25 = 150 is scrolled away, so a row from 100 to 140 is out of sight.
  Vec2 scrolled = glm::max(spare, Vec2(0)) * Vec2(scroller_->position().x, 1 - scroller_->position().y);
  Vec2 low = row.position - scrolled, high = low + sizeOf(row);
  return high.x >= 0 && high.y >= 0 && low.x <= window.x && low.y <= window.y;
}

void UIDrawer::takeItem(Row& row) {
  if (row.item) return;
  auto& idle = idle_[row.isCap];
  Node* content = &scroller_->content->node();
  if (!idle.empty()) {
    row.item = idle.first();
    idle.removeAt(0);
    row.item->node().setActive(true);
  } else {
    const auto& prototype = prototypes_[row.isCap];
    if (!prototype) fail("the drawer does not know its items", node().path());
    auto item = prototype->make().as<IUIDrawerItem>();
    auto* declared = item->UIAttr();
    auto layout =
        declared ? Kiv::Game::ResourceManager::TryGetAsset<engine::Template>(declared->address())
                 : Ref<engine::Template>();
    item->SetRoot(
        layout ? Mvc::MVCViewBase::copyLayout(layout, content, *prototype->type)
               : placeholder(item->bindings(), "Item", content, Sketch::Frame::Part),
        *Core::Framework::Instance()->mvc);
    item->OnSetupClickAction(
        {this, [this, item = item.raw()] {
           // An item serves different rows in turn, so a tap looks up the one that holds it now.
           each([&](Row& shown) {
             if (shown.item.raw() == item) click(&shown);
           });
         }});
    item->Initializer();
    row.item = item;
  }
  place(row);
  row.item->OnSetData(row.data, row.isExpand, row.isActive);
}

void UIDrawer::putItem(Row& row) {
  if (!row.item) return;
  row.item->OnCache();
  row.item->node().setActive(false);
  idle_[row.isCap].add(std::exchange(row.item, nullptr));
}

void UIDrawer::place(Row& row) {
  if (!row.item) return;
  Rect& rect = Rect::of(row.item->node());
  rect.setAnchors({0, 1, 0, 1});
  rect.setPivot({0, 1});
  rect.setSize(sizeOf(row));
  // Rows count downwards from the top, a Rect upwards.
  rect.setAnchoredPosition({row.position.x, -row.position.y});
}

// Taps

void UIDrawer::activate(const Ref<Row>& row) {
  // A cap that cannot be active stops here, but click still goes on to open or close it.
  if (row == lastActive_ || (row->isCap && !canCapActive)) return;
  if (lastActive_) {
    lastActive_->isActive = false;
    if (lastActive_->item) lastActive_->item->OnActive(false);
  }
  lastActive_ = row;
  row->isActive = true;
  if (row->item) row->item->OnActive(true);
  (row->isCap ? onCapActive : onSubActive)(row->data, true);
}

void UIDrawer::click(const Ref<Row>& row) {
  activate(row);
  if (!row->isCap || row->rows.empty()) return;
  List<Ref<Row>> changed;
  auto set = [&](const Ref<Row>& cap, bool open) {
    if (!cap || cap->isExpand == open) return;
    cap->isExpand = open;
    changed.add(cap);
  };
  // OnlySingle leaves an open cap open when it is tapped, Single closes it. With A opened by a
  // tap, a tap on B closes A and opens B in both.
  bool opens = expand == Expand::OnlySingle || !row->isExpand;
  if (expand == Expand::None || expand == Expand::All) return;
  if (expand != Expand::Multi && opens && lastExpandCap_ != row) set(lastExpandCap_, false);
  set(row, opens);
  if (expand != Expand::Multi) lastExpandCap_ = opens ? row : nullptr;
  if (changed.empty()) return;
  for (const Ref<Row>& cap : changed) {
    if (cap->item) cap->item->OnExpand(cap->isExpand);
    if (cap->isExpand)
      for (const Ref<Row>& below : cap->rows)
        below->position = cap->position;  // they slide out from under it
  }
  AnimateLayout();
}

// Moves

void UIDrawer::AnimateLayout() {
  float farthest = 0, y = 0;
  auto send = [&](Row& row, Vec2 to) {
    row.from = row.position;
    row.to = to;
    float distance = glm::distance(row.from, row.to);
    row.moves = distance > 0.1f;
    farthest = std::max(farthest, distance);
  };
  for (const Ref<Row>& cap : caps_) {
    send(*cap, {0, y});
    for (int j = 0; j < cap->rows.size(); ++j) {
      Row& row = *cap->rows[j];
      // Rows that are parked already stay there; sent to their cap, they would slide in from the
      // parking place.
      if (!cap->isExpand && row.position == parked(row)) {
        row.moves = false;
        continue;
      }
      float below = capCellSize.y + gapCapSub + (subCellSize.y + gap2Sub) * float(j);
      send(row, {0, cap->isExpand ? y + below : y});
    }
    y += openHeight(*cap) + gapBelow(*cap);
  }
  moving_.kill();
  // All rows arrive together: the longest way sets the time, which is at most 0.2 seconds.
  moving_ = tween(this, 0.0f, 1.0f, std::min(farthest / ANIM_SPEED, 0.2f), [this](float progress) {
    move(progress);
  });
  moving_.ease(Ease::InQuad);
}

void UIDrawer::move(float progress) {
  each([&](Row& row) {
    auto cap = row.cap.lock();
    if (row.moves) row.position = row.from + (row.to - row.from) * progress;
    // A closing row that has reached its cap is parked, so isVisible turns false and its item is
    // put away.
    if (cap && !cap->isExpand && progress > 0.99f) row.position = parked(row), row.moves = false;
    place(row);
  });
  // Also gives items to rows that this step brought into the window and takes them from those that
  // left it.
  ResizeContent();
}

}  // namespace LumoSDK::UI
