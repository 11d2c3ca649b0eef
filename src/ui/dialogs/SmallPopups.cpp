#include "ui/dialogs/SmallPopups.h"

#include "engine/core/class_tables.h"
#include "ui/widgets/Extentions.h"

ENGINE_CLASS(Kiv::UI::RedemptionCodePopup, (engine::View), ())
ENGINE_CLASS(Kiv::UI::SelectOptionPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIReplaceConfirmDialog, (engine::View), ())
ENGINE_CLASS(UI::View::UISelectLuckyPopUp, (engine::View), ())
ENGINE_CLASS(UI::View::UIHelpPanel, (engine::View), ())
ENGINE_CLASS(UI::View::UIHistoryMainItem, (LumoSDK::UI::IUIScrollItem), ())
ENGINE_CLASS(UI::View::UIHistorySubItem, (LumoSDK::UI::IUIScrollItem), ())

namespace Kiv::UI {

void RedemptionCodePopup::OnInitialize() {
  InputField->limit = LongestCode;
  ConfirmBtn->clicked.add({this, [this] { OnConfirm(std::string(trimmed(InputField->text()))); }});
  CancelBtn->clicked.add({this, [this] { viewManager()->CloseView(*this); }});
}

void SelectOptionPanel::OnInitialize() {
  int option = 0;
  for (auto* box : {&CheckBox1, &CheckBox2, &CheckBox3, &CheckBox4})
    ImageExtentions::AddClick(Ref<Image>(*box), {this, [this, option = option++] { tick(option); }});
  ImageExtentions::AddClick(Ref<Image>(BtnClose), {this, [this] { OnCloseTap(); }});
  ButtonExtentions::AddClick(BtnConfirm, {this, &SelectOptionPanel::confirm});
}

void SelectOptionPanel::tick(int option) {
  const Child<Image>* ticks[] = {&CheckBox1Active, &CheckBox2Active, &CheckBox3Active, &CheckBox4Active};
  mark_[option] = !mark_[option];
  (*ticks[option])->node().setActive(mark_[option]);
}

void SelectOptionPanel::confirm() {
  List<int> ticked;
  for (int option = 0; option < 4; ++option)
    if (mark_[option]) ticked.add(option + 1);
  OnConfirm(ticked);
}

}  // namespace Kiv::UI
