"""What makes each place's rockets its own: their noses, and the feet on which they stand."""
import math

from gltf import Node
from mesh import Model, star
from moves import wave
from rocket import RADIUS, SEG, Drawing, around, collar, skirt

R = RADIUS + .3     # of the collar, on which a nose begins at .55
ROUND = SEG + 4
CORNERS = 45, 135, 225, 315     # where fins stand


def moving(seconds, move, part):
    """A part that never rests."""
    return [part], {'Breeze': (seconds, 24, lambda t: {part.name: move(t)})}


def emblem(m, y=1.02, r=R):
    m.plate('yellow', star(.42), 0, y, -r, .14, .04)


# ---------------------------------------------------------------- noses, .55 to about 4.4

def flagged(m):
    """A small moon, taken already."""
    m.lathe(['body', (R, .55), (R + .02, .95), 'rib', (R - .02, 1.0), (R - .1, 1.1)], seg=ROUND)
    m.ball('shade', 0, 2.1, 0, 1.72, 1, 18, 11)
    for turn, rise, r in ((-20, 14, .42), (24, -8, .3), (34, 34, .24), (-58, -6, .34), (66, 12, .36), (-6, -18, .2)):
        t, u = math.radians(turn), math.radians(rise)
        at = [1.68 * math.sin(t) * math.cos(u), 2.1 + 1.68 * math.sin(u), -1.68 * math.cos(t) * math.cos(u)]
        m.lathe(['hull', (r * 1.25, 0), (r * 1.1, .12), 'dim/edge', (r * .85, .04), (0, .03)], *at, 12, (-90 + rise, turn, 0))
    m.tube('hull', (0, 3.7, 0), (0, 5, 0), .07, seg=6)
    flag = Model('Flag').plate('red', [(0, 0), (.95, .1), (.95, .66), (0, .6)], .04, 0, 0, .08, .02)
    return moving(3, lambda t: dict(turn=(0, wave(t, -14, 14), 0)), Node(flag.name, flag, (0, 4.3, 0)))


def docking(m):
    """A pilot's cabin, and the ring by which stations take hold of it."""
    m.lathe(['body', (R, .55), (R + .02, 1.3), 'rib', (R + .02, 1.32), (R - .02, 1.42), 'glass', (1.56, 2.1), 'rib', (1.54, 2.2),
             'nose', (1.5, 2.22), (1.02, 3.0), 'rib', (1.02, 3.02), (1.16, 3.1), (1.16, 3.38), 'body', (1.02, 3.46), 'dark', (.8, 3.46),
             (.7, 3.2), (0, 3.2)], seg=ROUND)
    for turn in (-60, -20, 20, 60):
        x, z = around(turn, 1.66)
        m.box('yellow/white*', x, 1.55, z, .5, .4, .08, 0, (-14, turn, 0))
    m.tube('steel', (0, 3.2, 0), (0, 4.3, 0), .06, seg=6)
    m.ball('red*', 0, 4.36, 0, .15, 1, 8, 6)
    emblem(m, .98)


def sombrero(m):
    """Against a sun that nobody has ordered."""
    m.lathe(['body', (R, .55), (R, 1.1), 'cloth', (2.3, 1.0), (2.42, 1.22), 'cloth2', (2.4, 1.3), (2.1, 1.28), 'cloth', (1.62, 1.3), 'nose', (1.6, 1.32),
             (1.52, 1.75), 'cloth', (1.5, 1.76), (1.34, 2.5), (1.14, 3.1), (.86, 3.5), (.5, 3.68), (0, 3.7)], seg=ROUND)
    for k in range(9):
        x, z = around(-96 + 24 * k, 1.47)
        m.plate('yellow', [(-.2, 0), (.2, 0), (0, .42)], x, 1.8, z, .1, .02, (8, -96 + 24 * k, 0))
    for k in range(11):
        x, z = around(-100 + 20 * k, 2.38)
        m.ball('yellow', x, 1.05, z, .12, 1, 6, 4)


