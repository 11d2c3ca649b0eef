// gzip and stand-alone LZMA. Both unpackers grow their output as they decode, so a small hostile input
// that claims a huge length costs nothing.
#include <lzma.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>

#include "engine/data/codec.h"

namespace engine {
namespace {

// The least amount by which output buffers grow, unless a limit leaves less.
constexpr size_t Step = 64 << 10;
constexpr size_t LzmaHeader = 13, LzmaProperties = 5;
// A header with all length bits set says that the length isn't known and an end marker closes the
// data.
constexpr uint64_t UnknownLength = UINT64_MAX;

/// Makes room for the next piece of output: doubles, but never beyond one byte over the limit.
size_t grow(std::string& out, size_t used, size_t limit) {
  size_t size = std::min(std::max(used + Step, used * 2), limit + 1);
  out.resize(size);
  return size - used;
}

std::string tooLarge(size_t limit) { return "unpacks to more than " + std::to_string(limit) + " bytes"; }

// Releases the library's state on every way out of a function. It refers to the stream instead of
// copying it, so it must be declared after the stream and go first.
template <class Stream>
struct Closer {
  Stream& stream;
  void (*close)(Stream*);
  ~Closer() { close(&stream); }
};

uint64_t littleEndian(std::string_view bytes) {
  uint64_t value = 0;
  // Runs from the last byte to the first, so the first ends up lowest: 00 00 40 00 gives 0x400000,
  // or 4 MiB.
  for (size_t i = bytes.size(); i-- > 0;) value = value << 8 | uint8_t(bytes[i]);
  return value;
}

void putLittleEndian(char* to, uint64_t value, int bytes) {
  for (int i = 0; i < bytes; ++i) to[i] = char(value >> (8 * i));
}

}  // namespace

std::string gzip(std::string_view bytes) {
  z_stream stream{};
  // Adding 16 to the window bits selects the gzip wrapper instead of zlib's own.
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    return {};
  Closer<z_stream> closer{stream, [](z_stream* s) { deflateEnd(s); }};
  std::string out;
  size_t taken = 0;
  int state = Z_OK;
  // Z_BUF_ERROR only says that this call could make no progress; the next round brings fresh room,
  // so the loop goes on.
  while (state == Z_OK || state == Z_BUF_ERROR) {
    if (!stream.avail_in) {
      // zlib counts in uInt, so larger input is handed over in pieces of at most 1 GiB.
      size_t piece = std::min<size_t>(bytes.size() - taken, 1 << 30);
      stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data() + taken));
      stream.avail_in = uInt(piece);
      taken += piece;
    }
    size_t used = out.size();
    out.resize(used + std::max(Step, used / 2));
    stream.next_out = reinterpret_cast<Bytef*>(out.data() + used);
    stream.avail_out = uInt(std::min<size_t>(out.size() - used, 1 << 30));
    size_t room = stream.avail_out;
    // taken counts what was handed over, not what was consumed. With the last piece Z_FINISH
    // begins, and it is repeated until zlib reports the end. Empty input starts with it at once
    // and still yields a valid gzip frame.
    state = deflate(&stream, taken == bytes.size() ? Z_FINISH : Z_NO_FLUSH);
    out.resize(used + room - stream.avail_out);
  }
  return out;
}

Decoded gunzip(std::string_view packed, size_t limit) {
  z_stream stream{};
  if (inflateInit2(&stream, 15 + 16) != Z_OK) return undecodable("no memory for gzip");
  Closer<z_stream> closer{stream, [](z_stream* s) { inflateEnd(s); }};
  Decoded out;
  size_t taken = 0, used = 0, room = 0;
  while (true) {
    if (!stream.avail_in && taken < packed.size()) {
      size_t piece = std::min<size_t>(packed.size() - taken, 1 << 30);
      stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data() + taken));
      stream.avail_in = uInt(piece);
      taken += piece;
    }
    // Room left from the last round is used up before the buffer grows again.
    if (!room) room = grow(out.bytes, used, limit);
    uInt offered = uInt(std::min<size_t>(room, 1 << 30));
    stream.next_out = reinterpret_cast<Bytef*>(out.bytes.data() + used);
    stream.avail_out = offered;
    int state = inflate(&stream, Z_NO_FLUSH);
    used += offered - stream.avail_out;
    room -= offered - stream.avail_out;
    if (used > limit) return undecodable(tooLarge(limit));
    if (state == Z_STREAM_END) {
      // A gzip file may consist of several members in a row. If the next two bytes are the gzip
      // signature, decoding goes on into the same output, so the limit holds for the sum. Other
      // bytes after a member are ignored.
      bool another = stream.avail_in >= 2 && stream.next_in[0] == 0x1f && stream.next_in[1] == 0x8b;
      if (!another) break;
      inflateReset(&stream);
    } else if (state != Z_OK) {
      // There is always room for output here, so a lack of progress with all input handed over
      // means that the end is missing. Empty input ends up here as well.
      return undecodable(
          stream.msg ? std::string("damaged gzip data: ") + stream.msg
          : taken == packed.size()
              ? "gzip data is cut off"
              : "damaged gzip data");
    }
  }
  out.bytes.resize(used);
  return out;
}

