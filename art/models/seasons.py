"""The places of the seasons: a frozen harbour under the aurora, a wood whose mushrooms shine. Three hangars share a site."""
import math
import random

import verges
from gltf import Node
from mesh import Model
from places import all_of, crystal, outline, scatter, shards, site
from planets import CLIPS, globe, in_light, land, neptune, spot, stand, titan, tree, upright, wheel
from scenery import hills, lay

# ---------------------------------------------------------------- frost


def curtain(m, hue, points, low, high, power):
    """Northern light: a band that hangs in folds, brightest near its lower edge."""
    for x, z in points:
        for part, shine in ((0, 0), (.08, 1), (.3, .26), (.62, .03), (1, 0)):
            m.verts.append((x, low + (high - low) * part + 3 * math.sin(x * .09), z))
            m.tones.append(power * shine * (.72 + .28 * math.sin(x * .31 + low)))
    for k in range(len(points) - 1):
        for j in range(4):
            a, b = 5 * k + j, 5 * k + 5 + j
            m.faces.append([a, a + 1, b + 1, b])
            m.hues.append(hue + '+')
    return m


def aurora():
    out = []
    for k, (hue, low, high, z, power, phase) in enumerate((('green/teal', 30, 74, 160, .5, 0), ('teal', 44, 92, 168, .2, 1.9),
                                                           ('purple', 52, 104, 176, .15, 3.1))):
        m = Model(f'Aurora{k + 1}')
        m.tones = []
        points = [(-105 + 7 * j, z + 7 * math.sin(j * .8 + phase)) for j in range(38)]
        out.append(Node(m.name, curtain(m, hue, points, low, high, power)))
    return out


def harbour(m):
    """Ice as far as one sees, a ship that waits in it, huts on the shore."""
    lay(m, 'near2', -55, 95, -1, 17.5, 1.03, 17)
    rng = random.Random(31)
    for k in range(34):
        x, z, r = -24 + 82 * (k + rng.random()) / 34, rng.uniform(9.5, 25), rng.uniform(.5, 1.5)
        m.lathe(['rim', (r, .0), (r * .92, .16), (0, .16)], x, 0, z, rng.choice((5, 6, 7)), (0, rng.uniform(0, 60), 0), (1.5, 1, .7))
    ship = Model('ship')
    ship.plate('red', [(-2.2, 1.3), (-1.6, 0), (1.5, 0), (2.5, 1.5), (1.4, 1.25)], 0, 0, 0, 1.5, .16)
    ship.box('hull', -.5, 1.1, 0, 1.9, 1.0, 1.1, .1)
    ship.box('yellow*', -.5, 1.5, -.57, 1.3, .34, .05, 0)
    ship.lathe(['orange', (.28, 0), (.26, .9), 'dark', (.3, .9), (.3, 1.2), (0, 1.2)], -.7, 2.0, 0, 8)
    ship.tube('steel', (1.1, 1.2, 0), (1.1, 4.0, 0), .07, seg=5, round=False)
    m.join(ship, (12.6, -.1, 13), (0, 8, -7), 1.1)
    m.join(ship, (30, -.1, 16), (0, 170, 5), 1.3)
    for x, z, turn in ((-13.6, 19, 20), (19, 9, -8), (45, 12, 0)):
        hut(m, x, z, turn)


def hut(m, x, z, turn):
    part = Model('hut')
    part.box('house', 0, 0, 0, 2.4, 1.5, 1.8, .05)
    for side in (-1, 1):
        part.box('house2', side * .68, 1.56, 0, 1.9, .3, 2.2, .06, (0, 0, -side * 36))
    part.box('yellow*', -.5, .5, -.92, .5, .5, .05, 0)
    part.box('yellow*', .5, .5, -.92, .5, .5, .05, 0)
    m.join(part, (x, 0, z), (0, turn, 0), 1.2)


def pine(m, rng, x, z):
    """Under snow."""
    h = rng.uniform(.8, 1.3) * (.6 if z < 0 else 1.15)
    m.lathe(['orange/dark', (.12, 0), (.1, .7), 'leaf', (.8, .6), (.42, 1.2), 'leaf2', (.46, 1.2), (.3, 1.42), 'leaf', (.58, 1.36), (.26, 1.95),
             'leaf2', (.3, 1.95), (0, 2.7)], x, 0, z, 7, size=h)


