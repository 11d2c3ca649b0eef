#pragma once
#include "engine/core.h"

namespace engine {
class ScrollView;
class Text;
class Texture;
}  // namespace engine

namespace Kiv::Game::Enum {
enum class AttributeName : int;
}

namespace Kiv::Game {

/// Small conversions that nearly every view and model uses. It stands this low for `ToLang`, which tables and
/// records need; all else has its body, and its short form, in core/ClassExtentions.
struct ClassExtentions {
  /// The text of a key in the player's language.
  static std::string ToLang(std::string_view key);
  static std::string GetNickName(Enum::AttributeName attr);

  /// A large number in short: 9999, 12.34K, 1.23M, 2.14B. What does not fit is cut off.
  static std::string ToMNumber(int num, bool setAmountX = false);
  /// 1,234,567
  static std::string ToTNumber(double num);
  /// A value kept in ten-thousandths as a share: 2500 is 0.25.
  static float ToPercent(float value);

  static void SetLevel(engine::Text& label, int level);
  /// Brings an item of a list to the beginning of the view, as far as the list reaches.
  static void Scroll2Pos(engine::ScrollView& scrollView, int itemIndex, int itemCount);

  // For scripts
  /// True with this chance; 1 always is.
  static bool IsRandom(float value);
  /// A copy whose pixels can be read.
  static engine::Ref<engine::Texture> DeCompress(const engine::Ref<engine::Texture>& texture);
};

inline std::string ToLang(std::string_view key) { return ClassExtentions::ToLang(key); }

}  // namespace Kiv::Game
