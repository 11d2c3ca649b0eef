/*
 * Finds the control that a guide row names and tells which kind of component takes its taps. Find
 * starts at the scene's canvas, FindAlsoInPopups at the pop-ups if the path names them; both then
 * go down by child numbers. A step that leads nowhere gives null.
 */
#include "features/guide/GuideTargets.h"

#include "framework/mvc/IMVCViewManager.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::UI {
namespace {

constexpr std::string_view popups = "PopupCanvas";

Ref<Node> descend(Ref<Node> node, const List<int>& children) {
  for (int number : children) {
    // Rows count children from 1, the nodes from 0.
    if (!node || !node->children().hasIndex(number - 1)) return {};
    node = node->child(number - 1);
  }
  return node;
}

bool has(const Node& control, ClickType type) {
  switch (type) {
    case ClickType::Selectable:
      // Selectable is what remains when taps are heard by neither a button nor a toggle.
      return control.component<Clicks>() && !has(control, ClickType::Button) &&
             !has(control, ClickType::Toggle);
    case ClickType::Button:
      return bool(control.component<Button>());
    case ClickType::TouchPointer:
      return bool(control.component<TouchPointer>());
    case ClickType::Toggle:
      return bool(control.component<UIToggle>());
    default:
      return false;
  }
}

}  // namespace

Ref<Node> GuideTarget::Find(const MVCContext& mvc) const {
  auto scene = mvc.scene().to<MVCScene>();
  return scene ? descend(scene->SceneCanvas->node().child(path), children) : nullptr;
}

Ref<Node> GuideTarget::FindAlsoInPopups(const MVCContext& mvc) const {
  if (path.find(popups) == path.npos) return Find(mvc);
  Ref<Node> root = findNode(popups);
  if (!root) root = mvc.Find<IMVCViewManager>()->GetLayer(UILayerName::PopupLayer);
  size_t slash = path.find('/');
  // "PopupCanvas/Shop/Buy" is looked up as "Shop/Buy" below the pop-ups.
  return descend(root->child(slash == path.npos ? path : path.substr(slash + 1)), children);
}

ClickType FindClickType(const Node& control, std::initializer_list<ClickType> order) {
  for (ClickType type : order)
    if (has(control, type)) return type;
  return ClickType::None;
}

void ClickHook::End() noexcept {
  // Each link is emptied as it is cut, so ending twice, as before the destructor, does no harm.
  for (Link& link : links_) std::exchange(link, {}).cut();
}

}  // namespace Kiv::UI
