#pragma once
#include "features/guide/NewbieGuideWeakModel.h"
#include "features/guide/weak/WeakScripts.h"

namespace Kiv::Controllers {

/// Shows the hints that the model asks for, and tells it how each has ended.
class NewbieGuideWeakController : public MVCController {
 public:
  Map<int, Ref<NewbieGuideWeakBaseScript>> points;  ///< the hints that show

  Task<> LoadEffect();
  void DoWeakGuide(NotifyArg& arg);
  /// With its effect, not placed yet. None for a point that names no kind or no effect.
  Ref<NewbieGuideWeakBaseScript> GetWeakScript(const Ref<ConfigNewbieGuideWeakPoint>& point);
  void OnWeakBreak(NotifyArg& arg);
  void OnWeakEffectDestroy(NotifyArg& arg);
  void CompleteOnePoint(int id, bool triggerComp);
  void OnException(int id);

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  Task<> show(Ref<ConfigNewbieGuideWeakPoint> point);
  void takeAway(int id);

  Ref<NewbieGuideWeakModel> weakModel;
  Ref<Template> redEffect, arrowEffect;
  TaskHandle loading_;
};

}  // namespace Kiv::Controllers
