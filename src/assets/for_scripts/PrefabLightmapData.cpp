/*
 * Copies the stored light map index, scale and offset back to the renderers when LoadLightmap is
 * called; an empty list is only logged.
 */
#include "assets/for_scripts/PrefabLightmapData.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(PrefabLightmapData::RendererInfo, (), (renderer, lightmapIndex, lightmapOffsetScale))
ENGINE_CLASS(PrefabLightmapData, (engine::Component),
             (lightMapCount, fog, fogMode, fogColor, fogDensity, rendererList))

void PrefabLightmapData::LoadLightmap() {
  if (rendererList.empty()) return engine::logInfo(node().name + " 的 光照信息为空");
  for (const RendererInfo& info : rendererList) {
    // Entries without a renderer are skipped so the rest still get theirs.
    if (!info.renderer) continue;
    info.renderer->lightmapIndex = info.lightmapIndex;
    info.renderer->lightmapOffset = info.lightmapOffsetScale;
  }
}
