#pragma once
#include "features/equipment/EquipUpgradePanel.h"
#include "framework/mvc/IMVCViewManager.h"

// The trees of all equipment of a kind: of one weapon, or of armour.

namespace Kiv::UI {

class EquipTreeCell;
using EquipTreeIds = List<Ref<ConfigEquipTreeEquipId>>;

/// A page on which a tree can stand.
class IEquipIllustrated {
 public:
  virtual ~IEquipIllustrated() = default;
  virtual Ref<IMVCViewManager> GetViewMgr() = 0;
  /// Its children are places, named by their positions.
  virtual Ref<Node> GetCells() = 0;
  virtual Ref<Object> GetCellPrefab() = 0;
  /// A cell was tapped.
  virtual void OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) = 0;
};

/// A line of equipment in a tree.
class EquipTreeCell : public Shows<Ref<ConfigEquipTreeItem>, UI::View::UIEquipTreeCell> {
 public:
  static constexpr const char* PrefabPath = "UI/Equipment/EquipTreeCell";
  Vec2 defensePos{-6, 28}, weaponPos{-1, 31};  ///< of the icon; that of weapons stays as the layout has it
  Action<const EquipTreeIds&, const Ref<EquipTreeCell>&> OnShowEquipSet;

  void OnInitialize() override;
  void RefreshView() override;
  void SetClick(int value) { canClick_ = value != 0; }
  void OnClick();
  /// Opens the card of the first of these pieces beside the cell.
  void ShowCard(const EquipTreeIds& equipIds);

 private:
  Ref<ConfigEquipTreeItem> config_;
  bool canClick_ = false;
};

/// Puts the cells of a tree on a page. It lives as long as they do.
class EquipIllustratedFacade : public Object, public IEquipIllustrated {
 public:
  void SetEquipIllustrated(const Ref<IEquipIllustrated>& page) { equipIllustrated_ = page; }
  /// The weapon type NONE stands for armour.
  void InitTree(EquipTreeType treeType, EquipWeaponType weapontype);

  Ref<IMVCViewManager> GetViewMgr() override { return equipIllustrated_->GetViewMgr(); }
  Ref<Node> GetCells() override { return equipIllustrated_->GetCells(); }
  Ref<Object> GetCellPrefab() override { return equipIllustrated_->GetCellPrefab(); }
  void OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) override;

 private:
  void addCell(const Ref<ConfigEquipTreeItem>& line, const Ref<Node>& place);

  Weak<IEquipIllustrated> equipIllustrated_;
};

class WeaponTreePanel : public UI::View::UIWeaponTreePanel, public IEquipIllustrated {
 public:
  void OnInitialize() override;
  void OnCloseView() { viewManager()->CloseView(*this); }
  Ref<IMVCViewManager> GetViewMgr() override { return viewManager(); }
  Ref<Node> GetCells() override { return Cells; }
  Ref<Object> GetCellPrefab() override { return GetDependency(EquipTreeCell::PrefabPath); }
  void OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) override;
};

class NPCWeaponTreePanel : public UI::View::UINPCWeaponTreePanel, public IEquipIllustrated {
 public:
  void OnInitialize() override;
  void OnCloseView() { viewManager()->CloseView(*this); }
  Ref<IMVCViewManager> GetViewMgr() override { return viewManager(); }
  Ref<Node> GetCells() override { return Cells; }
  Ref<Object> GetCellPrefab() override { return GetDependency(EquipTreeCell::PrefabPath); }
  void OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) override;
};

class DefenseTreePanel : public UI::View::UIDefenseTreePanel, public IEquipIllustrated {
 public:
  void OnInitialize() override;
  void OnCloseView() { viewManager()->CloseView(*this); }
  Ref<IMVCViewManager> GetViewMgr() override { return viewManager(); }
  Ref<Node> GetCells() override { return Cells; }
  Ref<Object> GetCellPrefab() override { return GetDependency(EquipTreeCell::PrefabPath); }
  void OnShowEquipSet(const EquipTreeIds& equipIds, const Ref<EquipTreeCell>& cell) override;

 private:
  Ref<EquipTreeCell> selectCell_;
};

}  // namespace Kiv::UI
