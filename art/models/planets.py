"""The worlds of the universe map, of radius one; they also hang in the skies of their neighbours."""
import math
import random

import numpy as np

from gltf import Node
from mesh import Model, halos, rotation, star
from moves import ease, wave

LEAN = (-20, 0, 18)
DETAIL = 1      # how many times the corners that a map needs
THINGS = 1      # the same for what lies on a world


def drawn(world, detail, things):
    global DETAIL, THINGS
    DETAIL, THINGS = detail, things
    try:
        return world()
    finally:
        DETAIL = THINGS = 1


def large(world, size):
    """A world for the sky, where its edge is long."""
    return drawn(world, *(2, 2) if size > 45 else (1.5, 1))


def seen(m):
    """What of a world faces the viewer; a ring goes round it whole."""
    verts = np.asarray(m.verts)
    wide = np.hypot(np.hypot(verts[:, 0], verts[:, 1]), verts[:, 2])
    kept = [k for k, face in enumerate(m.faces) if verts[face, 2].min() < .3 or wide[face].max() > 1.25]
    used = sorted({v for k in kept for v in m.faces[k]})
    number = {v: k for k, v in enumerate(used)}
    return Model(m.name).add(verts[used], [[number[v] for v in m.faces[k]] for k in kept], [m.hues[k] for k in kept])


def globe(name, *bands, seg=28, n=14):
    """A striped ball; bands run from the south pole to the north."""
    profile, seg, n = [], int(seg * DETAIL), int(n * DETAIL)
    for j in range(n + 1):
        a = math.pi * (j / n - .5)
        profile += [bands[min(len(bands) - 1, int((j - 1) / n * len(bands)))] if j else bands[0],
                    (math.cos(a) if 0 < j < n else 0, math.sin(a))]
    return Model(name).lathe(profile, seg=seg, turn=LEAN)


def upright(east, north):
    """The turn that stands something on the surface there."""
    return north - 90, east, 0


def spot(east, north, high=1.0):
    a, b = math.radians(east), math.radians(north)
    return high * math.sin(a) * math.cos(b), high * math.sin(b), -high * math.cos(a) * math.cos(b)


def land(m, hue, east, north, r, lift=.025, seg=11):
    """A round patch that follows the surface; several make a continent."""
    top = 1 + lift
    rings = [(math.sin(a) * h, math.cos(a) * h) for a, h in ((r * 1.06, .985), (r, top), (r * .55, top))]
    return m.lathe([hue] + rings + [(0, top)], seg=round(seg * THINGS), turn=upright(east, north))


def crater(m, rim, floor, east, north, r, seg=11):
    rings = [(math.sin(a) * h, math.cos(a) * h) for a, h in ((r * 1.3, .99), (r * 1.05, 1.045), (r * .9, 1.045), (r * .74, 1.006))]
    return m.lathe([rim] + rings[:3] + [floor, rings[3], (0, 1.006)], seg=round(seg * THINGS), turn=upright(east, north))


def stand(m, profile, east, north, size=1.0, seg=6):
    """Something that grows from the surface."""
    return m.lathe(profile, *spot(east, north, .98), seg, upright(east, north), size)


def ring(m, *bands):
    """Flat rings: (inner radius, outer radius, colour) each."""
    for inner, outer, hue in bands:
        m.lathe([hue, (inner, 0), (outer - .03, .02), (outer, 0), (outer - .03, -.02), (inner, 0)], seg=int(32 * DETAIL), turn=LEAN)
    return m


def cloud(m, east, north, size=1.0, hue='white'):
    for k, r in enumerate((.1, .14, .09)):
        m.ball(hue, *spot(east + 8 * k * size, north + (0, 3, -1)[k], 1.1), r * size, (1.25, .7, 1), round(7 * THINGS), round(4 * THINGS))


def tree(m, east, north, size=1.0, hue='green/teal'):
    stand(m, [hue, (.09, .0), (.1, .06), (0, .3)], east, north, size, 6)


def habitat(m, east, north, size=1.0, hue='orange'):
    stand(m, ['steel', (.17, 0), (.17, .05), 'hull', (.14, .05), (.12, .12), hue, (.06, .17), (0, .18)], east, north, size, 10)


