/*
 * Shows a row of three star chests with a progress bar, and the popup that lists what a chest
 * holds. SetData only stores a chest's stars and state; RefreshState then draws all three and
 * hides the row once everything is claimed. While drawing, the chests share starShowPos, so they
 * must be handled from first to last.
 */
#include "features/stages/BundleRewardView.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "ui/common.h"

namespace Kiv::UI {

void BundleRewardView::OnInitialize() {
  const List<Ref<Node>> chests{bundle1, bundle2, bundle3};
  for (int i = 0; i < MAX_REWARD; ++i) OnTap(chests[i], {this, [this, i] { OnStarRewardClick(i); }});
}

void BundleRewardView::SetData(int index, int star, BundleState state) {
  starAry.at(size_t(index)) = star;
  stateAry.at(size_t(index)) = state;
}

void BundleRewardView::RefreshState(int curCount) {
  // Cleared before each pass, so that the first unclaimed chest can take it; if none does, the row
  // is hidden.
  starShowPos = -1;
  for (size_t i = 0; i < MAX_REWARD; ++i) RefreshState(int(i), stateAry[i], curCount, starAry[i]);
  // The bar is measured against the last chest; if that needs no stars it is full, and no ratio is
  // taken.
  SliderStar->setFillAmount(starAry.back() > 0 ? ratio(curCount, starAry.back()) : 1);
  SetActive(starShowPos >= 0);
}

void BundleRewardView::RefreshState(int i, BundleState currentbundleStatus, int get, int need) {
  const List<Ref<UIImageClip>> images{BundleImage1, BundleImage2, BundleImage3};
  const List<Ref<Node>> chests{bundle1, bundle2, bundle3};
  const List<Ref<Text>> labels{LabelStarCount1, LabelStarCount2, LabelStarCount3};
  stateAry.at(size_t(i)) = currentbundleStatus;
  RefreshBundleState(currentbundleStatus, i, images[i], chests[i], labels[i], get, need);
}

void BundleRewardView::RefreshBundleState(
    BundleState currentbundleStatus, int i, const Ref<UIImageClip>& image, const Ref<Node>& parent,
    const Ref<Text>& label, int cur, int need) {
  bool waits = currentbundleStatus == BundleState::Done;
  bool isClaimed = currentbundleStatus == BundleState::Finish;
  image->node().setActive(!waits);
  image->ChangeClipByIndex(isClaimed ? 1 : 0);
  if (waits)
    PlayAnim(i, parent);
  else
    StopAnim(i);

  // Only the first unclaimed chest shows progress. With needs of 10, 20 and 30, 22 stars and the
  // first claimed, the labels read 10, 22/20 and 30.
  bool isNext = !isClaimed && starShowPos < 0;
  if (isNext) starShowPos = i;
  label->setText(isNext ? format("{0}/{1}", cur, need) : std::to_string(need));
}

void BundleRewardView::PlayAnim(int index, const Ref<Node>& parent) {
  Ref<Node>& effect = bundleActive.at(size_t(index));
  // An effect already playing has left EffectAnchor, so it must not be looked up there again.
  if (effect) return;
  effect = EffectAnchor->child(format("ui-treasurechest01_{0}", index + 1));
  effect->setParent(parent.get(), Place::Local);
  effect->moveToBack();
  effect->setLocalPosition(Vec3(0));
  effect->setActive(true);
}

void BundleRewardView::StopAnim(int index) {
  // Emptying the slot lets PlayAnim start anew and makes a second stop harmless. The effect then
  // returns to EffectAnchor, where PlayAnim looks for it.
  auto effect = std::exchange(bundleActive.at(size_t(index)), nullptr);
  if (!effect) return;
  effect->setParent(EffectAnchor.get(), Place::Local);
  effect->setActive(false);
}

void BundleRewardItem::RefreshView() {
  auto entry = shown();
  if (!entry) return;
  std::string icon = ItemFace::Of(entry).icon;
  ShowPicture(Icon, icon.empty() ? "Icon/0" : icon);
  Count->setText(std::to_string(entry->itemNum));
}

void ShowBundlePopUp::OnInitialize() {
  OnTap(BtnClose, {this, [this] { OnClose(); }});
}

void ShowBundlePopUp::RefreshView() {
  auto chest = shown();
  if (!chest) return;
  LabelTip->setText(format(ToLang("TEXT_QUEST_REWARD_BUNDLE"), chest->totalStar));
  items.Fill(*this, GetDependency("UI/Quest/BundleRewardItem"), ItemGroup,
             GameConfigMgr::Instance()->FindConfigBundle(chest->itemId)->items);
}

}  // namespace Kiv::UI
