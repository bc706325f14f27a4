"""What people hang under their storeys' edges: another thing in every region, in the colours of the place.

The middle is often behind a button, so both ends look finished by themselves.
"""
import math
import random

from gltf import Node
from mesh import Model
from tower import LEFT, WIDE

TOP, FRONT = 3.6, -1.96       # the lower edge of the slab overhead


def flat(m, hue, *points, z=FRONT):
    """A thin thing that is seen from the front; its corners run counter-clockwise."""
    m.add([(x, y, z) for x, y in points], [list(range(len(points)))[::-1]], hue)


def spread(count, inset=.3):
    """Middles of equal parts of the edge."""
    return [LEFT + inset + (WIDE - 2 * inset) * (k + .5) / count for k in range(count)]


def drop(x, long):
    """How far something may hang down there: not over the storey's number."""
    return min(long, .22) if -3.85 < x < -2.75 else long


def sag(x, swags=3, deep=.16):
    """How low a cord hangs there."""
    return TOP - deep * math.sin(math.pi * ((x - LEFT) / WIDE * swags % 1))


def cord(m, swags=3, parts=12):
    ends = [LEFT + .06 + (WIDE - .12) * k / parts for k in range(parts + 1)]
    for a, b in zip(ends, ends[1:]):
        ya, yb = sag(a, swags), sag(b - 1e-6, swags)
        flat(m, 'dark', (a, ya - .03), (b, yb - .03), (b, yb + .02), (a, ya + .02))


def flags(m):
    """Somebody always has something to celebrate."""
    cord(m)
    for k, x in enumerate(spread(15, .1)):
        y = sag(x)
        flat(m, ('cloth', 'cloth2', 'trim')[k % 3], (x - .18, y), (x, y - drop(x, .4)), (x + .18, y), z=FRONT - .02)


def streamers(m):
    """They show where the wind comes from."""
    rng = random.Random(3)
    for k, x in enumerate(spread(11, .2)):
        long, drop = rng.uniform(.5, .72), rng.uniform(.2, .36)
        flat(m, ('cloth', 'cloth2')[k % 2], (x - .1, TOP + .04), (x - .02, TOP - .14), (x + long * .55, TOP - drop), (x + long, TOP - drop * .72),
             (x + long * .5, TOP - drop * .35), (x + .1, TOP + .04), z=FRONT - .01 * (k % 2))


def awning(m):
    """Keeps the sun off the crews."""
    count = 15
    wide = WIDE / count
    for k in range(count):
        hue, a, b = ('cloth', 'cloth2')[k % 2], LEFT + k * wide, LEFT + (k + 1) * wide
        low, out = TOP - .16, FRONT - .46
        m.add([(a, TOP + .12, FRONT), (b, TOP + .12, FRONT), (b, low, out), (a, low, out)], [[0, 1, 2, 3]], hue)
        flat(m, hue, (a, low), (a + wide * .2, low - .16), (b - wide * .2, low - .16), (b, low), z=out)


def bulbs(m):
    """A string of lamps."""
    cord(m)
    for x in spread(12, .1):
        y = sag(x) - .14
        flat(m, 'bulb*', (x - .13, y), (x, y - .17), (x + .13, y), (x, y + .17), z=FRONT - .03)


def lanterns(m):
    """One for each shaft of the mine."""
    cord(m, swags=4)
    for k, x in enumerate((-3.95, -2.28, -.58, 1.14, 2.58)):
        y = sag(x, 4) - .05
        m.lathe(['dark', (.07, 0), 'bulb*', (.15, .06), (.15, .26), 'cloth', (.18, .27), (0, .4)], x, y - .4, FRONT - .06, 6)


def tubes(m):
    """Nobody turns them off, for nobody knows where the switch is."""
    steps, high = 24, (TOP - .06, TOP - .3)
    for hue, shift, z in (('trim*', 0, FRONT), ('bulb*', 1, FRONT - .02)):
        ends = [(LEFT + .08 + (WIDE - .16) * k / steps, high[(k + shift) % 2]) for k in range(steps + 1)]
        for (a, ya), (b, yb) in zip(ends, ends[1:]):
            flat(m, hue, (a, ya - .035), (b, yb - .035), (b, yb + .035), (a, ya + .035), z=z)


def icicles(m):
    """Grown since the last rocket left."""
    rng = random.Random(8)
    for k, x in enumerate(spread(19, .05)):
        h, w = rng.uniform(.16, .62) * (1 if k % 3 else .5), rng.uniform(.1, .17)
        tip = (x + rng.uniform(-.02, .02), TOP - drop(x, h), FRONT)
        m.add([(x - w, TOP + .06, FRONT), (x + w * .2, TOP + .06, FRONT - .1), (x + w, TOP + .06, FRONT), tip], [[0, 1, 3]], 'cloth')
        m.add([(x + w * .2, TOP + .06, FRONT - .1), (x + w, TOP + .06, FRONT), tip], [[0, 1, 2]], 'cloth2')


def vines(m):
    """Planted by the first crew, watered by all the others."""
    rng = random.Random(5)
    for k, x in enumerate(spread(17, .1)):
        long = 1 if drop(x, 1) < 1 else 1 + (k * 5 + 1) % 3
        for j in range(long):
            y, lean, s = TOP + .06 - .17 * j, rng.uniform(-.07, .07), .15 - .02 * j
            flat(m, ('leaf', 'leaf2')[(j + k) % 2], (x + lean - s, y), (x + lean, y - .2), (x + lean + s, y), (x + lean, y + .1), z=FRONT - .02 * j)
        if k % 3 == 1:
            y = TOP - .02
            flat(m, ('cloth', 'cloth2')[k // 3 % 2], *((x + .1 * math.cos(a * math.pi / 3), y + .1 * math.sin(a * math.pi / 3)) for a in range(6)),
                 z=FRONT - .08)


STYLES = (flags, streamers, awning, bulbs, lanterns, tubes, icicles, vines)


def hung(draw):
    m = Model(draw.__name__)
    draw(m)
    return m


MODELS = {f'eaves_{draw.__name__}': lambda name, draw=draw: (Node(name, hung(draw)), dict(reach=.3, strength=.5, front=.3)) for draw in STYLES}
