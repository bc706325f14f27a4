"""One tall thing for every place, to know it by from afar. Each stands on the origin, up to nine high and three wide."""
import math

from mesh import Model, star


def lighthouse(m):
    """Red and white on its rock, the lamp lit."""
    for x, z, r in ((0, 0, 1.5), (1.1, -.5, .7), (-1.2, -.3, .6)):
        m.ball('steel', x, -.1, z, r, (1, .6, 1), 8, 5, (0, 40 * r, 0))
    profile = [(1.0, .5)]
    for k in range(5):
        profile += [('red', 'hull')[k % 2], (.92 - .07 * k, 1.5 + k)]
    m.lathe(['red', *profile, 'dark', (.86, 5.5), (.86, 5.7), 'yellow/white*', (.46, 5.7), (.46, 6.6), 'red', (.74, 6.6), (.3, 7.2), (0, 7.5)],
            seg=14)
    m.box('dark', 0, .6, -.9, .4, .8, .2, .05)
    for y in (2.4, 3.9):
        m.box('yellow*', 0, y, -.82 + .05 * y, .22, .36, .12, 0)


def great_dish(m):
    """Listens to everybody."""
    m.lathe(['steel', (1.3, 0), (1.1, .4), 'hull', (.6, .5), (.42, 3.4), 'orange', (.5, 3.5), (.5, 3.9), (0, 4)], seg=10)
    turn = (-50, -24, 0)
    m.lathe(['steel', (.2, -.3), (.9, 0), 'hull', (2.1, .9), (2.2, 1.0), 'dim', (2.06, 1.0), (1.2, .42), (0, .2)], 0, 4.4, 0, 18, turn)
    m.tube('steel', (0, 4.5, 0), (-.75, 6.0, -1.6), .07, seg=5, round=False)
    m.ball('red*', -.78, 6.06, -1.68, .2, 1, 8, 5)


def dock(m):
    """A mast with docking arms and sails of solar cells."""
    m.lathe(['dark', (1.1, 0), (.9, .5), 'hull', (.45, .6), (.45, 7.4), 'teal', (.6, 7.5), (.6, 7.9), 'hull', (.3, 8.4), (0, 8.6)], seg=10)
    for k, y in enumerate((2.6, 4.6, 6.4)):
        for side in (-1, 1):
            m.tube('steel', (0, y, 0), (side * .8, y, 0), .07, seg=5, round=False)
            m.box('sky/dark', side * 1.4, y - .7, 0, 1.2, 1.4, .08, .02)
            for j in (-1, 1):
                m.box('sky', side * 1.4 + .28 * j, y - .58, -.06, .46, 1.16, .04, 0)
        m.box('yellow*', 0, y + .7, -.44, .3, .3, .08, 0)


def drill(m):
    """A flat-topped rock with a drill on it."""
    m.lathe(['rim', (2.0, -.2), (1.6, 2.2), 'soil2', (1.66, 2.3), (1.5, 3.5), 'rim', (1.56, 3.6), (1.3, 4.4), 'orange/yellow', (0, 4.5)], seg=9)
    for x in (-.8, .8):
        m.tube('yellow', (x, 4.4, -.4), (0, 8.4, 0), .1, seg=5, round=False)
        m.tube('yellow', (x, 4.4, .5), (0, 8.4, 0), .1, seg=5, round=False)
    for y, w in ((5.6, 1.1), (6.9, .64)):
        m.box('hull', 0, y, -.1, w, .12, .5, 0)
    m.lathe(['steel', (.2, 4.4), (.2, 7.4), 'teal', (.34, 7.4), (.34, 8.1), (0, 8.2)], seg=8)
    m.ball('red*', 0, 8.6, 0, .16, 1, 8, 5)


def quarry(m):
    """A headframe over its shaft, and the wheel that lifts the carts."""
    m.lathe(['rim', (1.9, -.1), (1.5, .7), 'dark', (1.1, .72), (0, .5)], seg=10)
    for x, z in ((-.9, -.7), (.9, -.7), (-.9, .7), (.9, .7)):
        m.tube('green', (x * 1.3, .3, z), (x * .5, 6.4, z * .6), .13, seg=5, round=False)
    for y, w in ((2.2, 2.0), (4.2, 1.5)):
        m.box('steel', 0, y, -.6, w, .16, .14, 0)
    m.box('hull', 0, 6.3, 0, 1.7, .3, 1.4, .08)
    m.torus('yellow', 0, 7.5, -.1, .9, .13, 16, 5, (90, 0, 0))
    for a in (0, 60, 120):
        t = math.radians(a)
        m.tube('steel', (-.85 * math.cos(t), 7.5 - .85 * math.sin(t), -.1), (.85 * math.cos(t), 7.5 + .85 * math.sin(t), -.1), .05, seg=4,
               round=False)
    m.tube('dark', (.82, 7.4, -.1), (.3, 1, -.1), .03, seg=4, round=False)
    m.box('orange', .26, 1.5, -.1, .8, .7, .7, .08)


