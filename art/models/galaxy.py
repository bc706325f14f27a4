"""What lies between the worlds of the universe map: paths of stars, dust, a flag, a rocket on its way."""
import math
import random

from gltf import Node
from mesh import Model, halos, star
from moves import TAU, ease, wave

# ---------------------------------------------------------------- the path from one world to the next

MARKS = 'dot dot star dot dot dot star dot dot'.split()
LENGTH = 2.4


def mark(kind):
    """Flat, towards the viewer."""
    m = Model('mark')
    r, corners = (.055, 10) if kind == 'dot' else (.15, 8)
    ring = star(r, 4, .36) if kind == 'star' else [(r * math.cos(TAU * k / corners), r * math.sin(TAU * k / corners))
                                                   for k in range(corners)]
    return m.add([(x, y, 0) for x, y in ring], [list(range(len(ring)))[::-1]], 'yellow*')


def star_path():
    """Along x, its middle at the origin; the marks light up from the left."""
    parts = []
    for k, kind in enumerate(MARKS):
        shine = [Node(f'Shine{k}', halos(('yellow/orange', 0, 0, .02, .34, .5, 1), seg=8))] if kind == 'star' else []
        parts.append(Node(f'Mark{k}', mark(kind), (LENGTH * (k / (len(MARKS) - 1) - .5), 0, 0), parts=shine))
    return Node('star_path', None, parts=parts)


def marks(size, turn=lambda t, k: 0):
    """A pose from the size and turn of every mark; k runs from 0 to 1 along the path."""
    def pose(t):
        return {f'Mark{n}': dict(size=size(t, n / (len(MARKS) - 1)),
                                 turn=(0, 0, turn(t, n / (len(MARKS) - 1)) if kind == 'star' else 0)) for n, kind in enumerate(MARKS)}
    return pose


def lit(t, k):
    start = .08 + .62 * k
    return ease(t, (start, .01), (start + .09, 1.75), (start + .18, .85), (start + .24, 1))


PATH = {'Locked': (1.0, 1, marks(lambda t, k: .6)),
        'Unlock': (2.4, 60, marks(lit, lambda t, k: ease(t, (.08 + .62 * k, -180), (.3 + .62 * k, 0)))),
        'Unlocked': (3.0, 24, marks(lambda t, k: 1 + .28 * max(0, math.sin(TAU * (t - .6 * k))) ** 3))}


# ---------------------------------------------------------------- a cloud before what nobody has seen

def nebula():
    """Three banks of soft light full of dust; each carries a place for a picture of clouds."""
    rng = random.Random(21)
    parts = []
    for n, (x, y) in enumerate(((-1.5, .35), (.1, -.3), (1.6, .3))):
        puffs = [('dim', rng.gauss(0, .9), rng.gauss(0, .4), .01 * k, rng.uniform(1.1, 1.9), rng.uniform(.03, .06), .72) for k in range(6)]
        dust = Model(f'Dust{n + 1}')
        for _ in range(26):
            a, b, s = rng.gauss(0, 1.1), rng.gauss(0, .5), rng.choice((.018, .018, .026, .045))
            dust.add([(a - s, b, 0), (a, b - s, 0), (a + s, b, 0), (a, b + s, 0)], [[0, 3, 2, 1]], rng.choice(('white*', 'dim*', 'sky/white*')))
        parts.append(Node(f'Bank{n + 1}', halos(*puffs, seg=14), (x, y, .1 * n),
                          parts=[Node(dust.name, dust, (0, 0, -.1)), Node(f'Cloud{n + 1}', None, (0, 0, .05))]))
    return Node('nebula', None, parts=parts)


SIDES = (-1, 0, 1)


def hang(t):
    return {f'Bank{n + 1}': dict(move=(.14 * math.sin(TAU * (t + n / 3)), .07 * math.cos(TAU * (t + n / 3)), 0),
                                 turn=(0, 0, 3 * math.sin(TAU * (t + n / 3)))) for n in range(3)}


def part(t):
    """Draws a breath, then tears open from the middle and thins out until nothing is left."""
    out = {}
    for n, side in enumerate(SIDES):
        away = ease(t, (0, 0), (.18, -.12), (.95, 1), (1, 1))
        start = hang(0)[f'Bank{n + 1}']
        flat = ease(t, (0, 1), (.18, .94), (.6, 1.3), (.98, .01), (1, .01))
        out[f'Bank{n + 1}'] = dict(move=(start['move'][0] + 2.6 * side * away, start['move'][1] + (.9 if side else -1.3) * away, 0),
                                   turn=(0, 0, start['turn'][2] - 40 * (side or .6) * away), size=flat)
    return out


