#include "ui/dialogs/SmallPopups.h"

#include "ui/widgets/EnterKey.h"
#include "ui/widgets/Extentions.h"

namespace Kiv::UI {

void RedemptionCodePopup::OnInitialize() {
  InputField->limit = LongestCode;
  Action<> confirm{this, [this] { OnConfirm(InputField->text()); }};
  ButtonExtentions::AddClick(ConfirmBtn, confirm);
  OnEnterKey(*InputField, confirm);
  CancelBtn->clicked.add({this, [this] { viewManager()->CloseView(*this); }});
}

void SelectOptionPanel::OnInitialize() {
  ImageExtentions::AddClick(Ref<Image>(CheckBox1), {this, &SelectOptionPanel::OnCheckBox1Click});
  ImageExtentions::AddClick(Ref<Image>(CheckBox2), {this, &SelectOptionPanel::OnCheckBox2Click});
  ImageExtentions::AddClick(Ref<Image>(CheckBox3), {this, &SelectOptionPanel::OnCheckBox3Click});
  ImageExtentions::AddClick(Ref<Image>(CheckBox4), {this, &SelectOptionPanel::OnCheckBox4Click});
  ImageExtentions::AddClick(Ref<Image>(BtnClose), {this, [this] { OnClose(); }});
  ButtonExtentions::AddClick(BtnConfirm, {this, &SelectOptionPanel::confirm});
}

void SelectOptionPanel::flip(bool& mark, Image& tick) {
  mark = !mark;
  tick.node().setActive(mark);
}

void SelectOptionPanel::confirm() {
  List<int> ticked;
  for (int option = 0; option < 4; ++option)
    if (mark_[option]) ticked.add(option + 1);
  OnConfirm(ticked);
}

}  // namespace Kiv::UI
