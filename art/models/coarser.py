"""Coarser shapes of a mesh, for where it is small in the picture.

Points join a neighbour, those first that do the least harm, until the next one would show: a surface or the border of
a colour would move too far, its shading change too much, a colour lose too much of its width.
"""
import heapq
import math

OFFS = .016, .026, .042, .065, .1, .15  # how far what one sees may move in each shape
SHADE = .17     # how much a shade may change meanwhile
SUNK = 3        # what lies on something must stay before it, so that moves back count so many times
THIN = .1       # a plate of this thickness
LOST = 1.5      # narrow colours go last: losing width counts so many times


def quadric(matrix, p):
    """The squared distance from what has a point and these directions across it, as a sum of 10 + 4 + 1 numbers."""
    a = [sum(x * y for x, y in zip(row, p)) for row in matrix]
    return [matrix[i][j] for i in range(4) for j in range(i, 4)] + [-x for x in a] + [sum(x * y for x, y in zip(a, p))]


def distance(q, x, y, z, shade):
    return (x * (q[0] * x + 2 * (q[1] * y + q[2] * z + q[3] * shade + q[10]))
            + y * (q[4] * y + 2 * (q[5] * z + q[6] * shade + q[11]))
            + z * (q[7] * z + 2 * (q[8] * shade + q[12])) + shade * (q[9] * shade + 2 * q[13]) + q[14])


def scaled(v):
    """A direction of length one; none for a point."""
    size = math.sqrt(sum(x * x for x in v))
    return [x / size for x in v] if size > 1e-9 else None


def cross(a, b, c):
    """Across a triangle, twice as long as that is large."""
    ux, uy, uz, vx, vy, vz = b[0] - a[0], b[1] - a[1], b[2] - a[2], c[0] - a[0], c[1] - a[1], c[2] - a[2]
    return uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx


def surface(p, q, r):
    """Everything across a triangle, its shading included."""
    along = scaled([b - a for a, b in zip(p, q)])
    if along:
        way = [b - a for a, b in zip(p, r)]
        part = sum(a * b for a, b in zip(along, way))
        other = scaled([b - part * a for a, b in zip(along, way)])
        if other:
            return [[(i == j) - along[i] * along[j] - other[i] * other[j] for j in range(4)] for i in range(4)]
    return None


