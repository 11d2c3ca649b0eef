/*
 * Gives scripts access to C++ variables without handing them an address. A Variable carries a
 * function that finds the place anew at each use; parts, items and contents call the finder of
 * what holds them, so a check at the root also guards what lies below. Variable::read decides by
 * the form of the TypeCard whether a script gets a copy, something lent or a Failure. Borrowed
 * variables share a flag with the LentScope in use and stop working when it ends. Subject::of
 * brings objects, boxes and lent variables into one shape, a place and its classes.
 */
#include "engine/script/variable.h"
#include "engine/data/json.h"

namespace engine {
namespace {

// LentScope::Use puts its scope here and restores the outer one when it ends, so uses nest like a
// stack.
LentScope* scopeInUse = nullptr;

/// All lists look alike.
const std::vector<char>& bytesOf(const void* list) { return *static_cast<const std::vector<char>*>(list); }

size_t sizeOf(const TypeCard& card) {
  if (card.size) return card.size;
  // A card without a size of its own takes that of the known class with its name; without a size
  // readItems could not step from item to item.
  const KnownClass* known = findKnown(dotted(card.name));
  if (!known || !known->kind) throw Failure(dotted(card.name) + " is no value for scripts");
  return known->kind->size;
}

Value readItems(const Variable& list) {
  const TypeCard& element = *list.card->element;
  size_t size = sizeOf(element), end = bytesOf(list.find()).size();
  Values items;
  // Offsets count bytes, as the list is seen as one of chars. Items of 12 bytes in a list of 36
  // lie at 0, 12 and 24.
  for (size_t at = 0; at < end; at += size) {
    // Asks for the list again at each use, so it may move its memory as it grows. The finder knows
    // an offset, not an item: after an insertion at the front it finds whatever lies there now.
    auto find = [findList = list.find, at]() -> void* {
      const auto& bytes = bytesOf(findList());
      if (at >= bytes.size()) throw Failure("using an item that has left its list");
      return const_cast<char*>(bytes.data()) + at;
    };
    items.push_back(Variable{find, &element, list.readOnly}.read());
  }
  return items;
}

Value readContent(const Variable& optional) {
  if (!optional.card->content(optional.find())) return {};
  // Holds a copy of the whole Variable and asks again, since the Opt may have been emptied after
  // this read.
  auto find = [optional]() -> void* {
    const void* content = optional.card->content(optional.find());
    if (!content) throw Failure("using the content of an empty Opt");
    return const_cast<void*>(content);
  };
  return Variable{find, optional.card->element, optional.readOnly}.read();
}

// Kept inside a function so that it exists as soon as a constant in another source file registers
// a type; conversions() does the same.
Set<std::string_view>& lastingTypes() {
  static Set<std::string_view> names{typeName<ClassInfo>(), typeName<std::type_info>()};
  return names;
}

/// Nothing says how long the target of a stored pointer lives, unless all of its kind last.
Value readPointer(const Variable& pointer) {
  if (!lastingTypes().has(pointer.card->element->name))
    throw Failure("a " + dotted(pointer.card->name) + " is no value for scripts");
  return detail::packItem(*pointer.card, pointer.find());
}

/// A query has no owner, so it may be asked only for as long as the variable that held it is there.
class LentQuery : public Function {
 public:
  LentQuery(Variable variable, Ref<Function> query) : variable_(std::move(variable)), query_(query) {}
  Value call(const Values& arguments) override {
    // Called only because it throws once the variable is gone; the place itself is not needed.
    variable_.find();
    return query_->call(arguments);
  }

 private:
  Variable variable_;
  Ref<Function> query_;
};

Value readQuery(const Variable& variable) {
  auto query = variable.card->pack(variable.find()).to<Ref<Function>>();
  return query ? Value(make<LentQuery>(variable, query)) : Value();
}

class MapCopy : public Table {
 public:
  explicit MapCopy(Entries entries) : entries_(std::move(entries)) {}
  Entries entries() const override { return entries_; }

