"""The construction tower, storey by storey; a storey is four units high."""
import math

from goods import battery, canister, crate, pile
from gltf import Node
from mesh import Model, gear, halos

LEFT, RIGHT = -4.0, 2.85      # the floors' ends on x
MID, WIDE = (LEFT + RIGHT) / 2, RIGHT - LEFT


def window(m, x, y, z, w=1.4, h=1.0, moon=None):
    """A porthole into space."""
    m.box('hull', x, y, z, w + .28, h + .28, .2, .09)
    m.box('view*', x, y + .14, z - .08, w, h, .06, 0)
    for dx, dy, s in ((-.3, .7, .055), (.12, .3, .04), (.34, .72, .05), (-.08, .84, .035), (-.4, .28, .04)):
        m.box('white*', x + dx * w, y + .14 + dy * h, z - .12, s, s, .01, 0, (0, 0, 45))
    if moon:
        m.disc(moon, x + .1 * w, y + .14 + .66 * h, z - .14, .22, .05, 14, (90, 0, 0), .01)


def slab(m, trim='trim'):
    """Floor plate with a coloured, lit front edge."""
    top = Model('deck').box('deck', MID, -.2, .1, WIDE, .2, 3.9, .04).cut(1.0)
    m.join(top)
    m.box('under', MID, -.5, .1, WIDE - .06, .32, 3.8, .04)
    m.box('frame', MID, -.42, -1.86, WIDE, .3, .1, .04)
    for k in range(5):
        m.box(trim + '*', MID - 2.6 + 1.3 * k, -.34, -1.92, .74, .13, .05, 0)


def back(m, wall, z=1.95, high=1.05):
    """The rear wall with its skirting."""
    m.join(Model('wall').box(wall, MID, 0, z, WIDE, 3.5, .14, 0).cut(.9))
    m.join(Model('sill').box('sill', MID, 0, z - .09, WIDE - .1, high, .1, .03).cut(1.0, .5))


def ceiling_lamps(m):
    for x, _, z in LAMPS:
        m.box('frame', x, 3.34, z, 1.2, .16, .6, .05)
        m.box('yellow/white*', x, 3.29, z, 1.0, .07, .42, 0)


LAMPS = ((-2.0, 3.2, -.3), (.9, 3.2, -.3))
LIGHT = [(at, (1.0, .68, .46), 12) for at in LAMPS]


def above():
    """The storey overhead, which shades the one below."""
    m = Model('above')
    slab(m)
    return Model('above').join(m, (0, 4, 0))


def cone(m):
    m.lathe(['red', (0, 0), (.2, 0), (.22, .08), (.14, .36), (0, .46)], 2.42, .83, -.4, 10)


def nozzle(m):
    m.lathe(['steel', (0, 0), (.24, 0), (.1, .28), 'orange', (.14, .3), (.14, .42), (0, .44)], 2.42, .83, -.4, 10)


def cog(m):
    m.plate('yellow', gear(.25), 2.42, 1.08, -.4, .14, .03, (0, -20, 0))


def bench(m, x, top, wide=.82):
    m.box('dark', x, 0, .3, wide - .12, .5, 2.2, .05)
    m.box(top, x, .48, .3, wide, .14, 2.34, .04)


def section(wall, moon, piece):
    """One engineers' floor: goods arrive on the left, the work bench is on the right. What else is in it, rooms.py knows."""
    m = Model('section')
    slab(m)
    back(m, wall)
    m.box('frame', MID, 1.05, 1.84, WIDE - .1, .12, .16, .03)
    for x in (LEFT + .13, RIGHT - .13):
        m.box('frame', x, 0, 1.5, .26, 3.5, .6, .06)
        m.box('beam', x, 3.1, -.1, .22, .4, 3.2, .05)
    window(m, -1.35, 1.45, 1.86)
    window(m, .45, 1.45, 1.86, moon=moon)
    m.tube('pipe', (LEFT + .3, 3.12, 1.6), (RIGHT - .3, 3.12, 1.6), .1, seg=8, round=False)
    m.tube('pipe', (1.62, 0, 1.7), (1.62, 3.1, 1.7), .09, seg=8, round=False)
    for y in (.6, 2.3):
        m.disc('hull', 1.62, y, 1.7, .15, .14, 10)
    ceiling_lamps(m)
    bench(m, -3.55, 'orange')
    # work bench with a glowing screen and the piece in work
    m.box('dark', 2.42, 0, .2, .6, .62, 2.3, .05)
    m.box('trim', 2.42, .6, .2, .78, .14, 2.44, .05)
    m.tube('steel', (2.5, .7, 1.1), (2.5, 2.2, 1.1), .07, seg=6, round=False)
    m.box('hull', 2.05, 1.95, .95, 1.3, 1.0, .16, .08, (-8, -16, 0))
    m.box('teal*', 2.03, 2.05, .86, 1.08, .78, .04, 0, (-8, -16, 0))
    for k, w in enumerate((.35, .7, .5)):
        m.box('white*', 1.62 + w / 2, 2.2 + .17 * k, .83 - .02 * k, w, .07, .02, 0, (-8, -16, 0))
    m.disc('hull', 2.42, .74, -.4, .28, .1, 12)
    m.box('orange', RIGHT + .15, -.3, .9, .6, .26, .9, .05)     # the way over to the rocket
    piece(m)
    return m


