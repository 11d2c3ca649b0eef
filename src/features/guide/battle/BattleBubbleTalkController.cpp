/*
 * Turns battle events into speech: an event finds the fighter's rule for it, GetTalkMsg picks a
 * line from that rule by what he has said so far, and Talk hands the line to his bubble. A bubble
 * takes time to be made, so his first line waits in unsaid_ until onBubbleMade collects it. From
 * then on the bubble stands in bubbles until it reports that its line is done.
 */
#include "features/guide/battle/BattleBubbleTalkController.h"

#include "battle/playback/BattleMsgID.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using namespace Battle3;

void BattleBubbleTalkController::OnRegister() {
  using Self = BattleBubbleTalkController;
  notifier->AddNotify(BattleMsgID::AVATAR_DIE, {this, &Self::OnAvatarDie})
      .AddNotify(BattleMsgID::AVATAR_CREATED, {this, &Self::OnAvatarCreate})
      .AddNotify(BattleMsgID::AVATAR_CAST, {this, &Self::OnAvatarCast})
      .AddNotify(BattleMsgID::ROUND_BEGIN, {this, &Self::OnRoundStart})
      .AddNotify(GameNotifyIds::CLIENT_BATTLE_FINISHED, {this, &Self::OnBattleOver});
}

// Occasions

void BattleBubbleTalkController::OnAvatarCast(NotifyArg& arg) {
  auto caster = arg.As<Value>(0).to<Ref<AvatarInfo>>();
  auto skill = arg.As<Value>(1).to<Ref<AvatarSkill>>();
  // Gives none for a missing caster too, so caster->id is not reached without one.
  auto rule = GetTalkConfig(caster, MATCH_CAST);
  if (rule && skill && skill->id == rule->matchP1) Talk(caster->id, rule);
}

void BattleBubbleTalkController::OnAvatarUnderAttack(NotifyArg& arg) {
  auto victim = arg.Params.to<Ref<AvatarInfo>>();
  if (auto rule = GetTalkConfig(victim, MATCH_UNDER_ATTACK)) Talk(victim->id, rule);
}

void BattleBubbleTalkController::OnRoundStart(NotifyArg& arg) {
  auto fighter = arg.Params.to<Ref<AvatarInfo>>();
  auto rule = GetTalkConfig(fighter, MATCH_ROUND_BEGIN);
  // With matchP1 at 3 the rule fits round counts 3, 6 and 9. Values below 1 are refused first,
  // which keeps the remainder from dividing by zero.
  if (!rule || rule->matchP1 < 1 || fighter->roundCount % rule->matchP1 != 0) return;
  if (randomInt(0, 100) <= rule->matchP2) Talk(fighter->id, rule);
}

void BattleBubbleTalkController::OnAvatarDie(NotifyArg& arg) {
  // The entry is emptied, not removed: the bubble is still on its way, and onBubbleMade closes it
  // when it finds no words.
  if (auto line = unsaid_.find(arg.As<int>())) line->clear();
  if (auto bubble = bubbles.find(arg.As<int>())) bubble->Off();
}

void BattleBubbleTalkController::OnBattleOver() {
  for (auto& [_, line] : unsaid_) line.clear();
  for (const Ref<Bubble>& bubble : bubbles.values()) bubble->Off();
}

// What to say

Ref<ConfigBtTalkList> BattleBubbleTalkController::GetTalkConfig(
    const Ref<AvatarInfo>& info, int matchType) const {
  if (!info) return {};
  return info->talkList().find([&](const Ref<ConfigBtTalkList>& rule) {
    return rule->matchType == matchType;
  });
}

std::string BattleBubbleTalkController::GetTalkMsg(
    int avatarId, const Ref<ConfigBtTalkList>& talkList) const {
  if (!talkList) return {};
  auto said =
      history.where([&](const TalkHistory& each) { return each.avatarId == avatarId; })
          .map([](const TalkHistory& each) { return each.talk; });
  // A copy, because lines already said are struck from it below.
  List<std::string> lines = talkList->talk;
  switch (talkList->method) {
    using enum ConfigBtTalkList::TalkMethod;
    case First:
      return lines.empty() ? "" : lines.first();
    case Random:
      break;
    case RandomButEverSaid:
      lines.removeWhere([&](const std::string& line) { return said.contains(line); });
      break;
    // Of A, B and C, with A and then C said, this leaves A and B, while RandomButEverSaid leaves
    // just B. A rule with one line falls silent after it until he has said something else.
    case RandomButLastSaid:
      lines.removeWhere([&](const std::string& line) { return !said.empty() && line == said.last(); });
      break;
    default:
      return {};
  }
  return lines.empty() ? "" : lines[randomInt(0, lines.size())];
}

// Bubbles

void BattleBubbleTalkController::Talk(int avatarId, const Ref<ConfigBtTalkList>& talkList) {
  std::string line = GetTalkMsg(avatarId, talkList);
  if (line.empty()) return;
  history.add({avatarId, line});
  if (auto bubble = bubbles.find(avatarId)) return bubble->On(avatarId, line);

  // While a bubble is being made no second one is asked for: the newer line replaces the waiting
  // one, or fills an entry that was emptied.
  bool isBeingMade = unsaid_.has(avatarId);
  unsaid_.set(avatarId, line);
  if (isBeingMade) return;
  viewManager->CreateView<Bubble>()->onComplete = {
      this, [this, avatarId](Bubble& made) { onBubbleMade(avatarId, made); }};
}

void BattleBubbleTalkController::onBubbleMade(int avatarId, Bubble& bubble) {
  std::string line = unsaid_[avatarId];
  unsaid_.remove(avatarId);
  if (line.empty()) return viewManager->CloseView(bubble);
  bubble.onShownDone = {this, &BattleBubbleTalkController::OnBubbleTalkComplete};
  bubbles.set(avatarId, &bubble);
  bubble.On(avatarId, line);
}

void BattleBubbleTalkController::OnBubbleTalkComplete(Bubble& panel) {
  bubbles.remove(panel.avatarId);
  viewManager->CloseView(panel);
}

}  // namespace Kiv::Controllers
