/*
 * Plays one drama at a time for callers that send a DramaMessage. PlayDrama opens the view and
 * waits until close() has emptied `view`, which the view's OnSkip brings about. OnStopDrama raises
 * run_, by which a waiting PlayDrama learns that it was given up.
 */
#include "features/guide/drama/DramaController.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_CLASS(Kiv::Controllers::DramaMessage, (), (dramaId))

namespace Kiv::Controllers {

void DramaController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::PLAY_DRAMA, {this, &DramaController::OnPlayDrama})
      .AddNotify(GameNotifyIds::STOP_DRAMA, {this, &DramaController::OnStopDrama});
}

void DramaController::OnPlayDrama(NotifyArg& arg) {
  if (arg.Params.is<int>()) return;
  auto wish = arg.As<Ref<DramaMessage>>();
  start(PlayDrama(wish->dramaId, wish->onComplete), EndWith{this});
}

Task<> DramaController::PlayDrama(int id, Action<> callback) {
  if (isPlaying) throw Failure("剧情正在播放");
  isPlaying = true;
  int run = run_;
  auto request = viewManager->ShowView<CommDrama>();
  co_await request->Done();
  // Stopped while the window was opening: `view` was still empty then, so this window has to be
  // closed here.
  if (run != run_) {
    viewManager->CloseView(request->view);
    co_return;
  }
  view = request->view;
  if (view) {
    view->SetData(GameConfigMgr::Instance()->FindDrama(id));
    view->OnSkip = {this, &DramaController::close};
    view->Play();
  }
  co_await until([this, run] { return !view || run != run_; });
  // A stopped drama must not touch isPlaying, which may already belong to the next one.
  if (run != run_) co_return;
  // Cleared before the callback, so that it may start another drama at once.
  isPlaying = false;
  callback();
  notifier->SendNotify(GameNotifyIds::PLAY_DRAMA_COMPLETE, id);
}

void DramaController::OnStopDrama() {
  ++run_;
  isPlaying = false;
  close();
}

void DramaController::close() { viewManager->CloseView(std::exchange(view, nullptr)); }

}  // namespace Kiv::Controllers
