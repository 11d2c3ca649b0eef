/*
 * Plays the show of a draw on top of the running game and tells listeners when it is over.
 * onCreate remembers the current scene and registers this one; registering hides the home layers
 * and starts InitEffect, which picks the show by the controller's animation type. The end goes out
 * as a notification that carries the stage. OnRemove brings the layers back and, unless another
 * scene has taken over, restores the former one.
 */
#include "features/wishing/SceneWishing.h"

#include "engine/core/class_tables.h"
#include "features/shop/shared/ShopSounds.h"
#include "features/wishing/WishingLotteryController.h"
#include "framework/Framework.h"

ENGINE_CLASS(Kiv::UI::SceneWishing, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::UI {

using namespace GameNotifyIds;

namespace {

struct Show {
  WishingShow type;
  const char *animation, *sound;
  // Sent when the timeline stops, or at once if the animation can't be played.
  NotifyId end;
};

// clang-format off
constexpr Show shows[] = {
    {WishingShow::Star,       "SceneData/_common/LanceAnimation_1",          "Audio/Kiv_SE124", SHOW_WISHING_RESULT_PANEL},
    {WishingShow::BlueCard,   "SceneData/_common/BlueTicketAnimation_1",     "Audio/Kiv_SE126", SHOW_WISHING_RESULT_PANEL},
    {WishingShow::PurpleCard, "SceneData/_common/PurpleTicketAnimation_1",   "Audio/Kiv_SE126", SHOW_WISHING_RESULT_PANEL},
    {WishingShow::Voucher,    "SceneData/_common/ExchangeTicketAnimation_1", "Audio/Kiv_SE125", SHOW_WISHING_EXCHANGE_RESULT_PANEL}};
// clang-format on

}  // namespace

void SceneWishing::onCreate() {
  auto context = Framework::Instance()->mvc;
  // Read before this scene registers, so that OnRemove knows which one to return to.
  prevScene = context->scene();
  SetMvc(*context);
  OnRegister();
}

void SceneWishing::OnRegister() {
  MVCScene::OnRegister();
  showHomeScreens(false);
  start(InitEffect(), EndWith{this});
}

void SceneWishing::OnRemove() {
  MVCScene::OnRemove();
  if (!mvc) return;
  showHomeScreens(true);
  // If a third scene has become current meanwhile, it is left in place.
  if (!mvc->scene() || mvc->scene().object() == this) mvc->SetScene(prevScene);
}

void SceneWishing::showHomeScreens(bool show) {
  auto views = mvc->Find<IMVCViewManager>();
  if (!views) return;  // the program ends
  for (UILayerName name : {UILayerName::SceneLayer, UILayerName::PanelLayer})
    if (auto layer = views->GetLayer(name)) layer->setActive(show);
}

Ref<Object> SceneWishing::FindDependency(const std::string& address) const {
  // Addresses are looked up in the scene below, as this one brings no dependencies of its own;
  // without a former scene the result is null.
  return prevScene ? prevScene->FindDependency(address) : nullptr;
}

/// Without a show to play, its end is told at once.
Task<> SceneWishing::InitEffect() {
  co_await frameEnd();  // the rest of the scene stands by then
  auto type = mvc->Find<WishingLotteryController>()->CurrentPlayAnimationType;
  const Show* show = std::ranges::find(shows, type, &Show::type);
  if (show == std::end(shows)) co_return notifier->SendNotify(SHOW_WISHING_RESULT_PANEL, Stage());

  auto animation = co_await catalogue().load<Template>(show->animation);
  // Null if the template didn't load or has no player. The end then still comes from the show's
  // row, so a voucher leads to the exchange result and not to the ordinary one.
  auto timeline = animation ? animation->instantiate(&node())->component<TimelinePlayer>() : nullptr;
  Action<> tellEnd{this, [this, show] { notifier->SendNotify(show->end, Stage()); }};
  if (!timeline) co_return tellEnd();
  ShopSounds::Play(show->sound, SoundType::BGM);
  // Subscribed before the skip panel is announced with the timeline, so that stopping it from
  // there leads to the same end as playing it out.
  timeline->stopped.add({this, [tellEnd] { tellEnd(); }});
  notifier->SendNotify(SHOW_WISHING_SKIP_PANEL, timeline);
}

}  // namespace Kiv::UI
