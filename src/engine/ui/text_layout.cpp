/*
 * Turns a text into lines of placed glyphs. layoutText() cuts it at line ends; for each piece a
 * Paragraph gives every character a face and a direction, finds the breaks from measured advances
 * and then shapes line by line with HarfBuzz, in the order seen on screen. Inside a Paragraph
 * places are indices of characters, while lines and glyphs carry bytes of the whole text. With the
 * null backend or without faces, layoutCounted() does the work by counting.
 */
#include <fribidi.h>
#include "engine/core/utf8.h"
#include "engine/ui/font_face.h"

namespace engine {
namespace {

// One code point with what the steps find out about it. The advance stays 0 unless measure() runs,
// which only breaking at a width needs.
struct Character {
  char32_t code;
  int byte;
  uint8_t level = 0;  // odd: read from right to left
  Font::Face* face = nullptr;
  float advance = 0;
};
using Characters = std::vector<Character>;

/// A stretch that one call can shape: same face, same direction.
struct Run {
  size_t from, to;
};

bool breaksAnywhere(char32_t c) {  // scripts without spaces
  return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xAC00 && c <= 0xD7AF) || (c >= 0xF900 && c <= 0xFAFF) ||
         (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF) || (c >= 0x0E00 && c <= 0x0EFF);
}
bool staysWithPrevious(char32_t c) {  // closing marks do not begin a line
  constexpr std::u32string_view marks = U"、。，．！？：；）」』】》〉”’…ー,.!?:;)%";
  return marks.find(c) != marks.npos;
}
bool staysWithNext(char32_t c) {  // opening marks do not end one
  constexpr std::u32string_view marks = U"（「『【《〈“‘(";
  return marks.find(c) != marks.npos;
}
bool isSkinTone(char32_t c) { return c >= 0x1F3FB && c <= 0x1F3FF; }
bool addsToPrevious(char32_t c) {  // accents, and what changes an emoji
  return (c >= 0x0300 && c <= 0x036F) || (c >= 0xFE00 && c <= 0xFE0F) || c == 0x200D || isSkinTone(c);
}
bool isRightToLeft(char32_t c) { return (c >= 0x0590 && c <= 0x08FF) || (c >= 0xFB1D && c <= 0xFEFC); }

class Paragraph {
 public:
  Paragraph(std::string_view text, int firstByte, const std::vector<Font::Face*>& faces, float size)
      : size_(size) {
    for (std::string_view rest = text; !rest.empty();) {
      int byte = firstByte + int(text.size() - rest.size());
      characters_.push_back({takeCharacter(rest), byte});
    }
    chooseFaces(faces);
    findDirections();
  }

  void breakInto(TextBlock& block, float width, int endByte) {
    if (width > 0) measure();
    size_t from = 0;
    // Runs once even for an empty paragraph, which so gives a line without glyphs and keeps its
    // height.
    do {
      size_t to = width > 0 ? lineEnd(from, width) : characters_.size();
      TextLine line = shapeLine(from, to);
      line.from = from < characters_.size() ? characters_[from].byte : endByte;
      line.to = to < characters_.size() ? characters_[to].byte : endByte;
      block.width = std::max(block.width, line.width);
      block.lines.push_back(std::move(line));
      from = to;
    } while (from < characters_.size());
  }

 private:
  void chooseFaces(const std::vector<Font::Face*>& faces) {
    Font::Face* last = faces.front();
    for (Character& character : characters_) {
      // Blanks and accents keep the face before them, so that a run is not cut there and an accent
      // is shaped together with its letter.
      if (!isSpace(character.code) && !addsToPrevious(character.code)) {
        auto able = std::ranges::find_if(faces, [&](Font::Face* face) { return face->has(character.code); });
        last = able == faces.end() ? faces.front() : *able;
      }
      character.face = last;
    }
  }

