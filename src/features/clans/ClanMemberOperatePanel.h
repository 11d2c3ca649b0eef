#pragma once
#include "features/clans/ClanBindings.h"
#include "features/clans/ClanModel.h"

namespace Kiv::UI {

/// What the player can do about the member in its data. For an empty record: what he can do about himself.
class ClanMemberOperatePanel : public Shows<Ref<DAOClanMember>, UI::View::UIClanMemberOperatePanel> {
 public:
  static constexpr float BtnHeight = 70;

  Ref<DAOClanMember> clanMember;
  Action<> OnLookMemberInfo;
  Action<const std::string&> OnAddFriend, OnDelFriend;  ///< with his account id

  void OnInitialize() override;
  void OnCloseView();
  void OnPointDepudy() { appoint(ClanPosition::SECOND_BOSS_POSITION); }
  void OnCancelPoint() { appoint(ClanPosition::MEMBER_POSITION); }
  /// A place for scripts.
  void OnPointCommander() {}
  void OnKickClan();
  void OnLookClan();
  void OnQuitClan();

 private:
  /// Answers how many buttons show.
  int offerForMember();
  void appoint(ClanPosition position);
  void closeFor(Action<const std::string&> action);

  Ref<ClanModel> clanModel;
};

}  // namespace Kiv::UI
