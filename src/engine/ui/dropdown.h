#pragma once
#include "engine/ui/clicks.h"

namespace engine {

/// Chooses one of several labelled values from a list that opens at a tap.
class Dropdown : public Clicks, public Furnished {
 public:
  struct Option {
    std::string label;
    Value value;
  };
  Dropdown() { showsState = true; }

  /// After the player chose another option than the shown one.
  Signal<int> chosen;

  const List<Option>& options() const { return options_; }
  void setOptions(List<Option> options);
  /// -1 while there are no options.
  int index() const { return index_; }
  void setIndex(int index);
  /// Of the shown option; none without one.
  Value value() const { return options_.hasIndex(index_) ? options_[index_].value : Value(); }

  Ref<Text> label() const { return label_; }
  void setLabel(Ref<Text> label);

  void open();
  void close();
  bool isOpen() const { return bool(list_); }

  void furnish(const std::string& label) override;
  void onPointer(const PointerEvent& event) override;

 protected:
  void onDisable() override;

 private:
  void choose(int index);
  void showLabel();

  List<Option> options_;
  int index_ = -1;
  Ref<Text> label_;
  Ref<Node> list_;
};

}  // namespace engine
