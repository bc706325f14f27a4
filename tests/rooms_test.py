#!/usr/bin/env python3
"""Fails when a room of src/ includes one that stands behind it in the list of rooms in CMakeLists.txt, or when two
folders of screens/ include each other.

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
screens = {folder.name: {other for file in folder.glob("*.*")
                         for other in re.findall(r'^#include "screens/(\w+)/', file.read_text(), re.M)}
           for folder in (root / "src/screens").iterdir() if folder.is_dir()}
found += [f"src/screens/{one} and src/screens/{other} include each other"
          for one, others in screens.items() for other in others if one < other and one in screens[other]]
print("\n".join(found))
sys.exit(bool(found))
