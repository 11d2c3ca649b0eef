#pragma once
#include "engine/render.h"
#include "features/heroes/shared/SkillCells.h"
#include "ui/for_scripts/CommProfileText.h"

namespace Kiv::UI {

/// Pages through models of any kind. Who derives from it says what an entry is: he fills the stage, builds
/// the models at its three places and tells about the one in the middle.
class CommonPawnShowcase : public UI::View::UICommonHeroShowcase {
 public:
  enum Position { Previous, Center, Next };

  int Index = 0;
  Ref<Camera> ShowcaseCamera;

  virtual void DataCount(int count) { dataCount_ = count; }
  virtual int DataCount() const { return dataCount_; }
  void OnInitialize() override;
  void OnDestroy() override;

  // Only towards a neighbour that exists.
  void NextClick();
  void PrevClick();
  /// Builds the model of the index and the next one, then lets the player see them.
  void ReShowAndInit();
  void OnHeroCreateDone();

 protected:
  /// A node with the places "Prev", "Center" and "Next" and a "Camera"; without one there is no picture.
  virtual Ref<Node> MakeStage() { return {}; }
  /// `done` is called when the model stands.
  virtual void CreateAvatar(int /*index*/, Position /*position*/, Action<> /*done*/) {}
  virtual void UpdateOnChange() { BtnOk->node().setActive(true); }
  virtual void OkClick() {}
  virtual void ShowNext() {}
  virtual void ShowPrev() {}
  virtual void ShowPawnInfo(const Value& /*entry*/) {}

  Ref<Node> space, position[3];
  bool creating = false;  ///< the model in the middle is being built
  // For what `ShowPawnInfo` makes
  List<Ref<CommProfileText>> texts;
  List<Ref<CommSkillItem>> skillItems;

 private:
  void OnCenterDone();

  int dataCount_ = 0;
  Ref<RenderTexture> texture_;
  bool waitReady_ = true;
};

}  // namespace Kiv::UI
