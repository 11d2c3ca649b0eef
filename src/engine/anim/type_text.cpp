/*
 * Reveals a text character by character as a tween. The constructor counts the characters outside
 * colour tags, and each step turns the progress into a number of them, calling the closure only
 * when that number changes.
 */
#include "engine/anim/tween.h"
#include "engine/core/utf8.h"

namespace engine {

namespace {

/// The length of the colour tag that the text begins with, or 0.
size_t tagLength(std::string_view text) {
  // A tag that is never closed by '>' yields 0 and is typed out like ordinary characters.
  if (!text.starts_with("<color=") && !text.starts_with("</color>")) return 0;
  size_t end = text.find('>');
  return end == std::string_view::npos ? 0 : end + 1;
}

class TypedText : public TweenRun {
 public:
  TypedText(Object* owner, std::string text, float seconds, Action<const std::string&> show)
      : TweenRun(owner, seconds), text_(std::move(text)), show_(std::move(show)) {
    // Replaces the default ease, so that characters appear at an even pace.
    ease = Ease::Linear;
    for (std::string_view rest = text_; !rest.empty();) {
      if (size_t tag = tagLength(rest)) {
        rest.remove_prefix(tag);
      } else {
        takeCharacter(rest);
        ++characters_;
      }
    }
  }

 private:
  void begin() override {}

  void show(float progress) override {
    // The small addition lets a product that rounding left at 2.9999 still count as 3; the clamp
    // catches eases that lead beyond the start or end.
    int count = std::clamp(truncate(progress * float(characters_) + 0.001f), 0, characters_);
    if (count == shown_) return;
    shown_ = count;
    show_(count == characters_ ? text_ : firstPart(count));
  }

  // All tags stay, so that every opened one is closed again.
  std::string firstPart(int count) const {
    std::string part;
    part.reserve(text_.size());
    for (std::string_view rest = text_; !rest.empty();) {
      size_t tag = tagLength(rest);
      std::string_view piece = tag ? rest.substr(0, tag) : firstCharacters(rest, 1);
      // Tags do not use up the count: 1 of "<color=red>ab</color>" gives "<color=red>a</color>".
      if (tag || count-- > 0) part += piece;
      rest.remove_prefix(piece.size());
    }
    return part;
  }

  std::string text_;
  Action<const std::string&> show_;
  int characters_ = 0;
  int shown_ = -1;
};

}  // namespace

Tween typeText(const Ref<Object>& owner, std::string text, float seconds, Action<const std::string&> show) {
  Ref<TweenRun> run = make<TypedText>(owner.operator->(), std::move(text), seconds, std::move(show));
  startTween(run);
  return Tween(run);
}

}  // namespace engine
