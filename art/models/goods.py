"""What is carried, stacked and stored."""
import math

from mesh import Model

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
