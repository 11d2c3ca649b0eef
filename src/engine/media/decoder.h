#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Reads sound and picture files. Plain data: all of it may run on workers.
namespace engine {

constexpr int soundRate = 44100;

/// Two channels, 16 bits, `soundRate` steps a second.
struct Samples {
  std::vector<int16_t> values;
  double seconds() const { return double(values.size()) / 2 / soundRate; }
};

/// Hands out a sound piece by piece, on any thread.
class SoundReader {
 public:
  virtual ~SoundReader() = default;
  /// Answers how many steps there were: fewer than wanted only at the end.
  virtual size_t read(int16_t* into, size_t steps) = 0;
  virtual void seek(double seconds) = 0;
};

/// A short sound is decoded; a long one stays as its file, and is decoded while it plays.
struct Sound {
  std::shared_ptr<const Samples> samples;
  std::shared_ptr<const std::string> file;
  double seconds = 0;

  Sound() = default;
  Sound(Samples decoded);
  /// Played faster and higher, or slower and lower, by its pitch.
  std::unique_ptr<SoundReader> reader(float pitch = 1) const;
};

/// Throws a Failure for what is no sound, damaged, or longer than half an hour.
Sound readSound(const std::string& bytes);

struct VideoPicture {
  double time = 0;
  std::vector<uint8_t> pixels;  // RGBA, row 0 is the lowest
};

/// A video file, read picture by picture.
class VideoReader {
 public:
  explicit VideoReader(const std::string& path);  // throws a Failure
  ~VideoReader();

  int width() const;
  int height() const;
  double seconds() const;
  double pictureRate() const;
  /// False at the end. Damaged pictures are passed over.
  bool next(VideoPicture& picture);
  void rewind();

 private:
  struct Stream;
  std::unique_ptr<Stream> stream_;
};

/// The sound of a video file; an empty one when it has none.
Sound readSoundOfVideo(const std::string& path);

}  // namespace engine
