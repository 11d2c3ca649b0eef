#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

enum class ShowTipType { Item, Equipment, MonsterHead };

/// Asks for a tip about the thing that an icon shows (SCENE_SHOWTIPS, SCENE_SHOW_EQUIP_DETAIL_INFO).
struct ShowTipsData : Object {
  ShowTipType type{};
  Value data;      ///< anything that has an ItemFace, or a monster's shape
  int dataEx = 0;  ///< more, for those who show equipment
  Vec2 pos;        ///< on the screen
  Weak<Graphic> icon;

  ShowTipsData() = default;
  ShowTipsData(ShowTipType type, Value data, Vec2 pos) : type(type), data(std::move(data)), pos(pos) {}

  /// With the place of an icon.
  static Ref<ShowTipsData> For(ShowTipType type, Value data, const Ref<Graphic>& icon);
  /// Whether the icon has gone to another place, as on a turned screen; `pos` is the new one then.
  bool FollowIcon();
  /// Sends it to those who show items, or equipment.
  void Post();
};

}  // namespace Kiv::UI