def neon(m):
    """A lit tower of signs in an endless night."""
    m.box('dark', 0, 0, 0, 1.5, 8.4, 1.0, .08)
    m.box('purple', 0, 8.3, 0, 1.8, .3, 1.3, .08)
    m.torus('teal*', 0, 7.1, -.56, .52, .09, 16, 4, (90, 0, 0))
    m.plate('trim*', star(.32), 0, 7.1, -.58, .06, .01)
    for k, (hue, w) in enumerate((('trim*', 1.2), ('yellow*', .8), ('teal*', 1.1), ('trim*', .6), ('purple*', 1.2))):
        m.box(hue, -.6 + w / 2, 5.7 - .62 * k, -.54, w, .3, .08, 0)
    for k in range(3):
        m.plate('yellow*', [(-.4, .22), (0, -.22), (.4, .22), (.4, .46), (0, .02), (-.4, .46)], 0, 2.2 - .6 * k, -.56, .08, .01)
    m.tube('steel', (.5, 8.5, 0), (.5, 9.5, 0), .05, seg=4, round=False)
    m.ball('red*', .5, 9.5, 0, .14, 1, 8, 5)


def needle(m):
    """Ice that the sea below has pushed up, with light in it."""
    m.lathe(['sky/white', (1.5, -.2), (1.1, 1.2), 'white', (.9, 4.0), 'sky/white', (.6, 6.6), 'white', (0, 9.2)], seg=5, turn=(0, 20, 3))
    for x, z, h, lean in ((-1.2, -.5, 4.4, 14), (1.15, -.3, 5.2, -12), (.3, -1.1, 2.6, -5)):
        m.lathe(['teal/white', (.6, -.2), (.5, h * .6), 'white', (0, h)], x, 0, z, 5, (0, 30 * x, lean))
    m.torus('orange', 0, 3.4, 0, 1.12, .1, 14, 5, (0, 0, 3))
    for k in range(7):
        t = 2 * math.pi * (k + .5) / 7
        m.ball('yellow*', 1.2 * math.cos(t), 3.4, 1.2 * math.sin(t), .12, 1, 6, 4)


def gate(m):
    """Two ridges of rock joined by an arch of crystal."""
    for side, h in ((-1, 7.6), (1, 6.6)):
        m.lathe(['rim', (.95, -.2), (.72, h * .4), 'soil2', (.76, h * .42), (.5, h * .8), 'teal', (.42, h * .82), (0, h)], side * 1.05, 0, 0, 6,
                (0, 20, -side * 5))
    m.torus('teal/white', 0, 4.4, 0, .95, .17, 14, 5, (90, 0, 0))
    m.ball('teal*', 0, 4.4, 0, .34, (1, 1.4, 1), 6, 4)


def milkshake(m):
    """The diner's sign can be read from the next star."""
    m.lathe(['steel', (1.0, 0), (.9, .3), (.2, .5), (.2, 3.2), 'hull', (.6, 3.3), 'teal', (.74, 3.8), 'hull/yellow', (.86, 4.8), 'trim', (1.0, 5.9),
             'hull', (1.16, 6.0), (1.16, 6.3), 'red/white', (1.0, 6.4), (.84, 7.0), 'white', (.9, 7.1), (.5, 7.8), (0, 8.1)], seg=14)
    m.ball('red', 0, 8.3, 0, .34, 1, 10, 6)
    m.tube('yellow', (.4, 6.6, -.2), (.9, 9.2, -.2), .1, seg=6, round=False)
    for k in range(10):
        t = 2 * math.pi * (k + .5) / 10
        m.ball('yellow*', 1.2 * math.cos(t), 6.15, 1.2 * math.sin(t), .12, 1, 6, 4)