def ice(m, rng, x, z):
    """Not in the colours of leaves: those are the pines' here."""
    crystal(m, rng, x, z, 'sky/white', 'white')


def relay(m):
    """Its call is heard on the whole frozen coast."""
    for x, z in ((-.9, -.6), (.9, -.6), (0, 1)):
        m.tube('red', (x, 0, z), (0, 8.2, 0), .11, seg=5, round=False)
    for k, w in enumerate((1.5, 1.12, .72)):
        m.box('hull', 0, 1.4 + 2 * k, -.3 + .1 * k, w, .14, .5, .03)
    for y, turn, size in ((3.5, (-64, -30, 0), 1), (5.6, (-70, 34, 0), .76)):
        m.lathe(['steel', (.1, -.2), (.5, 0), 'hull', (1.06, .42), 'dim', (1.0, .46), (.5, .2), (0, .1)], 0, y, -.6, 14, turn, size)
    m.ball('teal*', 0, 8.5, 0, .34, 1, 10, 6)
    m.lathe(['house2', (1.7, -.1), (1.3, .4), (.7, .62), (0, .66)], 0, 0, .2, 9)


# ---------------------------------------------------------------- grove

def mushroom(m, x, z, h, hue, lean=0, seg=12):
    """The light sits under its hat and in its spots."""
    part = Model('mushroom')
    part.lathe(['hull', (.22, -.1), (.16, 1.3), hue + '*', (.66, 1.24), hue, (.86, 1.32), (.7, 1.8), (0, 2.1)], seg=seg)
    for a, up in ((212, 36), (268, 22), (318, 42)):
        t, u = math.radians(a), math.radians(up)
        part.ball('white*', .78 * math.cos(t) * math.cos(u), 1.38 + .7 * math.sin(u), .78 * math.sin(t) * math.cos(u), .13, (1, .7, 1), 5, 3)
    m.join(part, (x, 0, z), (0, 0, lean), h)


def giants(m):
    """They stand where the tower leaves a gap."""
    for x, z, h, hue, lean in ((11.2, 14, 3.2, 'purple', 5), (9.9, 11.5, 1.9, 'orange/yellow', -8), (-13.4, 12, 2.4, 'teal', 6), (24, 15, 3.4, 'red/white', -4),
                               (50, 14, 3.6, 'purple', 4)):
        mushroom(m, x, z, h, hue, lean)


GLOWS = ('purple', 'teal', 'red/white', 'orange/yellow')


def shroom(m, rng, x, z):
    h = rng.uniform(.5, 1.5) * (.5 if z < 0 else 1)
    mushroom(m, x, z, h, rng.choice(GLOWS), rng.uniform(-10, 10), 9)
    if rng.random() < .6:
        mushroom(m, x + .8 * h, z - .3, h * .5, rng.choice(GLOWS), rng.uniform(-14, 6), 7)


def fern(m, rng, x, z):
    h = rng.uniform(.6, 1.1)
    for k in range(5):
        a = 72 * k + rng.uniform(0, 40)
        m.ball('leaf' if k % 2 else 'leaf2', x + .3 * h * math.sin(math.radians(a)), .5 * h, z - .3 * h * math.cos(math.radians(a)), .6 * h,
               (.34, 1, .2), 6, 4, (-38, a, 0))


def trunks(m):
    """Trees as high as towers, one row behind the other, with lights in their crowns."""
    rng = random.Random(41)
    for z, count, size, hue in ((110, 13, 3.0, 'far'), (55, 13, 1.7, 'mid'), (28, 10, .95, 'near')):
        for k in range(count):
            x = 20 + (k - (count - 1) / 2) * size * 9.5 + rng.uniform(-1.5, 1.5) * size
            h, w = size * rng.uniform(7, 12), size * rng.uniform(.5, .8)
            outline(m, hue, [(-w * 1.8, -3), (w * 1.8, -3), (w * .8, h * .3), (w * .7, h), (-w * .7, h), (-w * .8, h * .3)], z, x)
            outline(m, hue + '2', [(w * .4, -3), (w * 1.8, -3), (w * .8, h * .3), (w * .7, h), (w * .1, h)], z - .1, x)
            for j, (dx, dy, r) in enumerate(((0, 0, 2.6), (-2.2, -.7, 1.8), (2.1, -.6, 2.0), (.6, .9, 1.9))):
                ring = [(r * size * math.cos(2 * math.pi * i / 10) * 1.25, r * size * math.sin(2 * math.pi * i / 10) * .8) for i in range(10)]
                outline(m, hue + ('2' if j % 2 else ''), ring, z - .2 - .05 * j, x + dx * size, h + dy * size)
            for _ in range(5):
                s, a, b = size * .14, rng.uniform(-2.6, 2.6) * size, h + rng.uniform(-2.2, 1) * size
                outline(m, rng.choice(('yellow', 'trim', 'teal')), [(-s, 0), (0, -s), (s, 0), (0, s)], z - .5, x + a, b)
    m.join(hills(5, 380, 9, 50, 'far', 'far2'), (20, -.4, 112))
    m.join(hills(6, 240, 5, 50, 'mid', 'mid2'), (20, -.4, 57))
    m.join(hills(8, 170, 3, 50, 'near', 'near2'), (20, -.1, 29))


