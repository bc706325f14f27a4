"""The rocket in pieces that stand on each other, from bare ribs to paint, and what carries it."""
import math

import moves
from gltf import Node
from mesh import Model, star

RADIUS = 1.5
SEG = 16
SHELLS = {'Left': -1, 'Right': 1}   # of the nose, by the side to which they open
LEAN = 24


def around(turn, r):
    t = math.radians(turn)
    return r * math.sin(t), -r * math.cos(t)


def bell(m):
    m.lathe(['dark', (.5, 1.2), (1.0, .3), 'orange*', (1.02, .24), 'rib', (1.12, .24), (1.08, .4), (.75, 1.1), (.6, 1.5)],
            seg=SEG)


def skirt():
    """Engine bell and skirt, 3.4 tall, before the fins."""
    m = Model('rocket_foot_half')
    bell(m)
    return m.lathe(['dark', (0, 1.2), (1.1, 1.24), 'rib', (1.32, 1.3), (1.4, 1.5), 'band', (RADIUS, 1.6), (RADIUS, 2.6),
                    'body', (RADIUS, 2.62), (RADIUS, 3.3), (RADIUS - .1, 3.4)], seg=SEG + 2)


def mounts(m):
    for a in (45, 135, 225, 315):
        m.plate('steel', [(1.5, 1.6), (2.3, .1), (2.46, .1), (1.62, 2.4), (1.5, 2.4)], d=.12, r=.02, turn=(0, a, 0))
    return m


def foot():
    """Skirt and four fins; the fins reach above it."""
    m = skirt()
    fin = [(1.1, 1.7), (1.6, .75), (1.75, .0), (2.45, .0), (2.55, .9), (2.4, 2.1), (2.0, 3.3), (1.5, 4.6), (1.1, 5.0)]
    for a in (45, 135, 225, 315):
        m.plate('fin', fin, d=.44, r=.1, turn=(0, a, 0))
        c, s = math.cos(math.radians(a)), math.sin(math.radians(a))
        m.box('body', 2.1 * c, 0, 2.1 * s, .86, .34, .6, .08, (0, a, 0))
    return m


def foot_frame():
    """The engine on its mount, before the skirt and the fins."""
    m = Model('rocket_foot_frame')
    bell(m)
    m.lathe(['dark', (.6, 1.3), (RADIUS - .1, 1.5), 'rib', (RADIUS, 1.54), (RADIUS, 1.74), (RADIUS - .1, 1.78), (.6, 1.8)], seg=SEG)
    ribs(m, 1.7, 1.7, 2)
    return mounts(m)


def porthole(m, turn, y, size, r=RADIUS):
    x, z = around(turn, r - .04)
    m.lathe(['rib', (.72 * size, 0), (.7 * size, .14), (.52 * size, .16), 'yellow/orange*', (.5 * size, .1), (0, .1)], x, y, z,
            28 if size == 1 else 20, (-90, turn, 0))
    x, z = around(turn, r + .07)
    m.box('yellow/white*', x - .14 * size, y + .09 * size, z, .36 * size, .1 * size, .02, 0, (0, turn, 40))


def section(style):
    """One storey of the body, four tall: a large porthole, a hatch, three small portholes, a hatch."""
    m, r, band = Model('rocket_section'), RADIUS, f'band{style + 1}'
    m.lathe(['rib', (r - .1, 0), (r + .06, .04), (r + .06, .22), 'body', (r, .26), (r, 2.96), band, (r, 2.98), (r, 3.6),
             'body', (r, 3.62), (r - .1, 4)], seg=SEG + 2)
    if style == 0:
        porthole(m, 0, 1.65, 1)
    elif style == 2:
        for turn in (-34, 0, 34):
            porthole(m, turn, 1.65, .52)
    else:
        # Its bevel ends before the hull begins: cut by the round, the edges would look bent.
        m.box('shade', 0, .6, -r + .04, 1.1, 1.9, .34, .08)
        m.lathe(['glass', (.3, 0), (.3, .06), (0, .08)], 0, 1.85, -r - .13, 24, (-90, 0, 0))
        m.box('orange', .3, 1.2, -r - .14, .12, .36, .08, .03)
    for turn in (-65, 65):
        x, z = around(turn, r)
        m.box('shade', x, .5, z, .36, 2.1, .16, 0, (0, turn, 0))
    return m


