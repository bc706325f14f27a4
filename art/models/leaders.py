"""The thirteen leaders. Each has a shape of his own on the crews' skeleton: known by his outline alone."""
import math

import moves
from curves import rope
from mesh import Model, star
from people import COMMON, arm, helmet, leg, skeleton, torso

Y = 1.44        # the middle of a head
ROUND = 36      # sides of what is seen as large as the screen


def cap(m, top, band, badge):
    """A peaked officer's cap."""
    m.lathe(['glass', (0, 0), (.4, 0), (.46, .03), (.4, .06), (0, .07)], 0, 1.78, -.22, ROUND, (-16, 0, 0), (1, 1, .95))
    m.lathe([band, (.45, 0), (.47, .1), top, (.46, .11), (.6, .28), (.55, .36), (0, .42)], 0, 1.76, .02, ROUND, (6, 0, 0))
    m.plate(badge, star(.17), 0, 2.0, -.55, .08, .02, (-18, 0, 0))


def moustache(m, hue='white', y=1.25, wide=.13):
    for side in (-1, 1):
        m.ball(hue, side * wide, y, -.52, wide, (1.25, .62, .55), 8, 5, (0, side * 14, -side * 22))


def beard(m, hue, long=1.0):
    """Covers the lower half of the face and hangs over the chest."""
    m.ball(hue, 0, 1.16, -.3, .36, (1.12, .8 * long, .8), 12, 7)
    m.ball(hue, 0, 1.16 - .22 * long, -.38, .24, (1, 1.1 * long, .8), 10, 6)
    moustache(m, hue, 1.3)


def lips(m, y):
    """A red smile."""
    rope(m, 'red', [(-.13, y + .05, -.54), (-.05, y, -.57), (.05, y, -.57), (.13, y + .05, -.54)], (.016, .042, .042, .016), 6, 2)


def rookie(body, head):
    head.lathe(['red', (.53, 0), (.52, .12), (.4, .3), (.2, .38), (0, .4)], 0, 1.6, .02, ROUND)
    head.plate('yellow', [(-.34, 0), (.34, 0), (.3, .34), (-.3, .34)], 0, 1.66, -.62, .07, .02, (-84, 0, 0))
    head.tube('steel', (0, 1.98, 0), (0, 2.08, 0), .03, seg=5, round=False)
    for turn in (20, 200):
        head.plate('yellow', [(0, -.05), (.32, -.08), (.36, 0), (.32, .08), (0, .05)], 0, 2.1, 0, .04, .01, (90, turn, 0))
    body.box('yellow', 0, .7, -.32, .2, .2, .06, .02)


def captain(body, head):
    for side in (-1, 1):
        body.box('yellow', side * .33, .9, 0, .26, .09, .26, .03)
    body.box('yellow', 0, .56, -.33, .15, .12, .06, .02)
    body.box('red', 0, .78, -.27, .18, .22, .08, .03)
    moustache(head)
    cap(head, 'violet', 'yellow', 'yellow')


def racer(body, head):
    """Crested helmet and a scarf in the wind."""
    rope(head, 'yellow', [(0, 1.82, -.4), (0, 2.03, -.16), (0, 2.1, .2), (0, 1.96, .62)], (.09, .17, .2, .07), 8, 2, .5, (1, 0, 0))
    for side in (-1, 1):
        rope(head, 'white', [(side * .52, 1.5, .02), (side * .63, 1.74, .14), (side * .72, 2.0, .34)], (.12, .13, .04), 7, 2, .45, (1, 0, 0))
    body.torus('yellow', 0, .96, 0, .27, .09, 14, 6)
    rope(body, 'yellow', [(.14, .97, .24), (.36, .9, .38), (.52, 1.02, .48), (.66, .96, .58)], (.08, .13, .14, .11), 8, 2, .35, (0, 0, 1))
    body.disc('white', 0, .74, -.26, .15, .06, 12, (80, 0, 0), .02)


def banker(body, head):
    """Top hat, monocle, tails."""
    head.lathe(['violet', (0, 0), (.58, 0), (.6, .05), (.56, .08), 'yellow', (.4, .09), (.4, .2),
                'violet', (.39, .21), (.43, .52), (.4, .56), (0, .56)], 0, 1.82, .02, ROUND, (0, 0, -7))
    head.torus('yellow', .19, 1.5, -.55, .16, .035, 14, 5, (90, -18, 0))
    head.tube('yellow', (.33, 1.42, -.5), (.4, 1.1, -.36), .02, seg=4, round=False)
    moustache(head, 'dark', 1.24, .11)
    body.plate('white', [(-.13, .5), (0, .32), (.13, .5), (.1, .88), (-.1, .88)], 0, .08, -.34, .05, .01, (-8, 0, 0))
    for side in (-1, 1):
        body.plate('violet', [(0, 0), (.2, 0), (.14, -.4), (.04, -.44)], side * .1 - .1, .52, .34, .07, .02)
        body.ball('red', side * .09, .92, -.33, .09, (1.2, .9, .6), 6, 4)


