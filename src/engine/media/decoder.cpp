/*
 * Decodes sound and video through the FFmpeg libraries. A Source opens a file, from disk or from
 * memory, and gives out the decoded frames of one stream. For sound, a Converter turns these into
 * 16-bit stereo at `soundRate`, either all at once into Samples or bit by bit for a FileReader.
 * For video, VideoReader scales each frame to one fixed size and turns it upside down. Problems
 * found while opening are thrown as a Failure, while damaged packets are skipped.
 */
#include "engine/media/decoder.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <tuple>
#include <utility>
#include "engine/core/failure.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {
namespace {

constexpr double longestSound = 1800, longestDecoded = 10;
constexpr int widestPicture = 4096;

// The library's free functions take the address of a pointer in order to null it, so the deleter
// passes that of its own copy.
template <auto Free>
struct Freed {
  template <class T>
  void operator()(T* held) const {
    Free(&held);
  }
};
using Packet = std::unique_ptr<AVPacket, Freed<av_packet_free>>;
using Frame = std::unique_ptr<AVFrame, Freed<av_frame_free>>;
using Codec = std::unique_ptr<AVCodecContext, Freed<avcodec_free_context>>;
using Resampler = std::unique_ptr<SwrContext, Freed<swr_free>>;

/// Bytes in memory as a file.
struct MemoryFile {
  // Only a reference: the string must outlive this object and every Source that reads through it.
  const std::string& bytes;
  size_t at = 0;

  static int read(void* self, uint8_t* into, int size) {
    auto& file = *static_cast<MemoryFile*>(self);
    // `at` never passes the end, as `seek` refuses to go there, so the subtraction cannot wrap
    // around.
    int count = int(std::min(size_t(size), file.bytes.size() - file.at));
    if (count == 0) return AVERROR_EOF;
    std::memcpy(into, file.bytes.data() + file.at, size_t(count));
    file.at += size_t(count);
    return count;
  }
  static int64_t seek(void* self, int64_t to, int whence) {
    auto& file = *static_cast<MemoryFile*>(self);
    // Not a move but a question for the size, which must leave the position as it is.
    if (whence == AVSEEK_SIZE) return int64_t(file.bytes.size());
    int64_t from =
        whence == SEEK_CUR ? int64_t(file.at)
        : whence == SEEK_END
            ? int64_t(file.bytes.size())
            : 0;
    if (from + to < 0 || from + to > int64_t(file.bytes.size())) return -1;
    file.at = size_t(from + to);
    return int64_t(file.at);
  }
};

/// What comes from a web address is unsigned: it meets only the common containers, none of which names other
/// files. What a WAV file says of itself holds: the library would read seconds of it to look for something
/// else.
bool openInput(AVFormatContext** format, const char* path) {
  AVDictionary* options = nullptr;
  av_dict_set(&options, "format_whitelist", "mov,matroska,avi,ogg,wav,mp3,flac,aac,yuv4mpegpipe", 0);
  av_dict_set(&options, "protocol_whitelist", "file", 0);
  av_dict_set(&options, "max_probe_packets", "1", 0);
  int status = avformat_open_input(format, path, nullptr, &options);
  // The library leaves the options it did not use in the dictionary, so it is freed on success and
  // failure alike.
  av_dict_free(&options);
  return status >= 0;
}

/// An opened file with the decoder of its best stream of one kind.
class Source {
 public:
  Source(const std::string& path, AVMediaType kind) {
    if (!openInput(&format_, path.c_str())) throw Failure("this is no media file");
    open(kind);
  }
  Source(MemoryFile& file, AVMediaType kind) {
    constexpr int bufferSize = 16384;
    io_ = avio_alloc_context(
        static_cast<uint8_t*>(av_malloc(bufferSize)), bufferSize, 0, &file, &MemoryFile::read, nullptr,
        &MemoryFile::seek);
    format_ = avformat_alloc_context();
    format_->pb = io_;
    if (!openInput(&format_, nullptr)) {
      // On failure the library has already freed the format, but not a reader that was handed to
      // it. The destructor does not run after a throw from here, so this must be freed by hand.
      freeIo();
      throw Failure("this is no media file");
    }
    open(kind);
  }
  ~Source() { close(); }

  // False when the file opened but has no stream of this kind, or none that can be decoded. Check
  // it before using the codec, the stream or `next`.
  bool found() const { return codec_ != nullptr; }
  AVCodecContext& codec() const { return *codec_; }
  AVStream& stream() const { return *format_->streams[index_]; }
  double seconds() const { return format_->duration > 0 ? double(format_->duration) / AV_TIME_BASE : 0; }
  // A length guessed from the bit rate can be far off, so callers should not rely on it.
  bool knowsLength() const { return format_->duration_estimation_method != AVFMT_DURATION_FROM_BITRATE; }
  double timeOf(const AVFrame& frame) const {
    return frame.best_effort_timestamp == AV_NOPTS_VALUE
               ? 0
               : double(frame.best_effort_timestamp) * av_q2d(stream().time_base);
  }