def drill(m):
    """Where it lands, there is a mine."""
    m.lathe(['body', (R, .55), (R + .02, 1.2), 'rib', (R + .06, 1.24), (R + .06, 1.5)], seg=ROUND)
    bit = Model('Bit')
    for k in range(6):
        y, r = .02 + .5 * k, 1.72 - .27 * k
        bit.lathe([('steel/white', 'nose')[k % 2], (r - .2, -.1), (r, .06), (r - .06, .22), (max(r - .36, 0), .62)], 0, y, 0, 16, (0, 0, 9))
    bit.lathe(['steel/white', (.26, 0), (0, .5)], .03, 2.8, 0, 10)
    return moving(3, lambda t: dict(turn=(0, 360 * t, 0)), Node(bit.name, bit, (0, 1.4, 0)))


def neon(m):
    """Seen from the next street, and from the next star."""
    m.lathe(['body', (R, .55), (R + .02, 1.1), 'rib', (1.6, 1.14), 'nose', (1.86, 1.6), (1.92, 2.0), (1.76, 2.5), (1.36, 2.95), (.86, 3.3),
             (.5, 3.7), 'bulb*', (.3, 4.1), (0, 4.7)], seg=ROUND)
    for hue, y, r in (('trim*', 1.62, 1.9), ('bulb*', 2.1, 1.93), ('trim*', 2.56, 1.75), ('bulb*', 2.98, 1.36)):
        m.torus(hue, 0, y, 0, r, .07, ROUND, 4)
    emblem(m, .84)


def helmet(m):
    """For whom the sky is only a higher sea."""
    m.lathe(['body', (R, .55), (R + .02, .9), 'nose', (R + .04, .92), (R + .04, 1.12), (1.66, 1.2)], seg=ROUND)
    m.ball('body', 0, 2.42, 0, 1.76, 1, 18, 11)
    for turn, size in ((0, 1), (-78, .7), (78, .7)):
        x, z = around(turn, 1.58)
        m.lathe(['nose', (1.0 * size, 0), (1.0 * size, .24), (.74 * size, .3), 'yellow/orange*', (.72 * size, .22), (0, .22)], x, 2.42, z, 20, (-90, turn, 0))
        if not turn:
            m.box('yellow/white*', -.22, 2.62, z - .24, .44, .13, .03, 0, (0, 0, 40))
    for turn in (-32, 32, -52, 52):
        x, z = around(turn, R + .06)
        m.ball('yellow', x, 1.02, z, .11, 1, 6, 4)
    m.lathe(['nose', (.5, 4.0), (.44, 4.24), 'rib', (.24, 4.26), (.24, 4.5), 'nose', (.3, 4.52), (.3, 4.66), (0, 4.72)], seg=12)


def observatory(m):
    """It never stops looking where to go next."""
    m.lathe(['body', (R, .55), (R + .02, 1.5), 'rib', (R + .1, 1.54), (R + .1, 1.74), (1.7, 1.78)], seg=ROUND)
    emblem(m)
    dome = Model('Dome')
    dome.lathe(['nose', (1.8, 1.78), (1.74, 2.2), (1.52, 2.7), (1.14, 3.12), (.6, 3.4), (0, 3.5)], seg=ROUND)
    dome.plate('dark', [(-.42, 0), (.42, 0), (.36, 1.3), (.2, 1.62), (-.2, 1.62), (-.36, 1.3)], 0, 1.84, -1.3, 1.0, .06, (16, 0, 0))
    dome.lathe(['hull', (.3, 0), (.3, 1.1), 'yellow', (.38, 1.12), (.38, 1.9), 'rib', (.44, 1.92), (.44, 2.14), 'sky/white*', (.32, 2.12), (0, 2.1)],
               0, 2.3, -.5, 14, (-42, 0, 0))
    return moving(12, lambda t: dict(turn=(0, wave(t, -50, 50), 0)), Node(dome.name, dome))


