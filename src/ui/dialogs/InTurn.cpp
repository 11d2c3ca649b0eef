#include "ui/dialogs/InTurn.h"

#include "engine/input.h"
#include "engine/ui.h"
#include "framework/Framework.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/scenes/SceneAttribute.h"

namespace Kiv::UI {

namespace {

using enum LumoSDK::Mvc::UILayerName;

/// Lives as long as somebody waits with news, and until they show.
struct WaitingNews {
  static inline int count = 0;
  int news;
  explicit WaitingNews(Turn turn) : news(turn == Turn::News) { count += news; }
  ~WaitingNews() { count -= news; }
};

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

bool isKeptBack(Turn turn, const std::string& view) {
  if (turn == Turn::Greeting && WaitingNews::count > 0) return true;
  auto keepsBack = [&](IMVCComponent& each) {
    auto keeper = dynamic_cast<IKeepsTurns*>(&each);
    return keeper && keeper->KeepsBack(turn, view);
  };
  return !Framework::Instance()->mvc->FindAll(keepsBack).empty();
}

Task<> openInTurn(Action<> open, Turn turn, std::string view) {
  static Weak<Object> last;  // until what it has opened shows
  WaitingNews waiting(turn);
  auto isFree = [&] {  // a closed gate: one may be opening
    return !last && !gate().closed() && !isKeptBack(turn, view) && !isAtWindow();
  };
  do {
    co_await until(isFree);
    co_await nextFrame();  // a window that was asked for just now closes the gate
    co_await nextFrame();
  } while (!isFree());
  auto opened = make<Object>();
  last = opened;
  open();
  co_await seconds(0.5f);
}

}  // namespace

TaskHandle InTurn(Action<> open, Turn turn, const std::string& view) {
  Ref<Object> owner(open.owner());
  return start(openInTurn(std::move(open), turn, view), EndWith{owner});
}

}  // namespace Kiv::UI
