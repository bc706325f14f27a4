"""Writes models as glTF: a tree of named nodes, one primitive per part and pass, clips of rigid moves.

The sources' z points away from the viewer, glTF's towards him; the game turns it back at import.
"""
import json
import math
import struct

import numpy as np

import bake
import coarser
import palette
from mesh import Model, rotation

FLIP = np.diag([1, 1, -1])


class Node:
    """A part of a model: a mesh or an anchor, at a place in its parent.

    One that waits somewhere else for a clip to bring it out has a home: its place and size there.
    """

    def __init__(self, name, model=None, at=(0, 0, 0), turn=(0, 0, 0), size=1, parts=(), home=None):
        self.name, self.model, self.at, self.turn, self.size = name, model, at, turn, size
        self.home = home or (at, size)
        self.parts = list(parts)

    def walk(self, base=None):
        """Every node below, itself first, with its place in the model as a function of points."""
        base = base or (lambda p: p)
        matrix, at = rotation(self.turn) * self.size, np.asarray(self.at, float)
        here = lambda p: base(np.asarray(p, float) @ matrix.T + at)     # noqa: E731
        yield self, here
        for part in self.parts:
            yield from part.walk(here)

    def joined(self, name=None, skip=()):
        """All meshes as one model, in their rest pose."""
        whole = Model(name or self.name)
        for node, here in self.walk():
            if node.model and node.name not in skip:
                whole.add(here(node.model.verts), node.model.faces, node.model.hues)
        return whole

    def triangles(self):
        return sum(n.model.triangles() for n, _ in self.walk() if n.model)


def quaternion(turn):
    m = FLIP @ rotation(turn) @ FLIP
    w = math.sqrt(max(0, 1 + m[0, 0] + m[1, 1] + m[2, 2])) / 2
    if w > 1e-3:
        q = [(m[2, 1] - m[1, 2]) / (4 * w), (m[0, 2] - m[2, 0]) / (4 * w), (m[1, 0] - m[0, 1]) / (4 * w), w]
    else:       # half a turn: the axis from the largest column
        k = int(np.argmax(np.diag(m)))
        axis = (m + np.eye(3))[:, k]
        q = [*(axis / np.linalg.norm(axis)), 0]
    return np.array(q)


def surface(hue):
    """The pass that draws a colour: 'teal*' glows, 'teal+' is added, '=screen' shows a picture."""
    return {'*': 'glow', '+': 'sprite_add'}.get(hue[-1], hue[1:] if hue[0] == '=' else 'palette')


def hidden(around, p, n):
    """True where nobody can ever look at a face: something lies on it all over."""
    middle = p.mean(0)
    return all(around.openness(q * .92 + middle * .08, n, 3) < .004 for q in [middle, *p])


class Light:
    """How a model is shaded: what stands around it, how far that reaches, which lamps warm it.

    front drops the faces that turn away from the viewer by more than that; 0 keeps all. What opens keeps also those
    that lie on each other while it is closed. dim tells how much light a colour keeps: {name: part}, or one part for all.
    """

    def __init__(self, root, reach=1.6, strength=1.0, lamps=(), front=0, shades=(), opens=False, dim=1):
        solid = [Model('other').add(here(n.model.verts), n.model.faces, n.model.hues) for n, here in root.walk()
                 if n.model and not hasattr(n.model, 'tones')]
        self.around = bake.Surroundings(solid + list(shades))
        self.reach, self.strength, self.lamps, self.front, self.opens = reach, strength, lamps, front, opens
        self.dim = dim

    def kept(self, hue):
        return palette.brightness(hue) * (self.dim.get(hue, 1) if isinstance(self.dim, dict) else self.dim)

    def tone(self, p, n):
        return bake.shade(self.around, p, n, self.reach, self.strength, self.lamps)


