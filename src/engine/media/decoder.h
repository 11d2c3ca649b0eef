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
  /// Played faster and higher, or slower and lower.
  Samples atPitch(float pitch) const;
};

/// Throws a Failure for what is no sound, damaged, or longer than half an hour.
Samples readSound(const std::string& bytes);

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

/// The sound of a video file; none when it has none.
Samples readSoundOfVideo(const std::string& path);

}  // namespace engine
