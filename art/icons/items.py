"""Things that are shown large: each fills a Model, in the colours and axes of art/models."""
import math

import elevator
import rocket
from goods import BOLT, battery, canister, crate
from mesh import Model, gear, star


COIN = ['orange/yellow', (0, 0), (.86, 0), (.95, .05), 'yellow', (.95, .22), (.87, .28), (.74, .28), 'orange/yellow', (.7, .24),
        (0, .24)]


def toy_rocket(m):
    m.lathe(['dark', (.2, .25), (.42, 0), 'steel', (.48, 0), (.34, .3), 'hull', (.55, .34), (.72, .9),
             (.74, 1.3), 'red', (.72, 1.56),
             (.56, 2.1), (.3, 2.5), (.1, 2.68), (0, 2.7)], seg=28)
    m.lathe(['orange*', (0, -.75), (.14, -.5), (.3, -.15), (.26, .1), (0, .1)], seg=16)
    m.lathe(['yellow*', (0, -.45), (.1, -.3), (.2, -.05), (0, .0)], 0, 0, -.2, seg=12)
    m.torus('orange', 0, 1.22, -.72, .3, .09, 22, 8, (90, 0, 0))
    m.disc('sky', 0, 1.22, -.78, .28, .1, 20, (90, 0, 0))
    m.ball('white*', -.09, 1.31, -.8, .06, (1.5, .8, .4), 8, 5, (0, 0, 35))
    for a in (-90, 30, 150):
        m.plate('red', [(.5, .3), (.72, -.15), (1.1, -.3), (1.16, .2), (1.0, .7), (.66, 1.05)], d=.24, r=.07,
                turn=(0, a, 0))


def coins(m):
    for k in range(5):
        m.lathe(COIN, (0, .06, -.05, .07, -.02)[k], .3 * k, (0, -.05, .04, .02, -.06)[k], 28)
    m.plate('yellow', star(.46), -.02, 1.5, -.06, .14, .03, (-90, 0, 0))
    m.lathe(COIN, .95, .62, -1.0, 28, (-72, 22, 0))
    m.plate('yellow', star(.44), 1.03, .71, -1.2, .1, .03, (18, 22, 0))


def gem(m):
    m.smooth = False
    m.lathe(['violet/sky', (0, -1), 'sky', (.95, .2), 'sky/sky/white', (.62, .62), 'sky/white', (0, .62)],
            seg=8)


def cash(m):
    for k in range(4):
        m.box(('purple', 'purple/white')[k % 2], (0, .04, -.03, 0)[k], .16 * k, (0, -.02, .02, 0)[k],
              2.1, .16, 1.24, .04)
    m.box('purple', 0, .64, 0, 2.1, .17, 1.24, .05)
    for side in (-1, 1):
        m.box('purple/white', 0, .8, side * .46, 1.84, .03, .07, 0)
        m.box('purple/white', side * .885, .8, 0, .07, .03, .85, 0)
    m.box('hull', 0, -.04, 0, .82, .91, 1.34, .06)
    m.plate('violet/purple', star(.37), 0, .9, 0, .14, .03, (-90, 0, 0))


def wrench(m):
    jaw = [(-.16, -1.2), (.16, -1.2), (.16, .55), (.5, .85), (.52, 1.3), (.3, 1.62), (.2, 1.18), (-.2, 1.18),
           (-.3, 1.62), (-.52, 1.3), (-.5, .85), (-.16, .55)]
    m.plate('shade', jaw, d=.34, r=.07)
    m.plate('orange', [(-.26, -1.5), (.26, -1.5), (.26, .1), (-.26, .1)], d=.46, r=.1)
    m.disc('hull', 0, -1.2, -.28, .12, .1, 14, (90, 0, 0))


