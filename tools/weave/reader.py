"""Finds the classes of a file and every method body in it."""

import members
from lexer import Unreadable

NO_POINTS = '// no patch points'

# Words in front of a "(" that is no parameter list.
NOT_A_NAME = {'alignas', 'decltype', 'noexcept', 'requires', 'explicit', 'sizeof', 'typeof', '__attribute__',
              '__declspec', 'throw', 'void', 'int', 'char', 'bool', 'float', 'double', 'long', 'short', 'auto',
              'unsigned', 'signed', 'const', 'volatile', 'return'}
SPECIFIERS = {'virtual', 'static', 'inline', 'explicit', 'extern', 'constexpr', 'consteval', 'friend', 'mutable'}
BUILT_IN_TYPES = {'void', 'int', 'char', 'bool', 'float', 'double', 'long', 'short', 'auto', 'unsigned', 'signed',
                  'wchar_t', 'char8_t', 'char16_t', 'char32_t'}
QUALIFIERS = {'const', 'volatile'}
ELABORATIONS = {'struct', 'class', 'union', 'enum', 'typename'}
BEFORE_A_LAMBDA = {'return', 'co_return', 'co_yield', 'co_await', 'throw', 'case', 'else', 'do'}
AFTER_A_MACRO = {'{', ';', ':', '=', 'const', 'noexcept', 'override', 'final', 'try'}
AFTER_CAPTURES = {'(', '{', '<', 'mutable', '->', 'noexcept', '['}


class Scope:
    """What a class or a namespace declares in one file."""

    def __init__(self):
        self.variables, self.enumerations, self.functions = [], [], []


class ClassFacts(Scope):
    """What other files have to know about a class: the definitions of its methods, and its heirs."""

    SETS = ('statics', 'virtuals', 'names', 'overloaded', 'fields', 'plain')
    PLAIN = ('generic', 'condition', 'bases', 'required', 'heritage')

    def __init__(self, generic=False):
        super().__init__()
        self.generic = generic   # a template, or inside of one
        self.closed = False      # a union, final, or not public: nothing can derive from it
        self.condition = ''      # of the `#if` around it
        self.bases = []          # names of those that are templates
        self.statics = set()
        self.virtuals = set()
        self.names = set()       # of all methods
        self.overloaded = set()
        self.plain = set()       # of those that are no templates
        self.fields = set()      # those whose name could be one of a type, which they hide
        self.required = {}       # "name/number of parameters" to the number of those without a default
        self.heritage = {'methods': [], 'fields': []}  # of a template: what its heirs can name

    def finish(self):
        self.plain = {function.name for function in self.functions}
        for function in self.functions:
            if function.required < function.count:
                self.required[f'{function.name}/{function.count}'] = function.required
        if self.generic:
            self.heritage = {
                'methods': [[one.name, one.count, one.required, one.static, one.virtual, self.cast_in_heirs(one)]
                            for one in self.functions
                            if one.access != 'private' and not one.condition
                            and (one.name not in self.overloaded or self.cast_in_heirs(one))],
                'fields': [one.name for one in self.variables
                           if one.access != 'private' and not one.condition and not one.static]}

    def cast_in_heirs(self, function):
        """Tells a static method from others of its name where the types of its template are not known, which takes one
        without parameters."""
        plain = function.static and function.count == 0
        return f'decltype(Me::{function.name}()) (*)()' if plain and function.name in self.overloaded else ''

    def declare(self, name, words):
        (self.overloaded if name in self.names else self.names).add(name)
        if 'static' in words:
            self.statics.add(name)
        if not words.isdisjoint(('virtual', 'override', 'final')):
            self.virtuals.add(name)

    def as_json(self):
        return [sorted(getattr(self, name)) for name in self.SETS] + [getattr(self, name) for name in self.PLAIN]

    @staticmethod
    def from_json(data):
        facts = ClassFacts()
        for name, value in zip(facts.SETS + facts.PLAIN, data):
            setattr(facts, name, set(value) if name in facts.SETS else value)
        return facts


class Parameter:
    def __init__(self, name, place, pack):
        self.name = name    # none when it has no name yet
        self.place = place  # where a name can be written
        self.pack = pack


