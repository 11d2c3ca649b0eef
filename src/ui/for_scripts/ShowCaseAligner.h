#pragma once
#include "engine/render.h"

/// Places a background and a model in front of a camera: the one fills the view, the other looks into it.
class ShowCaseAligner : public engine::Component {
 public:
  engine::Ref<engine::Camera> camera;
  engine::Ref<engine::SpriteRenderer> background;  ///< below the camera
  engine::Ref<engine::Node> actorCase;             ///< holds the model
  engine::Ref<engine::Node> projectionPoint;
  float actorCaseDistance = 0;  ///< share of the way from the camera to the projection point
  float actorScale = 0;
  // For scripts
  float backgroundScreenAnchor = 0;
  bool hasPrint = false;

  void ReAlign();

 protected:
  void onStart() override { ReAlign(); }
  void onFrame() override { ReAlign(); }
};
