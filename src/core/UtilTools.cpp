/*
 * Holds helpers for the rest of the game: checks whether heroes and equipment can be improved,
 * gesture and line geometry, archives, records as text, and countdown texts. The checks read
 * config rows through GameConfigMgr and the player's holdings through GameContext, and they change
 * neither. Serialize and Deserialize are a pair built on withClasses and fromClasses, which have
 * to agree on the key that carries the class name. Archive and record helpers throw Failure on bad
 * data, while the improvement checks answer false when a config row is missing.
 */
#include "core/UtilTools.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/GameContext.h"
#include "core/IFunctionLocks.h"
#include "engine/scene.h"
#include "engine/script/known.h"
#include "framework/for_scripts/FileTools.h"
#include "framework/Framework.h"
#include "framework/mvc/ViewAttribute.h"
#include "framework/scenes/SceneAttribute.h"

namespace Kiv::Game {
namespace {

constexpr int dayLength = 86400;

// The result of Find is used unchecked, so an IFunctionLocks has to be registered before any
// equipment check runs.
bool isLocked(FunctionID function) {
  return Framework::Instance()->mvc->Find<IFunctionLocks>()->IsFunctionLocked(function);
}

// The corners may come in any order, and points on the border count as inside.
bool within(Vec2 point, Vec2 a, Vec2 b) {
  Vec2 low = glm::min(a, b), high = glm::max(a, b);
  return low.x <= point.x && point.x <= high.x && low.y <= point.y && point.y <= high.y;
}

// Turns a failed result into an exception, so that callers can use the bytes inline. The parameter
// is taken by value so that the bytes can be moved out.
std::string bytesOf(Decoded decoded) {
  if (!decoded) throw Failure(decoded.error);
  return std::move(decoded.bytes);
}

// Walks the folder recursively. `folder` is the path in storage and `prefix` the path inside the
// archive, so b/c.txt below the starting folder gets the name "b/c.txt". Folders get no entry of
// their own, so an empty one leaves no trace.
void collectFiles(const std::string& folder, const std::string& prefix, std::vector<ZipPart>& parts) {
  for (const FileEntry& entry : saved().list(folder)) {
    // Matches anywhere in the name, and for folders too, which are then left out with everything
    // below them.
    if (entry.name.find(".meta") != entry.name.npos) continue;
    std::string path = folder + "/" + entry.name;
    if (entry.isFolder)
      collectFiles(path, prefix + entry.name + "/", parts);
    else
      parts.push_back({prefix + entry.name, *saved().read(path)});
  }
}

// Written by withClasses and looked for by fromClasses. A text saved under another key would come
// back as a plain value instead of a record.
constexpr const char* classKey = "is";

// Only lists are walked here, item by item. The members of a record are left to toJson, and a
// value without class information stays as toJson made it.
JsonValue withClasses(const Value& value) {
  if (value.isList()) {
    boost::json::array items;
    for (const Value& item : value.items()) items.push_back(withClasses(item));
    return items;
  }
  JsonValue json = toJson(value);
  const ClassInfo* type = value.isObject() && value.object() ? classOf(*value.object()) : nullptr;
  if (!type) return json;
  boost::json::object record{{classKey, type->name}};
  // Inserting skips keys that are already there, so the class name stays even if the record has a
  // member called like classKey.
  record.insert(json.as_object().begin(), json.as_object().end());
  return record;
}

Ref<Object> recordFrom(const JsonValue& json) {
  std::string name = textOf(member(json, classKey));
  auto record = create(name);
  if (!record) throw Failure("no record can be made of the class " + name);
  const ClassInfo& type = *classOf(*record);
  // Member offsets count from the address that fromObject returns, which need not be that of the
  // Object base.
  auto* fields = static_cast<char*>(type.fromObject(record.raw()));
  // Members that the JSON lacks keep what create gave them, and keys that match no member are
  // ignored.
  for (const Member& field : type.allMembers())
    if (auto given = find(json, field.name))
      engine::detail::readJson(
          *field.type, fields + field.offset, *given, ReadMode::Lenient, std::source_location::current());
  return record;
}

// The class key is tested first. An object without it goes through toValue like any plain value.
Value fromClasses(const JsonValue& json) {
  if (has(json, classKey)) return recordFrom(json);
  if (!json.is_array()) return toValue(json);
  Values items;
  for (const JsonValue& item : json.as_array()) items.push_back(fromClasses(item));
  return items;
}

/// None for the kinds of members that a text does not stand for.
Opt<Value> scalarFrom(const JsonValue& json, const TypeInfo& type) {
  switch (type.kind) {
    case TypeKind::Text:
      return Value(textOf(json));
    case TypeKind::Bool:
      // Lower case first, so that "True" and "true" read the same.
      return Value(read<bool>(lowerCase(textOf(json))));
    case TypeKind::Floating:
      return Value(read<double>(json));
    case TypeKind::Enum:
      // An enumeration may be given by name or by number: a text that names no enumerator falls
      // through and is read as an integer.
      if (auto named = enumeratorNamed(*type.enumType, textOf(json))) return Value(*named);
      [[fallthrough]];
    case TypeKind::Integer:
      return Value(read<int64_t>(json));
    default:
      return {};
  }
}

}  // namespace

float UtilTools::CaculateHeroExpFillAmount(const DAOHero& hero) {
  auto next = GameConfigMgr::Instance()->FindHeroLevel(int(hero.jobCategory), hero.level + 1);
  return next ? ratio(hero.exp, next->exp) : 1;
}

// Unlike CaculateHeroExpFillAmount, this measures against the row of the hero's present level: at
// level 4 it reads row 4, the other row 5.
float UtilTools::GetHeroExpFillAmount(const DAOHero& hero) {
  auto row = GameConfigMgr::Instance()->FindHeroLevel(int(hero.jobCategory), hero.level);
  return row ? ratio(hero.exp, row->exp) : 1;
}

// Only the first equipment place decides whether the hero is armed. The weapon type then follows
// from his job, not from the piece itself.
EquipWeaponType UtilTools::GetHeroWeaponId(const Ref<DAOHero>& hero) {
  bool armed = hero && !hero->equipments.empty() && hero->equipments[0];
  return armed ? GameConstants::JobWeapon(hero->jobCategory) : EquipWeaponType::NONE;
}

bool UtilTools::CheckUpgrade(const Ref<DAOEquipment>& equipment) {
  if (!equipment || isLocked(FunctionID::FUNCTION_ID_CRAFTING_UPGRADE)) return false;
  auto upgrade = GameConfigMgr::Instance()->FindEquipUpgrade(equipment->configId);
  if (!upgrade) return false;
  auto account = GameContext::Instance()->Account();
  auto have = [&](int item, int count) { return account->FindItemAmountByConfig(item) >= count; };
  // One affordable way is enough. It needs both materials and the coins, and
  // CheckEquipMaxLevelLimit must not forbid the item it leads to.
  return upgrade->parents.any([&](const Ref<ConfigEquipUpgradeSecondItem>& way) {
    return have(way->item1Id, way->item1Count) && have(way->item2Id, way->item2Count) &&
           account->GameAccount->coin >= way->count && !CheckEquipMaxLevelLimit(equipment, way->second);
  });
}

bool UtilTools::CheckEnhance(const Ref<DAOEquipment>& equipment) {
  if (!equipment || isLocked(FunctionID::FUNCTION_ID_CRAFTING_ENHANCE)) return false;
  auto limits = equipment->Enhance();
  if (!limits || equipment->enhanceLevel >= limits->maxEnhanceLevel) return false;
  // Costs are listed under the level to be reached, so a piece at level 3 pays by row 4.
  auto cost = GameConfigMgr::Instance()->FindEnahnceCost(equipment->enhanceLevel + 1);
  auto account = GameContext::Instance()->Account();
  return cost && account->FindItemAmountByConfig(cost->material) >= cost->num &&
         account->GameAccount->coin >= cost->coin;
}

// Works by offset, so both enumerations must list the worn slots in the same order, and
// EquipSlotEnum::WEAPON must be 0 for the weapon slot to land on GlobalCategory::WEAPON.
GlobalCategory UtilTools::ConvertEquipSlotTypeToGlobalCategory(EquipSlotEnum slot) {
  bool worn = slot >= EquipSlotEnum::WEAPON && slot <= EquipSlotEnum::FEET;
  return worn ? GlobalCategory(int(slot) + int(GlobalCategory::WEAPON)) : GlobalCategory::NONE;
}

int UtilTools::ElementToIconClipIndex(ElementName element) {
  bool hasIcon = ElementName::FIRE <= element && element <= ElementName::WOOD;
  return hasIcon ? int(element) - int(ElementName::FIRE) : -1;
}

std::string AmountsText(const Value& first, const Value& second, std::string_view color) {
  return format(color.empty() ? "{0}/{1}" : "<color={2}>{0}</color>/{1}", first, second, std::string(color));
}

std::string RedUnless(bool isEnough, const Value& text) {
  return format(isEnough ? "{0}" : "<color=red>{0}</color>", text);
}

std::string PriceText(Currency currency, int price) {
  // Compares the full price; ToMNumber only affects what is shown.
  bool isEnough = GameContext::Instance()->Account()->FindCurrencyAmount(currency) >= price;
  return RedUnless(isEnough, ToMNumber(price));
}

// The parameters come as need, have but are shown the other way round. Having exactly enough is
// not red.
std::string UtilTools::GetNeedString(int need, int have) {
  return AmountsText(
      ToMNumber(have), ToMNumber(need),
      have < need ? GameConstants::COLOR_CODE16_RED : GameConstants::COLOR_WHITE);
}

int UtilTools::RandomEnum(const std::string& enumeration) {
  const KnownClass* known = findKnown(enumeration);
  if (!known || known->enumerators.empty()) throw Failure(enumeration + " is no enumeration");
  // This is a position among the names. It equals an enumerator's value only where the values run
  // from 0 without gaps.
  return randomInt(0, int(known->enumerators.size()));
}

Ref<Node> UtilTools::FindChildByName(const Ref<Node>& parent, std::string_view name) {
  return parent->name == name ? parent : parent->descendant(name);
}

void UtilTools::TransformReset(const Ref<Node>& node) { node->setLocal({}); }

void UtilTools::SetLayer(const Ref<Node>& parent, int layer) { parent->setLayer(layer, true); }

void UtilTools::SetParent(
    const Ref<Node>& parent, const Ref<Node>& child, bool resetScale, bool resetPosition,
    bool resetRotation) {
  if (!parent || !child) return;
  child->setParent(parent.get(), Place::World);
  // The resets have to follow the change of parent, because local values are measured from the
  // parent.
  if (resetScale) child->setLocalScale(Vec3(1));
  if (resetPosition) child->setLocalPosition(Vec3(0));
  if (resetRotation) child->setLocalEuler(Vec3(0));
}

// Lengths above 40 and below 50 are neither tap nor gesture, which keeps the two apart. A move
// from (0,0) to (30,40) is exactly 50 long and so counts: Up in detail, otherwise Vertical, as 30
// is not more than 40.
GestureType UtilTools::CheckGesture(Vec2 begin, Vec2 end, float totalTime, bool returnDetailType) {
  float distance = glm::distance(begin, end);
  if (totalTime >= GestureTimeout) return GestureType::None;
  if (distance <= TapDistance) return GestureType::Tap;
  if (distance < GestureDistance) return GestureType::None;
  if (returnDetailType) return CheckDirect(begin, end, 0);
  Vec2 way = glm::abs(end - begin);
  return way.x > way.y ? GestureType::Horiontal : GestureType::Vertical;
}

// Equal parts count as vertical, and y grows upwards. With a threshold of 0 even a move of no
// length gets a direction, Down; CheckGesture returns Tap before it could come to that.
GestureType UtilTools::CheckDirect(Vec2 start, Vec2 end, float threshold) {
  if (glm::distance(start, end) < threshold) return GestureType::None;
  Vec2 way = end - start;
  if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? GestureType::Right : GestureType::Left;
  return way.y > 0 ? GestureType::Up : GestureType::Down;
}

int UtilTools::LineXLine(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3) {
  Vec2 point;
  return LineXLine(p0, p1, p2, p3, point);
}

// For (0,0)-(4,4) and (0,4)-(4,0), a is -32, b is 0 and c is -16, which gives the point (2,2) and
// the result 3. If the first segment ends at (1,1), the lines still meet at (2,2), but only the
// second segment holds it, so the result is 2.
int UtilTools::LineXLine(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, Vec2& point) {
  Vec2 first = p1 - p0, second = p3 - p2;
  float a = second.x * -first.y + first.x * second.y;
  // `a` is the cross product of both directions. It is 0 for parallel lines, coinciding ones
  // included, and for a segment without length; `point` is then left as it was.
  if (IsZero(a)) return -1;
  float b = first.y * p0.x - first.x * p0.y, c = second.y * p2.x - second.x * p2.y;
  point = {(first.x * c - second.x * b) / a, (first.y * c - second.y * b) / a};
  return (within(point, p0, p1) ? 1 : 0) + (within(point, p2, p3) ? 2 : 0);
}

Map<std::string, std::string> UtilTools::UnzipArchive(const std::string& zip) {
  ZipReader archive(zip);
  if (!archive) throw Failure(archive.error());
  Map<std::string, std::string> files;
  for (size_t i = 0; i < archive.entries().size(); ++i) {
    const ZipEntry& entry = archive.entries()[i];
    if (entry.isFolder) continue;
    // The map has one value per name, so a second file would silently replace the first.
    if (files.has(entry.name)) throw Failure("the archive holds two files named " + entry.name);
    files.set(entry.name, bytesOf(archive.read(i)));
  }
  return files;
}

void UtilTools::UnzipArchive(const std::string& zip, const std::string& folder) {
  std::string_view target = FileTools::inStorage(folder);
  // The folder is made before unpacking starts, and nothing here removes it again if unpacking
  // fails.
  if (!saved().createFolder(target)) throw Failure("nothing can be unpacked into " + folder);
  if (Unpacked unpacked = unpackZip(zip, saved().path(target)); !unpacked) throw Failure(unpacked.error);
}

bool UtilTools::ZipArchive(const std::string& folder, const std::string& archive) {
  std::vector<ZipPart> parts;
  // Everything is read before the archive is written, so an archive placed in the same folder does
  // not contain itself, though an older one found there is packed along.
  collectFiles(std::string(FileTools::inStorage(folder)), "", parts);
  return FileTools::WriteFile(archive, bytesOf(packZip(parts)));
}

std::string UtilTools::GzipDecode(const std::string& data) { return bytesOf(gunzip(data)); }

std::string UtilTools::Serialize(const Value& obj) { return writeJson(withClasses(obj)); }

// Throws for broken JSON, and through recordFrom also for a class that cannot be created.
Value UtilTools::Deserialize(const std::string& text) {
  ParsedJson json = parseJson(text);
  if (!json) throw Failure(json.error);
  return fromClasses(json.value);
}

// Goes by the members of the object, so other keys in the JSON are ignored, as are members that
// scalarFrom has no value for. When a member refuses its value this throws, and those set before
// it keep their new values.
void UtilTools::Copy(Object& obj, const JsonValue& json, bool) {
  const ClassInfo* type = classOf(obj);
  if (!type) throw Failure(className(obj) + " lists no members");
  for (const Member& field : type->allMembers()) {
    auto given = find(json, field.name);
    auto value = given ? scalarFrom(*given, *field.type) : Opt<Value>();
    if (value && !setMember(obj, field.name, *value))
      throw Failure(std::string(field.name) + " does not take " + value->text());
  }
}

Value UtilTools::GetAttribute(const std::string& kind, const ClassInfo& type) {
  // Only the end of the name is compared, so a namespace in front does no harm.
  if (kind.ends_with("ViewAttribute"))
    if (auto* declared = findViewDeclaration(*type.type)) return make<Box<ViewAttribute>>(*declared);
  if (kind.ends_with("SceneAttribute"))
    if (auto* declared = findSceneAttribute(type)) return make<Box<SceneAttribute>>(*declared);
  return {};
}

std::string UITools::formatUITimeHHMMSS(int64_t seconds) {
  return format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string UITools::FormatUITimeDDHHMM(int64_t seconds) {
  // For 90061 seconds this gives 1 day, 25 % 24 = 1 hour and 1501 % 60 = 1 minute. Once there are
  // days, the seconds are no longer shown.
  int64_t days = seconds / dayLength, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
  if (days > 0) return format(ToLang("{0:D2}d{1:D2}h{2:D2}m"), days, hours, minutes);
  if (hours > 0) return format(ToLang("{0:D2}h{1:D2}m{2:D2}s"), hours, minutes, seconds % 60);
  if (minutes > 0) return format(ToLang("{0:D2}m{1:D2}s"), minutes, seconds % 60);
  return format(ToLang("{0:D2}s"), seconds);
}

std::string UITools::formatUITime(int days, int hours, int minutes, int seconds) {
  struct Part {
    int value;
    const char* sign;
  };
  const Part parts[] = {{days, "d"}, {hours, "h"}, {minutes, "m"}, {seconds, "s"}};
  auto text = [](const Part& part) { return std::to_string(part.value) + part.sign; };
  // Finds the first part that is not 0 and adds only its direct neighbour: 1 day, 0 hours and 5
  // minutes give "1d". Seconds have no neighbour and are handled after the loop, which also yields
  // "0s" for an empty span.
  for (int i = 0; i < 3; ++i)
    if (parts[i].value != 0)
      return text(parts[i]) + (parts[i + 1].value != 0 ? " " + text(parts[i + 1]) : "");
  return text(parts[3]);
}

}  // namespace Kiv::Game
