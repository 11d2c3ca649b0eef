/*
 * Lets the player choose one of a piece's upgrade paths, see its price and result, and ask for the
 * upgrade. RefreshView takes the piece, and UpdatePanel rebuilds the tree, the price and the
 * button from it in that order. selectUpgradeItem_ holds the choice: a tap on a result sets it,
 * while a tap on the piece itself, or a different upgrade row, clears it. Both ways end in
 * OnShowUpgradeView, which fills the info view and tells the owner what to preview.
 */
#include "features/equipment/EquipUpgradePanel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/FuncPanelType.h"
#include "core/UtilTools.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/shared/PieceViews.h"
#include "features/heroes/HeroModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

using Self = EquipUpgradePanel;

// The number of second cells, and of the place sets in UpdateSecondColumn, so these must change
// together.
constexpr int mostPaths = 3;

void EquipUpgradePanel::OnInitialize() {
  auto cellLayout = GetDependency(EquipUpCell::PrefabPath);
  firstCell_ = InstantiateViewComponent<EquipUpCell>(cellLayout, CurrentAnchor);
  firstCell_->OnSelect = {this, &Self::OnSelectSelfItem};
  for (int number = 1; number <= mostPaths; ++number) {
    auto cell = secondCells_.add(InstantiateViewComponent<EquipUpCell>(cellLayout, EquipTree));
    cell->OnSelect = {this, &Self::OnSelectUpgradeItem};
    cell->node().name = format("EquipUpCell{0}", number);
  }
  material1_ = makeMaterial(item1);
  material2_ = makeMaterial(item2);
  upgradeInfoView_ =
      InstantiateViewComponent<EquipUpgradeView>(GetDependency(EquipUpgradeView::PrefabPath), ViewAnchor);
  OnTap(BtnUpgrade, {this, &Self::OnUpgradeClick});
  OnTap(BtnIllu, {this, &Self::OnShowTree});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::EQUIP_UPGRADE_PANEL);
}

/// The only path of another piece is chosen for the player; of several he chooses one, and after an upgrade,
/// too: else a tap too many would pay for a second one.
void EquipUpgradePanel::RefreshView() {
  // UpdatePanel overwrites selectedEquipment_, so the former piece is kept to tell a new piece
  // from a mere redraw.
  auto piece = selectedEquipment_;
  UpdatePanel(shown());
  if (!selectedEquipment_) return;
  // The early return is complete: OnSelectUpgradeItem itself updates the marks, the price, the
  // button and the preview.
  if (piece != selectedEquipment_ && hasPaths() && configUpgrade_->parents.size() == 1)
    return OnSelectUpgradeItem(configUpgrade_->parents.first()->second, EquipUpCellType::Second);
  auto next =
      selectUpgradeItem_ ? GameConfigMgr::Instance()->FindEquipment(selectUpgradeItem_->second) : nullptr;
  firstCell_->SetSelect(!next);
  OnShowUpgradeView(selectedEquipment_, next);
}

void EquipUpgradePanel::UpdatePanel(const Ref<DAOEquipment>& equipment) {
  upgradeInfoView_->SetActive(bool(equipment));
  NoShowPanel->setActive(!equipment);
  selectedEquipment_ = equipment;
  if (!equipment) return;
  ShowPieceOwner(*equipment, equipHeroTips, equipHeroText);
  // The tree comes first because it sets configUpgrade_ and may drop the choice, and the price and
  // the button depend on both.
  UpdateEquipTree();
  UpdateUpgradeCond();
  UpdateBtn();
}

Opt<std::string> EquipUpgradePanel::CheckEquipPutOn(const std::string& id) const {
  auto piece = mvc->Find<EquipmentModel>()->FindEquipment(id);
  // Gives a text only if the piece is worn and its hero is found; otherwise the result is empty.
  // Tags in the hero's name are escaped so that they show as plain characters in the message.
  auto owner = piece && piece->forEquip ? mvc->Find<HeroModel>()->FindHero(piece->ownerHero) : nullptr;
  if (!owner) return {};
  return format(ToLang("PREV_HERO_NAME"), escapeTags(owner->name));
}

// The tree

void EquipUpgradePanel::UpdateEquipTree() {
  auto row = GameConfigMgr::Instance()->FindEquipUpgrade(selectedEquipment_->configId);
  // Rows are compared and not pieces, so redrawing a piece, for instance after its materials have
  // changed, keeps the player's choice.
  if (row != configUpgrade_) CancelSelectUpgradeItem();  // it was a path of another piece
  configUpgrade_ = row;
  EquipTree->setActive(bool(row));
  EquipTreeMax->setActive(!row);
  UpdateFirstColumn(selectedEquipment_, row ? CurrentAnchor : CurrentMaxAnchor);
  if (row) UpdateSecondColumn(row);
}

