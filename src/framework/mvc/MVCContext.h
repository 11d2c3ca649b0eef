#pragma once
#include "framework/mvc/MVCRunner.h"

#include <typeindex>

namespace LumoSDK::Mvc {

class MVCContext;

/// What the application context holds: models, services, controllers, view managers and views.
class IMVCComponent {
 public:
  virtual ~IMVCComponent() = default;
  virtual void SetMvc(MVCContext& mvc) = 0;
  virtual void Register() = 0;  ///< called once, when the component has become live
  virtual void Remove() = 0;
};

/// Marks a component as a controller, a model, a service or a view. Of views there may be several of one
/// class.
class IMVCController {
 public:
  virtual ~IMVCController() = default;
};
class IMVCModel {
 public:
  virtual ~IMVCModel() = default;
};
class IMVCService {
 public:
  virtual ~IMVCService() = default;
};
class IMVCView {
 public:
  virtual ~IMVCView() = default;
};

/// The scene that the player is in.
class IMVCScene {
 public:
  virtual ~IMVCScene() = default;
  virtual const engine::ClassInfo& SceneType() const = 0;
  /// An asset that was loaded with the scene, or none.
  virtual engine::Ref<engine::Object> FindDependency(const std::string& address) const = 0;
};

/// Holds every component of the program. A component becomes live at the end of the frame in which it was
/// registered: only then it is found, and then it is told.
class MVCContext : public engine::Object {
 public:
  using Component = engine::Ref<IMVCComponent>;

  engine::Ref<MVCRunner> runner = engine::make<MVCRunner>();

  MVCContext();

  template <class T>
  MVCContext& Register() {
    return refuses(typeid(T)) ? *this : add(engine::make<T>());
  }
  MVCContext& Register(const engine::ClassInfo& type);
  MVCContext& Register(Component component);

  template <class T>
  MVCContext& UnRegister() {
    return UnRegister(typeid(T));
  }
  MVCContext& UnRegister(const std::type_info& type);
  MVCContext& UnRegister(const Component& component) { return component ? Remove(component) : *this; }
  void UnRegisterAll(const std::function<bool(IMVCComponent&)>& match);
  /// A live component is told; one that is still pending is dropped in silence.
  MVCContext& Remove(const Component& component);

  /// The first live component that is a T, or none.
  template <class T>
  engine::Ref<T> Find() const {
    for (const Component& component : components_)
      if (T* found = dynamic_cast<T*>(component.get())) return found;
    return {};
  }
  /// The first live component of exactly this class.
  engine::Ref<engine::Object> Find(const std::type_info& type) const;
  engine::List<Component> FindAll(const std::function<bool(IMVCComponent&)>& match) const;

  void SetScene(engine::Ref<IMVCScene> scene) { scene_ = scene; }
  engine::Ref<IMVCScene> scene() const { return scene_; }
  /// The class of the current scene, or null.
  const engine::ClassInfo* SceneType() const;

 private:
  bool refuses(const std::type_info& type) const;
  MVCContext& add(Component component);
  void ApplyChanges();
  void removeGone();

  std::vector<Component> components_;     // live, in the order in which they became live
  std::vector<Component> addComponents_;  // pending, in the order of their registration
  engine::Weak<IMVCScene> scene_;
};

}  // namespace LumoSDK::Mvc
