#!/usr/bin/env python3
"""Fails when a room of src/ includes one that stands behind it in the list of rooms in CMakeLists.txt.

main.cpp belongs to no room: it puts them together."""
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parent.parent
rooms = re.search(r"^set\(rooms ([a-z ]+)\)", (root / "CMakeLists.txt").read_text(), re.M)[1].split()


def strangers(room, text):
    included = re.findall(r'^#include "([a-z]+)/', text, re.M)
    return sorted({other for other in included if rooms.index(other) > rooms.index(room)})


assert strangers("core", '#include "core/a.h"\n#include "ui/b.h"\n') == ["ui"], "the check itself finds nothing"
found = [f"{file.relative_to(root)} includes {', '.join(wrong)}"
         for room in rooms for file in sorted((root / "src" / room).rglob("*.*"))
         if file.suffix in (".h", ".cpp") and file.name != "main.cpp" and (wrong := strangers(room, file.read_text()))]
print("\n".join(found))
sys.exit(bool(found))
