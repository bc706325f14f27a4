"""What the sponsors of the game's own world sell."""
import math

from mesh import Model, star


def noodles():
    """A bowl that would rather fly."""
    m = Model('noodles')
    m.lathe(['red', (0, 0), (.62, 0), (.7, .12), (1.24, .8), (1.42, 1.3), 'white', (1.46, 1.32), (1.46, 1.44), (1.36, 1.46), 'yellow', (1.3, 1.34), (0, 1.34)], seg=40)
    for k in range(5):
        m.torus('yellow', .12 * math.sin(2 * k), 1.4 + .03 * k, .1 * math.cos(3 * k), .3 + .18 * k, .085, 32, 8, (4 * k - 6, 0, 5 - 3 * k))
    m.ball('white', .5, 1.56, -.5, .36, (1, .8, 1), 20, 12)
    m.ball('orange', .52, 1.66, -.66, .2, (1, .8, 1), 16, 10)
    m.disc('white', -.62, 1.46, -.5, .28, .1, 20, (70, 20, 0))
    m.torus('red', -.64, 1.52, -.58, .12, .03, 16, 6, (-20, 20, 0))
    for x, lean in ((-.2, 24), (.12, 30)):        # chopsticks
        m.tube('orange', (x, 1.4, .5), (x + 1.5 * math.sin(math.radians(lean)) + .5, 3.3, .9), .06, .08, 10)
    for x, y, r in ((-1.0, 2.2, .2), (-.35, 2.75, .14), (-1.35, 2.9, .1)):      # what has got away
        m.torus('yellow', x, y, 0, r, .06, 20, 8, (60, 20 * x, 30))
    m.plate('yellow', star(.3), 0, .72, -1.2, .1, .03, (-32, 0, 0))
    return m


def boot(m, x, turn):
    b = Model('boot')
    b.box('sky', 0, .42, .22, .92, 1.5, 1.0, .2)
    b.box('sky', 0, .4, -.38, .94, .72, 1.5, .26)
    b.box('hull', 0, 1.72, .22, 1.06, .34, 1.14, .12)
    b.box('dark', 0, .12, -.24, 1.06, .34, 1.96, .1)
    b.box('orange', 0, 1.02, .1, 1.0, .16, 1.12, .05)
    b.box('orange', 0, .66, -.6, 1.0, .16, .5, .05)
    for z in (-.8, .3):
        b.lathe(['yellow*', (0, -.16), (.2, -.1), (.26, .12), (0, .12)], 0, .02, z, 20)
    m.join(b, (x, 0, 0), (0, turn, 0))


def boots():
    m = Model('boots')
    boot(m, -.66, 24)
    boot(m, .72, 42)
    return m


def lamp():
    """A moon on its ring."""
    m = Model('lamp')
    m.lathe(['purple', (0, 0), (.8, 0), (.86, .1), (.7, .28), (.24, .4), (.16, .7), (0, .7)], seg=36)
    m.ball('yellow*', 0, 1.72, 0, 1.02, 1, 40, 24)
    for x, y, r in ((-.4, 2.06, .2), (.34, 1.5, .26), (.1, 2.3, .13), (-.5, 1.34, .14)):
        z = -math.sqrt(max(0, 1.0 - x * x - (y - 1.72) ** 2))
        m.ball('orange/yellow*', x, y, z, r, (1, 1, .3), 18, 10, (math.degrees((y - 1.72)), -math.degrees(x), 0))
    m.torus('teal', 0, 1.72, 0, 1.5, .07, 56, 10, (14, 0, -18))
    m.ball('hull', -1.38, 2.0, -.46, .2, 1, 20, 12)
    return m


def wipes():
    """A bottle, and a helmet's visor that has met it."""
    m = Model('wipes')
    m.lathe(['teal', (0, 0), (.6, 0), (.68, .08), (.68, 1.3), (.56, 1.6), (.26, 1.78), 'hull', (.26, 2.0), (0, 2.0)], -.9, 0, .2, 36)
    m.box('hull', -.9, 1.98, .05, .36, .36, .9, .08)
    m.box('red', -.9, 1.6, -.42, .2, .46, .16, .05, (-16, 0, 0))
    m.plate('white', star(.34), -.9, .74, -.5, .1, .03)
    m.ball('hull', .75, .95, .2, .98, 1, 40, 24)
    m.ball('dark', .68, .98, -.16, .8, (1, .84, 1), 36, 20)
    m.ball('white*', .36, 1.3, -.82, .16, (1.5, .7, .3), 16, 8, (0, 0, 35))
    for x, y, r in ((1.5, 2.2, .3), (.86, 2.5, .2), (1.75, 1.7, .15)):
        m.plate('yellow*', star(r, 4, .36), x, y, -.5, .1, .02)
    return m


SPONSORS = dict(noodles=(noodles, (0, 14, -8)), boots=(boots, (0, 0, 0)), lamp=(lamp, (0, 0, 0)), wipes=(wipes, (0, 8, 0)))
