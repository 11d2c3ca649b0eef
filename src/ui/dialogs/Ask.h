#pragma once
#include "config/Enums.h"
#include "core/GameEnums.h"
#include "engine/ui.h"
#include "framework/messages/ConfirmMessage.h"
#include "framework/Prelude.h"
#include "ui/dialogs/GoldConfirmMessage.h"

// How any code talks to the player:
//
//   Ask::Tell("TEXT_BAG_FULL");
//   Ask::Confirm("TEXT_SELL_ALL", {this, &Bag::SellAll});
//   Ask::Pay(ShowDialogMoudle::BuyItemShop, "TEXTD_BUY", Currency::GEM, price, {this, &Shop::Buy});
//
// Texts may be language keys. Protect the names of other players in them by `escapeTags`.

namespace Kiv::UI {

struct Ask {
  /// A short message that goes by itself.
  static void Tell(const std::string& text);
  /// The dialog closes before the player's choice runs, and runs it once.
  static void Confirm(const std::string& question, Action<> onYes, Action<> onCancel = {},
                      const std::string& yes = "TEXT_YES", const std::string& cancel = "TEXT_CANCEL");
  static void Pay(
      ShowDialogMoudle module, const std::string& question, Currency currency, int price, Action<> pay);

  /// Writes a message: one line stands in the middle, more begin at the left.
  static void Write(const Ref<Text>& label, const std::string& text);
};

/// `Ask::Tell` for a panel's `Action`, which scripts may set to something else.
inline constexpr auto tellPlayer = [](const std::string& text) { Ask::Tell(text); };

/// What whoever has too little of a currency reads; null for those that no dialog takes.
const char* ShortageText(Currency currency);

/// Where a box opens beside a finger that must not cover it: away from the player's hand, else on the other
/// side, else at the edge. All in canvas units, counted from the canvas's middle.
Vec2 PlaceBeside(Vec2 finger, Vec2 box, Vec2 canvas, PlayerHandFav hand, float gap = 60);
/// The same for a box whose corner touches the finger: above it where there is room.
Vec2 PlaceAbove(Vec2 finger, Vec2 box, Vec2 canvas, PlayerHandFav hand);

}  // namespace Kiv::UI
