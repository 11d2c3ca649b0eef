#pragma once
#include "core/AccountModel.h"
#include "framework/assets/ImageLoader.h"
#include "framework/LumoTimer.h"
#include "framework/mvc/MVCComponents.h"
#include "ui/dialogs/ScreenLockerController.h"
#include "ui/widgets/ProgressBar.h"

namespace UI::View {

struct UICommLoading : GameView {
  Child<Image> ImgDefaultBg{this, "ImgDefaultBg"};
  Child<Image> ImgFirstBg{this, "ImgFirstBg"};
  Child<Image> ImageLogo{this, "ImageLogo"};
  Child<Node> Progress{this, "Progress"};
  Child<Kiv::Cmps::ProgressBar> Bar{this, "Progress"};
  Child<engine::Text> Text{this, "Progress/Text"};
  Child<engine::Text> Tips{this, "Tips"};
  Child<engine::Text> FirstBattleLoadingText{this, "FirstBattleLoadingText"};
  Child<engine::Text> FirstBattleLoadingProgressText{this, "FirstBattleLoadingProgressText"};
};

}  // namespace UI::View

namespace Kiv::UI {

/// Covers the screen during a scene switch: a picture, a tip and how far it is. Before a new player's first
/// battle (its data is true) it tells the beginning of the story instead.
class CommLoading : public UI::View::UICommLoading, public ITellsToWait {
 public:
  static constexpr const char* FIRST_BG = "DramaImg/100";

  void OnInitialize() override { Progress->setActive(false); }
  void RefreshView() override;
  void OnDeactivate() override;
  void ShowProgress(float share);

 private:
  bool isFirstBattle() const { return Data().to<bool>().orElse(false); }
  void showTip();
  void onTick();

  Ref<LumoTimer> timer_;
};

}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Shows the loading screen for as long as a switch takes. Battles hide it themselves.
class CommLoadingController : public MVCController, public IStaysAtLogout {
 public:
  /// Of the running switch, from 0 to 1.
  float PercentComplete() const;

 protected:
  void OnRegister() override;

 private:
  void keepLastScreen();
  void keepStory();
  void OnPreSwitch(NotifyArg& arg);
  void OnPostSwitch();
  void hide();
  void cover(bool isFirstBattle);
  void uncover();
  void fadeLastScreen();

  // At hand, so that both are there when a switch begins
  Ref<Template> layout_;  // of the view
  Ref<Sprite> story_;     // before a new player's first battle
  Ref<Node> cover_;
  Ref<Texture> lastScreen_;  // from the wish for another scene until the switch begins
};

}  // namespace Kiv::Controllers
