/*
 * Lets the player choose an avatar and a frame from two lists of cells, with a preview of the
 * pair. `Of` packs the tables and the current choice, the panel builds a cell per row, and a tap
 * on a cell goes through `SelectPlayerIcon` to `SetPlayerIconSelectStatus`, which writes the
 * choice into that data. OK passes the pair to the opener, who can ask `Refusal` whether the
 * player may have it. In both lists of the data, place 0 is the avatar and place 1 the frame,
 * matching `IconPanelTabType`.
 */
#include "features/settings/shared/PlayerIconPanel.h"

#include "config/Lookup.h"
#include "framework/assets/ImageLoader.h"

ENGINE_CLASS(Kiv::UI::PlayerIconPanelData, (), (iconType, selectIcon, iconConfig))

namespace Kiv::UI {
namespace {

// A missing row counts as open to everyone.
bool isForVips(const Ref<ConfigPlayerAvatar>& row) { return row && row->unlockCondition == 1; }

void showInItsSize(const Ref<Image>& image, const std::string& address) {
  // Set before the picture is requested, so that the loader knows it by the time loading ends.
  image->node().componentOrAdd<ImageLoader>()->SetNativeSizeAfterLoad = true;
  ShowPicture(image, address);
}

}  // namespace

Ref<PlayerIconPanelData> PlayerIconPanelData::Of(IconType type, int avatar, int frame) {
  auto data = make<PlayerIconPanelData>();
  data->iconType = type;
  data->selectIcon = {avatar, frame};
  if (type == IconType::ClanIcon)
    data->iconConfig = {tables().ClanAvatar, tables().ClanAvatarFrame};
  else
    data->iconConfig = {tables().PlayerAvatar, tables().PlayerAvatarFrame};
  return data;
}

// VIP players pass at once. For others the avatar is tested first, so a pair with both parts
// reserved reports just the avatar.
std::string PlayerIconPanelData::Refusal(int avatar, int frame, bool isVip) const {
  if (isVip) return {};
  if (isForVips(iconConfig[0].find(avatar))) return "TEXT_SETTINGS_AVATARS_TIP";
  if (isForVips(iconConfig[1].find(frame))) return "TEXT_SETTINGS_FRAMES_TIP";
  return {};
}

// A cell

void PlayerIcon::OnInitialize() {
  accountModel = mvc->Find<AccountModel>();
  // Serves both halves of the cell, as only one is visible. It reads `OnIconClick` at the tap,
  // because the panel assigns that after creating the cell.
  Action<> tapped{this, [this] { OnIconClick(*this); }};
  OnTap(Icon, tapped);
  OnTap(Frames, tapped);
}

// Needs `type` to be set beforehand, since it decides which half of the cell is shown and filled.
void PlayerIcon::SetIconData(const Ref<ConfigPlayerAvatar>& row, const std::string& folder) {
  if (!row) return;
  configPlayerAvatar = row;
  bool isFrame = type == IconPanelTabType::Frame;
  Frames->setActive(isFrame);
  AvatarObj->setActive(!isFrame);
  Ref<Image> image = isFrame ? ImageFrames : Icon;
  showInItsSize(image, folder + row->icon);
  // Being closed changes only the look: the cell can still be picked and previewed, and `Refusal`
  // gives the verdict on the pair.
  bool isClosed = isForVips(row) && !accountModel->IsVip();
  if (isForVips(row)) UIComponentExtensions::DOGray(image, isClosed);
  if (auto lock = node().child("Lock")) lock->setActive(isClosed);  // not all content has drawn one
}

void PlayerIcon::SetSelectActive(bool selected) {
  (type == IconPanelTabType::Frame ? FramesActived : AvatarActived)->setActive(selected);
}

// The panel

void PlayerIconPanel::OnInitialize() {
  OnTap(BtnClose, {this, &PlayerIconPanel::OnCloseClick});
  OnTap(BtnOK, {this, [this] { OnOk(selectIcons()[0], selectIcons()[1]); }});
  // Everything below reads the choice and the tables through this member, so it has to come first.
  mPlayerIconPanelData = shown();
  InitPlayerIcon();
  SetPlayerIconSelectStatus(IconPanelTabType::Icon, selectIcons()[0]);
  // Each of these two calls writes the description, so the panel opens with that of the frame if
  // its row is in the list.
  SetPlayerIconSelectStatus(IconPanelTabType::Frame, selectIcons()[1]);
  toggleMgr = make<ToggleMgr>(TabGroud.all());
  toggleMgr->OnActive = {this, &PlayerIconPanel::OnTabChange};
  toggleMgr->Active(0);
}

void PlayerIconPanel::InitPlayerIcon() {
  auto layout = GetDependency("UI/Setting/PlayerIcon");
  for (IconPanelTabType list : {IconPanelTabType::Icon, IconPanelTabType::Frame}) {
    Ref<Node> parent = list == IconPanelTabType::Icon ? AvatarContent : FrameContent;
    for (const auto& [id, row] : mPlayerIconPanelData->iconConfig[int(list)]) {
      Ref<PlayerIcon> cell = playerAvatars.add(InstantiateViewComponent<PlayerIcon>(layout, parent));
      cell->OnIconClick = {this, &PlayerIconPanel::SelectPlayerIcon};
      // Frames in the cells shrink to 0.6 of their size for clans and keep it for players.
      cell->ImageFrames->node().setLocalScale(Vec3(isForClan() ? 0.6f : 1));
      cell->type = list;
      cell->SetIconData(row, atlasPath());
    }
  }
}

void PlayerIconPanel::SelectPlayerIcon(PlayerIcon& cell) {
  SetPlayerIconSelectStatus(cell.type, cell.configPlayerAvatar->id);
}

// Changes one half of the pair: with {3, 2} chosen, picking avatar 5 gives {5, 2} and leaves the
// frame's marks alone. An id without a cell is still stored, but then no cell of that list is
// marked and the preview stays as it was.
void PlayerIconPanel::SetPlayerIconSelectStatus(IconPanelTabType list, int id) {
  // Leaves before the value is used as an index into the pair.
  if (list >= IconPanelTabType::Max) return logError(format("设置玩家头像，选项卡类型越界：{0}", list));
  selectIcons()[int(list)] = id;
  for (const Ref<PlayerIcon>& cell : playerAvatars) {
    if (cell->type != list) continue;
    const ConfigPlayerAvatar& row = *cell->configPlayerAvatar;
    cell->SetSelectActive(row.id == id);
    if (row.id != id) continue;
    showInItsSize(list == IconPanelTabType::Icon ? ImageAvatar : ImageFrames, atlasPath() + row.icon);
    TextDesc->setText(row.desc);
  }
  stackPreviews();
}

/// A portrait lies under its frame, an emblem on it.
void PlayerIconPanel::stackPreviews() {
  Node& lower = (isForClan() ? ImageFrames : ImageAvatar)->node();
  Node& upper = (isForClan() ? ImageAvatar : ImageFrames)->node();
  // Moves a node only when the order is wrong, so repeated calls do not swap the two back. With
  // the lower at 1 and the upper at 0, the lower goes to 0; with 0 and 1 nothing happens.
  if (lower.index() > upper.index()) lower.setIndex(upper.index());
}

void PlayerIconPanel::OnTabChange(const Ref<UIToggle>&, int index) {
  AvatarScrollView->setActive(index == int(IconPanelTabType::Icon));
  FrameScrollView->setActive(index == int(IconPanelTabType::Frame));
}

}  // namespace Kiv::UI
