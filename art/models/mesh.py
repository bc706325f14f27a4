"""The mesh builder: models are put together from bevelled shapes in palette colours.

Axes are the game's: x to the right, y up, z away from the viewer. People look at the viewer.
A colour with a star ('teal*') glows.
"""
import math
import os

import bmesh
import bpy
import numpy as np

FONT = '/usr/share/fonts/opentype/league-spartan/LeagueSpartan-Bold.otf'


def rotation(turn):
    """Degrees about x, y, z. +x lifts the front, +y turns it right, +z tips to the left."""
    ax, ay, az = (math.radians(a) for a in turn)
    cx, sx, cy, sy, cz, sz = (f(a) for a in (ax, ay, az) for f in (math.cos, math.sin))
    rx = np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]])
    ry = np.array([[cy, 0, -sy], [0, 1, 0], [sy, 0, cy]])
    rz = np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]])
    return ry @ rz @ rx


def bevelled(half, r, steps):
    """Corners and faces of a box whose edges are round."""
    whole = bmesh.new()
    bmesh.ops.create_cube(whole, size=2)
    for corner in whole.verts:
        corner.co = [a * b for a, b in zip(corner.co, half)]
    bmesh.ops.bevel(whole, geom=whole.edges[:], offset=r, segments=steps, profile=.5, affect='EDGES')
    shape = [tuple(v.co) for v in whole.verts], [[v.index for v in face.verts] for face in whole.faces]
    whole.free()
    return shape


