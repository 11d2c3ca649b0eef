#pragma once
#include "features/home/BuildingBindings.h"
#include "features/home/HomeBuild.h"

namespace Kiv::UI {

/// What to build on a free place: a gold mine or a rotisserie. Whoever opens it checks the limits.
class SelectBuildingPanel : public Shows<Ref<HomeBuild>, UI::View::UISelectBuildingPanel> {
 public:
  Action<HomeBuild&, const Ref<ConfigBuild>&> OnSelectBuild;
  Ref<HomeBuild> Build;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  struct Choice {
    BUILD_CATEGORY kind;
    Ref<Node> item, isNew, active;
    Ref<Image> icon;
    Ref<Text> tag, own, most;
  };
  List<Choice> choices();
  void choose(BUILD_CATEGORY kind);
};

}  // namespace Kiv::UI
