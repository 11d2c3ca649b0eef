/*
 * Plays a video through a player it adds to its own node and puts the picture on the raw image
 * there. Init and onStart may come in either order: prepare does nothing without a player, and
 * onStart prepares again through OnShown. Likewise Play only notes the wish until PrepareComplete
 * carries it out.
 */
#include "assets/VideoPlayerCom.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::VideoPlayerCom, (engine::Component), ())

namespace Kiv::UI {

void VideoPlayerCom::Init(const std::string& url, Action<> loadComplete, Action<> playComplete) {
  loadComplete_ = std::move(loadComplete);
  playComplete_ = std::move(playComplete);
  url_ = url;
  isInit_ = true;
  isPlay_ = false;
  prepare();
}

void VideoPlayerCom::onStart() {
  showVideo_ = node().component<RawImage>();
  player_ = node().add<VideoPlayer>();
  player_->ended.add({this, &VideoPlayerCom::ReachEnd});
  player_->prepared.add({this, &VideoPlayerCom::PrepareComplete});
  OnShown();
}

void VideoPlayerCom::OnShown() {
  isPrepared_ = false;
  if (isInit_) prepare();
}

void VideoPlayerCom::prepare() {
  isPrepared_ = false;
  if (!player_) return;
  player_->source = url_;
  player_->prepare();
}

void VideoPlayerCom::PrepareComplete() {
  isPrepared_ = true;
  if (isPlay_ && !player_->playing()) Play();
}

void VideoPlayerCom::Play() {
  isPlay_ = true;
  if (!isPrepared_) return;
  loadComplete_();
  player_->play();
}

void VideoPlayerCom::Stop() {
  if (isPlay_ && player_ && player_->playing()) ReachEnd();
}

void VideoPlayerCom::ReachEnd() {
  player_->rewind();
  // Cleared before the callback, so that a Play called from inside it is not undone.
  isPlay_ = false;
  playComplete_();
}

void VideoPlayerCom::onFrame() {
  // Waits for playback to begin, then sets the texture once.
  if (!isInit_ || !player_->playing()) return;
  showVideo_->setPicture(player_->texture());
  isInit_ = false;
}

}  // namespace Kiv::UI
