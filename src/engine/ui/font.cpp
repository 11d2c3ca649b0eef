/*
 * Opens fonts for shaping and drawing, keeps the standard fonts that stand in for others, and
 * draws glyphs into one shared texture. `facesFor` gives the faces to try in order; `glyphPicture`
 * returns the place of a glyph in the texture and draws it at first use. When the texture is full
 * or the graphics maker has changed, a new one is begun and earlier places no longer hold, which
 * the two number functions let callers notice.
 */
#include "engine/ui/font.h"
#include <hb-ft.h>
#include FT_OUTLINE_H
#include <filesystem>
#include "engine/assets/catalogue.h"
#include "engine/core/class_tables.h"
#include "engine/core/log.h"
#include "engine/ui/font_face.h"

ENGINE_CLASS(engine::Font, (engine::Asset), ())

namespace engine {
namespace {

FT_Library library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made)) throw Failure("the font library does not start");
    return made;
  }();
  return library;
}

List<Ref<Font>>& standardFonts() {
  static auto& fonts = *new List<Ref<Font>>;  // lives on: texts may outlast static objects
  return fonts;
}

int changes = 0;

// The library reads from these bytes without copying them, so they must outlive the face. The
// result is null when they cannot be opened.
FT_Face open(const std::string& bytes) {
  FT_Face face = nullptr;
  auto* start = reinterpret_cast<const FT_Byte*>(bytes.data());
  FT_New_Memory_Face(library(), start, FT_Long(bytes.size()), 0, &face);
  return face;
}

const bool fontsAreAssets = [] {
  addAssetKind<Font>(
      "font", [](const AssetFile& file) { return file.bytes; },
      [](std::string bytes, const CatalogueEntry&) { return make<Font>(std::move(bytes)); });
  return true;
}();

}  // namespace

Font::Face::Face(std::string data) : Face(open(data)) {
  bytes = std::move(data);  // the same memory
}

std::unique_ptr<Font::Face> Font::Face::ofFile(const std::string& path) {
  FT_Face face = nullptr;
  FT_New_Face(library(), path.c_str(), 0, &face);
  return std::unique_ptr<Face>(new Face(face));
}

Font::Face::Face(FT_Face opened) : face(opened) {
  if (!face) throw Failure("this is no font");
  if (!FT_IS_SCALABLE(face)) {
    // A constructor that throws gets no destructor call, so the face is closed here.
    FT_Done_Face(face);
    throw Failure("this font has no outlines");
  }
  float units = float(face->units_per_EM);
  ascent = float(face->ascender) / units;
  lineHeight = std::max(float(face->height) / units, 0.5f);
  // The tables hold their own reference to the face, and the shaper one to the tables, so ours can
  // be dropped at once.
  hb_face_t* tables = hb_ft_face_create_referenced(face);
  shaper = hb_font_create(tables);
  hb_face_destroy(tables);
  // Shaping results thus come in font units; divided by the units per em they fit any text size.
  hb_font_set_scale(shaper, face->units_per_EM, face->units_per_EM);
}

Font::Font(std::string bytes) : Font(std::make_unique<Face>(std::move(bytes))) {}
Font::Font(std::unique_ptr<Face> face) : face_(std::move(face)) {}
Font::~Font() = default;

void setStandardFonts(const List<std::string>& files) {
  standardFonts().clear();
  ++changes;
  for (const std::string& file : files)
    if (std::filesystem::exists(file))
      guard("", file, [&] { standardFonts().add(make<Font>(Font::Face::ofFile(file))); });
  if (standardFonts().empty()) logError("none of the standard fonts is installed: texts cannot be shown");
}

int standardFontsNumber() { return changes + gpu::makerNumber(); }

// The font's own face comes first, then the standard ones in the order of their files, without
// naming the same font twice. The pointers do not keep the fonts alive.
std::vector<Font::Face*> facesFor(const Ref<Font>& font) {
  std::vector<Font::Face*> faces;
  if (font) faces.push_back(&font->face());
  for (const Ref<Font>& standard : standardFonts())
    if (standard != font) faces.push_back(&standard->face());
  return faces;
}

// ---- pictures of glyphs

namespace {

constexpr int gap = 1;  // between pictures, so that smoothing takes nothing from a neighbour

/// Fills a texture with pictures, shelf after shelf.
class GlyphShelves {
 public:
  Ref<AlphaTexture> texture;
  int number = 0;

