/*
 * Turns C++ items into script values and back through untyped pointers, guided by a TypeCard that
 * tells the form, size and signedness. packItem reads an item and unpackItem writes one; arguments
 * and results go through packItem or through a Variable that reaches the item in place. Functions
 * cross both ways: one from a script becomes a FunctionAction, an action of the game becomes an
 * ActionFunction, and each is unwrapped on its way back. Arguments owns what is made for the
 * parameters of a call and frees it when it ends, so pointers into it are good only until then.
 */
#include "engine/script/convert.h"
#include "engine/core/text.h"
#include "engine/script/members.h"
#include "engine/script/variable.h"

namespace engine {

void detail::failConversion(const Value& value, std::string_view wanted) {
  throw Failure("value is " + describeValue(value) + ", wanted " + dotted(wanted));
}

void* detail::itemAs(const Value& value, const TypeCard& card) {
  if (!value.object()) return nullptr;
  // A lent thing of exactly this type is answered directly; other values are searched through the
  // classes of their subject.
  if (auto lent = value.to<Ref<Lent>>(); lent && lent->variable.card->name == card.name)
    return lent->variable.find();
  Subject subject = Subject::of(value);
  // Type infos decide when both sides have one, otherwise the names do: a type that is only
  // declared has no type info in its card. The offset leads to the base class inside the whole
  // object: with the object at 0x1000 and a base at offset 16, the answer is 0x1010.
  for (const Ancestor& cls : *subject.classes)
    if (card.type && cls.type ? *card.type == *cls.type : cls.cppName == card.name)
      return static_cast<char*>(subject.whole.find()) + cls.offset;
  return nullptr;
}

// Tries the cheapest way first: the item that is already there, then a registered conversion, then
// a record built by name from a table. `made` owns whatever is built, so the pointer is valid only
// while the caller keeps it.
void* detail::itemFrom(const Value& value, const TypeCard& card, Value& made) {
  if (void* item = itemAs(value, card)) return item;
  bool isTable = value.to<Ref<Table>>() || (value.isList() && value.items().empty());  // {} could be both
  if (auto* conversion = conversionOf(card))
    made = conversion->fromScript(value);
  else if (card.form == TypeCard::Other && isTable)
    made = makeByName(dotted(card.name), value);
  // When neither way applied, `made` is still none and the answer is null; a conversion that
  // yields some other type ends the same way.
  return itemAs(made, card);
}

namespace {

// The sign has to be known before widening: the byte 0xFF is -1 as int8_t but 255 as uint8_t.
int64_t readNumber(const TypeCard& card, const void* item) {
  switch (card.size) {
    case 1:
      return card.isSigned ? *static_cast<const int8_t*>(item) : *static_cast<const uint8_t*>(item);
    case 2:
      return card.isSigned ? *static_cast<const int16_t*>(item) : *static_cast<const uint16_t*>(item);
    case 4:
      // Without the cast, both branches would meet in uint32_t and -1 would come out as
      // 4294967295.
      return card.isSigned ? int64_t(*static_cast<const int32_t*>(item))
                           : *static_cast<const uint32_t*>(item);
    default:
      return *static_cast<const int64_t*>(item);
  }
}

template <class T>
void write(void* item, const Value& value) {
  *static_cast<T*>(item) = value.as<T>();
}

void writeNumber(const TypeCard& card, void* item, const Value& value) {
  switch (card.size) {
    case 1:
      return card.isSigned ? write<int8_t>(item, value) : write<uint8_t>(item, value);
    case 2:
      return card.isSigned ? write<int16_t>(item, value) : write<uint16_t>(item, value);
    case 4:
      return card.isSigned ? write<int32_t>(item, value) : write<uint32_t>(item, value);
    default:
      return card.isSigned ? write<int64_t>(item, value) : write<uint64_t>(item, value);
  }
}

/// Nothing is an empty text.
std::string textFrom(const Value& value) { return value.none() ? std::string() : value.as<std::string>(); }

// Only texts are looked up among the enumerators. Other values pass unchanged, so a number is not
// checked against them.
Value enumNumber(const TypeCard& card, const Value& value) {
  if (!value.isText()) return value;
  auto number = enumeratorNamed(*card.type, value.as<std::string>());
  if (!number) throw Failure(className(*card.type) + " has no " + value.as<std::string>());
  return *number;
}

/// All references look alike, whatever they refer to.
Ref<Object> referenceTo(const Value& value, std::string_view cppName) {
  if (value.none()) return {};
  if (!value.isObject()) detail::failConversion(value, cppName);
  // A value can be an object and still hold null; that gives an empty reference and no failure.
  // The reference keeps both the object and the address of its part of the wanted class, which can
  // differ.
  Object* object = value.object();
  void* target = objectAs(object, cppName);
  if (object && !target) detail::failConversion(value, cppName);
  return object ? RefAccess::make(object, target) : Ref<Object>();
}

// Calls `run` with a null pointer that carries nothing but the type. Size settles Vec2 and Vec3;
// Quat must be asked for by name, as all the rest is taken for Vec4.
template <class F>
auto withVector(const TypeCard& card, F&& run) {
  if (card.size == sizeof(Vec2)) return run(static_cast<Vec2*>(nullptr));
  if (card.size == sizeof(Vec3)) return run(static_cast<Vec3*>(nullptr));
  if (card.name == cardOf<Quat>.name) return run(static_cast<Quat*>(nullptr));
  return run(static_cast<Vec4*>(nullptr));
}

/// All lists of one size and kind of element look alike.
template <class T>
void writeList(const TypeCard& element, void* list, const Values& values) {
  // Fills a new list and moves it over the old one at the end, so an element that fails to convert
  // leaves the old list as it was.
  List<T> made;
  for (const Value& value : values) {
    T item{};
    // The element's own card decides how the bytes are written, even though T only matches in
    // size. For a list of uint8_t, T is int8_t: 200 is written as the byte 0xC8 and reads back as
    // 200.
    detail::unpackItem(element, &item, value);
    made.add(std::move(item));
  }
  *static_cast<List<T>*>(list) = std::move(made);
}

void writeList(const TypeCard& element, void* list, const Value& value) {
  if (!value.isList()) detail::failConversion(value, "a list");
  const Values& values = value.items();
  switch (element.form) {
    case TypeCard::Bool:
      return writeList<bool>(element, list, values);
    case TypeCard::Floating:
      return element.size == sizeof(float)
                 ? writeList<float>(element, list, values)
                 : writeList<double>(element, list, values);
    case TypeCard::Text:
      return writeList<std::string>(element, list, values);
    case TypeCard::Dynamic:
      return writeList<Value>(element, list, values);
    case TypeCard::Reference:
      return writeList<Ref<Object>>(element, list, values);
    default:
      break;
  }
  // Integers and enums are left here, and for storage only their width matters; the signed type
  // stands in for the unsigned one and for enums.
  switch (element.size) {
    case 1:
      return writeList<int8_t>(element, list, values);
    case 2:
      return writeList<int16_t>(element, list, values);
    case 4:
      return writeList<int32_t>(element, list, values);
    default:
      return writeList<int64_t>(element, list, values);
  }
}

// Views a list of any plain element as a vector of bytes, so that size() counts bytes: three
// int32_t make 12 bytes, walked in three steps of 4. The element's size must therefore be the true
// one and not 0.
Value readList(const TypeCard& element, const void* list) {
  const auto& bytes = *static_cast<const std::vector<char>*>(list);
  Values values;
  for (const char* item = bytes.data(); item != bytes.data() + bytes.size(); item += element.size)
    values.push_back(detail::packItem(element, item));
  return values;
}

template <class T>
void writeVector(T& vector, const Value& value) {
  // A text that parseColor does not accept goes on to the general conversion below.
  if constexpr (std::same_as<T, Color>)
    if (auto color = value.isText() ? parseColor(value.text()) : Opt<Color>()) return void(vector = *color);
  if (!value.isList()) return void(vector = value.as<T>());
  // Starts from the old vector, so components that the list leaves out keep their values and
  // surplus ones are ignored: {9} written to (1, 2, 3) gives (9, 2, 3). A component that fails to
  // convert leaves the vector untouched.
  T made = vector;
  for (int i = 0; i < int(value.items().size()) && i < int(T::length()); ++i)
    made[i] = value.items()[size_t(i)].template as<float>();
  vector = made;
}

void writeRecord(const TypeCard& card, void* item, const Value& value) {
  auto* conversion = conversionOf(card);
  // Raw bytes may be copied only for trivial types; others need a registered conversion that knows
  // how to assign.
  if (!card.trivial && !(conversion && conversion->assign))
    throw Failure("scripts cannot set a " + dotted(card.name) + " as a whole");
  // Has to live until the copy is done, since `other` may point into it.
  Value made;
  void* other = detail::itemFrom(value, card, made);
  if (!other) detail::failConversion(value, card.name);
  // The source may be the very item that is written, as when a lent record is assigned to itself;
  // memmove allows that overlap.
  if (card.trivial)
    std::memmove(item, other, card.size);
  else
    conversion->assign(item, other);
}

/// Of all that a script can name, only a class outlives every variable that may point to it.
void writePointer(const TypeCard& card, void* item, const Value& value) {
  if (card.element->name != typeName<ClassInfo>()) throw Failure("scripts cannot set a " + dotted(card.name));
  *static_cast<const ClassInfo**>(item) = value.none() ? nullptr : &classNamed(ScriptClass::nameIn(value));
}

// Stands for a Weak of whatever class: it adds no fields to WeakBase, so unpackItem can assign
// through it without knowing the class.
struct AnyWeak : WeakBase {
  explicit AnyWeak(const Ref<Object>& ref) : WeakBase(ref.object(), ref.raw()) {}
  AnyWeak& operator=(const AnyWeak&) = default;
};

// Callbacks

/// Keeps a function for the actions that call it.
struct FunctionClosure : Closure {
  // The closure holds a counted reference to the function, while the function points back without
  // counting. A counted pointer back would be a cycle that keeps both alive.
  explicit FunctionClosure(Ref<Function> function) : function(function) {
    function->closure = this;
    destroy = [](Closure* closure) { delete static_cast<FunctionClosure*>(closure); };
  }
  // The body runs before the member reference is released, so the function still exists here.
  // Clearing its pointer makes the next action create a new closure instead of using this dead
  // one.
  ~FunctionClosure() { function.raw()->closure = nullptr; }
  const Ref<Function> function;
};

struct FunctionAction : ActionBase {
  // The function is passed as the owner; packAction and callFunction rely on finding it there.
  FunctionAction(const Ref<Function>& function, const TypeCard& card)
      : ActionBase(function.raw(), true, closureOf(function), card.toFunction()) {}