def tree_station(m):
    """A station that grew: rooms around a trunk, roots for feet."""
    m.lathe(['orange/dark', (1.3, -.2), (.72, .7), (.5, 2.4), (.56, 5.2), (.9, 6.4), (0, 6.5)], seg=9)
    for a in (20, 100, 170, 230, 300):
        t = math.radians(a)
        m.tube('orange/dark', (.5 * math.cos(t), .9, .5 * math.sin(t)), (1.9 * math.cos(t), -.1, 1.9 * math.sin(t)), .3, .12, 6, False)
    for x, y, z, r, hue in ((-.95, 2.6, -.4, .8, 'hull'), (.95, 3.9, -.4, .86, 'hull'), (-.85, 5.2, -.3, .7, 'hull')):
        m.lathe(['orange', (0, -r * .9), (r * .6, -r * .7), hue, (r, -.1), (r, r * .3), 'green', (r * 1.16, r * .34), (r * .8, r * .8), (0, r * 1.1)],
                x, y, z, 12)
        for side in (-.32, .32):
            m.box('yellow/white*', x + side * r, y - .12 * r, z - r * .95, .26 * r, .3 * r, .08, 0)
    for x, y, z, r, hue in ((0, 7.4, 0, 1.5, 'leaf'), (-1.1, 6.9, -.1, 1.0, 'leaf2'), (1.15, 7.0, -.1, 1.05, 'leaf2'), (.1, 8.3, .1, 1.0, 'leaf')):
        m.ball(hue, x, y, z, r, (1, .74, 1), 10, 6)
    m.tube('steel', (.2, 8.8, 0), (.2, 9.7, 0), .05, seg=4, round=False)
    m.ball('trim*', .2, 9.8, 0, .16, 1, 8, 5)


def pond(m):
    m.lathe(['rim', (3.2, -.04), (3.0, .06), 'teal/dark', (2.8, .05), (0, .05)], 14, 0, 9.5, 18, size=(1.4, 1, .6))
    for k, (x, z) in enumerate(((13, 9), (15.2, 10), (14.4, 8.6), (16.6, 9.4))):
        m.disc('green', x, .05, z, .4, .06, 9)
        if k % 2:
            m.ball('red/white*', x, .2, z, .16, (1, .8, 1), 6, 4)


# ---------------------------------------------------------------- the hangars

FROST = dict(soil='#93B8E4', soil2='#7AA0D4', rim='#E2F2FF', apron='#4E6CAC', near='#4C7CC0', near2='#3F6CB2', mid='#3A62A8', mid2='#315698',
             far='#34589C', far2='#2C4C8C', leaf='#2C7C8C', leaf2='#EAF6FF', house='#E4604C', house2='#F4FAFF', wall='#8C5A5C', wallb='#7A4C56',
             wallc='#9C6A62', frame='#EAF6FF', beam='#9CC4E8', deck='#46649C', under='#1C2C60', sill='#A87860', rib='#7CA8DC', trim='#4CF0C0',
             pipe='red', cloth='white', cloth2='sky/white', nose='#3C7CF0', fin='red', band1='#4CF0C0', band2='sky/white', band3='red',
             band4='#3C7CF0')