def primitives(model, here, light):
    """The vertices and triangles of one part, by pass; here places its points in the whole model."""
    verts = np.array(model.verts, float)
    placed = here(verts)
    corners, flat = bake.normals(verts, model.faces)
    spun = here(np.eye(3)) - here(np.zeros((1, 3)))
    spun /= np.linalg.norm(spun, axis=1)[:, None]
    out, tones = {}, {}
    for i, (face, hue) in enumerate(zip(model.faces, model.hues)):
        outward, kind = flat[i] @ spun, surface(hue)
        if light.front and outward[2] > light.front or kind == 'palette' and not light.opens and hidden(
            light.around, placed[face], outward):
            continue
        index, rows, triangles = out.setdefault(kind, ({}, [], []))
        ring = []
        for v, n in zip(face, corners[i]):
            tone = (1, 1, 1)
            if kind == 'palette':
                key = v, tuple(n)
                if key not in tones:
                    tones[key] = light.tone(placed[v], n @ spun)
                tone = np.multiply(tones[key], light.kept(hue)) * model.tint
            elif kind == 'sprite_add':
                tone = (model.tones[v],) * 3
            if kind in ('glow', 'sprite_add'):
                n = (0, 0, -1)
            uv = model.uvs[v] if kind == 'screen' else (palette.column(hue), .5 / palette.HEIGHT)
            row = (*np.round(verts[v], 4), *np.round(n, 3), *uv, *np.round(tone, 3))
            ring.append(index.setdefault(row, len(index)))
            if len(index) > len(rows):
                rows.append(row)
        triangles += [(ring[0], b, a) for a, b in zip(ring[1:], ring[2:]) if len({ring[0], a, b}) == 3]
    return out


def packed(rows, kind):
    """Amounts from -1 to 1 as whole numbers; three bytes get a fourth."""
    rows = np.round(rows * np.iinfo(kind).max).astype(kind)
    return np.pad(rows, ((0, 0), (0, rows.dtype.itemsize % 2)))


