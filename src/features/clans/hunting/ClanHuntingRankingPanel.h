#pragma once
#include <array>

#include "features/clans/ClanModel.h"
#include "features/clans/hunting/HuntingBindings.h"

namespace Kiv::UI {

/// What each member has done in the public hunt, the player first, and who struck the last blow. Its data is
/// the list of ranks.
class ClanHuntingRankingPanel : public UI::View::UIClanHuntingRankingPanel {
 public:
  void OnInitialize() override;
  /// Somebody who is no member is not shown.
  void SetFinalShotActor(const std::string& uuid, int64_t totalPoint);
  void OnCloseClick();

 private:
  Ref<DAOClanHuntingRank> unranked() const;

  Ref<ClanModel> clanModel;
  Ref<DAOGameAccount> gameAccount;
};

class ClanHuntingRankingItem : public UI::View::UIClanHuntingRankingItem {
 public:
  static constexpr std::array ChestIcon{"41005", "41004", "41003", "41002"};  ///< the best first

  Ref<ConfigClanHunting> config;  ///< of the last boss; none when the tables don't know it

  void OnInitialize() override;
  void SetData(Value value) override;
  std::string ToRankingIndexString(int place) const;
  std::string Value2String(int64_t value) const;
  /// A place for scripts.
  void OnClickChest() {}

  // For scripts
  int GetIconIdex(int index) const;

 private:
  void showChest(int rank);

  Ref<ClanModel> clanModel;
};

}  // namespace Kiv::UI