def ribs(m, y, height, rings):
    """Bare hoops and stringers."""
    for k in range(rings + 1):
        h = y + .1 + (height - .2) * k / rings
        m.lathe(['rib', (RADIUS - .16, h - .07), (RADIUS - .02, h - .07), (RADIUS - .02, h + .07), (RADIUS - .16, h + .07)], seg=14)
    for turn in (-80, -48, -16, 16, 48, 80):
        x, z = around(turn, RADIUS - .08)
        m.box('band', x, y, z, .14, height, .08, 0, (0, turn, 0))
    return m


def frame():
    """A storey of ribs around a core of tanks."""
    m = ribs(Model('rocket_frame'), 0, 4, 3)
    return m.lathe(['steel', (0, .2), (.7, .3), (.9, .6), (.9, 1.7), 'sky', (.9, 1.9), (.9, 2.2), 'steel', (.9, 2.4), (.9, 3.3),
                    (.7, 3.7), (0, 3.8)], seg=12)


class Drawing(Model):
    """What is still to come, drawn in light and seen from the front."""

    def __init__(self, name):
        super().__init__(name)
        self.tones = []

    def area(self, *corners, hue='sky'):     # x, y, power
        self.add([(x, y, 0) for x, y, _ in corners], [list(range(len(corners)))[::-1]], hue + '+')
        self.tones += [power for *_, power in corners]

    def strip(self, left, right, low, high, dim, bright):
        self.area((left, low, dim), (right, low, bright), (right, high, bright), (left, high, dim))

    def edge(self, side, profile, hue='sky'):
        """One side of a round thing, from bottom to top as (radius, height): a line that shines inwards."""
        for (r, y), (q, z) in zip(profile, profile[1:]):
            for inner, bright, dim in ((.6, .34, 0), (.953, .55, .55)):
                self.area(*((side * r, y, bright), (side * q, z, bright), (side * inner * q, z, dim), (side * inner * r, y, dim))[::side], hue=hue)

    def line(self, points, thick=.07, power=.55, hue='sky'):
        for (x, y), (u, v) in zip(points, points[1:]):
            far = math.hypot(u - x, v - y)
            a, b = thick / 2 * (y - v) / far, thick / 2 * (u - x) / far
            self.area((x - a, y - b, power), (u - a, v - b, power), (u + a, v + b, power), (x + a, y + b, power), hue=hue)


def plan():
    """A storey: a hull that shines at its sides, its rings and its porthole."""
    m = Drawing('rocket_plan')
    r = RADIUS
    for side in (-1, 1):
        m.strip(*sorted((side * r, side * .6 * r)), 0, 4, *((.34, 0) if side < 0 else (0, .34)))
        m.strip(*sorted((side * r, side * (r - .07))), 0, 4, .55, .55)
    for y, high in ((0, .2), (2.96, .06), (3.54, .06)):
        m.strip(-r, r, y, y + high, .5, .5)
    ring = [(math.cos(2 * math.pi * k / 20), math.sin(2 * math.pi * k / 20)) for k in range(21)]
    for (a, b), (c, d) in zip(ring, ring[1:]):
        m.area(*((q * x, 1.65 + q * y, .5) for q, x, y in ((.6, a, b), (.72, a, b), (.72, c, d), (.6, c, d))))
    return m


def foot_plan():
    m = Drawing('rocket_foot_plan')
    for side in (-1, 1):
        m.edge(side, [(1.08, .3), (.62, 1.3)])
        m.edge(side, [(1.4, 1.4), (RADIUS, 1.6), (RADIUS, 3.4)])
        fin = [(side * x, y) for x, y in ((RADIUS, 4.3), (1.5, .8), (1.6, 0), (2.24, 0), (2.28, .9), (2.2, 2.0), (1.9, 3.2))]
        m.area(*((x, y, .3) for x, y in fin[::side]), hue='fin')
        m.line([*fin, fin[0]], hue='fin')
    m.strip(-1.08, 1.08, .24, .34, .5, .5)
    m.strip(-1.4, 1.4, 1.36, 1.44, .5, .5)
    m.strip(-RADIUS, RADIUS, 2.6, 2.66, .5, .5)
    return m


