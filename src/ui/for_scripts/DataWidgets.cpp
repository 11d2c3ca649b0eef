/*
 * At start the button begins to pass its clicks on, and the dropdown turns its texts into options
 * once; later changes to datas are not picked up.
 */
#include "ui/for_scripts/DataWidgets.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(UIButtonData, (engine::Component), (Value))
ENGINE_CLASS(UIDropdownData, (engine::Component), (datas, selectIndex, type, hasEmpty))

using namespace engine;

void UIButtonData::onStart() { clicks(node()).clicked.add({this, &UIButtonData::OnClick}); }

void UIDropdownData::onStart() {
  dropdown = node().component<Dropdown>();
  if (!dropdown) return;
  List<DropdownValue> options;
  if (hasEmpty) options.add({"选择", {}});
  if (type == 0)
    for (const std::string& data : datas) {
      // "Red=1" gives the caption Red and the value 1; without a "=" the whole text is both.
      size_t split = std::min(data.find('='), data.size());
      options.add({data.substr(0, split), split < data.size() ? data.substr(split + 1) : data});
    }
  dropdown->setOptions(std::move(options));
  dropdown->setIndex(selectIndex);
  dropdown->chosen.add({this, &UIDropdownData::onDropdownChange});
}
