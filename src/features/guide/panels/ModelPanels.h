// The steps of a lesson that point at something in the world.
#pragma once
#include "features/guide/panels/NewbieGuideBasePanel.h"
#include "framework/kits/Pointers.h"

namespace Kiv::UI {

/// What they share: one more camera shows a layer above the dimmed screen, and takes the taps there.
class NewbieGuideModelPanel : public NewbieGuideBasePanel {
 public:
  void OnUpdate() override;
  void SetFingerPos() override;
  void Clear() override;

 protected:
  void raise(const Ref<Node>& model, int layer, engine::Action<> beforeClick, engine::Action<> afterClick);
  void lower(const Ref<Node>& model, int layer);

 private:
  Ref<Camera> mCopyCamera;
  ClickHook hook_;
};

/// Waits for a tap on a building of the home base.
class NewbieGuideModelClickPanel : public NewbieGuideModelPanel {
 public:
  void OnInitialize() override;
  bool Action() override;
  void SetFingerPos() override;
  void Clear() override;

  void SetModelTopLayer(const Ref<Node>& building);
  void ResetModelTopLayer(const Ref<Node>& building);
  void OnModelClick();
  void ZhezhaoOnClick() {}  ///< a tap on the dimming goes nowhere
};

/// Waits for a tap on a fighter.
class NewbieGuideHeroClickPanel : public NewbieGuideModelPanel {
 public:
  bool Action() override;
  void Clear() override;

  void SetModelTopLayer(const Ref<Node>& fighter);
  void ResetModelTopLayer(const Ref<Node>& fighter);
  void OnModelClick() { complete(); }
};

}  // namespace Kiv::UI

namespace Kiv::Battle3 {

class AvatarInfo;

/// The living fighter whom a step names by side and place; none outside of a battle.
Ref<AvatarInfo> FindGuidedAvatar(const MVCContext& mvc, const ConfigNewbieGuideScriptStep& step);

}  // namespace Kiv::Battle3
