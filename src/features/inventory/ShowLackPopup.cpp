#include "features/inventory/ShowLackPopup.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::ShowLackItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::ShowLackPopup, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr int gemTicket = 11112;  // bought like a currency

bool isItem(const Ref<CombineNeedItemData>& lack) { return lack->itemId >= 1 && lack->itemId != gemTicket; }
bool isMoney(const Ref<CombineNeedItemData>& lack) {
  return lack->itemId == gemTicket || lack->resource != Currency::NONE;
}

}  // namespace

// One thing

void ShowLackItem::OnInitialize() {
  itemBox_ = FindCustom<Kiv::UI::CommonSimpleBox>("ItemAnchor/CommonSimpleBox");
  ButtonExtentions::AddClick(BtnGo, {this, [this] { OnGo(Data().as<Ref<CombineNeedItemData>>()); }});
}

void ShowLackItem::RefreshView() {
  auto lack = Data().to<Ref<CombineNeedItemData>>();
  if (!lack) return;
  itemBox_->RefreshFirstCell(lack);
  LabelName->setText(GetName(*lack));
}

std::string ShowLackItem::GetName(const CombineNeedItemData& lack) {
  if (lack.itemId > 0) return ItemFace::Of(RewardCategory::ITEM, lack.itemId, 0).name;
  if (lack.resource != Currency::NONE) return ToLang(format("CURRENCY_{0}", int(lack.resource)));
  bool ofHero = lack.levelLimit == LevelLimit::HeroLevel || lack.levelLimit == LevelLimit::MaxHeroLevel;
  return ofHero ? "Hero's level" : "";
}

// All of them

void ShowLackPopup::OnInitialize() {
  for (auto* way : {&BtnClose, &BtnCancel}) ButtonExtentions::AddClick(*way, {this, [this] { OnBack(); }});
  ButtonExtentions::AddClick(BtnBuy, {this, &ShowLackPopup::buyAll});
  ButtonExtentions::AddClick(BtnObtain, {this, [this] { OnObtain(lacks().first()); }});
}

ShowLackPopup::UIType ShowLackPopup::CheckUIType(const List<Ref<CombineNeedItemData>>& lacks) {
  if (lacks.size() == 1 && isItem(lacks[0])) return UIType::SimpleItem;
  if (!lacks.any(isItem)) return UIType::MultiResource;
  return lacks.any(isMoney) ? UIType::MultiItemAndRes : UIType::MultiItem;
}

void ShowLackPopup::RefreshView() {
  if (Data().none()) return;
  auto missing = lacks();
  UIType type = CheckUIType(missing);
  bool isList = type == UIType::MultiItemAndRes || type == UIType::MultiItem;
  MultiItemLack->setActive(isList);
  MultiResourceLack->setActive(type == UIType::MultiResource);
  BtnBuy->node().setActive(type == UIType::MultiResource);
  SimpleItemLack->setActive(type == UIType::SimpleItem);
  BtnObtain->node().setActive(type == UIType::SimpleItem);
  BtnCancel->node().setActive(!isList);

  std::string oneItem =
      missing[0]->itemId > 0
          ? format(ToLang("TEXT_SHOW_OBTAIN_ITEMS_1"),
                   ItemFace::Of(RewardCategory::ITEM, missing[0]->itemId, 0).name)
          : ToLang("TEXT_SHOW_OBTAIN_RESOURCES_1");
  switch (type) {
    case UIType::MultiItemAndRes:
    case UIType::MultiItem:
      showRows(items_, MultiItemGroup, true);
      LabelTip->setText(
          ToLang(type == UIType::MultiItem ? "TEXT_SHOW_OBTAIN_ITEMS_2" : "TEXT_SHOW_OBTAIN_RESOURCES_2"));
      break;
    case UIType::MultiResource:
      showRows(resources_, MultiResourceGroup, false);
      showPrices();
      LabelTip->setText(oneItem);
      break;
    case UIType::SimpleItem:
      showRows(single_, SimpleItemAnchor, false);
      LabelTip->setText(oneItem);
      break;
  }
}

void ShowLackPopup::showRows(Cells<ShowLackItem>& cells, const Ref<Node>& place, bool withWay) {
  cells.Fill(*this, GetDependency("UI/Common/ShowLackItem"), place, lacks());
  for (auto& row : cells.all()) {
    row->OnGo = {this, [this](const Ref<CombineNeedItemData>& lack) { OnObtain(lack); }};
    row->ShowBtn(withWay);
  }
}

// Buying

Ref<ObtainInfo> ShowLackPopup::offerFor(const CombineNeedItemData& lack) {
  bool isTicket = lack.itemId >= 1;
  return GameConfigMgr::Instance()->FindBuyObtainItem(
      isTicket ? lack.itemId : int(lack.resource), lack.needed() - lack.ownedNum,
      isTicket ? RewardCategory::ITEM : RewardCategory::CURRENCY);
}

void ShowLackPopup::showPrices() {
  auto missing = lacks();
  int total = 0;
  for (int i = 0; i < missing.size(); ++i) {
    auto offer = offerFor(*missing[i]);
    if (!offer) continue;
    resources_[i]->SetAmount(offer->repeat * offer->itemNum);
    total += offer->salePrice * offer->repeat;
  }
  LabelPay->setText(std::to_string(total));
  BtnBuy->setInteractable(total > 0);
}

void ShowLackPopup::buyAll() {
  List<int> ids, orders, counts;
  for (auto& lack : lacks())
    if (auto offer = offerFor(*lack)) {
      ids.add(offer->id);
      orders.add(offer->order);
      counts.add(offer->repeat);
    }
  OnBuy(ids, orders, counts);
}

}  // namespace Kiv::UI
