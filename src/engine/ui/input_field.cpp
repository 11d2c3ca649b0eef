/*
 * Lets the player edit the text of one field at a time. Pointer events give the focus and place
 * the cursor; in each frame the focused field then handles keys, typed characters and the input
 * method's composition. Changes by the player end in `replaceSelection`, which notes them so that
 * `edited` goes out later, once for several. `showText` passes the text on to the label, over
 * which the marks draw cursor and selection. Cursor and anchor are byte offsets into the UTF-8
 * text.
 */
#include "engine/ui/input_field.h"
#include "engine/core/class_tables.h"
#include "engine/core/utf8.h"
#include "engine/input/state.h"
#include "engine/loop/clock.h"

ENGINE_CLASS(engine::InputField, (engine::Clicks), (limit, readOnly, multiline))
ENGINE_PROPERTIES(engine::InputField, ((label, setLabel), (hint, setHint), (value, setText)))

namespace engine {

/// The cursor and the selection of a field, drawn in the rectangle of its label.
class InputMarks : public Graphic {
 public:
  // Weak, because the marks sit on the label's node and must not keep the field alive.
  Weak<InputField> field;
  InputMarks() { takesHits = false; }

 protected:
  void fill(FlatMesh& mesh, Color) override {
    Ref<InputField> field = this->field;
    if (!field || InputField::focused() != field) return;
    const Text& label = *field->label_;
    float half = label.lineHeight() / 2;
    Color ink = label.color();
    auto mark = [&](Vec2 from, Vec2 to, float alpha) {
      mesh.quad(from - Vec2(0, half), to + Vec2(0, half), {0, 0, 1, 1}, packColor({Vec3(ink), alpha}));
    };
    auto [from, to] = field->selection();
    // One quad for each line. Where `at` is already the end of its line, the step of at least one
    // byte passes the line break and keeps the loop from standing still.
    for (int at = from; at < to;) {  // line by line
      int end = std::min(lineEnd(label, at), to);
      mark(label.placeOf(at), label.placeOf(end), 0.3f);
      at = std::max(end, at + 1);
    }
    // The composition is shown at the cursor but is not part of the text, so its length is added.
    Vec2 cursor = label.placeOf(field->cursor_ + int(field->composition_.size()));
    if (from == to && blink(*field)) mark(cursor - Vec2(1, 0), cursor + Vec2(1, 0), 1);
  }

  void onFrame() override {
    Ref<InputField> field = this->field;
    bool shown = field && InputField::focused() == field && blink(*field);
    // Marks the shape only when the cursor appears or vanishes, not in every frame.
    if (std::exchange(shown_, shown) != shown) markShape();
  }

 private:
  static bool blink(const InputField& field) {
    // Visible for the first 0.6 of each 1.0. Typing and moving set `shownSince_` anew, so the
    // cursor shows at once.
    return std::fmod(clock().realTime - field.shownSince_, 1.0) < 0.6;
  }
  static int lineEnd(const Text& label, int byte) {
    float y = label.placeOf(byte).y;
    // Asks for the byte at a point far to the right at the same height, which is the last one of
    // the line.
    int end = label.byteAt({label.rect().max().x + 10000, y});
    return std::max(end, byte);
  }
  bool shown_ = false;
};

}  // namespace engine

ENGINE_CLASS(engine::InputMarks, (engine::Graphic), ())

