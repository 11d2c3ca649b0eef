/*
 * Draws one stage on the map and one island in the strip below it, from the records they are
 * given. For a stage, RefreshView sets the lasting look, and ShowNews then animates what is new
 * and clears it on the record. Taps leave through OnSelecteStage and OnSelect, so the owner
 * decides what follows.
 */
#include "features/stages/StageBar.h"

#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "engine/anim.h"
#include "ui/widgets/ComeIn.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

// The values are picture indices for ChangeClipByIndex, so they must follow the order of the
// pictures; 2 is skipped here.
enum StatePicture { Locked = 0, Open = 1, Hidden = 3 };
enum StarPicture { Lit, Dark };

}  // namespace

std::string StarsText(const ChapterInfo& chapter) {
  // Three stars to a stage: five stages make a total of 15.
  return AmountsText(chapter.TotalStar, chapter.Stages.size() * 3, GameConstants::COLOR_CODE16_GREEN);
}

void StageBar::OnInitialize() {
  OnTap(root(), {this, [this] { OnSelecteStage(*this); }});
}

void StageBar::RefreshView() {
  auto info = stage();
  if (!info) return;
  // A negative Star means never played. Zero counts as played, and shows the row with its stars
  // dark.
  bool wasPlayed = !info->IsHide && info->Star >= 0;
  if (info->IsHide)
    ObjState->ChangeClipByIndex(Hidden);
  else
    ObjState->ChangeClipByIndex(wasPlayed || info->Unlock ? Open : Locked);
  Stars[0]->node().parent()->setActive(wasPlayed);
  for (int i = 0; i < Stars.size(); ++i) Stars[i]->ChangeClipByIndex(i < info->Star ? Lit : Dark);
  BossImg->node().setActive(false);
  StageIndex->setColor(wasPlayed || info->Unlock ? engine::theme().onAccent : engine::theme().text);
  StageIndex->setText(info->IsHide ? "" : std::to_string(info->configStage->stage));
}

void StageBar::ShowNews() {
  constexpr float mapIsSeen = 0.2f, starsAreSeen = 0.8f;  // seconds
  auto info = stage();
  // The exchange empties NewStars, so a second call plays nothing. With 3 stars of which 2 are
  // new, the slice starts at index 1 and the star seen before stays still.
  if (int stars = std::exchange(info->NewStars, 0); stars > 0)
    ComeInTurn(Stars.all().slice(info->Star - stars, stars), mapIsSeen);
  if (std::exchange(info->IsNewlyOpen, false))
    for (Node* part : {&ObjState->node(), &StageIndex->node(), ImgCrtAnchor.get()})
      ComeIn(part, starsAreSeen);
}

bool StageBar::IsComingIn() const { return tweensOf(&ObjState->node()).count() > 0; }

bool StageBar::CheckCurrentStage(const Ref<Node>& mark) {
  auto info = stage();
  // On false the mark is left untouched, so the caller can offer it to another stage.
  if (!info || !info->Unlock || info->Star >= 0) return false;
  mark->setParent(ImgCrtAnchor.get(), Place::Local);
  mark->setLocalPosition(Vec3(0));
  mark->setActive(true);
  return true;
}

void IslandItem::OnInitialize() { OnTap(ButtonIcon, {this, &IslandItem::OnClick}); }

void IslandItem::SetState(const Ref<ChapterInfo>& info) {
  Info = info;
  Lock->setActive(!info->Unlock);
  Normal->setActive(info->Unlock);
  // Islands count from 1, pictures from 0.
  Icon->ChangeClipByIndex(info->Island - 1);
  Name->setText(info->Unlock ? info->Name : "");
  LabelStarCount->node().setActive(info->Unlock);
  LabelStarCount->setText(StarsText(*info));
  tint(info->Unlock ? COLOR_UNSELECT : COLOR_LOCK);
}

void IslandItem::ActiveScale(bool big) {
  scaleTo(&Icon->node(), big ? 1.33f : 1, 0.2f);
  tint(big ? Color(1) : COLOR_UNSELECT);
}

}  // namespace Kiv::UI