GROVE = dict(soil='#2F7C50', soil2='#256844', rim='#63BC6A', apron='#7C6A56', near='#1E6656', near2='#185848', mid='#2B8470', mid2='#247462',
             far='#4BA888', far2='#409878', leaf='#58C860', leaf2='#3CA468', wall='#5E8C54', wallb='#4E7C50', wallc='#74985A', frame='#F0DCA4',
             beam='#C09A5C', deck='#8C6644', under='#3E2C28', sill='#9CB068', rib='#A87C4C', trim='#C4FF5A',
             pipe='orange/yellow', cloth='purple/white', cloth2='red/white',
             nose='#E8508C', fin='#7C54D8', band1='#C4FF5A', band2='#FFB8D0', band3='#7C54D8', band4='orange')

SITES = {
    'frost': dict(name='frost', back=shards, near=all_of(harbour, scatter(pine, 33, 26, far=9), scatter(ice, 74, 7, before=0, far=9)),
                  orb=(neptune, 43, -19, 105), mark=relay, twin=None, verge=verges.along(verges.pine, 66), more=aurora),
    'grove': dict(name='grove', back=trunks, near=all_of(pond, giants, scatter(shroom, 35, 18), scatter(fern, 36, 16)), orb=(titan, 38, -19, 105),
                  mark=tree_station, twin=None,
                  verge=verges.along(lambda m, rng, x, z, k: (shroom, fern)[k % 2](m, rng, x, z), 67),
                  more=lambda: []),
}
SKIES = {
    'frost_1': (('#A4F0DC', '#46A8C0', '#2A5C9C', '#1A2E70', '#0A1034'), {}),
    'frost_2': (('#F0B8D0', '#8C78C8', '#4C4CA4', '#242C74', '#0C1038'),
                dict(soil='#B8A8E0', soil2='#A090D0', rim='#F4E8FF', near='#7468B8', near2='#6458A8', mid='#6858AC', mid2='#5A4C9C', far='#6C5CB0',
                     far2='#5E50A0', house='#3C8CE0',
                     trim='#FF8CC8', band1='#FF8CC8', nose='#8C5CE8', wall='#5C6CA8', wallb='#50609C', wallc='#6C7CB4')),
    'frost_3': (('#7CC4F8', '#2C6CC4', '#1C3C8C', '#102058', '#060A28'),
                dict(soil='#6C94D0', soil2='#5A80BC', rim='#C4DCF8', near='#2C5498', near2='#244888', mid='#24488C', mid2='#1C3C7C', far='#24447C',
                     far2='#1C3A6C', house='#E8A03C',
                     trim='#FFD45C', band1='#FFD45C', nose='red', fin='#3C7CF0', wall='#4C8498', wallb='#40748C', wallc='#5C94A4')),
    'grove_1': (('#D4F48C', '#62C48C', '#2C8484', '#184E64', '#0A2238'), {}),
    'grove_2': (('#FFD890', '#E89C7C', '#8C6488', '#40386C', '#181838'),
                dict(leaf='#F09A3C', leaf2='#E0703C', soil='#7C7A3C', soil2='#686430', rim='#C0A050', near='#6C5030', near2='#5C4428', mid='#8C6438',
                     mid2='#7C5830', far='#B07C48', far2='#A07040',
                     trim='#FFC84C', band1='#FFC84C', nose='orange', wall='#A87C50', wallb='#986C4C', wallc='#B88C5C')),
    'grove_3': (('#8CF0E8', '#3C9CC0', '#2C5C9C', '#242C70', '#0C0C34'),
                dict(leaf='#8C6CF0', leaf2='#5C8CF0', soil='#2C5C7C', soil2='#244C6C', rim='#4C94B0', near='#1C3C6C', near2='#18345C', mid='#28508C',
                     mid2='#224680', far='#3C6CA8', far2='#34609C',
                     trim='#FF8CF0', band1='#FF8CF0', nose='teal', wall='#5C6CA4', wallb='#506094', wallc='#6C7CB0')),
}
PLACES = {key: dict(name=key, sky=sky, stars=True, site='site_' + key[:5], eaves='icicles' if key < 'g' else 'vines',
                    crane='cane' if key < 'g' else 'balloon',
                    room=4 * int(key[-1]), tip='bobble' if key < 'g' else 'mushroom',
                    colours=dict(FROST if key < 'g' else GROVE) | other)
          for key, (sky, other) in SKIES.items()}


# ---------------------------------------------------------------- their stations on the map