  void findDirections() {
    // The levels then stay 0, from left to right; the same holds if FriBidi fails below.
    if (std::ranges::none_of(characters_, [](const Character& c) { return isRightToLeft(c.code); })) return;
    std::vector<FriBidiChar> codes;
    for (const Character& character : characters_) codes.push_back(character.code);
    auto count = FriBidiStrIndex(codes.size());
    std::vector<FriBidiCharType> types(codes.size());
    std::vector<FriBidiBracketType> brackets(codes.size());
    std::vector<FriBidiLevel> levels(codes.size());
    fribidi_get_bidi_types(codes.data(), count, types.data());
    fribidi_get_bracket_types(codes.data(), count, types.data(), brackets.data());
    FriBidiParType base = FRIBIDI_PAR_ON;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &base, levels.data()))
      return;
    for (size_t i = 0; i < characters_.size(); ++i) characters_[i].level = uint8_t(levels[i]);
  }

  void measure() {
    for (const Run& run : runs(0, characters_.size()))
      shape(run, [&](const hb_glyph_info_t& info, const hb_glyph_position_t&, float advance) {
        // A ligature's whole advance goes to its first character and the others keep 0; several
        // glyphs of one character add up.
        characters_[info.cluster].advance += advance;
      });
  }

  size_t lineEnd(size_t from, float width) const {
    float used = 0;
    size_t lastBreak = from;
    for (size_t i = from; i < characters_.size(); ++i) {
      const Character& character = characters_[i];
      bool space = isSpace(character.code);
      if (i > from && !space) {
        char32_t before = characters_[i - 1].code;
        bool open = isSpace(before) || breaksAnywhere(character.code) || breaksAnywhere(before);
        if (open && !staysWithPrevious(character.code) && !staysWithNext(before)) lastBreak = i;
      }
      used += character.advance;
      // Blanks may hang over the end. A word without a break is cut, but after one character at
      // least, or breakInto() would not get on. With 10 for each letter and a width of 50, "ab
      // cdef" runs over at e and goes back to c.
      if (used > width + 0.01f && !space && i > from) return lastBreak > from ? lastBreak : i;
    }
    return characters_.size();
  }

  // Shapes the line anew, since letters may join differently at a break. Blanks are dropped for
  // the glyphs only: the byte range that breakInto() stores still holds them.
  TextLine shapeLine(size_t from, size_t to) {
    while (to > from && isSpace(characters_[to - 1].code)) --to;  // blanks at the end take no room
    auto pieces = runs(from, to);
    reorder(pieces);
    TextLine line;
    for (const Run& run : pieces)
      shape(run, [&](const hb_glyph_info_t& info, const hb_glyph_position_t& place, float advance) {
        const Character& character = characters_[info.cluster];
        float unit = size_ / float(character.face->face->units_per_EM);
        Vec2 offset = Vec2(place.x_offset, place.y_offset) * unit;
        line.glyphs.push_back(
            {character.face, info.codepoint, Vec2(line.width, 0) + offset, advance, character.byte});
        // The offset shifts a glyph but not the pen, so the next one starts after the advance
        // alone.
        line.width += advance;
      });
    return line;
  }

  std::vector<Run> runs(size_t from, size_t to) const {
    std::vector<Run> runs;
    for (size_t i = from; i < to; ++i) {
      bool same =
          i > from && characters_[i].face == characters_[i - 1].face &&
          characters_[i].level == characters_[i - 1].level;
      if (same)
        runs.back().to = i + 1;
      else
        runs.push_back({i, i + 1});
    }
    return runs;
  }

  /// From reading order to the order on screen: from the highest level down, each stretch is turned round.
  void reorder(std::vector<Run>& runs) const {
    uint8_t highest = 0;
    for (const Run& run : runs) highest = std::max(highest, characters_[run.from].level);
    // Runs of levels 0, 1, 2, 1 end up as first, fourth, third, second. Only whole runs change
    // places: inside a run from right to left HarfBuzz already gives the glyphs in screen order.
    for (int level = highest; level > 0; --level)
      for (size_t i = 0; i < runs.size(); ++i) {
        size_t end = i;
        while (end < runs.size() && characters_[runs[end].from].level >= level) ++end;
        std::reverse(runs.begin() + ptrdiff_t(i), runs.begin() + ptrdiff_t(end));
        i = std::max(i, end);
      }
  }

  template <class Each>
  void shape(const Run& run, Each&& each) const {
    // One buffer serves all calls, so the callback must not shape anything itself, and two threads
    // must not shape at once.
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    for (size_t i = run.from; i < run.to; ++i) {
      constexpr char32_t unseen = 0xFE0F;  // letters have one colour, and so have our emoji
      char32_t code = characters_[i].code;
      // The index goes along as the cluster, by which the callbacks find a glyph's character
      // again.
      hb_buffer_add(buffer, isSkinTone(code) ? unseen : code, uint32_t(i));
    }
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_set_direction(buffer, characters_[run.from].level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    // Fills in only what is still unset, such as the script, so the direction from the level has
    // to be set before.
    hb_buffer_guess_segment_properties(buffer);
    Font::Face& face = *characters_[run.from].face;
    hb_shape(face.shaper, buffer, nullptr, 0);
    unsigned count = 0;
    auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    auto* places = hb_buffer_get_glyph_positions(buffer, &count);
    float unit = size_ / float(face.face->units_per_EM);
    for (unsigned i = 0; i < count; ++i) each(infos[i], places[i], float(places[i].x_advance) * unit);
  }

  Characters characters_;
  float size_;
};

