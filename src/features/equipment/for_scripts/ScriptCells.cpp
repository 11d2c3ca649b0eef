/*
 * Fills the cells and dialogs of the equipment screens by writing into the children that their
 * base structs bind. Cells with a data object store it in SetData and then call Refresh;
 * RefreshView reads it back through shown() and draws it, so it has to cope with there being none.
 * CombineNeedItem also keeps amounts in that object for SetNum to use later. HeroExchangeEquipView
 * shows a piece, and on consent calls OnReplace before it closes.
 */
#include "features/equipment/for_scripts/ScriptCells.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "engine/core/class_tables.h"
#include "features/equipment/shared/CostLine.h"
#include "features/equipment/shared/PieceViews.h"
#include "framework/Languages.h"
#include "framework/mvc/IMVCViewManager.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

ENGINE_CLASS(HeroExchangeEquipView, (engine::View), (HeroName))

namespace Kiv::UI {

// Attributes

void EquipEnhanceAttrItem::SetData(int imgIndex, const std::string& name, const std::string& val) {
  BaseAttrName->setText(name);
  BaseAttrAddValue->setText("+" + val);
  // The caller counts pictures from 1 and the clips count from 0, so imgIndex 3 shows clip 2.
  AttrImg->ChangeClipByIndex(imgIndex - 1);
}

void RejustMuliItem::UpdateView(
    int attrIndex, const std::string& attrName, const std::string& attrVal, bool isMax, int state) {
  // A named row in state 0 or 1 shows the lock with that clip; in state 2 it has none. An unnamed
  // row hides the lock whatever its state.
  bool isUsed = !attrName.empty(), hasLock = isUsed && state < 2;
  Name->setText(attrName);
  Val->setText(isUsed ? attrVal : "");
  if (hasLock) Lock->ChangeClipByIndex(state);
  Lock->node().setActive(hasLock);
  Max->setActive(isUsed && isMax);
  if (isUsed) AttrImg->ChangeClipByIndex(attrIndex - 1);
  AttrImg->node().setActive(isUsed);
}

// Sockets

void ArmorySocketItem::OnInitialize() {
  OnTap(Add, {this, [this] { OnAdd(); }});
}

void ArmorySocketItem::SetData(Value socket) {
  // The base stores the socket first, because RefreshView reads it through shown().
  UIArmorySocketItem::SetData(std::move(socket));
  Refresh();
}

void ArmorySocketItem::RefreshView() {
  auto socket = shown();
  ImageBg->ChangeClipByIndex(socket ? 0 : 1);
  Unclock->node().setActive(!socket);
  // An open socket with item 0 is empty: it gets the open background but no icon.
  bool isFilled = socket && socket->item > 0;
  IconRun->node().setActive(isFilled);
  if (isFilled) ShowPicture(IconRun, ItemFace::Of(RewardCategory::ITEM, socket->item, 0).icon);
}

// Recipes

void CombineNeedItem::SetData(Value need) {
  UICombineNeedItem::SetData(std::move(need));
  Refresh();
}

void CombineNeedItem::RefreshView() {
  auto need = shown();
  if (!need) return;
  // The amounts are written into the data object itself, where SetNum finds ownedNum again.
  need->ownedNum = OwnedAmount(*mvc->Find<AccountModel>(), *need);
  need->createdNum = need->maxNum();
  ShowCostSign(*need, MatIcon, CurrenyIcon);
  Text->setText(UtilTools::GetNeedString(need->num, need->ownedNum));
}

// Needs a line that RefreshView has already drawn, since it takes ownedNum from there and does not
// ask the account again.
void CombineNeedItem::SetNum(int createNum) {
  auto need = shown();
  need->createdNum = createNum;
  Text->setText(AmountsText(
      ToMNumber(need->ownedNum), ToMNumber(need->needed()), need->met() ? "#00ff00ff" : "#ff0000ff"));
}

void ItemCombineSubItem::OnInitialize() {
  OnTap(Icon, {this, [this] { OnClick(*this); }});
}

void ItemCombineSubItem::SetData(Value recipe) {
  UIItemCombineSubItem::SetData(std::move(recipe));
  Refresh();
}

// Expects a Value that holds another cell, not a recipe. Two cells are the same when they show the
// same recipe object.
bool ItemCombineSubItem::IsSame(const Value& other) const {
  auto cell = other.to<Ref<ItemCombineSubItem>>();
  return cell && cell->Config() == Config();
}

void ItemCombineSubItem::RefreshView() {
  auto recipe = Config();
  if (!recipe) return;
  bool isToken = recipe->itemId == GameConstants::ITEM_EXCHANGE_TOKEN;  // stands for what it is made of
  auto item = GameConfigMgr::Instance()->FindItem(isToken ? recipe->material1 : recipe->itemId);
  if (!item) return;
  bool isMaterial = item->type == GlobalCategory::MATERIAL;
  Bg->node().setActive(isMaterial);
  Frame->node().setActive(isMaterial);
  Bg->ChangeClipByIndex(item->bgColor - 1);
  Frame->ChangeClipByIndex(item->frameColor - 1);
  ShowPicture(Icon, IconAddress(item->icon));
  // A cell that is given another recipe must not keep the mark of the previous one.
  SetSelected(false);
}

void ItemCombineSubItem::SetLock(bool locked) {
  Lock->node().setActive(locked);
  ImageExtentions::Disabled(Ref<Image>(Icon), locked);
}

// Dialogs

void ArmoryPopMsg::Text(const std::string& text) {
  LabelMsg->setText(text);
  // The text goes in first because the box takes its height from it: a preferred height of 30
  // gives 80.
  Rect& box = Rect::of(node());
  box.setSize({box.width() + 10, LabelMsg->preferredHeight() + 50});
}

}  // namespace Kiv::UI

using namespace Kiv;

void HeroExchangeEquipView::OnInitialize() {
  OnTap(CloseButton, {this, &HeroExchangeEquipView::close});
  OnTap(CancelButton, {this, &HeroExchangeEquipView::close});
  OnTap(Replace, {this, &HeroExchangeEquipView::replace});
}

void HeroExchangeEquipView::SetDAOEquipment(const Ref<DAOEquipment>& piece) {
  auto row = piece->Config();
  ShowPieceIcon(*row, ImgIcon, ClipBgQuality, ClipQuality);
  std::string kind = PieceKind(*row);
  JobText->setText(
      row->type == GlobalCategory::WEAPON ? format(ToLang("UI_HERO_JOB_PREV"), ToLang(kind)) : kind);
  TextName->setText(row->name);
  // HeroName is read at this moment, so a later change does not reach the text. Its tags are
  // escaped so that a name cannot act as markup.
  ContentText->setText(format(ToLang("UI_EQUIPMENT_TEXT_1"), escapeTags(HeroName)));
}

void HeroExchangeEquipView::replace() {
  // Without a listener the dialog stays open.
  if (!OnReplace) return;
  OnReplace();
  close();
}

void HeroExchangeEquipView::close() { viewManager()->CloseView(*this); }