void EquipUpgradePanel::UpdateFirstColumn(const Ref<DAOEquipment>& equipment, const Ref<Node>& parent) {
  // The level is shared by all cells, so it has to be set before the first column is drawn, and
  // the second column after it relies on it too.
  EquipUpCell::EnhanceLevel = equipment->enhanceLevel;
  firstCell_->RefreshFirstCell(equipment->Config(), parent, equipment);
}

/// The layout has a set of places for each number of paths.
void EquipUpgradePanel::UpdateSecondColumn(const Ref<ConfigEquipUpgrade>& row) {
  const Ref<Node> places[] = {UpOneAnchor, UpTwoAnchor, UpThreeAnchor};
  // Paths beyond the third are not shown. With no path at all, every set of places is off and the
  // loop below does nothing.
  int paths = std::min(row->parents.size(), mostPaths);
  for (int i = 0; i < mostPaths; ++i) {
    places[i]->setActive(i == paths - 1);
    secondCells_[i]->SetActive(false);
    // Hidden cells lose their id, or OnSelectUpgradeItem could still match one left over from an
    // earlier piece.
    secondCells_[i]->equipId = 0;
  }
  equipLine1->setActive(paths == 1 || paths == 3);
  equipLine2->setActive(paths >= 2);
  for (int path = 0; path < paths; ++path) {
    // With two paths, path 0 goes to cell 0 and path 1 to cell 2, so a cell's position is not
    // always its path. PlayEffect counts on this layout.
    auto cell = secondCells_[paths == 2 ? 2 * path : path];  // two paths leave the middle free
    auto place = places[paths - 1]->child(format("SecondAnchor{0}", path + 1));
    RefreshSecondCell(cell, path, row->parents[path]->second, place);
  }
}

void EquipUpgradePanel::RefreshSecondCell(
    const Ref<EquipUpCell>& cell, int index, int id, const Ref<Node>& parent) {
  cell->SetActive(true);
  cell->RefreshSecondCell(GameConfigMgr::Instance()->FindEquipment(id), index, parent);
}

// The price

void EquipUpgradePanel::UpdateUpgradeCond() {
  if (!selectedEquipment_) return logError("selectedEquipment can not null");
  StateSecond->setActive(hasPaths());
  UpdateMaterial();
}

/// What the chosen path costs; without a choice, what the first one does.
void EquipUpgradePanel::UpdateMaterial() {
  // The button moves to another anchor when there is nothing to upgrade to, and this must happen
  // before the early return below.
  BtnUpgrade->node().setParent((hasPaths() ? BtnAnchor1 : BtnAnchor2).get(), Place::World);
  if (!hasPaths()) return logDebug("item==null");
  auto path = selectUpgradeItem_ ? selectUpgradeItem_ : configUpgrade_->parents.first();
  showMaterial(*material1_, path->item1Id, path->item1Count);
  showMaterial(*material2_, path->item2Id, path->item2Count);
  Gold->setText(UtilTools::GetNeedString(path->count, mvc->Find<AccountModel>()->GameAccount->coin));
}

Ref<CommonJudgeNumItem> EquipUpgradePanel::makeMaterial(const Ref<Node>& place) {
  auto cell =
      InstantiateViewComponent<CommonJudgeNumItem>(GetDependency(CommonJudgeNumItem::LayoutPath), place);
  cell->OnClick = {this, &Self::ShowTips};
  cell->OnGetWay = {this, &Self::OpenGetWay};
  return cell;
}

void EquipUpgradePanel::showMaterial(CommonJudgeNumItem& cell, int itemId, int count) {
  // A path may need fewer than two materials; a count of 0 hides the cell, and its item is not
  // looked up.
  cell.SetActive(count > 0);
  if (count <= 0) return;
  cell.SetData(GameConfigMgr::Instance()->FindItem(itemId));
  cell.Refresh();
  cell.SetAmount(mvc->Find<AccountModel>()->FindItemAmountByConfig(itemId), count);
}

void EquipUpgradePanel::UpdateBtn() {
  ButtonExtentions::SetGray(BtnUpgrade, !selectUpgradeItem_);
  showGray(BtnUpgrade->node(), !selectUpgradeItem_);
}

// The choice

