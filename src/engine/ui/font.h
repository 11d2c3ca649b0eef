#pragma once
#include "engine/assets/asset.h"
#include "engine/render/texture.h"

namespace engine {

/// A typeface. Characters that it lacks come from the standard fonts.
class Font : public Asset {
 public:
  struct Face;

  /// Throws a Failure when the bytes are no font.
  explicit Font(std::string bytes);
  explicit Font(std::unique_ptr<Face> face);
  ~Font() override;

  Face& face() const { return *face_; }

 private:
  std::unique_ptr<Face> face_;
};

/// The fonts of the device, by file, the first one for whatever names none. Missing files are passed over.
void setStandardFonts(const List<std::string>& files);
/// Another one whenever texts may measure differently than before.
int standardFontsNumber();

struct Glyph {
  Font::Face* face = nullptr;
  uint32_t number = 0;
  Vec2 at;  // of its origin, in units, from the left end of the line's base line
  float advance = 0;
  int byte = 0;  // where its character begins in the text
};

/// A line of a laid out text, from left to right.
struct TextLine {
  std::vector<Glyph> glyphs;
  float width = 0;
  int from = 0, to = 0;  // bytes
};

struct TextBlock {
  std::vector<TextLine> lines;
  float width = 0;  // of the widest line
  float lineHeight = 0;
  float ascent = 0;  // from the base line up
  float height() const { return lineHeight * float(lines.size()); }
};

/// Breaks and shapes a text. Lines break at spaces and between characters of scripts without spaces, and a
/// word that is too long for a line at any character; width 0 breaks only at line ends.
/// With the null renderer each character is half the size wide.
TextBlock layoutText(const std::string& text, const Ref<Font>& font, float size, float width = 0);

/// Pictures of glyphs in one texture.
struct GlyphPicture {
  Vec4 uv{0};
  Vec2 low{0}, high{0};  // in pixels from the glyph's origin
};
/// `quarter` of a pixel further right, from 0 to 3, so that letters stand evenly and sharp.
const GlyphPicture& glyphPicture(const Glyph& glyph, float pixelSize, int quarter);
Ref<Texture> glyphTexture();
/// Counts how often the texture was begun anew: pictures from before are gone.
int glyphTextureNumber();

}  // namespace engine
