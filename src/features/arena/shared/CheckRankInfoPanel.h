#pragma once
#include "assets/ModelShowcase.h"
#include "features/arena/shared/ArenaPlayer.h"
#include "features/friends/FriendModel.h"
#include "features/heroes/shared/HeroEquipSlot.h"
#include "features/heroes/shared/SkillCells.h"
#include "net/records/Profile.h"

enum class UIPlayerInfoType : int {
  Arena = 0,
  AddFriend = 1,
  LookFriend = 2,
  InvitedFriend = 3,
  Pagoda = 4,
  Clan = 5
};

namespace Kiv::UI {

/// The card of another player, with his guard team. Whoever opens it sets the mode and says what the buttons
/// do.
class CheckRankInfoPanel : public Shows<Ref<CheckRankingData>, UI::View::UICheckRankInfoPanel> {
 public:
  Ref<CheckRankingData> checkRankingData;
  UIPlayerInfoType UIType = UIPlayerInfoType::Arena;
  Action<const Ref<CheckRankingData>&> OnSpar, OnConfirmInvited, OnCancelInvited;
  Action<const std::string&> OnAddFriend, OnDeleteFriend;  ///< get the account id

  List<Ref<DAOHero>> currentDAOHeroes;
  List<Ref<GameCharacter>> showHeros;  ///< their models, as far as they are built
  int CurrentHeroIndex = -1;

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;
  void OnClose() override { showHeros.clear(); }
  void Close();
  void SelectArenaPlayer(int index);

 private:
  void askAboutInvitation();
  void InitHeroIcon();
  void InitHeroInfo();
  void SetEquips(DAOHero& member) const;

  Task<> InitModel();
  Task<> CreateShowcaseHero();
  void UpdateHero(int index);

  Ref<DAOHero> selected() const { return currentDAOHeroes[CurrentHeroIndex]; }
  void markSelected();
  void InitHeroSkill();
  void RefreshEquip();
  void UpdateHeroSimpleInfo();
  void RefreshGuardPos();

  void OnLongPressBegin(CommSkillItem& cell);
  void OnLongPressOver(CommSkillItem& cell);

  Ref<FriendModel> friendModel;
  Cells<ArenaPlayer> arenaPlayers;
  Cells<CommSkillItem> heroSkills;
  List<Ref<HeroEquipSlot>> EquipItems;
  List<Ref<UIImageClip>> guardPos;  // by battle slot, from 1

  Ref<Node> showcaseSpace, showcase;  // the stage, and the place of the models on it
  Ref<HeroRotate> heroRotate;
};

}  // namespace Kiv::UI
