"""The deck beside a rocket's tip, from where the crane's driver sees everybody. Every place has the crane that suits it."""
import math

from curves import rope
from gltf import Node
from mesh import Model

BACK = 1.1      # where cranes stand: behind the driver, and beside the rocket


def deck(name):
    m = Model(name)
    m.box('steel', .9, -.2, .2, 4.1, .2, 3.2, .04)
    m.box('dark', .9, -.5, .2, 3.9, .32, 3.0, .04)
    m.box('hull', .9, -.42, -1.42, 4.1, .3, .1, .04)
    for k in range(8):
        m.box(('yellow', 'dark')[k % 2], -.9 + .51 * k, -.36, -1.48, .5, .18, .04, 0)
    for x in (-1.0, -.3, .4, 1.1):
        m.tube('shade', (x, 0, -1.3), (x, .62, -1.3), .04, seg=5, round=False)
    m.tube('hull', (-1.05, .64, -1.3), (1.1, .64, -1.3), .055, seg=6)
    for x in (-.1, 1.8):
        m.box('yellow/white*', x, -.56, -.2, .8, .08, .3, 0)
    return m


def hook(m, x, high, low, hue='yellow'):
    m.tube('dark', (x, low + .2, BACK), (x, high, BACK), .03, seg=5, round=False)
    m.box(hue, x, low, BACK, .3, .24, .2, .05)


def gantry(m):
    """As at home."""
    m.box('orange', -.6, 0, BACK, .34, 3.34, .32, .05)
    m.box('orange', 1.6, 3.3, BACK, 5.4, .34, .36, .06)
    m.tube('orange', (-.6, 2.2, BACK), (.6, 3.4, BACK), .09, seg=6, round=False)
    m.box('hull', 1.0, 3.1, BACK, .6, .3, .6, .06)
    hook(m, 1.0, 3.2, 2.0)


def jib(m):
    """A builder's crane: a lattice, a weight behind, and ropes that hold it all."""
    for x in (-.85, -.35):
        m.box('yellow', x, 0, BACK, .11, 3.5, .11, 0)
    for k in range(5):
        a, b = (-.85, -.35)[::1 if k % 2 else -1]
        m.tube('yellow', (a, .1 + .68 * k, BACK), (b, .78 + .68 * k, BACK), .04, seg=4, round=False)
    for y in (3.5, 3.95):
        m.box('yellow', .55, y, BACK, 4.5, .1, .1, 0)
    for k in range(12):
        m.tube('yellow', (-1.65 + .37 * k, (3.55, 4.0)[k % 2], BACK), (-1.28 + .37 * k, (4.0, 3.55)[k % 2], BACK), .035, seg=4, round=False)
    m.plate('yellow', [(-.9, 4.0), (-.3, 4.0), (-.54, 4.95), (-.66, 4.95)], z=BACK, d=.14, r=.02)
    for x in (-1.6, 2.5):
        m.tube('dark', (-.6, 4.88, BACK), (x, 4.02, BACK), .028, seg=4, round=False)
    m.box('steel', -1.4, 2.95, BACK, .62, .7, .5, .06)
    m.ball('red*', -.6, 5.02, BACK, .11, 1, 7, 5)
    hook(m, 1.7, 3.55, 2.1, 'fin')


def arm(m):
    """The stations' kind: it folds, reaches anywhere, and takes hold of what it likes."""
    joints = (-.75, .55), (-1.15, 2.5), (.75, 4.1), (2.15, 3.15)
    m.lathe(['steel', (.5, 0), (.46, .24), 'fin', (.34, .28), (.3, .6)], joints[0][0], 0, BACK, 12)
    for ((x, y), (u, v)), thick in zip(zip(joints, joints[1:]), (.26, .22, .17)):
        bones = Model('bones').tube('yellow', (x, y, BACK), (u, v, BACK), thick, thick * .85, 8)
        m.join(bones.cut(.7, 0))     # light reaches the middle, not the ends
    for (x, y), r in zip(joints, (.34, .32, .28, .22)):
        m.disc('fin', x, y, BACK - .24, r, .48, 12, (90, 0, 0))
        m.disc('hull', x, y, BACK - .27, r * .4, .06, 8, (90, 0, 0))
    for lean in (-1, 1):
        m.plate('hull', [(0, .06), (lean * .34, -.26), (lean * .1, -.66), (lean * .2, -.26)][::-lean], 2.15, 3.0, BACK, .16, .03)


