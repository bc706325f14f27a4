"""What is carried, stacked and stored."""
import math

from mesh import Model, star

BOLT = [(.12, 1), (-.52, -.12), (-.08, -.12), (-.22, -1), (.52, .2), (.06, .2), (.4, 1)]


def crate():
    m = Model('crate')
    m.box('orange', 0, .05, 0, .84, .72, .84, .06)
    m.box('hull', 0, .7, 0, .92, .16, .92, .05)
    m.box('dark', 0, 0, 0, .88, .12, .88, .04)
    for turn in (0, 90, 180, 270):
        s, c = math.sin(math.radians(turn)), math.cos(math.radians(turn))
        m.box('hull', s * .42, .26, -c * .42, .34, .28, .05, .02, (0, turn, 0))
    return m


def canister():
    m = Model('canister')
    m.lathe(['dark', (0, 0), (.34, 0), (.4, .06), 'steel', (.4, .16), (.36, .2), 'sky', (.36, .62),
             'steel', (.4, .66), (.4, .78), 'hull', (.34, .88), (.14, .92), 'orange', (.14, 1.02), (0, 1.02)], seg=12)
    for a in range(4):
        t = math.radians(45 + 90 * a)
        m.box('hull', .37 * math.cos(t), .14, .37 * math.sin(t), .1, .56, .1, .03, (0, 45, 0))
    return m


def bone(hue='hull'):
    m = Model('bone').tube(hue, (-.2, 0, 0), (.2, 0, 0), .055, seg=7, round=False)
    for x in (-.22, .22):
        for y in (-.065, .065):
            m.ball(hue, x, y, 0, .085, 1, 7, 5)
    return m


def cash():
    """A bundle of notes, its star on top."""
    m = Model('cash')
    for k in range(3):
        m.box(('purple', 'purple/white')[k % 2], .02 * (k - 1), .13 * k, 0, .98, .13, .6, .03)
    for side in (-1, 1):
        m.box('purple/white', 0, .38, side * .21, .84, .025, .05, 0)
    m.box('hull', 0, -.02, 0, .4, .44, .65, .03)
    m.plate('violet/purple', star(.17), 0, .43, 0, .05, .01, (-90, 0, 0))
    return m


def coin_drop():
    """The hard currency to be picked up: a bundle that shows its face."""
    return Model('coin_drop').join(cash(), (0, .42, .18), (-58, 0, 0), 1.05)


def pile(one, *spots):
    """Things on each other: (x, y, z, size, turn) each."""
    m = Model('pile')
    for x, y, z, size, turn in spots:
        m.join(one, (x, y, z), (0, turn, 0), size)
    return m


def battery(hue='charge'):
    m = Model('battery')
    m.lathe(['hull', (0, 0), (.34, 0), (.4, .06), (.4, .3), 'dark', (.35, .32),
             hue + '*', (.35, .38), (.35, 1.28), 'dark', (.35, 1.34),
             'hull', (.4, 1.36), (.4, 1.62), (.34, 1.7),
             'steel', (.15, 1.7), (.15, 1.84), (.1, 1.88), (0, 1.88)], seg=14)
    m.plate('white*', [(x * .34, y * .34) for x, y in BOLT], 0, .84, -.37, .06, .01)
    return m