  // The first action made from a function creates the closure, and later ones share it and raise
  // `copies`. Two actions of one function thus have the same owner and closure, which lets them
  // compare equal.
  static Closure* closureOf(const Ref<Function>& function) {
    if (!function->closure) return new FunctionClosure(function);
    ++function->closure->copies;
    return function->closure;
  }
};

class GameFunction : public Function {
 public:
  explicit GameFunction(std::function<Value(Arguments&)> run) : run_(std::move(run)) {}
  Value call(const Values& values) override {
    // Holds what the parameters refer to and ends only after run_ has returned its result.
    Arguments arguments(values);
    return run_(arguments);
  }

 private:
  std::function<Value(Arguments&)> run_;
};

/// An action of the game in the hands of a script.
class ActionFunction : public Function {
 public:
  ActionFunction(const ActionBase& action, const TypeCard& card) : action(action), card(card) {}
  Value call(const Values& values) override {
    Arguments arguments(values);
    card.call(action, arguments);
    return {};
  }
  const ActionBase action;
  // A reference is enough, because cards are constants that last as long as the program.
  const TypeCard& card;
};

Value packAction(const TypeCard& card, const ActionBase& action) {
  if (!action) return {};
  // An action that came from a script's function gives that same function back, not a wrapper
  // around a wrapper.
  if (auto* function = dynamic_cast<Function*>(action.owner())) return function;
  return make<ActionFunction>(action, card);
}

Value packPointer(const TypeCard& card, const void* target) {
  if (!target) return {};
  return detail::packArgument(
      {target, card.element, card.toConstant ? Argument::Constant : Argument::Changeable});
}

/// A map as a table of its own, and everything else as it is.
Value detached(const Variable& variable) {
  Value value = variable.read();
  auto lent = value.to<Ref<Lent>>();
  // Of what read() only lends, just maps with plain keys are copied into a table; the rest stays
  // lent.
  if (!lent || lent->variable.card->form != TypeCard::Map || !lent->variable.card->key->plain()) return value;
  return makeTable(MapVariable(lent->variable).entries());
}

}  // namespace

ActionBase actionFrom(const Value& value, const TypeCard& card) {
  if (value.none()) return {};
  // Each list of parameter types has its own `call`, so equal pointers mean that the original
  // action fits as it is. With other parameter types it is wrapped like any function, and its
  // arguments are converted on each call.
  if (auto own = value.to<Ref<ActionFunction>>(); own && own->card.call == card.call) return own->action;
  // Returned as a plain ActionBase, which loses nothing because FunctionAction adds no fields.
  return FunctionAction(detail::functionFrom(value), card);
}

Ref<Function> detail::functionFrom(const Value& value) {
  auto function = value.to<Ref<Function>>();
  if (!function) failConversion(value, "a function");
  return function;
}

Value detail::makeFunction(std::function<Value(Arguments&)> call) {
  return make<GameFunction>(std::move(call));
}

Value detail::callFunction(const Ref<Function>& function, std::initializer_list<Argument> arguments) {
  // Must be in use before the arguments are packed, so that what they lend ends with this call. A
  // script that keeps such an argument cannot reach the caller's variable through it afterwards.
  LentScope scope;
  LentScope::Use use(scope);
  Values values;
  values.reserve(arguments.size());
  for (const Argument& argument : arguments) values.push_back(packArgument(argument));
  return Ref<Function>(function)->call(values);  // the call may replace what holds it
}

void detail::callFunction(const ActionBase& action, std::initializer_list<Argument> arguments) {
  // The cast is unchecked: the action must be one that FunctionAction made, whose owner is a
  // Function.
  callFunction(Ref<Function>(static_cast<Function*>(action.owner())), arguments);
}

Value detail::packItem(const TypeCard& card, const void* item) {
  switch (card.form) {
    case TypeCard::Bool:
      return *static_cast<const bool*>(item);
    case TypeCard::Integer:
    case TypeCard::Enum:
      return readNumber(card, item);
    case TypeCard::Floating:
      return card.size == sizeof(float)
                 ? Value(*static_cast<const float*>(item))
                 : Value(*static_cast<const double*>(item));
    case TypeCard::Text:
      return *static_cast<const std::string*>(item);
    case TypeCard::TextView:
      return *static_cast<const std::string_view*>(item);
    case TypeCard::CText: {
      auto* text = *static_cast<const char* const*>(item);
      return text ? Value(text) : Value();
    }
    case TypeCard::Dynamic:
      return *static_cast<const Value*>(item);
    case TypeCard::Reference:
      // Built from the object and not from the address the reference points to, which may be that
      // of a base class inside it.
      return Ref<Object>(static_cast<const Ref<Object>*>(item)->object());
    case TypeCard::Vector:
      return withVector(card, [&]<class T>(T*) { return Value(*static_cast<const T*>(item)); });
    case TypeCard::Weak:
      return static_cast<const WeakBase*>(item)->object();
    case TypeCard::Action:
      return packAction(card, *static_cast<const ActionBase*>(item));
    case TypeCard::Pointer:
      return packPointer(card, *static_cast<const void* const*>(item));
    case TypeCard::Shared:
      return card.pack(item);
    case TypeCard::List:
      // Lists of plain elements are copied into values here; lists of anything else go through a
      // Variable like the remaining forms.
      if (card.element->plain()) return readList(*card.element, item);
      break;
    default:
      break;
  }
  return Variable::borrowed(item, card, false).read();
}

void detail::unpackItem(const TypeCard& card, void* item, const Value& value) {
  auto lent = value.to<Ref<Lent>>();
  // A lent item of the same form is read first and its value written. Dynamic is left out because
  // it can hold the lent thing itself, and maps because entriesOf takes care of them below.
  if (lent && card.writable && card.form != TypeCard::Dynamic && lent->variable.card->form == card.form &&
      card.form != TypeCard::Map)
    return unpackItem(card, item, lent->variable.read());
  // Comes before the switch, as optionals, sets and lists of elements that are not plain bring
  // code that knows their real type.
  if (card.unpack) return card.unpack(item, value);
  switch (card.form) {
    case TypeCard::Bool:
      return write<bool>(item, value);
    case TypeCard::Integer:
      return writeNumber(card, item, value);
    case TypeCard::Enum:
      return writeNumber(card, item, enumNumber(card, value));
    case TypeCard::Floating:
      return card.size == sizeof(float) ? write<float>(item, value) : write<double>(item, value);
    case TypeCard::Text:
      *static_cast<std::string*>(item) = textFrom(value);
      return;
    case TypeCard::Dynamic:
      return write<Value>(item, value);
    case TypeCard::Reference:
      *static_cast<Ref<Object>*>(item) = referenceTo(value, card.refersTo);
      return;
    case TypeCard::Vector:
      return withVector(card, [&]<class T>(T*) { writeVector(*static_cast<T*>(item), value); });
    case TypeCard::Weak:
      *static_cast<AnyWeak*>(item) = AnyWeak(referenceTo(value, card.refersTo));
      return;
    case TypeCard::Action:
      *static_cast<ActionBase*>(item) = actionFrom(value, card);
      return;
    case TypeCard::Pointer:
      return writePointer(card, item, value);
    case TypeCard::List:
      if (card.writable) return writeList(*card.element, item, value);
      break;
    case TypeCard::Map:
      if (!card.writable) break;
      if (auto entries = entriesOf(value))
        return MapVariable({[item] { return item; }, &card}).assign(*entries);
      // Does not return, so a map never runs on into the case for records.
      failConversion(value, "a table");
    case TypeCard::Other:
      return writeRecord(card, item, value);
    default:
      break;
  }
  throw Failure("scripts cannot set a " + dotted(card.name) + " as a whole");
}

Value detail::packArgument(const Argument& argument) {
  const TypeCard& card = *argument.card;
  if (card.form == TypeCard::Shared) return card.pack(argument.item);
  // Relies on the order of Form: from Action on, a copy or constant becomes a value at once and
  // needs no Variable.
  if (argument.kind != Argument::Changeable &&
      (card.form >= TypeCard::Action || card.form == TypeCard::Pointer))
    return packItem(card, argument.item);
  Variable variable = Variable::borrowed(argument.item, card, argument.kind == Argument::Constant);
  // A parameter the function may change is lent, so that writes reach the caller's variable: an
  // int holding 5 arrives as a Lent for `int&`, but as its value for `const int&`.
  return argument.kind == Argument::Changeable ? Value(make<Lent>(variable)) : variable.read();
}

// Results

Value detail::referredResult(const Value& self, const Argument& result) {
  referred = result.item;
  const TypeCard& card = *result.card;
  if (card.form == TypeCard::Shared || card.form == TypeCard::Pointer) return packItem(card, result.item);
  Variable variable = Variable::borrowed(result.item, card, result.kind == Argument::Constant);
  // The result may lie inside `self`. Holding `self` in the function that finds it keeps the owner
  // alive as long as the variable is.
  variable.find = [find = variable.find, self] { return find(); };  // which keeps its owner
  return variable.readOnly ? detached(variable) : variable.read();
}

// Takes over `result`. Copies of the variable share it, and `end` runs when the last of them is
// gone.
Value detail::ownedResult(void* result, void (*end)(void*), const TypeCard& card) {
  return detached({[owned = std::shared_ptr<void>(result, end)] { return owned.get(); }, &card});
}

// With a registered conversion the script gets the converted content; without one it gets the box
// itself, to pass on.
Value detail::boxedResult(Ref<Object> box, const TypeCard& card) {
  auto* conversion = conversionOf(card);
  return conversion && conversion->toScript ? conversion->toScript(box.as<AnyBox>()->content) : Value(box);
}

// Arguments

Arguments::~Arguments() {
  for (const Kept& kept : kept_) kept.end(kept.item);
}

void* Arguments::keep(void* item, void (*end)(void*)) {
  return kept_.emplace_back(Kept{item, end, nullptr}).item;
}

void* Arguments::fill(void* item, void (*end)(void*), const TypeCard& card, const Value& value, bool out) {
  // Entered before it is filled, so that the destructor frees the item even when the conversion
  // below throws.
  kept_.push_back({item, end, out ? &card : nullptr});
  // A variable that the method may change can be left out by the script and then keeps its initial
  // value; for other parameters none is converted like any value and may fail.
  if (!out || !value.none()) detail::unpackItem(card, item, value);
  return item;
}

// Each text has a string of its own on the heap, so views and C strings taken from it stay valid
// while kept_ grows and until the call ends.
const std::string& Arguments::keepText(const Value& value) {
  return *static_cast<std::string*>(keep(new std::string(textFrom(value)), &end<std::string>));
}

// Answers only for lent values; ordinary objects give null here and are found by record(). The
// variable's change() is called before the method runs, and only when the parameter is not const.
void* Arguments::lent(const Value& value, const TypeCard& card, bool changes) const {
  auto lent = value.to<Ref<Lent>>();
  void* item = lent ? detail::itemAs(value, card) : nullptr;
  if (item && changes) lent->variable.change();
  return item;
}

void* Arguments::record(const Value& value, const TypeCard& card) {
  // The made value stays in made_ until the call is over, because the method receives a pointer
  // into it.
  void* item = detail::itemFrom(value, card, made_.emplace_back());
  if (!item) detail::failConversion(value, card.name);
  return item;
}

const Value& Arguments::at(size_t index) const {
  static const Value none;
  const Value& value = index < values_.size() ? values_[index] : none;
  // Counts from 1 for the reader: index 0 is reported as argument 1.
  if (from_ == From::Script && value.isObject() && !value.object())
    throw Failure("argument " + std::to_string(index + 1) + " is " + describeValue(value));
  return value;
}

Values Arguments::outValues() const {
  Values values;
  // Covers only variables made for this call. A lent one is the caller's own and already holds the
  // change. Read them before the Arguments end, which frees the items.
  for (const Kept& kept : kept_)
    if (kept.out) values.push_back(detached({[&kept] { return kept.item; }, kept.out}));
  return values;
}

StartedTask::~StartedTask() {
  // awaited() empties `error` when it throws it on, so an error still here reached nobody. It goes
  // through guard() instead of vanishing with the task.
  if (error) guard("", "task started by a script", [this] { std::rethrow_exception(error); });
}

}  // namespace engine
