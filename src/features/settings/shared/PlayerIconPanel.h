#pragma once
#include "config/General.h"
#include "ui/common.h"

namespace UI::View {

struct UIPlayerIcon : IUIScrollItem {
  Child<Node> AvatarObj{this, "AvatarObj"};
  Child<Image> Icon{this, "AvatarObj/Icon"};
  Child<Node> AvatarActived{this, "AvatarObj/AvatarActived"};
  Child<Node> Frames{this, "Frames"};
  Child<Node> FramesActived{this, "Frames/FramesActived"};
  Child<Image> ImageFrames{this, "Frames/ImageFrames"};
};

struct UIPlayerIconPanel : GameView {
  Child<Button> BtnClose{this, "BtnClose"};
  Child<Button> BtnOK{this, "BtnOK"};
  Children<UIToggle> TabGroud{this, "TabGroud"};
  Child<Node> AvatarScrollView{this, "AvatarScrollView"};
  Child<Node> AvatarContent{this, "AvatarScrollView/Viewport/AvatarContent"};
  Child<Node> FrameScrollView{this, "FrameScrollView"};
  Child<Node> FrameContent{this, "FrameScrollView/Viewport/FrameContent"};
  Child<Image> ImageAvatar{this, "SelectedAvatar/ImageAvatar"};
  Child<Image> ImageFrames{this, "SelectedAvatar/ImageFrames"};
  Child<Text> TextDesc{this, "SelectedAvatar/TextDesc"};
};

}  // namespace UI::View

namespace Kiv::UI {

enum class IconType : int { PlayIcon = 0, ClanIcon = 1, Max = 2 };
enum class IconPanelTabType : int { Icon = 0, Frame = 1, Max = 2 };

/// What the picker is opened with. Both lists hold first what is about avatars, then what is about frames.
struct PlayerIconPanelData : Object {
  IconType iconType = IconType::PlayIcon;
  List<int> selectIcon;  ///< the picker writes its choice here
  List<Map<int, Ref<ConfigPlayerAvatar>>> iconConfig;

  /// With the game's tables for players or for clans.
  static Ref<PlayerIconPanelData> Of(IconType type, int avatar, int frame);
  /// The text that says why the player may not have this pair; empty when he may.
  std::string Refusal(int avatar, int frame, bool isVip) const;
};

/// One avatar or frame to pick.
class PlayerIcon : public UI::View::UIPlayerIcon {
 public:
  Ref<ConfigPlayerAvatar> configPlayerAvatar;
  IconPanelTabType type = IconPanelTabType::Icon;
  Action<PlayerIcon&> OnIconClick;

  void OnInitialize() override;
  void SetIconData(const Ref<ConfigPlayerAvatar>& row, const std::string& folder);
  void SetSelectActive(bool selected);

 private:
  Ref<AccountModel> accountModel;
};

/// Picks the player's portrait or a clan's emblem, with a frame. It saves nothing and refuses nothing; its
/// opener closes it.
class PlayerIconPanel : public Shows<Ref<PlayerIconPanelData>, UI::View::UIPlayerIconPanel> {
 public:
  Action<int, int> OnOk;  ///< avatar and frame

  void OnInitialize() override;
  void SetPlayerIconSelectStatus(IconPanelTabType list, int id);
  void SelectPlayerIcon(PlayerIcon& cell);
  void OnTabChange(const Ref<UIToggle>& toggle, int index);
  void InitPlayerIcon();

 private:
  List<int>& selectIcons() const { return mPlayerIconPanelData->selectIcon; }
  bool isForClan() const { return mPlayerIconPanelData->iconType == IconType::ClanIcon; }
  std::string atlasPath() const { return isForClan() ? "Clan/Sprite/" : "PlayerIcon/"; }
  void stackPreviews();

  Ref<PlayerIconPanelData> mPlayerIconPanelData;
  Ref<ToggleMgr> toggleMgr;
  List<Ref<PlayerIcon>> playerAvatars;  // of both lists
};

}  // namespace Kiv::UI
