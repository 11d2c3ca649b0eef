#pragma once
#include "engine/render.h"
#include "framework/Prelude.h"

/// Makes a camera's picture soft while it is enabled. All of them share their settings: those of the one that
/// started last.
class CameraBlurEffect : public engine::ImageEffect {
 public:
  std::string ShaderName = "Custom/CameraBlurEffect";
  std::string CurShader;  ///< empty where there is none of that name
  engine::Ref<engine::Material> CurMaterial;
  int DownSampleNum = 2;     ///< the picture is halved as often
  float BlurSpreadSize = 1;  ///< between samples
  int BlurIterations = 2;

  static inline int ChangeValue = 2;
  static inline float ChangeValue2 = 1;
  static inline int ChangeValue3 = 2;

  /// Made when it is first needed.
  const engine::Ref<engine::Material>& material();
  engine::Ref<engine::RenderTexture> apply(engine::Ref<engine::RenderTexture> picture) override;

 protected:
  void onStart() override;
  void onFrame() override;
  void onDisable() override { CurMaterial = nullptr; }
};
