#pragma once
#include "config/Guide.h"
#include "engine/render.h"
#include "features/guide/GuideTargets.h"
#include "features/guide/panels/GuideBindings.h"

namespace Kiv::UI {

/// What a step of a lesson shows: the dimmed screen, a finger at its target, and a tip beside the finger. Its
/// data is the step's row. It is hidden between steps.
class NewbieGuideBasePanel : public UI::View::UINewbieGuideNormalPanel {
 public:
  using Step = Ref<ConfigNewbieGuideScriptStep>;

  Vec2 tipOffset{40, 20};
  float MAX_WIDTH = 530;  ///< of the tip's text
  engine::Action<> OnException;
  engine::Action<int> OnComplete;
  Ref<Camera> newbieCamera;
  Step config;

  void OnInitialize() override;
  void OnUpdate() override;
  void OnDestroy() override;

  virtual void Break();
  virtual void AfterError();
  /// Looks for the target and takes it. False while it is not there; true also after a failure was reported.
  virtual bool Action() { return false; }
  virtual void HideInfo();
  virtual void ShowInfo(const Step& step);
  virtual void SetFingerPos() {}
  virtual Task<> SetShowContent(Step step);
  /// Gives back whatever it holds, and forgets the step.
  virtual void Clear();
  void ShowContentContainer(bool flag);
  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }

  /// What the player is to touch or to look at; none between steps.
  Ref<Node> target() const { return target_; }
  /// From the moment that it took a target until the player has touched it, or the screen was turned.
  bool holdsTarget() const { return place_.wasSet(); }

 protected:
  /// The row of its data, which is `config` from now on.
  const Step& takeStep();
  /// The control that the row names; `depth` tells how many of its numbers count.
  GuideTarget named(int depth) const;
  /// Reports a failure for a control that is hidden.
  bool isUsable(const Node& control);

  void hold(const Ref<Node>& target);
  /// Holds a control, and shows it above the dimmed screen.
  void lift(const Ref<Node>& control);
  void putBack();

  void dim(float alpha);
  void pointAt(Vec2 place);
  void pointAtControl();
  void coverWithClickArea(Node& control);
  void complete();

 private:
  void placeTip(int corner);

  Ref<Node> target_;
  Weak<Node> place_;  // the target's parent, or the target itself where it stays
  Lift lift_;
  Vec2 screen_;  // its size
  TaskHandle content_;
};

/// An empty screen for scripts.
class NewbieGuideMaskPanel : public UI::View::UINewbieGuideMaskPanel {};

}  // namespace Kiv::UI
