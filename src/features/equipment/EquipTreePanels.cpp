/*
 * Fills the pages that show the equipment trees. EquipIllustratedFacade looks up the tree of a
 * weapon type and sets a cell on each matching place of the page. A tap then travels from the cell
 * through the facade to the page, which has the cell open the card of the first piece in its line.
 * The page must be given to the facade before InitTree, since places, prefab and view manager all
 * come from it.
 */
#include "features/equipment/EquipTreePanels.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "framework/Languages.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

/// The piece that stands for a line.
Ref<ConfigEquipment> firstPiece(const EquipTreeIds& equipIds) {
  // A line without pieces is looked up as id 0. The result can be null, and both callers check for
  // that.
  int id = equipIds.empty() ? 0 : equipIds.first()->equipId;
  auto piece = GameConfigMgr::Instance()->FindEquipment(id);
  if (!piece) logError(format("找不到装备! {0}", id));
  return piece;
}

}  // namespace

// A cell

void EquipTreeCell::OnInitialize() { OnTap(Icon, {this, &EquipTreeCell::OnClick}); }

void EquipTreeCell::RefreshView() {
  config_ = shown();
  auto piece = config_ ? firstPiece(config_->equipIds) : nullptr;
  if (!piece) return;
  ShowPicture(Icon, "Icon/" + config_->icon);
  Name->setText(ToLang(piece->name));
  if (piece->type == GlobalCategory::WEAPON) {
    bg->ChangeClipByIndex(piece->bgColor);
  } else {
    // Armour is named after its set where one is found, which replaces the piece's own name set
    // above.
    if (auto set = GameConfigMgr::Instance()->FindEquipGroupByChildId(piece->id)) Name->setText(set->name());
    Rect::of(Icon->node()).setAnchoredPosition(defensePos);
  }
  if (piece->bgColor >= 1 && piece->bgColor < GameConstants::QUALITY_COLOR.size())
    Name->setColor(GameConstants::QUALITY_COLOR[piece->bgColor - 1]);
  auto stars = Stars->children();
  // The first `star` children stay lit: with 3 stars, children 0 to 2 are on and the rest off.
  for (int i = 0; i < stars.size(); ++i) stars[i]->setActive(i < piece->star);
}

void EquipTreeCell::OnClick() {
  // Taps are ignored until SetClick has been given a value other than 0.
  if (canClick_) OnShowEquipSet(config_->equipIds, this);
}

void EquipTreeCell::ShowCard(const EquipTreeIds& equipIds) {
  if (auto piece = firstPiece(equipIds))
    ShowTipsData::For(ShowTipType::Equipment, piece, Ref<Image>(Icon))->Post();
}

// The tree

void EquipIllustratedFacade::InitTree(EquipTreeType /*treeType*/, EquipWeaponType weapontype) {
  // The weapon type alone selects the tree; the tree type plays no part.
  auto tree = GameConfigMgr::Instance()->FindEquipTreeItem(int(weapontype));
  if (!tree) return;
  for (auto& line : tree->items)
    if (auto place = GetCells()->child(std::to_string(line->position))) addCell(line, place);
}

void EquipIllustratedFacade::addCell(const Ref<ConfigEquipTreeItem>& line, const Ref<Node>& place) {
  auto cell = GetViewMgr()->Instantiate<EquipTreeCell>(GetCellPrefab(), place);
  // The line has to be set before Refresh, because RefreshView takes what it draws from it.
  cell->SetData(line);
  cell->Initializer();
  cell->SetClick(1);
  // The handler holds a strong reference to the facade, which keeps it alive as long as the cell
  // can report taps. The facade in turn holds the page only weakly, so they form no ring.
  auto tell = [self = Ref(this)](auto& equipIds, auto& tapped) { self->OnShowEquipSet(equipIds, tapped); };
  cell->OnShowEquipSet = {this, tell};
  cell->Refresh();
}

void EquipIllustratedFacade::OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) {
  equipIllustrated_->OnShowEquipSet(equipIds, cell);
}

// The pages

void WeaponTreePanel::OnInitialize() { OnTap(BtnClose, {this, &WeaponTreePanel::OnCloseView}); }

void WeaponTreePanel::OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) {
  cell->ShowCard(equipIds);
}

void NPCWeaponTreePanel::OnInitialize() { OnTap(BtnClose, {this, &NPCWeaponTreePanel::OnCloseView}); }

void NPCWeaponTreePanel::OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) {
  cell->ShowCard(equipIds);
}

void DefenseTreePanel::OnInitialize() { OnTap(BtnClose, {this, &DefenseTreePanel::OnCloseView}); }

void DefenseTreePanel::OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) {
  // The old mark goes off before the new one comes on, so a second tap on the same cell leaves it
  // marked.
  if (selectCell_) selectCell_->Active->node().setActive(false);
  selectCell_ = cell;
  cell->Active->node().setActive(true);
  cell->ShowCard(equipIds);
}

}  // namespace Kiv::UI
