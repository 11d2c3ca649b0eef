#include "features/equipment/ResolvePanels.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "features/equipment/EquipmentModel.h"
#include "features/inventory/InventoryModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "framework/mvc/MVCContext.h"
#include "ui/cells/CommonSelectBox.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/LockedToggle.h"

ENGINE_CLASS(Kiv::UI::ResolvePanel, (engine::View), ())
ENGINE_CLASS(Kiv::UI::ResolveEquipPanel, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int guideNumber = 34;  // of this screen
constexpr int columns = 4, leastCells = 20;
constexpr int nobleQuality = 3;

}  // namespace

void ResolvePanel::OnInitialize() {
  toggleMgr_ = make<ToggleMgr>(List<Ref<UIToggle>>{ToggleEquip, ToggleRune});
  toggleMgr_->OnActive = {this, [this](const Ref<UIToggle>&, int index) { OnToggleChange(index); }};
  ButtonExtentions::AddClick(ButtonBack, {this, [this] { OnBack(); }});
  auto cover = viewManager()->ShowView<LockedToggle>();
  cover->parent = &ToggleRune->node();
  cover->onComplete = {
      this, [this](LockedToggle& lock) {
        lock.SetupWithFunctionID(FunctionID::FUNCTION_ID_CRAFTING_READJUST, toggleMgr_);
      }};
}

void ResolvePanel::OnShown() { NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, guideNumber); }

// The list

void ResolveEquipPanel::OnInitialize() {
  ItemScroller->ItemPrototype<CommonSelectBox>();
  ItemScroller->OnItemActive.set({this, &ResolveEquipPanel::ShowProduct});
  ButtonExtentions::AddClick(ButtonResolve, {this, &ResolveEquipPanel::DoResolveEquip});
  ButtonExtentions::AddClick(ButtonAuto, {this, [this] { OnShowOptPanel(); }});
  load();
}

/// The plainest first; what is locked is left out.
void ResolveEquipPanel::load() {
  auto pieces =
      mvc->Find<EquipmentModel>()
          ->FindInventoryEquipments(EquipSlotEnum::NONE, DressType::equip)
          .where([](const Ref<DAOEquipment>& piece) { return !piece->forLock; });
  pieces.sort([](const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b) {
    return InventoryModel::SortEquipment(a, b) > 0;
  });
  pieces.resize(std::max(leastCells, (pieces.size() + columns - 1) / columns * columns));
  ItemScroller->Fill(pieces);
  ShowProduct();
}

List<Ref<DAOEquipment>> ResolveEquipPanel::checked() const {
  List<Ref<DAOEquipment>> pieces;
  for (const Value& row : ItemScroller->GetActiveItemDatas())
    if (auto piece = row.to<Ref<DAOEquipment>>()) pieces.add(piece);
  return pieces;
}

void ResolveEquipPanel::DoAuotSelect(const List<int>& qualities) {
  const List<Value>& rows = ItemScroller->GetDatas();
  for (int i = 0; i < rows.size(); ++i) {
    auto piece = rows[i].to<Ref<DAOEquipment>>();
    auto row = piece ? piece->Config() : nullptr;
    if (piece) ItemScroller->SetActiveItem(i, row && qualities.contains(row->bgColor));
  }
  ShowProduct();
}

// What is left of them

/// What the piece is made of, and all that went into enhancing it.
void ResolveEquipPanel::addProducts(DAOEquipment& piece, List<Ref<ConfigBundleItem>>& products) {
  auto add = [&](int item, int count) {
    auto known = products.find([&](const Ref<ConfigBundleItem>& product) { return product->itemId == item; });
    if (!known) {
      known = products.add(make<ConfigBundleItem>());
      known->itemType = RewardCategory::ITEM;
      known->itemId = item;
    }
    known->itemNum += count;
  };
  auto row = piece.Config();
  if (!row) return;
  for (int i = 0; i < std::min(row->decomposeType.size(), row->decomposeNum.size()); ++i)
    add(row->decomposeType[i], row->decomposeNum[i]);
  for (int level = 1; level <= piece.enhanceLevel; ++level)
    if (auto cost = GameConfigMgr::Instance()->FindEnahnceCost(level)) add(cost->material, cost->num);
}

void ResolveEquipPanel::ShowProduct() {
  List<Ref<ConfigBundleItem>> products;
  for (auto& piece : checked()) addProducts(*piece, products);
  while (items_.size() < products.size())
    items_.add(
        InstantiateViewComponent<CommonSimpleBox>(GetDependency(CommonSimpleBox::LayoutPath), ResultGrid));
  for (int i = 0; i < items_.size(); ++i) {
    items_[i]->node().setActive(i < products.size());
    if (i < products.size()) items_[i]->RefreshFirstCell(products[i]);
  }
}

// Doing it

void ResolveEquipPanel::DoResolveEquip() {
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Wex_SE134"));
  auto pieces = checked();
  bool hasNoble = pieces.any([](const Ref<DAOEquipment>& piece) {
    return piece->Config() && piece->Config()->bgColor >= nobleQuality;
  });
  OnResolve(pieces.map([](const Ref<DAOEquipment>& piece) { return piece->id; }), hasNoble);
}

void ResolveEquipPanel::PlayResolveEffect() {
  for (auto& cell : ItemScroller->GetActiveItems()) cell.to<CommonSelectBox>()->PlayEffect();
}

}  // namespace Kiv::UI
