/*
 * Shows one way to become stronger, with picture, name and lock all chosen by the type read from
 * the item's data. Two types ask the function locks and one the account's buildings. OnRegister
 * has to find the lock model before OnInitialize asks isOpen.
 */
#include "battle/for_scripts/ImproveItem.h"

#include "core/AccountModel.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "ui/widgets/OnTap.h"

ENGINE_ENUM(Kiv::Game::Enum::ImproveType, (CRAFTING, ZODIAC, CHURCH, GEMHOUSE))

namespace UI::Battle {

void ImproveItem::OnRegister() { lockModel = mvc->Find<IFunctionLocks>(); }

void ImproveItem::OnInitialize() {
  // The data must hold a number, such as 3 for GEMHOUSE.
  type = ImproveType(*parseNumber(Data().text()));
  Icon->ChangeClipByIndex(int(type));
  OnTap(Icon, {this, &ImproveItem::OnClick});
  // The name of the enum value is part of the key: CRAFTING looks up TEXT_CRAFTING.
  Name->setText(ToLang("TEXT_" + nameOf(type)));
  Icon->node().component<Image>()->setColor(isOpen() ? Color(1) : gray);
  Lock->setActive(!isOpen());
}

bool ImproveItem::isOpen() const {
  constexpr int gemHouse = 9;
  switch (type) {
    case ImproveType::CRAFTING:
      return !lockModel->IsFunctionLocked(FunctionID::FUNCTION_ID_CRAFTING);
    case ImproveType::ZODIAC:
      return !lockModel->IsFunctionLocked(FunctionID::FUNCTION_ID_CONSTELLATION);
    case ImproveType::GEMHOUSE:
      // One gem house in neither of the two locked states is enough.
      return mvc->Find<AccountModel>()->GameAccount->builds.any([](const Ref<DAOBuild>& build) {
        return build->configId == gemHouse && build->status != BUILD_STATUS::LOCK &&
               build->status != BUILD_STATUS::LOCK_ACTIVE;
      });
    // CHURCH has no condition and is open at once.
    default:
      return true;
  }
}

}  // namespace UI::Battle