Decoded lzmaPack(std::string_view bytes, const LzmaOptions& options) {
  lzma_options_lzma lzma{};
  lzma_lzma_preset(&lzma, LZMA_PRESET_DEFAULT);
  lzma.dict_size = options.dictionary;
  lzma.lc = options.literalContextBits;
  lzma.lp = options.literalPositionBits;
  // The length is always written to the header, so the end marker is an extra that has to be
  // allowed explicitly.
  lzma.ext_flags = options.endMarker ? LZMA_LZMA1EXT_ALLOW_EOPM : 0;
  lzma_filter filters[] = {{LZMA_FILTER_LZMA1EXT, &lzma}, {LZMA_VLI_UNKNOWN, nullptr}};

  lzma_stream stream = LZMA_STREAM_INIT;
  Closer<lzma_stream> closer{stream, lzma_end};
  Decoded out;
  // The header's place is reserved first: the properties fill bytes 0 to 4, the length bytes 5 to
  // 12, and the raw stream is appended behind them.
  out.bytes.resize(LzmaHeader);
  if (lzma_raw_encoder(&stream, filters) != LZMA_OK ||
      lzma_properties_encode(filters, reinterpret_cast<uint8_t*>(out.bytes.data())) != LZMA_OK)
    return undecodable("LZMA settings out of range");
  putLittleEndian(out.bytes.data() + LzmaProperties, bytes.size(), 8);

  stream.next_in = reinterpret_cast<const uint8_t*>(bytes.data());
  stream.avail_in = bytes.size();
  lzma_ret state = LZMA_OK;
  while (state == LZMA_OK) {
    size_t used = out.bytes.size();
    out.bytes.resize(used + std::max(Step, used / 2));
    stream.next_out = reinterpret_cast<uint8_t*>(out.bytes.data() + used);
    stream.avail_out = out.bytes.size() - used;
    // The whole input is available from the start, so each call can already ask to finish; LZMA_OK
    // then means that more room is needed.
    state = lzma_code(&stream, LZMA_FINISH);
    out.bytes.resize(out.bytes.size() - stream.avail_out);
  }
  if (state != LZMA_STREAM_END) return undecodable("LZMA packing failed");
  return out;
}

Decoded lzmaUnpack(std::string_view packed, size_t limit) {
  if (packed.size() < LzmaHeader) return undecodable("LZMA data is cut off");
  uint64_t length = littleEndian(packed.substr(LzmaProperties, 8));
  // A length that is too large is refused before anything is decoded.
  if (length != UnknownLength && length > limit) return undecodable(tooLarge(limit));

  // The dictionary never needs to be larger than the output, whatever the header claims.
  char header[LzmaHeader];
  std::memcpy(header, packed.data(), LzmaHeader);
  uint64_t dictionary = littleEndian(packed.substr(1, 4));
  // 4096 is the smallest dictionary in liblzma. A header that claims 1 GiB for 100 bytes of output
  // gets 4096.
  uint64_t needed = std::max<uint64_t>(4096, length == UnknownLength ? limit : length);
  putLittleEndian(header + 1, std::min(dictionary, needed), 4);

  lzma_stream stream = LZMA_STREAM_INIT;
  Closer<lzma_stream> closer{stream, lzma_end};
  // The memory limit is switched off here, because the dictionary size has already been cut down
  // in the copied header.
  if (lzma_alone_decoder(&stream, UINT64_MAX) != LZMA_OK) return undecodable("no memory for LZMA");
  Decoded out;
  size_t used = 0, room = 0;
  stream.next_in = reinterpret_cast<const uint8_t*>(header);
  stream.avail_in = LzmaHeader;
  bool inHeader = true;
  while (true) {
    // The decoder reads the changed copy of the header first and then the rest of the caller's
    // bytes, which stay untouched.
    if (!stream.avail_in && inHeader) {
      stream.next_in = reinterpret_cast<const uint8_t*>(packed.data() + LzmaHeader);
      stream.avail_in = packed.size() - LzmaHeader;
      inHeader = false;
    }
    if (!room) room = grow(out.bytes, used, length == UnknownLength ? limit : size_t(length));
    stream.next_out = reinterpret_cast<uint8_t*>(out.bytes.data() + used);
    stream.avail_out = room;
    // Once LZMA_FINISH is used, liblzma allows no new input. It must wait until the final part has
    // been set.
    lzma_ret state = lzma_code(&stream, inHeader ? LZMA_RUN : LZMA_FINISH);
    used += room - stream.avail_out;
    room = stream.avail_out;
    if (used > limit) return undecodable(tooLarge(limit));
    if (state == LZMA_STREAM_END) break;
    // Reported when repeated calls make no progress. As room is never zero here, it is the input
    // that has run out.
    if (state == LZMA_BUF_ERROR) return undecodable("LZMA data is cut off");
    if (state != LZMA_OK) return undecodable("damaged LZMA data");
  }
  if (length != UnknownLength && used != length) return undecodable("LZMA data of the wrong length");
  out.bytes.resize(used);
  return out;
}

}  // namespace engine