/// Half the size for each character, whatever it is: what tests can count.
TextBlock layoutCounted(const std::string& text, float size, float width) {
  TextBlock block{.lineHeight = size * 1.2f, .ascent = size};
  // Size 20 makes each character 10 wide, so a width of 50 takes five. The small addend keeps a
  // quotient just under a whole number from losing one.
  int perLine = width > 0 ? std::max(int(width / (size / 2) + 0.001f), 1) : INT32_MAX;
  TextLine line;
  int count = 0, byte = 0;
  // Ends the line at byte, which must be up to date. The next line starts one further after a line
  // end, and at the same byte after a soft break.
  auto finish = [&](int next) {
    line.to = byte;
    line.width = float(count) * size / 2;
    block.width = std::max(block.width, line.width);
    block.lines.push_back(line);
    line = {.from = next};
    count = 0;
  };
  for (std::string_view rest = text; !rest.empty();) {
    byte = int(text.size() - rest.size());
    char32_t character = takeCharacter(rest);
    if (character == '\n') {
      finish(byte + 1);
      continue;
    }
    // Asked before a character is added, so a text that just fills its line leaves no empty one
    // behind.
    if (count == perLine) finish(byte);
    line.glyphs.push_back({.at = {float(count) * size / 2, 0}, .advance = size / 2, .byte = byte});
    ++count;
  }
  byte = int(text.size());
  finish(byte);
  return block;
}

}  // namespace

TextBlock layoutText(const std::string& text, const Ref<Font>& font, float size, float width) {
  auto faces = facesFor(font);
  if (gpu::backend().name() == "null" || faces.empty()) return layoutCounted(text, size, width);
  // The first face sets the line height, also where letters come from another, so lines stay
  // evenly spaced.
  TextBlock block{.lineHeight = faces[0]->lineHeight * size, .ascent = faces[0]->ascent * size};
  size_t from = 0;
  while (true) {
    size_t end = std::min(text.find('\n', from), text.size());
    Paragraph(std::string_view(text).substr(from, end - from), int(from), faces, size)
        .breakInto(block, width, int(end));
    // A text that closes with a line end takes one more round: from then equals the size, and the
    // empty paragraph adds an empty last line.
    if (end == text.size()) return block;
    from = end + 1;
  }
}

}  // namespace engine
