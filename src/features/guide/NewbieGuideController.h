#pragma once
#include "engine/ui.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/guide/shared/INewbieGuideController.h"
#include "features/guide/shared/ToturialState.h"
#include "features/guide/steps/NewbieGuideBaseScriptPoint.h"
#include "ui/dialogs/InTurn.h"

namespace Kiv::UI {
class CommRewardShowcase;
}

namespace Kiv::Controllers {

/// Runs the lesson that the model has begun: hands each step to whoever carries out its kind, waits for the
/// server at the save point, and keeps the player's fingers off everything else meanwhile. However a lesson
/// ends, its step has given back what it held and the screen is free.
class NewbieGuideController : public MVCController, public INewbieGuideController, public IKeepsTurns {
 public:
  using Step = NewbieGuideBaseScriptPoint::Step;

  Ref<ConfigNewbieGuideMainLine> mainLine;  ///< none while no lesson runs
  Ref<ConfigNewbieGuideScript> script;
  int startScriptIndex = 0, currentScriptIndex = 0;  ///< steps count from 1
  Ref<NewbieGuideBaseScriptPoint> curentScript;
  bool isServerResp = false;  ///< the lesson is saved

  Ref<Node> parent;  ///< the guide's canvas, once it is loaded
  Ref<Camera> newbieCamera;
  Ref<Image> mask;

  void InitRoot();
  void ShowMask(bool flag);
  void ShowMask(NotifyArg&) { ShowMask(true); }
  void CancelMask() override { ShowMask(bool(mainLine)); }
  /// Nothing else opens during a lesson, but for the view that its step waits for.
  bool KeepsBack(Turn turn, const std::string& view) const override;

  // From step to step
  void SetMainLine(NotifyArg& arg);
  bool CheckBattleScript(const ConfigNewbieGuideScript& checked) const;
  void SetCurrentScriptIndex(int index);
  void CheckNext();
  void CheckNextEx();
  Ref<NewbieGuideBaseScriptPoint> GetScriptPoint(const Step& step);
  void CompleteOneScript(int param);
  bool CheckDelayPause() const;

  // Saving
  void SavePoint(int param);
  Task<> WaitServerResp();
  void OnSavePointSuccess(const JsonValue& data);

  // Ending
  /// Without `commit`, or before it was saved, the lesson is given up. Its step lets go of what it holds.
  void CompleteAllScript(bool commit);
  void CompleteAllScriptByException();
  /// What the lesson leads to has happened already.
  void Break(NotifyArg& arg);

  void FireBaseSyncNode(const std::string& eventName, int node, NSThirdSDK::ToturialState type);
  void FireBaseSyncStep(const std::string& eventName, int node, int step, NSThirdSDK::ToturialState type);
  void OnChangeScene() {}  ///< places for scripts
  void OnSceneChanged() {}

  // For developers
  std::string GetNewbieInfo() const;
  void GMComplete(int id);

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  Task<> loadCanvas(Ref<Node> layer);
  Task<> begin(int index);
  void say(const std::string& text);
  void sayAgain();
  void giveUp(const std::string& reason);
  void onSaveFailed(int id);
  void showRewards(const List<Ref<AwardInfo>>& rewards);
  void onRewardsShown(CommRewardShowcase& showcase);

  Ref<AccountModel> accountModel;
  Ref<NewbieGuideModel> model;
  int lesson_ = 0;  // what was asked for, also when the tables lack it
  int run_ = 0;     // counts lessons, so that a late answer is known
  bool isSaving_ = false;
  TaskHandle loading_, waiting_;
};

}  // namespace Kiv::Controllers