def frost_planet():
    """A relay on a ball of ice, its harbour lit."""
    m = globe('frost', 'white', 'sky/white', 'white', 'sky/white', 'sky', 'sky/white', 'white', 'white')
    land(m, 'sky/dark', -6, -8, .5, .01, 14)
    for east, north in ((-36, 30), (-46, 20), (36, -26), (46, 8), (-40, -34), (20, -42)):
        stand(m, ['teal/white', (.08, 0), (.07, .2), 'white', (0, .36)], east, north, 1, 5)
    for east, north, hue in ((18, 16, 'red'), (28, 8, 'orange'), (24, 26, 'red')):
        stand(m, [hue, (.1, 0), (.1, .12), 'white', (.13, .13), (0, .24)], east, north, 1, 4)
    m.join(Model('mast').tube('red', (0, 0, 0), (0, .62, 0), .035, seg=5, round=False).ball('teal*', 0, .68, 0, .07, 1, 8, 5)
           .lathe(['steel', (.05, -.06), 'hull', (.24, .1), 'dim', (.22, .12), (0, .03)], 0, .38, -.08, 12, (-62, 0, 0)),
           spot(-10, 44, .98), upright(-10, 44))
    m.box('red', *spot(-10, -10, 1.01), .26, .1, .12, .03, (80, 0, 12))
    for k, (r, hue) in enumerate(((1.32, 'green/teal'), (1.42, 'teal'), (1.5, 'purple'))):
        m.torus(hue + '*', 0, 0, 0, r, .016, 40, 3, (-22, 0, 18 + 5 * k))
    return m


def grove_planet():
    """One tree has taken the whole world, and people live in it."""
    m = globe('grove', 'green/dark', 'green/teal', 'green', 'green/yellow', 'green', 'green/teal', 'green/dark')
    land(m, 'teal', -38, -12, .24, .01, 12)
    land(m, 'teal', 34, 30, .16, .01, 10)
    top = Model('tree')
    top.lathe(['orange/dark', (.26, -.08), (.12, .12), (.12, .42), (0, .44)], seg=8)
    for x, y, z, r, hue in ((0, .62, 0, .34, 'green'), (-.28, .5, -.04, .22, 'green/yellow'), (.28, .52, -.04, .24, 'green/teal')):
        top.ball(hue, x, y, z, r, (1, .72, 1), 9, 6)
    top.ball('hull', -.16, .26, -.12, .12, 1, 9, 6)
    top.ball('yellow*', -.17, .26, -.22, .05, 1, 6, 4)
    m.join(top, spot(-2, 62, .98), upright(-2, 62), 1.25)
    for east, north, size, hue in ((-24, 10, 1, 'purple'), (6, -14, 1.25, 'red/white'), (30, -6, .9, 'teal'), (-10, -40, 1, 'orange/yellow'),
                                   (40, -36, .8, 'purple'), (14, 18, .7, 'orange/yellow')):
        stand(m, ['hull', (.045, 0), (.04, .14), hue + '*', (.13, .13), hue, (.16, .15), (.12, .23), (0, .27)], east, north, size, 9)
    for east, north in ((-46, 26), (48, 14), (-50, -30)):
        tree(m, east, north, 1.1)
    return m


def asleep(hull, rock, snow):
    """The same station before anybody has come: lights out, sails folded."""
    m = Model('idle').join(wheel(Model('wheel'), hull, 'steel', 'dark', 'dark'), (0, 0, 0), (-24, 0, 16), .92)
    for k, (x, y, z, r) in enumerate(((-.62, -.52, -.3, .34), (.66, .22, -.5, .26), (.1, -.72, .1, .3), (-.5, .5, .1, .2))):
        m.ball((rock, snow)[k % 2], x, y, z, r, (1.2, .8, 1), 6, 4, (20 * k, 30 * k, 0))
    return m


def station(world, glow, hollow=False):
    parts = [Node('Flag', None, (.3, .9, -.16), (-8, 0, -16))]
    return lambda name: (in_light(name, Node('World', world(), parts=parts), glow, hollow), dict(reach=.35, strength=.8, clips=CLIPS))


MODELS = {
    **{f'site_{key}': lambda name, place=place: site(place) for key, place in SITES.items()},
    'frost_station_planet': station(frost_planet, 'teal/white'),
    'frost_station_idle': station(lambda: asleep('sky/white', 'sky/white', 'white'), 'sky/white', True),
    'grove_station_planet': station(grove_planet, 'green/yellow'),
    'grove_station_idle': station(lambda: asleep('green/white', 'green/dark', 'green'), 'green/teal', True),
}
