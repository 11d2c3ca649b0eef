/*
 * Softens a picture by shrinking it and then filtering it upwards and sideways in turns. onStart
 * writes this effect's settings into the shared values and onFrame reads them back, so a change to
 * those reaches each running effect on its next frame. Without a known shader the picture is
 * returned as it came.
 */
#include "ui/widgets/CameraBlurEffect.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(CameraBlurEffect, (engine::ImageEffect),
             (ShaderName, CurShader, CurMaterial, DownSampleNum, BlurSpreadSize, BlurIterations))

namespace {

constexpr const char* spreadName = "_DownSampleValue";

[[maybe_unused]] const bool isKnown =
    (engine::addShaderName("Custom/CameraBlurEffect", "blur", spreadName), true);

}  // namespace

void CameraBlurEffect::onStart() {
  ChangeValue = DownSampleNum;
  ChangeValue2 = BlurSpreadSize;
  ChangeValue3 = BlurIterations;
  CurShader = engine::hasShader(ShaderName) ? ShaderName : "";
}

void CameraBlurEffect::onFrame() {
  DownSampleNum = ChangeValue;
  BlurSpreadSize = ChangeValue2;
  BlurIterations = ChangeValue3;
}

const engine::Ref<engine::Material>& CameraBlurEffect::material() {
  if (!CurMaterial) {
    CurMaterial = engine::make<engine::Material>();
    // The shader is taken once, so a later CurShader counts only after onDisable has dropped the
    // material.
    CurMaterial->shader = CurShader;
  }
  return CurMaterial;
}

engine::Ref<engine::RenderTexture> CameraBlurEffect::apply(engine::Ref<engine::RenderTexture> picture) {
  if (CurShader.empty()) return picture;
  using enum engine::Softening;
  // With 2 halvings, 1920 by 1080 becomes 480 by 270.
  int halvings = std::clamp(DownSampleNum, 0, 6);
  int width = std::max(1, picture->width() >> halvings), height = std::max(1, picture->height() >> halvings);
  // The spread shrinks with the picture: 1 at 2 halvings is 0.25, and the second round below uses
  // 1.25.
  float spread = BlurSpreadSize / float(1 << halvings);
  auto pass = [&](engine::Softening step) {
    material()->numbers.set(spreadName, spread);
    picture = filtered(*picture, width, height, *material(), step);
  };
  pass(Shrink);
  for (int i = 0; i < BlurIterations; ++i, ++spread) {
    pass(Upwards);
    pass(Sideways);
  }
  return picture;
}
