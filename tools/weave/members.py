"""Reads what a class or namespace declares beside method bodies: variables, enumerations, functions and bases.
What is not plainly one of these is left out without a word."""

NO_VARIABLE = {'friend', 'typedef', 'using', 'extern', 'volatile', 'thread_local', 'operator'}


class Member:
    def __init__(self, reader, name, index):
        self.name = name
        self.access = reader.access
        self.condition = reader.tokens.condition(index)  # of the `#if` around it, or empty


class Variable(Member):
    static = False


class Enumeration(Member):
    scoped = False
    values = ()  # of Member


class Function(Member):
    """A declaration, with or without a body."""
    static = virtual = False
    result = signature = ''
    result_words = frozenset()
    count = required = 0  # of parameters


def variables(reader, first, end, in_class):
    """Those of one declaration, such as `float near = 0, far = 300;` without its semicolon."""
    text = reader.text
    words = None
    for start, stop in reader.split(first, end):
        head, given = outer_tokens(reader, start, stop)
        if words is None:
            words = set(head)
            if len(head) < 2 or not words.isdisjoint(NO_VARIABLE):
                return
        elif set(head[:-1]) - {'*'}:
            return
        if not head or not set(head).isdisjoint(('(', '[', ':', '&', '&&')) or head[-2:-1] == ['::']:
            continue
        if not head[-1].isidentifier():
            continue
        variable = Variable(reader, head[-1], start)
        variable.static = 'static' in words or not in_class
        has_address = not words.isdisjoint(('constexpr', 'inline')) or (in_class and not given)
        if has_address or not variable.static:
            yield variable


def outer_tokens(reader, index, end):
    """The tokens outside of all brackets up to an initialiser, and whether there is one."""
    head = []
    while index < end and reader.text[index] not in ('=', '{'):
        head.append(reader.text[index])
        index = reader.next(index, end)
    return head, index < end


def enumeration(reader, index, end):
    """`index` is at "enum". None when it has no name or no body."""
    text = reader.text
    scoped = text[index + 1] in ('class', 'struct')
    at = index + 1 + scoped
    if reader.kind[at] != 'word' or text[at + 1] not in ('{', ':'):
        return None
    brace = at
    while brace < end and text[brace] not in ('{', ';'):
        brace += 1
    if text[brace] != '{':
        return None
    found = Enumeration(reader, text[at], index)
    found.scoped = scoped
    found.values = [Member(reader, text[first], first) for first, _ in reader.split(brace + 1, reader.partner[brace])
                    if reader.kind[first] == 'word' and text[first + 1] in ('=', ',', '}')]
    return found


def function(reader, first, parameters, tail):
    """The function whose parameter list opens at `parameters`; none for what has no address of one plain type."""
    text = reader.text
    name_at, close = parameters - 1, reader.partner[parameters]
    words = set(text[first:name_at])
    if reader.kind[name_at] != 'word' or text[name_at - 1] in ('::', '~') or not words.isdisjoint(('friend', 'consteval')):
        return None
    result = reader.result(first, name_at, tail)
    deleted = not tail.body and text[tail.index + 1] == 'delete'
    if not result or deleted or 'auto' in result or not callable_by_name(reader, parameters, tail):
        return None
    found = Function(reader, text[name_at], name_at)
    found.static = 'static' in words
    found.virtual = not (words | tail.words).isdisjoint(('virtual', 'override', 'final'))
    found.result, found.result_words = ' '.join(result), set(result)
    found.signature = reader.signature(parameters, tail)
    parts = [] if text[parameters + 1:close] == ['void'] else list(reader.split(parameters + 1, close))
    found.count = len(parts)
    found.required = sum(reader.before_default(start, stop) == stop for start, stop in parts)
    return found


def callable_by_name(reader, parameters, tail):
    """Not with "..." or `auto` among its parameters, under a constraint, or for temporaries only."""
    close = reader.partner[parameters]
    generic = any('auto' in reader.text[start:reader.before_default(start, stop)]
                  for start, stop in reader.split(parameters + 1, close))
    return not (generic or reader.text[close - 1] == '...' or 'requires' in tail.words
                or '&' in tail.qualifiers or 'volatile' in tail.qualifiers)


def template_bases(reader, colon, brace, access):
    """The names of the public bases that are templates, such as "Singlton"."""
    names = []
    for first, end in reader.split(colon + 1, brace):
        head, _ = outer_tokens(reader, first, end)
        public = 'public' in head or (access == 'public' and 'private' not in head and 'protected' not in head)
        if public and 'virtual' not in head and head[-1] == '<':
            names.append(head[-2])
    return names
