#include "engine/media/video.h"
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include "engine/assets/catalogue.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/data/codec.h"
#include "engine/data/own_files.h"
#include "engine/loop.h"
#include "engine/net/http.h"
#include "engine/net/url.h"
#include "engine/scene/node.h"

ENGINE_CLASS(engine::VideoClip, (engine::Asset), (path))
ENGINE_CLASS(engine::VideoPlayer, (engine::Component), (source, loop, volume))

namespace engine {
namespace {

constexpr size_t picturesAhead = 4;

/// What a worker finds out about a file before it is shown.
struct OpenedVideo {
  std::shared_ptr<VideoReader> reader;
  Sound sound;
};

const bool videosAreAssets = [] {
  addAssetKind<VideoClip>(
      "video", [](const AssetFile& file) { return file.path; },
      [](std::string path, const CatalogueEntry&) {
        auto clip = make<VideoClip>();
        clip->path = std::move(path);
        return clip;
      });
  return true;
}();

bool isWebAddress(const std::string& source) { return source.find("://") != source.npos; }

std::string nameOf(const std::string& source) {
  auto url = Url::parse(source);
  return url ? url->withoutQuery() : source;
}

}  // namespace

/// Where the pictures come from. This one is black for a second.
class VideoPlayer::Stream {
 public:
  double seconds = 1;
  double rate = 25;

  virtual ~Stream() = default;
  /// The newest picture that is due, if there is a new one.
  virtual bool take(double time, VideoPicture& picture) { return false; }
  virtual bool over() { return true; }
  virtual void restart() {}
};

/// Reads a file on a thread of its own, a few pictures ahead of the one that is shown.
class VideoPlayer::FileStream : public Stream {
 public:
  explicit FileStream(std::shared_ptr<VideoReader> reader) : reader_(std::move(reader)) {
    seconds = reader_->seconds();
    rate = reader_->pictureRate();
    thread_ = std::jthread([this](std::stop_token token) { read(token); });
  }

  bool take(double time, VideoPicture& picture) override {
    std::lock_guard guard(lock_);
    bool found = false;
    while (!ready_.empty() && (ready_.front().time <= time || atStart_)) {
      picture = std::move(ready_.front());
      ready_.pop_front();
      found = true;
      atStart_ = false;
    }
    if (found) changed_.notify_all();
    return found;
  }
  bool over() override {
    std::lock_guard guard(lock_);
    return atEnd_ && ready_.empty();
  }
  void restart() override {
    std::lock_guard guard(lock_);
    ready_.clear();
    restart_ = atStart_ = true;
    atEnd_ = false;
    changed_.notify_all();
  }

 private:
  void read(std::stop_token token) {
    std::unique_lock guard(lock_);
    while (true) {
      changed_.wait(guard, token, [this] { return restart_ || (!atEnd_ && ready_.size() < picturesAhead); });
      if (token.stop_requested()) return;
      bool again = std::exchange(restart_, false);
      guard.unlock();
      if (again) reader_->rewind();
      VideoPicture picture;
      bool got = reader_->next(picture);
      guard.lock();
      if (restart_) continue;
      if (got)
        ready_.push_back(std::move(picture));
      else
        atEnd_ = true;
    }
  }

  std::shared_ptr<VideoReader> reader_;
  std::mutex lock_;
  std::condition_variable_any changed_;
  std::deque<VideoPicture> ready_;
  bool atStart_ = true;  // the first picture is due at once, whatever its time
  bool atEnd_ = false;
  bool restart_ = false;
  std::jthread thread_;  // last: it ends before what it uses
};

void VideoPlayer::prepare() {
  stop();
  if (blank)
    show(std::make_shared<Stream>(), 16, 16, {});
  else
    start(open(++request_), EndWith{this});
}

void VideoPlayer::show(std::shared_ptr<Stream> stream, int width, int height, Sound sound) {
  stream_ = std::move(stream);
  texture_ = make<Texture>(width, height);
  sound_ = node().add<SoundSource>();
  if (sound.seconds > 0) sound_->clip = make<SoundClip>(std::move(sound));
  prepared();
}

Task<> VideoPlayer::open(int request) {
  std::string path, error, download;
  if (isWebAddress(source)) {
    download = "videos/" + sha256(source);
    if (!saved().hasFile(download)) {
      makeRoom(saved(), download);
      auto answer =
          co_await send({.url = source, .sizeLimit = 512 << 20, .targetFile = saved().path(download)});
      if (!answer->good())
        error = answer->error.empty() ? "status " + std::to_string(answer->status) : answer->error;
    }
    path = saved().path(download);
  } else {
    auto loading = catalogue().load<VideoClip>(source);
    if (auto clip = co_await loading)
      path = clip->path;
    else
      error = loading.error();
  }
  if (request != request_) co_return;

  Opt<OpenedVideo> opened;
  if (error.empty()) {
    auto opening = background([path] {
      return OpenedVideo{std::make_shared<VideoReader>(path), readSoundOfVideo(path)};
    });
    opened = co_await opening;
    error = opening.error();
    if (!opened && !download.empty()) saved().remove(download);  // the next time it may arrive whole
  }
  if (request != request_) co_return;
  if (!opened) {
    logWarning("cannot show the video " + nameOf(source) + ": " + error);
    failed(error);
    co_return;
  }
  int width = opened->reader->width(), height = opened->reader->height();
  show(std::make_shared<FileStream>(opened->reader), width, height, std::move(opened->sound));
}

void VideoPlayer::play() {
  if (!stream_ || playing_) return;
  playing_ = true;
  sound_->volume = volume;
  sound_->play(float(time_));  // a source that was hidden cannot resume
}

void VideoPlayer::pause() {
  playing_ = false;
  if (sound_) sound_->pause();
}

void VideoPlayer::rewind() {
  playing_ = false;
  time_ = 0;
  if (!stream_) return;
  stream_->restart();
  sound_->stop();
}

void VideoPlayer::stop() {
  ++request_;
  playing_ = false;
  time_ = 0;
  stream_ = nullptr;
  if (sound_) destroy(std::exchange(sound_, nullptr));
}

float VideoPlayer::length() const { return stream_ ? float(stream_->seconds) : 0; }
int VideoPlayer::frame() const { return stream_ ? int(time_ * stream_->rate) : 0; }

void VideoPlayer::onFrame() {
  if (!stream_) return;
  if (playing_) {
    bool heard = sound_->playing();
    time_ = heard ? std::max(time_, double(sound_->position())) : time_ + clock().realDelta;
  }
  VideoPicture picture;  // also at rest: after a rewind the first one comes a little later
  if (stream_->take(time_, picture)) {
    Bitmap bitmap(texture_->width(), texture_->height());
    bitmap.pixels = std::move(picture.pixels);
    texture_->write(bitmap);
  }
  if (playing_ && stream_->over() && time_ >= stream_->seconds - 0.1) finish();
}

void VideoPlayer::finish() {
  rewind();
  if (loop) play();
  ended();
}

}  // namespace engine
