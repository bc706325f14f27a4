"""The rocket in pieces that stand on each other, and what carries it."""
import math

from gltf import Node
from mesh import Model, star

RADIUS = 1.5


def rocket_foot(m):
    """Engine bell, skirt and four fins, 3.4 tall."""
    m.lathe(['dark', (.5, 1.2), (1.0, .3), 'orange*', (1.02, .24), 'steel', (1.12, .24), (1.08, .4), (.75, 1.1),
             (.6, 1.5)], seg=18)
    m.lathe(['dark', (0, 1.2), (1.1, 1.24), 'steel', (1.32, 1.3), (1.4, 1.5), 'orange', (RADIUS, 1.6), (RADIUS, 2.6),
             'hull', (RADIUS, 2.62), (RADIUS, 3.3), (RADIUS - .1, 3.4)], seg=20)
    fin = [(1.1, 1.7), (1.6, .75), (1.75, .0), (2.45, .0), (2.55, .9), (2.4, 2.1), (2.0, 3.3), (1.5, 4.6), (1.1, 5.0)]
    for a in (45, 135, 225, 315):
        m.plate('red', fin, d=.44, r=.1, turn=(0, a, 0))
        c, s = math.cos(math.radians(a)), math.sin(math.radians(a))
        m.box('hull', 2.1 * c, 0, 2.1 * s, .86, .34, .6, .08, (0, a, 0))


def rocket_section(m, y, style):
    """One storey of the rocket's body, four tall."""
    r, band = RADIUS, ('teal', 'yellow', 'sky', 'orange')[style % 4]
    m.lathe(['steel', (r - .1, y), (r + .06, y + .04), (r + .06, y + .22), 'hull', (r, y + .26), (r, y + 2.96), band,
             (r, y + 2.98), (r, y + 3.6), 'hull', (r, y + 3.62), (r - .1, y + 4)], seg=20)
    if style % 2 == 0:      # lit portholes: a large one or a row of three
        for a, size in ((0, 1),) if style % 4 == 0 else ((-34, .5), (0, .5), (34, .5)):
            t = math.radians(a)
            x, z, seg = math.sin(t), -math.cos(t), 18 if size == 1 else 12
            m.torus('steel', x * (r - .02), y + 1.65, z * (r - .02), .56 * size, .14 * size ** .5, seg, 6, (90, a, 0))
            m.disc('yellow/orange*', x * (r + .03), y + 1.65, z * (r + .03), .52 * size, .2, seg, (90, a, 0))
            m.box('yellow/white*', x * (r + .04) - .14 * size, y + 1.65 + .09 * size, z * (r + .04), .36 * size,
                  .1 * size,
                  .02, 0, (0, a, 40))
    else:                   # a hatch
        m.box('shade', 0, y + .6, -r + .12, 1.1, 1.9, .34, .12)
        m.disc('glass', 0, y + 1.85, -r - .1, .3, .1, 14, (90, 0, 0))
        m.box('orange', .3, y + 1.2, -r - .06, .12, .36, .08, .03)
    for a in (-25, 205):
        t = math.radians(a)
        m.box('shade', r * math.cos(t), y + .5, r * math.sin(t), .16, 2.1, .36, .04, (0, a, 0))


def rocket_tip(m, y):
    """The payload under its round nose."""
    r = RADIUS
    m.lathe(['steel', (r - .1, y), (r + .05, y + .04), (r + .05, y + .2),
             'hull', (r + .3, y + .55), (r + .32, y + 1.5),
             'red', (r + .3, y + 1.56), (r + .14, y + 2.2), (r - .2, y + 2.85), (r - .66, y + 3.35), (.4, y + 3.65),
             'hull', (.24, y + 3.7), (.2, y + 4.0), 'yellow*', (.17, y + 4.02), (0, y + 4.2)], seg=20)
    m.plate('yellow', star(.46), 0, y + 1.02, -r - .3, .14, .04)


def transport():
    """The rail platform that carries the rocket."""
    m = Model('transport')
    m.box('steel', 0, .3, 0, 4.0, .3, 4.2, .07)
    m.box('dark', 0, .14, 0, 3.7, .24, 3.8, .04)
    for k in range(9):
        m.box(('yellow', 'dark')[k % 2], -1.68 + .42 * k, .34, -2.1, .42, .2, .06, 0)
    for x in (-1.4, 0, 1.4):
        for z in (-1.15, 1.15):
            m.disc('shade', x, .2, z - .6, .2, .14, 12, (90, 0, 0))
    for x in (-1.75, 1.75):
        m.disc('dark', x, .6, -1.85, .13, .1, 8)
        m.ball('orange*', x, .76, -1.85, .12, 1, 8, 5)
    return m


def pad():
    """The launch pad with its blast ring and flood lights."""
    m = Model('pad')
    m.lathe(['dark', (5.4, 0), (5.2, .5), 'steel', (5.0, .6), (3.2, .6), 'yellow', (3.1, .62), (2.7, .62), 'dark',
             (2.6, .6), (1.6, .2), (0, .2)], seg=32)
    for a in (20, 160, 200, 340):
        x, z = 4.7 * math.cos(math.radians(a)), 4.7 * math.sin(math.radians(a))
        m.tube('steel', (x, .5, z), (x, 4.4, z), .14, .1, 6)
        m.box('hull', x, 4.3, z, .9, .5, .4, .08)
        m.box('yellow/white*', x, 4.38, z - .2, .74, .34, .04, 0)
    return m


def piece(draw, *args):
    """A part of the rocket with its foot at the origin."""
    def make(name):
        m = Model(name)
        draw(m, *args)
        return Node(name, m), dict(reach=1.2, front=.4)
    return make


MODELS = {
    'rocket_foot': piece(rocket_foot),
    **{f'rocket_section_{k + 1}': piece(rocket_section, 0, k) for k in range(4)},
    'rocket_tip': piece(rocket_tip, 0),
    'transport': lambda name: (Node(name, transport()), dict(reach=1, front=.3)),
    'pad': lambda name: (Node(name, pad()), dict(reach=2, front=.3)),
}
