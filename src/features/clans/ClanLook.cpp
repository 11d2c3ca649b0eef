#include "features/clans/ClanLook.h"

#include "config/GameConfigMgr.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/ListPlace.h"

namespace Kiv::UI {

namespace {

constexpr const char *emblems = "Clan/Sprite/", *faces = "PlayerIcon/";

void show(const Ref<Image>& image, const char* folder, const Ref<ConfigPlayerAvatar>& row) {
  ShowPicture(image, row ? folder + row->icon : "");
}

}  // namespace

void ShowEmblem(const Ref<Image>& icon, const Ref<Image>& frame, int iconId, int frameId) {
  auto iconRow = GameConfigMgr::Instance()->FindConfigClanAvatar(iconId);
  auto frameRow = GameConfigMgr::Instance()->FindConfigClanAvatarFrame(frameId);
  if (!iconRow) logError(format("家族徽章不存在，id：{0}", iconId));
  if (!frameRow) logError(format("家族框不存在，id：{0}", frameId));
  show(icon, emblems, iconRow);
  show(frame, emblems, frameRow);
}

void ShowAvatar(const Ref<Image>& icon, int iconId) {
  show(icon, faces, GameConfigMgr::Instance()->FindConfigPlayerAvatar(iconId));
}

void ShowAvatar(const Ref<Image>& icon, const Ref<Image>& frame, int iconId, int frameId) {
  ShowAvatar(icon, iconId);
  show(frame, faces, GameConfigMgr::Instance()->FindConfigPlayerAvatarFrame(frameId));
}

std::string RankName(int rank) {
  auto row = GameConfigMgr::Instance()->FindConfigClanTitleActivity(rank);
  return row ? ToLang(row->nameKey) : "";
}

std::string Labelled(std::string_view key, const Value& value) {
  return format(ToLang("{0}:{1}"), ToLang(key), value);
}

bool HasClanOrTell(ClanModel& clans) {
  if (clans.GetMyClanData()) return true;
  Ask::Tell("TEXT_PLEASEJOINCLAN");
  return false;
}

void RemoveRow(const Ref<UIScroller>& list, const Ref<Object>& row) {
  auto isOther = [&](const Value& each) { return each.to<Ref<Object>>() != row; };
  RenewRows(*list, list->GetDatas().where(isOther));
}

void ShowClanUpgrade(ClanMainBuildId building, ClanHuntingType hunts) {
  auto target = make<ConfigJumpPoint>();
  target->level1 = int(building);
  target->level2 = int(hunts);
  NotifyHelper::Send(GameNotifyIds::SHOW_CLANUPGRADE, target);
}

}  // namespace Kiv::UI
