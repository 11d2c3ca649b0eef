#include "ui/dialogs/InTurn.h"

#include "engine/input.h"
#include "engine/ui.h"
#include "framework/Framework.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/scenes/SceneAttribute.h"

namespace Kiv::UI {

namespace {

using enum LumoSDK::Mvc::UILayerName;

/// Whether a window covers the middle of the screen. Guides are none: they may point at what is to come.
bool isAtWindow() {
  auto mvc = Framework::Instance()->mvc;
  auto views = mvc->Find<IMVCViewManager>();
  List<Ref<Node>> layers{views->GetLayer(PopupLayer), views->GetLayer(BlockLayer)};
  bool isHome = mvc->SceneType() == &SceneOf(SceneRole::Home);
  if (isHome) layers.add(views->GetLayer(PanelLayer));  // elsewhere the scene itself is a panel
  Vec2 middle = Canvas::toScreen(layers[0]->position(), Rect::of(*layers[0]));
  return std::ranges::any_of(hitsAt(middle), [&](const Hit& hit) {
    return layers.any([&](const Ref<Node>& layer) { return hit.node->isBelow(*layer); });
  });
}

Task<> openInTurn(Action<> open) {
  static Weak<Object> last;  // until what it has opened shows
  co_await until([] { return !last && !gate().closed() && !isAtWindow(); });  // closed: one may be opening
  auto turn = make<Object>();
  last = turn;
  open();
  co_await seconds(0.5f);
}

}  // namespace

void InTurn(Action<> open) {
  Ref<Object> owner(open.owner());
  start(openInTurn(std::move(open)), EndWith{owner});
}

}  // namespace Kiv::UI