def gone(t):
    return {f'Bank{n + 1}': dict(size=.01) for n in range(3)}


CLOUD = {'Locked': (14.0, 28, hang), 'Unlock': (2.8, 42, part), 'Unlocked': (1.0, 1, gone)}


# ---------------------------------------------------------------- small things

def flag():
    """Stands on a world whose hangar works; the cloth hangs in four strips."""
    pole = Model('flag')
    pole.tube('hull', (0, -.06, 0), (0, .62, 0), .018, seg=6, round=False)
    pole.ball('yellow', 0, .64, 0, .036, 1, 8, 5)
    wide, high, node = .115, .25, None
    for k in reversed(range(4)):
        cloth = Model(f'Cloth{k + 1}')
        low = .012 * k
        cloth.box('red' if k % 2 else 'red/orange', wide / 2, -high + low / 2, 0, wide + .004, high - low, .022, 0)
        if k == 1:
            cloth.plate('yellow/white', star(.075), wide * .5, -high / 2, -.018, .012, .002)
        node = Node(cloth.name, cloth, (wide if k else .014, 0 if k else .6, 0), parts=[node] if node else [])
    return Node('flag', pole, parts=[node])


def fly(t):
    return {f'Cloth{k + 1}': dict(turn=(0, (8 + 9 * k) * math.sin(TAU * (t - .17 * k)) * (.5 if k == 0 else 1), 0)) for k in range(4)}


def plant(t):
    """Drops from above, shivers and unfolds."""
    shiver = ease(t, (.3, 0), (.34, 1), (.7, 0)) * math.sin(t * 60)
    out = {'flag': dict(move=(0, ease(t, (0, 1.1), (.3, 0), (1, 0)), 0), turn=(0, 0, 12 * shiver), size=ease(t, (0, .01), (.16, 1), (1, 1)))}
    for k in range(4):
        fold = ease(t, (.34, 1), (.62, 0), (1, 0))
        rest = fly(0)[f'Cloth{k + 1}']['turn'][1]
        out[f'Cloth{k + 1}'] = dict(turn=(0, rest * (1 - fold) + (160 if k % 2 else -160) * fold * (.5 if k == 0 else 1), 0))
    return out


def tiny_rocket():
    """Flies upwards, as long as a world is high; its flame is a part of its own."""
    m = Model('Hull')
    m.lathe(['dark', (.1, .02), 'steel', (.17, .1), 'hull', (.25, .14), (.28, .5), (.26, .72), 'red', (.2, .92), (.1, 1.1), (0, 1.18)], seg=9)
    for hue, r, z in (('orange', .13, -.285), ('sky', .085, -.3)):      # its window
        m.add([(r * math.cos(TAU * k / 8), .5 + r * math.sin(TAU * k / 8), z) for k in range(8)], [list(range(8))[::-1]], hue)
    for a in (-90, 30, 150):
        m.plate('red', [(.2, .12), (.42, -.1), (.46, .16), (.25, .46)], d=.07, r=.01, turn=(0, a, 0))
    flame = Model('Flame')
    flame.lathe(['orange*', (0, -.5), (.13, -.1), (0, .06)], seg=7)
    flame.lathe(['yellow*', (0, -.3), (.08, -.06), (0, .05)], 0, 0, -.07, seg=5)
    shine = Node('Halo', halos(('yellow/orange', 0, -.16, 0, .62, .6, 1.2), seg=10))
    return Node('tiny_rocket', None, parts=[Node('Hull', m), Node('Flame', flame, parts=[shine])])


def burn(t):
    return {'Flame': dict(size=1 + .22 * math.sin(2 * TAU * t) + .1 * math.sin(5 * TAU * t)),
            'Hull': dict(turn=(0, 0, 2.5 * math.sin(TAU * t)))}


MODELS = {
    'star_path': lambda name: (star_path(), dict(clips=PATH)),
    'nebula': lambda name: (nebula(), dict(clips=CLOUD)),
    'flag': lambda name: (flag(), dict(reach=.1, clips={'Unlock': (1.4, 42, plant), 'Unlocked': (1.6, 16, fly)})),
    'tiny_rocket': lambda name: (tiny_rocket(), dict(reach=.2, strength=.7, clips={'Fly': (.6, 18, burn)})),
}
