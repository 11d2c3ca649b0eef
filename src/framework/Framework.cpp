#include "framework/Framework.h"

#include "engine/core/class_tables.h"
#include "engine/input.h"
#include "framework/IAppEvent.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/NotifyIds.h"
#include "framework/TimerManager.h"

namespace LumoSDK::Core {

using Kiv::Controllers::IAppEvent;
using Notification::NotifyArg;
using Notification::NotifyCenter;
namespace NotifyIds = Notification::NotifyIds;

/// Tells the messages of the application itself.
class FrameworkDemon : public Component {
 public:
  Action<> OnStartComplete;

 protected:
  void onStart() override {
    OnStartComplete();
    NotifyCenter::Instance()->Send(NotifyIds::FRAMEWORK_STARTUP);
  }
  void onFrame() override {
    constexpr int escape = 27;
    if (input().backPressed())
      NotifyCenter::Instance()->Send(NotifyIds::APP_KEY_DOWN, make<NotifyArg>(escape));
  }
  void onPause() override { NotifyCenter::Instance()->Send(NotifyIds::APP_PAUSE); }
  void onResume() override { NotifyCenter::Instance()->Send(NotifyIds::APP_RESUME); }
  void onDestroy() override { NotifyCenter::Instance()->DropWaiting(); }
};

void Framework::Startup(Action<> complete) {
  if (IsStarted()) return;
  auto messages = NotifyCenter::Instance();
  for (auto id : Kiv::Notify::GameNotifyIds::AsksForAnotherLook) messages->MergePosts(id);
  stage(Stage::Drain).add({messages, &NotifyCenter::NativeNotifyProc});
  mvc = make<Mvc::MVCContext>();
  TimerManager::Instance();
  demon_ = Node::create("FrameworkDemon");
  demon_->keep();
  demon_->add<FrameworkDemon>()->OnStartComplete = std::move(complete);
}

namespace {

void tellControllers(const char* what, void (IAppEvent::*event)()) {
  logInfo(std::string("[AppEvent] Application ") + what);
  auto mvc = Framework::Instance()->mvc;
  if (!mvc) return;
  for (const auto& component :
       mvc->FindAll([](auto& one) { return dynamic_cast<IAppEvent*>(&one) != nullptr; }))
    guard(component.object(), what, [&] { (dynamic_cast<IAppEvent&>(*component).*event)(); });
}

}  // namespace

void AppEventComponent::onPause() { tellControllers("Pause", &IAppEvent::OnAppGoBackGround); }
void AppEventComponent::onResume() { tellControllers("Resume", &IAppEvent::OnAppGoForeground); }
void AppEventComponent::onQuit() { tellControllers("Quit", &IAppEvent::OnAppQuit); }

}  // namespace LumoSDK::Core

ENGINE_CLASS(LumoSDK::Core::FrameworkDemon, (), ())
ENGINE_CLASS(LumoSDK::Core::AppEventComponent, (), ())
