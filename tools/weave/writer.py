"""Writes the woven copy of a file: the text as it was, with the checks of the patch points in it.

A method body begins with

    if (points[3].patch) [[unlikely]] if (::engine::Replaced run{points[3], this, {...}}) return run.answer<int>();

on the line of its opening brace. A constructor asks at its end instead. At the end of a source stands a list of
all methods that scripts can call by name; it is nested in the class, so it sees what is private.
"""

import re
import zlib


def tag_of(name):
    return f'{zlib.crc32(name.encode()):08x}'


class Writer:
    def __init__(self, name, reader, facts_of):
        self.name = name            # path below the source root
        self.reader = reader
        self.facts_of = facts_of    # dotted class name to (full dotted name, ClassFacts)
        self.header = not name.endswith('.cpp')
        self.table = 'weave_' + tag_of(name)
        self.points = {}            # (class, method) to its index in the table
        self.calls = {}             # class to the rows of its callable methods
        self.unread = list(reader.unread)
        self.insertions = []

    def weave(self):
        for method in self.reader.methods:
            found = self.facts_of('.'.join(method.owner))
            if found:
                self._weave_method(method, *found)
            elif found is None:
                self._report(method, 'its class is declared in no woven file')
        for owner, place in self.reader.class_bodies:
            facts = self.reader.classes[owner]
            if facts.names and not facts.generic:
                self.insertions.append((place, ' template <unsigned> struct WovenCalls;'))
        return self

    def _report(self, method, message):
        line = self.reader.tokens.line(method.position)
        self.unread.append((line, f'{".".join(method.owner)}.{method.name}: {message}'))

    # One method

    def _weave_method(self, method, owner, facts):
        result = self._result(method, facts)
        if result is None:
            self._report(method, 'a member has the name of its result type')
            return
        if method.coroutine and 'Task' not in method.result_words:
            self._report(method, 'a coroutine that is no Task')
            return
        static = method.static or (not method.inside and method.name in facts.statics)
        index = self.points.setdefault((owner, method.name), len(self.points))
        point = f'::{self.table}[{index}]'
        arguments = ', '.join(self._arguments(method))
        run = f'{{{point}, {"nullptr" if static else "this"}, {{{arguments}}}}}'
        if method.constructor:
            self._weave_ways_out(method, f'if ({point}.patch) [[unlikely]] ::engine::Replaced{run}.afterBody();')
        else:
            leave = 'co_return co_await' if method.coroutine else 'return'
            answer = 'answerSafely' if method.silent and '&' not in method.result_words else 'answer'
            self.insertions.append((method.open, f' if ({point}.patch) [[unlikely]] if (::engine::Replaced woven_{run})'
                                                 f' {leave} woven_.{answer}<{result}>();'))
            if method.callable and not method.generic and not facts.generic and not self._ambiguous(method, facts):
                self.calls.setdefault(owner, []).append(self._call(method, facts, static))

    def _arguments(self, method):
        """The arguments as the patch gets them; parameters without a name get one."""
        for number, parameter in enumerate(method.parameters):
            name = parameter.name
            if not name:
                name = f'unnamed{number}_'
                self.insertions.append((parameter.place, ' ' + name))
            yield f'::engine::arg<decltype({name})>({name})' + ('...' if parameter.pack else '')

    def _result(self, method, facts):
        """How the body can name its result; the type's own name may be hidden by a member or parameter."""
        hiding = (facts.names | facts.fields | {parameter.name for parameter in method.parameters}) - {method.owner[-1]}
        if method.constructor or method.result_words.isdisjoint(hiding):
            return method.result
        if method.generic or method.name in facts.overloaded:
            return None
        values = ', '.join(f'static_cast<decltype({parameter.name})&&>({parameter.name})'
                           for parameter in method.parameters if parameter.name)
        if len(method.parameters) != sum(bool(parameter.name) for parameter in method.parameters):
            return None
        return f'decltype({method.owner[-1]}::{method.name}({values}))'

    def _weave_ways_out(self, constructor, check):
        for start, end in constructor.returns:
            self.insertions += [(start, f'{{ {check} '), (end, ' }')]
        self.insertions.append((constructor.close, f' {check} '))

    def _ambiguous(self, method, facts):
        """Whether the types that tell this method from others of its name are hidden by members."""
        words = set(re.findall(r'\w+', method.signature)) | method.result_words
        return method.name in facts.overloaded and not words.isdisjoint((facts.names | facts.fields) - {method.owner[-1]})

    def _call(self, method, facts, static):
        """The row that lets scripts call this method."""
        pointer = f'&Me::{method.name}'
        kind = 'callable'
        if method.name in facts.overloaded:
            pointer = f'static_cast<{method.result} ({"*" if static else "Me::*"}){method.signature}>({pointer})'
            kind = 'overload'
        chosen = ', '.join([pointer] + [str(index) for index in range(len(method.parameters))])
        row = f'::engine::{kind}<{chosen}>("{method.name}")'
        if method.name in facts.virtuals:
            return (f'::engine::withOriginal<{chosen}>({row}, [](auto& me, auto&&... a) -> decltype(auto)'
                    f' {{ return me.Me::{method.name}(static_cast<decltype(a)&&>(a)...); }})')
        return row

    # The whole file

    def copy(self, line_name, calls):
        """The woven text. `calls` are the rows of this file and its header, by class."""
        source = self.reader.tokens.source
        parts, last = [self._table(source), f'#line 1 "{line_name}"\n'], 0
        for place, text in sorted(self.insertions, key=lambda insertion: insertion[0]):
            parts += [source[last:place], text]
            last = place
        parts += [source[last:], call_lists(calls, self.name)]
        return ''.join(parts)

    def _table(self, source):
        if not self.points:
            return ''
        kind = 'inline' if self.header else 'static'
        rows = ', '.join(f'{{"{owner}", "{name}"}}' for owner, name in self.points)
        # By pragma: clang takes a section attribute that it reads from a precompiled header for a constant one.
        table = ('#include "engine/script/patch.h"\n'
                 '#pragma clang section data="engine_points"\n'
                 f'[[gnu::used]] {kind} constinit ::engine::PatchPoint {self.table}[] = {{{rows}}};\n'
                 '#pragma clang section data=""\n')
        if self.header and '#pragma once' not in source:
            return f'#ifndef {self.table}_\n#define {self.table}_\n{table}#endif\n'
        return table


def call_lists(calls, name):
    """The end of a source: what scripts can call."""
    if not calls:
        return ''
    lists = ['\n#include "engine/script/calls.h"\n']
    for owner, rows in calls.items():
        qualified = owner.replace('.', '::')
        lists.append(f'template <> struct {qualified}::WovenCalls<0x{tag_of(name)}> {{\n'
                     f'  using Me = {qualified.rsplit("::", 1)[-1]};\n'
                     f'  static constexpr ::engine::Callable rows[] = {{\n    ' + ',\n    '.join(rows) + '};\n'
                     f'  [[gnu::section("engine_calls"), gnu::used, gnu::retain]] static inline constinit '
                     f'::engine::CallableList list{{"{owner}", rows, {len(rows)}}};\n}};\n')
    return ''.join(lists)