def earth():
    m = globe('earth', 'hull', 'sky', 'sky', 'sky', 'sky', 'sky', 'sky', 'sky', 'sky', 'hull', seg=24, n=12)
    for east, north, r in ((-42, 34, .34), (-26, 20, .26), (-18, 4, .2), (-22, -14, .22), (-14, -30, .16), (36, 40, .36), (56, 26, .3),
                           (34, 16, .22), (48, -6, .26), (40, -24, .15), (150, 24, .44), (180, -24, .3)):
        land(m, 'green', east, north, r, seg=8)
    if DETAIL == 1:     # from the Moon nobody sees a tree
        for k, (east, north) in enumerate(((-44, 40), (-34, 28), (36, 46), (50, 34), (30, 36), (-20, -12))):
            tree(m, east, north, 1 + .2 * (k % 3))
    cloud(m, 4, 22)
    cloud(m, -58, -4)
    cloud(m, 14, -36)
    return m


def earth_below():
    """As a station in orbit has it beneath itself: nothing but its upper edge, with the pole towards the viewer."""
    rings = [(math.cos(a), math.sin(a)) for a in map(math.radians, (-15, 0, 15, 35, 60))]
    m = Model('earth').lathe(['sky', *rings, (0, 1)], seg=int(60 * DETAIL), turn=(-90, 0, 0))
    for east, north, r in ((-44, 42, .13), (-30, 46, .1), (-36, 34, .12), (-20, 34, .08), (14, 48, .09), (24, 42, .13), (38, 36, .15),
                           (2, 40, .05)):
        land(m, 'green', east, north, r, .003, 9)
    for east, north, r in ((-30, 58, .05), (-24, 60, .06), (-14, 59, .04), (-4, 47, .035), (3, 48, .05), (38, 56, .05), (48, 56, .07), (58, 54, .04)):
        m.ball('white', *spot(east, north, 1.004), r, (1.6, .5, .4), 9, 4)
    return m


def moon():
    m = globe('moon', 'dim/edge', 'dim', 'dim', 'shade', 'dim', 'shade')
    for east, north, r in ((-34, 12, .2), (12, -30, .24), (40, 24, .15), (-4, 42, .12), (-52, -26, .15), (48, -14, .1), (160, 10, .3)):
        crater(m, 'shade', 'edge/dim', east, north, r)
    habitat(m, 10, 12, 1.5)
    habitat(m, 26, 4, 1.1, 'sky')
    return m


def rising_moon():
    """The same moon as it hangs low and large over the bay: pale and calm, with the lights of its first houses.

    Its pole faces the viewer, so that few corners make a round edge; there is no back. All that stands on it is between
    two rings of corners: one beneath it would be baked dark and stain the ground as far as the next.
    """
    rings = [(math.cos(a), math.sin(a)) for a in map(math.radians, (-20, 0, 18, 35, 68))]
    m = Model('moon').lathe(['dim', *rings, (0, 1)], seg=int(30 * DETAIL), turn=(-90, 0, 0))
    for east, north, r, seg in ((-38, 8, .2, 11), (30, 34, .14, 9), (-22, 40, .1, 7), (-42, -20, .1, 7)):
        crater(m, 'dim', 'dim/purple', east, north, r, seg)
    for east, north, size, hue in ((29, 12, .46, 'orange'), (37, 9, .34, 'sky')):
        stand(m, ['hull', (.2, 0), (.15, .1), hue, (.08, .2), (0, .22)], east, north, size, 10)
    return m


def wheel(m, hull, trim, lit, solar):
    """A turning station: a ring on spokes around its hub."""
    m.torus(hull, 0, 0, 0, .88, .17, 24, 7)
    m.torus(trim, 0, 0, 0, .88, .185, 24, 4)
    for k in range(12):
        t = 2 * math.pi * (k + .5) / 12
        m.box(lit + '*', 1.05 * math.cos(t), -.04, 1.05 * math.sin(t), .04, .08, .16, 0, (0, math.degrees(t), 0))
    for k in range(3):
        t = 2 * math.pi * k / 3 + .3
        m.tube('steel', (0, 0, 0), (.8 * math.cos(t), 0, .8 * math.sin(t)), .06, seg=6, round=False)
    m.lathe(['dark', (0, -.5), (.1, -.48), 'steel', (.2, -.34), hull, (.3, -.2), (.3, .2), trim, (.24, .3), (.12, .46), lit + '*', (.06, .5),
             (0, .62)], seg=14)
    for side in (-1, 1):
        m.box(solar, side * .62, -.62, 0, .8, .04, .4, 0)
    return m.tube('steel', (-1, -.6, 0), (1, -.6, 0), .03, seg=5, round=False)


