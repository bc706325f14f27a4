"""Badges of the map's regions and of the seasons, and what a season pays with."""
import math

import planets
from items import COIN, made, toy_rocket
from mesh import Model, rotation, star


def badge(m, field, rim='hull'):
    """A round-cornered shield on its point, towards the viewer."""
    corner = [(-1.0, 1.12), (-1.16, .96), (-1.16, -.2), (-.9, -.74), (0, -1.36), (.9, -.74), (1.16, -.2), (1.16, .96), (1.0, 1.12), (0, 1.26)]
    m.plate(rim, corner, 0, 0, .3, .34, .1)
    m.plate(field, [(.86 * x, .86 * y) for x, y in corner], 0, 0, .14, .12, .03)


def stars(m, hue, *spots):
    for x, y, r in spots:
        m.plate(hue, star(r, 4, .36), x, y, .02, .06, .01)


def region(field, rim, world, size, *extra):
    def draw(m):
        badge(m, field, rim)
        stars(m, 'white*', (-.66, .7, .12), (.7, .5, .09), (-.62, -.4, .08), (.5, -.62, .1))
        m.join(planets.large(world), (0, .06, -.3), size=size)
        for part in extra:
            part(m)
    return draw


def crown(m):
    low, points = .78, [(-.5, 0), (.5, 0), (.62, .56), (.28, .26), (0, .66), (-.28, .26), (-.62, .56)]
    m.plate('yellow', points, 0, low, -.5, .2, .04, (0, 0, 0))
    for x, y in ((-.62, .6), (0, .72), (.62, .6)):
        m.ball('red', x, low + y, -.5, .1, 1, 12, 8)


def haul(m):
    """Far from anywhere: a rocket on a dotted line."""
    badge(m, 'purple/dark', 'yellow')
    stars(m, 'white*', (-.66, .72, .12), (.2, .84, .08), (.66, -.3, .1))
    for k in range(5):
        t = k / 4
        m.disc('yellow*', -.78 + .62 * t, -.5 - .32 * math.sin(t * 2.6) + .3 * t, 0, .075, .06, 14, (90, 0, 0), .01)
    m.join(made(toy_rocket), (-.3, -.56, -.5), (0, 16, -42), .62)


def house(m):
    """Home is where the light is on."""
    m.box('hull', 0, -1.0, -.9, .62, .42, .4, .05)
    m.plate('orange', [(-.5, 0), (.5, 0), (0, .44)], 0, -.6, -.9, .52, .05)
    m.box('yellow*', 0, -.92, -1.12, .2, .26, .04, 0)


def frost(m):
    """A crystal of snow on the night of the north."""
    badge(m, 'sky/dark', 'white')
    m.plate('green/teal*', [(-.98, .3), (-.3, .5), (.4, .3), (.98, .56), (.98, .78), (.4, .52), (-.3, .74), (-.98, .5)], 0, 0, .06, .04, .01)
    m.plate('purple*', [(-.98, .62), (-.2, .86), (.5, .66), (.98, .9), (.96, .98), (.5, .78), (-.2, .96), (-.98, .74)], 0, 0, .06, .04, .01)
    for k in range(6):
        a = math.radians(60 * k)
        x, y = math.sin(a), math.cos(a)
        m.tube('white', (0, 0, -.3), (.86 * x, .86 * y, -.3), .09, seg=10)
        for side in (-1, 1):
            b = a + side * math.radians(52)
            m.tube('sky/white', (.48 * x, .48 * y, -.3), (.48 * x + .3 * math.sin(b), .48 * y + .3 * math.cos(b), -.3), .07, seg=8)
    m.lathe(['sky', (0, 0), (.26, 0), (.2, .12), (0, .14)], 0, 0, -.34, 6, (-90, 0, 0))


