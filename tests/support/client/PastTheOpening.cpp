/*
 * Sweeps over the client on a repeating timer, switching both guides off and closing what has
 * opened since the last sweep.
 */
#include "tests/support/client/PastTheOpening.h"

#include "features/guide/steps/DramaSteps.h"
#include "features/unlocks/FunctionUnlockTips.h"
#include "framework/Framework.h"
#include "framework/GameSetting.h"

using namespace Kiv;

namespace {

void sweep() {
  GameSettingInstance::SkipNewbieGuide(true);  // each connection reads the switches anew
  GameSettingInstance::SkipNewbieGuideWeak(true);
  auto mvc = Framework::Instance()->mvc;
  // A sweep may come while there is no mvc or no drama point yet; then only the switches are set.
  auto dramas = mvc ? mvc->Find<NewbieGuideNormalDramaScriptPoint>() : nullptr;
  if (!dramas) return;
  if (dramas->isPlaying) dramas->OnStopDrama();
  if (auto news = dramas->viewManager->FindView<FunctionUnlockTips>()) dramas->viewManager->CloseView(news);
}

}  // namespace

void keepTheOpeningAway() {
  timer(nullptr, 0, [] { sweep(); }, {.count = -1, .clock = TimeKind::Real});
}