def tilted(draw, *args, turn=(-24, 0, 16)):
    m = draw(Model('whole'), *args)
    return Model(m.name).join(m, (0, 0, 0), turn)


def station():
    return tilted(wheel, 'hull', 'orange', 'yellow', 'sky')


def phobos():
    """No ball: too small for that."""
    m = moon()
    m.verts = [v * (1.14, .9, 1) for v in m.verts]
    return m


def mars():
    m = globe('mars', 'hull', 'red/orange', 'orange/red', 'orange', 'orange/yellow', 'orange', 'orange/red', 'red/orange', 'orange', 'hull')
    for east, north, r, h in ((-36, 26, .19, .16), (-14, 42, .12, .2), (24, 10, .22, .12), (44, 32, .14, .18), (-22, -22, .15, .12),
                              (30, -34, .12, .1), (150, 20, .2, .16)):
        stand(m, ['red/orange', (r * 1.2, 0), (r * .9, h * .6), 'orange/yellow', (r * .88, h * .62), (r * .74, h), (0, h)],
              east, north, 1, 9)
    habitat(m, 2, 4, 1.3, 'teal')
    return m


def ceres():
    m = globe('ceres', 'steel', 'dim/edge', 'steel/white', 'dim/edge', 'steel')
    for east, north, r in ((-30, 20, .26), (22, 34, .17), (36, -12, .24), (-12, -30, .2), (-58, -8, .14), (4, 4, .12), (160, 0, .3)):
        crater(m, 'steel/white', 'steel', east, north, r)
    for east, north in ((-32, 21), (-27, 18), (-30, 25)):
        land(m, 'white', east, north, .05, .05, 6)
    return m


def saucer(m):
    """A city on a disc."""
    rng = random.Random(3)
    m.lathe(['dark', (0, -.6), (.16, -.56), 'purple', (.3, -.4), 'violet', (.9, -.1), 'hull', (1.06, 0), (1.06, .07), 'edge', (1.0, .1),
             (0, .1)], seg=24)
    for k in range(14):
        t = 2 * math.pi * (k + .5) / 14
        m.ball('teal*' if k % 2 else 'yellow*', 1.07 * math.cos(t), .03, 1.07 * math.sin(t), .045, 1, 6, 4)
    for k in range(13):
        t, r = 2.4 * k, .22 * math.sqrt(k)
        h = rng.uniform(.25, .5) + .5 * (k == 0) + .3 * (k < 4)
        hue = rng.choice(('purple', 'edge', 'dim', 'purple/white'))
        x, z = r * math.cos(t), r * math.sin(t)
        m.box(hue, x, .1, z, .17, h, .17, 0)
        m.box(rng.choice(('yellow*', 'teal*')), x, h * .6, z - .09, .08, h * .3, .02, 0)
    m.ball('red*', 0, 1.22, 0, .05, 1, 6, 4)
    return m


def alpha():
    return tilted(saucer, turn=(-26, 0, 8))


def europa():
    m = globe('europa', 'sky/white', 'white', 'hull', 'white', 'sky/white', 'white', 'sky/white')
    for turn in ((70, 20, 10), (40, -50, 30), (95, 70, -20), (20, 10, 60)):
        m.torus('orange/dark', 0, 0, 0, 1.0, .02, 26, 3, turn)
    for east, north in ((-30, 36), (34, 14), (-14, -26)):
        for de, dn, h in ((0, 0, .34), (9, 5, .22), (-9, 4, .18)):
            stand(m, ['teal/white', (.07, 0), (.07, h * .6), 'white', (0, h)], east + de, north + dn, 1, 5)
    return m


def ganymede():
    m = globe('ganymede', 'dim', 'steel/white', 'hull/orange', 'dim', 'hull/orange', 'steel/white', 'dim')
    for east, north, r in ((-34, 20, .34), (-14, 6, .24), (36, -18, .3), (24, 40, .2), (160, 0, .4)):
        land(m, 'orange/dark', east, north, r, .012)
    for east, north, r in ((14, 10, .14), (-30, -30, .17), (50, 16, .1)):
        crater(m, 'hull', 'dim', east, north, r)
    for east, north, h in ((-34, 22, .3), (-26, 18, .2), (36, -16, .26)):
        stand(m, ['teal', (.07, 0), (.07, h * .6), 'teal/white', (0, h)], east, north, 1, 5)
    return m


