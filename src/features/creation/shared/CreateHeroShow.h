#pragma once
#include "assets/HeroConstructer.h"
#include "features/creation/shared/CreationBindings.h"

namespace Kiv::UI {

/// A place for a hero: with him in it, free, or waiting for a higher castle.
class CreateHeroItem : public UI::View::UICreateHeroItem {
 public:
  static constexpr int SHOW_ITEM_NUM = 5;

  Action<> OnAdd;
  Action<int> OnChangeJob, OnSelectHero;   ///< with `Index`
  Ref<Node> HeroShowCase, HeroShowCamera;  ///< shared with every fifth cell
  int Index = 0;                           ///< among the account's heroes
  bool IsFirst = false;                    ///< he was just made
  bool IsHideAdd = false;                  ///< heroes are chosen here, not made
  bool IsActive = false;                   ///< it is within sight
  Ref<DAOHero> daoHero;
  Ref<HeroConstructer> heroMaker;

  void OnInitialize() override;
  void OnViewActive(bool force);
  void OnViewDeactive(bool force) { IsActive = false; }
  void HideAddAndChangJob();
  void RefreshUI();
  /// Of the castle.
  int FindNeedLevel() const;
  void UpdateHeroData();
  Task<> CreateHero(Ref<Node> camera, Ref<Node> showHeroCase);
  Task<> PlayBornEffectAndShow();

 private:
  void film(Node& camera, Node& stand);
  void OnSelect();
};

/// The player's heroes in a row, with the places for more. Five of them at a time stand on a stage of its
/// own.
class CreateHeroShow : public UI::View::UICreateHeroShow {
 public:
  static constexpr int SHOW_ITEM_NUM = CreateHeroItem::SHOW_ITEM_NUM;

  Action<> OnAdd, OnBack;
  Action<int> OnChangeJob, OnSelectHero;  ///< for scripts
  List<Ref<CreateHeroItem>> items;
  int MaxIndex = 0;   ///< the last cell that can be the first in sight
  int ShowIndex = 0;  ///< the first cell in sight
  int index = 0;      ///< where the row rests
  bool isHideBtn = false;
  Ref<Node> showHeroSpace;

  void OnInitialize() override;
  void RefreshView() override;
  void OnHiden() override;
  void OnDestroy() override;

  void InitHeroSpace();
  void DestroyShowHeroSpace();
  void RefreshList(int first, bool force);
  void OnListChange();
  /// Lets the row rest at a whole cell.
  void RefreshLocate();
  void OnWheel(float notches);
  void OnPre();
  void OnNext();
  void RefreshPreNextState();
  void MaxLevelShowInfo();

  // For scripts
  /// Moves to the newest hero.
  void CreateConfirm();
  void HideButton();
  void ShowRed();

 private:
  void makeCells(int count);
  void moveTo(int cell);
  int heroCount() const;
  int wholeCells() const;  ///< that the screen has room for

  int cellWidth = 0;
  TimerHandle tipsTimer_;
};

}  // namespace Kiv::UI
