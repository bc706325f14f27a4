#!/usr/bin/python3
"""Puts together the folder that a web server has to show: program, assets, and what lets a phone keep them.

usage: pack.py BUILD    (makes BUILD/page)"""
import base64
import fnmatch
import gzip
import hashlib
import io
import json
import os
import re
import shutil
import struct
import subprocess
import sys
from pathlib import Path
from urllib.parse import urlsplit

from PIL import Image

WEB = Path(__file__).parent
ASSETS = WEB.parent / "assets"
FONTS = ["opentype/mplus/Mplus2-Bold.otf", "opentype/mplus/Mplus2-Black.otf", "truetype/noto/NotoSans-Bold.ttf"]
# Whose work is in the page: their licences want to come along.
PACKAGES = ["libsdl2-dev", "libfreetype-dev", "libharfbuzz-dev", "libfmt-dev", "libpugixml-dev", "zlib1g-dev", "libglm-dev",
            "libstb-dev", "rapidjson-dev", "emscripten", "libclang-rt-16-dev", "fonts-mplus", "fonts-noto-core"]
# Players' names may hold any of these: Latin, punctuation, kana and what is written with them.
ALWAYS = "U+20-7E,U+A0-24F,U+2000-206F,U+20A0-20BF,U+3000-30FF,U+FF01-FF5E"
MAY_COME_LATER = (".png", ".glb", ".ogg")  # the game goes on without them
SOON = "first rockets"  # the chapter after the start: all of it is seen, and no frame should have to unpack a picture
MOST_IN_PACK = 600_000  # bytes on the line: what the game asks for comes soon, whatever else is on its way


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


def in_order_of_play(files):
    """Pairs of a heading in order.txt and its files. All that can't come later belongs to the first."""
    left = dict.fromkeys(path for path in sorted(files) if path.endswith(MAY_COME_LATER))
    chapters = []
    for line in (WEB / "order.txt").read_text().splitlines():
        if line.startswith("= "):
            chapters.append((line[2:], []))
        elif line and not line.startswith("#"):
            if not fnmatch.filter(files, line):
                print(f"web/order.txt: there is no {line} any more", file=sys.stderr)
            for path in fnmatch.filter(left, line):
                chapters[-1][1].append(path)
                del left[path]
    chapters[0][1].extend(path for path in sorted(files) if not path.endswith(MAY_COME_LATER))
    return [*chapters, ("rest", list(left))]


def unpacked(path, content):
    """A picture's pixels as they are: the browser unpacks them with everything else, beside the game and faster than it
    could. Those with a palette are for web/engine/render/image_file.cpp."""
    if not path.endswith(".png"):
        return content
    picture = Image.open(io.BytesIO(content))
    if picture.mode == "P":
        palette = Image.frombytes("P", (256, 1), bytes(range(256)))
        palette.putpalette(picture.getpalette())
        palette.info = picture.info
        return b"FLAT" + content[4:33] + palette.convert("RGBA").tobytes() + picture.tobytes()
    file = io.BytesIO()
    picture.save(file, "PNG", compress_level=0)
    return file.getvalue()


