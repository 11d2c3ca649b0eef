/*
 * Splits colour tags from a text, lays the rest out for the rectangle, measures it and fills a
 * mesh with a quad for each visible glyph. Setters drop what was worked out; readTags() and
 * laidOut() renew it when a measure or a drawing asks, which is why const methods write the
 * mutable members. Byte numbers in glyphs, colours and cursor places count in shown_, not in
 * text_.
 */
#include "engine/ui/text.h"
#include "engine/core/class_tables.h"
#include "engine/core/color_names.h"
#include "engine/core/text.h"
#include "engine/core/utf8.h"

ENGINE_CLASS(engine::Text, (engine::Graphic), ())
ENGINE_PROPERTIES(
    engine::Text,
    ((font, setFont), (fontSize, setFontSize), (align, setAlign), (wraps, setWraps), (shrinks, setShrinks),
     (plain, setPlain), (outline, setOutline), (text, setText)))

namespace engine {
namespace {

constexpr std::string_view joiner = "\u2060";  // shows nothing; keeps a tag from being one

bool isDark(const Color& color) { return 0.3f * color.r + 0.6f * color.g + 0.1f * color.b < 0.4f; }

}  // namespace

std::string escapeTags(std::string_view text) {
  std::string safe;
  for (char c : text) {
    safe += c;
    // The tag's name then no longer follows the bracket directly, so readTags() shows it as text.
    // Each bracket makes the text three bytes longer.
    if (c == '<') safe += joiner;
  }
  return safe;
}

// ---- what is set

void Text::onCreate() {
  Graphic::onCreate();
  rect().layouts.push_back(this);
}
void Text::onEnable() {
  Graphic::onEnable();
  markLayout(rect());
}
void Text::onDestroy() {
  // The rectangle's list holds a bare pointer to this part, so the entry must go before the part
  // does.
  if (auto* rect = Rect::find(node())) std::erase(rect->layouts, static_cast<LayoutPart*>(this));
  Graphic::onDestroy();
}

void Text::changed() {
  read_ = false;
  // No layout is asked for with a width of -1, so neither block can match and both are made anew.
  unbroken_.width = broken_.width = -1;
  markShape();
  if (nodeOrNull() && node().rect) markLayout(rect());
}

void Text::setText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  changed();
}
void Text::setFont(Ref<Font> font) { font_ = std::move(font), changed(); }
void Text::setFontSize(float size) { fontSize_ = std::clamp(size, 1.0f, 1000.0f), changed(); }
void Text::setAlign(Align align) { align_ = align, changed(); }
void Text::setWraps(bool wraps) { wraps_ = wraps, changed(); }
void Text::setShrinks(bool shrinks) { shrinks_ = shrinks, changed(); }
void Text::setPlain(bool plain) { plain_ = plain, changed(); }
void Text::setOutline(Color outline) { outline_ = outline, changed(); }

/// Splits the text into what is shown and its colours.
void Text::readTags() const {
  if (read_) return;
  read_ = true;
  shown_.clear();
  colours_.clear();
  if (plain_ || text_.find('<') == text_.npos) {
    shown_ = text_;
    return;
  }
  std::vector<Color> open;
  // The negative red is the mark that fillGlyphs() looks for.
  Color none(-1);  // the graphic's own
  std::string_view rest = text_;
  while (!rest.empty()) {
    size_t end = rest[0] == '<' ? rest.find('>') : rest.npos;
    std::string_view tag = end == rest.npos ? std::string_view() : rest.substr(1, end - 1);
    if (tag == "/color" && !open.empty()) {
      open.pop_back();
    } else if (auto color = tag.starts_with("color=") ? parseColor(tag.substr(6)) : Opt<Color>()) {
      open.push_back(*color);
    } else {
      // The search starts at 1, so a bracket that opens no known tag is itself taken as text; from
      // 0 the loop would stand still.
      size_t next = std::min(rest.find('<', 1), rest.size());
      shown_ += rest.substr(0, next);
      rest.remove_prefix(next);
      continue;
    }
    // A plain a, a red b and a plain c show "abc" with two marks: red from byte 1, none from byte
    // 2.
    colours_.push_back({int(shown_.size()), open.empty() ? none : open.back()});
    rest.remove_prefix(end + 1);
  }
}

// ---- measures

/// Width 0 breaks only at line ends.
const TextBlock& Text::laidOut(float size, float width) const {
  readTags();
  if (fontsNumber_ != standardFontsNumber()) {
    fontsNumber_ = standardFontsNumber();
    unbroken_.width = broken_.width = -1;
  }
  auto fill = [&](Laid& laid, float width) {
    if (laid.size != size || laid.width != width)
      laid = {size, width, layoutText(shown_, font_, size, width)};
    return &laid.block;
  };
  // A text that fits needs no second layout. Broken and unbroken blocks are stored apart, so that
  // measuring one does not throw out the other; a returned reference holds its content only until
  // its store is filled again.
  const TextBlock* block = fill(unbroken_, 0);
  return *(width > 0 && block->width > width + 0.01f ? fill(broken_, width) : block);
}

float Text::preferredWidth() const { return laidOut(fontSize_, 0).width; }
float Text::preferredHeight(float width) const { return laidOut(fontSize_, wraps_ ? width : 0).height(); }
float Text::lineHeight() const { return laidOut(fontSize_, 0).lineHeight; }

Opt<Extent> Text::extent(int axis) {
  // The height is taken at the rectangle's present width, so the width must be settled first.
  float size = std::ceil(axis == 0 ? preferredWidth() : preferredHeight());
  return Extent{0, size, 0};
}