class Mesh:
    """Rows as in a glTF file (place, normal, column of the palette, light) and triangles of them.

    Where several rows lie at one place they are one point, which moves as a whole.
    """

    def __init__(self, rows, triangles, off):
        self.rows, self.points, self.at, self.point, self.here = list(rows), {}, [], [], []
        self.shades, self.off = [], off
        for v in range(len(rows)):
            self.enlist(v)
        self.triangles = [list(t) for t in triangles if len({self.point[v] for v in t}) == 3]
        self.around = [set() for _ in self.at]
        self.surfaces, self.areas = [[0] * 15 for _ in rows], [0] * len(rows)
        self.borders, self.lengths = [[0] * 15 for _ in self.at], [0] * len(self.at)
        sides = {}
        for k, t in enumerate(self.triangles):
            for i in range(3):
                self.around[self.point[t[i]]].add(k)
                sides[self.point[t[i]], self.point[t[i - 2]]] = k
        for t in self.triangles:
            self.weigh(t, sides)
        self.front, self.thin = [at[2] for at in self.at], self.find_thin()
        self.stamps, self.heap = [0] * len(self.at), []
        for p in range(len(self.at)):
            self.rate(p)

    def enlist(self, v):
        """Finds a row's point, or makes it."""
        place = self.rows[v][:3]
        if place not in self.points:
            self.points[place] = len(self.at)
            self.at.append(place)
            self.here.append([])
        self.point.append(self.points[place])
        self.here[self.point[v]].append(v)
        self.shades.append(math.sqrt(sum(self.rows[v][8:]) / 3) * self.off / SHADE)

    def hue(self, v):
        return self.rows[v][6]

    def weigh(self, triangle, sides):
        """Tells a triangle's corners what they stand for."""
        corners = [(*self.at[self.point[v]], self.shades[v]) for v in triangle]
        out = cross(*corners)
        area = math.sqrt(sum(x * x for x in out)) / 2
        across = surface(*corners)
        for v in triangle if across else ():
            self.surfaces[v] = [a + area * b for a, b in zip(self.surfaces[v], quadric(across, corners[0]))]
            self.areas[v] += area
        for i in range(3):
            a, b = self.point[triangle[i]], self.point[triangle[i - 2]]
            other = sides.get((b, a))
            if other is not None and self.hue(self.triangles[other][0]) == self.hue(triangle[0]):
                continue
            along = [y - x for x, y in zip(self.at[a], self.at[b])]
            side = scaled(cross((0, 0, 0), along, out))
            length = math.dist(self.at[a], self.at[b])
            for p in (a, b):
                if side:
                    across = [[x * y for y in (*side, 0)] for x in (*side, 0)]
                    self.borders[p] = [x + length * y for x, y in zip(self.borders[p], quadric(across, corners[i]))]
                    self.lengths[p] += length

    def find_thin(self):
        """Tells which points belong to plates, by whole pieces and the ways that they face."""
        thin = [False] * len(self.at)
        left = {p for p in range(len(self.at)) if self.around[p]}
        while left:
            piece, edge = set(), [left.pop()]
            while edge:
                p = edge.pop()
                piece.add(p)
                near = {self.point[v] for k in self.around[p] for v in self.triangles[k]} & left
                left -= near
                edge += near
            known = {}
            for p in piece:
                for v in self.here[p]:
                    way = tuple(round(x, 1) for x in self.rows[v][3:6])
                    if way not in known:
                        heights = [sum(a * b for a, b in zip(way, self.at[q])) for q in piece]
                        known[way] = max(heights) - min(heights) < THIN
                    thin[p] |= known[way]
        return thin

    def like(self, v, p):
        """The row at another point that can stand for this one, if any."""
        best, found = .9, None
        for w in self.here[p]:
            if self.hue(w) == self.hue(v):
                alike = sum(a * b for a, b in zip(self.rows[v][3:6], self.rows[w][3:6]))
                if alike > best:
                    best, found = alike, w
        return found

    def harm(self, p, to):
        """How far things seem to move when a point joins another, squared; None if that shows or a triangle turns over."""
        mine = {v for k in self.around[p] for v in self.triangles[k] if self.point[v] == p}
        x, y, z = self.at[to]
        moved, area = 0, 0
        for v in mine:
            w = self.like(v, to)
            moved += distance(self.surfaces[v], x, y, z, self.shades[v if w is None else w])
            area += self.areas[v]
        moved = moved / area if area else 0
        if self.thin[p]:
            moved *= SUNK * SUNK
        moved += (SUNK * max(0, self.front[p] - z)) ** 2
        if self.lengths[p]:
            moved += distance(self.borders[p], x, y, z, 0) / self.lengths[p]
        if moved > self.off * self.off:
            return None
        lost, longest = {}, 0
        for k in self.around[p]:
            triangle = self.triangles[k]
            ids = [self.point[v] for v in triangle]
            a, b, c = (self.at[i] for i in ids)
            longest = max(longest, math.dist(a, b), math.dist(b, c), math.dist(c, a))
            before, after = cross(a, b, c), (0, 0, 0)
            if to not in ids:
                after = cross(*(self.at[to if i == p else i] for i in ids))
                sizes = math.hypot(*before) * math.hypot(*after)
                if sum(m * n for m, n in zip(before, after)) <= .3 * sizes:
                    return None
            hue = self.hue(triangle[0])
            lost[hue] = lost.get(hue, 0) + (math.hypot(*before) - math.hypot(*after)) / 2
        moved += (LOST * sum(map(abs, lost.values())) / longest) ** 2
        return moved if moved <= self.off * self.off else None

    def rate(self, p):
        """Finds the neighbour that a point joins with the least harm."""
        self.stamps[p] += 1
        near = {self.point[v] for k in self.around[p] for v in self.triangles[k]} - {p}
        found = [(harm, p, to, self.stamps[p]) for to in near if (harm := self.harm(p, to)) is not None]
        if found:
            heapq.heappush(self.heap, min(found))

    def join(self, p, to):
        stands = {}
        for v in {v for k in self.around[p] for v in self.triangles[k] if self.point[v] == p}:
            w = self.like(v, to)
            if w is None:
                w = len(self.rows)
                self.rows.append((*self.at[to], *self.rows[v][3:]))
                self.enlist(w)
                self.surfaces.append([0] * 15)
                self.areas.append(0)
            stands[v] = w
            self.surfaces[w] = [a + b for a, b in zip(self.surfaces[w], self.surfaces[v])]
            self.areas[w] += self.areas[v]
        self.borders[to] = [a + b for a, b in zip(self.borders[to], self.borders[p])]
        self.lengths[to] += self.lengths[p]
        self.front[to] = max(self.front[to], self.front[p])
        touched = {to}
        for k in list(self.around[p]):
            touched |= {self.point[v] for v in self.triangles[k]}
            self.triangles[k] = [stands.get(v, v) for v in self.triangles[k]]
            if len({self.point[v] for v in self.triangles[k]}) == 3:
                self.around[to].add(k)
            else:
                for i in touched:
                    self.around[i].discard(k)
                self.triangles[k] = None
        self.around[p] = set()
        for i in touched - {p}:
            self.rate(i)

    def reduce(self):
        """The triangles that are left when nothing more can join."""
        while self.heap:
            _, p, to, stamp = heapq.heappop(self.heap)
            if stamp == self.stamps[p]:
                self.join(p, to)
        return [tuple(t) for t in self.triangles if t]


def shapes(rows, triangles):
    """The rows, with those added that coarser shapes need, and for each of OFFS its triangles."""
    rows, found = [tuple(map(float, row)) for row in rows], []
    for off in OFFS:
        mesh = Mesh(rows, triangles, off)
        found.append(mesh.reduce())
        rows = mesh.rows
    return rows, found
