#!/usr/bin/env python3
"""Fails when a room of src/ includes one that stands behind it in the list of rooms in CMakeLists.txt, or when folders
of a room include each other in a ring. The files that lie in a room itself count as one of its folders.

main.cpp belongs to no room: it puts them together."""
import graphlib
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parent.parent
rooms = re.search(r"^set\(rooms ([a-z ]+)\)", (root / "CMakeLists.txt").read_text(), re.M)[1].split()


def strangers(room, text):
    included = re.findall(r'^#include "([a-z]+)/', text, re.M)
    return sorted({other for other in included if rooms.index(other) > rooms.index(room)})


def ring(texts):
    """The folders of one ring, if there is any; texts are those of a room's files, by their path."""
    needs = {}
    for path, text in texts.items():
        folder = str(pathlib.Path(path).parent)
        included = re.findall(rf'^#include "({folder.split("/")[0]}/[^"]*)"', text, re.M)
        needs.setdefault(folder, set()).update({str(pathlib.Path(file).parent) for file in included} - {folder})
    try:
        graphlib.TopologicalSorter(needs).prepare()
    except graphlib.CycleError as error:
        return error.args[1][::-1]  # each includes the next one
    return []


assert strangers("core", '#include "core/a.h"\n#include "ui/b.h"\n') == ["ui"], "the check itself finds nothing"
assert ring({"ui/a/1.h": '#include "ui/b/2.h"', "ui/b/2.h": '#include "ui/3.h"', "ui/3.h": '#include "ui/a/1.h"'}), \
    "the check itself finds no ring"

found = []
for room in rooms:
    texts = {str(file.relative_to(root / "src")): file.read_text() for file in sorted((root / "src" / room).rglob("*.*"))
             if file.suffix in (".h", ".cpp") and file.name != "main.cpp"}
    found += [f"src/{path} includes {', '.join(wrong)}" for path, text in texts.items()
              if (wrong := strangers(room, text))]
    if circle := ring(texts):
        found.append("a ring of folders: " + " → ".join(circle))
print("\n".join(found))
sys.exit(bool(found))
