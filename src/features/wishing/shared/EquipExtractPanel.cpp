#include "features/wishing/shared/EquipExtractPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"

namespace Kiv::UI {

namespace {

constexpr int wish = 1, prayer = 2;  // types of rows

}  // namespace

void EquipExtractPanel::OnInitialize() {
  configItem = GameConfigMgr::Instance()->FindItem(GemTicketId);
  BtnAddListener();
  accountModel = mvc->Find<AccountModel>();
  InitConfig();
  Refresh();
}

void EquipExtractPanel::BtnAddListener() {
  OnTap(CloseBtn, {this, [this] { OnCloseView(); }});
  OnTap(AddGemBtn, {this, [this] { OnAddGem(); }});
  OnTap(WishBtn, {this, [this] { OnExtract(wish, 1); }});
  OnTap(TenWishBtn, {this, [this] { OnExtract(wish, 10); }});
  OnTap(PrayBtn, {this, [this] { OnExtract(prayer, 1); }});
  OnTap(TenPrayBtn, {this, [this] { OnExtract(prayer, 10); }});
}

void EquipExtractPanel::InitConfig() {
  auto tables = GameConfigMgr::Instance();
  wishConfig = tables->FindConfigEquipExtractItem(wish);
  prayConfig = tables->FindConfigEquipExtractItem(prayer);
  WishDescText->setText(wishConfig->desc);
  PrayDescText->setText(prayConfig->desc);
  wishPrice = tables->GlobalParam(ConfigConstants::WISH_CRYSTAL_COST_ONE);
  wishTenPrice = tables->GlobalParam(ConfigConstants::WISH_CRYSTAL_COST_TEN);
  prayPrice = tables->GlobalParam(ConfigConstants::WISH_GEM_COST_ONE);
  prayTenPrice = tables->GlobalParam(ConfigConstants::WISH_GEM_COST_TEN);
  ShowExtractItem();
}

/// A price with an "x" is paid in crystals or tickets, one without in gems.
void EquipExtractPanel::Refresh() {
  auto today = accountModel->GameAccount->dayFlags;
  int tickets = accountModel->FindItemAmountByConfig(GemTicketId);
  auto prayerPrice = [tickets](int times, int gems) {
    return tickets >= times ? format("x{0}", times) : std::to_string(gems);
  };
  TextWish->setText(
      format("x{0}", accountModel->FindItemAmountByConfig(*parseNumber<int>(wishConfig->icon))));
  TextGem->setText(ToMNumber(accountModel->GameAccount->gem));
  TextGemTicket->setText(format("x{0}", tickets));
  WishText->setText(today->lotteryFreeNormal >= 1 ? "Free" : format("x{0}", wishPrice));
  TenWishText->setText(format("x{0}", wishTenPrice));
  PrayText->setText(today->lotteryFreeAdvance >= 1 ? "Free" : prayerPrice(1, prayPrice));
  TenPrayText->setText(prayerPrice(10, prayTenPrice));
  UIEquipExtractPanel::Refresh();
}

}  // namespace Kiv::UI
