#pragma once
#include "engine/input.h"
#include "engine/render.h"
#include "features/home/BuildingRules.h"
#include "framework/scenes/SceneInfo.h"

namespace Kiv::UI {

using LumoSDK::Mvc::NodeType;

class HomeBuildState;

/// One place of the home base with what stands there: a building in its present shape, the site while it is
/// built, or ruins. It shows what its record says and hands taps on to the home controller.
class HomeBuild : public Component, public Handles<Pointer::Drag> {
 public:
  Ref<ConfigBuild> Config;  ///< none once the building was removed
  int Position = 0;         ///< number of the place, 0 for those with a place of their own
  NodeType BuildType{};
  BUILD_POSITION_TYPE BuildPositionType{};
  Ref<HomeBuildState> buildState;
  Ref<Node> unlockFlag;

  Action<HomeBuild&> OnSelect, OnShowCreator, OnGet;
  Action<const Ref<DAOBuild>&> OnSpeedPopup;
  Action<HomeBuild&> BuildCompleteCb;
  Action<HomeBuild&> CreateBuildStateCb;  ///< for scripts
  /// Lights a new model: kind, model name, renderers, model, type of the kind.
  Action<int, const std::string&, const List<Ref<Renderer>>&, const Ref<Node>&, int> SetLightMap;

  const Ref<Node>& Container() const { return container_; }
  /// Holds the models and takes the taps.
  void Container(const Ref<Node>& container);
  const Ref<DAOBuild>& Data() const { return data; }
  /// Shows the record as it is now. The building finds out itself what has changed.
  void Data(const Ref<DAOBuild>& record);
  /// Whose store is collected here: what was removed counts until its ruins stand.
  const Ref<DAOBuild>& Source() const { return removed_ ? removed_ : data; }
  BUILD_CATEGORY Category() const { return Config ? Config->id : BUILD_CATEGORY::NONE; }
  bool CanGet() const;
  const Ref<Node>& Model() const { return model_.node; }
  const Ref<Node>& SiteModel() const { return site_.node; }
  /// Nothing is being loaded.
  bool IsReady() const { return loading_ == 0; }
  /// It has just been finished, and `BuildCompleteCb` follows.
  bool IsFinishing() const;

  void SetBuildState();
  /// False when the model is missing, or another one was wished for meanwhile.
  Task<bool> LoadModel(std::string asset);
  void ShowHomeModel(const std::string& asset, bool showNewEffect, int configId, int type);
  void ShowHomeBuilding(const std::string& asset);
  /// Sinks into the ground and leaves ruins.
  void DestroyBuild();

  void OnPointerClick();
  void OnPopGetClick();  ///< a tap on the bubble
  void HideFlag();
  /// Gives it an outline that runs through its colours once a script switches it on.
  void CreateBuildOutLine(const Ref<Node>& obj);

  /// Takes drags, so that a building under a moving finger is not tapped.
  void onPointer(const PointerEvent&) override {}

  // For scripts
  bool IsRunis() const { return !data; }
  const Ref<Node>& GetUnlockFlag() const { return unlockFlag; }
  void OnFlagClick() { OnShowCreator(*this); }
  void ShowFlag();

 private:
  /// A model and the newest wish for one: models come in any order.
  struct Slot {
    Ref<Node> node;
    std::string name;
    int wish = 0;
  };

  void changeTo(BUILD_STATUS status);
  void removeSite();
  Task<bool> load(Slot* slot, std::string asset);
  Task<> showModel(std::string asset, bool showNewEffect, int configId, int type);
  Task<> showSite(std::string asset);
  Task<> playFinish();
  Task<> PlayDestroy(Ref<Node> model);
  void takeCollider(const Ref<Node>& model);
  void tapModel();

  Ref<Node> container_;
  Ref<DAOBuild> data, removed_;
  Ref<ConfigBuildLevel> currLvl;
  BUILD_STATUS currentStatus = BUILD_STATUS::NORMAL;  // of the last record
  Slot model_, site_;
  int loading_ = 0, finishing_ = 0;
  bool flagShown = false;
};

/// A white outline that is still switched off.
void AddOutLine(Node& node, Highlighter::Mode mode);

}  // namespace Kiv::UI
