/*
 * Asks for a name and hands it to OnConfirm, from the button or the Enter key. A refresh fills the
 * field with a random free name for the gender given by shown(), and OnShown selects it. Edits and
 * random names both end in showWhetherNamed, which switches the confirm button.
 */
#include "features/creation/CreateInputNameConfirm.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/FuncPanelType.h"
#include "features/creation/CreationRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/widgets/EnterKey.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void CreateInputNameConfirm::OnInitialize() {
  OnTap(BtnCancel, {this, [this] { OnClosePop(); }});
  OnTap(Mask, {this, [this] { OnClosePop(); }});
  OnTap(BtnConfirm, {this, &CreateInputNameConfirm::confirm});
  OnEnterKey(*InputName, {this, &CreateInputNameConfirm::confirm});
  OnTap(random, {this, &CreateInputNameConfirm::RandomName});
  InputName->edited.add({this, &CreateInputNameConfirm::showWhetherNamed});
  InputName->filter = [this](const std::string&, int, char32_t typed) { return MyValidate(typed); };
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::CREATE_INPUT_NAME_CONFIRM);
}

/// Typing replaces the name that is offered.
void CreateInputNameConfirm::OnShown() {
  InputName->focus();
  InputName->select(0, int(InputName->text().size()));
}

void CreateInputNameConfirm::RandomName() {
  InputName->setText(RandonNum(GameConfigMgr::Instance()->FindCreateHeroRandomNamesOfSex(shown())));
  showWhetherNamed();
}

void CreateInputNameConfirm::showWhetherNamed() {
  // Spaces pass the name filter, so the text is trimmed first: a field of three spaces leaves the
  // button off.
  BtnConfirm->setInteractable(!trimmed(InputName->text()).empty());
}

std::string CreateInputNameConfirm::RandonNum(const List<Ref<ConfigCreateHeroRandomName>>& names) const {
  // With no name left, an empty string is returned before a random index is drawn.
  auto free = names.where([this](const auto& row) { return !IsNameSame(row->name); });
  return free.empty() ? "" : free[randomInt(0, free.size())]->name;
}

bool CreateInputNameConfirm::IsNameSame(const std::string& name) const {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  // An exact comparison: Fox and fox count as two names.
  return account->heros.any([&](const Ref<DAOHero>& hero) { return hero->name == name; });
}

char32_t CreateInputNameConfirm::MyValidate(char32_t typed) const { return NameCharacter(typed); }

}  // namespace Kiv::UI
