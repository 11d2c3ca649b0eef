#include "ui/dialogs/CommTips.h"

#include "config/Battles.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"
#include "ui/widgets/OnTap.h"
#include "ui/widgets/TallScreens.h"

ENGINE_CLASS(Kiv::UI::ToolTipsContent, (), (text, target, offset))

namespace Kiv::UI {

void CommTips::OnInitialize() {
  OnTap(BoxCollider, {this, &CommTips::_OnClose});
  item_ = BindViewComponent<Kiv::UI::CommonItemBox>(CommonItemBox);
  item_->AllowTips = false;
  monsterHeadItem = BindViewComponent<MonsterHeadItem>(monsterPlace_);
  monsterHeadItem->AllowTips = false;
  EnableUpdateHook();
}

void CommTips::RefreshView() {
  for (auto* attribute : {&LabelAttr1, &LabelAttr2, &LabelAttr3, &LabelAttr4})
    if (*attribute) (*attribute)->setText("");
  auto asked = shown();
  auto monster = asked->data.to<Ref<ConfigMonsterShape>>();
  monsterHeadItem->SetActive(bool(monster));
  item_->SetActive(!monster);
  if (monster)
    UpdateView(monster);
  else
    UpdateView(asked->data);
  rebuildNow(Rect::of(*Box));  // its size decides where it goes
  SetPosition(asked->pos);
}

void CommTips::OnUpdate() {
  if (auto asked = shown(); asked->FollowIcon()) SetPosition(asked->pos);
}

void CommTips::UpdateView(const Value& thing) {
  item_->SetData(thing);
  item_->Refresh();
  item_->SetAmount(1);
  ItemFace face = ItemFace::Of(thing);
  LabelName->setText(face.title());
  LabelDesc->setText(face.desc);
}

void CommTips::UpdateView(const Ref<ConfigMonsterShape>& monster) {
  monsterHeadItem->SetData(std::to_string(monster->id));
  monsterHeadItem->Refresh();
  LabelName->setText(ToLang(monster->name));
  LabelDesc->setText(ToLang(monster->desc));
}

void CommTips::SetPosition(Vec2 screenPoint) {
  Rect& box = Rect::of(*Box);
  if (!box.canvas()) return;
  const Rect& canvas = Rect::of(box.canvas()->root().node());
  if (auto point = Canvas::toLocal(screenPoint, canvas))
    box.setAnchoredPosition(RecaculatePosition(canvas, *point));
}

Vec2 CommTips::RecaculatePosition(const Rect& canvas, Vec2 finger) const {
  Vec2 size = Rect::of(*Box).size() * TallScreen::Growth(*Box);
  return PlaceBeside(finger, size, canvas.size(), GameContext::Instance()->PlayerHandFavorite, DISTANCE);
}

Vec2 CommTips::RecaculatePosition2(Vec2 finger) const {
  const Rect& rect = Rect::of(node());
  return PlaceAbove(
      finger, rect.size(), rect.canvas()->root().size(), GameContext::Instance()->PlayerHandFavorite);
}

void ToolTips::RefreshView() {
  auto content = shown();
  if (!content) return;
  Txt->setText(content->text);
  Rect& rect = Rect::of(node());
  rect.setHeight(Txt->preferredHeight() + MARGIN);
  if (content->target && rect.canvas())
    node().setLocalPosition(rect.canvas()->node().toLocal(content->target->position()) + content->offset);
}

}  // namespace Kiv::UI

namespace Kiv::Controllers {

void TipsController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SCENE_SHOWTIPS, {this, &TipsController::ShowCommonTips});
  notifier->AddNotify(GameNotifyIds::SCENE_HIDETIPS, {this, &TipsController::HideCommonTips});
}

void TipsController::ShowCommonTips(NotifyArg& arg) {
  auto asked = arg.Params.to<Ref<ShowTipsData>>();
  if (!asked || (asked->type != ShowTipType::Item && asked->type != ShowTipType::MonsterHead)) return;
  auto request = viewManager->ShowView<CommTips>(asked);
  request->onStart = {
      this, [this](CommTips& tips) {
        tips.OnClose = {this, &TipsController::HideCommonTips};
      }};
}

void TipsController::HideCommonTips() { viewManager->CloseView<CommTips>(); }

}  // namespace Kiv::Controllers