def sundae(m):
    """Two scoops, for the way is long."""
    m.lathe(['orange/yellow', (R, .55), (R + .16, 1.5), 'yellow/white', (R + .24, 1.52), (R + .24, 1.74), (1.5, 1.8)], seg=ROUND)
    for k in range(8):
        x, z = around(-105 + 30 * k, R + .05)
        for lean in (-38, 38):
            m.box('orange/dark', x, .66, z, .06, .84, .06, 0, (0, -105 + 30 * k, lean))
    m.ball('nose', 0, 2.3, 0, 1.62, (1, .86, 1), 18, 9)
    m.ball('white', .1, 3.3, 0, 1.22, (1, .86, 1), 16, 8)
    for turn, low in ((-80, .5), (-46, .2), (-12, .56), (24, .24), (58, .5)):       # sauce runs down
        x, z = around(turn, 1.05)
        m.ball('red/dark', x + .1, 3.72 - low, z, .27, (1, 1.6, .7), 8, 6, (-30, turn, 0))
    m.ball('red/dark', .1, 3.86, 0, .95, (1, .5, 1), 14, 6)
    m.ball('red', .1, 4.62, 0, .4, 1, 12, 8)
    m.tube('green', (.1, 4.9, 0), (.4, 5.4, 0), .045, seg=5)
    m.lathe(['orange/yellow', (.2, 0), (.2, 1.9), 'orange/dark', (0, 1.9)], -.86, 3.3, -.2, 10, (0, 0, 24))


def ringed(m):
    """A world of its own."""
    m.lathe(['body', (R, .55), (R + .02, 1.0), 'rib', (1.5, 1.1)], seg=ROUND)
    profile = [(1.78 * math.cos(math.radians(a)), 2.5 + 1.78 * math.sin(math.radians(a))) for a in (-58, -36, -16, 0, 16, 34, 54, 72, 90)]
    hues = 'nose', 'orange/yellow', 'nose', 'hull/yellow', 'nose', 'orange/yellow', 'nose', 'hull/yellow'
    m.lathe([hues[0], profile[0]] + [item for hue, at in zip(hues, profile[1:]) for item in (hue, at)], seg=20)
    ring = Model('Ring').lathe(['hull/yellow', (2.0, 0), (2.0, .1), (2.36, .1), 'purple/white', (2.38, .1), (2.7, .1), (2.7, 0), (2.0, 0)], seg=26)
    return moving(7, lambda t: dict(turn=(wave(t, -9, 9), 0, wave(t, -12, 12, lag=.25))), Node(ring.name, ring, (0, 2.5, 0), (-25, 0, 8)))


def lighthouse(m):
    """Its lamp is for all who are still out in the haze."""
    m.lathe(['body', (R, .55), (R, 1.5), 'rib', (2.06, 1.52), (2.06, 1.72), 'dark', (1.4, 1.74), 'bulb*', (1.26, 1.76), (1.26, 2.7), 'nose', (1.9, 2.66), (1.84, 2.84),
             (1.3, 3.3), (.72, 3.64), (.3, 3.86), 'rib', (.26, 4.1), (0, 4.2)], seg=ROUND)
    for turn in range(-90, 91, 30):
        x, z = around(turn, 1.36)
        m.box('rib', x, 1.72, z, .12, 1, .12, 0, (0, turn, 0))
    for turn in range(-100, 101, 25):
        x, z = around(turn, 1.98)
        m.box('hull', x, 1.7, z, .08, .42, .08, 0, (0, turn, 0))
    m.torus('hull', 0, 2.14, 0, 1.98, .06, ROUND, 4)
    emblem(m)
    beam = Model('Beam')
    beam.tones = []
    for side in (-1, 1):
        for way in (1, -1):     # seen from both sides
            beam.add([(side * x, y, 0) for x, y in ((1.1, -.26), (1.1, .26), (8, 1.2), (8, -1.2))], [[0, 1, 2, 3][::way]], 'yellow/white+')
            beam.tones += [.55, .55, 0, 0]
    return moving(9, lambda t: dict(turn=(0, 360 * t, 0)), Node(beam.name, beam, (0, 2.24, 0)))


