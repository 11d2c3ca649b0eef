#pragma once
#include "engine/loop/operation.h"
#include "engine/media/sound.h"
#include "engine/render/texture.h"

namespace engine {

/// A video file of the catalogue. It stays a file: pictures are read while it plays.
class VideoClip : public Asset {
 public:
  std::string path;
};

/// Shows a video in a texture; pictures and sound keep the sound's time. It never starts by itself.
class VideoPlayer : public Component {
 public:
  /// A web address, or that of a clip in the catalogue.
  std::string source;
  bool loop = false;
  float volume = 1;

  Signal<> prepared;
  Signal<> ended;
  Signal<const std::string&> failed;

  /// Fetches and opens the video. A newer call replaces an older one.
  void prepare();
  void play();
  void pause();
  /// Waits at its beginning.
  void rewind();
  /// Lets the video go.
  void stop();
  bool isPrepared() const { return bool(stream_); }
  bool playing() const { return playing_; }
  float length() const;
  /// The number of the shown picture.
  int frame() const;
  Ref<Texture> texture() const { return texture_; }

  /// For tests: every video is a second of black.
  static inline bool blank = false;

 protected:
  void onFrame() override;
  void onDisable() override { pause(); }
  void onDestroy() override { stop(); }

 private:
  class Stream;
  class FileStream;
  Task<> open(int request);
  void show(std::shared_ptr<Stream> stream, int width, int height, Sound sound);
  void finish();

  std::shared_ptr<Stream> stream_;
  Ref<Texture> texture_;
  Ref<SoundSource> sound_;
  int request_ = 0;
  bool playing_ = false;
  double time_ = 0;
};

}  // namespace engine
