#pragma once
#include "config/Heroes.h"
#include "framework/mvc/MVCViewBase.h"
#include "ui/widgets/UIImageClip.h"

namespace Kiv::UI {

/// A row with an attribute, its value and what is added to it.
class IAttrItem {
 public:
  virtual ~IAttrItem() = default;
  virtual void SetAttrIcon(int index) = 0;
  virtual void SetAttrName(const std::string& name) = 0;
  virtual void SetAttrVal(const std::string& value) = 0;
  virtual void SetAttrAddVal(const std::string& value) = 0;
  virtual void SetAttrAddColor(Color value) = 0;
};

/// Writes numbers into such a row.
class HeroAttrItemFacade : public Object, public IAttrItem {
 public:
  explicit HeroAttrItemFacade(const Ref<IAttrItem>& attrItem) : UiAttrItem(attrItem) {}

  Ref<IAttrItem> UiAttrItem;

  /// The first value, and how far the second differs: green above it, red below.
  void SetData(AttributeName attr, float val1, float val2);
  void SetAttrIcon(int index) override { UiAttrItem->SetAttrIcon(index); }
  void SetAttrName(const std::string& name) override { UiAttrItem->SetAttrName(name); }
  void SetAttrVal(const std::string& value) override { UiAttrItem->SetAttrVal(value); }
  void SetAttrAddVal(const std::string& value) override { UiAttrItem->SetAttrAddVal(value); }
  void SetAttrAddColor(Color value) override { UiAttrItem->SetAttrAddColor(value); }
};

/// The base of the bindings of such rows.
class AttrRowView : public GameView, public IAttrItem {
 public:
  Child<UIImageClip> Icon{this, "Icon"};
  Child<Text> AttrName{this, "AttrName"};
  Child<Text> Val{this, "Val"};
  Child<Text> AddVal{this, "AddVal"};

  void SetAttrIcon(int index) override { Icon->ChangeClipByIndex(index); }
  void SetAttrName(const std::string& name) override { AttrName->setText(name); }
  void SetAttrVal(const std::string& value) override { Val->setText(value); }
  void SetAttrAddVal(const std::string& value) override { AddVal->setText(value); }
  void SetAttrAddColor(Color value) override { AddVal->setColor(value); }
};

/// The attributes that hero screens list, in their order.
inline constexpr AttributeName heroAttributes[] = {
    AttributeName::Hp,       AttributeName::Atk,      AttributeName::Armor,
    AttributeName::Accuracy, AttributeName::Speed,    AttributeName::Evasion,
    AttributeName::Crit,     AttributeName::CritMult, AttributeName::DamageReduce};

/// A row for each of them.
template <class Row>
List<Ref<HeroAttrItemFacade>> MakeAttrRows(
    MVCViewBase& view, const std::string& layout, const Ref<Node>& place) {
  List<Ref<HeroAttrItemFacade>> rows;
  while (rows.size() < std::ssize(heroAttributes))
    rows.add(make<HeroAttrItemFacade>(view.InstantiateViewComponent<Row>(view.GetDependency(layout), place)));
  return rows;
}

}  // namespace Kiv::UI
