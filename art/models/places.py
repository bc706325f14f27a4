"""The fifteen places: what lies around the hangar, and how its colours change there."""
import json
import math
import random

import numpy as np

import landmarks
import verges
from gltf import Node
from mesh import Model, halos
from palette import srgb
from planets import ceres, earth, earth_below, jupiter, large, mars, moon, neptune, phobos, rising_moon, saturn, seen, triton
from scenery import craters, dome, hills, lay, parted
from verges import along


# ---------------------------------------------------------------- far away: unlit silhouettes

def ridges(m):
    m.join(hills(11, 360, 11, 60, 'far', 'far2'), (20, -.4, 110))
    m.join(hills(8, 240, 6, 64, 'mid', 'mid2'), (20, -.4, 55))
    m.join(hills(3, 170, 3.6, 70, 'near', 'near2'), (20, -.1, 25))


def outline(m, hue, points, z, x=0, y=0, size=1.0):
    """A flat shape that faces the viewer; its points run counter-clockwise."""
    p = [(x + size * a, y + size * b, z) for a, b in points]
    m.add(p, [list(range(len(p)))[::-1]], hue + '*')


def mesas(m):
    """Flat-topped rocks with a lit and a dark side."""
    rng = random.Random(7)
    for z, count, size, hue in ((110, 13, 2.6, 'far'), (55, 14, 1.5, 'mid'), (26, 12, .8, 'near')):
        for k in range(count):
            x = 20 + (k - (count - 1) / 2) * size * 10 + rng.uniform(-3, 3)
            w, h = size * rng.uniform(3, 6), size * rng.uniform(2.4, 5.2)
            outline(m, hue, [(-w, -3), (w, -3), (w * .74, h * .6), (w * .66, h), (-w * .7, h), (-w * .76, h * .62)], z, x)
            outline(m, hue + '2', [(w * .3, -3), (w, -3), (w * .74, h * .6), (w * .66, h), (w * .22, h), (w * .34, h * .55)],
                    z - .2, x)
        m.join(hills(z, 3.0 * z + 110, size * 1.3, 40, hue, hue + '2'), (20, -.4, z - 1))


def shards(m):
    """Leaning needles of ice."""
    rng = random.Random(9)
    for z, count, size, hue in ((110, 26, 2.3, 'far'), (55, 30, 1.3, 'mid'), (26, 26, .62, 'near')):
        for k in range(count):
            x = 20 + (k - (count - 1) / 2) * size * 5 + rng.uniform(-2, 2)
            h, w, lean = size * rng.uniform(2.5, 7), size * rng.uniform(.8, 1.6), size * rng.uniform(-1.4, 1.4)
            outline(m, hue, [(-w, -3), (w * .2, -3), (lean, h)], z, x)
            outline(m, hue + '2', [(w * .2, -3), (w, -3), (lean, h)], z, x)
        m.join(hills(z + 1, 3.0 * z + 110, size * 1.4, 40, hue, hue + '2'), (20, -.4, z - 1))


def towers(m):
    """A city of the same builders: blocks, masts and lit windows."""
    rng = random.Random(12)
    for z, count, size, hue in ((110, 30, 2.2, 'far'), (55, 32, 1.2, 'mid'), (26, 26, .62, 'near')):
        for k in range(count):
            x = 20 + (k - (count - 1) / 2) * size * 4.6 + rng.uniform(-1, 1)
            h, w = size * rng.uniform(2, 7.5), size * rng.uniform(1.1, 2.0)
            top = rng.choice((1, .7, .4))
            outline(m, hue, [(-w, -3), (w, -3), (w, h * .8), (w * top, h), (-w * top, h), (-w, h * .8)], z, x)
            outline(m, hue + '2', [(w * .4, -3), (w, -3), (w, h * .8), (w * .4, h * .8)], z - .1, x)
            if z < 100:
                for j in range(int(h / size / .9)):
                    if rng.random() < .6:
                        s = size * .18
                        a, b = -w * .5 + rng.choice((0, .5, .9)) * w, size * (.5 + .8 * j)
                        outline(m, rng.choice(('yellow', 'teal', 'trim')), [(-s, -s), (s, -s), (s, s), (-s, s)], z - .2, x + a, b)
            elif rng.random() < .4:
                outline(m, hue, [(-.15, 0), (.15, 0), (.1, size * 2), (-.1, size * 2)], z, x, h)


def clouds(m):
    """Banks of cloud, one behind the other."""
    rng = random.Random(15)
    for z, count, size, hue in ((110, 30, 3.4, 'far'), (55, 32, 1.9, 'mid'), (26, 28, 1.0, 'near')):
        for k in range(count):
            x, r = 20 + (k - (count - 1) / 2) * size * 3.4, size * rng.uniform(1.5, 2.7)
            for shift, f, tone in ((0, 1, hue), (-r * .2, .72, hue + '2')):
                ring = [(r * f * math.cos(2 * math.pi * j / 14) + shift * .4, r * f * .8 * math.sin(2 * math.pi * j / 14) + shift)
                        for j in range(14)]
                outline(m, tone, ring, z - (.2 if shift else 0), x, -.3)


# ---------------------------------------------------------------- near: lit things on the ground

