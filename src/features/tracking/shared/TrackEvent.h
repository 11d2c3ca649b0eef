// What all tracking events carry. A feature makes one and posts it:
//
//   notifier->SendNotify(GameNotifyIds::TRACK_EVENT, TrackEventDialogStep::New(line->id));
//
// A `New` that answers none means that there is nothing to report; posting that does no harm.
#pragma once
#include "core/AccountModel.h"
#include "features/services/shared/ThirdSDK.h"

namespace NSThirdSDK {

/// A snapshot, taken when it is made. What a service gets of it are the members that its class lists.
class TrackEvent : public Object {
 public:
  std::string evtName;
  std::string accountId;    ///< empty while nobody is logged in
  Opt<std::string> region;  ///< none before the application config is loaded
  int platform = 0;         ///< 1 iOS, 2 Android, 0 all others

  /// Called once, after the analytics services have got the event.
  virtual void ToSendAppsFlyerData() {}
  /// A mask of SDKID.
  virtual int GetSopportedSDK() const { return int(SDKID::OTS); }
  /// What that service gets; none for nothing.
  virtual Ref<TrackEvent> ConvertForSDK(SDKID) { return this; }

  static Ref<Object> FindModel(const std::type_info& type) {
    auto mvc = Framework::Instance()->mvc;
    return mvc ? mvc->Find(type) : nullptr;
  }
  template <class T>
  static Ref<T> FindModel() {
    auto mvc = Framework::Instance()->mvc;
    return mvc ? mvc->Find<T>() : nullptr;
  }

 protected:
  explicit TrackEvent(const char* name) : evtName(name) {}

  void SetupAccount();
  static int64_t GetServerTime();
  /// None while nobody is logged in.
  static Ref<AccountModel> accountModel();
};

/// An event that also says how far the player has come.
class TrackEventBase : public TrackEvent {
 public:
  int lv = 0;
  int64_t time = 0;  ///< of the server
  int onlineDays = 0;
  int64_t onlineDuration = 0, registerTime = 0;
  int vip = 0, monthCard = 0, isInvited = 0;

  // For scripts
  /// For scripts, which make an event first and fill it later.
  virtual void SetupWithNotifyArg(const Ref<NotifyArg>&) { SetupBase(); }

 protected:
  struct Unfilled {};
  explicit TrackEventBase(const char* name) : TrackEvent(name) { SetupBase(); }
  TrackEventBase(const char* name, Unfilled) : TrackEvent(name) {}

  void SetupBase();
};

struct HeroInfo : Object {
  int job = 0;  ///< the category
  int level = 0;
};

struct TrackEventConstants {
  static constexpr int ACTION_HELP = 0, ACTION_JOIN = 1, ACTION_CLAIM = 2;  // activities
  static constexpr int ACTION_UPGRADE_STAR = 0, ACTION_BREAKDOWN = 1, ACTION_STONE_COMPOUND = 2,
                       ACTION_EQUIPMENT_ENHANCE = 4;
  static constexpr int GET_SERVER_LIST = 1, UPDATE_RES_START = 2, UPDATE_RES_FINISH = 3, SHOW_LOGIN = 4;
};

// Older records, which only scripts make.

struct EventBase : Object {
  std::string EventName;
  int64_t time = 0;
  std::string accountId;
  int version = 0;
};

struct EventToturialNodeActive : EventBase {
  int node = 0, type = 0;
};

struct EventToturialStepActive : EventBase {
  int node = 0, step = 0, type = 0;
};

struct EventNames {
  static constexpr const char* EVENT_TOTURIAL_STEP = "tutorial_step_new";
  static constexpr const char* EVENT_TOTURIAL_NODE = "tutorial_node_new";
};

}  // namespace NSThirdSDK