def burger(m):
    """One cannot miss this diner."""
    m.lathe(['orange', (0, -.62), (.7, -.6), (.9, -.44), (.92, -.28), (.86, -.22), 'red/dark', (.98, -.2), (1.0, -.06), (.96, .02),
             'yellow', (1.04, .04), (1.04, .09), 'green', (1.1, .1), (1.06, .18), 'orange', (.94, .2), (.98, .34), (.84, .62), (.5, .84),
             (0, .92)], seg=24)
    for k in range(16):
        a, r = 2.4 * k, .19 * math.sqrt(k + .5)
        m.ball('hull', r * math.cos(a), .93 - .42 * r * r, r * math.sin(a), .04, (1, .6, 1.5), 6, 4)
    for side in (-1, 1):
        m.box('teal', side * .5, -.5, -.78, .34, .3, .14, .03, (0, side * 32, 0))
        m.box('yellow/white*', side * .52, -.44, -.86, .24, .18, .04, 0, (0, side * 32, 0))
    m.tube('steel', (.3, .8, 0), (.36, 1.36, 0), .03, seg=5, round=False)
    return m.plate('yellow*', star(.2), .36, 1.44, 0, .06, .01)


def diner():
    return tilted(burger, turn=(-16, 0, 8))


def jupiter():
    m = globe('jupiter', 'orange/dark', 'orange/hull', 'hull', 'orange', 'hull/yellow', 'orange/hull', 'red/orange', 'hull', 'orange/hull',
              'hull/yellow', 'orange/dark', n=20)
    return land(m, 'red', -18, -24, .2, .012, 14)


def saturn():
    m = globe('saturn', 'orange/yellow', 'yellow/dim', 'yellow/white', 'orange/yellow', 'yellow', 'yellow/white', 'orange/yellow')
    return ring(m, (1.3, 1.52, 'yellow/dim'), (1.57, 1.8, 'dim'), (1.84, 1.94, 'orange/hull'))


def titan():
    m = globe('titan', 'orange/dark', 'orange', 'orange/yellow', 'orange', 'yellow/orange', 'orange', 'orange/dark')
    for east, north, r in ((-30, 30, .2), (-14, 22, .15), (26, -10, .24), (44, -4, .15), (10, 46, .12)):
        land(m, 'sky/dark', east, north, r, .012)
    cloud(m, -50, -10, 1.2, 'yellow/white')
    cloud(m, 20, 24, 1, 'yellow/white')
    return m


def enceladus():
    m = globe('enceladus', 'sky/white', 'white', 'white', 'hull', 'white', 'white', seg=26, n=12)
    for k in range(4):
        low = .84 - .17 * k
        m.torus('sky', *(rotation(LEAN) @ (0, -low, 0)), math.sqrt(1 - low * low), .018, 20, 3, LEAN)
    for east, north, h in ((-30, -40, 1), (4, -52, 1.2), (34, -38, .9), (16, 48, .7)):
        stand(m, ['sky/white', (.1, 0), (.05, .08), 'white', (.05, .1), (.1, .3), (.13, .36), (0, .42)], east, north, h, 7)
    crater(m, 'white', 'sky/white', -24, 18, .2)
    return crater(m, 'white', 'sky/white', 30, 20, .14)


def triton():
    m = globe('triton', 'red/white', 'purple/white', 'red/white', 'purple/white', 'sky/white', 'sky/white', 'white')
    for east, north, r in ((-40, -20, .12), (-18, -28, .14), (8, -18, .12), (30, -30, .14), (48, -14, .1), (-28, 4, .1), (20, 4, .1)):
        crater(m, 'purple/white', 'purple', east, north, r, 9)
    for east, north in ((-8, 36), (36, 26)):
        stand(m, ['sky', (.08, 0), (.07, .16), 'sky/white', (0, .3)], east, north, 1, 5)
    return m


def neptune():
    m = globe('neptune', 'violet/sky', 'sky', 'violet/sky', 'sky', 'sky/white', 'sky', 'violet/sky', 'sky')
    land(m, 'violet', -20, -14, .22, .01, 14)
    cloud(m, -34, 12, 1)
    cloud(m, 22, 34, 1.2)
    return ring(m, (1.36, 1.42, 'sky/white'))


