"""The loot boxes: eight looks, each a Body and a Lid hinged at its back edge, with light inside."""
import math

import mesh
import moves
from gltf import Node
from mesh import star

SMOOTH = 36  # sides of what is seen as large as the screen


class Model(mesh.Model):
    """Its edges are seen as large, too."""

    def box(self, *place, **options):
        return super().box(*place, **dict(steps=2) | options)


def arch(deep, high, steps=8):
    """Outline of a rounded lid, seen from the side; it starts at the hinge."""
    return [(-deep / 2 * math.cos(math.pi * k / steps), high * math.sin(math.pi * k / steps) ** .8)
            for k in range(steps, -1, -1)]


def box(name, body, lid, hinge):
    return Node(name, None, parts=[Node('Body', body, parts=[Node('Lid', lid, hinge)])])


def lining(lid, low, deep, wide, long):
    """Padding under a lid, seen while the chest is open."""
    lid.box('orange', 0, low - .05, deep, wide, .06, long, .02)
    lid.box('yellow', 0, low - .09, deep, wide - .2, .06, long - .2, .03)


def treasure(body, high, wide, long):
    """Coins and gems heaped on the bright floor. They shine by themselves: shut in, they'd have no light."""
    for k in range(15):
        far = math.sqrt((k + .5) / 15)
        x, z = .5 * wide * far * math.cos(2.4 * k), .5 * long * far * math.sin(2.4 * k)
        y, turn = high + .14 * (1 - far) + .012 * (k % 3), (16 * math.sin(3 * k) - 14, 0, 22 * math.sin(5 * k))
        if k % 5 == 2:
            hue = ('sky', 'purple', 'green')[k // 5 % 3]
            body.lathe([hue + '*', (.1, 0), (.17, .08), hue + '/white*', (.1, .17), 'white*', (0, .18)], x, y, z, 5, turn)
        else:
            body.lathe(['orange*', (.2, 0), (.2, .07), 'yellow*', (.14, .075), 'yellow/white*', (0, .075)], x, y, z, 11, turn)


def chest(name, wood, cover, metal, gem, points=5, feet=False):
    """A treasure chest; better ones have more metal."""
    body, lid = Model('Body'), Model('Lid')
    body.box(wood, 0, 0, 0, 1.9, .95, 1.3, .1)
    body.box('yellow*', 0, .9, 0, 1.62, .08, 1.02, 0)
    treasure(body, .97, 1.4, .84)
    for side in (-1, 1):
        body.box(metal, side * .68, -.03, 0, .24, 1.0, 1.4, .05)
        if feet:
            for deep in (-.62, .62):
                body.ball(metal, side * .9, .06, deep, .2, 1, 20, 11)
    body.box('hull', 0, .5, -.68, .5, .46, .14, .06)
    lid.plate(cover, arch(1.36, .62), 0, 0, -.65, 1.94, .05, (0, 90, 0))
    lid.box(metal, 0, -.02, -.65, 2.0, .13, 1.44, .05)
    lining(lid, -.02, -.65, 1.72, 1.14)
    for side in (-1, 1):
        lid.plate(metal, arch(1.46, .69), side * .68, 0, -.65, .24, .04, (0, 90, 0))
    lid.box('hull', 0, -.12, -1.36, .56, .4, .12, .06)
    lid.plate(gem, star(.19, points), 0, .08, -1.45, .08, .02)
    return box(name, body, lid, (0, .98, .65))


def common():
    """A plain supply crate."""
    body, lid = Model('Body'), Model('Lid')
    body.box('green', 0, .04, 0, 1.8, 1.02, 1.3, .08)
    body.box('yellow*', 0, 1.0, 0, 1.54, .07, 1.04, 0)
    treasure(body, .98, 1.32, .84)
    body.box('dark', 0, 0, 0, 1.88, .16, 1.38, .05)
    for side in (-1, 1):
        body.box('hull', side * .8, .1, -.56, .26, .92, .26, .06)
        body.box('hull', side * .8, .1, .56, .26, .92, .26, .06)
    body.box('hull', 0, .36, -.66, .62, .4, .08, .03)
    body.plate('green/dark', star(.15), 0, .56, -.72, .05, .01)
    lid.box('hull', 0, 0, -.68, 1.96, .22, 1.46, .07)
    lid.box('green', 0, .16, -.68, 1.5, .12, 1.0, .05)
    lining(lid, 0, -.68, 1.64, 1.14)
    lid.box('orange', 0, -.14, -1.42, .34, .3, .12, .05)
    return box('common', body, lid, (0, 1.04, .68))


def cosmic():
    """Night blue, with stars on it and a planet for a lock."""
    whole = chest('cosmic', 'night/indigo', 'indigo/violet', 'teal', 'yellow', 4, True)
    body = whole.parts[0].model
    for x, y, size in ((-.42, .3, .1), (-.3, .68, .06), (.38, .24, .07), (.44, .66, .1), (-.08, .2, .05)):
        body.plate('white*', star(size, 4, .4), x, y, -.66, .03, .005)
    body.ball('orange', 0, .66, -.76, .2, 1, 24, 13)
    body.torus('yellow', 0, .66, -.76, .3, .035, 36, 7, (24, 0, 20), (1, 1, 1))
    lid = whole.parts[0].parts[0].model
    for x, up, size in ((-.34, 34, .11), (.32, 52, .1), (.02, 66, .08), (-.22, 72, .06), (.4, 24, .06)):
        t = math.radians(up)
        lid.plate('white*', star(size, 4, .4), x, .63 * math.sin(t) ** .8, -.65 - .69 * math.cos(t), .04, .005, (up, 0, 0))
    return whole


def legendary():
    whole = chest('legendary', 'red/dark', 'red', 'yellow', 'sky', 5, True)
    lid = whole.parts[0].parts[0].model
    for k, x in enumerate((-.5, -.25, 0, .25, .5)):      # a crown
        high = (.26, .34, .44, .34, .26)[k]
        lid.plate('yellow', [(-.13, 0), (.13, 0), (0, high)], x, .62, -.65, .16, .02)
        lid.ball(('red', 'sky')[k % 2], x, .64 + high, -.65, .07, 1, 14, 8)
    return whole


def small_capsule():
    """A plain probe."""
    body, lid = Model('Body'), Model('Lid')
    body.lathe(['dark', (0, 0), (.6, 0), (.8, .08), 'sky', (.9, .22), (.94, .42), 'hull', (.94, .44), (.92, .62),
                'steel', (.9, .64), (.84, .7)], seg=SMOOTH)
    body.disc('yellow*', 0, .64, 0, .84, .05, SMOOTH)
    treasure(body, .68, 1.3, 1.3)
    body.disc('hull', 0, .36, -.97, .15, .1, 24, (90, 0, 0))
    lid.lathe(['yellow', (0, .3), (.4, .26), (.66, .12), (.78, 0), 'steel', (.9, 0), (.95, .05), (.95, .12), 'hull', (.9, .14), (.8, .32), (.56, .5), 'sky', (.54, .51),
               (.3, .6), (0, .63)], 0, 0, -.92, SMOOTH)
    lid.tube('steel', (0, .58, -.92), (0, .86, -.92), .045, seg=8)
    lid.ball('red*', 0, .92, -.92, .08, 1, 16, 9)
    return box('launch_small', body, lid, (0, .68, .92))


def great_capsule():
    """Comes back with boosters, fins and a crown of gold."""
    whole = capsule()
    whole.name = 'launch_great'
    body, lid = whole.parts[0].model, whole.parts[0].parts[0].model
    swap = {'orange': 'purple', 'steel': 'yellow', 'sky': 'teal'}
    for part in (body, lid):
        part.hues = [swap.get(hue, hue) for hue in part.hues]
    for side in (-1, 1):
        body.lathe(['dark', (0, -.12), (.2, -.12), 'yellow', (.24, 0), (.24, .1), 'hull', (.25, .12), (.25, .74),
                    'red', (.25, .76), (.18, 1.0), (0, 1.16)],
                   side * 1.14, .06, -.1, 28)
        lid.plate('yellow', [(0, 0), (.34, -.28), (.42, .1), (.12, .5)] if side > 0 else [(0, 0), (-.12, .5), (-.42, .1), (-.34, -.28)],
                  side * .7, .44, -.92, .1, .03)
    for k in range(7):
        t = 2 * math.pi * k / 7
        lid.plate('yellow', [(-.12, 0), (.12, 0), (0, .26)], .4 * math.sin(t), .76, -.92 - .4 * math.cos(t), .06, .015, (0, math.degrees(t), 0))
    return whole


def capsule():
    """What a launched rocket brings back: a landing capsule."""
    body, lid = Model('Body'), Model('Lid')
    body.lathe(['dark', (0, 0), (.7, 0), (.82, .08), 'orange', (.9, .2), (.92, .34), 'hull', (.92, .36), (.92, .86),
                'steel', (.9, .88), (.84, .94)], seg=SMOOTH)
    body.disc('yellow*', 0, .88, 0, .84, .05, SMOOTH)
    treasure(body, .92, 1.3, 1.3)
    for turn in (0, 90, 180, 270):
        t = math.radians(turn + 45)
        body.box('orange', .9 * math.sin(t), 0, -.9 * math.cos(t), .2, .62, .2, .06, (0, turn + 45, 0))
    body.disc('sky', 0, .62, -.99, .2, .12, 26, (90, 0, 0))
    body.torus('orange', 0, .62, -.96, .21, .05, 28, 8, (90, 0, 0))
    lid.lathe(['yellow', (0, .3), (.4, .26), (.66, .12), (.78, 0), 'orange', (.9, 0), 'steel', (.95, .05), (.95, .14), 'hull', (.9, .16), (.84, .36), (.66, .62), 'orange', (.64, .63),
               (.4, .8), (.2, .86), (0, .87)], 0, 0, -.92, SMOOTH)
    lid.plate('orange', star(.2), 0, .34, -1.8, .08, .02, (-22, 0, 0))
    lid.tube('steel', (0, .8, -.92), (0, 1.02, -.92), .05, seg=8)
    lid.ball('red*', 0, 1.08, -.92, .09, 1, 16, 9)
    return box('launch', body, lid, (0, .92, .92))


def mission():
    """A six-sided case with a tick, for finished missions."""
    body, lid = Model('Body'), Model('Lid')
    body.lathe(['teal/dark', (0, 0), (.86, 0), (.94, .08), 'teal', (.98, .2), (.98, .82), 'hull', (1.04, .84), (1.04, .98), (.9, .98)],
               seg=6, turn=(0, 30, 0))
    body.disc('yellow*', 0, .9, 0, .9, .05, 6, (0, 30, 0))
    treasure(body, .94, 1.3, 1.3)
    lid.lathe(['yellow', (0, .22), (.6, .18), (.84, 0), 'hull', (1.04, 0), (1.06, .06), (1.04, .14), 'teal', (.96, .16), (.74, .42), 'teal/white', (.72, .43), (0, .46)],
              0, 0, -.9, 6, (0, 30, 0))
    body.disc('hull', 0, .5, -.93, .32, .1, 18, (90, 0, 0))
    body.plate('green', [(-.05, -.14), (.21, .12), (.14, .2), (-.05, .02), (-.12, .1), (-.2, .02)], 0, .46, -.95, .06, .01, (0, 0, 0), 1.1)
    return box('mission', body, lid, (0, .98, .9))


def cards():
    """A pack of leader cards."""
    body, lid = Model('Body'), Model('Lid')
    body.box('purple', 0, 0, 0, 1.3, 1.3, .5, .07)
    body.box('yellow*', 0, 1.26, 0, 1.14, .06, .36, 0)
    for k, x in enumerate((-.2, .02, .2)):
        body.box(('sky', 'hull', 'orange')[k], x, .3, .1 - .1 * k, .7, 1.04, .05, .02, (0, 0, -4 * x / .2))
    body.box('hull', 0, .16, -.27, .92, 1.0, .08, .04)
    body.box('sky', 0, .24, -.31, .76, .84, .04, .02)
    body.lathe(['orange', (0, 0), (.3, 0), (.27, .16), (.12, .24), (0, .24)], 0, .25, -.36, 14, (0, 0, 0), (1, 1, .3))
    body.ball('white', 0, .7, -.38, .25, (1.06, 1, .5), 16, 9)
    body.ball('glass', 0, .69, -.46, .17, (1.25, .85, .5), 14, 8)
    lid.box('violet/purple', 0, 0, -.27, 1.36, .34, .56, .07)
    lid.plate('yellow', star(.1), 0, .17, -.57, .05, .01)
    return box('cards', body, lid, (0, 1.24, .27))


def mystery():
    """Nobody knows."""
    body, lid = Model('Body'), Model('Lid')
    body.box('indigo/violet', 0, 0, 0, 1.5, 1.24, 1.4, .12)
    body.box('yellow*', 0, 1.2, 0, 1.3, .07, 1.2, 0)
    treasure(body, 1.2, 1.1, 1.0)
    for x in (-.68, .68):
        for z in (-.63, .63):
            body.box('purple', x, -.02, z, .24, 1.26, .24, .07)
    body.text('yellow*', '?', 0, .58, -.74, 1.1, .05)
    lid.box('purple', 0, 0, -.76, 1.66, .26, 1.56, .1)
    lid.box('purple/white', 0, .2, -.76, 1.1, .12, 1.0, .05)
    lining(lid, 0, -.76, 1.3, 1.2)
    lid.ball('yellow*', 0, .42, -.76, .16, 1, 12, 7)
    return box('mystery', body, lid, (0, 1.24, .76))


BOXES = {
    'common': common,
    'rare': lambda: chest('rare', 'steel', 'shade', 'white', 'sky'),                    # silver
    'epic': lambda: chest('epic', 'yellow/orange', 'yellow', 'yellow/white', 'red'),    # gold
    'cosmic': cosmic,
    'legendary': legendary,
    'launch_small': small_capsule,
    'launch': capsule,
    'launch_great': great_capsule,
    'mission': mission,
    'cards': cards,
    'mystery': mystery,
}


def squash(high):
    return 1 / math.sqrt(high), high, 1 / math.sqrt(high)


def opening(t):
    """Trembles, crouches, then throws its lid back."""
    tremble = math.sin(t * 95) * 3.5 * moves.ease(t, (0, 0), (.1, 1), (.45, 1), (.5, 0), (1, 0))
    high = moves.ease(t, (0, 1), (.36, 1), (.48, .84), (.58, 1.12), (.7, .97), (.8, 1), (1, 1))
    lid = moves.ease(t, (0, 0), (.5, 0), (.64, 122), (.76, 104), (.88, 110), (1, 110))
    return {'Body': dict(turn=(0, 0, tremble), size=high), 'Lid': dict(turn=(lid, 0, 0))}


def reopening(t):
    """Already open: closes a little and springs back for the next prize."""
    lid = moves.ease(t, (0, 110), (.3, 62), (.62, 122), (.82, 106), (1, 110))
    return {'Lid': dict(turn=(lid, 0, 0))}


def waiting(t):
    """A hop now and then, so that one wants to tap it."""
    hop = max(0, math.sin(t * 2 * math.pi * 3)) * (t < 1 / 2)
    return {'Body': dict(move=(0, .1 * hop, 0)), 'Lid': dict(turn=(7 * hop, 0, 0))}


CLIPS = {'Open': (1.2, 36, opening), 'Reopen': (.5, 15, reopening), 'Idle': (2.4, 36, waiting)}
MODELS = {f'box_{name}': lambda _, make=make: (make(), dict(clips=CLIPS, reach=.6, opens=True, corners=3)) for name, make in BOXES.items()}