  /// The next decoded frame; none at the end. Damaged packets are passed over.
  AVFrame* next() {
    while (true) {
      int got = avcodec_receive_frame(codec_.get(), frame_.get());
      if (got == 0) return frame_.get();
      if (got == AVERROR_EOF) return nullptr;
      if (got != AVERROR(EAGAIN)) return nullptr;
      // A decoder may hold frames back until later packets come. The empty packet makes it release
      // them; after the last one it answers with the end of the file.
      if (!sendPacket()) avcodec_send_packet(codec_.get(), nullptr);  // asks for what is left inside
    }
  }

  /// Goes on there, or a little earlier.
  void seek(double seconds) {
    // The library wants units of the stream: with a time base of 1/44100, 2 seconds become 88200.
    // The flag picks a point at or before that time from which decoding can start.
    av_seek_frame(format_, index_, int64_t(seconds / av_q2d(stream().time_base)), AVSEEK_FLAG_BACKWARD);
    // Drops frames from the old position and also ends the draining state, so decoding works again
    // after the end was reached.
    avcodec_flush_buffers(codec_.get());
  }

 private:
  void open(AVMediaType kind) {
    const AVCodec* decoder = nullptr;
    if (avformat_find_stream_info(format_, nullptr) >= 0)
      index_ = av_find_best_stream(format_, kind, -1, -1, &decoder, 0);
    // Leaves `codec_` empty, which `found` reports; the callers choose whether that is a failure.
    if (index_ < 0 || !decoder) return;
    codec_.reset(avcodec_alloc_context3(decoder));
    avcodec_parameters_to_context(codec_.get(), stream().codecpar);
    if (avcodec_open2(codec_.get(), decoder, nullptr) < 0) codec_.reset();
  }

  bool sendPacket() {
    while (av_read_frame(format_, packet_.get()) >= 0) {
      bool ours = packet_->stream_index == index_;
      int sent = ours ? avcodec_send_packet(codec_.get(), packet_.get()) : -1;
      // Each packet read holds a reference, which must be dropped whether or not the decoder took
      // it.
      av_packet_unref(packet_.get());
      if (ours && sent >= 0) return true;
    }
    return false;
  }

  void close() {
    // The order matters: the format still uses the memory reader while it closes, so that goes
    // last. For a file on disk `io_` is null and `freeIo` does nothing.
    codec_.reset();
    if (format_) avformat_close_input(&format_);
    freeIo();
  }
  void freeIo() {
    if (!io_) return;
    // The library may have replaced the buffer it was given, so the present one is freed, not the
    // one first allocated.
    av_freep(&io_->buffer);
    avio_context_free(&io_);
  }

  AVFormatContext* format_ = nullptr;
  AVIOContext* io_ = nullptr;
  int index_ = -1;
  Codec codec_;
  Packet packet_{av_packet_alloc()};
  Frame frame_{av_frame_alloc()};
};

// Pitch works by misstating the input rate. At pitch 2, sound of 44100 is declared as 88200, so
// half as many steps come out and it plays twice as fast and an octave higher.
Resampler resamplerFor(AVFrame& frame, float pitch) {
  AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
  SwrContext* made = nullptr;
  if (swr_alloc_set_opts2(
          &made, &stereo, AV_SAMPLE_FMT_S16, soundRate, &frame.ch_layout, AVSampleFormat(frame.format),
          int(std::lround(float(frame.sample_rate) * pitch)), 0, nullptr) < 0 ||
      swr_init(made) < 0) {
    swr_free(&made);
    throw Failure("this kind of sound cannot be played");
  }
  return Resampler(made);
}

/// Turns the frames of a source into samples.
class Converter {
 public:
  explicit Converter(Source& source, float pitch = 1) : source_(source), pitch_(pitch) {}