MARK = -10.2, 15     # where the landmark stands: left of the shaft
TWIN = 9.9, 14       # and its smaller sister: right of the rocket


def spots(seed, count, near=5.5, far=17, before=4):
    """Places behind the rails and every so many one before them."""
    rng = random.Random(seed)
    for k in range(count):
        x = -24 + 82 * (k + rng.random()) / count
        z = rng.uniform(near, far) if not before or k % before else rng.uniform(-8, -4.6)
        if z > 4.5 and (abs(x - MARK[0]) < 2.6 or abs(x - TWIN[0]) < 1.4):      # that is the landmarks'
            continue
        if z > 0 or abs(x) > 10:        # before the tower is the verge
            yield rng, x, z


def scatter(draw, seed, count, **area):
    def prop(m):
        for rng, x, z in spots(seed, count, **area):
            draw(m, rng, x, z)
    return prop


def houses(m):
    for x, z, turn, size in ((-14.6, 19.5, 12, .8), (12.3, 19, -10, .9), (25, 16, 0, 1), (54, 14, -14, 1.1)):
        m.join(dome(), (x, -.1, z), (0, turn, 0), size)


def tree(m, rng, x, z):
    h = rng.uniform(.8, 1.25) * (.6 if z < 0 else 1.3)
    m.tube('orange/dark', (x, 0, z), (x, h * .9, z), .13 * h, seg=5, round=False)
    if rng.random() < .5:
        m.lathe(['leaf', (0, .7), (.8, .66), (.42, 1.5), 'leaf2', (.6, 1.46), (.28, 2.2), 'leaf', (.4, 2.16), (0, 2.9)], x, 0, z, 7,
                size=h)
    else:
        m.ball('leaf', x, h * 1.5, z, h * .8, 1, 8, 6)
        m.ball('leaf2', x + h * .5, h * 1.2, z - .1, h * .48, 1, 7, 5)


def boulder(m, rng, x, z):
    r = rng.uniform(.3, .8)
    m.ball('rim', x, r * .3, z, r, (1.3, .9, 1), 6, 4, (rng.uniform(0, 60), rng.uniform(0, 90), 0))
    if rng.random() < .5:
        m.ball('soil2', x + r * 1.2, r * .15, z - .2, r * .5, (1.2, .8, 1), 6, 4, (20, rng.uniform(0, 90), 0))


def crystal(m, rng, x, z, hue='leaf', tip='leaf2'):
    for k in range(3):
        h, r = rng.uniform(.7, 2.0), rng.uniform(.16, .3)
        m.lathe([hue, (0, -.2), (r, 0), (r, h * .7), tip, (0, h)], x + .34 * (k - 1), 0, z + .1 * k, 5,
                (rng.uniform(-12, 12), 0, -18 * (k - 1)))


def geyser(m, rng, x, z):
    m.lathe(['rim', (1.0, -.05), (.5, .5), (.34, .52), 'soil2', (.26, .3), (0, .2)], x, 0, z, 9)
    for k in range(4):
        m.ball('white', x + .12 * math.sin(k * 2), .9 + .62 * k, z, .24 + .12 * k, 1, 7, 5)


def cactus(m, rng, x, z):
    h = rng.uniform(.7, 1.2)
    m.tube('leaf', (x, 0, z), (x, 1.5 * h, z), .2 * h, seg=7)
    for side, y in ((-1, .6), (1, .9)):
        m.tube('leaf', (x, y * h, z), (x + side * .48 * h, y * h, z), .13 * h, seg=6)
        m.tube('leaf', (x + side * .48 * h, y * h, z), (x + side * .48 * h, (y + .5) * h, z), .13 * h, seg=6)


def tall_cactus(m):
    cactus(m, random.Random(1), 0, 0)
    m.verts = [3 * v for v in m.verts]


def palm(m):
    """Somebody has brought it from the south."""
    ends = [(.05 * k * k - .3, 1.25 * k, 0) for k in range(6)]
    for k, (a, b) in enumerate(zip(ends, ends[1:])):
        m.tube('orange/hull', a, b, .38 - .03 * k, .3 - .03 * k, 6, False)
    x, y, _ = ends[-1]
    for k in range(7):
        a = 360 / 7 * k + 12
        t = math.radians(a)
        m.ball(('leaf', 'leaf2')[k % 2], x + 1.2 * math.sin(t), y, -1.2 * math.cos(t), 1.5, (.34, .1, 1), 6, 4, (-24, a + 180, 0))
    for side in (-.3, .3):
        m.ball('orange/dark', x + side, y - .3, -.4, .3, 1, 6, 4)


def lamp(m, rng, x, z):
    m.tube('steel', (x, 0, z), (x, 2.2, z), .07, seg=5, round=False)
    m.ball('trim*', x, 2.4, z, .24, 1, 8, 5)
    m.box('dark', x, 0, z, .5, .2, .5, .05)


def panel(m, rng, x, z):
    """A solar sail on its mast."""
    m.tube('steel', (x, 0, z), (x, 2.4, z), .09, seg=5, round=False)
    for side in (-1, 1):
        m.box('sky/dark', x + side * 1.1, 2.0, z, 1.8, .9, .08, .02, (-20, 0, 0))
        for k in (-1, 1):
            m.box('sky', x + side * 1.1 + .42 * k, 2.08, z - .08, .7, .7, .04, 0, (-20, 0, 0))


