#pragma once
#include "config/Skills.h"
#include "engine/input.h"
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"

// How a skill's icon is drawn and dragged.

namespace Kiv::UI {

/// A view that has a skill's icon in two forms: the normal one and the square, "passive" one.
class IHeroSkillFrame {
 public:
  virtual ~IHeroSkillFrame() = default;
  virtual void SetNormalNodeVisible(bool visible) = 0;
  virtual void SetPassiveNodeVisible(bool visible) = 0;
  virtual void SetNormalIconImg(const std::string& sImg) = 0;
  virtual void SetPassiveIconImg(const std::string& sImg) = 0;
  virtual void SetNormalFrameImg(int index) = 0;
  virtual void SetPassiveFrameImg(int index) = 0;
};

/// Chooses form, icon and frame for a skill.
class HeroSkillFrameFacade : public Object, public IHeroSkillFrame {
 public:
  explicit HeroSkillFrameFacade(const Ref<IHeroSkillFrame>& frame) : UiSkillFrame(frame) {}

  Weak<IHeroSkillFrame> UiSkillFrame;

  void SetData(const ConfigNewSkillData& newSkillData, bool bSquare);
  void SetNormalNodeVisible(bool visible) override { UiSkillFrame->SetNormalNodeVisible(visible); }
  void SetPassiveNodeVisible(bool visible) override { UiSkillFrame->SetPassiveNodeVisible(visible); }
  void SetNormalIconImg(const std::string& sImg) override { UiSkillFrame->SetNormalIconImg(sImg); }
  void SetPassiveIconImg(const std::string& sImg) override { UiSkillFrame->SetPassiveIconImg(sImg); }
  void SetNormalFrameImg(int index) override { UiSkillFrame->SetNormalFrameImg(index); }
  void SetPassiveFrameImg(int index) override { UiSkillFrame->SetPassiveFrameImg(index); }
};

/// Where the two forms sit in a layout; by default as in the cells.
struct SkillFramePaths {
  const char* normalSkill = "normalSkill";
  const char* Icon = "normalSkill/Icon";
  const char* bg = "normalSkill/bg";
  const char* passiveSkill = "passiveSkill";
  const char* passiveIcon = "passiveSkill/mask/passiveIcon";
  const char* passiveBg = "passiveSkill/passiveBg";
};

/// The base of all bindings with such an icon.
class SkillFrameView : public GameView, public IHeroSkillFrame {
 public:
  explicit SkillFrameView(const SkillFramePaths& paths = {});

  Child<Node> normalSkill;
  Child<Image> Icon;
  Child<UIImageClip> bg;
  Child<Node> passiveSkill;
  Child<Image> passiveIcon;
  Child<UIImageClip> passiveBg;

  void SetNormalNodeVisible(bool visible) override { normalSkill->setActive(visible); }
  void SetPassiveNodeVisible(bool visible) override { passiveSkill->setActive(visible); }
  void SetNormalIconImg(const std::string& sImg) override;
  void SetPassiveIconImg(const std::string& sImg) override;
  void SetNormalFrameImg(int index) override { bg->ChangeClipByIndex(index); }
  void SetPassiveFrameImg(int index) override { passiveBg->ChangeClipByIndex(index); }

 protected:
  /// In the form that the skill wants; none hides both.
  void ShowSkill(const Ref<ConfigNewSkillData>& skill);
  bool isSquare() const { return passiveSkill->active(); }

 private:
  Ref<HeroSkillFrameFacade> skillFrameFacade;
};

/// Hands the drags of an icon on.
class ArmorySkillDrag
    : public Component,
      public Handles<Pointer::Down, Pointer::BeginDrag, Pointer::Drag, Pointer::EndDrag, Pointer::Up> {
 public:
  Action<const PointerEvent&> OnBeginDragHandle, OnDragHandle, OnEndDragHandle;

  void onPointer(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) { OnBeginDragHandle(event); }
  void OnDrag(const PointerEvent& event) { OnDragHandle(event); }
  void OnEndDrag(const PointerEvent& event) { OnEndDragHandle(event); }

  // For scripts to replace
  void OnPointerDown(const PointerEvent&) {}
  void OnPointerUp(const PointerEvent&) {}
};

/// The base of those whose icon can be dragged: a copy of it follows the finger.
class SkillDragView : public SkillFrameView {
 public:
  bool AllowDrag = false;

  void OnInitialize() override;
  void OnDestroy() override;
  void BeginDrag(const PointerEvent& event);
  void OnDrag(const PointerEvent& event);
  void EndDrag(const PointerEvent& event);

 protected:
  virtual void dropped(Vec3 /*screen*/) {}

 private:
  void removeCopy();

  Ref<Node> moveObj;
};

}  // namespace Kiv::UI