  /// The size counts in quarters of a pixel too.
  const GlyphPicture& picture(const Glyph& glyph, int size, int shift) {
    if (maker_ != gpu::makerNumber()) restart(1);
    // The shift, 0 to 3, fills the two lowest bits above the glyph number: 20 pixels are size 80,
    // and with shift 3 the upper half is 323.
    uint64_t key = (uint64_t(size * 4 + shift) << 32) | glyph.number;
    // Glyphs without a picture, such as spaces, are stored as empty ones too, so they are not
    // drawn again.
    auto [known, isNew] = pictures_[glyph.face].try_emplace(key);
    if (!isNew) return known->second;
    GlyphPicture made = draw(glyph, size, shift);
    return pictures_[glyph.face][key] = made;  // a full texture was begun anew meanwhile
  }

  /// Another face may come to stand at its address.
  void forget(const Font::Face* face) { pictures_.erase(face); }

 private:
  GlyphPicture draw(const Glyph& glyph, int size, int shift) {
    FT_Face face = glyph.face->face;
    constexpr int quarter = 16;  // the library counts in 64ths
    // At 72 dots per inch a point is a pixel: size 80 gives 1280 64ths, which is 20 pixels.
    FT_Set_Char_Size(face, 0, size * quarter, 72, 72);
    if (FT_Load_Glyph(face, glyph.number, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
    if (face->glyph->format == FT_GLYPH_FORMAT_OUTLINE)
      FT_Outline_Translate(&face->glyph->outline, shift * quarter, 0);
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return {};
    const FT_Bitmap& drawn = face->glyph->bitmap;
    int width = int(drawn.width), height = int(drawn.rows);
    if (width == 0 || height == 0 || drawn.pixel_mode != FT_PIXEL_MODE_GRAY) return {};
    std::vector<uint8_t> upwards;
    // The bitmap starts with its top row, the texture is filled from the bottom. Rows may be
    // padded, so only `width` bytes of each are taken.
    for (int y = height - 1; y >= 0; --y) {
      const uint8_t* row = drawn.buffer + y * drawn.pitch;
      upwards.insert(upwards.end(), row, row + width);
    }
    // May replace the texture, so its width is read only afterwards.
    auto [x, y] = reserve(width, height);
    texture->write({x, y, width, height}, upwards.data());
    float side = float(texture->width());
    // The bitmap's top is measured up from the baseline: top 15 with height 20 puts the lower edge
    // at -5.
    Vec2 low(face->glyph->bitmap_left, face->glyph->bitmap_top - height);
    return {Vec4(x, y, x + width, y + height) / side, low, low + Vec2(width, height)};
  }

  std::pair<int, int> reserve(int width, int height) {
    // In a texture 1024 wide, 30 more pixels at 1000 would need 1031, so a new shelf starts above
    // the tallest picture of this one.
    if (texture && x_ + width + gap > texture->width()) {
      y_ += shelf_ + gap;
      x_ = gap;
      shelf_ = 0;
    }
    if (!texture || y_ + height + gap > texture->height()) restart(std::max(width, height));
    std::pair place(x_, y_);
    x_ += width + gap;
    shelf_ = std::max(shelf_, height);
    return place;
  }

  void restart(int atLeast) {
    // Doubles from 1024 up to 4096 and then starts over at that size; only a larger single picture
    // takes it to 8192.
    int side = texture ? std::min(texture->width() * 2, 4096) : 1024;
    while (side < atLeast + 2 * gap && side < 8192) side *= 2;
    texture = make<AlphaTexture>(side, side);
    maker_ = gpu::makerNumber();
    pictures_.clear();
    x_ = y_ = gap;
    shelf_ = 0;
    ++number;
  }

  std::unordered_map<const Font::Face*, std::unordered_map<uint64_t, GlyphPicture>> pictures_;
  int x_ = gap, y_ = gap, shelf_ = 0;
  int maker_ = 0;
};

GlyphShelves& shelves() {
  static auto& shelves = *new GlyphShelves;
  return shelves;
}

}  // namespace

Font::Face::~Face() {
  // Done while the address is still ours. The shaper goes before the face it refers to, and
  // `bytes` is freed only after this body.
  shelves().forget(this);
  hb_font_destroy(shaper);
  FT_Done_Face(face);
}

const GlyphPicture& glyphPicture(const Glyph& glyph, float pixelSize, int quarter) {
  // Sizes are rounded to quarters: 20.2 becomes 81, which is 20.25 pixels. The reference holds
  // only until the texture is begun anew or the face goes.
  return shelves().picture(glyph, int(std::lround(std::clamp(pixelSize, 4.0f, 400.0f) * 4)), quarter);
}
Ref<Texture> glyphTexture() { return shelves().texture; }
int glyphTextureNumber() { return shelves().number; }

}  // namespace engine
