"""The ground around the hangar, the launch pad on its right, and what lies behind."""
import math
import random

from gltf import Node
from mesh import Model, halos


BESIDE = 14       # farther right is only the launch pad's neighbourhood
BEHIND = 5.05     # the tower's shadow is drawn as far as there


def parted(m):
    """The game draws only the parts that are in the picture, and with less effort those that lie in no shadow."""
    things, end = [], -1
    for face, hue in zip(m.faces, m.hues):
        if min(face) > end:
            things.append(([], []))
        end = max(end, *face)
        things[-1][0].append(face)
        things[-1][1].append(hue)
    front, near, pad = Model('Front'), Model('Near'), Model('Pad')
    for faces, hues in things:
        used = sorted({v for face in faces for v in face})
        number = {v: k for k, v in enumerate(used)}
        verts = [m.verts[v] for v in used]
        part = pad if sum(v[0] for v in verts) > BESIDE * len(verts) else near if min(v[2] for v in verts) > BEHIND - .01 else front
        part.add(verts, [[number[v] for v in face] for face in faces], hues)
    return [Node(part.name, part) for part in (front, near, pad)]


def lay(m, hue, left, right, y, z, high, deep, r=0, size=0):
    """Something long from left to right, in two pieces that meet where the parts do; size cuts its faces."""
    for a, b in ((left, BESIDE), (BESIDE, right)):
        piece = Model(hue).box(hue, (a + b) / 2, y, z, b - a, high, deep, r)
        m.join(piece.cut(size) if size else piece)


def ground():
    """From left of the hangar to beyond the launch pad: apron, rails, the soil around them."""
    m, back, front = Model('ground'), 29, -9
    lay(m, 'soil', -55, 95, -1, (back + BEHIND) / 2, .98, back - BEHIND, size=5)
    lay(m, 'soil', -55, 95, -1, (BEHIND + front) / 2, .98, BEHIND - front, size=5)
    lay(m, 'soil', -75, 115, -1, front - 30, .98, 60, size=20)      # where the launch is watched from
    lay(m, 'apron', -38, 94, -.3, .4, .32, 7.2, .03, 3)
    m.join(Model('deck').box('deck', 0, -.2, -.4, 17.5, .24, 5.6, .08).cut(1.5))
    for z in (-.15, 2.15):
        lay(m, 'dark', -37, 93, .02, z, .05, .34)
        lay(m, 'shade', -37, 93, .05, z, .12, .12)
    for k in range(98):
        m.box('indigo', -30.5 + 1.25 * k, .02, 1, .3, .04, 3.1, 0)
    for k in range(37):
        m.box('dark', -19.5 + 3 * k, 0, -2.95, .3, .14, .3, .03)
        m.box('yellow*', -19.5 + 3 * k, .14, -2.95, .18, .08, .18, 0)
    drifts(m)
    return Node('ground', None, parts=parted(m))


def drifts(m):
    """Darker soil before the rails, larger towards the viewer: seen as a panel closes, and where the rocket rolls by."""
    rng = random.Random(4)
    for z, apart, size in ((-7.2, 7.5, 1.1), (-10.6, 9.5, 1.7), (-16, 13, 2.5), (-24, 18, 3.6), (-35, 25, 5.2)):
        for k in range(math.ceil(100 / apart)):
            x, r, bend = -26 + apart * (k + rng.uniform(.1, .9)), size * rng.uniform(.7, 1.3), rng.uniform(0, 6)
            away = z + size * rng.uniform(-.5, .5)
            ring = [(t, r * (1 + .16 * math.sin(2 * t + bend))) for t in (math.pi * j / 6 for j in range(12))]
            # So close to the ground that they don't darken it.
            m.add([(x + 1.9 * q * math.cos(t), -.01, away + .6 * q * math.sin(t)) for t, q in ring], [list(range(12))[::-1]], 'soil2')


def craters(m):
    for x, z, r in ((-6.6, -5.0, .5), (-4.4, -6.6, .8), (4.3, -5.4, .95), (7.4, -6.9, .6), (.4, -7.4, .5), (-12, 6, .9),
                    (-8.6, 9, .6), (8.4, 7.5, .7), (11.5, 11, 1.0), (15, 5.5, .8), (-16, 12, 1.1), (24, 9, 1.1), (30, 14, .8),
                    (46, 10, 1.2), (52, 15, .9), (19, -6, .7), (28, -6.5, .9)):
        m.lathe(['rim', (r * 1.35, -.03), (r * 1.05, .14), (r * .95, .14), 'soil2', (r * .7, .02), (0, .0)], x, 0, z, 12)


