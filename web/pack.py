#!/usr/bin/env python3
"""Puts together the folder that a web server has to show: program, assets, and what lets a phone keep them.

usage: pack.py BUILD    (makes BUILD/page)"""
import fnmatch
import gzip
import hashlib
import json
import shutil
import struct
import subprocess
import sys
import zlib
from pathlib import Path

WEB = Path(__file__).parent
ASSETS = WEB.parent / "assets"
FONTS = ["opentype/mplus/Mplus2-Bold.otf", "opentype/mplus/Mplus2-Black.otf", "truetype/noto/NotoSans-Bold.ttf"]
# Players' names may hold any of these: Latin, punctuation, kana and what is written with them.
ALWAYS = "U+20-7E,U+A0-24F,U+2000-206F,U+20A0-20BF,U+3000-30FF,U+FF01-FF5E"


def sum_of(content):
    return hashlib.sha256(content).hexdigest()[:12]


def cut_fonts(target):
    """Keeps the letters that the game's texts use."""
    texts = [p for p in ASSETS.rglob("*") if p.suffix in (".json", ".xml", ".csv")]
    letters = "".join(sorted(set("".join(p.read_text("utf-8") for p in texts)) - set("\n\r\t")))
    key = sum_of((letters + ALWAYS).encode())
    target.mkdir(exist_ok=True)
    known = target / "letters"
    if known.exists() and known.read_text() == key:
        return
    for font in FONTS:
        subprocess.run(["pyftsubset", f"/usr/share/fonts/{font}", f"--text={letters}", f"--unicodes={ALWAYS}",
                        "--layout-features=*", f"--output-file={target / Path(font).name}"], check=True)
    known.write_text(key)


def choose(files, name):
    """The files that one of the lists beside this script names."""
    patterns = [line for line in (WEB / name).read_text().splitlines() if line and not line.startswith("#")]
    for pattern in patterns:
        if not fnmatch.filter(files, pattern):
            print(f"web/{name}: there is no {pattern} any more", file=sys.stderr)
    return sorted(path for path in files if any(fnmatch.fnmatch(path, pattern) for pattern in patterns))


def unpacked(file):
    """A picture's pixels as they are: the way to the phone packs them better, and the game needn't unpack them."""
    content = file.read_bytes()
    if file.suffix != ".png":
        return content
    chunks, pixels, at = [], b"", 8
    while at < len(content):
        size, kind = struct.unpack_from(">I4s", content, at)
        chunk = content[at + 8:at + 8 + size]
        at += size + 12
        if kind == b"IDAT":
            pixels += chunk
        else:
            chunks.append((kind, chunk))
    chunks.insert(-1, (b"IDAT", zlib.compress(zlib.decompress(pixels), 0)))
    return content[:8] + b"".join(struct.pack(">I", len(chunk)) + kind + chunk + struct.pack(">I", zlib.crc32(kind + chunk))
                                  for kind, chunk in chunks)


class Page:
    """The folder. What is worth it lies there compressed, too, for servers that hand that out."""

    def __init__(self, build):
        self.folder = build / "page"
        self.compressed = build / "compressed"  # kept, for it takes its time
        self.compressed.mkdir(exist_ok=True)
        self.sums = {}
        shutil.rmtree(self.folder, ignore_errors=True)

    def write(self, name, content, is_kept=True):
        """The phone keeps the file, unless it's told not to."""
        file = self.folder / name
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_bytes(content)
        if is_kept:
            self.sums[name] = sum_of(content)
        if file.suffix in (".png", ".ogg") or len(content) < 500:
            return
        file.with_name(file.name + ".gz").write_bytes(gzip.compress(content, 6, mtime=0))
        if name.startswith("assets/") or name == "soon.pack":
            return  # the game is played by then, and brotli takes its time
        known = self.compressed / sum_of(content)
        if not known.exists():
            subprocess.run(["brotli", "--quality=11", "--lgwin=24", f"--output={known}", file], check=True)
        shutil.copy(known, file.with_name(file.name + ".br"))

    def write_pack(self, name, files, **more):
        index = json.dumps({"files": [[path, len(content)] for path, content in files.items()], **more}).encode()
        self.write(name, b"".join([len(index).to_bytes(4, "little"), index, *files.values()]))

    def address(self, name):
        """Another one for each version, so that browsers needn't ask whether theirs still holds."""
        return f"{name}?{self.sums[name]}"


def main(build):
    fonts = build / "fonts"
    cut_fonts(fonts)
    files = {str(p.relative_to(ASSETS)): p for p in ASSETS.rglob("*") if p.is_file() and p.suffix != ".md"}
    files |= {f"fonts/{Path(font).name}": fonts / Path(font).name for font in FONTS}
    first = choose(files, "first.txt")
    later = choose(files.keys() - set(first), "later.txt")
    soon = sorted(files.keys() - set(first) - set(later))

    page = Page(build)
    for path in soon + later:
        page.write(f"assets/{path}", files[path].read_bytes(), is_kept=path in later)
    page.write_pack("soon.pack", {path: files[path].read_bytes() for path in soon})
    page.write_pack("first.pack", {path: unpacked(files[path]) for path in first}, soon=page.address("soon.pack"),
                    rest={path: sum_of(files[path].read_bytes()) for path in soon + later})
    for name in ("cobaltline.js", "cobaltline.wasm"):
        page.write(name, (build / name).read_bytes())
    for name, picture in (("icon", "application"), ("icon_masked", "application_masked"), ("logo", "logo_game"),
                          ("company", "logo_company")):
        page.write(f"{name}.png", (ASSETS / f"pictures/{picture}.png").read_bytes())
    own = {file.name: file.read_text() for file in (WEB / "page").iterdir()}
    index, worker = own.pop("index.html"), own.pop("worker.js")
    for name, text in own.items():
        page.write(name, text.encode())
    for name in page.sums:
        index = index.replace(f'"{name}"', f'"{page.address(name)}"')
    page.write("index.html", index.encode())
    page.write("worker.js", f"const files = {json.dumps(page.sums)};\n{worker}".encode())


main(Path(sys.argv[1]))
