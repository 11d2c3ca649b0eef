#pragma once
#include "core/AccountModel.h"
#include "features/teams/FormationHeroItem.h"
#include "features/teams/shared/IFormationPanel.h"

namespace Kiv::Models {
class FormationModel;
}

namespace Kiv::UI {

/// Arranges the team for a kind of battle, the data: cards are dragged between the lists of all heroes and
/// the six places of the team. The panel saves nothing; its opener reads the places.
class FormationPanel : public Shows<DeployType, UI::View::UIFormationPanel>, public IFormationPanel {
 public:
  Action<DeployType> OnBack, OnBattle;
  Action<> OnViewBuff, OnHeal;

  /// The cards on the battle slots, none on a free one.
  const List<Ref<FormationHeroItem>>& GetGoBattleItem() const { return goBattleItem->cards; }
  void SetCostEnegy(int pay);           ///< 0 shows no price
  void RefreshRightItemSelectStatus();  ///< the cards of the lists
  void RefreshLeftItemStatus();         ///< those of the team

  void OnInitialize() override;
  void RefreshView() override;
  void OnShown() override;
  void ShowWaysOut(bool show) override;

  // Buttons
  void OnReturnClick() { OnBack(currentDeployType); }
  void OnGoBattleClick() { OnBattle(currentDeployType); }
  void OnViewBuffClick() { OnViewBuff(); }
  void OnAddHpClick() { OnHeal(); }

  // Pages of the lists
  void OnRigthPageClick() { turnTo(currentPage + 1); }
  void OnLeftPageClick() { turnTo(currentPage - 1); }
  /// Turns to the page of a hero, if he is in that list.
  void HeroItemInPage(int tabIndex, const std::string& id);

  // What happens to a dragged card (FormationDrops.cpp)
  void RightBeginDragHandle(FormationHeroItem& /*card*/) {}
  void RightDragHandle(Vec2 point, FormationHeroItem& card);
  void RightEndDragHandle(Vec2 point, FormationHeroItem& card);
  void LeftDragBeginHandle(FormationHeroItem& card);
  void LeftDragHandle(Vec2 point, FormationHeroItem& card);
  void LeftDragEndHandle(Vec2 point, FormationHeroItem& card);
  void HideSelectBox();
  bool isMoreMaxLimit() const;

  // For scripts
  /// Whether no fighting hero would be left without this one.
  bool isLimitOneHero(const DAOHero& unit) const;

 private:
  static constexpr int Heroes = 0, Npcs = 1;  // the tabs

  void tellHowToArrange();
  void InitToggleMgr();
  void InitUIScrollView();
  void OnHeroItemActive(IUIScrollItem& cell) { initListCard(cell); }
  void OnNpcItemActive(IUIScrollItem& cell) { initListCard(cell); }
  void initListCard(IUIScrollItem& cell);
  void InitHeroAndNpcData();
  void InitGoBattleItem();
  void InitFunctionButton();

  void OnTabChange(const Ref<UIToggle>& toggle, int index);
  void RefreshPage();
  void RefreshPageButton();
  List<Ref<DAOHero>> units(int tab) const;
  int lastPage() const;
  void turnTo(int page);
  Ref<UIScroller> list() const { return initTabIndex == Npcs ? NpcScrollView : HeroScrollView; }

  Ref<FormationHeroItem> CreateGoBattleItem(
      const Ref<Object>& itemTemplate, const Ref<DAOHero>& unit, const Ref<Node>& parent, int slot);
  void putOn(int slot, FormationHeroItem& card);
  int slotAt(Vec2 point) const;
  void light(int slot, bool lit);
  bool isLit(int slot) const;
  void join(const Ref<DAOHero>& unit, int slot);
  void leave(FormationHeroItem& card);
  bool moveToSlotAt(Vec2 point, int from);

  DeployType currentDeployType{};
  Ref<Object> itemTemplate;
  Ref<ToggleMgr> toggleMgr;
  int initTabIndex = Heroes;
  int currentPage = 0;
  Ref<AccountModel> accountModel;
  List<Ref<Node>> Slots;
  Ref<FormationTeam> goBattleItem = make<FormationTeam>();
};

}  // namespace Kiv::UI
