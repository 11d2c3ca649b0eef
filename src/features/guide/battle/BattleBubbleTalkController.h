#pragma once
#include "battle/actors/AvatarInfo.h"
#include "battle/hud/PopTexts.h"
#include "config/Guide.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Lets fighters say their lines in bubbles, one bubble for each, and remembers what they have said.
class BattleBubbleTalkController : public MVCController {
 public:
  using Bubble = ::UI::Battle::BattleBubbleTalkPanel;
  static constexpr int MATCH_CAST = 1, MATCH_UNDER_ATTACK = 2, MATCH_ROUND_BEGIN = 3;

  struct TalkHistory {
    int avatarId = 0;
    std::string talk;
  };

  Map<int, Ref<Bubble>> bubbles;  ///< by fighter
  List<TalkHistory> history;      ///< oldest first

  /// His first rule for this event, or none.
  Ref<ConfigBtTalkList> GetTalkConfig(const Ref<Battle3::AvatarInfo>& info, int matchType) const;
  /// Empty when he has nothing to say.
  std::string GetTalkMsg(int avatarId, const Ref<ConfigBtTalkList>& talkList) const;
  void Talk(int avatarId, const Ref<ConfigBtTalkList>& talkList);
  void OnBubbleTalkComplete(Bubble& panel);

  void OnAvatarCast(NotifyArg& arg);
  void OnRoundStart(NotifyArg& arg);
  void OnAvatarDie(NotifyArg& arg);
  void OnAvatarCreate() {}  ///< a place for scripts
  void OnBattleOver();

  // For scripts
  void OnAvatarUnderAttack(NotifyArg& arg);

 protected:
  void OnRegister() override;

 private:
  void onBubbleMade(int avatarId, Bubble& bubble);

  Map<int, std::string> unsaid_;  // by fighters whose bubbles are being made; empty: he was silenced
};

}  // namespace Kiv::Controllers