/// The text as it is drawn, and its size there.
const TextBlock& Text::shownBlock(float& size) const {
  Vec2 room = rect().size();
  size = fontSize_;
  while (true) {
    const TextBlock& block = laidOut(size, wraps_ ? room.x : 0);
    bool fits = block.width <= room.x + 0.5f && block.height() <= room.y + 0.5f;
    // Steps of 8 %: 24 goes over 22.08 and 20.31 down to 11.33, the first size not above 12, which
    // is taken whether it fits or not.
    if (!shrinks_ || fits || size <= fontSize_ / 2) return block;
    size *= 0.92f;
  }
}

/// The left end of a line's base line in the rectangle's space.
Vec2 Text::lineStart(const TextBlock& block, size_t line) const {
  Vec2 low = rect().min(), room = rect().size();
  // With y growing upwards, a block of 40 in a room of 100 has its top at 100 for an alignment of
  // 1 and at 70 for 0.5.
  float top = low.y + block.height() + (room.y - block.height()) * alignment(align_, 1);
  float left = low.x + (room.x - block.lines[line].width) * alignment(align_, 0);
  return {left, top - block.lineHeight * float(line) - block.ascent};
}

Vec2 Text::placeOf(int byte) const {
  float size;
  const TextBlock& block = shownBlock(size);
  for (size_t i = 0; i < block.lines.size(); ++i) {
    const TextLine& line = block.lines[i];
    // At a soft break the end of one line is the same byte as the start of the next; the cursor
    // then stands at the end of the upper line.
    if (byte > line.to && i + 1 < block.lines.size()) continue;
    Vec2 at = lineStart(block, i) + Vec2(0, block.ascent - block.lineHeight / 2);
    float x = line.width;
    for (const Glyph& glyph : line.glyphs)
      if (glyph.byte >= byte) {
        x = glyph.at.x;
        break;
      }
    return at + Vec2(x, 0);
  }
  return rect().center();
}

int Text::byteAt(Vec2 local) const {
  float size;
  const TextBlock& block = shownBlock(size);
  float top = lineStart(block, 0).y + block.ascent;
  size_t row = size_t(std::clamp(int((top - local.y) / block.lineHeight), 0, int(block.lines.size()) - 1));
  float x = local.x - lineStart(block, row).x;
  for (const Glyph& glyph : block.lines[row].glyphs)
    if (x < glyph.at.x + glyph.advance / 2) return glyph.byte;
  return block.lines[row].to;
}

// ---- drawing

void Text::fill(FlatMesh& mesh, Color color) {
  float size;
  const TextBlock& block = shownBlock(size);
  do {  // once more when the texture of glyphs was full and begun anew
    mesh.clear();
    // Noted before the glyphs are fetched: if fetching begins a new texture the numbers differ,
    // and the mesh with places in the old one is filled again.
    shownTexture_ = glyphTextureNumber();
    fillOutline(mesh, block, size, color.a);
    fillGlyphs(mesh, block, size, {}, nullptr);
  } while (stale());
}

void Text::fillOutline(FlatMesh& mesh, const TextBlock& block, float size, float alpha) const {
  if (outline_.a <= 0) return;
  Color edge = outline_ * Color(Vec3(tint()), alpha);
  float width = std::max(size * 0.05f, 1.0f);
  constexpr float large = 48;  // between four copies of such letters gaps show
  // Each is about 1.4 long, so the twelve copies of a large letter form an even ring.
  constexpr Vec2 ways[] = {{1, 1}, {1.37f, 0.37f}, {0.37f, 1.37f}};
  for (Vec2 way : std::span(ways).first(size < large ? 1 : 3))
    for (Vec2 side : {Vec2(-1, -1), Vec2(1, -1), Vec2(-1, 1), Vec2(1, 1)})
      fillGlyphs(mesh, block, size, way * side * width, &edge);
}

/// `over` replaces all colours.
void Text::fillGlyphs(
    FlatMesh& mesh, const TextBlock& block, float size, Vec2 shift, const Color* over) const {
  Canvas* canvas = rect().canvas();
  float scale = (canvas ? canvas->scale() : 1) * shownScale();
  Color own = inkOf(color());
  std::vector<Color> inks;
  inks.reserve(colours_.size());
  for (const Coloured& part : colours_)
    inks.push_back(part.color.r < 0 ? own : inkOf(part.color, isDark(own)));
  auto colorOf = [&](const Glyph& glyph) {
    Color color = own;
    // The marks stand in rising order of bytes, so the last one that does not lie behind the glyph
    // counts.
    for (size_t i = 0; i < inks.size(); ++i)
      if (colours_[i].from <= glyph.byte) color = inks[i];
    return packColor(color * tint());
  };
  uint32_t plain = packColor(over ? *over : own * tint());
  for (size_t i = 0; i < block.lines.size(); ++i) {
    Vec2 start = (lineStart(block, i) + shift) * scale;  // in pixels, which make letters sharp
    // Rounded once for the line, so that its letters share one row of pixels.
    start.y = std::round(start.y);
    for (const Glyph& glyph : block.lines[i].glyphs) {
      if (!glyph.face) continue;
      // Places go in quarters of a pixel: 10.3 gives 41, which is picture 1 at pixel 10, so 10.25.
      int quarters = int(std::floor((start.x + glyph.at.x * scale) * 4 + 0.5f));
      const GlyphPicture& picture = glyphPicture(glyph, size * scale, quarters & 3);
      if (picture.high.x <= picture.low.x) continue;
      Vec2 at(quarters >> 2, start.y + std::round(glyph.at.y * scale));
      mesh.quad((at + picture.low) / scale, (at + picture.high) / scale, picture.uv,
                over || colours_.empty() ? plain : colorOf(glyph));
    }
  }
}

}  // namespace engine
