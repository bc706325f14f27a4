"""Writes models as glTF: a tree of named nodes, one primitive per part and pass, clips of rigid moves.

The sources' z points away from the viewer, glTF's towards him; the game turns it back at import.
"""
import json
import math
import struct

import numpy as np

import bake
import palette
from mesh import Model, rotation

FLIP = np.diag([1, 1, -1])


class Node:
    """A part of a model: a mesh or an anchor, at a place in its parent."""

    def __init__(self, name, model=None, at=(0, 0, 0), turn=(0, 0, 0), size=1, parts=()):
        self.name, self.model, self.at, self.turn, self.size = name, model, at, turn, size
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


class File:
    def __init__(self):
        self.data, self.views, self.accessors, self.known = bytearray(), [], [], {}

    def put(self, array, kind, target=None, limits=False):
        array = np.ascontiguousarray(array)
        key = (array.tobytes(), kind, array.dtype.str, target)
        if key in self.known:
            return self.known[key]
        while len(self.data) % 4:
            self.data.append(0)
        view = {'buffer': 0, 'byteOffset': len(self.data), 'byteLength': array.nbytes}
        if target:
            view['target'] = target
        self.views.append(view)
        self.data += array.tobytes()
        code = {'<f4': 5126, '<u2': 5123, '<u4': 5125}[array.dtype.str]
        item = {'bufferView': len(self.views) - 1, 'componentType': code, 'count': len(array), 'type': kind}
        if limits:
            flat = array.reshape(len(array), -1)
            item['min'], item['max'] = ([float(v) for v in f(flat, axis=0)] for f in (np.min, np.max))
        self.accessors.append(item)
        self.known[key] = len(self.accessors) - 1
        return self.known[key]


def surface(hue):
    """The pass that draws a colour: 'teal*' glows, 'teal+' is added, '=screen' shows a picture."""
    return {'*': 'glow', '+': 'sprite_add'}.get(hue[-1], hue[1:] if hue[0] == '=' else 'palette')


def hidden(around, p, n):
    """True where nobody can ever look at a face: something lies on it all over."""
    middle = p.mean(0)
    return all(around.openness(q * .92 + middle * .08, n, 3) < .004 for q in [middle, *p])


def primitives(model, here, around, reach, strength, lamps, front, extra):
    """Vertices of one part by pass."""
    verts = np.array(model.verts, float)
    placed = here(verts)
    corners, flat = bake.normals(verts, model.faces)
    spun = here(np.eye(3)) - here(np.zeros((1, 3)))
    spun /= np.linalg.norm(spun, axis=1)[:, None]
    out, shades = {}, {}
    for i, (face, hue) in enumerate(zip(model.faces, model.hues)):
        out_there = flat[i] @ spun
        if front and out_there[2] > front:
            continue
        kind = surface(hue)
        if kind == 'palette' and hidden(around, placed[face], out_there):
            continue
        index, rows, faces = out.setdefault(kind, ({}, [], []))
        ring = []
        for k, (v, n) in enumerate(zip(face, corners[i])):
            if kind == 'palette':
                key = v, tuple(n)
                if key not in shades:
                    shades[key] = bake.shade(around, placed[v], n @ spun, reach, strength, lamps)
                tone = shades[key]
            else:
                tone = (model.tones[v],) * 3 if kind == 'sprite_add' else (1, 1, 1)
            uv = extra[v] if hue[0] == '=' else (palette.column(hue), .5 / palette.HEIGHT)
            if kind in ('glow', 'sprite_add'):
                n = (0, 0, -1)
            row = (*np.round(verts[v], 4), *np.round(n, 3), *uv, *np.round(tone, 3))
            ring.append(index.setdefault(row, len(index)))
            if len(index) > len(rows):
                rows.append(row)
        for a, b in zip(ring[1:], ring[2:]):
            if len({ring[0], a, b}) == 3:
                faces.append((ring[0], b, a))
    return out


