#include "features/equipment/CraftingCells.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "framework/kits/Pointers.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/dialogs/ShowTipsData.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::EquipUpBaseAttrItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::EquipUpCell, (engine::View), (index))
ENGINE_CLASS(Kiv::UI::EquipEnhanceAttrItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::ArmorySocketItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::RejustMuliItem, (engine::View), ())

namespace Kiv::UI {

// Attributes

void EquipUpBaseAttrItem::SetData(
    int picture, const std::string& name, const std::string& now, const std::string& then,
    CompareState state) {
  AttrImg->ChangeClipByIndex(picture - 1);
  AttrName->setText(name);
  currAttrValue->setText(now);
  bool isWorse = state == CompareState::Sub;
  newAttrValue->setText((isWorse ? "-" : "+") + then);
  newAttrValue->setColor(isWorse ? Color(0.89f, 0.36f, 0.32f, 1) : Color(0.49f, 0.89f, 0.29f, 1));
  arrow->ChangeClipByIndex(isWorse ? 1 : 0);
  ShowNewEquipAttr(state != CompareState::Unit);
}

void EquipUpBaseAttrItem::ShowNewEquipAttr(bool show) {
  for (Node* part : {&Compare->node(), &newAttrValue->node(), &arrow->node()}) part->setActive(show);
}

void EquipEnhanceAttrItem::SetData(int picture, const std::string& name, const std::string& added) {
  BaseAttrName->setText(name);
  BaseAttrAddValue->setText("+" + added);
  AttrImg->ChangeClipByIndex(picture - 1);
}

void RejustMuliItem::UpdateView(
    int picture, const std::string& name, const std::string& value, bool isMax, int state) {
  bool isUsed = !name.empty(), hasLock = state < 2;
  Name->setText(name);
  Val->setText(isUsed ? value : "");
  if (hasLock) Lock->ChangeClipByIndex(state);
  Lock->node().setActive(isUsed && hasLock);
  Max->setActive(isUsed && isMax);
  AttrImg->ChangeClipByIndex(picture - 1);
  AttrImg->node().setActive(isUsed);
}

// Pieces

void EquipUpCell::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(Icon), {this, [this] { OnSelect(*this); }});
  Icon->node().add<TouchPointer>()->OnLongPressSuccess = {this, [this] { tell(); }};
}

void EquipUpCell::tell() {
  auto tip = ShowTipsData::For(ShowTipType::Equipment, Data(), Ref<Image>(Icon));
  tip->dataEx = enhanceLevel_;
  tip->Post();
}

void EquipUpCell::Show(const Ref<ConfigEquipment>& row, int enhanceLevel, Value piece) {
  SetData(std::move(piece));
  enhanceLevel_ = enhanceLevel;
  node().setActive(bool(row));
  if (!row) return;
  ShowPicture(Icon, IconAddress(row->icon));
  EnhanceBg->setActive(enhanceLevel > 0);
  LabelEnhanceLevel->setText(format("+{0}", enhanceLevel));
  ClipBgQuality->ChangeClipByIndex(row->bgColor - 1);
  ClipQuality->ChangeClipByIndex(row->frameColor - 1);
  for (int i = 0; i < Stars.size(); ++i) Stars[i]->node().setActive(i < row->star);
}

void EquipUpCell::PutInto(const Ref<Node>& place) {
  root()->setParent(place.raw(), Place::Local);
  Rect::of(node()).setAnchoredPosition({0, 0});
}

// Sockets

void ArmorySocketItem::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(Add), {this, [this] { OnAdd(); }});
}

void ArmorySocketItem::SetData(Value socket) {
  UIArmorySocketItem::SetData(std::move(socket));
  Refresh();
}

void ArmorySocketItem::RefreshView() {
  auto socket = Data().to<Ref<DAOEquipSlot>>();
  ImageBg->ChangeClipByIndex(socket ? 0 : 1);
  Unclock->node().setActive(!socket);
  bool isFilled = socket && socket->item > 0;
  IconRun->node().setActive(isFilled);
  if (isFilled) ShowPicture(IconRun, ItemFace::Of(RewardCategory::ITEM, socket->item, 0).icon);
}

}  // namespace Kiv::UI
