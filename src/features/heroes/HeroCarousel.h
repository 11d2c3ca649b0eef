#pragma once
#include "assets/GameCharacter.h"
#include "engine/ui.h"

namespace Kiv::UI {

/// Fighters side by side on a stage, filmed into a picture of a panel. One stands before the camera; the
/// others wait beside him and slide in. Each is made when he comes near, and stays.
class HeroCarousel : public Component {
 public:
  static constexpr float OFFSET = 4;       ///< from one to the next
  static constexpr float MOVE_DUR = 0.2f;  ///< seconds

  static Ref<HeroCarousel> On(const Ref<RawImage>& picture);

  /// Makes the fighter at a place of the order; building him is left to the carousel.
  std::function<Ref<GameCharacter>(int index, Node* place)> Make;
  int Count = 0;
  std::string animation;  ///< played whenever one has been built

  /// Ends when he and his neighbours stand.
  Task<> Show(int index);
  /// After a change of what he wears. Of several under way the newest counts.
  Task<> Rebuild(int index);

  Ref<GameCharacter> At(int index) const { return models_.orElse(index, nullptr); }
  Ref<GameCharacter> Shown() const { return At(index_); }

 protected:
  void onEnable() override { film(true); }
  void onDisable() override { film(false); }
  void onDestroy() override;

 private:
  Task<> make(int index);
  void openStage();
  void film(bool on);

  Ref<Node> stage_, place_;
  Ref<Camera> camera_;
  Map<int, Ref<GameCharacter>> models_;
  int index_ = -1;
};

}  // namespace Kiv::UI