def save(path, root, clips=None, reach=1.6, strength=1.0, lamps=(), front=0, shades=()):
    """front: drop faces that turn away from the viewer by more than this; shades: models that
    stand near and shade this one. clips: name -> (seconds, keys, pose), see Clip in moves.py."""
    file, nodes, meshes, names = File(), [], [], []
    whole = [(n, here) for n, here in root.walk()]
    others = [Model('other').add(here(n.model.verts), n.model.faces, n.model.hues) for n, here in whole
              if n.model and not hasattr(n.model, 'tones')]
    around = bake.Surroundings(others + list(shades))
    materials = []

    def material(kind):
        if kind not in materials:
            materials.append(kind)
        return materials.index(kind)

    def add(node):
        item = {'name': node.name}
        index = len(nodes)
        nodes.append(item)
        names.append(item['name'])
        if any(node.at):
            item['translation'] = [round(float(v), 5) for v in (node.at[0], node.at[1], -node.at[2])]
        if any(node.turn):
            item['rotation'] = [round(float(v), 6) for v in quaternion(node.turn)]
        if node.size != 1:
            item['scale'] = [node.size] * 3
        if node.model:
            here = next(h for n, h in whole if n is node)
            parts = primitives(node.model, here, around, reach, strength, lamps, front,
                               getattr(node.model, 'uvs', None))
            mesh = {'name': item['name'], 'primitives': []}
            for kind in sorted(parts, key=('palette', 'glow', 'screen', 'glass', 'sprite_add').index):
                _, rows, faces = parts[kind]
                if not faces:
                    continue
                rows = np.array(rows, '<f4') * np.array([1, 1, -1, 1, 1, -1, 1, 1, 1, 1, 1], '<f4') + np.float32(0)
                fields = {'POSITION': file.put(rows[:, :3], 'VEC3', 34962, True),
                          'NORMAL': file.put(rows[:, 3:6], 'VEC3', 34962),
                          'TEXCOORD_0': file.put(rows[:, 6:8], 'VEC2', 34962)}
                if kind in ('palette', 'sprite_add'):
                    fields['COLOR_0'] = file.put(rows[:, 8:], 'VEC3', 34962)
                wide = '<u2' if len(rows) < 65536 else '<u4'
                mesh['primitives'].append({'attributes': fields, 'material': material(kind),
                                           'indices': file.put(np.array(faces, wide).ravel(), 'SCALAR', 34963)})
            if mesh['primitives']:
                meshes.append(mesh)
                item['mesh'] = len(meshes) - 1
        if node.parts:
            item['children'] = [add(part) for part in node.parts]
        return index

    add(root)
    animations = [animation(file, name, clip, whole, names) for name, clip in (clips or {}).items()]
    head = {'asset': {'version': '2.0'}, 'scene': 0, 'scenes': [{'nodes': [0]}], 'nodes': nodes, 'meshes': meshes,
            'materials': [{'name': kind} for kind in materials], 'animations': animations,
            'accessors': file.accessors, 'bufferViews': file.views, 'buffers': [{'byteLength': len(file.data)}]}
    text = json.dumps({k: v for k, v in head.items() if v != []}, separators=(',', ':')).encode()
    text += b' ' * (-len(text) % 4)
    data = bytes(file.data) + b'\0' * (-len(file.data) % 4)
    palette.write(path, struct.pack('<4sII', b'glTF', 2, 20 + len(text) + 8 + len(data))
                  + struct.pack('<I4s', len(text), b'JSON') + text + struct.pack('<I4s', len(data), b'BIN\0') + data)


def animation(file, name, clip, whole, names):
    """Samples a pose function: only what a clip moves gets a channel."""
    seconds, count, pose = clip
    times = np.linspace(0, 1, count + 1)
    poses = [pose(t) for t in times]
    stamps = file.put((times * seconds).astype('<f4'), 'SCALAR', None, True)
    item = {'name': name, 'channels': [], 'samplers': []}

    def channel(node, path, values, kind):
        item['samplers'].append({'input': stamps, 'output': file.put(np.array(values, '<f4'), kind)})
        item['channels'].append({'sampler': len(item['samplers']) - 1,
                                 'target': {'node': names.index(node.name), 'path': path}})

    for node, _ in whole:
        moves = [p.get(node.name, {}) for p in poses]
        turns = [np.add(node.turn, m.get('turn', (0, 0, 0))) for m in moves]
        shifts = [np.add(node.at, m.get('move', (0, 0, 0))) for m in moves]
        sizes = [node.size * np.ones(3) * m.get('size', 1) for m in moves]
        if any('turn' in m for m in moves):
            spins = [quaternion(turn) for turn in turns]
            for a, b in zip(spins, spins[1:]):      # the short way round
                if a @ b < 0:
                    b *= -1
            channel(node, 'rotation', np.round(spins, 5), 'VEC4')
        if any('move' in m for m in moves):
            channel(node, 'translation', np.round(shifts, 5) * (1, 1, -1), 'VEC3')
        if any('size' in m for m in moves):
            channel(node, 'scale', np.round(sizes, 5), 'VEC3')
    return item

