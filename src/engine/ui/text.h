#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/font.h"
#include "engine/ui/layout.h"

namespace engine {

/// Shows a text. `<color=red>`, `<color=#RRGGBB>` and `<color=#RRGGBBAA>` colour a part of it; unknown tags
/// are shown as they stand.
class Text : public Graphic, public LayoutPart {
 public:
  /// Virtual, so that a label can show another text than it was given.
  virtual std::string text() const { return text_; }
  virtual void setText(std::string text);

  Ref<Font> font() const { return font_; }
  void setFont(Ref<Font> font);
  float fontSize() const { return fontSize_; }
  void setFontSize(float size);
  Align align() const { return align_; }
  void setAlign(Align align);
  /// Breaks lines at the rectangle's width; else they run over it.
  bool wraps() const { return wraps_; }
  void setWraps(bool wraps);
  /// Shrinks the text, down to half its size, until it fits the rectangle.
  bool shrinks() const { return shrinks_; }
  void setShrinks(bool shrinks);
  /// A soft line around the letters, for texts over pictures.
  Color outline() const { return outline_; }
  void setOutline(Color outline);

  /// Shows tags as they stand: for names and texts of others.
  bool plain() const { return plain_; }
  void setPlain(bool plain);

  // Right inside the call that changed the text. An empty text is one line high.
  float preferredWidth() const;
  float preferredHeight(float width) const;
  float preferredHeight() const { return preferredHeight(rect().width()); }
  /// Where a cursor in front of this byte stands, in the rectangle's space: the line's middle.
  Vec2 placeOf(int byte) const;
  /// The byte nearest to a place.
  int byteAt(Vec2 local) const;
  float lineHeight() const;

  Component& part() override { return *this; }
  Opt<Extent> extent(int axis) override;

 protected:
  void onCreate() override;
  void onEnable() override;
  void onDestroy() override;
  void fill(FlatMesh& mesh, Color color) override;
  Ref<Texture> texture() const override { return glyphTexture(); }
  bool needsScale() const override { return true; }
  bool stale() const override { return shownTexture_ != glyphTextureNumber(); }

 private:
  struct Coloured {
    int from;  // byte of the shown text
    Color color;
  };

  /// What was laid out last, so that measuring and drawing share the work.
  struct Laid {
    float size = 0;
    float width = -1;
    TextBlock block;
  };

  void changed();
  void readTags() const;
  const TextBlock& laidOut(float size, float width) const;
  const TextBlock& shownBlock(float& size) const;
  Vec2 lineStart(const TextBlock& block, size_t line) const;
  void fillOutline(FlatMesh& mesh, const TextBlock& block, float size, float alpha) const;
  void fillGlyphs(FlatMesh& mesh, const TextBlock& block, float size, Vec2 shift, const Color* over) const;

  std::string text_;
  Ref<Font> font_;
  float fontSize_ = 24;
  Align align_ = Align::Left;
  bool wraps_ = true;
  bool shrinks_ = false;
  bool plain_ = false;
  Color outline_{0};
  int shownTexture_ = -1;

  mutable bool read_ = false;
  mutable std::string shown_;  // without tags
  mutable std::vector<Coloured> colours_;
  mutable Laid unbroken_, broken_;
  mutable int fontsNumber_ = -1;
};

/// Protects a foreign text inside of a text with tags.
std::string escapeTags(std::string_view text);

}  // namespace engine
