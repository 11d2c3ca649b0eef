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
  /// Four times the usual speed. A battle has speeds of its own and ends with the usual one, so each new
  /// scene is told again.
  bool IsFast() const { return engine::clock().timeScale == 4; }
  void IsFast(bool on);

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

  void OnSceneChanged();

  Ref<InputListener> listener;
  bool isFast_ = false;  // also after a change of the scene, which ends it
};

}  // namespace Kiv::Controllers
