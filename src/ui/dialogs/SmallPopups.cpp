/*
 * Wires the controls of two popups to their callbacks. Tapping a box in the option panel flips its
 * mark and its tick; nothing is reported until confirm collects the marks.
 */
#include "ui/dialogs/SmallPopups.h"

#include "ui/widgets/EnterKey.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void RedemptionCodePopup::OnInitialize() {
  InputField->limit = LongestCode;
  Action<> confirm{this, [this] { OnConfirm(InputField->text()); }};
  OnTap(ConfirmBtn, confirm);
  OnEnterKey(*InputField, confirm);
  OnTap(CancelBtn, {this, [this] { viewManager()->CloseView(*this); }});
}

void SelectOptionPanel::OnInitialize() {
  OnTap(CheckBox1, {this, &SelectOptionPanel::OnCheckBox1Click});
  OnTap(CheckBox2, {this, &SelectOptionPanel::OnCheckBox2Click});
  OnTap(CheckBox3, {this, &SelectOptionPanel::OnCheckBox3Click});
  OnTap(CheckBox4, {this, &SelectOptionPanel::OnCheckBox4Click});
  OnTap(BtnClose, {this, [this] { OnClose(); }});
  OnTap(BtnConfirm, {this, &SelectOptionPanel::confirm});
}

void SelectOptionPanel::flip(bool& mark, Image& tick) {
  mark = !mark;
  tick.node().setActive(mark);
}

void SelectOptionPanel::confirm() {
  List<int> ticked;
  // Marks count from 0, reported options from 1: with the first and third ticked the list is 1, 3;
  // with none it is empty.
  for (int option = 0; option < 4; ++option)
    if (mark_[option]) ticked.add(option + 1);
  OnConfirm(ticked);
}

}  // namespace Kiv::UI
