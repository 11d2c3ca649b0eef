#pragma once
#include "framework/messages/NotifyArg.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/mvc/MVCPopUpMask.h"

namespace Kiv::Utils {

/// The one view manager, a component of the UI frame, which stays when scenes change. Views do not: before a
/// switch and at a logout all of them are destroyed.
class MVCViewManager : public Component, public IMVCComponent, public IMVCViewManager {
 public:
  Ref<Node> sceneLayer, panelLayer, popupLayer, tutorLayer, blockLayer;  // set by the frame's layout

  using IMVCViewManager::Bind;
  using IMVCViewManager::CloseView;
  using IMVCViewManager::FindView;
  using IMVCViewManager::ShowView;

  void SetMvc(MVCContext&) override {}
  void Register() override;
  void Remove() override {}

  void LockScreen() override;
  void UnlockScreen() override;
  Ref<Node> GetLayer(UILayerName layer) const override;
  Ref<MVCViewBase> FindView(const std::function<bool(const MVCViewBase&)>& match) const override;
  Ref<ViewRequestBase> FindLoading(const std::type_info& type) const override;
  void TakeBack(const std::type_info& type) override;
  Ref<MVCViewBase> Bind(const ViewClass& type, const Ref<Node>& place) override;
  void Open(Ref<ViewRequestBase> request, ViewClass viewClass, bool show) override;
  void ShowAgain(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) override;
  void Close(Ref<ViewRequestBase> request, Ref<MVCViewBase> view) override;

 protected:
  void onCreate() override { node().keep(); }
  void onDestroy() override;

 private:
  /// A view with everything that was taken for it.
  struct MVCViewRef : Object {
    Ref<MVCViewBase> view;
    const ViewAttribute* declared = nullptr;
    Ref<MVCPopUpMask> popup;
    List<std::string> addresses;  // to release
    bool closing = false;

    ~MVCViewRef() override {
      guard(this, "release", [this] { release(); });
    }
    void release();
    bool isOf(const std::type_info& type) const;
  };

  struct Loading {
    const std::type_info* type;
    Ref<ViewRequestBase> request;
  };

  Task<> open(Ref<ViewRequestBase> request, ViewClass viewClass, bool show);
  Task<Ref<MVCViewRef>> create(Ref<ViewRequestBase> request, ViewClass viewClass, bool show);
  Task<> show(Ref<ViewRequestBase> request, Ref<MVCViewBase> view, Ref<MVCViewRef> record);
  Task<> close(Ref<ViewRequestBase> request, Ref<MVCViewRef> record);
  Ref<MVCPopUpMask> CreatePopupMask(const std::string& name, const Ref<Node>& layer);
  Ref<MVCViewRef> takeCached(const std::type_info& type);
  void ReturnView(const Ref<MVCViewRef>& record);
  void DestroyView(const Ref<MVCViewRef>& record);
  void OnSceneClear();
  void clearLatecomers();
  bool holds(const MVCViewBase& view) const override;
  bool isWanted(const Ref<ViewRequestBase>& request) const;
  Ref<MVCViewRef> recordOf(const Ref<MVCViewBase>& view, const List<Ref<MVCViewRef>>& records) const;

  List<Ref<MVCViewRef>> activeViews_;    // open views in the order of their opening
  List<Ref<MVCViewRef>> inactiveViews_;  // hidden views kept for the next show, one of a class
  std::vector<Loading> loading_;         // asked for and not made yet; what is struck off comes too late
  GateHold lock_;
};

}  // namespace Kiv::Utils