def headframe(m):
    """From the mines, where everything hangs on one wheel."""
    for foot, top in ((-1.0, .1), (1.3, .3)):
        m.tube('orange', (foot, 0, BACK), (top, 3.8, BACK), .13, .11, 6)
    for low, a, b in ((1.2, -.65, .98), (2.4, -.28, .66)):
        m.box('orange', (a + b) / 2, low, BACK, b - a, .15, .15, .02)
    m.torus('fin', .2, 3.95, BACK - .1, .72, .1, 20, 6, (90, 0, 0))
    for turn in range(0, 180, 45):
        c, s = .7 * math.cos(math.radians(turn)), .7 * math.sin(math.radians(turn))
        m.tube('hull', (.2 - c, 3.95 - s, BACK - .1), (.2 + c, 3.95 + s, BACK - .1), .045, seg=4, round=False)
    m.disc('yellow', .2, 3.95, BACK - .25, .18, .3, 10, (90, 0, 0))
    m.tube('orange', (.8, 1.9, BACK), (2.5, 3.5, BACK), .1, seg=6)
    m.disc('hull', 2.5, 3.5, BACK - .1, .2, .2, 10, (90, 0, 0))
    m.tube('dark', (.5, 4.6, BACK), (2.5, 3.7, BACK), .03, seg=4, round=False)
    hook(m, 2.6, 3.5, 2.3)


def cane(m):
    """Bent like a candy cane, and it may well be one."""
    bend = [(-.7 + 1.25 * (1 - math.cos(math.radians(a))), 3.3 + 1.3 * math.sin(math.radians(a)), BACK) for a in range(0, 181, 15)]
    spots = [(-.7, .47 * k, BACK) for k in range(7)] + bend + [(1.8, 3.0, BACK)]
    for k, (a, b) in enumerate(zip(spots, spots[1:])):
        m.tube(('cloth', 'cloth2')[k % 2], a, b, .2, seg=9, round=k in (0, len(spots) - 2))
    m.lathe(['steel', (.5, 0), (.44, .2), (.2, .26)], -.7, 0, BACK, 12)
    hook(m, 1.8, 2.9, 2.0)


def balloon(m):
    """Where the air carries, nobody builds a mast."""
    x, y = 1.1, 4.3
    count, profile = 10, [(.2, -1.5), (.74, -1.0), (1.16, -.36), (1.25, .12), (1.05, .74), (.6, 1.13), (0, 1.28)]
    for k in range(count):
        a, b = (math.radians(360 * j / count) for j in (k, k + 1))
        rows = [[(x + r * math.sin(t), y + h, BACK - r * math.cos(t)) for t in (a, b)] for r, h in profile]
        verts = [corner for row in rows for corner in row]
        m.add(verts, [[2 * j, 2 * j + 2, 2 * j + 3, 2 * j + 1] for j in range(len(profile) - 1)], ('cloth', 'cloth2')[k % 2])
    m.lathe(['orange', (.2, 0), (.2, .14)], x, y - 1.6, BACK, 10)
    hook(m, x, y - 1.6, 1.85)
    m.tube('hull', (-.75, 0, BACK), (-.75, 1.5, BACK), .09, seg=6)
    rope(m, 'dark', [(-.75, 1.4, BACK), (-.2, 1.6, BACK), (x - .1, y - 1.56, BACK)], .03, seg=4)


STYLES = (gantry, jib, arm, headframe, cane, balloon)


def crane(name, draw):
    m = deck(name)
    draw(m)
    return Node(name, m), dict(reach=2.6, front=.3)


MODELS = {f'crane_{draw.__name__}': lambda name, draw=draw: crane(name, draw) for draw in STYLES}
