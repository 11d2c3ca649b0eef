#include "framework/Framework.h"

#include "engine/app/device.h"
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

void FrameworkDemon::onStart() {
  OnStartComplete();
  NotifyCenter::Instance()->Send(NotifyIds::FRAMEWORK_STARTUP);
}

void FrameworkDemon::onPause() { NotifyCenter::Instance()->Send(NotifyIds::APP_PAUSE); }
void FrameworkDemon::onResume() { NotifyCenter::Instance()->Send(NotifyIds::APP_RESUME); }
void FrameworkDemon::onDestroy() { NotifyCenter::Instance()->DropWaiting(); }

void Framework::Startup(Action<> complete, bool) {
  if (IsStarted()) return;
  auto messages = NotifyCenter::Instance();
  for (auto id : Kiv::Notify::GameNotifyIds::AsksForAnotherLook) messages->MergePosts(id);
  stage(Stage::Drain).add({messages, &NotifyCenter::NativeNotifyProc});
  mvc = make<Mvc::MVCContext>();
  TimerManager::Instance();
  auto place = Node::create("FrameworkDemon");
  place->keep();
  demon_ = place->add<FrameworkDemon>();
  demon_->OnStartComplete = std::move(complete);
  demon_->OnUpdateHandler = {this, &Framework::Update};
}

void Framework::Update(float) {
  constexpr int escape = 27;
  if (input().backPressed()) NotifyCenter::Instance()->Send(NotifyIds::APP_KEY_DOWN, make<NotifyArg>(escape));
}

TaskHandle Framework::StartTask(Task<> task) {
  needStart();
  return demon_->StartNestedTask(std::move(task));
}

void Framework::StopTask(TaskHandle task) {
  needStart();
  task.stop();
}

void Framework::needStart() const {
  if (!IsStarted()) throw Failure("框架未初始化完成");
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

void AppEventComponent::onCreate() {
  engine::device().focusChanged.add(
      {this, [](bool on) { logInfo(std::string("[AppEvent] Application Focus ") + (on ? "On" : "Off")); }});
}
void AppEventComponent::onPause() { tellControllers("Pause", &IAppEvent::OnAppGoBackGround); }
void AppEventComponent::onResume() { tellControllers("Resume", &IAppEvent::OnAppGoForeground); }
void AppEventComponent::onQuit() { tellControllers("Quit", &IAppEvent::OnAppQuit); }

}  // namespace LumoSDK::Core

ENGINE_CLASS(LumoSDK::Core::FrameworkDemon, (), ())
ENGINE_CLASS(LumoSDK::Core::AppEventComponent, (), ())
