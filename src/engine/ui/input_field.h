#pragma once
#include "engine/ui/clicks.h"
#include "engine/ui/text.h"

namespace engine {

/// Where copied texts go. The application puts the device's clipboard here.
struct Clipboard {
  std::function<std::string()> read;
  std::function<void(const std::string&)> write;
};
Clipboard& clipboard();

/// A text that the player types, with cursor, selection and clipboard.
class InputField : public Clicks, public Furnished {
 public:
  /// After every change by the player.
  Signal<const std::string&> edited;
  /// When the player is done: enter, escape, or a tap elsewhere.
  Signal<const std::string&> ended;

  /// Sees every typed and pasted character, with the text so far and its place there. Answers what to put in
  /// its stead; 0 drops it.
  std::function<char32_t(const std::string& text, int byte, char32_t typed)> filter;
  int limit = 0;  // most characters; 0: any number
  bool readOnly = false;
  bool multiline = false;

  const std::string& text() const { return text_; }
  std::string value() const { return text_; }
  /// By code: no signal, no filter, no limit.
  void setText(std::string text);
  /// Shows the text, and another one as long as there is none.
  Ref<Text> label() const { return label_; }
  void setLabel(Ref<Text> label);
  Ref<Text> hint() const { return hint_; }
  void setHint(Ref<Text> hint);

  /// Begins typing here, as a tap does; only one field has it at a time.
  void focus();
  void endEdit();
  static Ref<InputField> focused();
  /// Ends what is being typed, wherever it is.
  static void endTyping();

  int cursor() const { return cursor_; }
  /// The selected bytes; empty when there is no selection.
  std::pair<int, int> selection() const { return std::minmax(cursor_, anchor_); }
  void select(int from, int to);

  void furnish(const std::string& label) override;
  bool wantsPointer(const PointerEvent& event) const override;
  void onPointer(const PointerEvent& event) override;

 protected:
  void onCreate() override;
  void onFrame() override;
  void onDisable() override;

 private:
  friend class InputMarks;

  void pressKey(const KeyPress& press);
  void type(const std::string& typed);
  void replaceSelection(const std::string& by);
  void moveTo(int byte, bool selecting);
  int byteBeside(int direction) const;
  int byteInLine(int direction) const;
  int byteAt(Vec2 screen) const;
  void showText();
  void scrollToCursor();

  std::string text_;
  std::string composition_;  // what an input method has so far
  int cursor_ = 0, anchor_ = 0;
  bool changed_ = false;
  bool pressed_ = false;  // in this frame
  double shownSince_ = 0;
  float labelPlace_ = 0;
  Ref<Text> label_, hint_;
  Ref<Graphic> marks_;
};

}  // namespace engine
