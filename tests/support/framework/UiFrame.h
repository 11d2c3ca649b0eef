#pragma once
#include "framework/mvc/MVCViewManager.h"

/// A canvas with the game's layers and their view manager, which the context knows after two frames.
inline engine::Ref<Kiv::Utils::MVCViewManager> openUiFrame(LumoSDK::Mvc::MVCContext& mvc) {
  using namespace engine;
  auto frame = Node::create("UIFrame");
  frame->add<Canvas>();
  auto layer = [&](const char* name) {
    auto node = Node::create(name, frame.get());
    Rect::of(*node).stretch();
    return node;
  };
  auto manager = frame->add<Kiv::Utils::MVCViewManager>();
  manager->sceneLayer = layer("Scene");
  manager->panelLayer = layer("Panel");
  manager->popupLayer = layer("Popup");
  manager->tutorLayer = layer("Tutor");
  manager->blockLayer = layer("Block");
  mvc.Register(Ref<LumoSDK::Mvc::IMVCComponent>(manager));
  return manager;
}
