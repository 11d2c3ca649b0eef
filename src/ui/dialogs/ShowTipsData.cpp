/*
 * Builds a tip request at its icon's place on the screen and sends it, equipment under a notify id
 * of its own, other types under the common one.
 */
#include "ui/dialogs/ShowTipsData.h"

#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

ENGINE_CLASS(Kiv::UI::ShowTipsData, (), (type, data, dataEx, pos))

namespace Kiv::UI {

Ref<ShowTipsData> ShowTipsData::For(ShowTipType type, Value data, const Ref<Graphic>& icon) {
  auto asked = make<ShowTipsData>(type, std::move(data), Vec2(0));
  asked->icon = icon;
  asked->FollowIcon();
  return asked;
}

bool ShowTipsData::FollowIcon() {
  // Without an icon, or once it is gone, pos stays as it was.
  if (!icon) return false;
  Vec2 before = pos;
  pos = Canvas::toScreen(icon->node().position(), icon->rect());
  return pos != before;
}

void ShowTipsData::Post() {
  NotifyHelper::Send(
      type != ShowTipType::Equipment
          ? GameNotifyIds::SCENE_SHOWTIPS
          : GameNotifyIds::SCENE_SHOW_EQUIP_DETAIL_INFO,
      Ref<ShowTipsData>(this));
}

}  // namespace Kiv::UI
