#pragma once
#include "features/shop/ShopBindings.h"

namespace Kiv::UI {

/// The frame of an older shop, for scripts: three tabs without pages. It begins with the tab that it is
/// given.
class MallPanel : public Shows<int, UI::View::UIMallPanel> {
 public:
  static constexpr float IconScaleZize = 0.7f, UpYPos = 245, IconDownYPos = 225, DownYPos = 215;

  Action<> OnClosePanel;
  Action<int> OnSelectTabPanel;
  int crtIndex = 0;

  void OnInitialize() override;
  void Refresh() override { SetTabToggleActive(crtIndex); }
  void InitUI();
  void RefreshGemAndIcon(int gem, int coin);
  void SetTabToggleActive(int index);
  void OnToggleActive(const Ref<UIToggle>& toggle, int index);
  void SetIconUI(int index);
  void ClosePanel();

 private:
  Ref<ToggleMgr> tabToggle;
  List<Ref<Image>> TitleIcons;
};

}  // namespace Kiv::UI
