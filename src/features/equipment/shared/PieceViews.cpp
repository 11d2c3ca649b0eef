#include "features/equipment/shared/PieceViews.h"

#include "config/GameConfigMgr.h"
#include "config/Values.h"
#include "core/GameConstants.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

ENGINE_CLASS(Kiv::UI::ArmoryAttrItem, (LumoSDK::UI::IUIScrollItem),
             (BaseName, BaseValue, AffiName, AffiValue, IsBaseAttr))
ENGINE_CLASS(Kiv::UI::HeroAttrItem, (Kiv::UI::ArmoryAttrItem), ())
ENGINE_CLASS(Kiv::UI::HeroEquipmentSetItem, (engine::View), ())
ENGINE_CLASS(Kiv::UI::HeroEquipmentSetView, (engine::View), ())

namespace Kiv::UI {

namespace {

constexpr Color wornColor = GameConstants::rgb(175, 255, 99), missingColor{0.5f, 0.5f, 0.5f, 1};

int valueOf(DAOEquipment& piece, const EquipmentAttr& attribute) {
  return attribute.value + piece.GetAttrEnhanceAdd(piece.enhanceLevel, attribute.id);
}

CompareImgState compare(DAOEquipment& piece, const EquipmentAttr& attribute, const Ref<DAOEquipment>& other) {
  auto same = other ? other->FixedAttrs().find([&](const Ref<EquipmentAttr>& each) {
    return each->id == attribute.id;
  })
                    : nullptr;
  int difference = valueOf(piece, attribute) - (same ? valueOf(*other, *same) : 0);
  return difference > 0   ? CompareImgState::Up
         : difference < 0 ? CompareImgState::Down
                          : CompareImgState::Hide;
}

}  // namespace

// Attributes

void ArmoryAttrItem::RefreshView() {
  BaseAttrName->setText(BaseName);
  BaseAttrValue->setText(BaseValue);
  AffiAttrName->setText(AffiName);
  AffiAttrValue->setText(AffiValue);
  for (Node* part : {&BaseAttrName->node(), &BaseAttrValue->node()}) part->setActive(IsBaseAttr);
  for (Node* part : {&AffiAttrName->node(), &AffiAttrValue->node()}) part->setActive(!IsBaseAttr);
  State(state_);
}

void ArmoryAttrItem::State(CompareImgState state) {
  state_ = state;
  Compare->node().setActive(state != CompareImgState::Hide);
  if (state != CompareImgState::Hide) Compare->ChangeClipByIndex(int(state) - 1);
}

void AttributeRows::Begin(GameView& view, const Ref<Node>& place) {
  view_ = &view;
  place_ = place;
}

HeroAttrItem& AttributeRows::row(int index) {
  if (index == rows_.size())
    rows_.add(view_->InstantiateViewComponent<HeroAttrItem>(
        view_->GetDependency(ArmoryAttrItem::LayoutPath), place_));
  rows_[index]->node().setActive(true);
  return *rows_[index];
}

void AttributeRows::hideFrom(int index) {
  for (; index < rows_.size(); ++index) rows_[index]->node().setActive(false);
}

void AttributeRows::Show(const Ref<DAOEquipment>& piece) {
  int count = 0;
  for (auto& attribute : piece->FixedAttrs()) {
    auto name = GameConfigMgr::Instance()->FindAttrName(int(attribute->id));
    if (!name) continue;
    HeroAttrItem& item = row(count++);
    item.BaseName = name->nickName;
    item.BaseValue = ConfigExtentions::ToNumString(name, valueOf(*piece, *attribute));
    item.icon(name->icon);
    item.ChangeIconState(true);
    item.State(CompareImgState::Hide);
    item.Refresh();
  }
  hideFrom(count);
}

void AttributeRows::Compare(const Ref<DAOEquipment>& piece, const Ref<DAOEquipment>& other) {
  Show(piece);
  int count = 0;
  for (auto& attribute : piece->FixedAttrs())
    if (GameConfigMgr::Instance()->FindAttrName(int(attribute->id)))
      row(count++).State(compare(*piece, *attribute, other));
}

void AttributeRows::ShowNote(const std::string& key) {
  HeroAttrItem& item = row(0);
  item.BaseName = key;
  item.BaseValue = "";
  item.ChangeIconState(false);
  item.State(CompareImgState::Hide);
  item.Refresh();
  hideFrom(1);
}

// Sets

std::string SetBonusText(const ConfigEquipGroupProtpertie& bonus) {
  auto lines = bonus.effects.map([](const Ref<ConfigEquipGroupPropItem>& effect) {
    return format(ToLang(effect->showName), effect->num1, effect->num2);
  });
  return format("[{0}] {1}", bonus.num, join(lines, "\n"));
}

void HeroEquipmentSetItem::RefreshView() {
  auto row = Data().to<Ref<ConfigEquipment>>();
  if (!row) return;
  ShowPicture(ImgIcon, IconAddress(row->icon));
  Name->setText(row->name);
}

void HeroEquipmentSetItem::SetHighLight(bool worn) { Name->setColor(worn ? wornColor : missingColor); }

void SetBoard::Begin(
    GameView& view, const Ref<Object>& pieceLayout, const Ref<Node>& place, List<Ref<Text>> labels) {
  constexpr int most = 4;  // pieces of a set
  while (pieces_.size() < most)
    pieces_.add(view.InstantiateViewComponent<HeroEquipmentSetItem>(pieceLayout, place));
  labels_ = std::move(labels);
}

bool SetBoard::Counts(const ConfigEquipment& row) {
  return row.equipType == EquipWeaponType::NONE && row.equipGroup > 0 &&
         row.level >= GameConstants::SET_EFFECT_ACTIVE;
}

bool SetBoard::Show(int setId, const List<Ref<DAOEquipment>>& worn) {
  auto tables = GameConfigMgr::Instance();
  auto group = tables->FindEquipGroup(setId);
  if (!group) {
    logError(format("group ==null,id:{0}", setId));
    return false;
  }
  int wornCount = 0;
  for (int i = 0; i < pieces_.size(); ++i) {
    auto row = group->itemsShow.hasIndex(i) ? tables->FindEquipment(group->itemsShow[i]) : nullptr;
    pieces_[i]->node().setActive(bool(row));
    if (!row) continue;
    pieces_[i]->SetData(row);
    pieces_[i]->Refresh();
    bool isWorn = worn.any([&](const Ref<DAOEquipment>& piece) {
      auto own = piece ? piece->Config() : nullptr;
      return own && own->name == row->name && own->type == row->type;
    });
    pieces_[i]->SetHighLight(isWorn);
    wornCount += isWorn;
  }
  for (int i = 0; i < labels_.size(); ++i) {
    bool isUsed = group->properties.hasIndex(i);
    labels_[i]->node().setActive(isUsed);
    if (!isUsed) continue;
    const ConfigEquipGroupProtpertie& bonus = *group->properties[i];
    labels_[i]->setText(SetBonusText(bonus));
    labels_[i]->setColor(
        wornCount < bonus.num ? GameConstants::SetEffectNormalColor : GameConstants::SetEffectHighColor);
  }
  return true;
}

void HeroEquipmentSetView::OnInitialize() { board_.Begin(*this, ItemLayout, Equips, {Set2Desc, Set4Desc}); }

void HeroEquipmentSetView::RefreshView() {
  groupIds_.clear();
  int best = 0, noblest = -1;
  for (auto& piece : HeroEquips) {
    auto row = piece ? piece->Config() : nullptr;
    if (!row || !SetBoard::Counts(*row)) continue;
    if (!groupIds_.contains(row->equipGroup)) groupIds_.add(row->equipGroup);
    if (row->bgColor > noblest) {
      noblest = row->bgColor;
      best = groupIds_.indexOf(row->equipGroup);
    }
  }
  ShowSet(best);
}

void HeroEquipmentSetView::ShowSet(int index) {
  if (!groupIds_.hasIndex(index)) return;
  currentIndex_ = index;
  if (board_.Show(groupIds_[index], HeroEquips))
    SetName->setText(GameConfigMgr::Instance()->FindEquipGroup(groupIds_[index])->name());
}

// The head

std::string PieceKind(const ConfigEquipment& row) {
  return row.type == GlobalCategory::WEAPON
             ? format("HERO_JOB_NAME_{0}", int(row.equipType))
             : format("HERO_ARMOR_{0}", int(row.type));
}

void ShowPieceName(const Ref<Text>& label, DAOEquipment& piece) {
  auto row = piece.Config();
  std::string level =
      piece.enhanceLevel != 0 ? format("   <color=#4df775>(+{0})</color>", piece.enhanceLevel) : "";
  label->setText(ToLang(row->name) + level);
  int colors = GameConstants::QUALITY_COLOR.size();
  label->setColor(GameConstants::QUALITY_COLOR[std::clamp(row->bgColor - 1, 0, colors - 1)]);
}

}  // namespace Kiv::UI