def robot(body, head):
    """A television for a head."""
    head.box('orange', 0, 1.02, 0, 1.2, .92, .86, .16)
    head.box('dark', 0, 1.12, -.4, .98, .7, .12, .1)
    for side in (-1, 1):
        head.box('teal*', side * .24, 1.42, -.47, .17, .22, .03, 0)
        head.disc('yellow', side * .58, 1.48, 0, .2, .14, 10, (0, 0, -90 * side))
        head.tube('steel', (side * .2, 1.9, 0), (side * .4, 2.2, 0), .03, seg=5)
        head.ball('red', side * .42, 2.25, 0, .08, 1, 8, 5)
    head.box('teal*', 0, 1.23, -.47, .36, .06, .03, 0)
    body.box('yellow', 0, .64, -.3, .36, .26, .1, .03)


def ranger(body, head):
    """Wide hat and neckerchief, from the red deserts."""
    head.lathe(['red/dark', (0, 0), (.76, .1), (.81, .16), (.74, .16), (.48, .05), 'yellow', (.46, .06), (.44, .16),
                'red/dark', (.43, .17), (.38, .46), (.26, .52), (0, .44)], 0, 1.76, .02, ROUND, (0, 0, 0), (1, 1, .9))
    body.plate('yellow', [(-.36, .12), (0, -.3), (.36, .12)], 0, .86, -.34, .07, .02, (-10, 0, 0))
    body.torus('yellow', 0, .98, 0, .28, .07, 12, 5)
    moustache(head, 'orange/dark', 1.22, .15)
    body.plate('yellow', star(.13), -.2, .68, -.36, .05, .01, (0, -26, 0))


def miner(body, head):
    """Short, broad, mostly beard, with a lamp."""
    beard(head, 'red/orange', 1.25)
    head.lathe(['yellow', (.66, 0), (.67, .05), (.55, .08), (.52, .26), (.36, .42), (0, .48)], 0, 1.62, .0, ROUND)
    head.disc('steel', 0, 1.8, -.46, .17, .16, 12, (-80, 0, 0))
    head.disc('yellow/white*', 0, 1.825, -.61, .13, .03, 12, (-80, 0, 0), .005)


def scientist(body, head):
    """Her hair fizzes like her flasks; green goggles, white coat."""
    for a, b, r in ((0, 62, .3), (-58, 44, .28), (58, 44, .28), (-92, 18, .27), (92, 18, .27), (-40, 74, .26), (40, 74, .26),
                    (-118, 42, .28), (118, 42, .28), (180, 50, .32), (-98, -14, .24), (98, -14, .24), (-106, -44, .2), (106, -44, .2)):
        t, u = math.radians(a), math.radians(b)
        head.ball('red/white', .52 * math.sin(t) * math.cos(u), Y + .06 + .52 * math.sin(u), -.4 * math.cos(t) * math.cos(u) + .1, r,
                  1, 7, 5)
    for side in (-1, 1):
        head.torus('green', side * .2, 1.46, -.58, .17, .05, 12, 5, (90, side * -14, 0))
        head.disc('green/white', side * .2, 1.46, -.58, .15, .03, 12, (90, side * -14, 0), .01)
        head.disc('glass', side * .18, 1.45, -.6, .07, .02, 10, (90, side * -14, 0), .005)
        for k in range(3):      # lashes
            t = math.radians(22 + 30 * k)
            head.tube('dark', (side * (.2 + .18 * math.cos(t)), 1.46 + .18 * math.sin(t), -.6),
                      (side * (.2 + .29 * math.cos(t)), 1.47 + .28 * math.sin(t), -.63), .025, .012, 4, False)
    lips(head, 1.2)
    body.plate('teal', [(-.06, -.16), (.06, -.16), (.08, .2), (-.08, .2)], 0, .74, -.34, .06, .02, (-8, 0, 0))
    for k, hue in enumerate(('red', 'sky')):
        body.box(hue, -.24 + .07 * k, .7, -.3, .05, .2, .05, .01, (0, -24, 0))


