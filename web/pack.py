#!/usr/bin/env python3
"""Puts together the folder that a web server has to show: program, assets, and what lets a phone keep them.

usage: pack.py BUILD    (makes BUILD/page)"""
import fnmatch
import gzip
import hashlib
import json
import shutil
import subprocess
import sys
from pathlib import Path

WEB = Path(__file__).parent
ASSETS = WEB.parent / "assets"
FONTS = ["opentype/mplus/Mplus2-Bold.otf", "opentype/mplus/Mplus2-Black.otf", "truetype/noto/NotoSans-Bold.ttf"]
# Players' names may hold any of these: Latin, punctuation, kana and what is written with them.
ALWAYS = "U+20-7E,U+A0-24F,U+2000-206F,U+20A0-20BF,U+3000-30FF,U+FF01-FF5E"


def read_later():
    lines = (WEB / "later.txt").read_text().splitlines()
    return [line for line in lines if line and not line.startswith("#")]


def cut_fonts(target):
    """Keeps the letters that the game's texts use."""
    texts = [p for p in ASSETS.rglob("*") if p.suffix in (".json", ".xml", ".csv")]
    letters = "".join(sorted(set("".join(p.read_text("utf-8") for p in texts)) - set("\n\r\t")))
    key = hashlib.sha256((letters + ALWAYS).encode()).hexdigest()
    target.mkdir(exist_ok=True)
    known = target / "letters"
    if known.exists() and known.read_text() == key:
        return
    for font in FONTS:
        subprocess.run(["pyftsubset", f"/usr/share/fonts/{font}", f"--text={letters}", f"--unicodes={ALWAYS}",
                        "--layout-features=*", f"--output-file={target / Path(font).name}"], check=True)
    known.write_text(key)


def write(file, content):
    """With a compressed copy beside it for servers that hand it out, where that is worth it."""
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_bytes(content)
    small = gzip.compress(content, 6, mtime=0)
    if len(small) < 0.9 * len(content):
        file.with_name(file.name + ".gz").write_bytes(small)


def main(build):
    fonts = build / "fonts"
    cut_fonts(fonts)
    files = {str(p.relative_to(ASSETS)): p for p in ASSETS.rglob("*") if p.is_file() and p.suffix != ".md"}
    files |= {f"fonts/{Path(font).name}": fonts / Path(font).name for font in FONTS}
    patterns = read_later()
    for pattern in patterns:
        if not fnmatch.filter(files, pattern):
            print(f"web/later.txt: there is no {pattern} any more", file=sys.stderr)
    later = sorted(path for path in files if any(fnmatch.fnmatch(path, pattern) for pattern in patterns))
    first = sorted(files.keys() - set(later))

    page = build / "page"
    shutil.rmtree(page, ignore_errors=True)
    index = json.dumps({"first": [[path, files[path].stat().st_size] for path in first], "later": later}).encode()
    write(page / "assets.pack", b"".join([len(index).to_bytes(4, "little"), index,
                                          *(files[path].read_bytes() for path in first)]))
    for path in later:
        write(page / "assets" / path, files[path].read_bytes())
    for name in ("cobaltline.js", "cobaltline.wasm"):
        write(page / name, (build / name).read_bytes())
    for file in (WEB / "page").iterdir():
        if file.name != "worker.js":
            write(page / file.name, file.read_bytes())

    for name, picture in (("icon", "application"), ("logo", "logo_game")):
        write(page / f"{name}.png", (ASSETS / f"pictures/{picture}.png").read_bytes())

    sums = {str(p.relative_to(page)): hashlib.sha256(p.read_bytes()).hexdigest()[:16]
            for p in sorted(page.rglob("*")) if p.is_file() and p.suffix != ".gz"}
    worker = (WEB / "page/worker.js").read_text()
    write(page / "worker.js", f"const files = {json.dumps(sums)};\n{worker}".encode())


main(Path(sys.argv[1]))
