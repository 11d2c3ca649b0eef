/*
 * Turns numbers into short texts and fractions, and sets labels and scroll positions. The helpers
 * keep no state, so they can be called in any order.
 */
#include "core/ClassExtentions.h"

#include "config/GameConfigMgr.h"
#include "engine/render.h"
#include "engine/ui.h"

namespace Kiv::Game {

std::string ClassExtentions::ToMNumber(int num, bool setAmountX) {
  struct Unit {
    int from, hundredth;
    const char* sign;
  };
  // The largest unit comes first because the first match wins. Whole division cuts to two decimals
  // and never rounds up: 1234567 / 10000 = 123 gives "1.23M", and 12345 / 10 = 1234 gives
  // "12.34K". Below 10000, and for negative numbers, the text has no sign of a unit.
  static constexpr Unit units[] = {
      {1'000'000'000, 10'000'000, "B"}, {1'000'000, 10'000, "M"}, {10'000, 10, "K"}};
  std::string text = numberText(int64_t(num));
  for (const Unit& unit : units)
    if (num >= unit.from) {
      auto hundredths = num / unit.hundredth;
      text = numberText(float(hundredths) / 100) + unit.sign;
      break;
    }
  return setAmountX ? "x" + text : text;
}

std::string ClassExtentions::ToTNumber(double num) { return format("{0:N0}", num); }

// Config values count ten-thousandths: 2500 gives 0.25.
float ClassExtentions::ToPercent(float value) { return value / 10000; }

bool ClassExtentions::IsRandom(float value) { return value >= randomFloat(); }

std::string ClassExtentions::GetNickName(AttributeName attr) {
  return GameConfigMgr::Instance()->FindAttributeNickName(int(attr));
}

void ClassExtentions::SetLevel(Text& label, int level) { label.setText(format("Lv. {0}", level)); }

void ClassExtentions::Scroll2Pos(ScrollView& scrollView, int itemIndex, int itemCount) {
  // Item 5 of 20 gives 0.25, which is 0.25 across but 0.75 upright, where 1 is the top.
  float passed = ratio(itemIndex, itemCount);
  // Lists begin on the left or at the top.
  Vec2 position = scrollView.position();
  if (scrollView.horizontal)
    position.x = passed;
  else
    position.y = 1 - passed;
  scrollView.setPosition(position);
}

Ref<Texture> ClassExtentions::DeCompress(const Ref<Texture>& texture) {
  return make<Texture>(texture->read(), TextureOptions{.mipmaps = true});
}

}  // namespace Kiv::Game
