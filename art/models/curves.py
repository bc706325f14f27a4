"""Soft things: hair, scarves, horns, cables."""
import numpy as np


def between(spots, steps):
    """Points on a smooth line through the spots."""
    p = np.vstack([2 * spots[0] - spots[1], spots, 2 * spots[-1] - spots[-2]])
    line = []
    for a, b, c, d in zip(p, p[1:], p[2:], p[3:]):
        for t in np.arange(steps) / steps:
            line.append(.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3))
    return np.array([*line, spots[-1]])


def rope(m, hue, spots, thick, seg=8, steps=3, flat=1.0, up=(0, 1, 0)):
    """A bent rod with round ends. Thick is one radius or one per spot; flat squeezes it along `up`."""
    spots = np.array(spots, float)
    reach = np.full(len(spots), thick) if np.isscalar(thick) else np.array(thick, float)
    line = between(spots, steps)
    radii = np.interp(np.linspace(0, len(spots) - 1, len(line)), range(len(spots)), reach)
    along = np.gradient(line, axis=0)
    along /= np.linalg.norm(along, axis=1)[:, None]
    for end, way in ((0, -1), (-1, 1)):     # round caps
        middle, r, ahead = line[end], radii[end], along[end] * way
        cap = [(middle + ahead * r * .35, r * .82), (middle + ahead * r * .58, r * .45), (middle + ahead * r * .66, r * .02)]
        cap = cap if way > 0 else cap[::-1]
        where = len(line) if way > 0 else 0
        line = np.insert(line, where, [c[0] for c in cap], 0)
        radii = np.insert(radii, where, [c[1] for c in cap])
        along = np.insert(along, where, [along[end]] * 3, 0)
    side = np.cross(up, along[0]) if abs(np.dot(up, along[0])) < .95 else np.cross((1, 0, 0), along[0])
    verts = []
    for at, r, ahead in zip(line, radii, along):
        side = side - ahead * np.dot(side, ahead)
        side /= np.linalg.norm(side)
        other = np.cross(side, ahead)
        for k in range(seg):
            a = 2 * np.pi * k / seg
            verts.append(at + r * (np.cos(a) * side + flat * np.sin(a) * other))
    faces = [[j * seg + k, (j + 1) * seg + k, (j + 1) * seg + (k + 1) % seg, j * seg + (k + 1) % seg]
             for j in range(len(line) - 1) for k in range(seg)]
    last = (len(line) - 1) * seg
    faces += [list(range(seg)), [last + k for k in reversed(range(seg))]]
    return m.add(verts, faces, hue)
