"""Shading that never changes, worked out once: smooth normals, ambient occlusion, the warmth of lamps."""
import math

import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

RAYS = 48
SHADE = np.array([.30, .27, .46])       # what is left of the light in the deepest corner


def normals(verts, faces):
    """Per face a list of corner normals: large faces stay flat, the bevels between them shade round."""
    flat = np.zeros((len(faces), 3))
    around = [[] for _ in verts]
    for i, face in enumerate(faces):
        p = verts[face]
        flat[i] = np.cross(p, np.roll(p, -1, 0)).sum(0) / 2
        for v in face:
            around[v].append(i)
    area = np.linalg.norm(flat, axis=1) + 1e-12
    unit = flat / area[:, None]
    known = [[] for _ in verts]
    corners = []
    for i, face in enumerate(faces):
        row = []
        for v in face:
            near = np.array(around[v])
            near = near[unit[near] @ unit[i] > .55]
            n = (unit[near] * area[near, None]).sum(0)
            n /= np.linalg.norm(n) + 1e-12
            for other in known[v]:      # nearly the same: share the vertex
                if other @ n > .94:
                    n = other
                    break
            else:
                known[v].append(n)
            row.append(n)
        corners.append(row)
    return corners, unit


def hemisphere(count):
    """Even directions around +z, more of them near it, as a matt surface gathers light."""
    out = []
    for k in range(count):
        u, a = (k + .5) / count, math.pi * (3 - math.sqrt(5)) * k
        r = math.sqrt(u)
        out.append((r * math.cos(a), r * math.sin(a), math.sqrt(1 - u)))
    return np.array(out)


DOME = hemisphere(RAYS)


def basis(n):
    side = np.cross(n, (0, 1, 0) if abs(n[1]) < .9 else (1, 0, 0))
    side /= np.linalg.norm(side)
    return np.array([side, np.cross(n, side), n])


class Surroundings:
    """Everything that may shade a model, in one tree."""

    def __init__(self, models):
        verts, faces = [], []
        for m in models:
            start = len(verts)
            verts.extend(map(tuple, m.verts))
            faces.extend([start + v for v in f] for f in m.faces)
        self.tree = BVHTree.FromPolygons(verts, faces)

    def openness(self, p, n, reach):
        """How much of the sky over a surface is free, 0 to 1; near things shade more."""
        start = Vector(p + n * .012)
        free = 0.0
        for d in DOME @ basis(n):
            hit = self.tree.ray_cast(start, Vector(d), reach)[3]
            free += 1 if hit is None else .85 * (hit / reach) ** 1.5
        return free / RAYS

    def seen(self, p, n, lamp):
        way = lamp - p
        far = np.linalg.norm(way)
        return self.tree.ray_cast(Vector(p + n * .02), Vector(way / far), far - .05)[0] is None


def shade(around, p, n, reach, strength, lamps):
    """Linear colour to multiply the palette with; lamps may lift it above one."""
    free = around.openness(p, n, reach) ** .9
    tone = 1 - strength * (1 - free) * (1 - SHADE)
    for at, hue, power in lamps:
        at = np.asarray(at, float)
        way = at - p
        far = np.linalg.norm(way) + 1e-6
        facing = max(0, n @ way / far) * .8 + .2
        if facing > .2 and around.seen(p, n, at):
            tone = tone + np.asarray(hue) * power * facing / (1 + far * far / 2)
    return np.minimum(tone, 3)
