#include "features/wishing/VoucherPanels.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"

namespace Kiv::UI {

// The tab

void ExchangeTicketLotteryPanel::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  InitUI();
}

void ExchangeTicketLotteryPanel::Refresh() {
  List<Ref<ConfigWishingLottery>> rows;
  for (const Ref<DAOItem>& voucher : accountModel->FindItemByType(GlobalCategory::VOUCHER))
    if (auto row = GameConfigMgr::Instance()->FindConfigWishingLotteryForVoucherId(voucher->configId))
      rows.add(row);
  voucherList.Fill(*this, GetDependency("UI/Wishing/ExchangeTicketLotteryItem"), Content, rows);
  for (const auto& cell : voucherList.all())
    cell->OnOpenBox = {this, [this](int id, int amount) { OnItemOpen(id, amount); }};
}

void ExchangeTicketLotteryItem::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  OnTap(ButtonOpen, {this, [this] { OnOpenBox(configWishingLottery->voucherId, 1); }});
}

void ExchangeTicketLotteryItem::Refresh() {
  configWishingLottery = shown();
  auto voucher = accountModel->FindItemByConfigId(configWishingLottery->voucherId);
  TextName->setText(configWishingLottery->desc);
  ShowPicture(ImageIcon, "Icon/" + configWishingLottery->icon);
  ShowPicture(ItemIcon, ItemFace::Of(voucher).icon);
  TextTicketNum->setText(format("{0}/{1}", 1, voucher->amount));
}

// The choice

void ExchangTicketSelectItemPopup::OnInitialize() {
  OnTap(ButtonClose, {this, [this] { OncloseView(); }});
  OnTap(ButtonConfirm, {this, &ExchangTicketSelectItemPopup::ConfirmOnclick});
}

void ExchangTicketSelectItemPopup::RefreshWindow() {
  CreateCommonItemBox();
  TextDesc->setText(format(ToLang("TEXT_WISHING_LOTTERY_TIPS_SELECT_3"), SelectNum));
  TextTitle->setText(format("TEXT_WISHING_LOTTERY_NAME_4_{0}", VoucherId));
}

void ExchangTicketSelectItemPopup::CreateCommonItemBox() {
  SelectNum = Config->amount;
  for (int i = 0; i < Config->items.size(); ++i) {
    auto cell = InstantiateViewComponent<WishingLotteryRewardItem>(
        GetDependency(WishingLotteryRewardItem::layout), Content);
    cell->IsSelectType = true;
    cell->SelectIndex = i;
    cell->OnSelect = {this, &ExchangTicketSelectItemPopup::SelectIem};
    cell->SetData(Config->items[i]);
    cell->RefreshUI();
  }
}

void ExchangTicketSelectItemPopup::SelectIem(WishingLotteryRewardItem& cell) {
  if (cell.isSelect)
    selectList.remove(cell.SelectIndex);
  else if (selectList.size() < SelectNum)
    selectList.add(cell.SelectIndex);
  else
    return OnErrorMsg("TEXT_WISHING_LOTTERY_TIPS_SELECT_2");
  cell.isSelect = !cell.isSelect;
  cell.SetSelectActive(cell.isSelect);
}

void ExchangTicketSelectItemPopup::ConfirmOnclick() {
  int missing = SelectNum - selectList.size();
  if (missing > 0) return OnErrorMsg(format(ToLang("TEXT_WISHING_LOTTERY_TIPS_SELECT_1"), missing));
  OnOpenItem(std::to_string(VoucherId), 1, selectList);
  OncloseView();
}

}  // namespace Kiv::UI
