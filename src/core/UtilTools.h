#pragma once
#include "core/GameEnums.h"
#include "engine/data.h"
#include "framework/Prelude.h"
#include "net/records/Heroes.h"

namespace engine {
class Node;
}

namespace Kiv::Game {

/// "3/10", the first number in this color; without one both stand plainly.
std::string AmountsText(const Value& first, const Value& second, std::string_view color);
/// Red for who has too little.
std::string RedUnless(bool isEnough, const Value& text);
/// A price, compared with what the player has.
std::string PriceText(Currency currency, int price);

/// Checks of heroes and equipment, and small helpers for nodes, gestures and lines.
struct UtilTools {
  static constexpr int GestureTimeout = 600, GestureDistance = 50, TapDistance = 40;
  static constexpr float RealTolerance = 1e-11f;

  /// Full at the last level.
  static float CaculateHeroExpFillAmount(const DAOHero& hero);

  /// Whether the player can improve a piece right now.
  static bool CheckEquipRise(const Ref<DAOEquipment>& equipment) {
    return CheckUpgrade(equipment) || CheckEnhance(equipment);
  }
  static bool CheckUpgrade(const Ref<DAOEquipment>& equipment);
  static bool CheckEnhance(const Ref<DAOEquipment>& equipment);
  /// A place for scripts: true forbids the upgrade to this item.
  static bool CheckEquipMaxLevelLimit(const Ref<DAOEquipment>& /*equip*/, int /*itemId*/) { return false; }

  static GlobalCategory ConvertEquipSlotTypeToGlobalCategory(EquipSlotEnum slot);
  /// What the player has of what he needs, in short.
  static std::string GetNeedString(int need, int have);

  /// The node itself counts too.
  static Ref<Node> FindChildByName(const Ref<Node>& parent, std::string_view name);
  /// Hidden nodes keep theirs, with all below them.
  static void SetLayer(const Ref<Node>& parent, int layer);
  static void SetParent(const Ref<Node>& parent, const Ref<Node>& child, bool resetScale = true,
                        bool resetPosition = true, bool resetRotation = true);

  static GestureType CheckDirect(Vec2 start, Vec2 end, float threshold);

  static bool IsZero(float r, float tolerance = RealTolerance) { return std::abs(r) <= tolerance; }
  /// Where two lines meet: bit 1 says that it is on the first segment, bit 2 on the second. -1: nowhere.
  static int LineXLine(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3);
  static int LineXLine(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, Vec2& point);

  // Archives and records. Damaged data throws. Folders and archives lie below the folder of saved files, and
  // nothing is unpacked outside of it.
  static bool ZipArchive(const std::string& folder, const std::string& archive);
  /// Takes over the numbers, texts and enumerations that both have by name.
  static void Copy(Object& obj, const JsonValue& json, bool isBasic = false);

  // For scripts
  static float GetHeroExpFillAmount(const DAOHero& hero);
  /// NONE without a weapon in hand.
  static EquipWeaponType GetHeroWeaponId(const Ref<DAOHero>& hero);
  /// The picture of an element; -1 without one.
  static int ElementToIconClipIndex(ElementName element);
  static double GetCountAttrValue(float rate, int attrValue) { return std::ceil(rate * float(attrValue)); }
  static bool IsSpecialType(int type) { return type >= -1 && type <= 2; }
  static bool IsRandom(float chance) { return chance > 0 && chance >= randomFloat(); }
  /// A number below the count of an enumeration's names, such as those of "Kiv.Game.Enum.CharacterType".
  static int RandomEnum(const std::string& enumeration);
  static void TransformReset(const Ref<Node>& node);
  static bool IsRealEqual(float a, float b, float tolerance = RealTolerance) {
    return std::abs(a - b) <= tolerance * std::max(1.0f, std::abs(b));
  }
  /// A record with its class, a list or a plain value as a text, and back.
  static std::string Serialize(const Value& obj);
  static Value Deserialize(const std::string& text);
  /// What a class or its nearest base declares, or none. `kind` is "ViewAttribute" or "SceneAttribute".
  static Value GetAttribute(const std::string& kind, const ClassInfo& type);
  /// What a finger did between two points. Times count in the caller's unit.
  static GestureType CheckGesture(Vec2 begin, Vec2 end, float totalTime, bool returnDetailType = true);
  static Map<std::string, std::string> UnzipArchive(const std::string& zip);
  static void UnzipArchive(const std::string& zip, const std::string& folder);
  static std::string GzipEncode(const std::string& data) { return gzip(data); }
  static std::string GzipDecode(const std::string& data);
};

/// Countdowns as texts.
struct UITools {
  /// 25:01:01
  static std::string formatUITimeHHMMSS(int64_t seconds);
  /// 01d01h01m, 01h01m01s, 01m01s, 01s
  static std::string FormatUITimeDDHHMM(int64_t seconds);

  // For scripts
  /// The same of a span in seconds, whose fraction is dropped.
  static std::string FormatUITimeHHMMSS(double span) { return formatUITimeHHMMSS(int64_t(span)); }
  /// The two greatest parts: 1d 2h, 3m 4s.
  static std::string formatUITime(int days, int hours, int minutes, int seconds);
};

}  // namespace Kiv::Game
