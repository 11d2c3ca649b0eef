#include "ui/widgets/CameraBlurEffect.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(CameraBlurEffect, (engine::Component), (DownSampleNum, BlurSpreadSize, BlurIterations))

void CameraBlurEffect::onStart() {
  ChangeValue = DownSampleNum;
  ChangeValue2 = BlurSpreadSize;
  ChangeValue3 = BlurIterations;
}

engine::Ref<engine::RenderTexture> CameraBlurEffect::apply(engine::Ref<engine::RenderTexture> picture) {
  downSample = 1 << std::clamp(DownSampleNum = ChangeValue, 0, 6);
  spread = BlurSpreadSize = ChangeValue2;
  iterations = BlurIterations = ChangeValue3;
  return Blur::apply(std::move(picture));
}
