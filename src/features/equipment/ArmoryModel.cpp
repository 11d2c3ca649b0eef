/*
 * Turns equipment messages into server requests. OnRegistered ties each C2S message to one method,
 * and most of these pass the message to Relay with a protocol id and the names of the fields to
 * send. Changing equipment and enhancing build their requests by hand with Post, and locking is
 * called directly instead of by message.
 */
#include "features/equipment/ArmoryModel.h"

#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void ArmoryModel::OnRegistered() {
  NetworkModel::OnRegistered();
  using namespace GameNotifyIds;
  notifier->AddNotify(C2S_EQUIP_CHANGE, {this, &ArmoryModel::RequestChangeEquipment});
  notifier->AddNotify(C2S_EQUIP_UPGRADE, {this, &ArmoryModel::RequestEquipUpgrade});
  notifier->AddNotify(C2S_RECALIBRATE, {this, &ArmoryModel::RequestRecalibrate});
  notifier->AddNotify(C2S_RECALIBRATE_CONFIRM, {this, &ArmoryModel::RequestRecalibrateConfirm});
  notifier->AddNotify(C2S_ADDSLOT, {this, &ArmoryModel::RequestAddSlot});
  notifier->AddNotify(C2S_ADDRUNE, {this, &ArmoryModel::RequestAddRune});
  notifier->AddNotify(C2S_RESETSLOT, {this, &ArmoryModel::RequestResetSlot});
  notifier->AddNotify(C2S_EQUIP_ENHANCE, {this, &ArmoryModel::RequestEnhance});
  notifier->AddNotify(C2S_RUNE_EXCHANGE, {this, &ArmoryModel::RequestRuneChange});
}

void ArmoryModel::RequestEquipUpgrade(NotifyArg& arg) {
  Relay(arg, ProtocolIds::EQUIP_UPGRADE, {"id", whole("parentId")});
}

void ArmoryModel::RequestRecalibrate(NotifyArg& arg) {
  Relay(arg, ProtocolIds::EQUIP_RECALIBRATE, {"id", "locks"}, GameNotifyIds::S2C_RECALIBRATE);
}

void ArmoryModel::RequestRecalibrateConfirm(NotifyArg& arg) {
  Relay(arg, ProtocolIds::EQUIP_RECELIBRATE_CONFIRM, {"id", "affixAttr"},
        GameNotifyIds::S2C_RECALIBRATE_CONFIRM);
}

void ArmoryModel::RequestAddSlot(NotifyArg& arg) {
  Relay(arg, ProtocolIds::EQUIP_ADDSLOT, {"id"}, GameNotifyIds::S2C_ADDSLOT);
}

void ArmoryModel::RequestAddRune(NotifyArg& arg) {
  Relay(arg, ProtocolIds::EQUIP_ADDRUNE, {"id", "runeId", "position"}, GameNotifyIds::S2C_ADDRUNE);
}

void ArmoryModel::RequestResetSlot(NotifyArg& arg) {
  Relay(arg, ProtocolIds::EQUIP_RESETSLOT, {"id", "position"}, GameNotifyIds::S2C_RESETSLOT);
}

void ArmoryModel::RequestRuneChange(NotifyArg& arg) { Relay(arg, ProtocolIds::RUNE_CHANGE, {"ids"}); }

/// The hero, the five pieces that he is to wear by their slots, and whether they are fashion.
void ArmoryModel::RequestChangeEquipment(NotifyArg& arg) {
  // Argument 0 is the hero's id, 1 the list of pieces and 2 the dress type. The list is indexed by
  // the numeric value of EquipSlotEnum, so the sender must order it that way and supply an entry
  // for each of the five slots read here.
  auto ids = arg.As<List<std::string>>(1);
  auto worn = [&](EquipSlotEnum slot) { return ids[int(slot)]; };
  Post(ProtocolIds::HERO_EQUIP,
       {"id", arg.As<std::string>(0), "headId", worn(EquipSlotEnum::HEAD), "bodyId",
        worn(EquipSlotEnum::BODY), "handId", worn(EquipSlotEnum::HAND), "feetId", worn(EquipSlotEnum::FEET),
        "weaponId", worn(EquipSlotEnum::WEAPON), "dressType", arg.As<int>(2)},
       arg.Callback);
}

void ArmoryModel::RequestEnhance(NotifyArg& arg) {
  // The callback is copied into the lambda because the reply comes after this method has returned,
  // when the message argument may be gone.
  auto onReply = [this, callback = arg.Callback](const JsonValue& reply) { OnEnhanced(reply, callback); };
  Post(ProtocolIds::EQUIP_ENHANCE, {"id", arg.As<std::string>(0), "lucky", arg.As<int>(1)}, {this, onReply});
}

void ArmoryModel::OnEnhanced(const JsonValue& reply, const NotifyCallback& callback) {
  // Listeners to S2C_EQUIP_ENHANCE get the reply before the asker's callback runs, so the callback
  // can count on what they have done at once.
  notifier->SendNotify(GameNotifyIds::S2C_EQUIP_ENHANCE, toValue(reply));
  callback(reply);
}

void ArmoryModel::RequestEquipLock(
    const Ref<DAOEquipment>& equip, bool /*isLock*/, Action<const JsonValue&> callback) {
  // Only the id is sent, so isLock has no influence on the result: two calls in a row turn the
  // lock and turn it back, whatever was passed.
  Post(ProtocolIds::EQUIP_LOCK, {"equipId", equip->id}, std::move(callback));
}

}  // namespace Kiv::Models