def snowman(m):
    """Somebody had to use all that snow."""
    m.lathe(['red', (R - .1, .55), (R + .16, .7), (R + .16, 1.0), (R - .1, 1.14)], seg=ROUND)
    m.plate('red', [(-.26, 0), (.26, 0), (.3, 1.0), (-.2, 1.0)], .9, -.2, -1.74, .2, .06, (0, 26, 6))
    head = Model('Head')
    head.ball('white', 0, 2.36, 0, 1.74, 1, 18, 11)
    for x in (-.56, .56):
        head.ball('night', x, 2.84, -1.52, .2, (1, 1.2, .7), 9, 6)
    head.lathe(['orange', (.27, 0), (.2, .5), (0, 1.15)], 0, 2.4, -1.62, 10, (-84, 0, 0))
    for k in range(5):
        turn = -30 + 15 * k
        x, z = around(turn, 1.6)
        head.ball('night', x, 1.84 + .0012 * turn * turn / 2, z, .11, 1, 7, 5)
    head.lathe(['nose', (1.5, 0), (1.5, .16), (.98, .2), 'yellow', (.98, .22), (.98, .5), 'nose', (.98, .52), (1.04, 1.3), (0, 1.34)], .1, 3.7, 0, 18, (0, 0, -9))
    return moving(9, lambda t: dict(turn=(0, wave(t, -36, 36), 0)), Node(head.name, head))


def bud(m):
    """It opens when it likes a place."""
    m.lathe(['leaf', (R, .55), (1.7, .9), 'yellow*', (1.5, 1.0), (1.3, 2.9), (.7, 3.5), (0, 3.6)], seg=12)
    for k in range(6):
        petal(m, ('band1', 'purple/white')[k % 2], 60 * k, 1.0 + .07 * (k % 2))
        x, z = around(60 * k + 30, R)
        m.plate('leaf2', [(-.6, 0), (.6, 0), (0, 1.3)], x, .6, z, .3, .08, (0, 60 * k + 30, 0))


def petal(m, hue, turn, size):
    """Bent around the bud, broad in its middle."""
    verts, steps = [], 6
    profile = (1.5, .6, 20), (2.0, 1.3, 40), (2.08, 2.0, 42), (1.88, 2.8, 36), (1.5, 3.5, 24), (1.2, 4.1, 2)
    for r, y, half in profile:
        for k in range(steps + 1):
            x, z = around(turn + half * (2 * k / steps - 1), size * r * (1 - .05 * abs(2 * k / steps - 1)))
            verts.append((x, y, z))
    faces = [[a, a + steps + 1, a + steps + 2, a + 1] for j in range(len(profile) - 1) for a in range(j * (steps + 1), j * (steps + 1) + steps)]
    m.add(verts, faces, hue)


def propeller(m):
    """The wind pays for half the way."""
    m.lathe(['body', (R, .55), (R + .02, 1.2), 'band1', (R + .02, 1.22), (R + .02, 1.55), 'nose', (R, 1.58), (1.68, 2.2), (1.34, 2.8), (.86, 3.24), (.4, 3.44),
             'rib', (.3, 3.46), (.3, 3.86), (0, 3.9)], seg=ROUND)
    blade = [(.1, -.14), (1.1, -.34), (2.0, -.26), (2.2, 0), (2.0, .2), (1.0, .2), (.1, .12)]
    blades = Model('Blades').ball('yellow', 0, .1, 0, .32, 1, 10, 7)
    for k, turn in enumerate((-14, 106, 226)):
        blades.plate(('band2', 'hull', 'nose')[k], blade, 0, 0, 0, .14, .05, (30, turn, 0))
    emblem(m)
    return moving(1.6, lambda t: dict(turn=(0, 360 * t, 0)), Node(blades.name, blades, (0, 3.96, 0)))


