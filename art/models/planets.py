"""Planets of radius one, and stars."""
import math
import random

import numpy as np

from mesh import Model


def planet(bands, ring=None, seg=32, n=24):
    """A striped ball of radius one; bands run from the south pole to the north."""
    m = Model('planet')
    profile = []
    for j in range(n + 1):
        a = math.pi * (j / n - .5)
        profile += [bands[min(len(bands) - 1, int((j - 1) / n * len(bands)))] if j else bands[0],
                    (math.cos(a) if 0 < j < n else 0, math.sin(a))]
    m.lathe(profile, seg=seg, turn=(-20, 0, 18))
    if ring:
        for inner, outer, hue in ((1.32, 1.5, ring), (1.54, 1.8, ring + '/violet')):
            m.lathe([hue, (inner, 0), (outer - .03, .02), (outer, 0), (outer - .03, -.02), (inner, 0)], seg=2 * seg,
                    turn=(-20, 0, 18))
    return m


def grow(m, hue, east, north, low, high, r, r2, seg=8):
    """Something standing on a planet's surface: a cone, a mast, a trunk."""
    a, b = math.radians(east), math.radians(north)
    out = np.array([math.sin(a) * math.cos(b), math.sin(b), -math.cos(a) * math.cos(b)])
    m.tube(hue, out * low, out * high, r, r2, seg, False, hue)
    return out * high


def worlds():
    """The five planets of the universe map."""
    rng = random.Random(4)
    moon = planet(('dim/edge', 'dim', 'dim', 'shade', 'dim', 'shade'))
    for east, north, r in ((-30, 10, .2), (12, -28, .26), (38, 22, .16), (-8, 42, .13), (-52, -24, .15), (45, -12, .1)):
        grow(moon, 'shade', east, north, .93, 1.03, r * 1.3, r * 1.1, 14)
        grow(moon, 'edge/dim', east, north, .93, 1.034, r * .85, r * .85, 14)
    for east, north, r in ((12, 60, .2), (40, 56, .14)):       # the home base
        moon.ball('hull', *grow(moon, 'steel', east, north, .9, 1.0, r * 1.1, r * 1.1, 14), r, 1, 14, 8)
    moon.ball('red*', *grow(moon, 'orange', 28, 72, .95, 1.42, .035, .02), .05, 1, 8, 5)

    forest = planet(('sky', 'sky', 'teal', 'green', 'green', 'sky', 'sky', 'green', 'green', 'hull'))
    for spot_east, spot_north, trees in ((-40, 36, 5), (26, 44, 6), (-10, 32, 4), (52, 34, 3)):
        for _ in range(trees):
            grow(forest, rng.choice(('green/teal', 'teal', 'teal/dark')), spot_east + rng.gauss(0, 8),
                 spot_north + rng.gauss(0, 5),
                 .98, 1.2 + .06 * rng.random(), .085, .01, 8)
    for east, north in ((-46, -16), (22, 10), (34, -34)):
        for k in range(3):
            spot = grow(forest, 'white', east + 8 * k, north + (0, 3, -1)[k], 1.1, 1.13, .01, .01, 4)
            forest.ball('white', *spot, (.1, .15, .1)[k], (1.2, .75, 1), 10, 6)

    desert = planet(('red/orange', 'orange', 'orange/yellow', 'orange', 'red/orange', 'orange', 'orange/yellow',
                     'orange'))
    for east, north, r, h in ((-35, 30, .2, .14), (-12, 44, .12, .2), (25, 10, .24, .1), (46, 34, .14, .18),
                              (-20, -22, .16, .12),
                              (30, -34, .12, .1), (10, 64, .13, .14)):
        grow(desert, 'red/orange', east, north, .93, 1 + h * .6, r * 1.2, r * .9, 9)
        grow(desert, 'orange/yellow', east, north, 1 + h * .6, 1.0 + h, r * .88, r * .74, 9)

    ice = planet(('sky', 'sky/white', 'white', 'sky/white', 'sky', 'sky/white', 'white', 'white'))
    for spot_east, spot_north in ((-30, 34), (34, 12), (-12, -26), (15, 66)):
        for k, (de, dn, r, h) in enumerate(((0, 0, .1, .34), (9, 5, .07, .22), (-9, 4, .075, .18), (2, -8, .06, .14))):
            where = ('teal/white', 'white', 'sky/white', 'white')[k], spot_east + de, spot_north + dn
            grow(ice, *where, .95, 1 + h * .6, r, r, 6)
            grow(ice, *where, 1 + h * .6, 1 + h, r, .01, 6)

    giant = planet(('violet/purple', 'purple', 'purple/orange', 'purple', 'dim/purple', 'purple', 'purple/orange',
                    'violet/purple'), 'yellow/dim')
    giant.ball('orange/hull', -.3, -.42, -.82, .19, (1.5, .8, .5), 14, 8, (0, 0, 18))
    return moon, forest, desert, ice, giant


def stars(count, width, height, seed=1, size=.3):
    """Small bright diamonds on a far plane."""
    rng = random.Random(seed)
    m = Model('stars', smooth=False)
    for _ in range(count):
        x, y = rng.uniform(-width, width) / 2, rng.uniform(-height, height) / 2
        s = size * rng.choice((.35, .5, .5, .7, 1))
        hue = rng.choice(('white*', 'white*', 'dim*', 'sky/white*', 'yellow/white*'))
        m.add([(x - s, y, 0), (x, y - s, 0), (x + s, y, 0), (x, y + s, 0)], [[0, 1, 2, 3]], hue)
    return m
