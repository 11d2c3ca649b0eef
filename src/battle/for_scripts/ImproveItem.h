#pragma once
#include "battle/results/ResultBindings.h"
#include "core/IFunctionLocks.h"

namespace Kiv::Game::Enum {

enum class ImproveType : int { CRAFTING = 0, ZODIAC = 1, CHURCH = 2, GEMHOUSE = 3 };

}

namespace UI::Battle {

/// One way to become stronger, gray until the player may go there. Its data is an ImproveType.
class ImproveItem : public View::UIImproveItem {
 public:
  Action<ImproveType> OnImproveEnter;

  void OnRegister() override;
  void OnInitialize() override;
  void OnClick() { OnImproveEnter(type); }

 private:
  static constexpr Color gray{133 / 255.f, 133 / 255.f, 133 / 255.f, 1};

  bool isOpen() const;

  ImproveType type{};
  Ref<IFunctionLocks> lockModel;
};

}  // namespace UI::Battle