def crystal(m):
    """It has grown on the way, and hums."""
    m.lathe(['body', (R, .55), (R + .02, 1.1), 'rib', (R + .06, 1.14), (R + .06, 1.4), 'dark', (1.4, 1.5), (0, 1.5)], seg=ROUND)
    for x, z, lean, h, r, hue in ((0, 0, 0, 3.4, .92, 'nose'), (-.95, -.2, 20, 2.2, .6, 'teal/white'), (.95, -.1, -20, 2.5, .62, 'purple/white'),
                                  (.35, -1.05, -7, 1.6, .5, 'green/white'), (-.5, -1.0, 9, 1.25, .42, 'nose'), (0, .9, 0, 2.4, .6, 'teal/white')):
        m.lathe([hue, (r * .7, -.3), (r, .3 * h), (r * .86, .68 * h), 'white', (0, h)], x, 1.4, z, 6, (0, 12, lean))


def bobble(m):
    """Knitted by the crew of the first winter."""
    m.lathe(['body', (R, .55), (R, .9), 'white', (R + .1, .92), (2.06, 1.08), (2.06, 1.5), (R + .06, 1.64), 'nose', (R, 1.66), (1.78, 2.0), 'white', (1.72, 2.1), (1.62, 2.4),
             'nose', (1.56, 2.5), (1.24, 3.0), 'white', (1.12, 3.1), (.88, 3.3), 'nose', (.8, 3.36), (0, 3.6)], seg=ROUND)
    for k in range(13):
        x, z = around(-102 + 17 * k, 2.04)
        m.ball('dim/white', x, 1.29, z, .14, (1, 2.1, .8), 6, 5)
    ball = Model('Bobble').ball('white', 0, .5, 0, .68, 1, 12, 8)
    for x, y, z in ((-.42, .2, -.36), (.4, .3, -.3), (0, -.1, -.56), (.1, .5, -.26)):
        ball.ball('dim/white', x, .5 + y, z, .24, 1, 7, 5)
    return moving(2.4, lambda t: dict(turn=(0, 0, wave(t, -13, 13))), Node(ball.name, ball, (0, 3.5, 0)))


def mushroom(m):
    """It shines by itself once it is dark enough, and in space it is."""
    m.lathe(['hull', (R - .1, .55), (1.46, 1.0), (1.4, 1.6), 'hull/yellow', (2.1, 1.5), 'nose', (2.32, 1.66), (2.28, 2.0), (1.98, 2.7), (1.4, 3.3), (.7, 3.64), (0, 3.76)], seg=ROUND)
    for turn, y, r, size in ((0, 2.1, 2.2, .4), (44, 2.42, 2.08, .3), (-42, 2.36, 2.1, .34), (-14, 3.04, 1.66, .27), (26, 3.1, 1.6, .32), (-74, 2.1, 2.2, .3),
                             (76, 2.0, 2.24, .34), (-60, 3.1, 1.6, .24)):
        x, z = around(turn, r - .06)
        m.ball('yellow/white*', x, y, z, size, (1, 1, .4), 10, 6, (-(y - 1.6) * 32, turn, 0))


# ---------------------------------------------------------------- feet

def fins(m, outline, d=.44, r=.1, hue='fin'):
    for turn in CORNERS:
        m.plate(hue, outline, d=d, r=r, turn=(0, turn, 0))


def petals(m):
    """Round fins, like a fish's."""
    fins(m, [(1.1, 1.5), (1.5, .8), (1.8, .1), (2.3, -.05), (2.8, .25), (3.0, .9), (2.85, 1.7), (2.4, 2.5), (1.8, 3.1), (1.1, 3.4)], r=.13)


def wings(m):
    """Swept back, as on the ships between the stations."""
    fins(m, [(1.1, 1.4), (1.6, 1.2), (2.75, .0), (3.0, .0), (3.0, 1.1), (2.75, 1.5), (1.6, 3.6), (1.1, 4.6)], d=.3, r=.08)
    for turn in CORNERS:
        t = math.radians(turn)
        m.lathe(['rib', (.12, 0), (.26, .1), 'body', (.26, .12), (.26, 1.5), 'fin', (.26, 1.52), (0, 2.1)], 3.0 * math.cos(t), -.05, 3.0 * math.sin(t), 10)