void EquipUpgradePanel::OnSelectSelfItem(int /*equipId*/, EquipUpCellType /*type*/) {
  CancelSelectUpgradeItem();
  // The piece has not changed, so this refresh does not choose an only path again, and the tap
  // really leaves nothing chosen.
  Refresh();
}

// Works only while configUpgrade_ is the row the cells were drawn from, since their indexes point
// into its parents.
void EquipUpgradePanel::OnSelectUpgradeItem(int equipId, EquipUpCellType /*type*/) {
  firstCell_->SetSelect(false);
  for (int position = 0; position < secondCells_.size(); ++position) {
    auto cell = secondCells_[position];
    cell->SetSelect(cell->equipId == equipId);
    if (cell->equipId != equipId) continue;
    // The path comes from the cell's index, the effect from its position. For the second of two
    // paths these are 1 and 2.
    selectUpgradeItem_ = configUpgrade_->parents[cell->index];
    PlayEffect(position);
  }
  OnShowUpgradeView(selectedEquipment_, GameConfigMgr::Instance()->FindEquipment(equipId));
  UpdateMaterial();
  UpdateBtn();
}

// Clears the marks, the effects and the choice, but not the price, the button or the preview: a
// refresh has to follow for those.
void EquipUpgradePanel::CancelSelectUpgradeItem() {
  for (auto& cell : secondCells_) cell->SetSelect(false);
  StopEffect();
  selectUpgradeItem_ = nullptr;
}

void EquipUpgradePanel::OnShowUpgradeView(
    const Ref<DAOEquipment>& equipment, const Ref<ConfigEquipment>& next) {
  // The info view gets both pieces before its Refresh; a null `next` means that no upgrade is
  // chosen.
  upgradeInfoView_->selectedEquipment = equipment;
  upgradeInfoView_->nextEquip = next;
  upgradeInfoView_->Refresh();
  OnUpgradeView(equipment, next);
}

// Effects

/// Lights the line to a cell: effect 1 leads up, 2 straight on, 3 down.
void EquipUpgradePanel::PlayEffect(int index) {
  if (index < 0 || index == cellIndex_) return;
  StopEffect();
  cellIndex_ = index;
  // A single path sits in cell 0 but runs straight on, hence 2. Two paths use cells 0 and 2 and so
  // get effects 1 and 3.
  int number = configUpgrade_->parents.size() == 1 ? 2 : index + 1;
  // An effect played before is only switched on again; a new one is played if there is none or its
  // handle has become empty.
  if (auto kept = selectEffects_.find(number); kept && *kept) return kept->node()->setActive(true);
  selectEffects_.set(
      number, CommonEffectMgr::Instance()->Play(format("Effect/ui_upgrade_0{0}", number), EffectAnchor));
}

void EquipUpgradePanel::StopEffect() {
  for (auto& [number, effect] : selectEffects_)
    if (effect) effect.node()->setActive(false);
  // The lines are hidden and kept for later use, while the sparks are destroyed and played anew
  // for each upgrade.
  destroy(sparks_.node());
  // Without this reset, PlayEffect would take the same cell for lit and leave it dark.
  cellIndex_ = -1;
}

void EquipUpgradePanel::SetSetEffect(int equipId, bool show) {
  for (auto& cell : secondCells_) cell->SetEffect(show && cell->equipId == equipId);
}

void EquipUpgradePanel::PlayUpgradeEffect() {
  // The sparks appear on the chosen result, so without a lit cell there is no place for them.
  if (cellIndex_ < 0) return;
  logDebug("播放火花特效");
  sparks_ =
      CommonEffectMgr::Instance()->Play("Effect/ui_upgrade_09", secondCells_[cellIndex_]->root(), Vec3(0));
}

// Wishes of the player

void EquipUpgradePanel::OnUpgradeClick() {
  if (!selectedEquipment_) return;
  // No choice can mean two things: the piece has paths and the player must pick one, or it has no
  // upgrade row and is at its end.
  if (!selectUpgradeItem_) return OnShowPopupMsg(configUpgrade_ ? "UI_SELECT_A_EQUIP" : "UI_EQUIP_MAX");
  OnUpgrade(selectUpgradeItem_, selectedEquipment_->id);
}

void EquipUpgradePanel::OnShowTree() {
  if (!selectedEquipment_) return;
  auto row = selectedEquipment_->Config();
  if (row->type == GlobalCategory::WEAPON) return OnShowEquipTree(EquipTreeType::Weapon, row->equipType);
  // Armour has no weapon type, so NONE is passed, which InitTree takes as the key of the armour
  // tree.
  OnShowEquipTree(EquipTreeType::Defense, EquipWeaponType::NONE);
}

}  // namespace Kiv::UI