def puff(m, rng, x, z):
    for k in range(3):
        m.ball('rim', x + .7 * (k - 1), .1 + .14 * (k == 1), z + .1 * k, rng.uniform(.5, .8), (1.3, .8, 1), 8, 5)


def pool(m, rng, x, z):
    r = rng.uniform(.9, 1.8)
    m.lathe(['rim', (r * 1.2, -.04), (r * 1.08, .06), (r, .06), 'leaf', (r * .96, .02), (0, .02)], x, 0, z, 14, size=(1.4, 1, .7))


def diner(m):
    """The only place to eat within a light year."""
    x, z = -10.5, 13
    m.box('red', x, 0, z, 6, 1.6, 3, .3)
    m.box('hull', x, 1.5, z, 6.3, .4, 3.3, .15)
    m.box('yellow/white*', x, .55, z - 1.5, 5.2, .8, .06, 0)
    for k in range(5):
        m.box('dark', x - 2.6 + 1.3 * k, .5, z - 1.54, .14, .9, .06, 0)
    m.tube('steel', (x + 1.6, 1.8, z), (x + 1.6, 3.6, z), .12, seg=6, round=False)
    for y, hue, r in ((3.6, 'orange', 1.2), (3.94, 'green', 1.3), (4.1, 'red/dark', 1.2), (4.36, 'yellow', 1.3)):
        m.disc(hue, x + 1.6, y, z, r, .3, 16, bevel=.1)
    m.ball('orange', x + 1.6, 4.56, z, 1.2, (1, .62, 1), 16, 8)
    for k in range(7):
        t = 2.4 * k
        m.ball('white', x + 1.6 + .7 * math.cos(t), 5.1 + .1 * (k % 2), z - .2 - .6 * abs(math.sin(t)), .07, 1, 5, 3)
    m.torus('band2', 15, 3.0, 16, 1.3, .6, 18, 8, (90, 0, 0))
    m.tube('steel', (15, 0, 16), (15, 1.4, 16), .14, seg=6, round=False)


def sea(m):
    """A bay with islands and boats."""
    lay(m, 'sky/dark', -55, 95, -1, 16.6, 1.03, 15.4)
    rng = random.Random(22)
    for k in range(60):
        x, z = -26 + 84 * (k + rng.random()) / 60, rng.uniform(9.4, 24)
        verges.flat(m, 'sky' if k % 3 else 'sky/white', x, z, verges.rectangle(rng.uniform(.8, 2.2), .1), .06)
    for x, z, r in ((12.3, 19, 2.6), (25, 16, 3), (54, 14, 3), (-14.6, 19.5, 2.2), (-10.2, 15, 2.1)):
        m.lathe(['hull/yellow', (r * 1.15, 0), (r, .1), 'soil', (r * .9, .16), (0, .18)], x, 0, z, 12, size=(1.2, 1, .8))
    for x, z, hue in ((10.9, 11, 'red'), (35, 12, 'orange'), (-18, 12, 'yellow')):
        m.plate('hull', [(-.9, .5), (-.6, 0), (.6, 0), (1.0, .5)], x, .02, z, .7, .08)
        m.plate(hue, [(.06, .7), (1.0, .7), (.06, 3.0)], x, 0, z, .06, .01)
        m.plate('white', [(-.8, .7), (-.06, .7), (-.06, 2.5)], x, 0, z, .06, .01)


FLEET = 26       # from one boat to the next; a little more than a phone shows
SHORE = 21.9     # the boats keep between the islands and the hills


def fleet(sail='red/white'):
    """Boats far out, all alike: when one has come as far as the next was, the clip begins anew."""
    m = Model('Fleet')
    for k in range(-2, 5):
        for hue, points in (('hull', [(-.9, .5), (-.6, 0), (.7, 0), (1.1, .5)]), ('white', [(.06, .7), (1.0, .7), (.06, 3.0)]),
                            (sail, [(-.8, .7), (-.06, .7), (-.06, 2.5)])):
            outline(m, hue, points, 0, FLEET * k)
    return [Node(m.name, m, (0, 0, SHORE))]


def breeze(t):
    """The boats sail on, the clouds drift a little and come back."""
    return {'Fleet': dict(move=(FLEET * t, .1 * math.sin(16 * math.pi * t), 0)), 'Horizon': dict(move=(5 * math.sin(2 * math.pi * t), 0, 0))}


def yachts(t):
    """On runners over the ice."""
    return {'Fleet': dict(move=(FLEET * t, 0, 0))}


def round_outline(x, y, wide, high):
    return [(x + wide * math.cos(math.pi * k / 8), y + high * math.sin(math.pi * k / 8)) for k in range(16)]


# What flies by far out: flat shapes from back to front, heading right.
SHUTTLE = (('yellow', [(-2.1, .12), (-1.2, -.06), (-1.2, .34)]), ('orange', [(-1.5, 1.0), (-1.2, .3), (-.4, .36), (-1.0, 1.0)]),
           ('hull', [(-1.3, -.12), (.9, -.25), (1.5, -.08), (1.6, .08), (.9, .38), (-1.2, .42)]), ('sky', [(.55, .08), (1.15, .08), (.85, .28), (.55, .3)]))
