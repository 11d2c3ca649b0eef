#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>

namespace LumoSDK::Mvc {

/// The layers of the UI frame, back to front.
enum class UILayerName { SceneLayer, PanelLayer, PopupLayer, TutorLayer, BlockLayer };

/// What a view class declares about itself: its layout, where it is shown, and how it comes and goes.
struct ViewAttribute {
  std::string_view Id;  ///< name under which the time it stayed open is reported
  UILayerName Layer = UILayerName::PanelLayer;
  bool IsPop = false;           ///< shown inside a mask that covers what lies behind
  bool IsPopTween = false;      ///< grows when shown
  bool IsPopDownTween = false;  ///< shrinks when closed
  std::string_view Bundle;
  std::string_view LayoutName;
  std::span<const std::string_view> Depend;  ///< further addresses, loaded before the view is initialised
  bool ResetRect = true;
  float MaskAlpha = 0.78125f;
  std::array<float, 4> MaskColor{0, 0, 0, 1};  ///< only red, green and blue count
  bool MaskClose = false;                      ///< a click on the mask closes the view
  bool IsCache = false;                        ///< a closed view is kept, hidden, and shown again
  bool logTime = false;

  std::string address() const { return std::string(Bundle) + "/" + std::string(LayoutName); }
};

/// The declaration of a view class by its full name ("Kiv.UI.ArenaPanel"), or none.
const ViewAttribute* findViewDeclaration(std::string_view className);

/// The nearest declaration: of the class itself, else of one of its bases.
const ViewAttribute* findViewDeclaration(const std::type_info& viewClass);

/// For views outside the game's own table, such as those of tests. Texts and lists must outlive the run.
void declareView(std::string_view className, const ViewAttribute& attribute);

}  // namespace LumoSDK::Mvc
