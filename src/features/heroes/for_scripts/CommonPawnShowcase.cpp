#include "features/heroes/for_scripts/CommonPawnShowcase.h"

#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void CommonPawnShowcase::OnInitialize() {
  OnTap(BtnBack, {this, [this] { OnCloseClick(); }});
  OnTap(BtnOk, {this, [this] { OkClick(); }});
  ImgShowcase->node().setActive(true);
  ImgShowcase->setEnabled(false);
  space = MakeStage();
  if (!space) return;
  space->setPosition({0, 1000, 0});
  for (int i = 0; i < 3; ++i)
    position[i] = space->child(i == Previous ? "Prev" : i == Center ? "Center" : "Next");
  ShowcaseCamera = space->child("Camera")->component<Camera>();
  Vec2 size = ImgShowcase->rect().size();
  texture_ = make<RenderTexture>(std::max(truncate(size.x), 1), std::max(truncate(size.y), 1));
  ShowcaseCamera->target = texture_;
  ShowcaseCamera->setEnabled(false);
  ImgShowcase->setPicture(texture_);
}

void CommonPawnShowcase::OnDestroy() {
  if (space) destroy(space);
  UICommonHeroShowcase::OnDestroy();
}

void CommonPawnShowcase::NextClick() {
  ShowNext();
  ++Index;
  UpdateOnChange();
  if (Index + 1 < DataCount()) CreateAvatar(Index + 1, Next, {});
}

void CommonPawnShowcase::PrevClick() {
  ShowPrev();
  --Index;
  UpdateOnChange();
  if (Index > 0) CreateAvatar(Index - 1, Previous, {});
}

void CommonPawnShowcase::ReShowAndInit() {
  if (Index >= DataCount()) return;
  creating = true;
  CreateAvatar(Index, Center, {this, &CommonPawnShowcase::OnCenterDone});
}

void CommonPawnShowcase::OnCenterDone() {
  creating = false;
  if (Index + 1 >= DataCount()) return OnHeroCreateDone();
  CreateAvatar(Index + 1, Next, {this, &CommonPawnShowcase::OnHeroCreateDone});
}

void CommonPawnShowcase::OnHeroCreateDone() {
  if (!std::exchange(waitReady_, false) || !ShowcaseCamera) return;
  ShowcaseCamera->setEnabled(true);
  ImgShowcase->setEnabled(true);
}

}  // namespace Kiv::UI
