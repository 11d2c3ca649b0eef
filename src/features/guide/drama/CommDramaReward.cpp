/*
 * Shows one line of a dialogue with up to three rewards, of which the player takes one. PlayStep
 * starts show, which finds the line by param1, waits for the stage, then fills in speaker, text
 * and the reward cells from param2 to param4. A click on a cell reports its position through
 * OnComplete and closes the view; when nothing is offered, a tap on the background does so
 * instead.
 */
#include "features/guide/drama/CommDramaReward.h"

#include "config/GameConfigMgr.h"
#include "framework/kits/Pointers.h"
#include "framework/mvc/IMVCViewManager.h"
#include "ui/widgets/Extentions.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void CommDramaRewardItem::OnInitialize() {
  box = BindViewComponent<Kiv::UI::CommonItemBox>(CommonItemBox);
  box->node().moveToBack();
  box->AllowTips = false;
  // Cleared when a press begins, not when it ends, because OnClick still has to see whether this
  // press opened the tips.
  box->OnTouchPressBegin = {this, [this] { isRead_ = false; }};
  box->OnTouchPressUpdate = {this, [this](auto&, float held) { read(held); }};
  box->OnClick = {
      this, [this] {
        if (!isRead_) OnSelect(Index);
      }};
}

/// Who holds it wants to know what it is, and chooses nothing.
void CommDramaRewardItem::read(float held) {
  // The exchange is reached just when the hold is long enough, so the tips open once in a press,
  // however often this is called.
  if (held < TouchPointer::ClickLimit || std::exchange(isRead_, true)) return;
  box->ShowTips(Data(), ShowTipType::Item);
}

void CommDramaRewardItem::RefreshView() {
  Desc->setText(format("COMM_DRAMA_REWARD_{0}_{1}", DramaId, Index));
  box->SetData(Data());
  box->Refresh();
}

void CommDramaReward::OnInitialize() {
  OnTap(Bg, {this, &CommDramaReward::OnFinishDrama});
  space = DramaStage::Open(*mvc.lock(), 2000, Rect::of(*Left).size());
  space->monsterAnimation = "dressroom_standby";
  for (auto* part : {&Left, &Right, &SpeakerName, &Content}) (*part)->setActive(false);
  LabelContent->setText({});
}

void CommDramaReward::OnDestroy() {
  Clear();
  UICommDramaReward::OnDestroy();
}

void CommDramaReward::PlayStep(const Step& step) { StartTask(show(step)); }

Task<> CommDramaReward::show(Step step) {
  currentRecord = GameConfigMgr::Instance()->FindDrama(step->param1);
  if (!currentRecord) {
    logError(format("drama config is null,id:{0}", step->param1));
    co_return Break();
  }
  co_await space->Show(currentRecord);
  // Clear() may have run during the wait; an empty space is the sign that there is no stage left
  // to show on.
  if (!space) co_return;
  takeSide(currentRecord->speakerPos == 1);
  LabelName->setText(space->NameOf(*currentRecord));
  SpeakerName->setActive(!LabelName->text().empty());
  GetDramaContent(currentRecord);
  ShowContentAndReward(step);
}

void CommDramaReward::takeSide(bool left) {
  space->ShowPortrait(left ? *Left : *Right, left ? *Right : *Left);
  Ref<Node> side = left ? SpeakerLeft : SpeakerRight;
  SpeakerName->setParent(side.get());  // and stays there when the screen is turned
  SpeakerName->setPosition(side->position());
  Content->setParent((left ? LeftContent : RightContent).get(), Place::Local);
  Content->setActive(true);
}

std::string CommDramaReward::GetDramaContent(const Ref<ConfigDrama>& line) {
  LabelContent->setText(DramaText(*mvc.lock(), *line));
  return LabelContent->text();
}

void CommDramaReward::ShowContentAndReward(const Step& step) {
  for (const Ref<CommDramaRewardItem>& cell : rewards) cell->SetActive(false);
  int shown = 0;
  for (int id : {step->param2, step->param3, step->param4}) {
    // Ids of 0 leave no gap: with 0, 7 and 9 the cells get Index 1 for 7 and 2 for 9, and that is
    // the position reported. A bundle without exactly one item ends the loop, and the rewards
    // before it stay.
    if (id <= 0) continue;
    auto bundle = GameConfigMgr::Instance()->FindConfigBundle(id);
    if (!bundle || bundle->items.size() != 1) {
      logError("not imp multi bundle reward item");
      break;
    }
    CommDramaRewardItem& cell = cellAt(shown);
    cell.SetActive(true);
    cell.SetData(bundle->items.first());
    cell.Index = ++shown;
    cell.DramaId = step->param1;
    cell.Refresh();
  }
  offersNothing_ = shown == 0;
  ImageExtentions::SetActive(NextFlag, offersNothing_);
}

CommDramaRewardItem& CommDramaReward::cellAt(int index) {
  // The caller counts up from 0 by one, so a cell that is added lands at the index asked for.
  if (rewards.hasIndex(index)) return *rewards[index];
  auto cell =
      InstantiateViewComponent<CommDramaRewardItem>(GetDependency(CommDramaRewardItem::address), Rewards);
  cell->OnSelect = {this, &CommDramaReward::OnSelectReward};
  return *rewards.add(cell);
}

void CommDramaReward::OnSelectReward(int position) {
  OnComplete(position);
  Break();
}

void CommDramaReward::OnFinishDrama() {
  if (selectIndex > 0 || offersNothing_) OnSelectReward(selectIndex);
}

void CommDramaReward::Break() {
  Clear();
  viewManager()->CloseView(*this);
}

void CommDramaReward::Clear() {
  // Emptied along with the closing, so OnDestroy after Break() does not close the stage twice.
  if (space) std::exchange(space, nullptr)->Close();
}

}  // namespace Kiv::UI
