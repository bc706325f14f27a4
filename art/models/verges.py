"""What lies before the apron. All of it is low: on wide screens it is behind the buttons, and nothing may peep over them."""
import math
import random

from scenery import lay

NEAR, FAR = -5.9, -4.5        # on z; the apron ends at -3.2
LEFT, RIGHT = -9.2, 9.2       # of the picture
PAD = 34                      # how far the rocket's way to its launch leads past them


def along(draw, seed, count=9, right=RIGHT):
    """One thing after the other from the left edge of the picture to the right one."""
    def prop(m):
        rng = random.Random(seed)
        for k in range(count):
            x = LEFT + (right - LEFT) * (k + rng.uniform(.2, .8)) / count
            draw(m, rng, x, rng.uniform(NEAR, FAR), k)
    return prop


def flat(m, hue, x, z, points, y=.03):
    """Painted on the ground; its corners run counter-clockwise, seen from above."""
    m.add([(x + a, y, z + b) for a, b in points], [list(range(len(points)))[::-1]], hue)


def rectangle(w, d):
    return [(-w / 2, -d / 2), (w / 2, -d / 2), (w / 2, d / 2), (-w / 2, d / 2)]


def dot(m, hue, x, y, z, r=.09):
    """A flower; looks at the viewer."""
    m.add([(x + a * r, y + b * r, z) for a, b in ((-1, 0), (-.5, .9), (.5, .9), (1, 0), (.5, -.9), (-.5, -.9))], [list(range(6))], hue)


def path(m):
    """Winds up to the hangar, in sand with a dark edge."""
    way = [(1.53 * (1 - .05 * z) * math.sin(.62 * z + 2.2) - 1.6, z, .32 - .06 * z)
           for z in (-3.1 - 15 * (k / 17) ** 1.3 for k in range(17, -1, -1))]
    for hue, edge, y in (('soil2', .16, .02), ('hull/yellow', 0, .04)):
        for (a, z, r), (b, far, q) in zip(way, way[1:]):
            flat(m, hue, 0, 0, [(a - r - edge, z), (a + r + edge, z), (b + q + edge, far), (b - q - edge, far)], y)
    return way


# Where a bush stands and how large it is: one, two or three together, never in a row.
BUSHES = ((-8.6, -5.2, .5), (-7.0, -6.0, .34), (-6.0, -5.2, .66), (-4.9, -5.6, .42), (2.5, -4.8, .3), (4.7, -5.7, .44), (5.7, -5.4, .74),
          (6.8, -6.1, .4), (8.7, -5.4, .52), (3.9, -9.0, .56), (4.8, -9.3, .34))


