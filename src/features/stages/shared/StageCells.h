#pragma once
#include "config/Stages.h"
#include "ui/cells/Cells.h"
#include "ui/cells/CommonItemBox.h"
#include "ui/cells/MonsterHeadItem.h"

// What screens tell of a battle before it begins: monsters, rewards and buffs.

namespace Kiv::UI {

inline constexpr const char* ItemBoxLayout = "UI/Common/CommonItemBox";

/// "5001,5002" as the data of head cells.
List<std::string> MonsterIds(const std::string& showMonster);

/// What a drop row may bring, without amounts. A row that is missing brings nothing.
class RewardCells : public Cells<CommonItemBox> {
 public:
  void Show(MVCViewBase& view, const Ref<Object>& layout, const Ref<Node>& parent, int dropId);
};

/// How a buff reads, in the player's language.
struct BuffText {
  static std::string Title(const ConfigMonsterHidden& buff);
  static std::string Effect(const ConfigMonsterHidden& buff);
  static std::string Both(const ConfigMonsterHidden& buff) { return Title(buff) + "\n" + Effect(buff); }
};

/// Icons with a text each.
struct BuffSlots {
  using Buffs = List<Ref<ConfigMonsterHidden>>;

  const List<Ref<Image>>& icons;
  const List<Ref<Text>>& texts;

  /// Shows as many as there are slots, hides the other slots, and answers the buffs that it shows.
  Buffs Show(const Buffs& buffs, std::string (*text)(const ConfigMonsterHidden&)) const;
  /// Those of a stage's boss, gray until they are won.
  Buffs ShowBossBuffs(const ConfigStage& stage) const;
};

/// What weakens the boss of a stage. A stage without any has no boss to speak of.
BuffSlots::Buffs BossBuffs(const ConfigStage& stage);
/// By the mission that belongs to it.
bool IsBuffWon(const ConfigMonsterHidden& buff);
/// The rows of these ids, as far as they exist.
BuffSlots::Buffs BuffRows(const List<int>& ids);

/// Hours and minutes until the server's next day begins.
std::string RefreshTimeText();

}  // namespace Kiv::UI
