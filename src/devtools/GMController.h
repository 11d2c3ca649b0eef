#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class NewGMPanel;
}

namespace Kiv::Controllers {

/// Opens the GM console after a slow swipe across the screen, from left to right.
class GMController : public MVCController {
 public:
  /// Watches for the swipe in every scene.
  class InputListener : public Component {
   public:
    Action<> OnGmCall;
    bool gmIsShowing = false;  ///< meanwhile it does not watch

    static Ref<InputListener> Create();
    /// Only the ends count, and how many frames lie between them.
    static bool IsSwipe(const List<Vec2>& points, Vec2 screen);

   protected:
    void onCreate() override { node().keep(); }
    void onFrame() override;

   private:
    List<Vec2> trackPoints;
    bool isPressdown = false;
  };

  void ShowNewGMPanel();

  // For scripts
  void OnErrorParameter();

 protected:
  void OnRegister() override;
  void OnRemove() override;

 private:
  void OnPanelShown(NewGMPanel& panel);
  void ShowMessage(const std::string& text);
  void ClosePanel();
  Task<> watchAgainWhenClosed();

  Ref<InputListener> listener;
};

}  // namespace Kiv::Controllers
