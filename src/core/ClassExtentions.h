#pragma once
#include "config/Enums.h"
#include "framework/Languages.h"
#include "framework/Prelude.h"

// Small conversions that nearly every view and model uses. `ToLang` comes along.

namespace engine {
class ScrollView;
class Text;
class Texture;
}  // namespace engine

namespace Kiv::Game {

/// A value kept in ten-thousandths as a share: 2500 is 0.25.
inline float ToPercent(int value) { return float(value) / 10000; }
inline float ToPercent(float value) { return value / 10000; }

/// True with this chance; 1 always is.
inline bool IsRandom(float chance) { return chance >= randomFloat(); }

/// A large number in short: 9999, 12.34K, 1.23M, 2.14B. What does not fit is cut off.
std::string ToMNumber(int num, bool setAmountX = false);
/// 1,234,567
std::string ToTNumber(double num);

std::string GetNickName(AttributeName attr);

void SetLevel(Text& label, int level);
/// Brings an item of a list to the beginning of the view, as far as the list reaches.
void Scroll2Pos(ScrollView& scrollView, int itemIndex, int itemCount);
/// A copy whose pixels can be read.
Ref<Texture> DeCompress(const Ref<Texture>& texture);

/// Flags in a number, counted from 1. There are none beyond 32.
struct BitTools {
  static int Tool_BitSet(int num, int pos) { return num | mask(pos); }
  static bool Tool_BitTest(int num, int pos) { return num & mask(pos); }
  static int Tool_BitClear(int num, int pos) { return num & ~mask(pos); }

 private:
  static int mask(int pos) { return pos < 1 || pos > 32 ? 0 : int(1u << (pos - 1)); }
};

}  // namespace Kiv::Game