def outline(path, content):
    """What the game has to know of a file that is still on its way, or nothing: a picture's size, a model's nodes and
    clips, and how far its shapes reach."""
    if path.endswith(".png"):
        return content[:33]
    if not path.endswith(".glb"):
        return None
    length = struct.unpack_from("<I", content, 12)[0]
    model, data = json.loads(content[20:20 + length]), content[28 + length:]
    accessors, views, kept = [], [], b""

    def keep(index):
        nonlocal kept
        accessor = model["accessors"][index]
        view = model["bufferViews"][accessor["bufferView"]]
        if accessor not in accessors:
            accessors.append(accessor)
            views.append(view | {"byteOffset": len(kept)})
            kept += data[view["byteOffset"]:view["byteOffset"] + view["byteLength"]]
        return accessors.index(accessor)

    for node in model["nodes"]:
        if "mesh" in node:
            shapes = [model["accessors"][part["attributes"]["POSITION"]] for part in model["meshes"][node.pop("mesh")]["primitives"]]
            node["extras"] = {"low": [min(shape["min"][axis] for shape in shapes) for axis in range(3)],
                              "high": [max(shape["max"][axis] for shape in shapes) for axis in range(3)]}
    animations = [clip | {"samplers": [{name: keep(index) for name, index in sampler.items() if name != "interpolation"}
                                       for sampler in clip["samplers"]]} for clip in model.get("animations", [])]
    head = json.dumps({"nodes": model["nodes"], "animations": animations, "bufferViews": views,
                       "accessors": [accessor | {"bufferView": i} for i, accessor in enumerate(accessors)]}).encode()
    return struct.pack("<4sIIII", b"glTF", 2, 28 + len(head) + len(kept), len(head), 0x4E4F534A) + head + \
        struct.pack("<II", len(kept), 0x004E4942) + kept


class Page:
    """The folder. The name of each file tells what it holds, so that browsers needn't ask whether theirs still holds."""

    def __init__(self, folder, known):
        self.folder = folder
        self.known = known  # what has been packed before, for the best packing takes its time
        self.known.mkdir(exist_ok=True)
        self.names = {}
        shutil.rmtree(folder, ignore_errors=True)
        folder.mkdir()

    def write(self, name, content):
        stem, ending = name.rsplit(".", 1)
        self.names[name] = f"{stem}-{sum_of(content)}.{ending}"
        (self.folder / self.names[name]).write_bytes(content)

    def write_packed(self, name, content, is_waited_for=False):
        """What a player waits for lies there in the best packing, too, for servers that hand that out."""
        self.write(name, gzip.compress(content, 9, mtime=0))
        if is_waited_for:
            best = self.known / sum_of(content)
            if not best.exists():
                subprocess.run(["brotli", "--quality=11", "--lgwin=24", f"--output={best}"], input=content, check=True)
            shutil.copyfile(best, self.folder / f"{self.names[name]}.br")

    def write_pack(self, name, files, is_waited_for=False, **more):
        """Returns how long it is when it's unpacked."""
        index = json.dumps({"files": [[path, len(content)] for path, content in files.items()], **more}).encode()
        content = b"".join([len(index).to_bytes(4, "little"), index, *files.values()])
        self.write_packed(name, content, is_waited_for)
        return len(content)

    def linked(self, text):
        """With the names that the files have here."""
        return re.sub(r'"([\w.]+)"', lambda name: f'"{self.names.get(name[1], name[1])}"', text).encode()


def server():
    """The game's own, as far as the build knows it; else the page plays with the one it comes from."""
    address = urlsplit(json.loads((ASSETS / "databases/ProductLinks.json").read_text())["server"])
    return f"{address.scheme}://{address.netloc}" if address.netloc else ""


def can_wait(path):
    """Whether the game can be built without it; the logos are seen meanwhile."""
    return path.endswith(MAY_COME_LATER) and not path.startswith("pictures/logo_")


def write_assets(page, files):
    (_, start), *chapters = in_order_of_play(files)
    start = {path: files[path].read_bytes() for path in start}
    scene = list(filter(can_wait, start))
    outlines, packs = {path: outline(path, start[path]) for path in scene}, []
    for chapter, paths in chapters:
        room = 0
        for path in paths:
            content = files[path].read_bytes()
            outlines[path] = outline(path, content)
            if chapter == SOON:
                content = unpacked(path, content)
            size = len(gzip.compress(content, 1))
            if room < size:
                packs.append({"name": f"{chapter} {len(packs) + 1}", "files": {}})
                room = MOST_IN_PACK
            packs[-1]["files"][path] = content
            room -= size
    for pack in packs:
        page.write_pack(f"{pack['name'].replace(' ', '_')}.pack", pack["files"])
    known = {path: shape for path, shape in outlines.items() if shape}
    start = {path: unpacked(path, content) for path, content in start.items()}
    to_come = [{"name": pack["name"], "file": page.names[f"{pack['name'].replace(' ', '_')}.pack"],
                "holds": list(pack["files"])} for pack in packs]
    first_scene = {path: start.pop(path) for path in scene}
    return {"scene": page.write_pack("scene.pack", first_scene, is_waited_for=True),
            "start": page.write_pack("start.pack", start | known, is_waited_for=True, scene={"holds": scene}, packs=to_come)}


