#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

// Widgets that tell a value which their layout gives them.

using UIButtonDataEvent = engine::Signal<const std::string&>;
using UIOptionOnChangeEvent = engine::Signal<const engine::Value&>;
using DropdownValue = engine::Dropdown::Option;

/// Makes the button beside it tell a fixed text.
class UIButtonData : public engine::Component {
 public:
  std::string Value;
  UIButtonDataEvent onClick;

  void OnClick() { onClick(Value); }

 protected:
  void onStart() override;
};

/// Fills the dropdown beside it from texts like "Red=1", and tells the value of the choice.
class UIDropdownData : public engine::Component {
 public:
  engine::List<std::string> datas;
  int selectIndex = 0;
  int type = 0;  ///< a GlobalCategory; others than NONE bring no entries
  bool hasEmpty = false;
  UIOptionOnChangeEvent onChange;

  void onDropdownChange(int index) { onChange(dropdown->options()[index].value); }

 protected:
  void onStart() override;

 private:
  engine::Ref<engine::Dropdown> dropdown;
};
