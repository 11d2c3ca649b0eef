#!/usr/bin/env python3
"""Runs tools/weave on small sources: the points it finds, what it says about what it cannot read, and how little it
does when little has changed."""

import os
import subprocess
import sys
import tempfile
import textwrap
import unittest

TESTS = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
TOOL = os.path.join(os.path.dirname(TESTS), 'tools', 'weave')


class WeaveTest(unittest.TestCase):
    def setUp(self):
        self.folder = tempfile.TemporaryDirectory()
        self.root = os.path.join(self.folder.name, 'src')
        self.output = os.path.join(self.folder.name, 'woven')
        self.addCleanup(self.folder.cleanup)

    def write(self, name, text):
        path = os.path.join(self.root, name)
        os.makedirs(os.path.dirname(path), exist_ok=True)
        with open(path, 'w', encoding='utf-8') as file:
            file.write(textwrap.dedent(text))

    def read(self, name):
        with open(os.path.join(self.output, name), encoding='utf-8') as file:
            return file.read()

    def weave(self, *names, root=None):
        files = os.path.join(self.folder.name, 'files')
        with open(files, 'w', encoding='utf-8') as file:
            file.write('\n'.join(names))
        return subprocess.run([sys.executable, TOOL, '--root', root or self.root, '--output', self.output,
                               '--line', '../src/', '--files', files, '--points'],
                              capture_output=True, text=True, check=False)

    def points(self, text):
        self.write('a/A.h', text)
        run = self.weave('a/A.h')
        self.assertEqual(run.returncode, 0, run.stderr)
        return run.stdout.split('\n')[:-1], run.stderr

    def test_points_of_the_samples(self):
        names = ['weave/samples/' + name for name in sorted(os.listdir(os.path.join(TESTS, 'weave', 'samples')))]
        run = self.weave(*names, root=TESTS)
        with open(os.path.join(TESTS, 'weave', 'points.txt'), encoding='utf-8') as file:
            self.assertEqual(sorted(set(run.stdout.split('\n'))), sorted(set(file.read().split('\n'))))

    def test_what_has_no_point(self):
        for text in ('struct A { ~A() {} A& operator=(A&&) { return *this; } auto f() { return 1; } };',
                     'struct A { constexpr int f() { return 1; } A() = default; void g() = delete; virtual void h() = 0; };',
                     'struct A { friend void f(A) {} int x{3}; int y[2] = {1, 2}; std::function<void(int)> z{nullptr}; };',
                     'void f() { struct Local { void g() {} }; }  namespace N { int g() { return 1; } }',
                     '#define METHOD(x) void x() {}\nstruct A { METHOD(f) METHOD(g) };',
                     'struct A { void f(); template <class T> void f(T) {} };',
                     '// no patch points\n#pragma once\nstruct A { void f() {} };',
                     'struct A {\n  // no patch points\n  void f() {}\n};',
                     'enum class E { A, B }; template <class T> concept C = requires(T t) { t.x(); };'):
            self.assertEqual(self.points(text), ([], ''), text)

    def test_hard_to_read(self):
        for text, point in (
                ('struct A : B<decltype(int())>, C { A(int x) : B{x}, C<int>(x), d{[] { return 1; }()} { f(); } };', 'A A'),
                ('template <class T> requires(sizeof(T) > 1) && C<T> struct A { T f(T t) requires C<T> { return t; } };', 'A f'),
                ("struct A { int f(char c = '{', int d = x < 3 ? 1'000 : 2) noexcept(true) { return \"}\"[0]; } };", 'A f'),
                ('struct [[nodiscard]] alignas(8) A final { [[gnu::cold]] int f() & { return 1; } };', 'A f'),
                ('#ifdef X\nstruct A {\n#else\nstruct A : B {\n#endif\n  void f() {}\n};', 'A f'),
                ('#if 0\ndon\'t { read this\n#endif\nextern "C" { struct A { void f() {} }; }', 'A f'),
                ('namespace a::inline b { namespace { class A { int* (f)(int) = 0; void g() {} }; } }', 'a.b.A g'),
                ('API_MACRO struct EXPORT A { INLINE int f() OVERRIDE { return 1; } };', 'A f'),
                ('ENGINE_CLASS(A, (B), (c, d))\nstruct A { void f() try { } catch (...) { } void g() {} };', 'A g')):
            self.assertIn(point, self.points(text)[0], text)

    def test_says_what_it_cannot_read_and_goes_on(self):
        points, said = self.points('struct A {\n  void f(MACRO(int) x) {}\n  void g() {}\n};')
        self.assertEqual(points, ['A g'])
        self.assertIn('../src/a/A.h:2: note: no patch point: A.f', said)

    def test_fails_for_a_file_that_cannot_be_read_at_all(self):
        self.write('a/A.h', 'struct A {\n  void f() {}\n')
        run = self.weave('a/A.h')
        self.assertEqual(run.returncode, 1)
        self.assertIn('a/A.h:1: error:', run.stderr)

    def test_sources_learn_from_their_header_what_is_static(self):
        self.write('a/A.h', 'namespace N { struct A { static void f(); void g(); }; }')
        self.write('a/A.cpp', '#include "A.h"\nusing namespace N;\nvoid A::f() {}\nvoid A::g() {}\nvoid N::h() {}\n')
        run = self.weave('a/A.h', 'a/A.cpp')
        self.assertEqual(run.stdout, 'N.A f\nN.A g\n')
        self.assertEqual(run.stderr, '')
        self.assertIn('[0], nullptr', self.read('a/A.cpp'))
        self.assertIn('[1], this', self.read('a/A.cpp'))

        before = os.stat(os.path.join(self.output, 'a/A.h')).st_mtime_ns
        self.write('a/A.h', 'namespace N { struct A { static void f(); static void g(); }; }')
        self.weave('a/A.h', 'a/A.cpp')
        self.assertIn('[1], nullptr', self.read('a/A.cpp'))
        self.assertNotEqual(before, os.stat(os.path.join(self.output, 'a/A.h')).st_mtime_ns)

    def test_leaves_alone_what_stays_the_same(self):
        self.write('a/A.h', 'struct A { void f(); void g() {} };')
        self.write('a/A.cpp', 'void A::f() {}')
        self.weave('a/A.h', 'a/A.cpp')
        before = [os.stat(os.path.join(self.output, name)).st_mtime_ns for name in ('a/A.h', 'a/A.cpp')]
        self.write('a/A.cpp', 'void A::f() {}')
        os.utime(os.path.join(self.root, 'a/A.h'))
        self.weave('a/A.h', 'a/A.cpp')
        self.assertEqual(before, [os.stat(os.path.join(self.output, name)).st_mtime_ns for name in ('a/A.h', 'a/A.cpp')])
        self.assertEqual(os.stat(os.path.join(self.output, 'a/A.h')).st_mode & 0o222, 0)  # edits would be lost
        self.weave('a/A.cpp')
        self.assertFalse(os.path.exists(os.path.join(self.output, 'a/A.h')))


if __name__ == '__main__':
    unittest.main()
