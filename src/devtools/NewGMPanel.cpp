/*
 * Builds the console's cells from the entries in cmds and turns taps and typed text into their
 * actions. Buttons and switches share rows of three, while inputs and copyable texts get a row
 * each. The cells refer to their entries instead of copying them, so cmds must stay unchanged once
 * OnInitialize has run through it.
 */
#include "devtools/NewGMPanel.h"

namespace Kiv::UI {
namespace {

void showCell(Node& cell, const std::string& label, int picture) {
  cell.componentBelow<Text>()->setText(label);
  cell.component<UIImageClip>()->ChangeClipByIndex(picture);
}

}  // namespace

void NewGMPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { onClose(); }});
  Init();
  for (const ControllerData& entry : cmds) {
    if (entry.type == ControllerData::BUTTON_TYPE)
      addButton(entry);
    else if (entry.type == ControllerData::TOGGLE_TYPE)
      addToggle(entry);
    else
      addRow(entry);
  }
}

Ref<Node> NewGMPanel::nextCell() {
  constexpr int cellsInRow = 3;
  // Places run 0, 1, 2 and then 0 again, so the fourth cell starts a new row as its "Button1".
  int place = cells_++ % cellsInRow;
  if (place == 0) {
    row_ = copyNode(*BtnsCmd, Content.get());
    row_->setActive(true);
    // Cells are shown one by one as they are taken, so the unused ones of the last row stay
    // hidden.
    for (const Ref<Node>& cell : row_->children()) cell->setActive(false);
  }
  Ref<Node> cell = row_->child(format("Button{0}", place + 1));
  cell->setActive(true);
  return cell;
}

void NewGMPanel::addButton(const ControllerData& entry) {
  Ref<Node> cell = nextCell();
  showCell(*cell, entry.btnTittle, entry.imgIndex);
  OnTap(cell->component<UIImageClip>(), entry.btnCmdAct);
}

void NewGMPanel::addToggle(const ControllerData& entry) {
  Ref<Node> cell = nextCell();
  auto show = [cell = cell.raw(), &entry] {
    bool on = entry.toggleGet();
    // `on` also serves as the picture's index, 1 or 0.
    showCell(*cell, entry.btnTittle + (on ? " [ON]" : " [OFF]"), on);
  };
  auto flip = [show, &entry] {
    // The new state comes from the getter, not from the label, so a setting changed elsewhere is
    // flipped correctly.
    entry.toggleSet(!entry.toggleGet());
    show();
  };
  show();
  OnTap(cell->component<UIImageClip>(), Action<>(this, flip));
}

void NewGMPanel::addRow(const ControllerData& entry) {
  Ref<Node> row = copyNode(*InputCmd, Content.get());
  row->setActive(true);
  InputField* field = row->child("InputField")->component<InputField>().raw();
  field->readOnly = entry.type == ControllerData::TEXT_TYPE;
  field->hint()->setText(entry.pleaceHolder);
  field->setText(field->readOnly ? entry.getTips() : "");

  auto run = [field, &entry] {
    // readOnly was set from the entry's type above, so it tells here which of the two actions the
    // entry has.
    if (field->readOnly) return entry.textCmd(*field);
    entry.inputCmdAct(field->value());
  };
  Ref<Button> button = row->child("Button")->component<Button>();
  button->label()->setText(entry.btnTittle);
  OnTap(button, {this, run});
}

void NewGMPanel::SendGMCmd(int cmd, int p1, int p2, int p3, const std::string& p4) {
  sendGMCmd(cmd, p1, p2, p3, p4);
}

bool NewGMPanel::FormatParamters(const std::string& text, List<int>& values) {
  if (trimmed(text).empty()) {
    showMsg("需要填参数");
    return false;
  }
  List<std::string> parts = split(text, ",");
  // Numbers beyond the list are ignored, and missing ones keep their defaults.
  for (int index = 0; index < std::min(parts.size(), values.size()); ++index) {
    // "5,,3" over {0, 1, 0} gives {5, 1, 3}.
    if (parts[index].empty()) continue;
    Opt<int> number = parseNumber(parts[index]);
    // Earlier numbers are already written by now, so callers must drop the list on false.
    if (!number) {
      showMsg(format("第{0}个参数不是整数", index + 1));
      return false;
    }
    values[index] = *number;
  }
  return true;
}

}  // namespace Kiv::UI
