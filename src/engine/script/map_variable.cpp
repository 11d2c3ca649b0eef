/*
 * Reads and changes maps whose C++ types are known only through a TypeCard. When the card is
 * writable, the map is cast to one of a few Map instances, picked by the form and size of key and
 * value, and can gain and lose keys. Otherwise its entries are walked as raw bytes, entrySize at a
 * time, which is enough to find a value and overwrite it in place.
 */
#include "engine/script/variable.h"

// All maps with one size and kind of key and value look alike, so a few instances of Map serve all of the
// game's.
namespace engine {
namespace {

// Forms that own something need their real type here; other values are moved as integers of the
// same size, so a 4-byte one travels as int32_t. The last line takes any size but 1, 2 and 4 for 8
// bytes, so a writable card must not have another.
template <class K, class Use>
auto withValueType(const TypeCard& value, void* map, Use&& use) {
  switch (value.form) {
    case TypeCard::Text:
      return use(*static_cast<Map<K, std::string>*>(map));
    case TypeCard::Dynamic:
      return use(*static_cast<Map<K, Value>*>(map));
    case TypeCard::Reference:
      return use(*static_cast<Map<K, Ref<Object>>*>(map));
    case TypeCard::Action:
      return use(*static_cast<Map<K, ActionBase>*>(map));
    case TypeCard::List:  // emptied by its own card before it goes
      return use(*static_cast<Map<K, List<int8_t>>*>(map));
    default:
      break;
  }
  if (value.size == 1) return use(*static_cast<Map<K, int8_t>*>(map));
  if (value.size == 2) return use(*static_cast<Map<K, int16_t>*>(map));
  if (value.size == 4) return use(*static_cast<Map<K, int32_t>*>(map));
  return use(*static_cast<Map<K, int64_t>*>(map));
}

template <class K, class Use>
auto withKeyType(const TypeCard& card, void* map, const Value& key, Use&& use) {
  K made{};
  detail::unpackItem(*card.key, &made, key);
  return withValueType<K>(*card.element, map, [&](auto& typed) { return use(typed, made); });
}

/// Calls `use` with the map and the key as C++ has them. For maps whose card is writable.
template <class Use>
auto withTypes(const TypeCard& card, void* map, const Value& key, Use&& use) {
  if (card.key->form == TypeCard::Text) return withKeyType<std::string>(card, map, key, use);
  return card.key->size == 4
             ? withKeyType<int32_t>(card, map, key, use)
             : withKeyType<int64_t>(card, map, key, use);
}

/// The entries stand at the start of every map.
const std::vector<char>& bytesOf(const void* map) { return *static_cast<const std::vector<char>*>(map); }

}  // namespace

size_t MapVariable::size() const { return bytesOf(map_.find()).size() / map_.card->entrySize; }

Values MapVariable::keys() const {
  const TypeCard& card = *map_.card;
  if (!card.key->plain()) throw Failure("the keys of a " + dotted(card.name) + " are no values for scripts");
  const auto& bytes = bytesOf(map_.find());
  Values keys;
  for (size_t at = 0; at < bytes.size(); at += card.entrySize)
    keys.push_back(detail::packItem(*card.key, &bytes[at]));
  return keys;
}

Entries MapVariable::entries() const {
  Entries entries;
  // get searches for its key again, so when the card is not writable the work grows with the
  // square of the size.
  for (const Value& key : keys()) entries.emplace_back(key, get(key));
  return entries;
}

void* MapVariable::find(const Value& key) const {
  const TypeCard& card = *map_.card;
  if (card.writable)
    return withTypes(card, map_.find(), key, [](auto& map, const auto& typed) -> void* {
      return map.has(typed) ? &map[typed] : nullptr;
    });
  Value wanted = key;
  if (card.key->form == TypeCard::Enum && key.isText()) wanted = enumeratorNamed(*card.key->type, key.text());
  Values all = keys();
  size_t position = size_t(std::ranges::find(all, wanted) - all.begin());
  if (position == all.size()) return nullptr;
  // With entries of 24 bytes and values at offset 8, position 2 gives byte 2 * 24 + 8 = 56.
  return const_cast<char*>(bytesOf(map_.find()).data()) + position * card.entrySize + card.valueOffset;
}

Value MapVariable::get(const Value& key) const {
  if (key.none() || !find(key)) return {};
  // Looks the entry up at each use and keeps no pointer, since a change of the map can move or
  // remove the entry.
  auto findValue = [map = *this, key] {
    void* value = map.find(key);
    if (!value) throw Failure("using the entry " + key.text() + ", which has left its map");
    return value;
  };
  return Variable{findValue, map_.card->element, map_.readOnly}.read();
}

void MapVariable::set(const Value& key, const Value& value) const {
  const TypeCard& card = *map_.card;
  map_.change();
  void* known = find(key);
  // Overwriting the value of an existing key leaves the layout alone, so this also works when the
  // card is not writable.
  if (known && !value.none()) return detail::unpackItem(*card.element, known, value);
  if (!card.writable) throw Failure("scripts cannot change the keys of a " + dotted(card.name));
  withTypes(card, map_.find(), key, [&]<class K, class V>(Map<K, V>& map, const K& typed) {
    if (value.none()) {
      // The typed map takes the value for a List<int8_t> and cannot destroy its real items, so
      // they go first, through their own card.
      if (known && card.element->form == TypeCard::List) detail::unpackItem(*card.element, known, Values());
      map.remove(typed);
      return;
    }
    V made{};
    detail::unpackItem(*card.element, &made, value);
    map.set(typed, std::move(made));
  });
}

// keys() returns a copy, so removing while looping is fine. If the card is not writable and the
// map has keys, the first removal throws.
void MapVariable::assign(const Entries& entries) const {
  for (const Value& key : keys()) set(key, {});
  for (const auto& [key, value] : entries) set(key, value);
}

}  // namespace engine
