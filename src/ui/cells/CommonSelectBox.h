#pragma once
#include "assets/CommonEffectMgr.h"
#include "config/Crafting.h"
#include "ui/cells/CellBindings.h"
#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

/// A list's cell for picking recipes one at a time, or equipment by the dozen.
class CommonSelectBox : public UI::View::UICommonSelectBox {
 public:
  Action<CommonSelectBox&> OnClick;

  /// A recipe, a piece of equipment, or none for an empty slot.
  const Value& Item() const { return item_; }
  void Item(Value item);
  bool IsMulti() const { return bool(item_.to<Ref<DAOEquipment>>()); }

  void OnInitialize() override;
  void SetData(Value item) override;
  void SetActive(bool value) override;  ///< its mark
  void RefreshView() override;
  void OnItemClick();
  void PlayEffect();

 private:
  void showRecipe(const Ref<ConfigSubCombine>& recipe);
  void showEquipment(const Ref<DAOEquipment>& equip);
  void show(const ItemFace& face);

  Value item_;
  EffectPlayHandle effect_;
};

/// One entry of a chest whose content the player chooses. Its owner keeps the choice.
class CommonConfigItem : public Shows<Ref<ConfigBundleItem>, UI::View::UICommonConfigItem> {
 public:
  Action<CommonConfigItem&> OnSelect;
  Ref<ConfigBundleItem> Item;

  bool IsActive() const { return isActive_; }
  void IsActive(bool value);

  void OnInitialize() override;
  void RefreshView() override;
  void UpdateView(const Ref<ConfigBundleItem>& config);
  void UpdateView(const Ref<ConfigEquipment>& equipment) { show(ItemFace::Of(equipment)); }
  void UpdateView(const Ref<ConfigItem>& config, int id, int amount) {
    show(ItemFace::Of(config, id, amount));
  }
  void UpdateView(Currency value, int amount) { show(ItemFace::Of(value, amount)); }
  void OnItemClick() { OnSelect(*this); }

 private:
  void show(const ItemFace& face);

  bool isActive_ = false;
};

}  // namespace Kiv::UI