def toadstool(m, hue='red/white', size=1.0, x=0.0, y=0.0, z=0.0, lean=0):
    part = Model('toadstool')
    part.lathe(['hull', (0, -.9), (.3, -.88), (.24, -.4), (.26, .1), 'yellow/white*', (.66, .06), hue, (.92, .12), (.9, .4), (.6, .78), (0, .94)], seg=24)
    for a, up, r in ((270, 34, .17), (222, 20, .12), (318, 18, .13), (240, 62, .11), (308, 58, .12)):
        t, u = math.radians(a), math.radians(up)
        part.ball('white', .86 * math.cos(t) * math.cos(u), .22 + .7 * math.sin(u), .86 * math.sin(t) * math.cos(u), r, (1, .8, .7), 12, 7)
    m.join(part, (x, y, z), (0, 0, lean), size)


def leaf(m, x, y, z, turn, size, hue='green', rib='green/dark'):
    """Grows upwards from its foot."""
    ring = [(.24 * math.sin(math.pi * t) * (1.25 - .5 * t), .9 * t) for t in (0, .12, .28, .45, .62, .8, 1)]
    part = Model('leaf').plate(hue, ring + [(-a, b) for a, b in ring[-2:0:-1]], d=.1, r=.02)
    part.plate(rib, [(-.03, 0), (.03, 0), (.006, .74), (-.006, .74)], z=-.06, d=.05, r=.005)
    return m.join(part, (x, y, z), turn, size)


def grove(m):
    """Shining mushrooms under leaves."""
    badge(m, 'teal/dark', 'hull/yellow')
    for x, y, turn, size in ((-.5, -.62, 74, 1.2), (.5, -.62, -74, 1.2), (-.3, -.74, 112, .95), (.3, -.74, -112, .95)):
        leaf(m, x, y, -.08, (0, 0, turn), size)
    toadstool(m, 'purple', .62, -.52, -.34, -.3, 12)
    toadstool(m, 'red/white', .86, .18, -.06, -.62, -4)
    stars(m, 'yellow*', (-.6, .42, .1), (.84, .1, .08), (-.1, -1.0, .08))


def season_coins(front, edge, sign):
    def draw(m):
        coin = [{'orange/yellow': edge, 'yellow': front}.get(part, part) if isinstance(part, str) else part for part in COIN]
        for k in range(4):
            m.lathe(coin, (0, .06, -.05, .07)[k], .3 * k, (0, -.05, .04, .02)[k], 28)
        face = Model('face').lathe(coin, 0, 0, 0, 28)
        sign(face)
        m.join(face, (.75, .72, -1.0), (-72, 22, 0))
    return draw


def flake(m):
    for k in range(3):
        m.box('white', 0, .25, 0, 1.16, .12, .17, .04, (0, 60 * k + 30, 0))
    for k in range(6):
        a = math.radians(60 * k + 30)
        m.ball('white', .56 * math.cos(a), .3, .56 * math.sin(a), .12, (1, .6, 1), 10, 6)


def print_of_leaf(m):
    turn = (90, 36, 0)
    x, _, z = -.68 * rotation(turn)[:, 1]
    leaf(m, x, .3, z, turn, 1.5, 'hull/yellow')


SHIELD = (0, -12, 0)
ITEMS = {
    'regions/region_00': (lambda: made(region('sky/dark', 'hull', planets.earth, .8, house)), SHIELD),
    'regions/region_01': (lambda: made(region('red/dark', 'orange/yellow', planets.mars, .84)), SHIELD),
    'regions/region_02': (lambda: made(region('purple/dark', 'hull', planets.jupiter, .84, crown)), SHIELD),
    'regions/region_03': (lambda: made(haul), SHIELD),
    'regions/region_04': (lambda: made(region('violet/purple', 'yellow', planets.saturn, .64)), SHIELD),
    'regions/region_05': (lambda: made(region('indigo', 'sky', planets.neptune, .8)), SHIELD),
    'seasons/frost_icon': (lambda: made(frost), SHIELD),
    'seasons/grove_icon': (lambda: made(grove), SHIELD),
    'seasons/frost_coins': (lambda: made(season_coins('sky', 'sky/dark', flake)), (0, 0, 0)),
    'seasons/grove_coins': (lambda: made(season_coins('green', 'green/dark', print_of_leaf)), (0, 0, 0)),
}