  /// Adds those of the next frame; false at the end.
  bool next(std::vector<int16_t>& samples) {
    AVFrame* frame = source_.next();
    if (!frame) {
      // At the end the resampler's remainder still counts as a piece. The first call there adds it
      // and answers true; the next finds no resampler and answers false.
      bool hadMore = bool(resampler_);
      convert(samples, nullptr, 0);
      restart();
      return hadMore;
    }
    std::tuple kind(frame->format, frame->sample_rate, frame->ch_layout.nb_channels);
    // `kind_` is stored before a resampler is made. If that throws, later frames of the same kind
    // do not try again but convert to nothing.
    if (std::exchange(kind_, kind) != kind) {
      // The old resampler gives up its remainder before it is replaced, or the last moments before
      // the change would be lost.
      convert(samples, nullptr, 0);
      resampler_.reset();  // if there can be no other, nothing is heard
      resampler_ = resamplerFor(*frame, pitch_);
    }
    convert(samples, const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
    return true;
  }
  void restart() {
    kind_ = {};
    resampler_.reset();
  }

 private:
  /// From nothing comes what the resampler has kept back.
  void convert(std::vector<int16_t>& samples, const uint8_t** from, int count) {
    // An upper bound, in steps of two values each. The vector grows by that much and is then cut
    // to what really came.
    int most = resampler_ ? swr_get_out_samples(resampler_.get(), count) : 0;
    if (most <= 0) return;
    size_t before = samples.size();
    samples.resize(before + size_t(most) * 2);
    auto* into = reinterpret_cast<uint8_t*>(samples.data() + before);
    int got = swr_convert(resampler_.get(), &into, most, from, count);
    samples.resize(before + size_t(std::max(got, 0)) * 2);
  }

  Source& source_;
  float pitch_;
  Resampler resampler_;
  std::tuple<int, int, int> kind_;  // may change on the way
};

Samples readAll(Source& source) {
  Converter converter(source);
  Samples samples;
  // Measured while decoding, because the length a file states may be missing or wrong.
  while (converter.next(samples.values))
    if (samples.seconds() > longestSound) throw Failure("this sound is too long");
  return samples;
}

class FileReader : public SoundReader {
 public:
  FileReader(std::shared_ptr<const std::string> bytes, float pitch)
      : bytes_(std::move(bytes)), converter_(source_, pitch) {}

  size_t read(int16_t* into, size_t steps) override {
    size_t given = 0;
    // Both sides count single values, two to a step. If a frame left 2304 values and 512 steps are
    // wanted, 1024 are copied and 1280 wait for the next call.
    while (given < steps * 2 && (used_ < ready_.size() || decode())) {
      size_t count = std::min(steps * 2 - given, ready_.size() - used_);
      std::copy_n(ready_.data() + used_, count, into + given);
      used_ += count;
      given += count;
    }
    return given / 2;
  }
  void seek(double seconds) override {
    source_.seek(seconds);
    // Without this the resampler would mix its remainder from before the jump into the new place.
    converter_.restart();
    ready_.clear();
    used_ = 0;
  }

 private:
  bool decode() {
    ready_.clear();
    used_ = 0;
    // A frame may yield no samples yet, while the resampler collects its input, so an empty result
    // is not the end.
    while (ready_.empty())
      if (!converter_.next(ready_)) return false;
    return true;
  }

  // The order of these members matters: the file refers to the bytes, the source to the file and
  // the converter to the source. They are built in this order and destroyed in reverse.
  std::shared_ptr<const std::string> bytes_;
  MemoryFile file_{*bytes_};
  Source source_{file_, AVMEDIA_TYPE_AUDIO};
  Converter converter_;
  std::vector<int16_t> ready_;
  size_t used_ = 0;
};

class SamplesReader : public SoundReader {
 public:
  SamplesReader(std::shared_ptr<const Samples> samples, float pitch)
      : samples_(std::move(samples)), pitch_(pitch) {}

  size_t read(int16_t* into, size_t steps) override {
    const int16_t* values = samples_->values.data();
    size_t count = samples_->values.size() / 2, given = 0;
    // `at_` is a position in steps with a fraction. At pitch 1.5 it goes 0, 1.5, 3; at 1.5 the
    // values of steps 1 and 2 count half each, so 100 and 200 give 150. With no samples the loop
    // never starts, so `count - 1` cannot wrap.
    for (; given < steps && at_ < double(count); ++given, at_ += pitch_) {
      // The last step has no right neighbour and is blended with itself.
      size_t left = size_t(at_), right = std::min(left + 1, count - 1);
      double share = at_ - double(left);
      for (size_t channel = 0; channel < 2; ++channel) {
        double a = values[left * 2 + channel], b = values[right * 2 + channel];
        *into++ = int16_t(a + (b - a) * share);
      }
    }
    return given;
  }
  void seek(double seconds) override { at_ = seconds * soundRate; }

