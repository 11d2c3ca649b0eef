#include "features/heroes/shared/AttributeViews.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "framework/Languages.h"

namespace Kiv::UI {

void HeroDetailInfoView::OnInitialize() {
  items = MakeAttrRows<HeroDetailInfoItem>(*this, "UI/Hero/HeroDetailInfoItem", Content);
}

void HeroDetailInfoView::RefreshView() {
  auto hero = shown();
  if (!hero) return;
  auto info = make<HeroInfo>(hero);
  for (int i = 0; i < items.size(); ++i) {
    AttributeName attr = heroAttributes[i];
    items[i]->SetData(attr, float(info->GetCoverAttrValue(attr)), float(info->GetFinalAttrValue(attr)));
  }
}

// What has changed

void ArmorySuccessEffect::OnInitialize() {
  watch({AttributeType::PRIMARY, AttributeType::FOREIGN, AttributeType::FOREIGN_PERCENT}, *this);
}

void HeroAttrChangeEffect::OnInitialize() {
  watch({AttributeType::PRIMARY, AttributeType::FOREIGN}, *MainPanel.lock());
}

void ArmorySuccessEffect::watch(const List<AttributeType>& types, const MVCViewBase& owner) {
  for (auto& [id, row] : GameConfigMgr::Instance()->FindAttributes()) {
    if (!types.contains(row->type)) continue;
    attrs.add(row);
    AttrItems.add(
        InstantiateViewComponent<TextAddEffect>(owner.GetDependency("UI/Common/TextEffect"), Group));
    AttrItems.last()->SetActive(false);
  }
}

int ArmorySuccessEffect::changeOf(const Ref<ConfigAttrName>& attribute) const {
  return NewHero->GetAttrValue(attribute->id) - OldHero->GetAttrValue(attribute->id);
}

void ArmorySuccessEffect::RefreshView() {
  if (!NewHero || !OldHero) return;
  for (TaskHandle& last : rising_) last.stop();
  rising_.clear();
  listAttrs = attrs.where([this](const Ref<ConfigAttrName>& attribute) { return changeOf(attribute) != 0; });
  for (int i = 0; i < AttrItems.size(); ++i) AttrItems[i]->SetActive(i < listAttrs.size());
  for (int i = 0; i < listAttrs.size(); ++i) {
    int change = changeOf(listAttrs[i]);
    AttrItems[i]->SetText(
        "<color=#ffffffff>" + ToLang(listAttrs[i]->nickName) + "</color>" +
        format(change > 0 ? "<color=#00ff00ff>+{0}</color>" : "<color=#ff0000ff>{0}</color>",
               ConfigExtentions::ToNumString(listAttrs[i], change)));
    rising_.add(StartTask(PlayEffect(i)));
  }
}

Task<> ArmorySuccessEffect::PlayEffect(int index) {
  co_await seconds(float(index) * 0.1f);
  AttrItems[index]->PlayAddEffect();
}

// Blocks

void CreateAttrItem::Val(int value) {
  val_ = value;
  Refresh();
}

void CreateAttrItem::RefreshView() {
  for (int i = 0; i < BlockParent.size(); ++i) BlockParent[i]->ChangeClipByIndex(i < val_ ? 0 : 1);
}

}  // namespace Kiv::UI
