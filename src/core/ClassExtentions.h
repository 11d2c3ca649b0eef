#pragma once
#include "config/Enums.h"
#include "framework/Languages.h"
#include "framework/Prelude.h"

namespace Kiv::Game {

// Short forms of the conversions that are used most. `ToLang` comes along.
inline std::string ToMNumber(int num, bool setAmountX = false) {
  return ClassExtentions::ToMNumber(num, setAmountX);
}
inline std::string ToTNumber(double num) { return ClassExtentions::ToTNumber(num); }
inline float ToPercent(float value) { return ClassExtentions::ToPercent(value); }
inline std::string GetNickName(AttributeName attr) { return ClassExtentions::GetNickName(attr); }
inline void SetLevel(Text& label, int level) { ClassExtentions::SetLevel(label, level); }
inline void Scroll2Pos(ScrollView& scrollView, int itemIndex, int itemCount) {
  ClassExtentions::Scroll2Pos(scrollView, itemIndex, itemCount);
}

/// Flags in a number, counted from 1. There are none beyond 32.
struct BitTools {
  static bool Tool_BitTest(int num, int pos) { return num & mask(pos); }

  // For scripts
  static int Tool_BitSet(int num, int pos) { return num | mask(pos); }
  static int Tool_BitClear(int num, int pos) { return num & ~mask(pos); }

 private:
  static int mask(int pos) { return pos < 1 || pos > 32 ? 0 : int(1u << (pos - 1)); }
};

}  // namespace Kiv::Game