 private:
  std::shared_ptr<const Samples> samples_;
  double pitch_, at_ = 0;
};

// Runs while the program starts up; the log level holds for the whole process.
const bool quiet = (av_log_set_level(AV_LOG_QUIET), true);

}  // namespace

Sound::Sound(Samples decoded)
    : samples(std::make_shared<const Samples>(std::move(decoded))), seconds(samples->seconds()) {}

std::unique_ptr<SoundReader> Sound::reader(float pitch) const {
  // Each reader keeps its own position and shares the data, so one Sound can play several times at
  // once.
  if (file) return std::make_unique<FileReader>(file, pitch);
  return std::make_unique<SamplesReader>(samples, pitch);
}

Sound readSound(const std::string& bytes) {
  MemoryFile file{bytes};
  Source source(file, AVMEDIA_TYPE_AUDIO);
  if (!source.found()) throw Failure("this file holds no sound");
  if (source.seconds() > longestSound) throw Failure("this sound is too long");
  // A sound stays a file only if its length is known and a first frame really decodes. A minute
  // with a guessed length is decoded in full, which also gives its true length. If no frame comes,
  // `readAll` finds nothing either and the sound counts as damaged.
  if (source.seconds() > longestDecoded && source.knowsLength() && source.next()) {
    Sound sound;
    sound.file = std::make_shared<const std::string>(bytes);
    sound.seconds = source.seconds();
    return sound;
  }
  Samples samples = readAll(source);
  if (samples.values.empty()) throw Failure("this sound is damaged");
  return samples;
}

Sound readSoundOfVideo(const std::string& path) {
  Source source(path, AVMEDIA_TYPE_AUDIO);
  // Decoded in full whatever its length, so a video's sound is never kept as a file; beyond
  // `longestSound` it throws.
  return source.found() ? readAll(source) : Sound();
}

struct VideoReader::Stream {
  Source source;
  int width, height;  // of all pictures, though later ones may come in another size
  SwsContext* scaler = nullptr;

  explicit Stream(const std::string& path) : source(path, AVMEDIA_TYPE_VIDEO) {
    if (!source.found()) throw Failure("this file holds no pictures");
    width = source.codec().width;
    height = source.codec().height;
  }
  ~Stream() { sws_freeContext(scaler); }
};

VideoReader::VideoReader(const std::string& path) : stream_(std::make_unique<Stream>(path)) {
  // Checked before any picture is made, which bounds the memory: 4096 by 4096 pixels of 4 bytes
  // are 64 MiB.
  if (width() <= 0 || height() <= 0 || width() > widestPicture || height() > widestPicture)
    throw Failure("the pictures of this video are too large");
}
// Defined here because destroying `stream_` needs the complete Stream, which the header only
// declares.
VideoReader::~VideoReader() = default;

int VideoReader::width() const { return stream_->width; }
int VideoReader::height() const { return stream_->height; }
double VideoReader::seconds() const { return stream_->source.seconds(); }
double VideoReader::pictureRate() const {
  double rate = av_q2d(stream_->source.stream().avg_frame_rate);
  // A rate of 30000/1001 gives about 29.97. An unknown one, 0/0, is not a number, fails both
  // comparisons and becomes 25.
  return rate > 0 && rate < 1000 ? rate : 25;
}
void VideoReader::rewind() { stream_->source.seek(0); }

bool VideoReader::next(VideoPicture& picture) {
  AVFrame* frame = stream_->source.next();
  if (!frame) return false;
  int width = this->width(), height = this->height();
  // Keeps the scaler while size and format of the frames stay the same and replaces it when they
  // change, so every picture comes out in the size read at opening.
  stream_->scaler = sws_getCachedContext(
      stream_->scaler, frame->width, frame->height, AVPixelFormat(frame->format), width, height,
      AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
  if (!stream_->scaler) return false;
  picture.time = stream_->source.timeOf(*frame);
  // The scaler writes whole blocks, beyond the end of a row: it needs rows with room to spare.
  std::unique_ptr<AVFrame, void (*)(AVFrame*)> scaled(av_frame_alloc(), [](AVFrame* ended) {
    av_frame_free(&ended);
  });
  if (!scaled) return false;
  scaled->format = AV_PIX_FMT_RGBA;
  // The extra 64 pixels are never copied. At a width of 640, a row here has at least 2816 bytes,
  // of which the first 2560 are taken.
  scaled->width = width + 64;
  scaled->height = height;
  if (av_frame_get_buffer(scaled.get(), 0) < 0) return false;
  sws_scale(stream_->scaler, frame->data, frame->linesize, 0, frame->height, scaled->data, scaled->linesize);
  size_t rowSize = size_t(width) * 4;
  picture.pixels.resize(rowSize * size_t(height));
  // Copied row by row since `linesize` is wider than a packed row. At a height of 480, the top row
  // 0 goes to row 479.
  for (int row = 0; row < height; ++row)  // pictures here begin at the bottom
    std::memcpy(&picture.pixels[size_t(height - 1 - row) * rowSize],
                scaled->data[0] + ptrdiff_t(row) * scaled->linesize[0], rowSize);
  return true;
}

}  // namespace engine