def garden(m):
    """Bushes in groups of three sizes along a path, grass and flowers between them."""
    way = path(m)
    for k, (x, z, r) in enumerate(BUSHES):
        m.ball(('leaf', 'leaf2')[k % 3 == 1], x, r * .5, z, r, (1.3, 1, 1), 8, 5)
        for a, b in ((-.62, .8), (.1, 1.2), (.6, .66))[:3 if r > .4 else k % 2]:
            dot(m, ('red', 'yellow', 'white')[k % 3], x + a * r, r * b, z - r * 1.04)
    rng = random.Random(52)
    for k in range(26):
        x, z, h = rng.uniform(LEFT, RIGHT), rng.uniform(-10.5, -4), rng.uniform(.2, .34)
        if min(abs(x - a) + abs(z - b) for a, b, _ in way) > 1.5:
            m.add([(x - .16, 0, z), (x + .16, 0, z), (x - .2, h, z), (x + .03, h * 1.3, z), (x + .22, h * .9, z)],
                  [[0, 2, 1], [0, 3, 1], [0, 4, 1]], ('leaf', 'rim')[k % 2])
            if k % 3 == 0:
                dot(m, ('white', 'yellow', 'red/white')[k // 3 % 3], x, h * 1.4, z - .02)


def hatch(m, rng, x, z, k):
    """The station's skin: plates, lit seams, here and there a lid."""
    m.box('rim', x, 0, z, 1.5, .08, 1.0, .03)
    m.box('apron', x, .08, z, 1.2, .04, .7, 0)
    m.box(('bulb*', 'trim*')[k % 2], x, .12, z - .16, .8, .03, .12, 0)
    if k % 3 == 1:
        m.disc('steel', x + 1.15, 0, z, .2, .34, 8)
        m.ball('bulb*', x + 1.15, .4, z, .15, 1, 7, 4)


def stone(m, rng, x, z, k):
    r = rng.uniform(.26, .5)
    m.ball('rim', x, r * .3, z, r, (1.3, .9, 1), 6, 4, (rng.uniform(0, 60), rng.uniform(0, 90), 0))
    if k % 3 == 2:
        m.ball('soil2', x + r * 1.3, r * .15, z - .2, r * .5, (1.2, .8, 1), 6, 4, (20, 30, 0))


def sprout(m, rng, x, z, k):
    """A cactus that still has everything before it."""
    if k % 2:
        return stone(m, rng, x, z, k)
    h = rng.uniform(.5, .72)
    m.ball('leaf', x, h * .5, z, h * .5, (.72, 1.1, .72), 8, 6)
    m.ball('leaf2', x + .3, h * .28, z - .1, h * .3, (.8, 1.1, .8), 7, 4)
    return m.ball('red/white', x, h * 1.06, z - .04, .1, 1, 6, 4)


def carts(m):
    """Ore on its way to the hangar."""
    for z in (-5.5, -4.9):
        lay(m, 'steel', -14, 64, 0, z, .1, .09)
    for k in range(PAD + 10):
        m.box('dark', -10 + k, 0, -5.2, .24, .05, 1.0, 0)
    for k, x in enumerate((-6.9, -5.6, 2.4, 3.7, 7.6)):
        m.box(('cloth', 'green')[k % 2], x, .2, -5.2, 1.0, .4, .72, .05)
        for side in (-.3, .3):
            m.disc('dark', x + side, .2, -5.6, .15, .08, 8, (90, 0, 0), .01)
        for j in range(3):
            m.ball(('bulb*', 'rim', 'rim')[(j + k) % 3], x + .27 * (j - 1), .62, -5.25, .2, (1, .8, 1), 6, 4, (20 * j, 30 * k, 0))


def arrows(m):
    """All ways lead to the rocket."""
    for k in range(33):
        x = LEFT + .1 + 1.3 * k
        flat(m, ('trim*', 'bulb*')[k % 2], x, -5.1, [(-.3, -.46), (0, -.46), (.36, 0), (0, .46), (-.3, .46), (.06, 0)])
    for z in (-3.8, -6.3):
        lay(m, 'violet', -14, 64, 0, z, .1, .16)
        lay(m, 'purple*', -14, 64, .1, z, .03, .06)


def tables(m):
    """A floor of tiles, seats outside, and what one orders here."""
    for j in range(8):
        for k in range(52 if j < 3 else 16):     # the nearest are seen before the hangar alone, as a panel closes
            flat(m, ('hull', 'trim')[(j + k) % 2], -9.6 + 1.2 * k, -3.8 - 1.2 * j, rectangle(1.2, 1.2))
    for k, x in enumerate((-7.4, -2.7, 2.2, 7.0)):
        m.lathe(['steel', (.09, 0), (.09, .42), 'hull', (.5, .44), (.52, .5), 'teal', (.47, .52), (0, .53)], x, 0, -5.1, 12)
        if k % 2:
            m.lathe(['red/white', (.08, .53), (.13, .82), 'white', (.12, .86), (0, .95)], x - .1, 0, -5.2, 7)
            m.ball('red', x - .1, .98, -5.2, .05, 1, 5, 3)
        else:
            m.ball('orange/yellow', x, .62, -5.2, .17, (1, .5, 1), 8, 4)
            m.ball('orange', x, .74, -5.2, .17, (1, .7, 1), 8, 4)
        for side in (-1, 1):
            m.lathe(['steel', (.06, 0), (.06, .26), 'red', (.2, .28), (.2, .36), (0, .38)], x + .86 * side, 0, -5.1 - .2 * side, 8)


def shard(m, rng, x, z, k):
    for j in range(3):
        h, r = rng.uniform(.36, .86) * (1.1 if j == 1 else .8), rng.uniform(.1, .17)
        m.lathe([('leaf', 'leaf2')[(j + k) % 2], (r, -.05), (r, h * .66), 'leaf2', (0, h)], x + .24 * (j - 1), 0, z + .08 * j, 5,
                (rng.uniform(-12, 12), 0, -20 * (j - 1)))


def tuft(m, rng, x, z, k):
    """The clouds come up to the rails."""
    for j in range(3):
        m.ball(('rim', 'near2')[(j + k) % 2], x + .56 * (j - 1), .04 + .12 * (j == 1), z + .1 * j, rng.uniform(.36, .54), (1.35, .8, 1), 8, 5)


def lake(m, rng, x, z, k):
    if k % 3 == 1:
        return stone(m, rng, x, z, k)
    r = rng.uniform(.6, .95)
    m.lathe(['rim', (r * 1.2, -.04), (r * 1.08, .06), (r, .06), 'leaf', (r * .96, .02), (0, .02)], x, 0, z, 12, size=(1.4, 1, .6))
    return flat(m, 'sky', x - .2 * r, z + .1, rectangle(.6 * r, .06), .04)


def snowman(m, rng, x, z, k):
    """Made by the night shift; one wears a helmet."""
    r = rng.uniform(.3, .42)
    if k % 4 != 1:
        m.ball('rim', x, .02, z, r * 1.5, (1.5, .5, 1), 8, 5)
        return
    m.ball('white', x, .26, z, .34, 1, 9, 6)
    m.ball('white', x, .72, z, .23, 1, 9, 6)
    m.torus(('red', 'orange')[k // 4 % 2], x, .53, z, .2, .06, 9, 4)
    m.tube('orange', (x, .72, z - .2), (x - .03, .7, z - .42), .05, .01, 5, False)
    for side in (-1, 1):
        m.ball('night', x + .09 * side, .8, z - .2, .035, 1, 5, 3)


def blossom(m, rng, x, z, k):
    """Ice that opens when nobody looks."""
    if k % 3 == 2:
        return stone(m, rng, x, z, k)
    for j in range(5):
        a = 72 * j + 20 * k
        t = math.radians(a)
        m.ball(('red/white', 'purple/white')[k % 2], x + .22 * math.sin(t), .26, z - .22 * math.cos(t), .25, (.7, 1.2, .3), 6, 4, (40, a, 0))
    return m.ball('yellow*', x, .38, z, .1, 1, 6, 4)


def pinwheel(m, rng, x, z, k):
    if k % 3:
        return tuft(m, rng, x, z, k)
    m.tube('hull', (x, 0, z), (x, .62, z), .035, seg=5, round=False)
    for j in range(4):
        t = math.radians(90 * j + 15 * k)
        a, b = math.cos(t), math.sin(t)
        corners = [(0, 0), (.34, 0), (.2, .2)]
        m.add([(x + p * a - q * b, .66 + p * b + q * a, z - .06) for p, q in corners], [[2, 1, 0]], ('cloth', 'cloth2')[j % 2])
    return m.ball('red', x, .66, z - .08, .05, 1, 5, 3)


def golf(m):
    """Six holes, and balls that fly for a week."""
    for k, (x, z) in enumerate(((-6.6, -5.0), (-1.6, -4.7), (4.3, -5.4), (8.0, -4.8))):
        m.tube('hull', (x, 0, z), (x, .86, z), .035, seg=4, round=False)
        m.add([(x, .86, z), (x + .5, .7, z), (x, .54, z)], [[0, 1, 2]], ('orange', 'trim')[k % 2])
        m.ball('white', x + 1.1 + .3 * k, .1, z + .1, .1, 1, 6, 4)


def pine(m, rng, x, z, k):
    if k % 3 == 1:
        return snowman(m, rng, x, z, k)
    return m.lathe(['orange/dark', (.06, 0), (.05, .16), 'leaf', (.34, .14), (.16, .44), 'leaf2', (.2, .44), (0, .84)], x, 0, z, 7)
