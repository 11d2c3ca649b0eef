"""Keeps the woven copy of a source tree up to date, reading only what changed."""

import json
import os

from lexer import Tokens, Unreadable
from reader import ClassFacts, SourceReader
from rows import Rows, open_rows, text_of
from writer import Writer

CALLS = 'woven_calls.cpp'  # per room and feature: the rows of headers that have no source beside them
TOOL = os.path.dirname(os.path.abspath(__file__))


class Tree:
    """`memory` is a file in the output folder with what earlier runs found out about each source."""

    def __init__(self, root, output, line_prefix):
        self.root, self.output, self.line_prefix = root, output, line_prefix
        self.memory = os.path.join(output, '.weave.json')
        self.notes = {}      # name to Note
        self.readers = {}    # the files read in this run
        self.failures = []

    def weave(self, names):
        """Answers whether every file could be read."""
        old = self._remembered()
        for name in names:
            self._take_note(name, old.get(name))
        if self.failures:
            return False
        classes = ClassIndex(self.notes)
        self._weave_all([name for name in names if not name.endswith('.cpp')], classes)
        self._weave_all([name for name in names if name.endswith('.cpp')], classes)
        self._write_rooms(names)
        for name in old.keys() - self.notes.keys():
            remove(os.path.join(self.output, name))
        self._remember()
        return True

    def open_up(self, headers, name):
        """Writes a source with rows for all that is public in headers that are not woven."""
        readers = {header: self._read(header) for header in headers}
        if self.failures:
            return False
        includes = [f'#include "{header}"\n' for header in headers]
        self._write(name, ''.join(includes + [text_of(open_rows(reader), header) for header, reader in readers.items()]))
        return True

    def _take_note(self, name, old):
        path = os.path.join(self.root, name)
        stat = os.stat(path)
        stamp = [stat.st_mtime_ns, stat.st_size]
        if old and old.stamp == stamp and os.path.exists(os.path.join(self.output, name)):
            self.notes[name] = old
            return
        reader = self._read(name)
        if reader:
            classes = {owner: facts.as_json() for owner, facts in reader.classes.items()}
            self.notes[name] = Note(stamp, classes, sorted(reader.silent_scopes))

    def _read(self, name):
        path = os.path.join(self.root, name)
        with open(path, encoding='utf-8', errors='surrogateescape', newline='') as file:
            source = file.read()
        try:
            self.readers[name] = SourceReader(Tokens(source)).read()
            return self.readers[name]
        except Unreadable as problem:
            line = source.count('\n', 0, problem.position) + 1
            self.failures.append(f'{path}:{line}: error: cannot read this file for patch points: {problem}')

    def _weave_all(self, names, classes):
        for name in names:
            note = self.notes[name]
            partner = self.notes.get(name[:-3] + 'h') if name.endswith('.cpp') else None
            partner_calls = partner.calls if partner else {}
            known = {owner: classes.answer(owner, note) for owner in note.asked}
            if note.woven and known == note.asked and partner_calls == note.partner_calls:
                continue
            reader = self.readers.get(name) or self._read(name)
            note.asked = {}
            writer = Writer(name, reader, lambda owner: classes.find(owner, note)).weave()
            note.calls = {owner: vars(rows) for owner, rows in writer.rows.items()}
            note.partner_calls = partner_calls
            note.points = [list(point) for point in writer.points]
            note.unread = writer.unread
            note.woven = True
            rows = merged(partner_calls, note.calls) if name.endswith('.cpp') else {}
            self._write(name, writer.copy(self.line_prefix + name, rows))

    def _write_rooms(self, names):
        """Headers without a source beside them have their rows in a source of their room or feature."""
        rooms = {room_of(name): {} for name in names if '/' in name}
        for name in names:
            if '/' in name and not name.endswith('.cpp') and name.rsplit('.', 1)[0] + '.cpp' not in self.notes:
                if self.notes[name].calls:
                    rooms[room_of(name)][name] = self.notes[name].calls
        for room, headers in rooms.items():
            lines = [f'#include "{name}"\n' for name in headers]
            lists = [text_of(merged(calls), name) for name, calls in headers.items()]
            self._write(f'{room}/{CALLS}', ''.join(lines + lists))

    def _write(self, name, text):
        path = os.path.join(self.output, name)
        data = text.encode('utf-8', errors='surrogateescape')
        try:
            with open(path, 'rb') as file:
                if file.read() == data:
                    return
        except FileNotFoundError:
            os.makedirs(os.path.dirname(path), exist_ok=True)
        remove(path)  # the old one can only be read
        with open(path, 'wb') as file:
            file.write(data)
        os.chmod(path, 0o444)  # nobody shall edit a copy

    # Memory

    def _remembered(self):
        try:
            with open(self.memory, encoding='utf-8') as file:
                data = json.load(file)
            if data['tool'] == tool_stamp():
                return {name: Note.from_json(note) for name, note in data['notes'].items()}
        except (OSError, ValueError, KeyError, TypeError):
            pass
        return {}

    def _remember(self):
        os.makedirs(self.output, exist_ok=True)
        data = {'tool': tool_stamp(), 'notes': {name: vars(note) for name, note in self.notes.items()}}
        with open(self.memory, 'w', encoding='utf-8') as file:
            json.dump(data, file, separators=(',', ':'))