class File:
    """A glTF file in the making."""

    def __init__(self, corners):
        self.corners = corners
        self.data, self.known, self.materials = bytearray(), {}, []
        self.head = {'asset': {'version': '2.0'}, 'scene': 0, 'scenes': [{'nodes': [0]}]}
        for part in ('nodes', 'meshes', 'materials', 'animations', 'accessors', 'bufferViews'):
            self.head[part] = []

    def put(self, array, kind, target=None, limits=False):
        """Stores an array, once however often it comes, and returns its accessor. Bytes come in fours."""
        array = np.ascontiguousarray(array)
        key = (array.tobytes(), kind, array.dtype.str, target)
        if key in self.known:
            return self.known[key]
        self.data += b'\0' * (-len(self.data) % 4)
        view = {'buffer': 0, 'byteOffset': len(self.data), 'byteLength': array.nbytes}
        if target:
            view['target'] = target
        if array.dtype.itemsize == 1:
            view['byteStride'] = 4
        self.head['bufferViews'].append(view)
        self.data += array.tobytes()
        code = {'|i1': 5120, '|u1': 5121, '<u2': 5123, '<u4': 5125, '<f4': 5126}[array.dtype.str]
        item = {'bufferView': len(self.head['bufferViews']) - 1, 'componentType': code, 'count': len(array),
                'type': kind}
        if code < 5125 and kind != 'SCALAR':
            item['normalized'] = True
        if limits:
            flat = array.reshape(len(array), -1)
            item['min'], item['max'] = ([float(v) for v in f(flat, axis=0)] for f in (np.min, np.max))
        self.head['accessors'].append(item)
        self.known[key] = len(self.head['accessors']) - 1
        return self.known[key]

    def material(self, kind):
        if kind not in self.materials:
            self.materials.append(kind)
            self.head['materials'].append({'name': kind})
        return self.materials.index(kind)

    def mesh(self, name, parts):
        """The number of a mesh with one primitive per pass; none when nothing of it can be seen."""
        items = []
        for kind in sorted(parts, key=('palette', 'glow', 'screen', 'sprite_add').index):
            _, rows, triangles = parts[kind]
            rows = np.array(rows, '<f4') * np.array([1, 1, -1, 1, 1, -1, 1, 1, 1, 1, 1], '<f4') + np.float32(0)
            shapes = ()
            if kind in ('palette', 'glow'):
                rows, shapes = coarser.shapes(rows.tolist(), triangles)
                rows = np.array(rows, '<f4')
            light = np.sqrt(np.clip(rows[:, 8:] / 4, 0, 1))     # near lamps there is more than one
            fields = {'POSITION': self.put(rows[:, :3], 'VEC3', 34962, True),
                      'NORMAL': self.put(packed(rows[:, 3:6], '|i1'), 'VEC3', 34962),
                      'TEXCOORD_0': self.put(packed(rows[:, 6:8], '<u2'), 'VEC2', 34962)}
            if kind in ('palette', 'sprite_add'):
                fields['COLOR_0'] = self.put(packed(light, '|u1'), 'VEC3', 34962)
            wide = '<u2' if len(rows) < 65536 else '<u4'
            indices = [self.put(np.array(shape, wide).ravel(), 'SCALAR', 34963) for shape in (triangles, *shapes)]
            items.append({'attributes': fields, 'material': self.material(kind), 'indices': indices[0]})
            if shapes:
                items[-1]['extras'] = {'coarser': [{'off': round(self.corners * off, 3), 'indices': number}
                                                   for off, number in zip(coarser.OFFS, indices[1:])]}
        if items:
            self.head['meshes'].append({'name': name, 'primitives': items})
            return len(self.head['meshes']) - 1
        return None

    def node(self, node, places, light):
        """Adds a node and all below it; returns its number."""
        item, number = {'name': node.name}, len(self.head['nodes'])
        self.head['nodes'].append(item)
        at, size = node.home
        if any(at):
            item['translation'] = [round(float(v), 5) for v in (at[0], at[1], -at[2])]
        if any(node.turn):
            item['rotation'] = [round(float(v), 6) for v in quaternion(node.turn)]
        if size != 1:
            item['scale'] = [size] * 3
        if node.model:
            mesh = self.mesh(node.name, primitives(node.model, places[node], light))
            if mesh is not None:
                item['mesh'] = mesh
        if node.parts:
            item['children'] = [self.node(part, places, light) for part in node.parts]
        return number

    def clip(self, name, clip, nodes):
        """Samples a pose function; only what it moves gets a channel."""
        seconds, count, pose = clip
        times = np.linspace(0, 1, count + 1)
        poses = [pose(t) for t in times]
        stamps = self.put((times * seconds).astype('<f4'), 'SCALAR', None, True)
        item = {'name': name, 'channels': [], 'samplers': []}
        self.head['animations'].append(item)

        def channel(number, path, values, kind):
            item['samplers'].append({'input': stamps, 'output': self.put(np.array(values, '<f4'), kind)})
            item['channels'].append({'sampler': len(item['samplers']) - 1, 'target': {'node': number, 'path': path}})

        for number, node in enumerate(nodes):
            moves = [p.get(node.name, {}) for p in poses]
            if any('turn' in m for m in moves):
                spins = [quaternion(np.add(node.turn, m.get('turn', (0, 0, 0)))) for m in moves]
                for a, b in zip(spins, spins[1:]):      # the short way round
                    if a @ b < 0:
                        b *= -1
                channel(number, 'rotation', np.round(spins, 5), 'VEC4')
            if any('move' in m for m in moves):
                shifts = [np.add(node.home[0], m.get('move', (0, 0, 0))) for m in moves]
                channel(number, 'translation', np.round(shifts, 5) * (1, 1, -1), 'VEC3')
            if any('size' in m for m in moves):
                channel(number, 'scale', np.round(
                    [node.home[1] * np.ones(3) * m.get('size', 1) for m in moves], 5), 'VEC3')

    def write(self, path):
        head = {key: value for key, value in self.head.items() if value != []}
        text = json.dumps(head | {'buffers': [{'byteLength': len(self.data)}]}, separators=(',', ':')).encode()
        text += b' ' * (-len(text) % 4)
        data = bytes(self.data) + b'\0' * (-len(self.data) % 4)
        palette.write(
    path,
    struct.pack(
        '<4sII',
        b'glTF',
        2,
        28 +
        len(text) +
        len(data)) +
        struct.pack(
            '<I4s',
            len(text),
            b'JSON') +
            text +
            struct.pack(
                '<I4s',
                len(data),
                b'BIN\0') +
                 data)


def save(path, root, clips=None, corners=1, **light):
    """clips: name -> (seconds, keys, pose function), as in moves.py; light: see Light.

    corners: how much sooner one sees them here, as on large round things in strong colours.
    """
    places = dict(root.walk())
    file = File(corners)
    file.node(root, places, Light(root, **light))
    for name, clip in (clips or {}).items():
        file.clip(name, clip, list(places))
    file.write(path)
