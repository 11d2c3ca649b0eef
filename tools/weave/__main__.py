"""Puts patch points into copies of C++ sources.

    python3 tools/weave --root src --output build/dev/woven --line ../../src/ --files list [--points]

Reads every file named in the list (paths below the root, one a line) and writes its copy below the output folder,
with the check of a patch point at the start of each method body. Copies that stay the same are not touched.
`--line` is how the compiler reaches the root from its working folder; errors, debugger and coverage then show the
file as written. `--points` prints all points.

With `--open NAME` nothing is woven: the files are headers, and NAME becomes a source that opens what is public in them
to scripts.
"""

import argparse
import sys

from tree import Tree


def main():
    parser = argparse.ArgumentParser(description='Puts patch points into copies of C++ sources.')
    parser.add_argument('--root', required=True)
    parser.add_argument('--output', required=True)
    parser.add_argument('--line', default='')
    parser.add_argument('--files', required=True)
    parser.add_argument('--points', action='store_true')
    parser.add_argument('--open')
    options = parser.parse_args()

    with open(options.files, encoding='utf-8') as file:
        names = [name for name in file.read().split('\n') if name]
    tree = Tree(options.root, options.output, options.line)
    readable = tree.open_up(names, options.open) if options.open else tree.weave(names)
    for failure in tree.failures:
        print(failure, file=sys.stderr)
    for name, note in tree.notes.items():
        for line, message in note.unread if name in tree.readers else []:
            print(f'{options.line}{name}:{line}: note: no patch point: {message}', file=sys.stderr)
        if options.points:
            for owner, method in note.points:
                print(f'{owner} {method}')
    return 0 if readable else 1


if __name__ == '__main__':
    sys.exit(main())