def tip_plan():
    m, r = Drawing('rocket_tip_plan'), RADIUS
    for side in (-1, 1):
        m.edge(side, [(r, 0), (r + .05, .2), (r + .3, .55), (r + .32, 1.5)])
        m.edge(side, [(r + .32, 1.5), (r + .2, 2.05), (r + .01, 2.5), (r - .26, 2.9), (r - .6, 3.24), (r - .99, 3.5), (.24, 3.7)], 'nose')
        m.edge(side, [(.24, 3.7), (.2, 4.1)])
    m.strip(-r, r, 0, .2, .5, .5)
    m.strip(-r - .3, r + .3, 1.5, 1.56, .5, .5)
    m.strip(-.2, .2, 4.07, 4.14, .5, .5)
    badge = star(.46)
    m.line([(x, 1.02 + y) for x, y in (*badge, badge[0])], hue='yellow')
    return m


def half():
    """The ribs with plates on their lower half and a few above."""
    m = frame()
    m.name = 'rocket_half'
    m.lathe(['rib', (RADIUS - .1, 0), (RADIUS + .04, .04), (RADIUS + .04, .22), 'body', (RADIUS, .26), (RADIUS, 1.9),
             (RADIUS - .1, 1.92)], seg=SEG + 2)
    for turn, y, h in ((-45, 1.95, .9), (-20, 1.95, 1.5), (28, 1.95, .8)):
        x, z = around(turn, RADIUS - .06)
        m.box('shade', x, y, z, .62, h, .1, .03, (0, turn, 0))
    return m


def scaffold():
    """Stands around a storey that isn't finished: posts, a gangway on each side, a lamp."""
    m = Model('scaffold')
    for x in (-1.95, 1.95):
        for z in (-1.2, 1.3):
            m.box('yellow', x, 0, z, .13, 4, .13, 0)
        m.box('shade', x, .0, 0, .5, .1, 2.7, .02)
        m.tube('yellow', (x, .1, -1.2), (x, 3.9, 1.3), .045, seg=4, round=False)
    m.box('yellow', 0, 3.86, 1.3, 3.9, .12, .12, 0)
    m.box('yellow', 0, .0, 1.3, 3.9, .12, .12, 0)
    m.box('yellow*', -1.95, 3.5, -1.3, .16, .2, .08, 0)
    return m


def collar(m):
    m.lathe(['rib', (RADIUS - .1, 0), (RADIUS + .05, .04), (RADIUS + .05, .2), 'body', (RADIUS + .3, .55)], seg=SEG + 2)


def tip():
    """The payload under its round nose."""
    m, r = Model('rocket_tip'), RADIUS
    collar(m)
    m.lathe(['body', (r + .3, .55), (r + .32, 1.5),
             'nose', (r + .3, 1.56), (r + .2, 2.05), (r + .01, 2.5), (r - .26, 2.9), (r - .6, 3.24), (r - .99, 3.5), (.3, 3.67),
             'body', (.24, 3.7), (.2, 4.0), 'yellow*', (.17, 4.02), (0, 4.2)], seg=SEG + 4)
    return m.plate('yellow', star(.46), 0, 1.02, -r - .3, .14, .04)