def curve(m, hue, x, y, z, wide, high, thick):
    """Half an arch, as eyes and mouths are drawn."""
    spots = [(x + wide * math.cos(math.pi * k / 6), y + high * math.sin(math.pi * k / 6), z) for k in range(7)]
    for a, b in zip(spots, spots[1:]):
        m.tube(hue, a, b, thick, seg=8)


def dog(m, mood='calm'):
    """The companion; his ears, eyes and mouth tell how he feels."""
    m.ball('hull', 0, 1.1, .1, 1.0, (1.05, 1, .95), 28, 16)
    m.torus('sky', 0, 1.08, -.52, .74, .13, 28, 8, (90, 0, 0))
    m.ball('dark', 0, 1.08, -.35, .72, (1, 1, .4), 20, 10)
    m.ball('orange/hull', 0, 1.05, -.5, .62, (1, .96, .7), 20, 12)
    m.ball('hull', 0, .86, -.92, .31, (1.15, .82, .8), 16, 9)
    m.ball('hull', 0, 1.3, -.84, .13, (.8, 1.9, .8), 10, 7)
    m.ball('glass', 0, 1.0, -1.16, .12, (1.3, .85, .8), 12, 7)
    if mood == 'happy':
        m.ball('red/dark', 0, .74, -1.05, .17, (1.15, .9, .5), 14, 8)
        m.ball('red', 0, .64, -1.12, .13, (1, 1.2, .5), 12, 7)
    elif mood == 'calm':
        m.ball('red', 0, .64, -1.02, .11, (1, 1.1, .5), 10, 6)
    else:
        curve(m, 'glass', 0, .6, -1.12, .11, .08, .025)
    ear = dict(happy=(1.52, 12), calm=(1.38, 24), worried=(1.24, 44))[mood]
    for side in (-1, 1):
        if mood == 'happy':         # laughing eyes: arches
            curve(m, 'glass', side * .28, 1.16, -.98, .12, .13, .04)
        else:
            m.ball('glass', side * .27, 1.2, -.92, .1, (.9, 1.2, .6), 10, 7)
            m.ball('white*', side * .27 - .03, 1.25, -.99, .03, 1, 6, 4)
        if mood == 'worried':
            m.tube('dark', (side * .17, 1.47, -.92), (side * .38, 1.37, -.88), .035, seg=6)
        m.ball('orange/red', side * .56, ear[0], -.72, .2, (.75, 1.7, .5), 12, 8, (0, 0, side * ear[1]))
        m.disc('sky', side * 1.0, 1.08, .1, .3, .18, 18, (0, 0, -90 * side))
    m.lathe(['sky', (0, 0), (.66, 0), (.74, .1), (.6, .3), (0, .3)], 0, -.02, .1, 24)
    m.disc('yellow', 0, .05, -.72, .14, .06, 14, (90, 0, 0), .02)
    m.tube('steel', (.5, 1.95, .1), (.6, 2.3, .1), .035)
    m.ball('red*', .61, 2.36, .1, .08)


def ufo(m):
    m.lathe(['dark', (0, -.3), (.5, -.28), 'steel', (.6, -.22), (1.35, .1), 'purple', (1.45, .2), (1.4, .32),
             'hull', (1.3, .38), (.72, .6), (.66, .6)], seg=32)
    m.lathe(['teal/white', (.68, .56), (.66, .85), (.5, 1.15), (.25, 1.3), (0, 1.34)], seg=24)
    m.ball('green', 0, .88, -.46, .32, (1, 1.1, .8), 16, 10)
    for side in (-1, 1):
        m.ball('glass', side * .12, .93, -.7, .095, (.8, 1.3, .5), 10, 7)
    for k in range(10):
        t = 2 * math.pi * (k + .5) / 10
        m.ball('yellow*', 1.36 * math.cos(t), .26, 1.36 * math.sin(t), .11, 1, 10, 6)
    m.lathe(['teal*', (0, -.42), (.3, -.4), (.36, -.28), (0, -.28)], seg=20)


