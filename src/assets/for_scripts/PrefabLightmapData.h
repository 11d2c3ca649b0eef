#pragma once
#include "engine/render.h"
#include "framework/Prelude.h"

/// The baked light of a template's renderers, which they get back once it stands in a scene.
class PrefabLightmapData : public engine::Component {
 public:
  struct RendererInfo {
    engine::Ref<engine::Renderer> renderer;
    int lightmapIndex = -1;
    engine::Vec4 lightmapOffsetScale{1, 1, 0, 0};
  };
  engine::List<RendererInfo> rendererList;

  // Content carries these; nothing here reads them.
  int lightMapCount = 0;
  bool fog = false;
  int fogMode = 0;
  engine::Color fogColor{1};
  float fogDensity = 0;

  // For scripts
  void LoadLightmap();
};
