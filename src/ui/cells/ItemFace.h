#pragma once
#include "core/Rewards.h"
#include "engine/ui.h"
#include "framework/Prelude.h"
#include "net/records/Items.h"
#include "ui/dialogs/ShowTipsData.h"

namespace Kiv::UI {

/// What an item, a piece of equipment or a currency looks like, whatever record tells of it:
///
///   ItemFace face = ItemFace::Of(reward);
///   Title->setText(face.name);
///
/// An id that the tables don't know has a face of its own and is logged.
struct ItemFace {
  enum class Kind { Nothing, Unknown, Item, Equipment, Currency };

  Kind kind = Kind::Nothing;
  int id = 0;
  std::string icon;               // address; empty for nothing
  int frame = 0, background = 0;  // pictures of the quality clips, from 0
  std::string name, desc;         // in the player's language
  int amount = 0;
  int level = 0;  // the item's grade
  Value thing;    // what a tip tells about: its row, the player's own piece, a currency

  // Of what the player owns.
  int enhanceLevel = 0;
  bool isNew = false, isWorn = false;
  /// Whether the player can improve the piece right now.
  bool canRise() const;

  /// The name in tips, offers and messages, where content may name a currency otherwise.
  std::string title() const;
  /// Equipment has a tip of its own.
  ShowTipType tipType() const;

  static ItemFace Of(const Ref<DAOEquipment>& equip);
  static ItemFace Of(const Ref<DAOItem>& item);
  static ItemFace Of(const Ref<ConfigEquipment>& row, int id = -1);
  static ItemFace Of(const Ref<ConfigItem>& row, int id = -1, int amount = 0);
  static ItemFace Of(Currency currency, int amount = 0);
  /// What each kind of reward looks like: for a new one the compiler lists the places that must know it.
  /// Bundles and constellation pieces have no face.
  static ItemFace Of(RewardCategory type, int id, int amount);
  static ItemFace Of(GlobalCategory type, int id, int amount);
  static ItemFace Of(const Ref<AwardInfo>& award);
  static ItemFace Of(const Ref<AwardItem>& award);
  static ItemFace Of(const Ref<RewardItem>& reward);
  static ItemFace Of(const Ref<ConfigReward>& reward);
  static ItemFace Of(const Ref<ConfigDropItem>& drop);
  static ItemFace Of(const Ref<ConfigBundleItem>& entry);
  /// Any of these, the id of a reward, or, as scripts write it, "Currency.COIN". `amount` is for items and
  /// currencies that come without one.
  static ItemFace Of(const Value& value, int amount = 0);

  /// A currency as a value for cells and tips, to which a number alone is the id of a reward.
  static Ref<AwardInfo> Money(Currency currency, int amount = 0);
};

/// Shows the picture of an address in an image: of an item, a face, a background.
void ShowPicture(const Ref<Image>& image, const std::string& address);
/// The same for the number or the name of an icon.
void ShowIcon(const Ref<Image>& image, const Value& icon);
std::string IconAddress(int icon);

}  // namespace Kiv::UI