CAR = (('yellow/white', [(-1.6, .08), (-1.1, .04), (-1.1, .26), (-1.6, .22)]),
       ('trim', [(-1.15, -.02), (-.9, -.18), (1.0, -.18), (1.25, .08), (1.1, .32), (.55, .38), (.25, .74), (-.45, .74), (-.75, .4), (-1.15, .36)]),
       ('white', [(-.4, .38), (.42, .38), (.18, .64), (-.34, .64)]))
BALLOON = (('dark', [(-.2, -.1), (.2, -.1), (.34, .9), (-.34, .9)]), ('cloth', round_outline(0, 1.6, 1.0, 1.05)), ('cloth2', round_outline(0, 1.6, .42, 1.05)),
           ('orange/dark', [(-.24, -.34), (.24, -.34), (.26, 0), (-.26, 0)]))
AIRSHIP = (('cloth2', [(-1.9, -.5), (-1.2, -.1), (-1.2, .1), (-1.9, .5)]), ('dark', [(-.4, -.78), (.4, -.78), (.6, -.4), (-.5, -.4)]),
           ('cloth', round_outline(0, 0, 1.7, .6)), ('cloth2', round_outline(0, 0, 1.7, .2)))


# Those that follow each other keep neither distance nor height: who sees a launch, sees several.
CONVOY = ((0, 0, 1.0), (9, 6, .7), (-5, -4, .85))


def passing(thing, high, gap=34, seconds=40, size=1.0):
    """Some of them high over the horizon, mostly one in sight: when all have come as far as the next ones were, the clip begins anew."""
    way = gap * len(CONVOY)

    def draw():
        m = Model('Fleet')
        for start in (-way, 0, way):
            for k, (ahead, above, scale) in enumerate(CONVOY):
                for layer, (hue, points) in enumerate(thing):
                    outline(m, hue, points, -.01 * layer, start + gap * k + ahead, above, size * scale)
        return [Node(m.name, m, (0, high, 40))]

    def fly(t):
        return {'Fleet': dict(move=(way * t, .5 * math.sin(6 * math.pi * t), 0))}
    return dict(more=draw, clips={'Breeze': (seconds * len(CONVOY), 36, fly)})


def all_of(*props):
    def draw(m):
        for prop in props:
            prop(m)
    return draw


# ---------------------------------------------------------------- the sky

SKY = 500       # how far away a world hangs: it stays where it is while the picture climbs a tall tower

# Colour, place, width, height, power, phase of the waves.
CLOUDS = (('red/white', 16, 17, 160, 120, 11, .3, 1), ('orange/hull', -34, 27, 155, 66, 8, .26, 2), ('purple/white', 26, 56, 160, 70, 11, .18, 3),
          ('purple/white', -20, 76, 170, 70, 10, .14, 6))

# Colour, radius, width, power of the bands that cross Saturn's own sky.
RINGS = (('yellow/white', 246, 9, .26), ('orange/hull', 261, 17, .36), ('dim', 280, 16, .28), ('orange/hull', 293, 5, .22), ('purple/white', 303, 9, .16))