def boosters(m):
    """Four small rockets help the large one."""
    for k, turn in enumerate(CORNERS):
        t = math.radians(turn)
        m.lathe(['dark', (.3, .34), 'rib', (.52, .0), (.54, .05), (.36, .5), 'band', (.62, .56), (.62, 1.0), 'body', (.62, 1.02), (.62, 3.5), 'fin', (.62, 3.52),
                 (.5, 4.1), (.24, 4.6), (0, 4.76)], 2.12 * math.cos(t), 0, 2.12 * math.sin(t), 14)
        for y in (1.6, 3.0):
            m.box('rib', 1.55 * math.cos(t), y, 1.55 * math.sin(t), .5, .2, .3, 0, (0, turn, 0))
    return [Node(f'Engine{turn}', None, (2.12 * math.cos(math.radians(turn)), .1, 2.12 * math.sin(math.radians(turn)))) for turn in CORNERS]


def legs(m):
    """They stand on anything, and fold for the flight if somebody remembers."""
    for turn in CORNERS:
        t = math.radians(turn)
        c, s = math.cos(t), math.sin(t)
        m.tube('fin', (1.4 * c, 3.0, 1.4 * s), (2.6 * c, .3, 2.6 * s), .24, .2, 8)
        m.tube('rib', (1.4 * c, 1.75, 1.4 * s), (2.36 * c, .9, 2.36 * s), .12, seg=6)
        m.lathe(['body', (.5, 0), (.56, .1), (.3, .34), (0, .4)], 2.66 * c, 0, 2.66 * s, 12)


TIPS = (flagged, docking, sombrero, drill, neon, helmet, observatory, sundae, ringed, lighthouse, snowman, bud, propeller, crystal, bobble, mushroom)
FEET = (petals, wings, boosters, legs)


def nose(name, draw):
    m = Model(name)
    collar(m)
    parts, clips = draw(m) or ([], None)
    return Node(name, m, parts=parts), dict(reach=1.2, front=0 if clips else .4, corners=3, clips=clips)


def plan(name, draw):
    """The nose before it is built: its outline in light, in its own colours."""
    root, _ = nose(name, draw)
    whole, m, step = root.joined(skip=('Beam',)), Drawing(name), .16
    rows = []
    for k in range(int(max(y for _, y, _ in whole.verts) / step) + 1):
        y, ends = k * step + .01, []
        for face, hue in zip(whole.faces, whole.hues):
            corners = [whole.verts[v] for v in face]
            for a, b in zip(corners, corners[1:] + corners[:1]):
                if (a[1] < y) != (b[1] < y):
                    ends.append((a[0] + (b[0] - a[0]) * (y - a[1]) / (b[1] - a[1]), hue))
        if ends:
            rows.append((y, min(ends), max(ends)))
    for (y, *ends), (z, *uppers) in zip(rows, rows[1:]):
        middle, above = ((a[0] + b[0]) / 2 for a, b in (ends, uppers))
        for side, (x, hue), (u, _) in zip((-1, 1), ends, uppers):
            hue = 'sky' if hue.rstrip('*') in ('body', 'rib', 'dark', 'night', 'glass', 'steel') else hue.rstrip('*')
            m.area(*((x, y, .34), (u, z, .34), (above + .6 * (u - above), z, 0), (middle + .6 * (x - middle), y, 0))[::side], hue=hue)
            m.line([(x, y), (u, z)], hue=hue)
    y, left, right = rows[-1]
    m.line([(left[0], y), (right[0], y)], hue='sky')
    m.strip(-RADIUS, RADIUS, 0, .2, .5, .5)
    return Node(name, m), dict(reach=1.2, front=.4, corners=3)


def foot(name, draw):
    """The game lights a flame at each node that its drawing gives back."""
    m = skirt()
    engines = draw(m) or ()
    return Node(name, m, parts=engines), dict(reach=1.2, front=.4, corners=3)


MODELS = {
    **{f'rocket_tip_{draw.__name__}': lambda name, draw=draw: nose(name, draw) for draw in TIPS},
    **{f'rocket_tip_{draw.__name__}_plan': lambda name, draw=draw: plan(name, draw) for draw in TIPS},
    **{f'rocket_foot_{draw.__name__}': lambda name, draw=draw: foot(name, draw) for draw in FEET},
}
