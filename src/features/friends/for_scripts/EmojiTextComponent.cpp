/*
 * Turns codes in a text into pictures laid over it. SetEmojiText replaces each known code by one
 * wide placeholder character and notes in emojiDic which character that is; makePictures then
 * creates one picture for each entry. Every late frame the pictures are moved to where the
 * placeholders stand, and fill makes the placeholders themselves invisible. Pictures and places
 * are matched by index, so both must follow the order of emojiDic.
 */
#include "features/friends/for_scripts/EmojiTextComponent.h"

#include "engine/core/class_tables.h"
#include "engine/data.h"

ENGINE_CLASS(EmojiTextComponent, (engine::Text), (atlas))

using namespace engine;

namespace {

constexpr std::string_view placeHolder = "正";  // as wide as it is high

// Read once, at the first use, and shared by all components. Without the file the table is empty
// and codes stay as plain text.
const EmojiTextComponent::Table& sharedTable() {
  static const auto table = EmojiTextComponent::ReadTable(packaged().read("emoji.txt").orElse(""));
  return table;
}

/// Letters and digits in square brackets at the beginning of a text; empty when there are none.
std::string_view codeAt(std::string_view text) {
  if (!text.starts_with('[')) return {};
  size_t end = 1;
  while (end < text.size() && std::isalnum(uint8_t(text[end]))) ++end;
  // "[12]ab" gives "[12]", while "[]", "[1" and "[a b]" give nothing.
  return end > 1 && end < text.size() && text[end] == ']' ? text.substr(0, end + 1) : std::string_view();
}

}  // namespace

EmojiTextComponent::Table EmojiTextComponent::ReadTable(std::string_view text) {
  Table table;
  for (const std::string& line : split(text, "\n").slice(1)) {
    if (trimmed(line).empty()) continue;
    auto columns = split(line, "\t");
    auto cell = parseNumbers<float>(join(columns.slice(3, 3), ","));
    // A code that appears a second time also counts as a bad line.
    if (!cell || cell->size() != 3 || table.has(columns[1])) {
      logError("the table of emoji has a bad line: " + line);
      break;
    }
    table.set(columns[1], {(*cell)[0], (*cell)[1], (*cell)[2]});
  }
  return table;
}

void EmojiTextComponent::onStart() {
  if (text().empty()) SetEmojiText("[0]这是一个支持表情系统[1]eeeeee的Emo[2]eeeee，运行时支持动态表情。");
}

void EmojiTextComponent::SetEmojiText(const std::string& emojiText) {
  emojiDic.clear();
  std::string shown;
  for (std::string_view rest = emojiText; !rest.empty();) {
    std::string_view code = codeAt(rest);
    auto known = sharedTable().find(code);
    // The key is the number of characters before the placeholder, so it must be taken before that
    // is appended. "a[0]b" is shown as "a正b", with key 1 and len 3.
    if (known) emojiDic.set(countCharacters(shown), *known).len = int(code.size());
    shown += known ? placeHolder : rest.substr(0, 1);
    // Anything else moves on by one byte. Characters of several bytes are copied whole in this
    // way, and an unknown code stays readable.
    rest.remove_prefix(known ? code.size() : 1);
  }
  setPlain(true);  // tags would move the places
  setText(shown);
  makePictures();
}

void EmojiTextComponent::makePictures() {
  for (const Ref<RawImage>& old : std::exchange(pictures_, {})) destroy(Ref<Node>(&old->node()));
  for (const auto& [place, cell] : emojiDic) {
    auto holder = Node::create("Emoji", &node());
    Rect::of(*holder).setSize(Vec2(fontSize()));
    auto picture = pictures_.add(holder->add<RawImage>());
    picture->takesHits = false;
    picture->setPicture(atlas ? atlas->texture : nullptr);
    picture->setUv({cell.x, cell.y, cell.x + cell.size, cell.y + cell.size});
  }
}

List<Vec2> EmojiTextComponent::cellMiddles() const {
  std::string shown = text();
  return emojiDic.keys().map([&](int character) {
    // The keys count characters but placeOf takes a byte offset, hence the size of the leading
    // characters. Half the font size leads from the placeholder's edge to its middle.
    return placeOf(int(firstCharacters(shown, character).size())) + Vec2(fontSize() / 2, 0);
  });
}

void EmojiTextComponent::onLateFrame() {
  auto middles = cellMiddles();
  for (int i = 0; i < pictures_.size(); ++i) {
    Node& picture = pictures_[i]->node();
    // Set only when the place has changed, so a text at rest causes no updates.
    if (Vec3 place(middles[i], 0); picture.localPosition() != place) picture.setLocalPosition(place);
  }
}

/// The letters that hold the pictures' places are not seen.
void EmojiTextComponent::fill(FlatMesh& mesh, Color color) {
  Text::fill(mesh, color);
  auto middles = cellMiddles();
  // Each letter is a quad of four vertices. One whose middle lies within a third of the font size
  // of a picture's middle, 10 at size 30, is taken for a placeholder.
  for (size_t first = 0; first + 4 <= mesh.vertices.size(); first += 4) {
    std::span corners(&mesh.vertices[first], 4);
    Vec2 middle{0};
    for (const auto& corner : corners) middle += Vec2(corner.position) / 4.0f;
    if (middles.any([&](Vec2 cell) { return glm::distance(cell, middle) < fontSize() / 3; }))
      for (auto& corner : corners) corner.color = 0;
  }
}