def viking(body, head):
    """Horns and fur, at home on the ice."""
    head.lathe(['steel', (.57, 0), (.57, .1), 'shade', (.55, .11), (.46, .34), (.24, .48), (0, .52)], 0, 1.56, .02, ROUND)
    for side in (-1, 1):
        rope(head, 'hull', [(side * .48, 1.7, 0), (side * .7, 1.78, 0), (side * .79, 1.98, 0), (side * .74, 2.24, 0)], (.15, .14, .1, .02), 8, 2)
        body.ball('hull', side * .3, .94, .02, .2, (1.15, .75, 1.2), 8, 5)
        head.tube('yellow', (side * .44, 1.2, -.24), (side * .4, .74, -.36), .11, .08, 7)
        head.ball('red', side * .4, .8, -.36, .1, (1, .5, 1), 7, 4)
    body.ball('hull', 0, .94, -.2, .22, (1.4, .7, .8), 8, 5)
    moustache(head, 'yellow', 1.22, .15)


def diver(body, head):
    """A copper ball with portholes, red braids below it, a starfish on it."""
    head.ball('orange/dark', 0, Y + .04, 0, .58, (1.05, 1, 1), 28, 14)
    head.torus('yellow', 0, Y + .02, -.51, .33, .07, ROUND, 8, (90, 0, 0))
    head.ball('glass', 0, Y + .02, -.44, .33, (1, 1, .62), 28, 10)
    head.ball('white', -.13, Y + .15, -.6, .05, (1.6, .8, .5), 6, 4, (0, 0, 35))
    head.plate('red/white', star(.19, 5, .45), .33, 1.86, -.36, .1, .03, (-38, 34, 12))
    for side in (-1, 1):
        for k, (x, y, r) in enumerate(((.4, 1.04, .11), (.43, .9, .12), (.44, .75, .115), (.44, .61, .1))):
            head.ball('red/orange', side * x, y, -.3 - .02 * k, r, (1.1, .85, 1), 8, 5, (0, 0, side * (14 if k % 2 else -14)))
        head.torus('teal', side * .44, .52, -.36, .05, .03, 8, 4)
        head.ball('red/orange', side * .44, .45, -.36, .07, (1, 1.2, 1), 7, 5)
    for side in (-1, 1):
        head.torus('yellow', side * .54, Y + .04, -.04, .18, .05, 12, 5, (0, 0, 90))
        head.disc('glass', side * .57, Y + .04, -.04, .17, .06, 10, (0, 0, -90 * side), .01)
    head.torus('yellow', 0, 2.06, 0, .1, .04, 10, 5, (90, 0, 0))
    body.lathe(['yellow', (.2, 0), (.46, 0), (.48, .07), (.36, .16), (.2, .18)], 0, .88, 0, 12)
    for side in (-1, 1):
        body.box('dark', side * .14, .56, -.36, .18, .22, .1, .03)


def chef(body, head):
    """A tall white hat and a spoon's worth of moustache."""
    head.lathe(['white', (.46, 0), (.47, .19), (.46, .2), (.6, .32), (.62, .46), (.5, .59), (.2, .63), (0, .61)], 0, 1.74, .02, ROUND,
               (4, 0, -4))
    for side in (-1, 1):
        head.ball('dark', side * .15, 1.25, -.52, .12, (1.5, .5, .5), 8, 5, (0, side * 14, side * 16))
    body.plate('red', [(-.24, .1), (0, -.2), (.24, .1)], 0, .9, -.34, .07, .02, (-10, 0, 0))
    body.plate('white', [(-.26, -.2), (.26, -.2), (.2, .28), (-.2, .28)], 0, .5, -.37, .05, .02)
    for y in (.56, .68):
        for side in (-1, 1):
            body.ball('yellow', side * .1, y, -.41, .03, 1, 5, 3)


def astrologer(body, head):
    """A pointed hat with a ring like Saturn's and a planet on it; long lilac hair."""
    head.lathe(['indigo', (.5, 0), (.5, .06), (.36, .28), (.2, .5), (.06, .68), (0, .72)], 0, 1.72, .02, ROUND, (6, 0, -6))
    head.lathe(['yellow', (.5, 0), (.74, .02), (.78, .05), (.74, .07), (.5, .06)], 0, 1.76, .02, ROUND, (10, 0, -12))
    head.ball('orange', -.03, 2.02, -.36, .12, 1, 10, 6)
    head.torus('yellow', -.03, 2.02, -.36, .19, .025, 14, 4, (16, 0, 22))
    head.ball('purple/white', 0, 1.2, .2, .46, (1.2, 1.25, .72), 12, 8)
    for side in (-1, 1):
        rope(head, 'purple/white', [(side * .46, 1.7, -.2), (side * .6, 1.34, -.16), (side * .54, .96, -.26), (side * .6, .64, -.24)],
             (.11, .16, .15, .05), 8, 2)
        head.torus('yellow', side * .47, 1.14, -.42, .08, .025, 12, 4, (90, 0, 0))
    lips(head, 1.2)
    for x, y in ((-.2, .52), (.22, .6)):
        body.plate('yellow', star(.08), x, y, -.36, .04, .01, (0, x * 90, 0))