# Colours repaint the strip's roles; sky from the lower to the upper edge of the picture.
PLACES = {
    'P0H0': dict(name='earth', mark=landmarks.lighthouse, twin=palm, eaves='vines', crane='gantry', room=1,
                 sky=('#FFB08A', '#E880B4', '#7E50CC', '#2F2688', '#160F45'),
                 back=ridges, verge=verges.garden,
                 near=all_of(sea, houses, scatter(tree, 3, 34, far=8.6)), orb=(rising_moon, 60, -22, 60), stars=True,
                 clouds=CLOUDS, more=fleet, clips={'Breeze': (52, 104, breeze)},
                 colours=dict(cloth='red', cloth2='yellow',
                              frame='#FFF4E0', beam='#8CD0C8', deck='#4A7CC0', under='#1C3C78', sill='#5C9CC4', rib='#3C84C8',
                              soil='#2E9E78', soil2='#23806E', rim='#3DB583', apron='#5A5FB0', near='#2A8C7C', near2='#237470',
                              mid='#3C7A98', mid2='#356A8E', far='#7A62B8', far2='#6C58B0', leaf='#4CD787', leaf2='#2FB286')),
    'P0H1': dict(name='moon', mark=landmarks.great_dish, eaves='flags', crane='jib', tip='flagged', room=13,
                 sky=('#D8A8FF', '#8E62E8', '#40349C', '#221960', '#0D0926'),
                 back=ridges, verge=verges.golf,
                 near=all_of(craters, houses), orb=(earth, 50, -5, 90), stars=True,
                 **passing(SHUTTLE, 27),
                 colours=dict(soil='#CFC8F0', soil2='#A79CDC', rim='#F4EEFF', apron='#3A3284', near='#A99EE0', near2='#9488D0',
                              mid='#5E50B4', mid2='#5244A4', far='#4A3CA0', far2='#3E3290')),
    'P0H2': dict(name='station', mark=landmarks.dock, eaves='bulbs', crane='arm', tip='docking', foot='wings', room=6,
                 sky=('#B4D8FF', '#4C80E4', '#1C2E88', '#0D1038', '#060618'),
                 back=towers, verge=along(verges.hatch, 53, 16, verges.PAD),
                 near=scatter(panel, 4, 16, before=0), orb=(earth_below, 207, 5, -107), stars=True,
                 **passing(SHUTTLE, 33, seconds=26),
                 light='#E8F4FF', shade='#D8E8FF', edge='#3CA0FF', badge='#BFE0FF',
                 colours=dict(bulb='teal/white',
                              frame='#D8F0FF', beam='#5C8CE0', deck='#34549C', under='#101C4C', sill='#3CA0C8', rib='#3C6CD8',
                              soil='#C4D2EC', soil2='#8EA2CC', rim='#F0F6FF', apron='#2A3A80', near='#22327C', near2='#1A2868',
                              mid='#20307C', mid2='#1A286C', far='#2C4296', far2='#243886', trim='yellow', wall='#4B62B8',
                              wallb='#3F55A8', wallc='#5470C0', nose='orange', fin='orange')),
    'P1H0': dict(name='mars', mark=landmarks.drill, twin=tall_cactus, eaves='awning', crane='balloon', tip='sombrero', foot='legs', room=3,
                 sky=('#FFDCA8', '#FF9468', '#B0406C', '#561E5C', '#1E0C38'),
                 back=mesas, verge=along(verges.sprout, 54),
                 near=all_of(houses, scatter(boulder, 5, 26), scatter(cactus, 20, 9, before=0)), orb=(phobos, 32, 22, 110), stars=True,
                 **passing(AIRSHIP, 25, seconds=56, size=1.2),
                 light='#FFE4CC', shade='#FFDCDC', edge='#E0607C', badge='#FFDC78',
                 colours=dict(cloth='orange', cloth2='hull/yellow',
                              frame='#FFD9B0', beam='#E89A6C', deck='#8E4658', under='#4A1C34', sill='#FFC48C', rib='#8E4658',
                              soil='#E88050', soil2='#C05C3C', rim='#FFB078', apron='#5C2848', near='#7C2840', near2='#6A2036',
                              mid='#B4483E', mid2='#A03C3A', far='#F49C70', far2='#E48C66', house2='teal', wall='#A8506A',
                              wallb='#8E4468', wallc='#B06064', trim='yellow', band1='orange', band2='hull/yellow', band3='red',
                              band4='teal')),
    'P1H1': dict(name='ceres', mark=landmarks.quarry, eaves='lanterns', crane='headframe', tip='drill', foot='boosters', room=5,
                 sky=('#F4EC8C', '#84C890', '#2E8090', '#1C4468', '#0C1434'),
                 back=mesas, verge=verges.carts,
                 near=all_of(craters, scatter(boulder, 6, 30)), orb=(mars, 42, -26, 86), stars=True,
                 **passing(SHUTTLE, 29, seconds=34),
                 light='#FFFBEC', shade='#E4F4F0', edge='#8CC46C', badge='#E8E89C',
                 colours=dict(cloth='green/dark', bulb='yellow',
                              frame='#F4F0C8', beam='#A8B870', deck='#54746C', under='#1C3840', sill='#D0D080', rib='#5C8C74',
                              soil='#ECC874', soil2='#CCA458', rim='#FFE8A4', apron='#4C8C88', near='#7CA468', near2='#6C945C',
                              mid='#74B080', mid2='#64A074', far='#88C890', far2='#78B884', wall='#548088', wallb='#4C747C',
                              wallc='#64908C', nose='green', fin='green', band1='yellow', band3='green')),
    'P2H0': dict(name='alpha', mark=landmarks.neon, eaves='tubes', crane='arm', tip='neon', foot='wings', room=9,
                 sky=('#FF9CE0', '#C850E8', '#5C2CB8', '#241260', '#0B0524'),
                 back=towers, verge=verges.arrows,
                 near=scatter(lamp, 7, 24, before=0), orb=(saturn, 34, 7, 112), stars=True,
                 **passing(CAR, 24, seconds=18),
                 light='#FFE4F8', shade='#F0D0FF', edge='#FF4CC8', badge='#FF9CE0',
                 colours=dict(bulb='teal',
                              frame='#3A2080', beam='#5A34B0', deck='#3A2272', under='#170A3C', sill='#FF5FC8', rib='#5A2BB4',
                              soil='#2E1A66', soil2='#24124E', rim='#B06CFF', apron='#3C2680', near='#30186C', near2='#28125C',
                              mid='#3A1C80', mid2='#301670', far='#6430B0', far2='#5828A0', trim='#FF5FC8', wall='#7A3CB8',
                              wallb='#6A34A8', wallc='#8A48C0', pipe='teal', nose='purple', fin='purple', band2='#FF5FC8')),
    'P2H1': dict(name='europa', mark=landmarks.needle, eaves='icicles', crane='jib', tip='helmet', foot='petals', room=11,
                 sky=('#BDF0FF', '#6CC4F0', '#3C7CD0', '#243C90', '#101848'),
                 back=shards, verge=along(verges.shard, 57),
                 near=all_of(houses, scatter(crystal, 8, 24)), orb=(jupiter, 87, 22, 59), stars=True,
                 more=lambda: fleet('orange'), clips={'Breeze': (40, 4, yachts)},
                 light='#ECFAFF', shade='#D4F0FF', edge='#7CDCFF', badge='#A8ECFF',
                 colours=dict(cloth='white', cloth2='sky/white',
                              frame='#EAFBFF', beam='#A6D8F4', deck='#4A90CC', under='#1C4480', sill='#C8F2FF', rib='#4A90CC',
                              soil='#A8DCF0', soil2='#84C4E4', rim='#D8F4FF', apron='#6C9CD0', near='#8CCCEC', near2='#70B4E0',
                              mid='#78B8E4', mid2='#64A4D8', far='#8CC8F0', far2='#78B4E4', leaf='sky/white', leaf2='white',
                              house2='sky', wall='#4C86C8', wallb='#447ABC', wallc='#5C94D0', trim='orange', band1='sky',
                              band3='teal')),
    'P3H0': dict(name='ganymede', mark=landmarks.gate, eaves='flags', crane='gantry', tip='observatory', foot='legs', room=7,
                 sky=('#FFE8C0', '#FFBC8C', '#4C8C9C', '#174560', '#08182F'),
                 back=shards, verge=along(verges.shard, 58, 7),
                 near=all_of(craters, scatter(crystal, 9, 18)), orb=(jupiter, 62, -36, 76), stars=True,
                 **passing(SHUTTLE, 30),
                 light='#FFECCC', shade='#D4F0F0', edge='#2EB4B4', badge='#8CE0D4',
                 colours=dict(cloth='orange/red', cloth2='hull/yellow',
                              frame='#FFF0D8', beam='#D8A880', deck='#24485C', under='#0C2232', sill='#4CC4B8', rib='#2E7480',
                              soil='#ECB888', soil2='#C88C64', rim='#FFE0BC', apron='#2A5868', near='#6E3434', near2='#5A282C',
                              mid='#A45C4C', mid2='#8E4C40', far='#E0A07C', far2='#CC8C6C', leaf='teal', leaf2='teal/white',
                              wall='#28546A', wallb='#20465A', wallc='#346478', trim='teal', nose='orange/red', fin='orange/red',
                              band1='hull/orange', band4='teal')),
    'P4H0': dict(name='diner', mark=landmarks.milkshake, twin=landmarks.arrow, eaves='awning', crane='cane', tip='sundae', foot='petals', room=2,
                 sky=('#FF8AA8', '#E0489C', '#7A2C9C', '#34186C', '#140A34'),
                 back=towers, verge=verges.tables,
                 near=all_of(diner, scatter(lamp, 10, 18, before=0)), orb=(jupiter, 40, 24, 100), stars=True,
                 **passing(CAR, 25, seconds=20),
                 light='#FFE8E4', shade='#FFD4EC', edge='#FF5C94', badge='#FF8CA8',
                 colours=dict(cloth='red', cloth2='hull',
                              frame='#FFF3DC', beam='#FF9DB8', deck='#D8406C', under='#5A1448', sill='#FFE08C', rib='#E0489C',
                              soil='#37307A', soil2='#2A2460', rim='#FF6FA0', apron='#4A4498', near='#8A2E88', near2='#742678',
                              mid='#A03890', mid2='#882E80', far='#C04898', far2='#A83C8A', trim='#FF6FA0', wall='#2FA0A0',
                              wallb='#2A8E98', wallc='#36B0A4', pipe='red', band1='red', band2='hull/yellow', band3='#FF6FA0',
                              band4='teal')),
    'P5H0': dict(name='saturn', mark=landmarks.balloon, eaves='streamers', crane='balloon', tip='ringed', room=14,
                 sky=('#FFF0C8', '#FFB880', '#B8687C', '#543274', '#1C123C'),
                 back=clouds, verge=along(verges.tuft, 60),
                 near=scatter(puff, 11, 34), orb=(moon, 20, -24, 86), rings=RINGS, stars=False,
                 **passing(BALLOON, 27, seconds=80, size=1.2),
                 light='#FFF0CC', shade='#FFE8D8', edge='#E88C5C', badge='#D8A8FF',
                 colours=dict(cloth='purple', cloth2='yellow',
                              frame='#FFF0C8', beam='#E8B070', deck='#5A3468', under='#2A1440', sill='#FFD890', rib='#B870A0',
                              soil='#FFE6C0', soil2='#ECC094', rim='#FFF8E8', apron='#5E3C70', near='#FFEED0', near2='#FFDDB4',
                              mid='#E48C68', mid2='#EE9E78', far='#B86072', far2='#C87080', wall='#6C3C74', wallb='#5E3468',
                              wallc='#7C4C80', trim='purple', nose='yellow', fin='orange', band1='purple', band3='orange')),
    'P6H0': dict(name='titan', mark=landmarks.derrick, eaves='lanterns', crane='headframe', tip='lighthouse', foot='boosters', room=4,
                 sky=('#FFECB0', '#FFB85C', '#C85C4C', '#562A56', '#1E0E28'),
                 back=ridges, verge=along(verges.lake, 61, 8),
                 near=all_of(scatter(pool, 12, 16), scatter(boulder, 13, 14)), orb=(saturn, 50, -10, 90), stars=False,
                 **passing(AIRSHIP, 24, seconds=60, size=1.2),
                 light='#FFE4B4', shade='#FFE0C4', edge='#E08C38', badge='#A8E08C',
                 colours=dict(cloth='teal', bulb='yellow/orange',
                              frame='#F4D68C', beam='#C88C48', deck='#7E4E34', under='#38201C', sill='#FFC860', rib='#9C5638',
                              soil='#C8683C', soil2='#A44C34', rim='#FFCC80', apron='#5C3A4C', near='#54262C', near2='#462026',
                              mid='#A8543A', mid2='#964830', far='#F4B468', far2='#E8A456', leaf='#2ED3C6', wall='#5A3C4C',
                              wallb='#4E3442', wallc='#6A4856', trim='green', nose='teal', fin='teal', band1='yellow')),
    'P7H0': dict(name='enceladus', mark=landmarks.fountain, eaves='icicles', crane='jib', tip='snowman', foot='legs', room=12,
                 sky=('#D0F4FF', '#84B8F0', '#4C68C8', '#2A2C84', '#100E3C'),
                 back=ridges, verge=along(verges.snowman, 62),
                 near=all_of(scatter(geyser, 14, 15, before=0), craters), orb=(saturn, 65, 41, 74), stars=True,
                 more=lambda: fleet('purple'), clips={'Breeze': (40, 4, yachts)},
                 light='#F0F8FF', shade='#DCE8FF', edge='#8CB4FF', badge='#B0C4FF',
                 colours=dict(cloth='white', cloth2='sky/white',
                              frame='#F4FCFF', beam='#A4B8F4', deck='#5C6CC4', under='#242C78', sill='#A4B8E8', rib='#7C8CE0',
                              soil='#C8DCF0', soil2='#9CB8DC', rim='#F0F8FF', apron='#7C94CC', near='#A8C4E8', near2='#90B0DC',
                              mid='#98B4E4', mid2='#84A0D8', far='#A8C8F4', far2='#94B4E8', wall='#5C78C0', wallb='#526CB4',
                              wallc='#6C88CC', nose='sky', fin='sky', band1='violet', band2='teal', band4='purple')),
    'P8H0': dict(name='triton', mark=landmarks.rose, eaves='vines', crane='cane', tip='bud', foot='petals', room=3,
                 sky=('#FFC4D4', '#D48CC8', '#7868C0', '#383880', '#141438'),
                 back=shards, verge=along(verges.blossom, 63),
                 near=all_of(craters, scatter(geyser, 16, 8, before=0), scatter(boulder, 17, 12)), orb=(neptune, 58, -29, 86), stars=True,
                 **passing(AIRSHIP, 28, seconds=60, size=1.2),
                 light='#FFECF4', shade='#F4DCFC', edge='#F08CC8', badge='#F4B0DC',
                 colours=dict(cloth='red/white', cloth2='white', leaf='teal', leaf2='teal/white',
                              frame='#FFE4EC', beam='#E0A0CC', deck='#8C5CA0', under='#3C2464', sill='#FFC4D8', rib='#B878C0',
                              soil='#D8A0B4', soil2='#B88098', rim='#F4C4D0', apron='#9080B8', near='#C08CB4', near2='#A87CA8',
                              mid='#B08CC4', mid2='#9C7CB4', far='#C09CD0', far2='#AC8CC4', wall='#8C68A8', wallb='#7E5C9C',
                              wallc='#9C78B4', trim='teal', nose='teal', fin='purple', band1='red/white')),
    'P9H0': dict(name='neptune', mark=landmarks.windmills, eaves='streamers', crane='balloon', tip='propeller', foot='wings', room=6,
                 sky=('#A0F4FF', '#3C9CF0', '#1C48B4', '#141E78', '#080A34'),
                 back=clouds, verge=along(verges.pinwheel, 64),
                 near=scatter(puff, 18, 34), orb=(triton, 33, 22, 114), stars=True,
                 **passing(BALLOON, 29, seconds=70, size=1.2),
                 light='#E0F4FF', shade='#CCE4FF', edge='#30B4FF', badge='#6CC8FF',
                 colours=dict(cloth='yellow', cloth2='white',
                              frame='#F0FAFF', beam='#8CC8F4', deck='#2A3C9C', under='#0C1450', sill='#6C5CC8', rib='#2C5CC4',
                              soil='#B4E0FA', soil2='#84BCEC', rim='#F0FAFF', apron='#2A3C98', near='#A8DCFC', near2='#E4F6FF',
                              mid='#3C84DC', mid2='#5CA4EC', far='#2050B4', far2='#2C64C8', wall='#3C3088', wallb='#322878',
                              wallc='#4C40A0', trim='yellow', nose='orange', fin='orange', band3='violet')),
    'P10H0': dict(name='haumea', mark=landmarks.prism, eaves='icicles', crane='arm', tip='crystal', foot='boosters', room=13,
                  sky=('#C4FFDC', '#5CD8B8', '#3C7CA8', '#3C3488', '#180E40'),
                  back=shards, verge=along(verges.shard, 65),
                 near=all_of(scatter(crystal, 19, 30), houses), orb=(ceres, 35, -24, 100), stars=True,
                 **passing(SHUTTLE, 28),
                  light='#ECFFF0', shade='#DCF8EC', edge='#5CF0B4', badge='#9CF0C4',
                  colours=dict(cloth='purple', cloth2='purple/white',
                              frame='#D8FFE8', beam='#7ED8B8', deck='#3C7C88', under='#14384C', sill='#A8FFD8', rib='#3C7C88',
                               soil='#7C6CC0', soil2='#6454A8', rim='#A090DC', apron='#5C64B0', near='#5C8CB8', near2='#4C78A8',
                               mid='#54A0B4', mid2='#488CA4', far='#68C4BC', far2='#58B0AC', leaf='purple', leaf2='purple/white',
                               wall='#4C8C9C', wallb='#447C90', wallc='#589CA8', trim='purple', nose='green', fin='purple',
                               band1='purple', band2='green')),
}


