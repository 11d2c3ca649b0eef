#pragma once
#include "features/tracking/shared/TrackEvent.h"
#include "framework/messages/SceneNotifyArg.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Hands every tracking event to the services that it names, and makes the events of things that features
/// only tell of. It lives for the whole run.
class TrackEventModel : public MVCModel, public ILoginReset, public IStaysAtLogout {
 public:
  /// Ignores none.
  void LogEvent(const Ref<NSThirdSDK::TrackEvent>& evt);
  void TrackHeartBeat();
  /// Empty for a scene that declares none.
  static std::string GetSceneName(const ClassInfo* scene);
  static std::string nameOfTarget(const SceneNotifyArg& change);

  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;
  void LoginResetComplete() override;

  Ref<AccountModel> accountMode() const { return mvc->Find<AccountModel>(); }
  /// None while nobody is logged in.
  Ref<DAOGameAccount> account() const;

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  void OnTrackEvent(NotifyArg& arg);
  void OnAccountLevelUp();
  void OnSocialAccountChanged(NotifyArg& arg);
  void OnActivity(NotifyArg& arg);
  void OnBuildingLevelUp(NotifyArg& arg);
  void OnUiClickEvent(NotifyArg& arg);
  void OnUiClosed(NotifyArg& arg);
  void OnSceneChange(NotifyArg& arg);
  void OnSceneChanged(NotifyArg& arg);

  void LogCreatehero();
  void OnHeroLevelUp(NotifyArg& arg);
  void OnCreateNPC(NotifyArg& arg);
  void OnBattleStart(NotifyArg& arg);
  void OnBattleFinish(NotifyArg& arg);

  void OnEquipmentUpgradeStar(NotifyArg& arg);
  void OnEquipmentEnhance(NotifyArg& arg);
  void OnEquipmentResolve(NotifyArg& arg);
  void OnItemQuickCombine(NotifyArg& arg);
  void OnLotteryUseItem(NotifyArg& arg);
  void OnLottery(NotifyArg& arg);

  void logEquipment(int action, NotifyArg& arg);
  void stopHeartBeat();

  List<Ref<NSThirdSDK::IAnalytics>> sdks;
};

}  // namespace Kiv::Controllers
