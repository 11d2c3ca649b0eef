#pragma once
#include "config/Equipment.h"
#include "config/Items.h"
#include "framework/IListRow.h"

// What the player owns.

namespace Kiv::Model::Domain {
class EquipmentInfo;
}

namespace Kiv::Model::Dao {

enum class DressType : int { none = -1, equip = 0, fashion = 1 };
enum class EquipAttrValueType : int { NONE = 0, BASIC = 1, AFFIX = 2 };
enum class RuneSlotShapeEnum : int { NONE = 0, TRIANGLE = 1, CIRCLE = 2, SQUARE = 3, SKILL = 4 };

/// What items and equipment share.
struct DAOItemBase : Object, IListRow {
  int configId = 0;    // equipment also calls it ConfigId
  bool IsNew = false;  // until the player has seen it
  bool IsReplaced = false;

  /// From the configuration; NONE without a row.
  virtual GlobalCategory Category() = 0;
  virtual bool IsEquipment() const = 0;
  /// Takes over what an update may change. A record of the other kind changes nothing.
  virtual void Copy(const DAOItemBase& value) = 0;
};

/// A stack of equal items.
struct DAOItem : DAOItemBase {
  std::string id;
  int amount = 0, level = 0;
  int64_t getTime = 0;
  int expireType = 0;  // 0: never, 1: shows the time left, 2: shows none
  int64_t expireTime = 0;
  bool ForSocket = false;

  Value RowKey() const override { return id; }
  Ref<ConfigItem> Config();
  GlobalCategory Category() override;
  bool IsEquipment() const override { return false; }
  void Copy(const DAOItemBase& value) override;
  /// Whether it has expired. `left` becomes the milliseconds left, where the item shows them, else 0.
  bool OutOfDate(int64_t& left) const;

 private:
  Ref<ConfigItem> config_;
};

struct EquipmentAttr : Object {
  AttributeName id{};
  EquipAttrValueType type{};
  int value = 0;
  bool lockup = false;
};

struct DAOEquipSlot : Object {
  RuneSlotShapeEnum shape{};
  int item = 0;  // the rune or jewel in it; 0 or less: empty
  int itemLevel = 0;

  // For scripts
  /// The picture of its shape.
  int ShapeClipIndex() const { return int(shape) - 1; }
};

/// One piece of equipment.
struct DAOEquipment : DAOItemBase {
  std::string id;
  int enhanceLevel = 0;
  List<Ref<EquipmentAttr>> affixAttrs;
  List<Ref<DAOEquipSlot>> sockets;
  bool forEquip = false;  // a hero wears it
  std::string ownerHero;
  bool forLock = false;
  int dressType = 0;  // a DressType

  bool isFashion() const { return dressType == int(DressType::fashion); }
  Value RowKey() const override { return id; }
  bool IsEquipment() const override { return true; }
  /// The same piece, whatever state each record shows it in.
  bool Equals(const DAOItemBase& other) const;
  void Copy(const DAOItemBase& value) override;

  Ref<ConfigEquipment> Config();
  GlobalCategory Category() override;
  int Star();
  Ref<ConfigEquipGroup> EquipGroup();
  /// Never none: a piece that cannot be enhanced has a row without levels.
  Ref<ConfigEquipEnhanceNew> Enhance();
  void ResetEnhance() { enhance_ = nullptr; }
  int SocketAmount() const;

  /// The attributes above 0 that the piece has by its kind.
  const List<Ref<EquipmentAttr>>& FixedAttrs();
  /// What enhancing to a level adds, at most up to the highest level of the piece.
  int GetAttrEnhanceAdd(int level, AttributeName type);
  int GetAttrEnhanceAdd(int level, AttributeName type, const ConfigEquipEnhanceNew& enhance) const;
  static int GetAttrAddByType(const ConfigEnhanceAttr& band, AttributeName type);

  /// All attributes of the piece, computed.
  Ref<Domain::EquipmentInfo> Info();

  // For scripts
  /// Its id as a number; 0 when it is none.
  int GetHashCode() const { return parseNumber<int>(id).orElse(0); }
  int SalePrice();

 private:
  Ref<ConfigEquipment> config_;
  Ref<ConfigEquipGroup> group_;
  Ref<ConfigEquipEnhanceNew> enhance_;
  Opt<List<Ref<EquipmentAttr>>> fixedAttrs_;
  int rowsOf_ = 0;  // the configId that the rows above belong to
  Ref<Domain::EquipmentInfo> info_;

  void forgetForeignRows();
};

struct DAOCombine : Object {
  std::string id;
  int configId = 0, order = 0;
  int64_t timeAt = 0;
  int num = 0;
};

}  // namespace Kiv::Model::Dao