def through_air(hue):
    """A world far out takes on some of the sky's colour, and leaves the strongest ones to the buttons."""
    colour = np.array(srgb(hue))
    return .66 + .4 * colour / colour.max()


def site(place):
    """Backdrop, things on the ground and what hangs in the sky, one part each."""
    back, near, orb = Model('Backdrop'), Model('Near'), Model('Orb')
    place['back'](back)
    place['near'](near)
    place['verge'](near)
    for draw, (x, z), size in ((place['mark'], MARK, 1), (place.get('twin', place['mark']), TWIN, .6)):
        if draw:
            mark = Model('mark')
            draw(mark)
            near.join(mark, (x, 0, z), (0, 0, 0), size)
    landmarks.stores(near, random.Random(place['name']))
    world, size, x, y = place['orb']
    look = 'trim' if place['name'] in ('alpha', 'diner') else 'far'
    orb.join(seen(large(world, size)), size=size)
    if 'sky' in place:
        orb.tint = through_air(place['sky'][1])
    light = halos(('far', 2, 8, 112, 75, .22, .55), (look, x, y, SKY + 5, min(1.8 * size, size + 60), .5, 1), seg=24)
    for cloud in place.get('clouds', ()):
        streak(light, *cloud)
    for band in place.get('rings', ()):
        arch(light, *band)
    root = Node('site_' + place['name'], None, parts=[
        Node('Backdrop', back), *parted(near), Node('Orb', orb, (x, y, SKY)), Node('Horizon', light), *place.get('more', list)()])
    return root, dict(reach=1.2, front=.3, clips=place.get('clips'))