class Method:
    """A method body, with all that its patch point needs."""

    def __init__(self, owner, name):
        self.owner = owner          # names of namespaces and classes, outermost first
        self.name = name
        self.inside = False         # defined in the body of its class
        self.generic = False        # has template parameters of its own, or stands in a class that has
        self.template = False       # has template parameters of its own, or is defined outside of its template
        self.constructor = False
        self.static = False
        self.coroutine = False
        self.silent = False         # noexcept: no failure may leave it
        self.result = ''
        self.result_words = set()
        self.parameters = []
        self.callable = True        # by name
        self.condition = ''         # of the `#if` around it
        self.signature = ''         # "(int a, Ref<B> b) const"
        self.open = self.close = 0  # places of the braces of the body
        self.returns = []           # in a constructor: places around each `return ...;`
        self.position = 0


class SourceReader:
    """Walks through the declarations of one file. Bodies are skipped: only their ends matter."""

    def __init__(self, tokens):
        self.tokens = tokens
        self.text, self.kind, self.partner = tokens.text, tokens.kind, tokens.partner
        self.angles = {}         # closing ">" to its "<"
        self.classes = {}        # dotted name to ClassFacts
        self.namespaces = {}     # dotted name to Scope
        self.access = 'public'   # at the place that is being read
        self.templated = False   # the declaration that is being read has template parameters of its own
        self.unnamed = 0         # namespaces without a name around the place
        self.class_bodies = []   # (dotted name, place after its "{")
        self.methods = []
        self.unread = [(tokens.line(place), message) for place, message in tokens.unread]  # (line, what)
        self.marked = NO_POINTS in tokens.source
        self.all_excluded = False
        self.silent_scopes = set()  # namespaces and excluded classes: what is defined in them has no point

    def read(self):
        self.all_excluded = self.marked and self._file_excluded()
        self._scope(0, self.tokens.count, (), None)
        return self

    # Scopes

    def _scope(self, index, end, path, facts):
        while index < end:
            try:
                index = self._declaration(index, end, path, facts)
            except Unreadable as problem:
                self._report(problem.position, problem)
                index = self._past_body(index, end)

    def _report(self, position, message):
        self.unread.append((self.tokens.line(position), str(message)))

    def _declaration(self, index, end, path, facts):
        text = self.text
        first = text[index]
        if first == ';':
            return index + 1
        if facts and text[index + 1] == ':' and first in ('public', 'private', 'protected'):
            self.access = first
            return index + 2
        begin = index
        generic = bool(facts and facts.generic)
        self.templated = text[index] == 'template'
        while text[index] == 'template':
            if text[index + 1] != '<':
                return self._past_semicolon(index, end)
            index = self._angle(index + 1, end) + 1
            generic = True
            if text[index] == 'requires':
                index = self._constraint(index + 1, end)
        index = self._attributes(index)
        word = text[index]
        if word == 'namespace' or (word == 'inline' and text[index + 1] == 'namespace'):
            return self._namespace(index, end, path)
        if word == 'extern' and self.kind[index + 1] == 'text':
            if text[index + 2] == '{':
                self._scope(index + 3, self.partner[index + 2], path, None)
                return self.partner[index + 2] + 1
            index += 2
        if word == 'using' and facts:
            self._note_using(index, end, facts)
        if word == 'enum' and (found := members.enumeration(self, index, end)):
            self._declared(path, facts).enumerations.append(found)
        if word in ('using', 'typedef', 'static_assert', 'enum') or (word == 'extern' and text[index + 1] == 'template'):
            return self._past_semicolon(index, end)
        after = self._class(begin, index, end, path, generic)
        return after or self._declarator(begin, index, end, path, facts, generic)

    def _declared(self, path, facts):
        """Where the declaration that is being read is noted: nowhere when no other file could name it."""
        if self.templated or (not facts and (self.unnamed or self.all_excluded)):
            return Scope()
        return facts or self.namespaces.setdefault('.'.join(path), Scope())

    def _namespace(self, index, end, path):
        names = []
        while self.text[index] not in ('{', ';', '='):
            if self.text[index] == '[':
                index = self.partner[index]
            elif self.kind[index] == 'word' and self.text[index] not in ('namespace', 'inline'):
                names.append(self.text[index])
            index += 1
        if self.text[index] != '{':
            return self._past_semicolon(index, end)
        self.silent_scopes.add('.'.join(path + tuple(names)))
        self.unnamed += not names
        self._scope(index + 1, self.partner[index], path + tuple(names), None)
        self.unnamed -= not names
        return self.partner[index] + 1

    def _class(self, begin, index, end, path, generic):
        """Reads a class with its body; answers none when there is no class body here."""
        text, kind = self.text, self.kind
        while text[index] in ('static', 'inline', 'constexpr', 'const') or text[index].isupper():
            index += 1
        if text[index] not in ('class', 'struct', 'union'):
            return None
        keyword = text[index]
        index += 1
        names = []
        while index < end and text[index] not in ('{', ':', ';', 'final'):
            if text[index] in ('[', '('):
                index = self.partner[index]
            elif text[index] == '<':
                index = self._angle(index, end)
                generic = True
            elif kind[index] == 'word':
                names = names + [text[index]] if text[index - 1] == '::' else [text[index]]
            elif text[index] != '::':
                return None
            index += 1
        final = text[index] == 'final'
        colon = index + final
        while index < end and text[index] not in ('{', ';'):
            if text[index] == '<':
                index = self._angle(index, end)
            elif text[index] in ('[', '('):
                index = self.partner[index]
            index += 1
        if index >= end or text[index] == ';':
            return min(index + 1, end)
        close = self.partner[index]
        owner = path + tuple(names)
        if self._excluded(begin):
            self.silent_scopes.add('.'.join(owner))
        elif names:
            facts = self.classes['.'.join(owner)] = ClassFacts(generic)
            self.class_bodies.append(('.'.join(owner), self.tokens.end(index)))
            outer, self.access = self.access, 'private' if keyword == 'class' else 'public'
            around = self.classes.get('.'.join(path))
            facts.closed = final or keyword == 'union' or outer != 'public' or bool(around and around.closed)
            facts.condition = self.tokens.condition(index)
            if text[colon] == ':':
                facts.bases = members.template_bases(self, colon, index, self.access)
            self._scope(index + 1, close, owner, facts)
            self.access = outer
            if keyword == 'union':
                facts.variables = []
            facts.finish()
        return self._past_semicolon(close + 1, end)

    def _note_using(self, index, end, facts):
        """`using Base::f;` adds overloads to f."""
        last = self._past_semicolon(index, end) - 2
        if self.text[last - 1] == '::':
            facts.declare(self.text[last], set())
            facts.overloaded.add(self.text[last])

    # Functions and variables

    def _declarator(self, begin, index, end, path, facts, generic):
        """Walks over a type and a name up to a parameter list, an initialiser or the end."""
        text, kind, partner = self.text, self.kind, self.partner
        first = index
        while index < end:
            token = text[index]
            if token == 'operator':
                return self._operator(index, end)
            if token == '(':
                close = partner[index]
                named = index > first and text[index - 1] not in NOT_A_NAME and (
                    kind[index - 1] == 'word' or (text[index - 1] == '>' and index - 1 in self.angles))
                if named:
                    tail = Tail(self, close + 1, end)
                    if (tail.body or tail.ended) and (found := members.function(self, first, index, tail)):
                        self._declared(path, facts).functions.append(found)
                    if tail.body:
                        self._method(begin, first, index, tail, path, facts, generic)
                        return tail.after
                    if tail.ended:
                        if facts:
                            facts.declare(text[index - 1], set(text[first:index]) | tail.words)
                        return self._past_semicolon(tail.index, end)
                    if index == first + 1:  # a macro with arguments; what follows stands for itself
                        return close + 1
                index = close + 1
            elif token in (';', '{', '='):
                if facts and text[first] != 'friend' and text[index - 1][:1].isupper():
                    facts.fields.add(text[index - 1])
                after = self._past_semicolon(index, end)
                self._declared(path, facts).variables += members.variables(self, first, after - 1, bool(facts))
                return after
            elif token == '<' and index > first and kind[index - 1] == 'word':
                index = self._angle(index, end) + 1
            elif token == '[':
                index = partner[index] + 1
            else:
                index += 1
        return end

    def _operator(self, index, end):
        """Operators have no patch point: goes past the declaration or the body."""
        index += 1
        if self.text[index] == '(' and self.partner[index] == index + 1:
            index += 2
        while index < end and self.text[index] != '(':
            index = self.partner[index] + 1 if self.text[index] == '[' else index + 1
        if index >= end:
            return end
        tail = Tail(self, self.partner[index] + 1, end)
        return tail.after if tail.body else self._past_semicolon(tail.index, end)

    def _method(self, begin, first, parameters, tail, path, facts, generic):
        """Notes the method whose parameter list and body were found, unless it cannot have a point."""
        text = self.text
        name_at = parameters - 1
        if text[name_at] == '>':
            name_at = self.angles[name_at] - 1
        start = name_at
        qualifiers = []
        while start - 2 >= first and text[start - 1] == '::' and text[start - 2] not in BUILT_IN_TYPES:
            start -= 2
            if text[start] == '>':
                start = self.angles[start] - 1
                generic = True
            qualifiers.insert(0, text[start])
        words = set(text[first:start])
        destructor = text[name_at - 1] == '~' and name_at > first
        if facts and not destructor:
            facts.declare(text[name_at], words | tail.words)
        if not (facts or qualifiers) or destructor or self._excluded(begin):
            return
        if not words.isdisjoint(('friend', 'constexpr', 'consteval')):
            return

        method = Method(path + tuple(qualifiers), text[name_at])
        method.position = self.tokens.start[name_at]
        method.inside = not qualifiers
        method.generic = generic
        method.template = self.templated
        method.static = 'static' in words
        method.silent = 'noexcept' in tail.words
        result = self.result(first, start, tail)
        method.constructor = not result and method.name == method.owner[-1]
        if not result and not method.constructor:
            return  # made by a macro
        if not words.isdisjoint(('auto',)) and not tail.result:
            return  # its result is known only after the body
        method.result = ' '.join(result)
        method.result_words = set(result)
        try:
            method.parameters = self._parameters(parameters + 1, self.partner[parameters])
            method.signature = self.signature(parameters, tail)
            method.callable = members.callable_by_name(self, parameters, tail)
            method.condition = self.tokens.condition(name_at)
            method.open = self.tokens.end(tail.body)
            method.close = self.tokens.start[self.partner[tail.body]]
            self._look_into_body(method, tail.body + 1, self.partner[tail.body])
        except Unreadable as problem:
            self._report(method.position, f'{".".join(method.owner)}.{method.name}: {problem}')
            return
        self.methods.append(method)

    def result(self, first, start, tail):
        """The words of the result type; none for a constructor."""
        if tail.result:
            return self.text[tail.result[0]:tail.result[1]]
        result = []
        index = first
        while index < start:
            token = self.text[index]
            if token == '[' and self.text[index + 1] == '[':
                index = self.partner[index]
            elif token in ('explicit', 'alignas', '__attribute__') and self.text[index + 1] == '(':
                index = self.partner[index + 1]
            elif token not in SPECIFIERS:
                result.append(token)
            index += 1
        if len(result) > 1 and result[0].isupper() and len(result[0]) > 1 and is_type_start(result[1]):
            del result[0]  # a macro such as FORCE_INLINE
        return result

    def signature(self, parameters, tail):
        """The parameter list without default values, and what belongs to the type of the function behind it."""
        parts = []
        for first, end in self.split(parameters + 1, self.partner[parameters]):
            parts.append(' '.join(self.text[first:self.before_default(first, end)]))
        return f'({", ".join(parts)}){tail.qualifiers}'

    def _parameters(self, first, end):
        found = []
        for first, end in self.split(first, end):
            end = self.before_default(first, end)
            first = self._attributes(first)
            words = self.text[first:end]
            if words == ['void'] or words == ['...']:
                continue
            found.append(self._parameter(first, end))
        return found

    def _parameter(self, first, end):
        text, kind = self.text, self.kind
        pack = '...' in text[first:end]
        index = first
        while index < end:  # "void (*call)(int)" and "int (&row)[3]" carry their name inside
            if text[index] == '(' and text[index - 1] != 'decltype':
                close = self.partner[index]
                if text[index + 1] not in ('*', '&', '&&') and '::' not in text[index:close]:
                    raise Unreadable(f'the parameter "{" ".join(text[first:end])}"', self.tokens.start[first])
                named = kind[close - 1] == 'word' and text[close - 1] not in QUALIFIERS
                return Parameter(text[close - 1] if named else None, self.tokens.start[close], pack)
            index = self.next(index, end)
        while text[end - 1] == ']':
            end = self.partner[end - 1]
        last = end - 1
        named = (kind[last] == 'word' and last > first and text[last] not in BUILT_IN_TYPES | QUALIFIERS
                 and text[last - 1] != '::' and not set(text[first:last]) <= QUALIFIERS | ELABORATIONS)
        return Parameter(text[last] if named else None, self.tokens.end(last), pack)

    def _look_into_body(self, method, first, end):
        """Tells a coroutine, and finds the ways out of a constructor."""
        body = self.tokens.source[method.open:method.close]
        if 'co_' not in body and not (method.constructor and 'return' in body):
            return
        text = self.text
        index = first
        while index < end:
            token = text[index]
            if token in ('co_await', 'co_return', 'co_yield'):
                method.coroutine = True
                return
            if token == 'return':
                stop = self._past_semicolon(index, end)
                method.returns.append((self.tokens.start[index], self.tokens.end(stop - 1)))
                index = stop
                continue
            inner = self._inner_function(index, end)
            index = self.partner[inner] + 1 if inner else index + 1

    def _inner_function(self, index, end):
        """The opening brace of the lambda or local class that starts here, whose ways out are its own."""
        text, kind = self.text, self.kind
        if text[index] == '[':
            before = index - 1
            is_index = kind[before] in ('word', 'text') and text[before] not in BEFORE_A_LAMBDA
            if is_index or text[before] in (')', ']', '[') or text[index + 1] == '[':
                return None
            index = self.partner[index] + 1
            if text[index] not in AFTER_CAPTURES:
                return None
        elif text[index] not in ('struct', 'class'):
            return None
        while index < end and text[index] not in ('{', ';', ',', ')', '='):
            if text[index] == '(':
                index = self.partner[index]
            elif text[index] == '<':
                index = self._angle(index, end)
            index += 1
        return index if index < end and text[index] == '{' else None

    # Helpers for walking

    def _past_semicolon(self, index, end):
        text, partner = self.text, self.partner
        while index < end and text[index] != ';':
            index = partner[index] + 1 if text[index] in ('(', '[', '{') else index + 1
        return min(index + 1, end)

    def _past_body(self, index, end):
        """Goes on behind a declaration that cannot be read."""
        while index < end and self.text[index] not in (';', '{'):
            index = self.partner[index] + 1 if self.text[index] in ('(', '[') else index + 1
        return min(self.partner.get(index, index) + 1, end)

    def _angle(self, index, end):
        """The ">" of the "<" at index; answers index itself when it is a comparison."""
        first, depth = index, 0
        text = self.text
        while index < end:
            token = text[index]
            if token == '<':
                depth += 1
            elif token == '>':
                depth -= 1
                if depth == 0:
                    self.angles[index] = first
                    return index
            elif token in ('(', '[', '{'):
                index = self.partner[index]
            elif token == ';':
                break
            index += 1
        return first

    def next(self, index, end):
        token = self.text[index]
        if token in ('(', '[', '{'):
            return self.partner[index] + 1
        return self._angle(index, end) + 1 if token == '<' else index + 1

    def split(self, index, end):
        """The parts between commas, as (first, end)."""
        first = index
        while index < end:
            if self.text[index] == ',':
                yield first, index
                first = index + 1
            index = self.next(index, end)
        if first < end:
            yield first, end

    def before_default(self, first, end):
        index = first
        while index < end and self.text[index] != '=':
            index = self.next(index, end)
        return min(index, end)

    def _attributes(self, index):
        while self.text[index] == '[' and self.text[index + 1] == '[':
            index = self.partner[index] + 1
        return index

    def _constraint(self, index, end):
        """Goes past the condition of a `requires`: parts joined by && and ||."""
        text = self.text
        while index < end:
            while text[index] == '!':
                index += 1
            if text[index] == '(':
                index = self.partner[index] + 1
            elif text[index] == 'requires':
                index += 1
                if text[index] == '(':
                    index = self.partner[index] + 1
                index = self.partner[index] + 1
            else:
                index += text[index] == '::'
                index += 1
                while text[index] in ('<', '::'):
                    index = self._angle(index, end) + 1 if text[index] == '<' else index + 2
            if text[index] not in ('&&', '||'):
                break
            index += 1
        return index

    # "// no patch points"

    def _file_excluded(self):
        source = self.tokens.source
        place = source.find(NO_POINTS)
        before = source[:place]
        return place < self.tokens.start[0] and '#' not in before

    def _excluded(self, begin):
        if self.all_excluded or not self.marked:
            return self.all_excluded
        before = self.tokens.end(begin - 1) if begin else 0
        return NO_POINTS in self.tokens.source[before:self.tokens.start[begin]]


