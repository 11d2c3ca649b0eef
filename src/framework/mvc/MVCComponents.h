#pragma once
#include "framework/messages/ConfirmMessage.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/mvc/MVCContext.h"
#include "framework/mvc/MVCNotifier.h"

namespace LumoSDK::Mvc {

using Kiv::Game::Enum::ShowDialogType;

/// What models, services and controllers share: their context and their way to the messages.
class MVCComponentBase : public engine::Object, public IMVCComponent {
 public:
  engine::Weak<MVCContext> mvc;
  engine::Ref<MVCNotifier> notifier = engine::make<MVCNotifier>();

  void SetMvc(MVCContext& context) override { mvc = &context; }

  /// Runs a task that goes on when this component is removed meanwhile.
  template <class Run>
  engine::TaskHandle StartTask(Run task) {
    return engine::start(std::move(task), engine::Keep{this});
  }

  // For scripts
  void StopTask(engine::TaskHandle task) { task.stop(); }

 protected:
  /// Runs the removal hook and drops all handlers, whatever the hook throws.
  template <class Hook>
  void removeWith(Hook&& hook) {
    guard(this, "OnRemove", hook);
    notifier->RemoveAll();
  }
};

/// Holds state and talks to the server.
class MVCModel : public MVCComponentBase, public IMVCModel {
 public:
  void Register() override { OnRegistered(); }
  void Remove() override {
    removeWith([this] { OnRemoved(); });
  }

 protected:
  virtual void OnRegistered() {}
  virtual void OnRemoved() {}
};

/// Does something for others without state of the server.
class MVCService : public MVCComponentBase, public IMVCService {
 public:
  void Register() override { OnRegister(); }
  void Remove() override {
    removeWith([this] { OnRemove(); });
  }

 protected:
  virtual void OnRegister() {}
  virtual void OnRemove() {}
};

/// Hears messages, opens views and wires their callbacks.
class MVCController : public MVCComponentBase, public IMVCController {
 public:
  engine::Ref<IMVCViewManager> viewManager;
  engine::Value SceneParams;  ///< what a scene hands to its controllers

  void SetMvc(MVCContext& context) override;
  void Register() override { OnRegister(); }
  void Remove() override {
    removeWith([this] { OnRemove(); });
  }

  template <class Scene>
  void ChangeScene(engine::Value data = {}, engine::List<std::string> depends = {}, bool immediate = false) {
    ChangeScene(engine::classOf<Scene>(), std::move(data), std::move(depends), immediate);
  }
  void ChangeScene(const engine::ClassInfo& scene, engine::Value data = {},
                   engine::List<std::string> depends = {}, bool immediate = false);
  /// The same; `transition` changes nothing.
  void ChangeScene(const engine::ClassInfo& scene, engine::Value data, bool transition, bool immediate) {
    ChangeScene(scene, std::move(data), engine::List<std::string>(), immediate);
  }

  /// Always leads home, where equipment is no longer new.
  virtual void BackToPrevScene();

  /// A short message that goes by itself.
  void ShowPopupMsg(const std::string& message);
  void OnPopUpClose(MVCViewBase& view) { viewManager->CloseView(view); }

  // For scripts
  /// The dialog closes before the player's choice runs. Without labels its buttons have their usual ones.
  void ShowCommonConfirmDialog(
      ShowDialogType type, const std::string& message, Value data = {}, Action<> onYes = {},
      Action<> onCancel = {}, const std::string& yes = {}, const std::string& cancel = {},
      const std::string& tips = {});

 protected:
  virtual void OnRegister() {}
  virtual void OnRemove() {}
};

}  // namespace LumoSDK::Mvc