SECTIONS = (('wallb', 'purple*', cone), ('wallc', 'teal*', nozzle), ('wall', 'orange/yellow*', cog))


def floor_goods():
    """What changes on a floor: goods, signs and the number's plate, each shown or hidden by the game."""
    boxes = pile(crate(), (-3.55, .62, -.4, .72, 4), (-3.55, .62, .5, .72, -6), (-3.52, 1.24, .1, .68, 12),
                 (-3.55, .62, 1.25, .7, 0))
    barrels = pile(canister(), (-3.55, .62, -.45, .78, 4), (-3.55, .62, .3, .78, -6), (-3.55, .62, 1.05, .78, 0))
    plate = Model('Plate')
    for dx in (-.25, .25):
        plate.box('steel', dx, .4, 0, .07, .5, .07, 0)
    plate.box('frame', 0, -.45, 0, .96, .9, .14, .08)
    plate.box('trim', 0, -.37, -.05, .8, .74, .08, .05)
    full, empty = Model('LoadSign'), Model('EmptySign')
    for m, hue in ((full, 'green*'), (empty, 'red*')):
        m.box('dark', 0, 0, 0, .5, .2, .1, .03)
        m.box(hue, 0, .05, -.05, .4, .1, .03, 0)
    return Node('floor_goods', None, parts=[
        Node('Boxes', boxes), Node('Barrels', barrels), Node('Plate', plate, (-3.3, 2.8, -1.3)),
        Node('LoadSign', full, (-3.55, .22, -.86)), Node('EmptySign', empty, (-3.55, .22, -.86))])


def base():
    """The deliverers' ground storey: pillars, back wall, roller door and the bench shared with the elevator."""
    m = Model('base')
    back(m, 'wallb', 2.1, .6)
    for x in (LEFT + .2, RIGHT - .32):
        m.box('frame', x, 0, 1.6, .4, 3.5, .7, .07)
        m.box('beam', x, 3.0, 0, .3, .5, 3.4, .05)
    m.box('frame', -1.3, 0, 2.0, 3.3, 2.5, .14, .08)
    for k in range(6):
        m.box('steel', -1.3, .06 + .38 * k, 1.93, 3.0, .34, .1, .04)
    for k in range(8):
        m.box(('yellow', 'dark')[k % 2], -2.6 + .375 * k, .08, 1.86, .375, .2, .06, 0)
    ceiling_lamps(m)
    return m


def deliverer_bench():
    m = Model('deliverer_bench')
    bench(m, -3.6, 'teal')
    return m.join(pile(crate(), (-3.6, .62, -.45, .72, 5), (-3.6, .62, .4, .72, -8), (-3.58, 1.24, 0, .66, 14)))


def goods_store():
    """A shallow kiosk full of crates under a striped awning; it leans on the back wall."""
    m = Model('store')
    m.box('dark', 0, 0, .4, 2.1, 2.2, .1, 0)
    m.box('orange', 0, .0, .0, 2.1, .8, .66, .07)
    m.box('hull', 0, .78, -.03, 2.24, .12, .76, .04)
    for x in (-.98, .98):
        m.box('hull', x, .8, .1, .14, 1.3, .14, .03)
    for k in range(6):
        m.box(('orange', 'hull')[k % 2], -.95 + .38 * k, 2.2, -.08, .38, .12, 1.0, .04, (-16, 0, 0))
    one = crate()
    for x, y, size in ((-.6, .9, .6), (.05, .9, .6), (.66, .9, .54), (-.28, 1.38, .48)):
        m.join(one, (x, y, .02), (0, x * 14, 0), size)
    return m


