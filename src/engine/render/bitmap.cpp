/*
 * Turns PNG and JPEG bytes into a Bitmap and a Bitmap into PNG bytes, with SDL_image doing the
 * coding. Reading goes from the signature to the size stated in the header, then through the
 * decoder and a conversion to RGBA into the copy; writing takes the way back into a string. SDL
 * keeps the top row first and a Bitmap the lowest, so both directions turn the rows over.
 */
#include "engine/render/bitmap.h"

#include <SDL2/SDL_image.h>

#include <memory>

#include "engine/core.h"

namespace engine {
namespace {

struct Size {
  int width = 0, height = 0;
};

// High byte first. Bytes past the end read as 0, so a header cut short leads to a size of 0, which
// readPicture refuses.
int big16(std::string_view file, size_t at) {
  return at + 2 <= file.size() ? uint8_t(file[at]) << 8 | uint8_t(file[at + 1]) : 0;
}

// The size as the file states it: checked before a decoder reserves memory for it.
Size pngSize(std::string_view file) {
  // Width and height take four bytes each, at 16 and 20. A non-zero upper half means 65536 or
  // more, far above maxPictureSide, and is answered as size 0.
  if (big16(file, 16) || big16(file, 20)) return {};
  return {big16(file, 18), big16(file, 22)};
}

Size jpegSize(std::string_view file) {
  size_t at = 2;
  while (at + 9 < file.size() && uint8_t(file[at]) == 0xff) {
    int marker = uint8_t(file[at + 1]);
    // C4, C8 and CC lie in the range of frame headers but do not start a frame, so they carry no
    // size.
    bool frame = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    if (frame) return {big16(file, at + 7), big16(file, at + 5)};
    // A segment's length counts its own two bytes but not the marker: a length of 16 moves on by
    // 18. A second ff is padding and moves on by one. Each step is at least 1, so the loop ends.
    at += marker == 0xff ? 1 : size_t(2 + big16(file, at + 2));
  }
  return {};
}

SDL_Surface* decode(std::string_view file, bool png) {
  SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
  SDL_Surface* loaded = png ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source);
  SDL_RWclose(source);
  return loaded;
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Sint64 appendSize(SDL_RWops*) { return -1; }
Sint64 appendSeek(SDL_RWops*, Sint64, int) { return -1; }
size_t appendRead(SDL_RWops*, void*, size_t, size_t) { return 0; }
size_t appendWrite(SDL_RWops* to, const void* bytes, size_t size, size_t count) {
  static_cast<std::string*>(to->hidden.unknown.data1)->append(static_cast<const char*>(bytes), size * count);
  return count;
}
int appendClose(SDL_RWops* to) {
  // Frees only the stream; the string behind it belongs to writePng.
  SDL_FreeRW(to);
  return 0;
}

SDL_RWops* appendTo(std::string& text) {
  SDL_RWops* to = SDL_AllocRW();
  to->type = SDL_RWOPS_UNKNOWN;
  to->size = appendSize;
  to->seek = appendSeek;
  to->read = appendRead;
  to->write = appendWrite;
  to->close = appendClose;
  to->hidden.unknown.data1 = &text;
  return to;
}

}  // namespace

Bitmap readPicture(std::string_view file) {
  bool png = file.starts_with("\x89PNG\r\n\x1a\n");
  bool jpeg = file.starts_with("\xff\xd8\xff");
  if (!png && !jpeg) throw Failure("neither a PNG nor a JPEG picture");
  Size size = png ? pngSize(file) : jpegSize(file);
  if (size.width < 1 || size.height < 1 || size.width > maxPictureSide || size.height > maxPictureSide)
    throw Failure("a picture of impossible size");

  Surface loaded(decode(file, png), SDL_FreeSurface);
  if (!loaded) throw Failure(std::string("damaged picture: ") + IMG_GetError());
  Surface plain(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
  if (!plain) throw Failure(std::string("unreadable picture: ") + SDL_GetError());

  Bitmap bitmap(plain->w, plain->h);
  // Rows are copied one by one because pitch, the distance between rows in SDL, may be larger than
  // the row itself.
  size_t row = size_t(plain->w) * 4;
  for (int y = 0; y < plain->h; ++y)
    std::memcpy(bitmap.at(0, plain->h - 1 - y), static_cast<uint8_t*>(plain->pixels) + y * plain->pitch, row);
  return bitmap;
}

std::string writePng(const Bitmap& bitmap) {
  Surface surface(
      SDL_CreateRGBSurfaceWithFormat(0, bitmap.width, bitmap.height, 32, SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  if (!surface) throw Failure(std::string("no memory for a picture: ") + SDL_GetError());
  for (int y = 0; y < bitmap.height; ++y)
    std::memcpy(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch,
                bitmap.at(0, bitmap.height - 1 - y), size_t(bitmap.width) * 4);
  std::string file;
  // The 1 has the stream closed by the call, which ends in appendClose.
  if (IMG_SavePNG_RW(surface.get(), appendTo(file), 1) != 0)
    throw Failure(std::string("picture not written: ") + IMG_GetError());
  return file;
}

}  // namespace engine