def shell(name, side):
    """Half of the nose on its hinge, swung open to one side: red outside, light inside."""
    m = Model(name)
    reach, steps = 54, 6
    profile = [(0, 0), (.02, .5), (-.16, 1.15), (-.5, 1.8), (-.95, 2.3)]    # from the hinge
    verts, faces, hues = [], [], []
    for thick in (0, -.12):
        for x, y in profile:
            for k in range(steps + 1):
                t = math.radians(-reach + 2 * reach * k / steps)
                r = RADIUS + .3 + x + thick
                verts.append((side * (r * math.cos(t) - RADIUS - .3), y, side * r * math.sin(t)))
    row, layer = steps + 1, (steps + 1) * len(profile)
    for j in range(len(profile) - 1):
        for k in range(steps):
            a = j * row + k
            quad = [a, a + row, a + row + 1, a + 1]
            faces += [quad, [layer + v for v in quad[::-1]]]
            hues += ['nose', 'body']
        for a, b in ((j * row, (j + 1) * row), ((j + 1) * row + steps, j * row + steps)):
            faces.append([a, layer + a, layer + b, b])
            hues.append('nose')
    for k in range(steps):
        a = (len(profile) - 1) * row + k
        faces.append([a, layer + a, layer + a + 1, a + 1])
        hues.append('nose')
    m.add(verts, faces, hues)
    return Node(name, m, (side * (RADIUS + .42), .6, 0), (0, 0, -side * LEAN))


def close(t):
    """The shells swing upright and end a little inside the nose that takes their place."""
    shut = moves.ease(t, (0, 0), (1, 1))
    return {name: dict(turn=(0, 0, side * LEAN * shut), move=(-side * .2 * shut, 0, 0)) for name, side in SHELLS.items()}


def payload():
    """The payload before its nose closes: a drum whose front shows what it carries, between open shells."""
    m, r = Model('Payload'), RADIUS
    collar(m)
    m.lathe(['body', (r + .3, .55), (r + .3, .7), 'dark', (r + .1, .72), (0, .72)], seg=SEG + 2)
    m.lathe(['steel', (1.25, .7), (1.3, .8), (1.3, 1.0), 'shade', (1.24, 1.02), (1.24, 2.9), 'steel', (1.3, 2.92), (1.3, 3.1),
             (1.2, 3.2), 'yellow', (.5, 3.24), (.46, 3.4), (0, 3.44)], seg=SEG)
    screen = Model('Picture')       # bent around the drum's front
    screen.uvs, steps = [], 6
    for k in range(steps + 1):
        turn = -52 + 104 * k / steps
        x, z = around(turn, 1.28)
        screen.verts += [(x, 1.06, z), (x, 2.86, z)]
        screen.uvs += [(k / steps, 1), (k / steps, 0)]
    for k in range(steps):
        screen.faces.append([2 * k, 2 * k + 1, 2 * k + 3, 2 * k + 2])
        screen.hues.append('=screen')
    return Node('rocket_payload', None, parts=[
        Node('Payload', m), Node('Picture', screen), *(shell(*each) for each in SHELLS.items())])


def transport():
    """The rail platform that carries the rocket; its deck is .6 up."""
    m = Model('transport')
    m.box('steel', 0, .3, 0, 4.0, .3, 4.2, .07)
    m.box('dark', 0, .14, 0, 3.7, .24, 3.8, .04)
    for k in range(9):
        m.box(('yellow', 'dark')[k % 2], -1.68 + .42 * k, .34, -2.1, .42, .2, .06, 0)
    for x in (-1.4, 0, 1.4):
        m.disc('shade', x, .2, -1.75, .2, .14, 12, (90, 0, 0))
    for x in (-1.75, 1.75):
        m.disc('dark', x, .6, -1.85, .13, .1, 8)
        m.ball('orange*', x, .76, -1.85, .12, 1, 8, 5)
    return m


def piece(draw, *args, **options):
    return lambda name: (Node(name, draw(*args)), dict(reach=1.2, front=.4, corners=3) | options)


MODELS = {
    'rocket_foot_frame': piece(foot_frame),
    'rocket_foot_half': piece(lambda: mounts(skirt())),
    'rocket_foot': piece(foot),
    'rocket_frame': piece(frame),
    'rocket_half': piece(half),
    'rocket_plan': piece(plan),
    'rocket_foot_plan': piece(foot_plan),
    'rocket_tip_plan': piece(tip_plan),
    **{f'rocket_section_{k + 1}': piece(section, k) for k in range(4)},
    'rocket_payload': lambda name: (payload(), dict(reach=1.2, front=.4, corners=3, clips={'Close': (.4, 8, close)})),
    'rocket_tip': piece(tip),
    'scaffold': piece(scaffold, reach=.5, corners=1),
    'transport': piece(transport, reach=1, corners=1),
}