def alien(body, head):
    """Large eyes, a crown of feelers."""
    head.ball('green', 0, Y + .1, 0, .56, (1.12, .9, .92), 28, 14)
    head.ball('green', 0, Y - .2, -.06, .36, (1, .8, .9), 12, 6)
    for side in (-1, 1):
        head.ball('glass', side * .25, Y + .08, -.42, .2, (.85, 1.25, .5), 10, 7, (0, side * 20, side * 20))
        head.ball('white', side * .25 - .05, Y + .2, -.54, .045, 1, 6, 4)
    for x, h in ((-.36, .16), (0, .27), (.36, .16)):
        head.tube('green/dark', (x * .8, 1.9, 0), (x * 1.3, 1.96 + h, 0), .045, seg=5)
        head.ball('yellow', x * 1.3, 2.0 + h, 0, .1, 1, 8, 5)
    head.box('green/dark', 0, 1.22, -.38, .2, .04, .05, .01)
    body.lathe(['yellow', (.2, 0), (.46, .1), (.52, .2), (.46, .2), (.2, .08)], 0, .86, .02, 12)
    body.disc('purple/white', 0, .66, -.3, .13, .08, 10, (80, 0, 0), .03)


# dress, coat, belt, trousers, gloves, rim of the visor, shell of the helmet (none: his head is his own)
LEADERS = {
    '00': (rookie, 'sky', 'white', 'sky', 'hull', 'yellow', 'hull'),
    '01': (captain, 'hull', 'violet', 'violet', 'yellow', 'yellow', 'hull'),
    '02': (racer, 'red', 'white', 'red', 'yellow', 'white', 'red'),
    '03': (banker, 'purple', 'yellow', 'dark', 'white', 'yellow', 'dim'),
    '04': (robot, 'steel', 'yellow', 'steel', 'orange', None, None),
    '05': (ranger, 'orange/yellow', 'red/dark', 'steel', 'red/dark', 'red', 'hull'),
    '06': (miner, 'green', 'dark', 'green/dark', 'yellow', 'dark', 'shade'),
    '07': (scientist, 'white', 'teal', 'teal', 'teal', 'dim', 'orange/hull'),
    '08': (viking, 'sky', 'orange/dark', 'sky/dark', 'hull', 'sky', 'hull'),
    '09': (diver, 'teal/dark', 'yellow', 'teal/dark', 'orange/dark', None, None),
    '10': (chef, 'white', 'red', 'dark', 'hull', 'red', 'orange/hull'),
    '11': (astrologer, 'indigo/violet', 'yellow', 'indigo', 'purple', 'purple', 'dim'),
    '12': (alien, 'purple', 'yellow', 'purple/dark', 'green', None, None),
}


def leader(key):
    dress, coat, belt, trousers, gloves, rim, shell = LEADERS[key]
    body, head = Model('Body'), Model('Head')
    torso(body, coat, belt)
    if rim:
        helmet(head, rim, Y, .5, shell, pads=dress not in (scientist, viking), fine=2)
    dress(body, head)
    arms, legs = [], []
    for _ in 'LR':
        arms.append(Model('Arm'))
        arm(arms[-1], coat, gloves)
        legs.append(Model('Leg'))
        leg(legs[-1], trousers, 'dark' if trousers != 'dark' else 'orange/dark')
    return skeleton(f'leader_{key}', COMMON, body, head, arms, legs)


def stand():
    """Holds the place of a leader who is still to come."""
    m = Model('leader_stand')
    m.lathe(['dark', (0, 0), (.62, 0), (.68, .05), 'steel', (.66, .16), 'yellow*', (.56, .17), (.52, .18), 'steel', (0, .18)], seg=18)
    m.tube('steel', (0, .1, .1), (0, 1.2, .1), .06, seg=6, round=False)
    m.box('hull', 0, 1.0, 0, 1.1, .8, .14, .08)
    m.box('sky', 0, 1.08, -.06, .94, .64, .06, .04)
    m.ball('white', 0, 1.52, -.1, .13, (1, 1, .3), 10, 6)
    m.lathe(['white', (0, 0), (.24, 0), (.2, .14), (.1, .2), (0, .2)], 0, 1.16, -.1, 12, (0, 0, 0), (1, 1, .25))
    return m


CLIPS = {'Idle': moves.CREW['Idle'], 'Greet': moves.CREW['Idle3'], 'Talk': (2.0, 24, moves.talk), 'Boost': (1.6, 24, moves.command),
         'Dance': moves.CREW['Dance'], 'Commemoration': moves.CREW['Commemoration']}