class Note:
    """What is remembered of one file."""

    def __init__(self, stamp, classes, silent_scopes):
        self.stamp = stamp
        self.classes = classes     # dotted name to facts
        self.silent_scopes = silent_scopes
        self.asked = {}            # class names that its methods were defined under, with the answers
        self.calls = {}            # Rows by class
        self.partner_calls = {}    # those of the header, which stand in this source
        self.points = []           # [class, method]
        self.unread = []           # [line, why] of definitions without a point
        self.woven = False

    @staticmethod
    def from_json(data):
        note = Note(data['stamp'], data['classes'], data['silent_scopes'])
        vars(note).update(data)
        return note


class ClassIndex:
    """All classes of all headers; a source also sees its own."""

    def __init__(self, notes):
        self.classes = {}
        for name, note in notes.items():
            if not name.endswith('.cpp'):
                self.classes.update(note.classes)
        self.by_last_name = {}
        self.silent_scopes = {scope for note in notes.values() for scope in note.silent_scopes}
        for owner in self.classes:
            self.by_last_name.setdefault(owner.rsplit('.', 1)[-1], []).append(owner)

    def answer(self, owner, note):
        """[full dotted name, facts], or none. A source may name a class by less than its full name. The answer is
        empty for free functions, which are written like methods of a namespace, and for classes without points."""
        for classes in (note.classes, self.classes):
            if owner in classes:
                return [owner, classes[owner]]
        endings = [full for full in self.by_last_name.get(owner.rsplit('.', 1)[-1], []) if full.endswith('.' + owner)]
        if len(endings) == 1:
            return [endings[0], self.classes[endings[0]]]
        silent = owner in self.silent_scopes or any('.' in scope and scope.endswith('.' + owner) for scope in self.silent_scopes)
        return [] if silent else None

    def find(self, owner, note):
        answer = note.asked[owner] = self.answer(owner, note)
        return (answer[0], ClassFacts.from_json(answer[1])) if answer else answer


def room_of(name):
    """As cmake/Weave.cmake has it."""
    folders = name.split('/')[:-1]
    return '/'.join(folders[:2] if folders[0] == 'features' else folders[:1])


def merged(*remembered):
    found = {}
    for calls in remembered:
        for owner, data in calls.items():
            rows = Rows.from_json(data)
            found[owner] = found[owner] + rows if owner in found else rows
    return found


def remove(path):
    try:
        os.remove(path)
    except FileNotFoundError:
        pass


def tool_stamp():
    return [os.stat(os.path.join(TOOL, name)).st_mtime_ns for name in sorted(os.listdir(TOOL)) if name.endswith('.py')]