def star_map(m):
    for k in range(3):
        a = 14 if k % 2 else -14
        m.box('hull', -.82 + .82 * k, 0, 0, .86, 1.9, .09, .03, (0, a, 0))
        m.box(('violet', 'edge/violet')[k % 2], -.82 + .82 * k, .14, -.05, .7, 1.62, .06, .01, (0, a, 0))
    spots = ((-.95, .45), (-.55, .85), (-.1, .75), (.25, 1.1), (.7, 1.4))
    for k, (x, y) in enumerate(spots):
        m.disc('white*', x, y, -.22, .055, .05, 10, (90, 0, 0), .01)
        if k:
            px, py = spots[k - 1]
            for f in (.33, .66):
                m.disc('yellow*', px + (x - px) * f, py + (y - py) * f, -.24, .035, .04, 8, (90, 0, 0), .01)
    m.ball('teal', -.95, .45, -.25, .2, 1, 16, 10)
    m.ball('orange', -.08, .76, -.25, .17, 1, 16, 10)
    m.plate('yellow', star(.3), .74, 1.42, -.28, .12, .03)


def bolt(m):
    m.plate('yellow', BOLT, d=.42, r=.1)


def pig(m):
    m.ball('red/white', 0, 1, 0, .95, (1.1, .95, 1), 24, 14)
    m.lathe(['red/white', (0, 0), (.36, 0), (.4, .05), (.38, .26), (0, .28)], 0, .92, -.84, 20, (-90, 0, 0))
    for side in (-1, 1):
        m.ball('red', side * .13, .92, -1.13, .07, (.7, 1.1, .5), 10, 6)
        m.ball('glass', side * .42, 1.28, -.78, .1, (.9, 1.2, .6), 10, 7)
        m.ball('white*', side * .42 - .03, 1.33, -.85, .03, 1, 6, 4)
        m.plate('red/white', [(-.2, 0), (.2, 0), (.02, .42)], side * .56, 1.66, -.42, .14, .04, (-20, side * 20, -side * 24))
        for deep in (-.42, .42):
            m.tube('red/white', (side * .5, 0, deep), (side * .46, .5, deep), .22, seg=12)
    m.box('dark', 0, 1.88, 0, .56, .08, .13, .02)
    m.lathe(COIN, 0, 2.3, 0, 26, (-90, 0, 0), .5)


def skill(m):
    m.lathe(['teal/dark', (0, 0), (1.0, 0), (1.08, .08), 'teal', (1.08, .3), (.98, .4), 'teal/white', (.84, .4), 'teal', (.8, .34),
             (0, .34)], 0, 1.1, .2, 6, (-90, 0, 0))
    m.plate('white', star(.5), 0, 1.1, -.2, .16, .04)


def season_coin(m):
    coin = ['teal/dark' if part == 'orange/yellow' else 'teal' if part == 'yellow' else part for part in COIN]
    for k in range(4):
        m.lathe(coin, (0, .06, -.05, .07)[k], .3 * k, (0, -.05, .04, .02)[k], 28)
    m.lathe(coin, .75, .72, -1.0, 28, (-72, 22, 0))
    m.ball('teal/white', .83, .82, -1.22, .3, 1, 16, 10)
    m.torus('yellow', .83, .82, -1.22, .44, .05, 24, 6, (-20, 0, 18))


def wheel(m):
    """The gear of fortune."""
    m.plate('yellow', gear(1.32, 12), 0, 1.3, .12, .24, .04)
    m.disc('hull', 0, 1.3, -.02, 1.0, .1, 40, (90, 0, 0), .02)
    for k, hue in enumerate(('red', 'yellow', 'green', 'sky', 'purple', 'orange')):
        a, b = (math.pi * (k + e) / 3 for e in (0, 1))
        edge = [(.9 * math.cos(a + (b - a) * t / 6), .9 * math.sin(a + (b - a) * t / 6)) for t in range(7)]
        m.plate(hue, [(0, 0), *edge], 0, 1.3, -.14, .06, .01)
    m.disc('hull', 0, 1.3, -.16, .24, .1, 24, (90, 0, 0), .03)
    m.plate('red', [(-.2, .2), (0, -.26), (.2, .2)], 0, 2.5, -.2, .14, .03)


