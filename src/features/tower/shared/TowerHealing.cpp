/*
 * Offers to heal the tower's heroes for gems: it looks for a wounded one, asks with the price, and
 * sends the request once the player agrees.
 */
#include "features/tower/shared/TowerHealing.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"
#include "core/GameContext.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::Controllers {

namespace {

void healFor(int gems) {
  // The gems are counted after the yes, not when the question is asked, since they may change
  // while the dialog is open.
  if (GameContext::Instance()->Account()->GameAccount->gem < gems) return Ask::Tell("TEXT_GEM_NOT_ENOUGH");
  NotifyHelper::Send(GameNotifyIds::REQUEST_CLIMBING_TOWER_HP_HEAL);
}

}  // namespace

void OfferHealing(MVCController& asker) {
  auto tower = asker.mvc->Find<IClimbingTowerModel>()->ClimbingTowerData();
  // Health is a share of 1, so a hero at 0.99 is enough for the offer. With no heroes at all the
  // player gets the same hint as with healthy ones.
  if (!tower->heroList.any([](const Ref<DAOPagodaHero>& hero) { return hero->hp < 1; }))
    return Ask::Tell("TEXT_PAGODA_BUY_HP_TIP");
  int price = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::PAGODA_HERO_TOP_UP_HP);
  auto question = make<ConfirmMessage>();
  question->msg = format(ToLang("TEXT_PAGODA_BUY_HP"), price);
  // The price is copied, so the amount checked is the one that the player read.
  question->onYes = {&asker, [price] { healFor(price); }};
  asker.notifier->SendNotify(GameNotifyIds::SHOW_CONFIRM_DIALOG, question);
}

}  // namespace Kiv::Controllers