 private:
  Entries entries_;
};

std::unordered_map<std::string_view, Conversion>& conversions() {
  static std::unordered_map<std::string_view, Conversion> all;
  return all;
}

}  // namespace

LentScope::~LentScope() {
  // Nothing to end if nobody has borrowed in this scope, because current() makes the flag on first
  // demand.
  if (open_) *open_ = false;
}
LentScope::Use::Use(LentScope& scope) : outer_(std::exchange(scopeInUse, &scope)) {}
LentScope::Use::~Use() { scopeInUse = outer_; }

std::shared_ptr<const bool> LentScope::current() {
  if (!scopeInUse) return nullptr;
  // All that is borrowed in one scope shares this flag. It is held by shared_ptr, so a borrowed
  // variable can still ask it after the scope is gone.
  if (!scopeInUse->open_) scopeInUse->open_ = std::make_shared<bool>(true);
  return scopeInUse->open_;
}

Variable Variable::borrowed(const void* item, const TypeCard& card, bool readOnly) {
  // The card is held by reference and must outlive the variable. Without a scope in use there is
  // no flag, and the variable does not end by itself.
  auto find = [item, &card, open = LentScope::current()] {
    if (open && !*open) throw Failure("using a " + dotted(card.name) + " after its call has ended");
    return const_cast<void*>(item);
  };
  return {find, &card, readOnly};
}

Variable Variable::part(size_t offset, const TypeCard& type, bool constant) const {
  // The whole is found first, so its end is noticed here too. A part of something read-only is
  // read-only, whatever its own field says.
  return {[findWhole = find, offset] { return static_cast<char*>(findWhole()) + offset; }, &type,
          readOnly || constant};
}

Value Variable::read() const {
  switch (card->form) {
    case TypeCard::List:
      // Plain elements can be copied in one go; others are read one by one, as each may have to be
      // lent.
      return card->element->plain() ? detail::packItem(*card, find()) : readItems(*this);
    case TypeCard::Optional:
      return readContent(*this);
    case TypeCard::Set:
      return MapVariable(*this).keys();
    case TypeCard::Pointer:
      return readPointer(*this);
    case TypeCard::Query:
      return readQuery(*this);
    case TypeCard::Map:
    case TypeCard::Signal:
    case TypeCard::Shared:
      return make<Lent>(*this);
    case TypeCard::Other:
      // A card's own pack comes before a registered conversion; what has neither is lent.
      if (card->pack) return card->pack(find());
      if (auto* conversion = conversionOf(*card); conversion && conversion->toScript)
        return conversion->toScript(find());
      return make<Lent>(*this);
    default:
      return detail::packItem(*card, find());
  }
}

// Finders drop const from the item, so this check is what protects constant variables. Whoever
// changes one has to get the place here, as write() does.
void* Variable::change() const {
  if (readOnly) throw Failure("it can only be read");
  return find();
}

void Variable::write(const Value& value) const { detail::unpackItem(*card, change(), value); }

bool Lent::isThere() const {
  try {
    return variable.find();
  } catch (const Failure&) {
    return false;
  }
}

Ref<Lent> lendObject(Object& object) {
  // The borrowed variable refers to its card, so cards are kept, one for each class. An
  // unordered_map does not move its elements when it grows.
  static std::unordered_map<std::type_index, TypeCard> cards;
  const std::type_info& type = typeid(object);
  TypeCard card{.form = TypeCard::Shared, .name = ancestors(type).front().cppName, .type = &type};
  // Without a scope nothing would end the loan, so it is refused.
  if (!LentScope::current()) throw Failure("scripts cannot keep this " + className(type));
  // The cast gives the address of the complete object, which fits the card of its dynamic type
  // even if the reference is to a base.
  return make<Lent>(Variable::borrowed(
      dynamic_cast<void*>(&object), cards.try_emplace(type, card).first->second,
      ObjectAccess::isReadOnly(object)));
}

Value makeTable(Entries entries) { return make<MapCopy>(std::move(entries)); }

void sortByKey(Entries& entries) {
  // Keys that are no whole numbers share the largest one and so come last, ordered by their text:
  // "b", 2, "a" becomes 2, "a", "b".
  std::ranges::sort(entries, {}, [](const auto& entry) {
    return std::pair(entry.first.template to<int64_t>().orElse(INT64_MAX), entry.first.text());
  });
}

Opt<Entries> entriesOf(const Value& value) {
  if (auto table = value.to<Ref<Table>>()) return table->entries();
  if (auto lent = value.to<Ref<Lent>>(); lent && lent->variable.card->form == TypeCard::Map)
    return MapVariable(lent->variable).entries();
  Entries entries;
  if (auto json = value.to<Ref<Box<JsonValue>>>(); json && json->value.is_object()) {
    for (const auto& member : json->value.get_object())
      entries.emplace_back(std::string(member.key()), toValue(member.value()));
    return entries;
  }
  if (!value.isList()) return {};
  // The size is taken before the entry is added, so the first key is 1. An empty list gives empty
  // entries, not none.
  for (const Value& item : value.items()) entries.emplace_back(entries.size() + 1, item);
  return entries;
}

Subject Subject::of(const Value& value) {
  Ref<Object> object = value.object();
  if (!object) throw Failure(describeValue(value) + " has no members");
  if (auto lent = object.to<Lent>()) {
    const TypeCard& card = *lent->variable.card;
    return {lent->variable, card.type ? &ancestors(*card.type) : &ancestors(dotted(card.name))};
  }
  // The finder holds the box, so the content lives as long as the Subject does.
  if (auto box = object.to<AnyBox>()) return {{[box] { return box->content; }}, &ancestors(box->type)};
  auto find = [object] {
    // The object was there when the Subject was made, so failing this test means that it has gone
    // since.
    if (!object) throw Failure("using a part of " + describeValue(object));
    return dynamic_cast<void*>(object.raw());
  };
  Object& itself = *object;
  return {{find, nullptr, ObjectAccess::isReadOnly(itself)}, &ancestors(typeid(itself))};
}

bool addConversion(std::string_view cppName, Conversion conversion) {
  // The first conversion for a name stays; a second is ignored and answers false. The table keeps
  // only a view of the name, so its characters have to last.
  return conversions().emplace(cppName, conversion).second;
}

bool addLastingType(std::string_view cppName) {
  lastingTypes().add(cppName);
  return true;
}

const Conversion* conversionOf(const TypeCard& card) {
  auto found = conversions().find(card.name);
  return found == conversions().end() ? nullptr : &found->second;
}

std::string ScriptClass::nameIn(const Value& value) {
  if (auto cls = value.to<Ref<ScriptClass>>()) return cls->name;
  if (!value.isText()) detail::failConversion(value, "a class or its name");
  return value.as<std::string>();
}

std::string describeValue(const Value& value) {
  Object* object = value.referred();
  if (!object) return std::string(value.kind());
  // Must come before isGone: a Remains is marked gone itself, and would otherwise be described by
  // its own class instead of the one it stands for.
  if (auto* remains = dynamic_cast<Remains*>(object)) return "a gone " + remains->name;
  if (object->isGone()) return "a gone " + className(*object);
  if (dynamic_cast<Table*>(object)) return "a table";
  if (dynamic_cast<Function*>(object)) return "a function";
  if (auto* cls = dynamic_cast<ScriptClass*>(object)) return "the class " + cls->name;
  return Subject::of(value).name();
}

}  // namespace engine