def pad():
    """The launch pad: blast ring, flood lights, the service tower with its arm."""
    m = Model('pad')
    m.lathe(['dark', (5.4, 0), (5.2, .3), 'steel', (5.0, .36), (3.4, .36), 'yellow', (3.3, .37), (2.9, .37), 'dark', (2.8, .36),
             (2.7, .1), (0, .06)], seg=28)
    for k in range(12):
        t = 2 * math.pi * (k + .5) / 12
        m.box('orange*', 4.2 * math.cos(t), .36, 4.2 * math.sin(t), .34, .05, .34, 0, (0, math.degrees(-t), 0))
    for x, z in ((-6.4, -1.2), (6.4, -1.2), (-5.4, 4.6), (5.4, 4.6)):
        m.tube('steel', (x, 0, z), (x, 5.4, z), .16, .1, 6, False)
        m.box('hull', x, 5.3, z, 1.3, .8, .4, .1)
        for dx in (-.3, .3):
            m.disc('yellow/white*', x + dx, 5.7, z - .26, .24, .08, 10, (90, 0, 0), .01)
    for x in (-3.6, -2.4):      # service tower
        for z in (3.4, 4.6):
            m.box('red', x, 0, z, .18, 12, .18, 0)
    for k in range(6):
        m.box('shade', -3, 2 * k + .6, 4, 1.4, .12, 1.4, 0)
        m.tube('red', (-3.6, 2 * k + .7, 3.4), (-2.4, 2 * k + 2.5, 3.4), .06, seg=4, round=False)
    m.box('red', -1.4, 8.4, 3.6, 2.6, .3, .4, .05)
    m.ball('red*', -3, 12.2, 4, .18, 1, 8, 5)
    return m.join(tanks(), (11, 0, 7))


FLOODS = [('yellow/white', x, 5.7, z - .4, 2.2, .5, 1) for x, z in ((-6.4, -1.2), (6.4, -1.2), (-5.4, 4.6), (5.4, 4.6))]


def tanks():
    """Fuel tanks and the control room beside the pad."""
    m = Model('tanks')
    for x, z, r in ((0, 0, 1.3), (3.0, .6, 1.1)):
        m.disc('dark', x, 0, z, r * .8, .5, 12)
        m.ball('house', x, .4 + r, z, r, 1, 14, 9)
        m.torus('house2', x, .4 + r, z, r * 1.01, .1, 16, 5)
    m.tube('steel', (0, .5, -.4), (3, .5, -.2), .14, seg=6)
    m.box('house', -4.4, 0, .4, 3.6, 1.7, 2.4, .2)
    m.box('house2', -4.4, 1.66, .4, 3.8, .3, 2.6, .1)
    for k in range(3):
        m.box('yellow*', -5.4 + k, .7, -.84, .74, .5, .06, 0)
    m.lathe(['hull', (0, 0), (.4, .06), (.8, .34), 'shade', (.76, .36), (.3, .12), (0, .05)], -3.6, 2.5, .6, 12, (-52, -25, 0))
    m.tube('steel', (-3.6, 1.9, .7), (-3.6, 2.6, .7), .08, seg=5)
    return m


def dome():
    """A house for the middle distance."""
    m = Model('dome')
    m.disc('steel', 0, -.2, 0, 1.75, .6, 18)
    m.lathe(['house', (1.6, .4), (1.5, 1.0), (1.15, 1.6), 'house2', (.62, 1.98), 'house', (.4, 2.06), (0, 2.1)], seg=18)
    for a in (-62, -20, 22):
        t = math.radians(a)
        m.box('yellow*', 1.56 * math.sin(t), .54, -1.56 * math.cos(t), .52, .36, .12, 0, (0, a, 0))
    m.tube('steel', (.2, 2.0, 0), (.2, 3.1, 0), .05, seg=5)
    m.ball('red*', .2, 3.15, 0, .1, 1, 6, 4)
    return m


def hills(seed, width, height, steps, light, dark):
    """A faceted ridge in two unlit tones; the farther, the nearer to the sky's colour."""
    rng = random.Random(seed)
    m = Model('hills')
    verts, faces, hues = [], [], []
    for k in range(steps + 1):
        x = width * (k / steps - .5)
        h = height * (.5 + .28 * math.sin(k * .7 + seed) + .22 * rng.random())
        # The foot reaches far down: a high rocket is seen from high above.
        verts += [(x, -height - 40, -height), (x, -height, -height), (x + rng.uniform(-1, 1), h * .5, -height * rng.uniform(.3, .6)), (x, h, 0)]
    for k in range(steps):
        a, b = 4 * k, 4 * k + 4
        rising = verts[b + 3][1] > verts[a + 3][1]
        for j in range(3):
            faces += [[a + j, a + j + 1, b + j], [b + j, a + j + 1, b + j + 1]]
            hues += [(light if rising else dark) + '*'] * 2
    return m.add(verts, faces, hues)


