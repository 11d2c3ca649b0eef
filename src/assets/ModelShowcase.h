#pragma once
#include <functional>

#include "assets/GameCharacter.h"
#include "config/Battles.h"
#include "engine/ui.h"
#include "net/records/Heroes.h"

namespace UI {

/// Shows in a picture of a panel what a camera somewhere in the scene sees.
class UI3DRenderer : public Component {
 public:
  Ref<RawImage> Image;
  Ref<Camera> ModelCamera;

  /// After another camera or picture was set.
  void Refresh();

 protected:
  void onStart() override { Refresh(); }
  void onFrame() override;

 private:
  Ref<RenderTexture> texture_;
};

}  // namespace UI

namespace Kiv::UI {

/// Turns a model when this widget is dragged: a degree for each pixel.
class HeroRotate : public Component, public Handles<Pointer::Drag, Pointer::Click> {
 public:
  Ref<Node> Target;
  Action<> onClickCallBack;

  void SetControlHero(const Ref<Node>& target) { Target = target; }
  void onPointer(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event);
  void OnPointerClick(const PointerEvent&) { onClickCallBack(); }

  // For scripts
  void SetPressCallBack(Action<> action) { onClickCallBack = std::move(action); }
};

/// A character in a picture of a panel, on a stage of its own. Dragging the picture turns it.
///
///   start(ModelShowcase::On(Avatar)->ShowHero(hero), EndWith{this});
class ModelShowcase : public Component {
 public:
  /// That of the picture, made at its first use.
  static Ref<ModelShowcase> On(const Ref<RawImage>& picture);

  /// A template with a camera "Camera" and a place for models, "Showcase". Set it before the first show.
  std::string stageAddress = "Hero/Character/avatar_showcase_armory";
  std::string animation = "dressroom_standby";  // played when the model stands
  std::string decoration;                       // a child of the stage's camera that is switched on

  /// They end when the model stands. The newest call wins; the model before stays until then.
  Task<> ShowHero(Ref<DAOHero> hero);
  Task<> ShowNpc(Ref<DAONPC> npc);
  Task<> ShowMonster(Ref<ConfigMonsterShape> monster);
  void Clear();

  /// For who puts models there himself: ends when the stage is filmed.
  Task<> OpenStage();
  /// None until the stage is open. It goes with the picture.
  Ref<Node> stage() const { return stage_; }
  Ref<Node> place() const { return stage_ ? stage_->child("Showcase") : nullptr; }

  /// What is shown, or none. After a change of its record, build it again.
  Ref<GameCharacter> character() const { return character_; }

 protected:
  void onEnable() override;
  void onDisable() override;
  void onDestroy() override;

 private:
  using MakeCharacter = std::function<Ref<GameCharacter>(Node* place)>;
  Task<> show(MakeCharacter make);
  void filmStage();

  Ref<Node> stage_;
  Ref<Camera> camera_;
  Ref<GameCharacter> character_;
  int turn_ = 0;
};

}  // namespace Kiv::UI