class Model:
    """Collects coloured faces; build() makes one mesh of them."""

    tint = 1    # the light on it, also as red, green and blue

    def __init__(self, name, smooth=True):
        self.name, self.smooth = name, smooth
        self.verts, self.faces, self.hues = [], [], []

    def add(self, verts, faces, hues, at=(0, 0, 0), turn=(0, 0, 0), size=1):
        start = len(self.verts)
        verts = (np.asarray(verts, float) * size) @ rotation(turn).T + np.asarray(at, float)
        self.verts.extend(verts)
        self.faces.extend([start + i for i in face] for face in faces)
        self.hues.extend([hues] * len(faces) if isinstance(hues, str) else hues)
        return self

    def join(self, other, at=(0, 0, 0), turn=(0, 0, 0), size=1):
        return self.add(other.verts, other.faces, other.hues, at, turn, size)

    def box(self, hue, x, y, z, w, h, d, r=.06, turn=(0, 0, 0), top=1, steps=1):
        """Box on (x, y, z), its middle at the bottom; r bevels it in so many steps, top narrows the upper end."""
        half = np.array([w, h, d]) / 2
        r = min(r, *(half * .9))
        corners = [(a, b, c) for a in (-1, 1) for b in (-1, 1) for c in (-1, 1)]
        if r > 0 and steps > 1:
            verts, faces = bevelled(half, r, steps)
        elif r <= 0:
            verts = [half * c for c in corners]
            faces = [[i for i in range(8) if corners[i][a] == s] for a in range(3) for s in (-1, 1)]
        else:
            verts = [half * c - r * np.array([a != k for k in range(3)]) * c
                     for c in map(np.array, corners) for a in range(3)]
            faces = [[3 * i + a for i in range(8) if corners[i][a] == s]
                     for a in range(3) for s in (-1, 1)]
            for i in range(8):
                faces.append([3 * i, 3 * i + 1, 3 * i + 2])
                for k in range(3):
                    j = i + (4, 2, 1)[k]
                    if corners[i][k] < 0:
                        a, b = [q for q in range(3) if q != k]
                        faces.append([3 * i + a, 3 * i + b, 3 * j + a, 3 * j + b])
        verts = np.array(verts)
        if top != 1:
            verts[verts[:, 1] > 0] *= (top, 1, top)
        ordered = []
        for face in faces:      # sort each convex face around its middle, outward
            mid = verts[face].mean(0)
            arm = verts[face] - mid
            out = np.cross(arm[0], arm[1])
            if np.dot(out, out) < 1e-12:
                out = np.cross(arm[0], arm[2])
            out = out * (1 if np.dot(out, mid) > 0 else -1)
            u = arm[0]
            v = np.cross(out, u) / np.linalg.norm(out)
            ordered.append([f for _, f in sorted(zip(np.arctan2(arm @ v, arm @ u), face))])
        return self.add(verts, ordered, hue, (x, y + h / 2, z), turn)

    def lathe(self, profile, x=0, y=0, z=0, seg=16, turn=(0, 0, 0), size=1):
        """Turns a profile of (radius, height) about y, bottom to top; a name changes the colour."""
        hue, points, bands = None, [], []
        for item in profile:
            if isinstance(item, str):
                hue = item
            else:
                points.append(item)
                bands.append(hue)
        verts, rows = [], []
        for radius, height in points:
            if radius <= 0:
                rows.append([len(verts)] * (seg + 1))
                verts.append((0, height, 0))
            else:
                first = len(verts)
                for k in range(seg):
                    a = 2 * math.pi * (k + .5) / seg
                    verts.append((radius * math.cos(a), height, radius * math.sin(a)))
                rows.append([first + k % seg for k in range(seg + 1)])
        faces, hues = [], []
        for j in range(len(rows) - 1):
            low, high = rows[j], rows[j + 1]
            for k in range(seg):
                face = [low[k], high[k], high[k + 1], low[k + 1]]
                face = [f for i, f in enumerate(face) if f not in face[:i]]
                if len(face) > 2:
                    faces.append(face)
                    hues.append(bands[j + 1])
        return self.add(verts, faces, hues, (x, y, z), turn, size)

    def ball(self, hue, x, y, z, r, size=1, seg=12, rings=7, turn=(0, 0, 0)):
        angles = [math.pi * (j / rings - .5) for j in range(rings + 1)]
        profile = [(r * math.cos(a) if 0 < j < rings else 0, r * math.sin(a))
                   for j, a in enumerate(angles)]
        return self.lathe([hue] + profile, x, y, z, seg, turn, size)

    def disc(self, hue, x, y, z, r, h, seg=16, turn=(0, 0, 0), bevel=.04):
        """A short cylinder standing on (x, y, z)."""
        b = min(bevel, h * .45)
        return self.lathe([hue, (0, 0), (r - b, 0), (r, b), (r, h - b), (r - b, h), (0, h)],
                          x, y, z, seg, turn)

    def tube(self, hue, a, b, r=.1, r2=None, seg=8, round=True, cap=None):
        """A rod from a to b with round, open or (in the colour cap) flat ends."""
        a, b = np.array(a, float), np.array(b, float)
        length = np.linalg.norm(b - a)
        dx, dy, dz = (b - a) / length
        tilt, spin = math.degrees(math.acos(dy)), math.degrees(math.atan2(-dx, dz))
        r2 = r2 or r
        if round:
            foot = [(0, -r * .6), (r * .7, -r * .35), (r, 0)]
            head = [(r2, length), (r2 * .7, length + r2 * .35), (0, length + r2 * .6)]
        else:
            foot, head = [(r, 0)], [(r2, length)]
        lid = [cap, (0, length)] if cap else []
        return self.lathe([hue] + foot + head + lid, *a, seg, (tilt, spin, 0))

    def torus(self, hue, x, y, z, ring, r, seg=20, sides=6, turn=(0, 0, 0), size=1):
        angles = [2 * math.pi * k / sides for k in range(sides + 1)]
        return self.lathe([hue] + [(ring - r * math.cos(a), -r * math.sin(a)) for a in angles],
                          x, y, z, seg, turn, size)

    def plate(self, hue, points, x=0, y=0, z=0, d=.2, r=.04, turn=(0, 0, 0), size=1):
        """An outline in x and y (counter-clockwise), d thick, with bevelled edges."""
        p = np.array(points, float)
        edge = np.roll(p, -1, 0) - p
        out = np.stack([edge[:, 1], -edge[:, 0]], 1) / np.linalg.norm(edge, axis=1)[:, None]
        back = np.roll(out, 1, 0)
        inner = p - r * (out + back) / np.maximum(1 + (out * back).sum(1), .35)[:, None]
        n = len(p)
        layers = [(inner, -d / 2), (p, -d / 2 + r), (p, d / 2 - r), (inner, d / 2)]
        verts = [(*q, h) for ring, h in layers for q in ring]
        faces = [list(range(n))[::-1], list(range(3 * n, 4 * n))]
        for j in range(3):
            faces += [[j * n + i, j * n + (i + 1) % n, (j + 1) * n + (i + 1) % n, (j + 1) * n + i]
                      for i in range(n)]
        return self.add(verts, faces, hue, (x, y, z), turn, size)

    def text(self, hue, words, x, y, z, size, d=.03):
        """Raised letters facing the viewer, centred on (x, y)."""
        curve = bpy.data.curves.new('text', 'FONT')
        curve.body, curve.size, curve.extrude, curve.resolution_u = str(words), size, d, 3
        curve.align_x, curve.align_y = 'CENTER', 'CENTER'
        if os.path.exists(FONT):
            curve.font = bpy.data.fonts.load(FONT, check_existing=True)
        ob = bpy.data.objects.new('text', curve)
        mesh = ob.to_mesh()
        verts = [(v.co.x, v.co.y, -v.co.z) for v in mesh.vertices]
        faces = [list(p.vertices)[::-1] for p in mesh.polygons]
        ob.to_mesh_clear()
        return self.add(verts, faces, hue, (x, y, z))

    def cut(self, size=1.1, least=.7):
        """Splits large faces, so that baked shading has corners to sit on."""
        faces, hues = [], []
        for face, hue in zip(self.faces, self.hues):
            p = np.array([self.verts[v] for v in face])
            if len(face) == 4:
                n, m = (max(1, math.ceil(max(np.linalg.norm(p[i] - p[j]), np.linalg.norm(p[k] - p[l])) / size - .01))
                        for i, j, k, l in ((0, 1, 3, 2), (1, 2, 0, 3)))
                short = min(np.linalg.norm(p[1] - p[0]), np.linalg.norm(p[2] - p[1]))
            if len(face) != 4 or short < least or n * m == 1:
                faces.append(face)
                hues.append(hue)
                continue
            start = len(self.verts)
            for j in range(m + 1):
                for i in range(n + 1):
                    s, t = i / n, j / m
                    self.verts.append((p[0] * (1 - s) + p[1] * s) * (1 - t) + (p[3] * (1 - s) + p[2] * s) * t)
            for j in range(m):
                for i in range(n):
                    a = start + j * (n + 1) + i
                    faces.append([a, a + 1, a + n + 2, a + n + 1])
                    hues.append(hue)
        self.faces, self.hues = faces, hues
        return self

    def triangles(self):
        return sum(len(f) - 2 for f in self.faces)


