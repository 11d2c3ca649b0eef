#include "features/equipment/ArmoryModel.h"

#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/Intents.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void ArmoryModel::OnRegistered() {
  NetworkModel::OnRegistered();
  using namespace GameNotifyIds;
  notifier->AddNotify(C2S_EQUIP_CHANGE, {this, &ArmoryModel::RequestChangeEquipment});
  SendOn(*this, C2S_EQUIP_UPGRADE, ProtocolIds::EQUIP_UPGRADE, {"id", whole("parentId")});
  SendOn(*this, C2S_RECALIBRATE, ProtocolIds::EQUIP_RECALIBRATE, {"id", "locks"}, S2C_RECALIBRATE);
  SendOn(*this, C2S_RECALIBRATE_CONFIRM, ProtocolIds::EQUIP_RECELIBRATE_CONFIRM, {"id", "affixAttr"},
         S2C_RECALIBRATE_CONFIRM);
  SendOn(*this, C2S_ADDSLOT, ProtocolIds::EQUIP_ADDSLOT, {"id"}, S2C_ADDSLOT);
  SendOn(*this, C2S_ADDRUNE, ProtocolIds::EQUIP_ADDRUNE, {"id", "runeId", "position"}, S2C_ADDRUNE);
  SendOn(*this, C2S_RESETSLOT, ProtocolIds::EQUIP_RESETSLOT, {"id", "position"}, S2C_RESETSLOT);
  notifier->AddNotify(C2S_EQUIP_ENHANCE, {this, &ArmoryModel::RequestEnhance});
  SendOn(*this, C2S_RUNE_EXCHANGE, ProtocolIds::RUNE_CHANGE, {"ids"});
}

/// The hero, the five pieces that he is to wear by their slots, and whether they are dresses.
void ArmoryModel::RequestChangeEquipment(NotifyArg& arg) {
  auto ids = arg.As<List<std::string>>(1);
  auto worn = [&](EquipSlotEnum slot) { return ids[int(slot)]; };
  Post(ProtocolIds::HERO_EQUIP,
       {"id", arg.As<std::string>(0), "headId", worn(EquipSlotEnum::HEAD), "bodyId",
        worn(EquipSlotEnum::BODY), "handId", worn(EquipSlotEnum::HAND), "feetId", worn(EquipSlotEnum::FEET),
        "weaponId", worn(EquipSlotEnum::WEAPON), "dressType", arg.As<int>(2)},
       arg.Callback);
}

void ArmoryModel::RequestEnhance(NotifyArg& arg) {
  Post(ProtocolIds::EQUIP_ENHANCE, {"id", arg.As<std::string>(0), "lucky", arg.As<int>(1)},
       {this, [this, callback = arg.Callback](const JsonValue& reply) {
          notifier->SendNotify(GameNotifyIds::S2C_EQUIP_ENHANCE, toValue(reply));
          callback(reply);
        }});
}

void ArmoryModel::RequestEquipLock(
    const Ref<DAOEquipment>& equip, bool /*isLock*/, Action<const JsonValue&> callback) {
  Post(ProtocolIds::EQUIP_LOCK, {"equipId", equip->id}, std::move(callback));
}

}  // namespace Kiv::Models