def haumea():
    m = globe('haumea', 'dim', 'white', 'dim/white', 'white', 'dim')
    land(m, 'red', 26, 10, .24, .014, 12)
    for east, north, h in ((-34, 26, .34), (-26, 18, .24), (-42, 16, .2)):
        stand(m, ['purple', (.07, 0), (.07, h * .6), 'purple/white', (0, h)], east, north, 1, 5)
    m.verts = [v * (1.2, .84, .84) for v in m.verts]
    return ring(m, (1.5, 1.6, 'purple/white'))


def soon():
    """A world nobody has seen yet."""
    m = globe('soon', 'indigo/violet', 'violet', 'indigo/violet', 'violet')
    return m.text('yellow*', '?', 0, .02, -1.04, 1.5, .05)


WORLDS = dict(P0H0=earth, P0H1=moon, P0H2=station, P1H0=mars, P1H1=ceres, P2H0=alpha, P2H1=europa, P3H0=ganymede, P4H0=diner,
              P5H0=saturn, P6H0=titan, P7H0=enceladus, P8H0=triton, P9H0=neptune, P10H0=haumea, soon=soon)

# ---------------------------------------------------------------- on the map

# The light around each, from its edge outwards.
GLOW = dict(P0H0='sky', P0H1='dim', P0H2='sky/white', P1H0='orange', P1H1='steel/white', P2H0='purple', P2H1='teal/white',
            P3H0='orange/hull', P4H0='red', P5H0='yellow/orange', P6H0='orange/yellow', P7H0='sky/white', P8H0='purple/white',
            P9H0='sky', P10H0='green/teal', soon='purple')
EDGE = ((.5, .86), (.56, .5), (.66, .2), (.8, .05), (1, 0))
HOLLOW = 'P0H2', 'P2H0', 'P4H0'     # light shines through these, so it has no edge there


def rest(t):
    """Not reached yet: small, still and without light."""
    return {'World': dict(size=.84, turn=(0, -10, 0)), 'Halo': dict(size=.01)}


def awake(t):
    """Trembles, spins up, jumps out with a flash and settles where the idle clip begins."""
    shake = ease(t, (0, 0), (.26, 1), (.3, 0)) * math.sin(t * 190)
    size = ease(t, (0, .84), (.24, .74), (.42, 1.2), (.56, .94), (.7, 1.04), (.84, 1), (1, 1))
    return {'World': dict(size=size, turn=(0, ease(t, (0, -10), (.22, -24), (.62, 368), (.76, 360), (1, 360)), 7 * shake),
                          move=(.03 * shake, ease(t, (0, 0), (.24, -.06), (.44, .16), (.62, 0), (1, 0)), 0)),
            'Halo': dict(size=ease(t, (0, .01), (.28, .01), (.46, 1.5), (.66, .92), (.84, 1), (1, 1)))}


def drift(t):
    """Rocks softly in its breathing light."""
    s = math.sin(2 * math.pi * t)
    return {'World': dict(size=1, turn=(0, 9 * s, 0), move=(0, .035 * math.sin(4 * math.pi * t), 0)),
            'Halo': dict(size=wave(t, 1, 1.07, 2))}


CLIPS = {'Locked': (1.0, 1, rest), 'Unlock': (2.6, 52, awake), 'Unlocked': (9.0, 24, drift)}


def on_map(key):
    """A world in its light, with the places of its flag, its card and the visiting saucer."""
    world = Node('World', drawn(WORLDS[key], 1, 1.6), parts=[Node('Flag', None, (.3, .9, -.16), (-8, 0, -16))])
    return in_light(f'planet_{key}', world, GLOW[key], key in HOLLOW)


def in_light(name, world, hue, hollow=False, power=.4):
    light = halos((hue, 0, 0, 0, 1.9, power, .9), seg=28) if hollow else halos((hue, 0, 0, 0, 2.0, power, 1), rim=EDGE, seg=28)
    return Node(name, None, parts=[world, Node('Halo', light, (0, 0, .3)), Node('Card', None, (0, -1.36, 0)), Node('Ufo', None, (1.15, .95, -.4))])


MODELS = {f'planet_{key}': lambda name, key=key: (on_map(key), dict(reach=.35, strength=.8, clips=CLIPS)) for key in WORLDS}
