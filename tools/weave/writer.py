"""Writes the woven copy of a file: the text as it was, with the checks of the patch points in it.

A method body begins with

    if (points[3].patch) [[unlikely]] if (::engine::Replaced run{points[3], this, {...}}) return run.answer<int>();

on the line of its opening brace. A constructor asks at its end instead. At the end of a source stand the
rows by which scripts reach what it and its header declare (rows.py).
"""

from rows import Rows, add_declared, cast_for, hidden_types, tag_of, text_of


class Writer:
    def __init__(self, name, reader, facts_of):
        self.name = name            # path below the source root
        self.reader = reader
        self.facts_of = facts_of    # dotted class name to (full dotted name, ClassFacts)
        self.header = not name.endswith('.cpp')
        self.table = 'weave_' + tag_of(name)
        self.points = {}            # (class, method) to its index in the table
        self.rows = {}              # class or namespace to its Rows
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
            if not facts.generic and (self.header or owner in self.rows):
                self.insertions.append((place, ' template <unsigned> struct WovenCalls;'))
                self._declare(owner, facts)
        for owner, scope in self.reader.namespaces.items() if self.header else ():
            if owner and (scope.variables or scope.enumerations):
                add_declared(self.rows.setdefault(owner, Rows('namespace')), scope, name='::' + owner.replace('.', '::'))
        return self

    def _rows_of(self, owner, facts):
        return self.rows.setdefault(owner, Rows('class', facts.condition))

    def _declare(self, owner, facts):
        rows = self._rows_of(owner, facts)
        rows.defines = True
        add_declared(rows, facts)
        self._inherit(rows, facts, facts.names | {variable.name for variable in facts.variables})

    def _inherit(self, rows, heir, taken):
        """A template has no rows of its own: its heirs list what they got from it."""
        for name in heir.bases:
            found = self.facts_of(name)
            if not found or not found[1].generic or name in taken:
                continue
            base = found[1]
            for method in base.heritage['methods']:
                if method[0] not in taken:
                    rows.add_method(*method)
            for field in base.heritage['fields']:
                if field not in taken:
                    rows.add_field(field, static=False)
            self._inherit(rows, base, taken | base.names | set(base.heritage['fields']) | {name})

    def _report(self, method, message):
        line = self.reader.tokens.line(method.position)
        self.unread.append((line, f'{".".join(method.owner)}.{method.name}: {message}'))

    # One method

    def _weave_method(self, method, owner, facts):
        if method.template and not facts.generic and method.name in facts.plain:
            return  # a script replaces the plain method, to which this one hands on: it could not call this one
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
        names = self._parameter_names(method)
        arguments = ', '.join(f'::engine::arg<decltype({name})>({name})' + ('...' if parameter.pack else '')
                              for name, parameter in zip(names, method.parameters))
        again = again_call(method, names) if self._needs_way(method, facts) else ''
        run = f'{{{point}, {"nullptr" if static else "this"}, {{{arguments}}}{again}}}'
        if method.constructor:
            self._weave_ways_out(method, f'if ({point}.patch) [[unlikely]] ::engine::Replaced{run}.afterBody();')
        else:
            leave = 'co_return co_await' if method.coroutine else 'return'
            answer = 'answerSafely' if method.silent and '&' not in method.result_words else 'answer'
            self.insertions.append((method.open, f' if ({point}.patch) [[unlikely]] if (::engine::Replaced woven_{run})'
                                                 f' {leave} woven_.{answer}<{result}>();'))
            if method.callable and not method.generic and not facts.generic:
                self._add_call(method, owner, facts, static)

    @staticmethod
    def _needs_way(method, facts):
        return facts.generic and method.callable and not method.template and not method.constructor

    def _parameter_names(self, method):
        """Those without a name get one."""
        for number, parameter in enumerate(method.parameters):
            if not parameter.name:
                self.insertions.append((parameter.place, f' unnamed{number}_'))
        return [parameter.name or f'unnamed{number}_' for number, parameter in enumerate(method.parameters)]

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

    def _add_call(self, method, owner, facts, static):
        overloaded = method.name in facts.overloaded
        if overloaded and hidden_types(method, facts, method.owner[-1]):
            return
        count = len(method.parameters)
        self._rows_of(owner, facts).add_method(
            method.name, count, facts.required.get(f'{method.name}/{count}', count), static,
            virtual=method.name in facts.virtuals and not static, cast=cast_for(method, static) if overloaded else '',
            condition=method.condition)

    # The whole file

    def copy(self, line_name, rows):
        """The woven text. `rows` are those of this file and its header, by class."""
        source = self.reader.tokens.source
        parts, last = [self._table(source), f'#line 1 "{line_name}"\n'], 0
        for place, text in sorted(self.insertions, key=lambda insertion: insertion[0]):
            parts += [source[last:place], text]
            last = place
        parts += [source[last:], text_of(rows, self.name)]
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


def again_call(method, parameters):
    """How a method of a template calls itself: scripts have no name for it."""
    given = ', '.join(f'given.get<decltype({parameter})>({number})' for number, parameter in enumerate(parameters))
    return (', [&](::engine::Arguments& given) { return ::engine::resultOf('
            f'[&]() -> decltype(auto) {{ return {method.owner[-1]}::{method.name}({given}); }}); }}')
