#include "features/heroes/shared/HeroSkillFrame.h"

#include "engine/core/class_tables.h"
#include "features/heroes/HeroModel.h"
#include "ui/cells/ItemFace.h"

ENGINE_CLASS(Kiv::UI::HeroSkillFrameFacade, (), ())
ENGINE_CLASS(Kiv::UI::ArmorySkillDrag, (engine::Component), ())

namespace Kiv::UI {

// Drawing

void HeroSkillFrameFacade::SetData(const ConfigNewSkillData& newSkillData, bool bSquare) {
  constexpr int ornateNormal = 5, ornateSquare = 6;  // facades with the second frame
  SetNormalNodeVisible(!bSquare);
  SetPassiveNodeVisible(bSquare);
  if (bSquare) {
    SetPassiveIconImg("Icon/" + newSkillData.skill_icon);
    SetPassiveFrameImg(newSkillData.skill_ui_facade == ornateSquare ? 1 : 0);
  } else {
    SetNormalIconImg("Icon/" + newSkillData.skill_icon);
    SetNormalFrameImg(newSkillData.skill_ui_facade == ornateNormal ? 1 : 0);
  }
}

SkillFrameView::SkillFrameView(const SkillFramePaths& paths)
    : normalSkill(this, paths.normalSkill),
      Icon(this, paths.Icon),
      bg(this, paths.bg),
      passiveSkill(this, paths.passiveSkill),
      passiveIcon(this, paths.passiveIcon),
      passiveBg(this, paths.passiveBg) {}

void SkillFrameView::SetNormalIconImg(const std::string& sImg) { ShowPicture(Icon, sImg); }

void SkillFrameView::SetPassiveIconImg(const std::string& sImg) { ShowPicture(passiveIcon, sImg); }

void SkillFrameView::ShowSkill(const Ref<ConfigNewSkillData>& skill) {
  if (!skillFrameFacade) skillFrameFacade = make<HeroSkillFrameFacade>(Ref<SkillFrameView>(this));
  if (skill) return skillFrameFacade->SetData(*skill, HeroModel::SkillFacadeSquare(*skill));
  SetNormalNodeVisible(false);
  SetPassiveNodeVisible(false);
}

// Dragging

void ArmorySkillDrag::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Down) OnPointerDown(event);
  if (event.kind == Pointer::BeginDrag) OnBeginDrag(event);
  if (event.kind == Pointer::Drag) OnDrag(event);
  if (event.kind == Pointer::EndDrag) OnEndDrag(event);
  if (event.kind == Pointer::Up) OnPointerUp(event);
}

void SkillDragView::OnInitialize() {
  for (const Child<Image>* icon : {&Icon, &passiveIcon}) {
    auto drag = (*icon)->node().componentOrAdd<ArmorySkillDrag>();
    drag->OnBeginDragHandle = {this, &SkillDragView::BeginDrag};
    drag->OnDragHandle = {this, &SkillDragView::OnDrag};
    drag->OnEndDragHandle = {this, &SkillDragView::EndDrag};
  }
}

void SkillDragView::OnDestroy() {
  removeCopy();
  SkillFrameView::OnDestroy();
}

void SkillDragView::BeginDrag(const PointerEvent& event) {
  if (!AllowDrag) return;
  removeCopy();
  Rect& icon = isSquare() ? passiveIcon->rect() : Icon->rect();
  moveObj = copyNode(icon.node(), &icon.canvas()->root().node());
  Rect::of(*moveObj).setSize(icon.size());
  for (auto& graphic : moveObj->componentsBelow<Graphic>()) graphic->takesHits = false;
  OnDrag(event);
}

void SkillDragView::OnDrag(const PointerEvent& event) {
  if (!moveObj) return;
  if (auto place = Canvas::toWorld(event.position, Rect::of(node()))) moveObj->setPosition(*place);
}

void SkillDragView::EndDrag(const PointerEvent& event) {
  if (!moveObj) return;
  removeCopy();
  dropped(Vec3(event.position, 0));
}

void SkillDragView::removeCopy() {
  if (auto copy = std::exchange(moveObj, nullptr)) destroy(copy);
}

}  // namespace Kiv::UI