def arch(m, hue, radius, width, power):
    """A band of a planet's rings as they stand in its own sky, added to lights."""
    count, start = 40, len(m.verts)
    for k in range(count + 1):
        a = math.radians(15 + 150 * k / count)
        for part, shine in ((-.5, 0), (-.4, 1), (.4, 1), (.5, 0)):
            r = radius + part * width
            m.verts.append(np.array([65 + r * math.cos(a), -116 + r * math.sin(a), SKY], float))
            m.tones.append(power * shine)
    for k in range(start, start + 4 * count, 4):
        for a in range(k, k + 3):
            m.faces.append([a, a + 4, a + 5, a + 1])
            m.hues.append(hue + '+')
    return m


def streak(m, hue, x, y, z, width, height, power, phase):
    """A long soft cloud, added to lights: even below, in waves above."""
    count, start = 9, len(m.verts)
    for k in range(count + 1):
        t = k / count
        high = height * (.4 + .6 * math.sin(math.pi * t)) * (1 + .25 * math.sin(9 * t + phase))
        for part, shine in ((-.6, 0), (-.2, .7), (.1, 1), (.5, .45), (1.1, 0)):
            m.verts.append(np.array([x + width * (t - .5), y + part * high, z], float))
            m.tones.append(power * shine * math.sin(math.pi * t) ** 1.6)
    for k in range(start, start + 5 * count, 5):
        for a in range(k, k + 4):
            m.faces.append([a + 1, a + 6, a + 5, a])
            m.hues.append(hue + '+')
    return m


