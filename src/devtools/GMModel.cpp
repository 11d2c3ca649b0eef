/*
 * Sends GM wishes to the server in two forms. SendGMNew posts a command number with three numbers
 * and a text, while a GMDataArg that arrives as a C2S_GM notification is copied into the older
 * form. Both requests end in OnResponseGM, which announces success without looking at the answer's
 * content.
 */
#include "devtools/GMModel.h"

#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

ENGINE_CLASS(
    Kiv::Models::GMDataArg, (),
    (Type, ConfigId, Amount, accountId, heroId, level, chapter, stage, mailType, missionID, heroName))

namespace Kiv::Models {

void GMModel::OnRegistered() { notifier->AddNotify(GameNotifyIds::C2S_GM, {this, &GMModel::OnRequestGM}); }

void GMModel::SendGMNew(int cmd, int p1, int p2, int p3, const std::string& p4) {
  Post(ProtocolIds::INTERNAL_GM_NEW, {"cmd", cmd, "p1", p1, "p2", p2, "p3", p3, "p4", p4},
       {this, &GMModel::OnResponseGM});
}

void GMModel::OnRequestGM(NotifyArg& arg) {
  auto wish = arg.to<GMDataArg>();
  // An argument of another type gives null here and is dropped without a request.
  if (!wish) return;
  // clang-format off
  KivForm form{"type",       int(wish->Type),
               "configId",   wish->ConfigId,
               "amount",     wish->Amount,
               "userId",     wish->accountId,
               "userHeroId", wish->heroId,
               "mailType",   wish->mailType,
               "chapter",    wish->chapter,
               "stage",      wish->stage,
               "level",      wish->level,
               "heroName",   wish->heroName,
               "missionId",  wish->missionID};
  // clang-format on
  Post(ProtocolIds::GM_RESOURCE, std::move(form), {this, &GMModel::OnResponseGM});
}

void GMModel::OnResponseGM(const JsonValue&) {
  notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, "TEXT_REQUEST_SUCCESS");
  logInfo("GM send resource success!!");
}

}  // namespace Kiv::Models
