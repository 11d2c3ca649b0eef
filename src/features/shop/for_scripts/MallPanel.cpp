/*
 * Runs the tab bar, the title and the balances of a shop frame, and leaves the pages to its owner
 * through OnSelectTabPanel. OnInitialize() takes the first tab from the given data, and Refresh()
 * then activates it.
 */
#include "features/shop/for_scripts/MallPanel.h"

#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "features/shop/shared/ShopSounds.h"

namespace Kiv::UI {

namespace {

void moveToY(Node& node, float y) { node.setLocalPosition({node.localPosition().x, y, 0}); }

}  // namespace

void MallPanel::OnInitialize() {
  OnTap(CloseBtn, {this, &MallPanel::ClosePanel});
  tabToggle = make<ToggleMgr>(Pages.all());
  tabToggle->OnActive = {this, &MallPanel::OnToggleActive};
  // Has to follow the order of Pages, because SetIconUI() uses one index for both lists.
  TitleIcons = {SpecialIcon, DailyIcon, GemIcon};
  crtIndex = shown();
  InitUI();
  ShopSounds::PlayOwnMusic();
}

void MallPanel::InitUI() {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  RefreshGemAndIcon(account->gem, account->coin);
}

// IconNum shows the coins. InitUI() fills both numbers once; later changes need another call.
void MallPanel::RefreshGemAndIcon(int gem, int coin) {
  GemNum->setText(ToMNumber(gem));
  IconNum->setText(ToMNumber(coin));
}

void MallPanel::SetTabToggleActive(int index) {
  tabToggle->Active(Pages[index]);
  crtIndex = index;
}

void MallPanel::OnToggleActive(const Ref<UIToggle>&, int index) {
  crtIndex = index;
  TitleText->ChangeClipByIndex(index);
  SetIconUI(index);
  OnSelectTabPanel(index);
}

// The chosen tab and its icon stand at 245, the icon in full size. Other tabs drop to 215, and
// their icons to 225 at 0.7 of the size.
void MallPanel::SetIconUI(int index) {
  for (int i = 0; i < Pages.size(); ++i) moveToY(Pages[i]->node(), i == index ? UpYPos : DownYPos);
  for (int i = 0; i < TitleIcons.size(); ++i) {
    TitleIcons[i]->node().setLocalScale(Vec3(i == index ? 1 : IconScaleZize));
    moveToY(TitleIcons[i]->node(), i == index ? UpYPos : IconDownYPos);
  }
}

void MallPanel::ClosePanel() {
  OnClosePanel();
  ShopSounds::PlayHomeMusic();
}

}  // namespace Kiv::UI