def stars(count, width, height, seed=2, size=.5):
    """Small bright diamonds on a far plane."""
    rng = random.Random(seed)
    m = Model('stars')
    for _ in range(count):
        x, y = rng.uniform(-width, width) / 2, rng.uniform(-height, height) / 2
        s = size * rng.choice((.35, .5, .5, .7, 1))
        hue = rng.choice(('white*', 'white*', 'dim*', 'sky/white*', 'yellow/white*'))
        m.add([(x - s, y, 0), (x, y - s, 0), (x + s, y, 0), (x, y + s, 0)], [[0, 3, 2, 1]], hue)
    return m


def spectators():
    """The crowd at the fence, seen from behind, in two rows that cheer in turn."""
    rng = random.Random(5)
    arc = [(.5 * math.cos(a), .5 * math.sin(a)) for a in (math.pi * (k / 7 - .5) for k in range(1, 7))]
    rows = []
    for r, (count, z, high) in enumerate(((7, 0, 0), (6, 1.3, .55))):
        m = Model(f'Row{r + 1}')
        for k in range(count):
            x, suit = (k - (count - 1) / 2) * 1.25 + rng.uniform(-.12, .12), rng.choice(('sky', 'orange', 'teal', 'purple', 'yellow'))
            y = high + rng.uniform(-.12, .12)
            m.lathe([suit, (.36, 0), (.35, .7), (.29, .94), (0, 1.0)], x, y, z, 8)
            m.box('hull', x, y + .4, z - .32, .5, .5, .24, .08)
            # The helmet lies on its side, so that its middle band runs from front to back.
            m.lathe(['hull', (0, -.5), *arc[:3], suit, arc[3], 'hull', *arc[4:], (0, .5)], x, y + 1.44, z, 10,
                    (0, 0, 90), (.97, 1.05, 1))
            up = k % 3 != 1
            for side in (-1, 1):
                m.disc(suit, x + side * .48, y + 1.44, z, .15, .1, 8, (0, 0, -90 * side))
                hand = (x + side * (.62 + .1 * up), y + (1.7 if up else .5), z - .1)
                m.tube(suit, (x + side * .3, y + .84, z), hand, .11, .1, 6, False)
                m.ball('hull', *hand, .14, 1, 6, 4)
            if k % 3 == 0:
                hue = rng.choice(('yellow', 'red', 'teal'))
                m.tube('hull', (x + .72, y + 1.6, z - .1), (x + .86, y + 2.7, z - .1), .035, seg=4, round=False)
                m.box(hue, x + 1.2, y + 2.2, z - .1, .74, .46, .04, 0, (0, 0, -7))
        rows.append(Node(m.name, m))
    return Node('spectators', None, parts=rows)


def cheer(t):
    return {'Row1': dict(move=(0, .22 * abs(math.sin(2 * math.pi * t)), 0)),
            'Row2': dict(move=(0, .22 * abs(math.cos(2 * math.pi * t)), 0))}


def desk():
    """The launch desk: a console with its big red button."""
    m = Model('launch_desk')
    m.box('steel', 0, 0, 0, 2.2, .9, .9, .1)
    m.box('hull', 0, .86, -.06, 2.4, .14, 1.1, .05, (-14, 0, 0))
    m.disc('dark', 0, .96, -.12, .36, .1, 14, (-14, 0, 0))
    m.disc('red', 0, 1.04, -.14, .26, .14, 14, (-14, 0, 0))
    for x in (-.8, .8):
        m.box('teal*', x, .98, -.1, .5, .04, .5, 0, (-14, 0, 0))
    return m


def piece(draw, **options):
    return lambda name: (Node(name, draw()), dict(reach=1.5, front=.3) | options)


MODELS = {
    'ground': lambda name: (ground(), dict(reach=2, front=.3)),
    'pad': lambda name: (Node(name, pad(), parts=[Node('Halos', halos(*FLOODS))]), dict(reach=1.5, front=.3)),
    'spectators': lambda name: (spectators(), dict(reach=.8, front=.3, clips={'Cheer': (.9, 12, cheer)})),
    'stars': piece(lambda: stars(420, 190, 300), front=2),
    'launch_desk': piece(desk),
}
