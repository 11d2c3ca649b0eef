#pragma once
#include <ft2build.h>
#include "engine/ui/font.h"
#include FT_FREETYPE_H
#include <hb.h>

namespace engine {

/// A face in the two libraries that read it. Metrics are fractions of the size.
struct Font::Face {
  std::string bytes;  // empty when the system maps the file
  FT_Face face = nullptr;
  hb_font_t* shaper = nullptr;
  float ascent = 0.8f;
  float lineHeight = 1.2f;

  explicit Face(std::string bytes);
  /// Only what is used of the file is ever read.
  static std::unique_ptr<Face> ofFile(const std::string& path);
  ~Face();
  Face(const Face&) = delete;
  bool has(char32_t character) const { return FT_Get_Char_Index(face, character) != 0; }

 private:
  explicit Face(FT_Face opened);
};

/// The faces that may show a text of this font, in order.
std::vector<Font::Face*> facesFor(const Ref<Font>& font);

}  // namespace engine
