"""Cuts C++ text into tokens and finds the partner of every bracket."""

import re

# Blanks and comments are swallowed in front of a token, so only what has a meaning becomes one.
TOKEN = re.compile(r'''
    (?: [\s\\]+ | //(?:[^\n\\]|\\.|\\\n)* | /\*.*?\*/ )*
    (?: (?P<word>      (?!(?:u8|[uUL])?R?["'])[^\W\d]\w* )
      | (?P<sign>      :: | ->\*? | \.\.\. | <=> | << | [-+*/%&|^=!<>]= | && | \|\| | [][{}()<>;:,=~&*!.+\-/%^|?@$`] )
      | (?P<text>      (?:u8|[uUL])?R"(?P<mark>[^()\\\s]{0,16})\(.*?\)(?P=mark)"
                     | (?:u8|[uUL])?"(?:\\.|[^"\\\n])*" )
      | (?P<number>    \.?\d(?:[eEpP][+-]|'?[\w.])* )
      | (?P<char>      (?:u8|[uUL])?'(?:\\.|[^'\\\n])+' )
      | (?P<directive> \#(?:[^\n\\/"]|\\.|"(?:\\.|[^"\\\n])*"|"|/\*.*?\*/|//[^\n]*|/)* )
      | (?P<end>       \Z )
      | (?P<other>     . ) )''', re.X | re.S)

OPENING = {')': '(', ']': '[', '}': '{'}


class Unreadable(Exception):
    """Something that this reader of C++ does not understand, with its place in the text."""

    def __init__(self, message, position):
        super().__init__(message)
        self.position = position


class Tokens:
    """The tokens of one file as parallel lists; `partner` leads from a bracket to its other end."""

    def __init__(self, source):
        self.source = source
        self.text, self.kind, self.start = [], [], []
        self.unread = []  # (position, message) of the branches that were left out
        self.branches = []  # of every `#if`
        directives = self._cut()
        if directives:
            self._choose_branches(directives)
        self.partner = self._pair()
        self.count = len(self.text)
        for _ in range(4):  # so that looking a little ahead never fails
            self.text.append('')
            self.kind.append('end')
            self.start.append(len(source))

    def line(self, position):
        return self.source.count('\n', 0, position) + 1

    def end(self, index):
        """Where a token ends in the text."""
        return self.start[index] + len(self.text[index])

    def condition(self, index):
        """What must hold for the compiler to see a token, as `#if` writes it; empty when it always does."""
        position = self.start[index]
        return ' && '.join(branch.holds for branch in self.branches if branch.position < position < branch.stop)

    def _cut(self):
        """Fills the lists. Answers the directives, each with the index of the token after it."""
        directives = []
        text, kind, start = self.text, self.kind, self.start
        for match in TOKEN.finditer(self.source):
            group = match.lastgroup
            if group == 'directive':
                directives.append((len(text), match.group(group), match.start(group)))
            elif group == 'end':
                break
            else:
                text.append(match.group(group))
                kind.append(group)
                start.append(match.start(group))
        return directives

    def _choose_branches(self, directives):
        """All branches of an `#if` are read, as long as each closes the brackets it opens; else the first one."""
        dropped = bytearray(len(self.text))
        for branches in conditional_groups(directives):
            self.branches += branches
            kept = [branch for branch in branches if branch.condition != '0']
            if len(kept) > 1 and not all(self._balanced(branch, dropped) for branch in kept):
                self.unread += [(branch.position, 'a branch that opens or closes brackets of another one')
                                for branch in kept[1:]]
                kept = kept[:1]
            for branch in branches:
                if branch not in kept:
                    dropped[branch.first:branch.end] = b'\1' * (branch.end - branch.first)
        if any(dropped):
            for name in ('text', 'kind', 'start'):
                setattr(self, name, [item for item, gone in zip(getattr(self, name), dropped) if not gone])

    def _balanced(self, branch, dropped):
        depth = 0
        for index in range(branch.first, branch.end):
            text = self.text[index]
            if dropped[index]:
                continue
            if text in ('(', '[', '{'):
                depth += 1
            elif text in OPENING:
                depth -= 1
                if depth < 0:
                    return False
        return depth == 0

    def _pair(self):
        partner, waiting = {}, []
        for index, text in enumerate(self.text):
            if text in ('(', '[', '{'):
                waiting.append(index)
            elif text in OPENING:
                if not waiting or self.text[waiting[-1]] != OPENING[text]:
                    raise Unreadable(f'"{text}" closes nothing', self.start[index])
                first = waiting.pop()
                partner[first], partner[index] = index, first
        if waiting:
            raise Unreadable(f'"{self.text[waiting[-1]]}" is never closed', self.start[waiting[-1]])
        return partner


class Branch:
    """The tokens between two directives of one `#if`."""

    def __init__(self, directive, rest, first, position, earlier=()):
        rest = re.sub(r'//.*|/\*.*?\*/|\\\n', ' ', rest, flags=re.S).strip()
        self.condition = ('1' if directive == 'else' else f'!defined({rest})' if directive.endswith('ndef')
                          else f'defined({rest})' if directive.endswith('def') else rest)
        self.holds = ' && '.join([f'!({branch.condition})' for branch in earlier] + [f'({self.condition})'])
        self.first = self.end = first          # tokens
        self.position = self.stop = position   # places in the text


def conditional_groups(directives):
    """The branches of every `#if`, inner groups before those around them."""
    groups, waiting = [], []
    for index, text, position in directives:
        name, rest = re.match(r'#\s*(\w*)\s*(.*)', text, re.S).groups()
        if name in ('if', 'ifdef', 'ifndef'):
            waiting.append([Branch(name, rest, index, position)])
        elif waiting and name in ('elif', 'else', 'elifdef', 'elifndef', 'endif'):
            waiting[-1][-1].end, waiting[-1][-1].stop = index, position
            if name == 'endif':
                groups.append(waiting.pop())
            else:
                waiting[-1].append(Branch(name, rest, index, position, waiting[-1]))
    return groups
