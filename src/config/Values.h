#pragma once
#include "config/Heroes.h"
#include "framework/Prelude.h"

namespace Kiv::Config {

/// Reads texts of the tables that hold several numbers.
struct ConfigValueParser {
  /// Numbers separated by commas; none in an empty text. Anything else fails.
  static List<int> IntArrayParse(const std::string& text);
  /// Pairs in parentheses, as in "(1,2) (3,4)".
  static List<Vec2> PonitsParse(const std::string& text);
};

struct ConfigExtentions {
  /// An attribute's value as players read it: as it is, or as a percentage.
  static std::string ToNumString(const Ref<ConfigAttrName>& attribute, int value);
  static std::string ToNumString(const Ref<ConfigAttrName>& attribute, float value);
};

}  // namespace Kiv::Config