def offline_boost(m):
    """A battery asleep against the moon."""
    verts, rows, sides = [], 25, 20
    for k in range(rows):
        along, thick = math.radians(62 + 236 * k / (rows - 1)), .36 * math.sin(math.pi * k / (rows - 1)) + .01
        for j in range(sides):
            around = 2 * math.pi * j / sides
            reach = .9 + thick * math.cos(around)
            verts.append((reach * math.cos(along), 1.1 + reach * math.sin(along), .3 + thick * math.sin(around)))
    m.add(verts, [[k * sides + j, k * sides + (j + 1) % sides, (k + 1) * sides + (j + 1) % sides, (k + 1) * sides + j]
                  for k in range(rows - 1) for j in range(sides)], 'yellow')
    m.join(battery('green'), (.42, .1, -.2), (0, 0, -16), .86)


def no_ads(m):
    m.box('hull', 0, .4, .1, 2.0, 1.36, .2, .09)
    m.plate('sky', [(-.24, -.34), (.4, 0), (-.24, .34)], 0, 1.08, -.04, .08, .02)
    m.torus('red', 0, 1.08, -.2, 1.14, .13, 36, 8, (90, 0, 0))
    m.tube('red', (-.8, 1.88, -.22), (.8, .28, -.22), .12, seg=8)


def gears(m):
    m.plate('shade', gear(.95, 9), 0, 1.1, 0, .34, .06)
    m.disc('orange', 0, 1.1, -.12, .42, .16, 24, (90, 0, 0))
    m.disc('dark', 0, 1.1, -.24, .18, .08, 16, (90, 0, 0))


def flask(m):
    m.lathe(['green/white', (0, -.98), (.86, -.98), (1.0, -.84), 'green', (.5, .1), (0, .1)], seg=28)
    m.lathe(['sky/white', (1.02, -.86), (.5, .12), (.36, .42), (.36, 1.1), 'hull', (.5, 1.12), (.52, 1.28), (.4, 1.32), (0, 1.32)], seg=28)
    m.lathe(['green', (.985, -.84), (1.06, -.82), (.58, .06), (.5, .08)], seg=28)
    m.lathe(['dark', (.9, -1.04), (1.04, -1.0), (1.1, -.86), (1.06, -.82)], seg=28)
    for x, y, r in ((-.34, -.5, .17), (.16, -.2, .12), (.4, -.62, .1)):
        m.ball('green/white*', x, y, -math.sqrt((.55 - .53 * y) ** 2 - x * x), r, (1, 1, .5), 12, 7)


def lift(m):
    """The elevator's cage with crates, hung on its rope."""
    m.join(elevator.cage(), (0, -1.6, 0))
    for x, y, turn in ((-.34, -1.48, 6), (.36, -1.48, -8), (0, -.94, 12)):
        m.join(crate(), (x, y, -.1), (0, turn, 0), .66)


def cart(m):
    """What the deliverer pushes."""
    m.box('steel', 0, -.6, 0, 2.5, .18, 1.2, .07)
    for side in (-1, 1):
        m.tube('steel', (1.16, -.5, side * .46), (1.5, .94, side * .46), .08)
        for x in (-.8, .8):
            m.disc('dark', x, -.78, side * .58 - .1, .3, .2, 22, (90, 0, 0))
            m.disc('hull', x, -.78, side * .58 - .33, .13, .06, 14, (90, 0, 0), .02)
    m.tube('orange', (1.5, .94, -.52), (1.5, .94, .52), .12)
    for x, y, turn in ((-.62, -.42, 4), (.4, -.42, -5), (-.16, .43, 9)):
        m.join(crate(), (x, y, 0), (0, turn, 0), 1.02)


