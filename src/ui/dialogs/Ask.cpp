#include "ui/dialogs/Ask.h"

#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

namespace Kiv::UI {

void Ask::Tell(const std::string& text) { NotifyHelper::Send(GameNotifyIds::SHOW_POPUP_MSG, text); }

void Ask::Confirm(const std::string& question, Action<> onYes, Action<> onCancel, const std::string& yes,
                  const std::string& cancel) {
  auto message = make<ConfirmMessage>();
  message->type = ShowDialogType::YES_NO;
  message->msg = question;
  message->yes = yes;
  message->cancel = cancel;
  message->onYes = std::move(onYes);
  message->onCancel = std::move(onCancel);
  NotifyHelper::Send(GameNotifyIds::SHOW_CONFIRM_DIALOG, message);
}

void Ask::Pay(
    ShowDialogMoudle module, const std::string& question, Currency currency, int price, Action<> pay) {
  auto message = make<GoldConfirmMessage>();
  message->moudle = module;
  message->msg = question;
  message->currency = int(currency);
  message->money = price;
  message->callback = std::move(pay);
  NotifyHelper::Send(GameNotifyIds::SHOW_GOLD_CONFIRM_DIALOG, message);
}

void Ask::Write(const Ref<Text>& label, const std::string& text) {
  label->setText(text);
  bool breaks = label->preferredHeight() > label->lineHeight() * 1.5f;
  bool upper = alignment(label->align(), 1) == 1;
  if (breaks)
    label->setAlign(upper ? Align::UpperLeft : Align::Left);
  else
    label->setAlign(upper ? Align::Upper : Align::Center);
}

const char* ShortageText(Currency currency) {
  switch (currency) {
    case Currency::GEM:
      return "TEXT_EQUIP_ENHANCE_GEM_NOT_ENOUGH";
    case Currency::COIN:
      return "TEXT_COIN_NOT_ENOUGH";
    case Currency::MEDAL:
      return "TEXT_MEDAL_NOT_ENOUGH";
    default:
      return nullptr;
  }
}

Vec2 PlaceBeside(Vec2 finger, Vec2 box, Vec2 canvas, PlayerHandFav hand, float gap) {
  float side = hand == PlayerHandFav::RIGHT ? -1 : 1;
  float offset = side * (box.x / 2 + gap);
  Vec2 limit = glm::max((canvas - box) / 2.0f, Vec2(0));
  float x = finger.x + offset;
  if (std::abs(x) > limit.x) x = finger.x - offset;
  if (std::abs(x) > limit.x) x = side * limit.x;
  return {x, std::clamp(finger.y, -limit.y, limit.y)};
}

Vec2 PlaceAbove(Vec2 finger, Vec2 box, Vec2 canvas, PlayerHandFav hand) {
  float side = hand == PlayerHandFav::RIGHT ? -1 : 1;
  Vec2 limit = glm::floor(canvas / 2.f) - box;
  float outwards = std::min(side * finger.x + box.x / 2, limit.x);
  float above = finger.y + box.y / 2;
  return {side * outwards, above > limit.y ? above - box.y : above};
}

}  // namespace Kiv::UI
