#pragma once
#include "engine/render.h"
#include "features/creation/shared/CreationBindings.h"

namespace Kiv::UI {

/// Lies under the steps while a hero is made: dragging turns him, and a tap lets him act.
class CreateHeroPanel : public UI::View::UICreateHeroPanel {
 public:
  Action<> OnBack, OnShowAnimation;
  Ref<Node> showSpace, showCase;  ///< the stage, and where the hero stands on it
  Ref<Camera> heroCamera;

  void OnInitialize() override;
  void isFirst(bool) {}  ///< a place for scripts
};

}  // namespace Kiv::UI