def tall_rocket(m):
    m.join(rocket.foot())
    for k in range(4):
        m.join(rocket.section(k), (0, 3.4 + 4 * k, 0))
    m.join(rocket.tip(), (0, 19.4, 0))


def made(draw, *more):
    m = Model(draw.__name__)
    draw(m, *more)
    return m


# Name: how it is made, and how it is turned for its picture.
ITEMS = {
    '3d/rocket': (lambda: made(toy_rocket), (0, 12, -24)),
    '3d/crate': (crate, (0, 32, 0)),
    '3d/canister': (canister, (0, 0, 0)),
    '3d/coins': (lambda: made(coins), (0, 0, 0)),
    '3d/cash': (lambda: made(cash), (-44, 14, 10)),
    '3d/gem': (lambda: made(gem), (0, 10, -10)),
    '3d/skill': (lambda: made(skill), (0, 18, 0)),
    '3d/season_coin': (lambda: made(season_coin), (0, 0, 0)),
    '3d/flask': (lambda: made(flask), (0, 0, -12)),
    '3d/lift': (lambda: made(lift), (0, 26, 0)),
    '3d/cart': (lambda: made(cart), (0, 24, 0)),
    '3d/tall_rocket': (lambda: made(tall_rocket), (0, 12, -32)),
    '3d/wrench': (lambda: made(wrench), (0, 18, -38)),
    '3d/lightning': (lambda: made(bolt), (0, 22, -6)),
    '3d/star_map': (lambda: made(star_map), (0, -12, -5)),
    '3d/ufo': (lambda: made(ufo), (8, 0, -10)),
    '3d/pig': (lambda: made(pig), (0, 24, 0)),
    '3d/wheel': (lambda: made(wheel), (0, 14, 0)),
    '3d/offline_boost': (lambda: made(offline_boost), (0, 8, 0)),
    '3d/no_ads': (lambda: made(no_ads), (0, 12, 0)),
    **{f'portraits/dog_{mood}': (lambda mood=mood: made(dog, mood), (0, 14, 0)) for mood in ('calm', 'happy', 'worried')},
}


# ---------------------------------------------------------------- batteries, by the colour of their boost

CHARGES = dict(white='dim/white', blue='sky', green='green', red='red', yellow='yellow', purple='purple', orange='orange',
               pink='purple/red/white', golden='yellow/orange')


def charged(name):
    """Most differ in their charge alone; the special ones carry a sign."""
    if name in CHARGES:
        m = battery(CHARGES[name])
        if name == 'golden':
            m.hues = [{'hull': 'yellow', 'dark': 'orange/dark', 'steel': 'red'}.get(hue, hue) for hue in m.hues]
        return m
    m = battery(dict(space_dog='sky', gear='orange', mystery='violet/purple')[name])
    keep = [i for i, hue in enumerate(m.hues) if hue != 'white*']       # the sign replaces the bolt
    m.faces, m.hues = [m.faces[i] for i in keep], [m.hues[i] for i in keep]
    if name == 'space_dog':         # a bone
        m.tube('white*', (-.1, .72, -.4), (.1, .96, -.4), .055, seg=8)
        for x, y in ((-.16, .74), (-.08, .64), (.16, .94), (.08, 1.04)):
            m.ball('white*', x, y, -.4, .075, (1, 1, .6), 10, 6)
    elif name == 'gear':
        m.plate('white*', gear(.25, 8), 0, .84, -.38, .06, .01)
        m.disc('orange*', 0, .84, -.41, .09, .02, 14, (90, 0, 0), .005)
    else:
        m.text('white*', '?', 0, .84, -.38, .95, .03)
    return m


BATTERIES = (*CHARGES, 'space_dog', 'gear', 'mystery')
ITEMS |= {f'batteries/{name}': (lambda name=name: charged(name), (0, 14, -14)) for name in BATTERIES}
