/*
 * Builds one row for each arena tier and marks the row of the player's tier. The rows are made
 * once, at initialisation; a later refresh only moves the mark.
 */
#include "features/arena/ArenaTierRewardPanel.h"

#include "config/GameConfigMgr.h"

namespace Kiv::UI {

void ArenaTierItem::OnInitialize() {
  config = shown();
  // Levels count from 1, clips from 0.
  Icon->ChangeClipByIndex(config->level - 1);
  TxtRange->setText(format("{0}-{1}", config->tierScoreMin, config->tierScoreMax));
  auto rewards = GameConfigMgr::Instance()->FindConfigBundle(config->seasonMedal);
  if (!rewards) return;
  for (const Ref<ConfigBundleItem>& reward : rewards->items) {
    auto cell = InstantiateViewComponent<CommonSimpleBox>(
        Panel->GetDependency(CommonSimpleBox::LayoutPath), ItemGroup);
    cell->ShowInfoTips = true;
    cell->SetData(reward);
    cell->RefreshFirstCell(reward);
  }
}

void ArenaTierItem::IsMax(bool value) {
  if (value) TxtRange->setText(format("{0}+", config->tierScoreMin));
}

void ArenaTierItem::SetState(bool active) {
  BgState->ChangeClipByIndex(active);
  ImgState->ChangeClipByIndex(active);
}

void ArenaTierRewardPanel::OnInitialize() {
  OnTap(BtnBack, {this, [this] { OnBack(); }});
  InitScrollView();
}

/// A row needs its data before it is initialised.
void ArenaTierRewardPanel::InitScrollView() {
  const auto& tiers = GameConfigMgr::Instance()->GetArenaLevel();
  for (int i = tiers.size(); i-- > 0;) {
    auto item = viewManager()->Instantiate<ArenaTierItem>(GetDependency("UI/Arena/ArenaTierItem"), Content);
    item->SetData(tiers[i]);
    // The row's OnInitialize loads its reward cells through Panel, so this must be set before
    // Initializer runs.
    item->Panel = this;
    item->Initializer();
    // The list is still empty only for the first row, the highest tier. This has to follow
    // Initializer, which writes the closed range that "{0}+" replaces.
    item->IsMax(items.empty());
    OnDestroyCallback.add({item, [row = item.raw()] { row->OnDestroy(); }});
    items.add(item);
  }
}

void ArenaTierRewardPanel::UpdateScrollView() {
  // Levels must run from 1 without gaps. With 5 rows and Tier 2, row 3 is marked; Tier 0 gives 5,
  // which matches no row.
  for (int i = 0; i < items.size(); ++i) items[i]->SetState(i == items.size() - Tier);
}

}  // namespace Kiv::UI