def top():
    """The tower's roof; the battery panel on it appears when boosts are known."""
    m, panel = Model('Roof'), Model('Panel')
    slab(m, 'yellow')
    panel.box('violet', -.6, 0, .3, 3.7, 2.5, .7, .16)
    panel.box('frame', -.6, 2.4, .2, 3.9, .24, 1.0, .09)
    panel.box('dark', -.6, .2, -.1, 3.3, 2.05, .1, .05)
    for k, hue in enumerate(('green', 'green', 'yellow')):
        panel.join(battery(hue), (-1.65 + 1.05 * k, .28, -.3), (0, -6 + 6 * k, 0))
    shine = [(hue, -1.65 + 1.05 * k, 1.1, -.9, 1.1, .32, 1.3) for k, hue in enumerate(('green', 'green', 'yellow'))]
    for k in range(8):
        x = LEFT + .12 + (WIDE - .24) * k / 7
        m.tube('shade', (x, 0, -1.75), (x, .52, -1.75), .04, seg=5, round=False)
    m.tube('frame', (LEFT + .1, .54, -1.75), (RIGHT - .1, .54, -1.75), .055, seg=6)
    m.tube('steel', (-3.3, 0, .6), (-3.3, 1.5, .6), .08, seg=6)
    m.lathe(['hull', (0, 0), (.32, .06), (.66, .28), 'shade', (.62, .3), (.3, .12), (0, .05)], -3.3, 1.6, .5, 14,
            (-52, 25, 0))
    m.tube('fin', (-3.3, 1.65, .5), (-3.5, 2.0, .08), .04, seg=5)
    m.box('fin', 2.05, 0, .3, 1.0, .95, 1.0, .1)
    m.disc('hull', 2.05, .5, -.22, .28, .08, 12, (90, 0, 0))
    m.disc('dark', 2.05, .95, .3, .36, .14, 12)
    return Node('top', None, parts=[Node('Roof', m), Node('Panel', panel, parts=[Node('Halos', halos(*shine))]),
                                    Node('Display', None, (-.6, 1.3, -1))])


def wall():
    """Bare frame of a floor that is still locked; it carries what stands above, and hides behind a room's rear wall."""
    m = Model('wall')
    m.box('beam', MID, 3.8, 1.15, WIDE - .2, .16, 2.6, .03)
    m.box('frame', MID, 3.68, -.16, WIDE, .3, .16, .04)
    for x in (LEFT + .3, -.75, RIGHT - .2):
        m.box('frame', x, 0, 2.4, .26, 4, .26, 0)
    for side in (LEFT + .16, RIGHT - .16):
        m.box('frame', side, 0, -.1, .22, 3.7, .22, .04)
    m.box('frame', MID, 3.25, 2.4, WIDE - .3, .24, .22, .05)
    for x0, x1 in ((LEFT + .3, -.75), (-.75, RIGHT - .2)):
        m.tube('beam', (x0, .1, 2.45), (x1, 3.4, 2.45), .08, seg=5, round=False)
        m.tube('beam', (x1, .1, 2.45), (x0, 3.4, 2.45), .08, seg=5, round=False)
    return m


def single(draw, lights=(), **options):
    return lambda name: (Node(name, draw(), parts=[Node('Halos', halos(*lights))] if lights else ()),
                         dict(reach=2.6, front=.3) | options)


SOFT = [('yellow/orange', x, y, -.7, 1.6, .42, .7) for x, y, _ in LAMPS]
DESK = [('teal', 2.0, 2.4, .7, 1.1, .2, .8)]


# What stands behind the crews is darker than they are.
BEHIND = dict.fromkeys(('wall', 'wallb', 'wallc', 'sill'), .55)
MODELS = {
    **{f'section_{k + 1}': single(lambda k=k: section(*SECTIONS[k]), lights=SOFT + DESK, lamps=LIGHT, shades=[above()], dim=BEHIND)
       for k in range(3)},
    'floor_goods': lambda name: (floor_goods(), dict(reach=.6)),
    'base': single(base, lights=SOFT, lamps=LIGHT, shades=[above()], dim=BEHIND),
    'deliverer_bench': single(deliverer_bench),
    'goods_store': single(goods_store),
    'top': lambda name: (top(), dict(reach=2.6, front=.3)),
    'wall': single(wall),
}