namespace engine {
namespace {

Weak<InputField>& focusedField() {
  // Never freed, so it can still be asked while the program shuts down.
  static auto& field = *new Weak<InputField>;
  return field;
}

/// A press elsewhere has begun. The edit ends with it, before the tapped widget acts: what `ended` sets off
/// may close the input gate, and a press that runs then would not become a click.
bool& isLeaving() {
  static bool leaving = false;
  return leaving;
}

}  // namespace

Clipboard& clipboard() {
  // Until the hooks are replaced through the returned reference, copying and pasting work within
  // the program.
  static auto& hooks = *[] {
    static auto& copied = *new std::string;  // until there is a device
    return new Clipboard{[] { return copied; }, [](const std::string& text) { copied = text; }};
  }();
  return hooks;
}

Ref<InputField> InputField::focused() { return focusedField(); }

void InputField::endTyping() {
  if (Ref<InputField> typing = focused()) typing->endEdit();
}

// ---- the text and how it is shown

void InputField::onCreate() { showText(); }

void InputField::setText(std::string text) {
  text_ = std::move(text);
  // The old offsets could lie beyond the end of the new text.
  cursor_ = anchor_ = int(text_.size());
  showText();
}

void InputField::setLabel(Ref<Text> label) {
  label_ = std::move(label);
  showText();
}

void InputField::setHint(Ref<Text> hint) {
  hint_ = std::move(hint);
  showText();
}

// `to` becomes the cursor, even when it is the smaller one: select(5, 2) puts the cursor at 2, and
// `selection` gives 2 and 5.
void InputField::select(int from, int to) {
  anchor_ = std::clamp(from, 0, int(text_.size()));
  moveTo(std::clamp(to, 0, int(text_.size())), true);
}

void InputField::showText() {
  std::string shown = text_;
  // Only the shown copy gets the composition; `text_` stays without it until the characters are
  // typed.
  if (!composition_.empty()) shown.insert(size_t(cursor_), composition_);
  if (label_) {
    label_->setPlain(true);
    label_->setWraps(multiline);
    label_->setText(shown);
  }
  if (hint_) hint_->setEnabled(shown.empty());
  if (marks_) marks_->markShape();
  if (nodeOrNull() && label_) scrollToCursor();
}

/// A line that is longer than the field moves so that the cursor stays in view.
void InputField::scrollToCursor() {
  // `labelPlace_` is only known from `focus` on.
  if (multiline || focused() != this) return;
  Rect& rect = label_->rect();
  Vec2 place = rect.anchoredPosition();
  float shift = place.x - labelPlace_, at = label_->placeOf(cursor_ + int(composition_.size())).x;
  if (label_->preferredWidth() <= rect.width())
    shift = 0;
  else
    shift = std::clamp(shift, rect.min().x - at + 2, rect.max().x - at - 2);
  rect.setAnchoredPosition({labelPlace_ + shift, place.y});
}

// ---- focus

void InputField::focus() {
  if (focused() == this || !interactable() || !label_) return;
  // Must come before the focus is taken, as `endEdit` does nothing for a field without it.
  if (Ref<InputField> other = focused()) other->endEdit();
  focusedField() = this;
  // Left over from the previous field, it would end this edit in the next frame without a press.
  isLeaving() = false;
  shownSince_ = clock().realTime;
  // The resting place, taken before anything scrolls; shifts are measured from it.
  labelPlace_ = label_->rect().anchoredPosition().x;
  if (!marks_) {
    Ref<InputMarks> marks = label_->node().add<InputMarks>();
    marks->field = this;
    marks_ = marks;
  }
  showText();
}

void InputField::endEdit() {
  if (focused() != this) return;
  composition_.clear();
  anchor_ = cursor_ = 0;
  // Still focused here, because `scrollToCursor` needs that to bring the start of the text back
  // into view.
  showText();
  focusedField() = {};
  input().textArea = {};
  if (marks_) marks_->markShape();
  // Comes last, so that a handler finds no field focused and may focus another one.
  ended(text_);
}

void InputField::onDisable() {
  Clicks::onDisable();
  endEdit();
}

// ---- fingers

bool InputField::wantsPointer(const PointerEvent& event) const {
  // While typing, left drags belong to the field, for selecting.
  if (event.kind == Pointer::Drag && focused() == this) return event.button == MouseButton::Left;
  return Clicks::wantsPointer(event);
}

void InputField::onPointer(const PointerEvent& event) {
  // Keeps the field alive if a handler lets go of it.
  Ref<InputField> self = this;
  Clicks::onPointer(event);
  if (!interactable() || !label_) return;
  if (event.kind == Pointer::Down) {
    // Tells `onFrame` that this press was not elsewhere, so pointer events have to arrive before
    // it.
    pressed_ = true;
    if (focused() == this) moveTo(byteAt(event.position), false);
  } else if (event.kind == Pointer::Click && focused() != this) {
    focus();
    moveTo(byteAt(event.position), false);
  } else if (event.kind == Pointer::Drag && focused() == this) {
    moveTo(byteAt(event.position), true);
  }
}

int InputField::byteAt(Vec2 screen) const {
  auto at = Canvas::toLocal(screen, label_->rect());
  // The label may show a composition as well and so be longer than the text.
  return at ? std::min(label_->byteAt(*at), int(text_.size())) : cursor_;
}

// ---- keys

void InputField::onFrame() {
  // Cleared without focus too, so that an old press does not count later.
  bool pressedHere = std::exchange(pressed_, false);
  if (focused() != this) return;
  Ref<InputField> self = this;
  if (input().pressed()) isLeaving() = !pressedHere;
  // Waits until nothing is held any more.
  if (isLeaving() && !input().held()) return endEdit();
  // A copy, since handlers called on the way may change the input. Once a key ends the edit, the
  // rest are dropped.
  for (const KeyPress& press : std::vector(input().keys())) {
    pressKey(press);
    if (focused() != this) return;
  }
  if (!input().typed().empty()) type(input().typed());
  if (composition_ != input().composition()) {
    composition_ = readOnly ? "" : input().composition();
    showText();
  }
  const Rect& rect = label_->rect();
  Vec2 low = Canvas::toScreen(rect.node().toWorld(Vec3(rect.min(), 0)), rect);
  Vec2 high = Canvas::toScreen(rect.node().toWorld(Vec3(rect.max(), 0)), rect);
  // Renewed in every frame, as the field may move; `endEdit` empties it.
  input().textArea = InputState::TextArea{low, high - low};
  if (std::exchange(changed_, false)) edited(text_);
}

void InputField::pressKey(const KeyPress& press) {
  auto [from, to] = selection();
  switch (press.key) {
    case Key::Left:
    case Key::Right: {
      bool right = press.key == Key::Right;
      // Without shift, a selection collapses to its side: with 2 to 5 selected, right goes to 5
      // and no further.
      bool leaves = from != to && !press.shift;
      return moveTo(leaves ? (right ? to : from) : byteBeside(right ? 1 : -1), press.shift);
    }
    case Key::Up:
    case Key::Down:
      return moveTo(byteInLine(press.key == Key::Up ? 1 : -1), press.shift);
    case Key::Home:
      return moveTo(0, press.shift);
    case Key::End:
      return moveTo(int(text_.size()), press.shift);
    case Key::Backspace:
    case Key::Delete:
      if (readOnly) return;
      // Selects the neighbouring character, which is then removed like any selection. At the ends
      // of the text nothing gets selected and nothing happens.
      if (from == to) anchor_ = byteBeside(press.key == Key::Delete ? 1 : -1);
      return replaceSelection("");
    case Key::SelectAll:
      return select(0, int(text_.size()));
    case Key::Copy:
    case Key::Cut:
      if (from != to) clipboard().write(text_.substr(size_t(from), size_t(to - from)));
      if (press.key == Key::Cut && !readOnly) replaceSelection("");
      return;
    case Key::Paste:
      return type(clipboard().read());
    case Key::Enter:
      if (multiline) return type("\n");
      [[fallthrough]];
    case Key::Back:
      // `onFrame` returns after this key without reaching its own signal, so the last change is
      // reported here, before `ended`.
      if (std::exchange(changed_, false)) edited(text_);
      return endEdit();
    case Key::Tab:
      return;
  }
}

/// Puts what the filter and the limit let through in place of the selection.
void InputField::type(const std::string& typed) {
  if (readOnly) return;
  auto [from, to] = selection();
  std::string text = text_.substr(0, size_t(from)) + text_.substr(size_t(to));
  // Counted without the selection: with a limit of 10, a full field and 3 characters selected,
  // there is room for 3.
  int room = limit > 0 ? limit - countCharacters(text) : INT32_MAX;
  std::string taken;
  for (std::string_view rest = typed; !rest.empty() && room > 0;) {
    char32_t character = takeCharacter(rest);
    // Of a "\r\n" one break remains. Tabs and other control characters are dropped.
    if (character == '\r' || (character < 32 && character != '\n')) continue;
    if (character == '\n' && !multiline) character = ' ';
    if (filter) character = filter(text, from + int(taken.size()), character);
    if (!character) continue;
    size_t before = taken.size();
    addCharacter(taken, character);
    // Keeps `text` up to date, so that the filter sees the characters accepted before this one.
    // Places are bytes, while `room` counts characters.
    text.insert(size_t(from) + before, taken.substr(before));
    --room;
  }
  replaceSelection(taken);
}

void InputField::replaceSelection(const std::string& by) {
  auto [from, to] = selection();
  if (from == to && by.empty()) return;
  text_.replace(size_t(from), size_t(to - from), by);
  composition_.clear();
  changed_ = true;
  // Replacing 1 to 4 of "hello" by "ipp" gives "hippo" with the cursor at 4.
  cursor_ = anchor_ = from + int(by.size());
  shownSince_ = clock().realTime;
  showText();
}

// Does not clamp: callers pass an offset within the text. Without `selecting` the anchor follows
// and the selection is gone.
void InputField::moveTo(int byte, bool selecting) {
  cursor_ = byte;
  if (!selecting) anchor_ = byte;
  shownSince_ = clock().realTime;
  if (marks_) marks_->markShape();
  if (label_) scrollToCursor();
}

/// The end of the character before or after the cursor.
int InputField::byteBeside(int direction) const {
  // UTF-8 bytes of the form 10xxxxxx continue a character. In "aé", 3 bytes long, going back from
  // 3 skips 2 and stops at 1.
  auto continues = [&](int byte) { return byte < int(text_.size()) && (text_[size_t(byte)] & 0xC0) == 0x80; };
  int byte = cursor_ + direction;
  while (byte > 0 && continues(byte)) byte += direction;
  return std::clamp(byte, 0, int(text_.size()));
}

/// The place above (1) or below (-1) the cursor.
int InputField::byteInLine(int direction) const {
  // With a single line, up goes to its start and down to its end.
  if (!multiline) return direction > 0 ? 0 : int(text_.size());
  return label_->byteAt(label_->placeOf(cursor_) + Vec2(0, float(direction) * label_->lineHeight()));
}

}  // namespace engine