def rows(places):
    """The windows show the sky over the place."""
    return {key: {'view': f"{place['sky'][2]}/{place['sky'][3]}"} | place['colours'] for key, place in places.items()}


def code(hue):
    return '#' + ''.join(f'{round(255 * c):02X}' for c in srgb(hue))


def table(places):
    """What the game reads about the places."""
    out = {key: {'name': place['name'], 'row': key, 'site': place.get('site', f'site_{key}'), 'eaves': f"eaves_{place['eaves']}",
                 'crane': f"crane_{place['crane']}", 'firstRoom': place['room'],
                 'sky': [code(hue) for hue in place['sky']],
                 'fogColour': code(place['sky'][1]), 'fogStart': 50, 'fogEnd': 420, 'stars': place['stars']}
                 | {part: place[part] for part in ('light', 'shade', 'edge') if part in place}
                 | {f'rocket{part.title()}': f'rocket_{part}_{place[part]}' for part in ('tip', 'foot') if part in place}
                 | ({'crew': key} if 'badge' in place else {})
           for key, place in places.items()}
    return '{\n' + ',\n'.join(f'{json.dumps(key)}: {json.dumps(row)}' for key, row in out.items()) + '\n}\n'


MODELS = {f'site_{key}': lambda name, place=place: site(place) for key, place in PLACES.items()}
