#include "ui/cells/CommonSimpleBox.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/UtilTools.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

// The simple cell

void CommonSimpleBox::OnInitialize() {
  OnTap(root(), {this, &CommonSimpleBox::OnClick});
  OnTap(BtnSub, {this, &CommonSimpleBox::ArrowSelect});
}

void CommonSimpleBox::show(const ItemFace& face) {
  configId = face.id;
  ShowPicture(Icon, face.icon);
  ClipBgQuality->ChangeClipByIndex(face.background);
}

void CommonSimpleBox::RefreshFirstCell(const Ref<ConfigEquipment>& row) { show(ItemFace::Of(row)); }
void CommonSimpleBox::RefreshFirstCell(Currency currency) { show(ItemFace::Of(currency)); }

void CommonSimpleBox::RefreshFirstCell(const Ref<ConfigItem>& row) {
  SetData(row);
  AmountBg->setActive(false);
  if (row) show(ItemFace::Of(row));
}

void CommonSimpleBox::RefreshFirstCell(const Ref<ConfigDropItem>& drop) {
  AmountBg->setActive(false);
  if (drop) show(ItemFace::Of(drop));
}

void CommonSimpleBox::RefreshFirstCell(const Ref<ConfigBundleItem>& entry) {
  AmountBg->setActive(false);
  if (!entry) return;
  show(ItemFace::Of(entry));
  SetAmount(entry->itemNum);
}

void CommonSimpleBox::RefreshFirstCell(const Ref<CombineNeedItemData>& lack) {
  constexpr int levelIcon = 991, otherIcon = -1;
  if (lack->itemId >= 1) return show(ItemFace::Of(RewardCategory::ITEM, lack->itemId, 0));
  if (lack->resource != Currency::NONE) return show(ItemFace::Of(lack->resource));
  bool isLevel = lack->levelLimit == LevelLimit::HeroLevel || lack->levelLimit == LevelLimit::MaxHeroLevel;
  ShowPicture(Icon, IconAddress(isLevel ? levelIcon : otherIcon));
}

void CommonSimpleBox::SetAmount(int amount) {
  count = amount;
  AmountBg->setActive(true);
  LabelCount->setText(RedUnless(amount >= 1, ToMNumber(amount)));
}

void CommonSimpleBox::SetAmount(int have, int need) {
  count = have;
  AmountBg->setActive(true);
  LabelCount->setText(AmountsText(need, have, have < need ? "red" : "#7CE24A"));
}

void CommonSimpleBox::OnClick() {
  if (OnSelect) OnSelect(*this);
  if (!OnSelect && ShowInfoTips) ShowTips(Data(), ShowTipType::Item);
}

void CommonSimpleBox::ShowTips(Value param, ShowTipType type) {
  NotifyHelper::Send(
      GameNotifyIds::SCENE_SHOWTIPS, ShowTipsData::For(type, std::move(param), Ref<Image>(Icon)));
}

// The have and need cell

void CommonJudgeNumItem::OnInitialize() {
  OnTap(BtnFind, {this, &CommonJudgeNumItem::OnFindClick});
  OnTap(ImgIcon, {this, &CommonJudgeNumItem::_OnClick});
}

void CommonJudgeNumItem::RefreshView() {
  if (Data().none()) return;
  if (auto equip = Data().to<Ref<ConfigEquipment>>())
    UpdateView(equip);
  else if (auto item = Data().to<Ref<ConfigItem>>())
    UpdateView(item);
  else
    logError("未实现");
}

void CommonJudgeNumItem::show(const ItemFace& face) {
  lack->itemId = face.id;
  ClipQuality->ChangeClipByIndex(face.frame);
  ClipBgQuality->ChangeClipByIndex(face.background);
  ShowPicture(ImgIcon, face.icon);
}

void CommonJudgeNumItem::SetAmount(int have, int need, bool showNum) {
  lack->ownedNum = have;
  lack->num = need;
  lack->createdNum = 1;
  LabelCount->setText(UtilTools::GetNeedString(need, have));
  BtnFind->setActive(have < need && bShowBtnFind);
  AmountBg->setActive(showNum);
}

void CommonJudgeNumItem::_OnClick() {
  auto type = Data().to<Ref<ConfigEquipment>>() ? ShowTipType::Equipment : ShowTipType::Item;
  OnClick(*ShowTipsData::For(type, Data(), Ref<Image>(ImgIcon)));
}

void CommonJudgeNumItem::OnFindClick() {
  if (OnGetWay)
    OnGetWay(lack);
  else
    NotifyHelper::Send(GameNotifyIds::SHOW_GETWAY, lack);
}

}  // namespace Kiv::UI
