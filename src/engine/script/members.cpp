/*
 * Finds what a name stands for in an object or a class, and reads or writes it there. An object is
 * first turned into a Subject, which gives its classes and its memory; find then tries the listed
 * properties and members, and after them the fields of the known classes. Statics take a shorter
 * way, by class name alone. protectFromScripts only queues a document, and the next access that
 * goes through subjectOf marks all that are queued. The functions at the end accept only names
 * that are listed.
 */
#include "engine/script/members.h"
#include "engine/script/methods.h"
#include "engine/script/variable.h"

namespace engine {
namespace {

// Documents are large, and few scripts write: they are marked only when a script first uses a field.

std::vector<Weak<Object>> unmarked;

// Declared ahead because marking goes in a circle: an object leads to its members, these to their
// items, and a reference among them to the next object.
void markMembers(const ClassInfo& cls, void* record);

void markObject(Object* object) {
  // The read-only mark also says that an object has been visited. It is set before the members are
  // walked, so objects that refer to each other do not recurse for ever.
  if (!object || ObjectAccess::isReadOnly(*object)) return;
  ObjectAccess::markReadOnly(*object);
  if (const ClassInfo* cls = classOf(*object)) markMembers(*cls, cls->fromObject(object));
}

void markItem(const TypeInfo& type, void* item) {
  if (type.kind == TypeKind::Reference) return markObject(static_cast<RefBase*>(item)->object());
  if (type.kind == TypeKind::Record) return markMembers(type.cls(), item);
  // Only containers have an element type; for a plain value such as a number the loop ends at
  // once.
  for (int i = 0; type.element && i < type.container->size(item); ++i)
    markItem(*type.element, type.container->at(item, i));
}

void markMembers(const ClassInfo& cls, void* record) {
  for (const Member& member : cls.allMembers())
    markItem(*member.type, static_cast<char*>(record) + member.offset);
}

Subject subjectOf(const Value& self) {
  // The queue is emptied before the marking starts, so later calls do not walk the same documents
  // again. A document that is gone by now gives null, which markObject skips.
  for (const Weak<Object>& document : std::exchange(unmarked, {})) markObject(document.object());
  return Subject::of(self);
}

/// Runs `use`, and lets its failure say which member it was about.
template <class Use>
auto about(const std::string& cls, std::string_view name, Use&& use) {
  // A failure "it can only be read" about `width` of `game.Door` leaves here as "game.Door.width:
  // it can only be read".
  try {
    return use();
  } catch (const Failure& failure) {
    throw Failure(cls + "." + std::string(name) + ": " + failure.what());
  }
}

Variable staticVariable(const Field& field) {
  // The lambda keeps a reference to the Field, which therefore has to outlive the Variable.
  return {[&field] { return const_cast<void*>(field.address); }, field.type.card, field.type.constant};
}

const Field* fieldOf(const Ancestor& cls, std::string_view name) {
  if (!cls.known) return nullptr;
  auto found = cls.known->fields.find(name);
  return found == cls.known->fields.end() ? nullptr : found->second;
}

/// What a name stands for in an object; at most one of the three.
struct Named {
  const Property* property = nullptr;
  Opt<Variable> field;
  const Member* member = nullptr;  // of a class that the weaver has not seen
  ptrdiff_t offset = 0;            // of that member
};

/// A listed member may have another name than its field, and may be read-only.
Named listedMember(const Subject& subject, const Member& member, ptrdiff_t offset) {
  // Matches by position, as the names may differ: with a base at offset 16, its field at offset 8
  // is the listed member at offset 24. Static fields have an address and no place in the object,
  // so they are passed over.
  for (const Ancestor& cls : *subject.classes) {
    if (!cls.known) continue;
    for (const auto& [name, field] : cls.known->fields)
      if (!field->address && cls.offset + ptrdiff_t(field->offset) == offset)
        return {.field =
                    subject.whole.part(size_t(offset), *field->type.card, member.access == Access::ReadOnly)};
  }
  return {.member = &member, .offset = offset};
}

Named find(const Subject& subject, std::string_view name, bool isObject) {
  for (const Ancestor& cls : *subject.classes) {
    if (!cls.listed) continue;
    // A property is called with the Object itself, so something lent or boxed is searched for
    // members only.
    if (auto* property = isObject ? cls.listed->findProperty(name) : nullptr) return {property};
    if (auto* member = cls.listed->findMember(name))
      return listedMember(subject, *member, cls.offset + member->offset);
  }
  // The exact name is tried in all classes before the one with an underscore: `width` in a base
  // class wins over `width_` in the class itself.
  for (const std::string& spelled : {std::string(name), std::string(name) + "_"})
    for (const Ancestor& cls : *subject.classes) {
      if (const Field* field = fieldOf(cls, spelled))
        return {
            .field =
                field->address
                    ? staticVariable(*field)
                    : subject.whole.part(
                          size_t(cls.offset) + field->offset, *field->type.card, field->type.constant)};
      // A method ends the search, so it hides a field of that name in the classes after it. The
      // caller gets nothing and can go on to look for a method.
      if (cls.known && cls.known->methods.contains(name)) return {};
    }
  return {};
}

bool isPlainObject(const Value& self) { return !self.to<Ref<Lent>>() && !self.to<Ref<AnyBox>>(); }

bool writeListed(const Named& named, const Subject& subject, const Value& self, const Value& value) {
  // Needs a property or a member in `named`; the caller has ruled out the case of neither. A
  // property without a setter counts as read-only.
  bool readOnly = named.property ? !named.property->set : named.member->access == Access::ReadOnly;
  if (readOnly) throw Failure("it can only be read");
  auto* whole = static_cast<char*>(subject.whole.change());
  return named.property ? named.property->set(*self.object(), value)
                        : named.member->type->setFromContent(whole + named.offset, value);
}

// Fields without an address belong to objects and are skipped, so a static field further up can
// still be found.
Opt<Variable> findStatic(const std::string& cls, std::string_view name) {
  for (const Ancestor& ancestor : ancestors(cls))
    if (const Field* field = fieldOf(ancestor, name); field && field->address) return staticVariable(*field);
  return {};
}

}  // namespace

Opt<Value> readField(const Value& self, std::string_view name) {
  if (!self.object()) throw Failure("using " + std::string(name) + " of " + describeValue(self));
  Subject subject = subjectOf(self);
  Named named = find(subject, name, isPlainObject(self));
  return about(subject.name(), name, [&]() -> Opt<Value> {
    if (named.property) return named.property->get(*self.object());
    if (named.field) return named.field->read();
    if (named.member) return named.member->type->get(static_cast<char*>(subject.whole.find()) + named.offset);
    return {};
  });
}

void writeField(const Value& self, std::string_view name, const Value& value) {
  if (!self.object()) throw Failure("setting " + std::string(name) + " of " + describeValue(self));
  Subject subject = subjectOf(self);
  Named named = find(subject, name, isPlainObject(self));
  about(subject.name(), name, [&] {
    // A field reports a misfit by itself, while writeListed returns false for one, which becomes a
    // failure below.
    if (named.field) return named.field->write(value);
    if (!named.property && !named.member) throw Failure("there is no such member");
    if (!writeListed(named, subject, self, value)) throw Failure("it cannot hold " + describeValue(value));
  });
}

Opt<Value> readStatic(const std::string& cls, std::string_view name) {
  // Values of an enumeration come first. writeStatic does not look at them, so assigning to one
  // fails unless a static field has that name.
  if (const KnownClass* known = findKnown(cls))
    if (auto found = known->enumerators.find(name); found != known->enumerators.end())
      return Value(found->second);
  auto field = findStatic(cls, name);
  if (!field) return {};
  return about(cls, name, [&] { return field->read(); });
}

void writeStatic(const std::string& cls, std::string_view name, const Value& value) {
  about(cls, name, [&] {
    auto field = findStatic(cls, name);
    if (!field) throw Failure("there is no such static field");
    field->write(value);
  });
}

Value makeByName(const std::string& cls, const Value& members) {
  const ClassInfo& info = classNamed(cls);
  const auto& classes = ancestors(*info.type);
  if (std::ranges::any_of(classes, [](const Ancestor& base) { return base.name == "engine.Component"; }))
    throw Failure(cls + " is a component: a node adds it");
  ClassInfo maker{};  // a listed record has none of its own
  const KnownClass* known = classes.front().known;
  // The listed class's own way to create wins; the known class is asked only when there is none.
  maker.create = info.create ? info.create : known && known->kind ? known->kind->create : nullptr;
  Value made = create(maker);
  if (made.none()) throw Failure("no object of " + cls + " can be made without arguments");
  if (members.none()) return made;
  auto entries = entriesOf(members);
  if (!entries) detail::failConversion(members, "a table with the members of " + cls);
  // Goes through the same checks as an assignment by a script, so an unknown or read-only member
  // throws and the new object is not returned.
  for (const auto& [name, value] : *entries) writeField(made, name.text(), value);
  return made;
}

void protectFromScripts(const Ref<Object>& document) {
  // Drops documents that are gone, so the queue does not grow without end while no script uses a
  // field.
  std::erase_if(unmarked, [](const Weak<Object>& earlier) { return !earlier; });
  unmarked.emplace_back(document);
}

// Listed members, for files

namespace {

struct Listed {
  const ClassInfo* cls = nullptr;
  char* self = nullptr;
};

/// The object as the nearest class that has a table of members.
Listed listed(const Value& self) {
  Subject subject = subjectOf(self);
  // Adding the class's offset makes `self` point at that class's part of the object, from which
  // the offsets of its members count.
  for (const Ancestor& cls : *subject.classes)
    if (cls.listed) return {cls.listed, static_cast<char*>(subject.whole.find()) + cls.offset};
  return {};
}

}  // namespace

Opt<Value> readMember(const Value& self, std::string_view name) {
  auto [cls, target] = listed(self);
  if (!cls) return {};
  if (const Property* property = cls->findProperty(name)) return property->get(*self.object());
  const Member* member = cls->findMember(name);
  if (!member) return {};
  return member->type->get(target + member->offset);
}

const std::type_info* memberEnum(const Value& self, std::string_view name) {
  const ClassInfo* cls = listed(self).cls;
  if (!cls) return nullptr;
  const Property* property = cls->findProperty(name);
  const Member* member = cls->findMember(name);
  const TypeInfo* type = property ? property->type : member ? member->type : nullptr;
  return type ? type->enumType : nullptr;
}

// False means only that the name is not listed. A listed member that is read-only, or that cannot
// hold the value, throws from writeField.
bool writeMember(const Value& self, std::string_view name, const Value& value) {
  const ClassInfo* cls = listed(self).cls;
  if (!cls || (!cls->findProperty(name) && !cls->findMember(name))) return false;
  writeField(self, name, value);
  return true;
}

}  // namespace engine