def arrow(m):
    """This way, and park where you like."""
    m.tube('steel', (0, 0, 0), (0, 6.6, 0), .16, seg=6, round=False)
    points = [(-1.5, -.1), (.9, -.1), (.9, -.8), (2.0, .6), (.9, 2.0), (.9, 1.3), (-1.5, 1.3)]
    m.plate('red', points, -.3, 6.4, -.2, .4, .08, (0, 180, 0))
    for k in range(5):
        m.ball('yellow*', 1.3 - .56 * k, 7.0, -.5, .17, 1, 6, 4)
    for y, w, hue in ((5.0, 2.6, 'trim*'), (4.0, 2.0, 'teal*'), (3.2, 2.4, 'yellow*')):
        m.box('dark', 0, y - .1, -.1, w + .3, .66, .2, .06)
        m.box(hue, 0, y, -.24, w, .42, .06, 0)


def balloon(m):
    """Moored over the clouds: the only ground there is."""
    m.lathe(['steel', (.8, -.4), (.34, .3), 'hull', (.2, .4), (.16, 1.6), 'orange', (.4, 1.7), (0, 1.9)], seg=8)
    m.tube('dark', (0, 1.8, 0), (0, 3.2, 0), .03, seg=4, round=False)
    m.lathe(['orange/dark', (.42, 3.1), (.5, 3.7), 'hull/yellow', (.54, 3.74), (.54, 3.9), (0, 3.9)], seg=8)
    for x in (-.4, .4):
        m.tube('dark', (x, 3.8, -.2), (1.5 * x, 5.1, -.3), .03, seg=4, round=False)
    m.ball('orange*', 0, 4.5, 0, .16, (1, 1.6, 1), 6, 4)
    start, seg = len(m.hues), 16
    m.lathe(['purple', (.5, 4.9), (1.1, 5.8), (1.46, 6.9), (1.34, 8.0), (.8, 8.8), (0, 9.1)], seg=seg)
    for k in range(start, len(m.hues)):      # in gores, two faces wide
        m.hues[k] = ('purple', 'yellow/white')[(k - start) % seg // 2 % 2]
    m.torus('orange', 0, 6.9, 0, 1.45, .09, 16, 4)


def derrick(m):
    """Burns day and night over the lakes; the pump before it nods."""
    for x in (-1.1, 1.1):
        for z in (-.4, .8):
            m.tube('yellow', (x, 0, z), (.24 * x, 7.2, .2), .1, seg=5, round=False)
    for k, w in enumerate((1.86, 1.4, .96)):
        m.box('hull', 0, 1.5 + 2 * k, -.3 + .12 * k, w, .14, .14, 0)
    m.tube('steel', (0, 0, .2), (0, 7.6, .2), .16, seg=6, round=False)
    m.lathe(['orange*', (.2, 0), (.4, .4), 'yellow*', (.2, 1.0), (0, 1.7)], 0, 7.5, .2, 7)
    m.box('teal', 0, 0, -1.3, .5, 2.2, .5, .06, top=.5)
    m.box('orange', -.1, 2.2, -1.3, 2.5, .34, .36, .06, (0, 0, 14))
    m.plate('red', [(-.5, -.7), (.1, -.8), (.36, 0), (.1, .8), (-.4, .7)], -1.2, 2.0, -1.3, .44, .06, (0, 0, 14))
    m.tube('dark', (-1.45, 0, -1.3), (-1.45, 1.6, -1.3), .05, seg=4, round=False)


def fountain(m):
    """The great geyser, the reason why anybody comes."""
    m.lathe(['rim', (2.1, -.1), (1.5, .8), 'sky/white', (1.1, 1.3), 'sky', (.7, 1.3), (0, 1.1)], seg=12)
    m.lathe(['white', (.42, 1.1), 'sky/white', (.34, 3.2), 'white', (.5, 5.2), (.3, 6.6), (0, 6.7)], seg=9)
    for k in range(9):
        a, high = 2.4 * k, k / 8
        reach = .25 + .95 * math.sin(math.pi * (.2 + .6 * high))
        m.ball('white' if k % 3 else 'sky/white', reach * math.cos(a), 5.4 + 2.9 * high, .6 * reach * math.sin(a), .78 - .3 * high, 1, 8, 5)
    for x in (-1.9, 1.9):
        m.tube('orange', (x, 0, -.9), (x, 1.1, -.9), .07, seg=5, round=False)
    m.tube('orange', (-1.9, 1.0, -.9), (1.9, 1.0, -.9), .05, seg=5, round=False)


def rose(m):
    """A flower of ice, taller than a house."""
    m.lathe(['teal', (.5, -.1), (.22, 1.0), (.2, 4.8), (.5, 5.4), (0, 5.5)], seg=7, turn=(0, 0, 2))
    for side, y in ((-1, 2.0), (1, 3.2)):
        m.ball('teal/white', side * .9, y, -.1, .85, (1, .26, .5), 8, 5, (0, 0, side * 30))
    for ring, (count, lean, size, hue) in enumerate(((6, 58, 1.5, 'red/white'), (5, 34, 1.4, 'purple/white'), (4, 14, 1.2, 'red/white'))):
        for k in range(count):
            a = 360 * (k + .5 * ring) / count
            t, up = math.radians(a), math.radians(lean)
            x, y, z = .55 * size * math.sin(up) * math.sin(t), .55 * size * math.cos(up), -.55 * size * math.sin(up) * math.cos(t)
            m.ball(hue, x, 5.7 + y + .12 * ring, z, size * .62, (.8, 1.15, .24), 7, 5, (lean, a, 0))
    m.ball('yellow*', 0, 6.9, 0, .26, 1, 8, 5)


def windmills(m):
    """They never stand still here."""
    for x, z, h, spin in ((-.9, .6, 6.2, 20), (.9, -.4, 7.6, 50)):
        m.lathe(['steel', (.5, -.4), (.4, .2), 'hull', (.26, .3), (.16, h), (0, h + .1)], x, 0, z, 8)
        m.ball('orange', x, h, z - .2, .28, (1, 1, 1.5), 8, 6)
        for k in range(3):
            t = math.radians(spin + 120 * k)
            m.plate('white', [(-.1, 0), (.16, 0), (.24, .6), (.06, 2.2), (-.04, 2.2)], x, h, z - .55, .07, .02, (0, 0, math.degrees(t)))


def prism(m):
    """Hangs in the air above its stone, and nobody knows why."""
    m.lathe(['rim', (1.7, -.1), (1.4, .8), 'purple', (1.1, .9), (.9, 1.5), 'dark', (.7, 1.5), (0, 1.4)], seg=6)
    m.smooth = False
    m.lathe(['purple', (0, 2.2), (1.1, 4.4), 'purple/white', (1.2, 5.6), 'green/white', (.7, 7.2), (0, 8.8)], seg=6, turn=(0, 15, 4))
    for r, y, hue in ((1.75, 5.0, 'green'), (1.4, 3.4, 'teal')):
        m.torus(hue + '*', 0, y, 0, r, .05, 20, 3, (-14, 0, 8))
    for k in range(5):
        t = 2 * math.pi * k / 5 + .5
        m.lathe(['purple/white', (0, -.3), (.16, 0), (0, .4)], 1.75 * math.cos(t), 5.0 + .5 * math.sin(t), 1.7 * math.sin(t), 4)


def drum():
    """A canister and a crate for the eye in passing: a tenth of the corners of those that are carried."""
    return Model('drum').lathe(['dark', (.38, 0), (.4, .14), 'sky', (.37, .18), (.37, .64), 'hull', (.4, .68), (.36, .88), 'orange', (.14, .92), (0, 1.02)], seg=9)


def box():
    m = Model('box').box('orange', 0, .05, 0, .84, .68, .84, .05)
    m.box('hull', 0, .7, 0, .92, .16, .92, .04)
    m.box('dark', 0, 0, 0, .88, .1, .88, 0)
    return m.box('hull', 0, .26, -.43, .34, .28, .04, 0)


def stores(m, rng):
    """What stands about on the apron, left of the shaft and right of the rocket."""
    for k, (thing, size) in enumerate(rng.sample([(drum(), .9), (drum(), .82), (box(), .76)], 2)):
        m.join(thing, (-7.5 + .95 * k, 0, -2.2 - .3 * k), (0, rng.uniform(-20, 20), 0), size)
    m.join(box(), (7.4, 0, -2.1), (0, rng.uniform(-14, 14), 0), .86)
    m.join(rng.choice((box, drum))(), (8.35, 0, -1.9), (0, rng.uniform(-20, 20), 0), .8)
    m.join(rng.choice((box, drum))(), (7.5, .74, -2.05), (0, rng.uniform(-30, 30), 0), .72)
