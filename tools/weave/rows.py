"""Writes the rows by which scripts reach methods, fields and enumerations (engine/script/calls.h).

The rows of a class stand in a struct that is nested in it, so they see what is private. They are plain data; what to
do with them is decided at run time.
"""

import re
import zlib

FORWARDED = 'static_cast<decltype(a)&&>(a)...'


def tag_of(name):
    return f'{zlib.crc32(name.encode()):08x}'


class Rows:
    """What one file says of one class or namespace. `kind` is 'class', 'namespace', or 'open' for a class whose
    header is not woven, so that only what is public can be reached."""

    def __init__(self, kind, condition=''):
        self.kind = kind
        self.condition = condition
        self.defines = False  # the class itself stands in this file
        self.methods = []
        self.fields = []
        self.enumerations = []  # [name, scoped, condition, rows]

    @staticmethod
    def from_json(data):
        rows = Rows(data['kind'])
        vars(rows).update(data)
        return rows

    def __add__(self, other):
        rows = Rows(self.kind, self.condition)
        rows.defines = self.defines or other.defines
        for group in ('methods', 'fields', 'enumerations'):
            setattr(rows, group, getattr(self, group) + getattr(other, group))
        return rows

    def add_method(self, name, count, required, static=False, virtual=False, cast='', condition='', scope='Me'):
        """One row for each number of arguments that it takes. `cast` tells it from others of its name."""
        pointer = f'static_cast<{cast}>(&{scope}::{name})' if cast else f'&{scope}::{name}'
        for given in range(count, required - 1, -1):
            chosen = ', '.join([pointer] + [str(index) for index in range(given)])
            row = f'::engine::callable<{chosen}>("{name}")'
            if given < count:
                call = caller('auto', f'{scope}::{name}') if static else caller('auto& me', f'me.{name}')
                row = f'::engine::withDefaults<{chosen}>("{name}", {call})'
            if virtual:
                row = f'::engine::withOriginal<{chosen}>({row}, {caller("auto& me", f"me.Me::{name}")})'
            self.methods.append(under(condition, row + ','))

    def add_field(self, name, static, condition='', scope='Me'):
        place = f'0, __builtin_addressof({scope}::{name})' if static else f'__builtin_offsetof(Me, {name})'
        self.fields.append(under(condition, f'{{"{name}", ::engine::fieldType<decltype({scope}::{name})>, {place}}},'))

    def add_enumeration(self, found, scope='Me'):
        values = [under(value.condition, f'{{"{value.name}", int64_t({scope}::{found.name}::{value.name})}},')
                  for value in found.values]
        self.enumerations.append([found.name, found.scoped, found.condition, values])

    def text(self, owner, tag):
        lines = []
        listed = f'"{owner}", {"&::engine::classKind<Me>" if self.defines else "nullptr"}'
        for group, row_type in (('methods', 'Callable'), ('fields', 'Field')):
            rows = getattr(self, group)
            lines += [table(row_type, f'woven_{group}', rows)] if rows else []
            listed += f', woven_{group}' if rows else ', nullptr'
        if self.defines or self.methods or self.fields:
            lines.append(enlisted('woven_list', listed))
        for name, scoped, condition, values in self.enumerations:
            parts = [table('Enumerator', f'woven_{name}_values', values)]
            for number, scope in enumerate([f'{owner}.{name}'] + ([] if scoped else [owner])):
                parts.append(enlisted(f'woven_{name}_{number}', f'"{scope}", nullptr, nullptr, nullptr, woven_{name}_values'))
            lines.append(under(condition, '\n'.join(parts)))
        return under(self.condition, self._wrapped(owner, tag, '\n'.join(lines))) + '\n'

    def _wrapped(self, owner, tag, body):
        qualified = owner.replace('.', '::')
        last = owner.rsplit('.', 1)[-1]
        if self.kind == 'class':
            return f'template <> struct {qualified}::WovenCalls<0x{tag}> {{\n  using Me = {last};\n{body}\n}};'
        name = f'WovenCalls_{tag}_{tag_of(owner)}'
        if self.kind == 'namespace':
            return f'namespace {qualified} {{ struct {name} {{\n{body}\n}}; }}'
        # As an heir it knows the names that the class knows.
        return (f'namespace {owner.split(".")[0]} {{ struct {name} : ::{qualified} {{\n'
                f'  using Me = ::{qualified};\n{body}\n}}; }}')


def cast_for(function, static):
    return f'{function.result} ({"*" if static else "Me::*"}){function.signature}'


def hidden_types(function, facts, class_name):
    """Whether the types that tell a method from others of its name are hidden by members."""
    types = re.sub(r'(?<=[\w&*>] )[a-z]\w*(?= ?[,)])', '', function.signature)  # without the parameters' names
    words = set(re.findall(r'\w+', types)) | function.result_words
    return not words.isdisjoint((facts.names | facts.fields) - {class_name})


def caller(first, callee):
    call = f'{callee}({FORWARDED})'
    return f'[]({first}, auto&&... a) -> decltype({call}) {{ return {call}; }}'


def under(condition, text):
    return f'#if {condition}\n{text}\n#endif' if condition else text


def table(row_type, name, rows):
    return '\n'.join([f'  static constexpr ::engine::{row_type} {name}[] = {{', *rows, '{}};'])


def enlisted(name, values):
    return (f'  [[gnu::section("engine_calls"), gnu::used, gnu::retain]] static inline constinit '
            f'::engine::ClassRows {name}{{{values}}};')


def text_of(rows_by_owner, name):
    """The end of a source: what scripts can reach."""
    if not rows_by_owner:
        return ''
    return '\n#include "engine/script/calls.h"\n' + ''.join(
        rows.text(owner, tag_of(name)) for owner, rows in rows_by_owner.items())


def add_declared(rows, scope, keep=lambda member: True, name='Me'):
    """The variables and enumerations of a class or namespace."""
    for variable in filter(keep, scope.variables):
        rows.add_field(variable.name, variable.static, variable.condition, name)
    for found in filter(keep, scope.enumerations):
        rows.add_enumeration(found, name)


def open_rows(reader):
    """All that is public in a header that is not woven."""
    def is_public(member):
        return member.access == 'public'

    found = {}
    for owner, facts in reader.classes.items():
        if facts.generic or facts.closed:
            continue
        rows = found[owner] = Rows('open', facts.condition)
        rows.defines = True
        add_declared(rows, facts, is_public)
        for function in filter(is_public, facts.functions):
            overloaded = function.name in facts.overloaded
            if not (overloaded and hidden_types(function, facts, owner.rsplit('.', 1)[-1])):
                rows.add_method(function.name, function.count, function.required, function.static,
                                cast=cast_for(function, function.static) if overloaded else '', condition=function.condition)
    for owner, scope in reader.namespaces.items():
        if owner and not owner.endswith('.detail'):
            rows = found[owner] = Rows('namespace')
            name = '::' + owner.replace('.', '::')
            add_declared(rows, scope, name=name)
            for function in scope.functions:
                rows.add_method(function.name, function.count, function.required, static=True,
                                cast=cast_for(function, True), condition=function.condition, scope=name)
    return found