RIM = ((.2, .55), (.45, .22), (.72, .05), (1, 0))      # how soft light falls off: (part of the radius, shine)


def halos(*spots, rim=RIM, seg=12):
    """Soft light around lamps, added to the picture: (colour, x, y, z, radius, power, upright stretch) each."""
    m = Model('Halos')
    m.tones = []
    for hue, x, y, z, r, power, stretch in spots:
        start = len(m.verts)
        m.verts.append(np.array([x, y, z], float))
        m.tones.append(power)
        for part, shine in rim:
            for k in range(seg):
                t = 2 * math.pi * k / seg
                m.verts.append(np.array([x + r * part * math.cos(t), y + r * stretch * part * math.sin(t), z], float))
                m.tones.append(power * shine)
        for k in range(seg):
            a, b = start + 1 + k, start + 1 + (k + 1) % seg
            m.faces.append([start, b, a])
            m.faces += [[a + seg * j, b + seg * j, b + seg * (j + 1), a + seg * (j + 1)] for j in range(len(rim) - 1)]
            m.hues += [hue + '+'] * len(rim)
    return m


def star(r, tips=5, inner=.5):
    return [((r if k % 2 == 0 else r * inner) * math.sin(-math.pi * k / tips),
             (r if k % 2 == 0 else r * inner) * math.cos(-math.pi * k / tips)) for k in range(2 * tips)]


def gear(r, teeth=8):
    return [(r * f * math.cos(a), r * f * math.sin(a)) for k in range(teeth)
            for f, a in ((.76, 2 * math.pi * (k - .3) / teeth), (1, 2 * math.pi * (k - .18) / teeth),
                         (1, 2 * math.pi * (k + .18) / teeth), (.76, 2 * math.pi * (k + .3) / teeth))]