class Tail:
    """What follows a parameter list: qualifiers, the result behind an arrow, initialisers, the body."""

    def __init__(self, reader, index, end):
        self.reader = reader
        self.index = index
        self.end = end
        self.words = set()
        self.qualifiers = ''
        self.result = None   # range of the type behind "->"
        self.body = None     # the opening brace
        self.after = end     # where the next declaration begins
        self.ended = False   # a declaration without a body
        self._read()

    def _read(self):
        reader, end = self.reader, self.end
        text, partner = reader.text, reader.partner
        caught = False
        while True:
            if self.index >= end or text[self.index] in (';', ',', '=', '}'):
                self.ended = True
                return
            token = text[self.index]
            if token == '{' or token == ':':
                self.body = self.index if token == '{' else self._past_initialisers()
                break
            if token == 'try':
                caught = True
                self.index += 1
            elif token in ('const', 'volatile', '&', '&&'):
                self.qualifiers += ' ' + token
                self.index += 1
            elif token in ('override', 'final'):
                self.words.add(token)
                self.index += 1
            elif token in ('noexcept', 'throw', '__attribute__'):
                self.words.add(token)
                self.index += 1
                if text[self.index] == '(':
                    self.index = partner[self.index] + 1
            elif token == '[':
                self.index = partner[self.index] + 1
            elif token == 'requires':
                self.words.add(token)
                self.index = reader._constraint(self.index + 1, end)
            elif token == '->':
                self._result_behind_arrow()
            elif token.isupper() and text[self.index + 1] in AFTER_A_MACRO:
                self.index += 1  # a macro such as NOEXCEPT
            else:
                return
        self.after = partner[self.body] + 1
        while caught and self.after < end and text[self.after] == 'catch':
            self.after = partner[partner[self.after + 1] + 1] + 1

    def _result_behind_arrow(self):
        reader = self.reader
        first = self.index = self.index + 1
        while self.index < self.end and reader.text[self.index] not in ('{', ';', '=', ',', 'override', 'final', 'requires', 'try'):
            self.index = reader.next(self.index, self.end)
        self.result = (first, self.index)

    def _past_initialisers(self):
        """From the ":" of a constructor to the brace of its body."""
        reader = self.reader
        text, partner = reader.text, reader.partner
        index = self.index + 1
        while True:
            while text[index] not in ('(', '{'):
                if index >= self.end or text[index] == ';':
                    raise Unreadable('the initialisers of a constructor', reader.tokens.start[self.index])
                index = reader.next(index, self.end)
            index = partner[index] + 1
            if text[index] == '...':
                index += 1
            if text[index] != ',':
                break
            index += 1
        if text[index] != '{':
            raise Unreadable('the initialisers of a constructor', reader.tokens.start[self.index])
        return index


def is_type_start(word):
    return word not in QUALIFIERS and word not in ('*', '&', '&&', '::', '<')