def licences():
    texts = {package: Path(f"/usr/share/doc/{package}/copyright") for package in PACKAGES}
    texts["mbedtls"] = Path(os.environ["PAGE_TOOLS"]) / "sources/mbedtls/LICENSE"
    return "\n".join(f"==== {name} ====\n\n{file.read_text('utf-8')}" for name, file in texts.items())


def keep_last_packs(last, page):
    """Whoever is in the middle of his first visit still needs those of the version that it began with."""
    listed = re.match(r"const files = (\[.*?\])", (last / "worker.js").read_text())[1]
    dropped = set(json.loads(listed)) - set(page.names.values())
    for pack in last.glob("*.pack*"):
        # The same version, built again, keeps what it kept before.
        if pack.name.removesuffix(".br") in dropped if dropped else not (page.folder / pack.name).exists():
            shutil.copy(pack, page.folder)


def main(build):
    fonts = build / "fonts"
    cut_fonts(fonts)
    files = {str(p.relative_to(ASSETS)): p for p in ASSETS.rglob("*") if p.is_file() and p.suffix != ".md"}
    files |= {f"fonts/{Path(font).name}": fonts / Path(font).name for font in FONTS}

    page = Page(build / "page.new", build / "compressed")
    sizes = write_assets(page, files)
    program, runtime = [(build / f"cobaltline.{ending}").read_bytes() for ending in ("wasm", "js")]
    page.write_packed("program.pack", program, is_waited_for=True)
    page.write_packed("runtime.pack", runtime, is_waited_for=True)
    for name, picture in (("icon", "application"), ("icon_masked", "application_masked"), ("logo", "logo_game"),
                          ("company", "logo_company")):
        page.write(f"{name}.png", (ASSETS / f"pictures/{picture}.png").read_bytes())
    page.write("manifest.webmanifest", page.linked((WEB / "page/manifest.webmanifest").read_text()))
    index = (WEB / "page/index.html").read_text()
    index = index.replace("SIZES", json.dumps({"program": len(program), **sizes}))
    index = index.replace("VERSION", (build / "GameData/VersionInfo.json").read_text())
    index = index.replace("SERVER", server())
    # Together with the page they need no way to the server of their own.
    scripts = re.compile(r'(<script src="\w+\.js"></script>\n)+')
    names = re.findall(r'src="(\w+\.js)"', scripts.search(index)[0])
    joined = "".join((WEB / "page" / name).read_text() for name in names)
    index = page.linked(scripts.sub(lambda _: f"<script>\n{joined}</script>\n", index))
    allowed = [*re.findall(b"<script>(.*?)</script>", index, re.DOTALL), runtime]
    index = index.replace(b"SCRIPTS", b" ".join(
        b"'sha256-%s'" % base64.b64encode(hashlib.sha256(script).digest()) for script in allowed))
    (page.folder / "index.html").write_bytes(index)
    (page.folder / "server.txt").touch()  # the game's own server answers for it
    shutil.copy(WEB / "headers.json", page.folder)
    (page.folder / "licences.txt").write_text(licences())
    worker = f"const files = {json.dumps(list(page.names.values()))}, version = \"{sum_of(index)}\";\n"
    (page.folder / "worker.js").write_text(worker + (WEB / "page/worker.js").read_text())

    # Nobody meets a half of it.
    old = build / "page.old"
    shutil.rmtree(old, ignore_errors=True)
    if (build / "page").exists():
        keep_last_packs(build / "page", page)
        (build / "page").rename(old)
    page.folder.rename(build / "page")
    shutil.rmtree(old, ignore_errors=True)


main(Path(sys.argv[1]))
