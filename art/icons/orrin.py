"""Orrin, the companion who explains the game: a space dog with a headset and a captain's scarf."""
import math

from curves import rope
from mesh import Model, star

# What his paws do: shoulder, elbow, wrist, paw, the way its fingers point; his right one stands on the viewer's left.
DOWN = {side: ((side * .82, -.28, 0), (side * 1.26, -.98, -.1), (side * .98, -1.62, -.42), (side * .86, -1.84, -.52), 0)
        for side in (-1, 1)}
WAVING = (.82, -.25, 0), (1.36, -.56, -.35), (1.56, .12, -.6), (1.64, .5, -.65), -10
POINTING = (.82, -.25, 0), (1.22, -.7, -.4), (1.62, -.36, -.72), (1.86, -.18, -.82), -62
HIP = (-.82, -.3, 0), (-1.3, -.92, -.2), (-.95, -1.36, -.66), (-.72, -1.42, -.8), -90
WRINGING = {side: ((side * .82, -.3, 0), (side * 1.14, -1.05, -.3), (side * .5, -.96, -1.0), (side * .22, -.8, -1.14), side * 24)
            for side in (-1, 1)}
POSES = {'calm': (DOWN[1], HIP), 'happy': (WAVING, DOWN[-1]), 'worried': (WRINGING[1], WRINGING[-1]), 'pointing': (POINTING, HIP)}


def eyes(m, mood):
    for side in (-1, 1):
        if mood == 'happy':
            rope(m, 'glass', [(side * .4 + .17 * math.cos(a), 1.38 + .17 * math.sin(a), -.96 - .03 * math.sin(a))
                              for a in (math.pi * k / 6 for k in range(7))], .052, 12, 5)
        else:
            m.ball('glass', side * .4, 1.43, -.82, .175, (.9, 1.25, .6), 24, 13, (0, -side * 14, 0))
            m.ball('white*', side * .4 - .05, 1.51, -.935, .058, 1, 10, 6)
            m.ball('white*', side * .4 + .05, 1.35, -.935, .024, 1, 8, 5)


def brows(m, mood):
    for side in (-1, 1):
        inner, outer = dict(worried=(1.84, 1.68), happy=(1.82, 1.8)).get(mood, (1.76, 1.74))
        rope(m, 'orange/red', [(side * .29, inner, -.77), (side * .42, (inner + outer) / 2 + .05, -.75), (side * .56, outer, -.7)],
             .045, 10, 6)


def mouth(m, mood):
    if mood in ('happy', 'pointing'):
        wide = 1.15 if mood == 'happy' else 1
        m.ball('red/dark', 0, .76, -.97, .23 * wide, (1.35, .85, .55), 24, 12)
        m.ball('red', 0, .65, -1.02, .16 * wide, (1.2, .75, .6), 18, 9)
    elif mood == 'worried':
        rope(m, 'glass', [(x, .8 + y, -1.1 - .03 * (1 - abs(x) / .2)) for x, y in ((-.2, -.05), (-.07, .035), (.07, -.02), (.2, .01))],
             .032, 10, 8)
    else:
        for side in (-1, 1):
            rope(m, 'glass', [(side * x, y, z) for x, y, z in ((.005, .9, -1.11), (.07, .81, -1.1), (.18, .8, -1.07), (.27, .88, -1.03))],
                 .032, 10, 8)


def head(m, mood):
    m.ball('orange/hull', 0, 1.25, 0, .98, (1.1, .96, .95), 40, 22)
    m.ball('hull', 0, .98, -.72, .45, (1.22, .8, .85), 28, 14)
    m.ball('hull', 0, 1.25, 0, 1.0, (.62, .977, .968), 48, 28)           # the blaze on his forehead
    m.ball('glass', 0, 1.16, -1.12, .17, (1.3, .85, .8), 20, 10)
    m.ball('white*', -.06, 1.21, -1.25, .035, (1.5, .8, .6), 8, 5)
    brows(m, mood)
    mouth(m, mood)
    for side in (-1, 1):
        for hue, x, r, thick, bevel in (('dark', .98, .37, .14, .06), ('sky', 1.08, .33, .2, .09), ('hull', 1.25, .17, .07, .03)):
            m.lathe([hue, (0, 0), (r - bevel, 0), (r - bevel * .3, bevel * .3), (r, bevel), (r, thick - bevel),
                     (r - bevel * .3, thick - bevel * .3), (r - bevel, thick), (0, thick)], side * x, 1.2, 0, 24, (0, 0, -90 * side))
    rope(m, 'sky', [(1.12 * math.cos(a), 1.2 + 1.08 * math.sin(a), .1) for a in (math.pi * k / 8 for k in range(9))], .1, 14, 5)
    rope(m, 'dark', [(1.12, 1.02, -.25), (1.06, .8, -.62), (.82, .67, -.95), (.52, .66, -1.16)], .045, 10, 6)
    m.ball('dark', .47, .67, -1.18, .11, (1.25, 1, 1), 14, 8)
    m.tube('steel', (-1.2, 1.45, .1), (-1.34, 2.25, .1), .035)
    m.ball('red*', -1.36, 2.34, .1, .1)


def ears(m, mood):
    """They fold outwards over the headset."""
    droop = .3 if mood == 'worried' else 0
    for side in (-1, 1):
        m.ball('orange/red', side * .8, 2.02 - droop * .4, -.2, .36, (.72, 1.5, .5), 24, 12, (0, 0, -side * (52 + 40 * droop)))
        m.ball('orange/red', side * (1.16 + droop * .2), 1.8 - droop, -.3, .3, (.8, 1.5, .5), 24, 12, (0, 0, side * 18))


def scarf(m):
    m.torus('red', 0, .36, -.04, .62, .23, 40, 16, (8, 0, 0))
    m.torus('red/dark', 0, .2, -.04, .66, .15, 40, 14, (8, 0, 0))
    tail = [(-.14, .1), (-.2, -.3), (-.26, -.72), (-.2, -.8), (.2, -.8), (.26, -.72), (.2, -.3), (.14, .1)]
    m.plate('red', tail, .3, .1, -1.0, .15, .05, (6, 0, 12))
    m.box('yellow', .43, -.5, -1.07, .54, .1, .17, .04, (6, 0, 12))
    m.ball('red', .2, .28, -.84, .2, (1.1, .95, .7), 18, 10)
    m.disc('yellow', .2, .28, -.97, .18, .07, 26, (90, 0, 0), .03)
    m.plate('white', star(.12), .2, .28, -1.05, .05, .015)


def suit(m):
    m.lathe(['hull', (0, -3.0), (.86, -2.95), (.94, -1.5), (.98, -.8), (.95, -.45), (.86, -.15), (.72, .05), (.5, .25), (0, .3)], seg=32)
    m.box('sky', 0, -1.5, -.93, .9, .5, .2, .08)
    for k, hue in enumerate(('yellow', 'red', 'teal')):
        m.ball(hue + '*', -.24 + .24 * k, -1.25, -1.05, .08)


def arm(m, shoulder, elbow, wrist, paw, turn, point):
    m.ball('hull', *shoulder, .335, 1, 26, 14)
    rope(m, 'hull', [shoulder, elbow, wrist], (.33, .27, .24), 20, 10)
    cuff = [tuple(a + (b - a) * f for a, b in zip(elbow, wrist)) for f in (.84, 1.08)]
    m.tube('sky', *cuff, .29, .29, 24)
    x, y, z = paw
    m.ball('orange/hull', x, y, z, .3, (1, 1, .85), 24, 12)
    for k in (0,) if point else (-1, 0, 1):
        t, far = math.radians(turn) + k * .62, .42 if point else .29
        m.ball('orange/hull', x - far * math.sin(t), y + far * math.cos(t), z - .05, .135, (1, 1.5 if point else 1.15, 1), 16, 9,
               (0, 0, math.degrees(t)))


LEAN = dict(happy=(2, 0, 3), worried=(-5, 0, -7), pointing=(0, 0, -4))      # he leans his head towards what he feels


def orrin(mood, arms=True):
    """From the waist up, in the parts that move by themselves, each of them in front of those before it."""
    parts = {name: Model(name) for name in ('body', 'arm', 'head', 'ears', 'eyes')}
    scarf(parts['body'])
    suit(parts['body'])
    for pose in POSES[mood if arms else 'calm']:
        arm(parts['arm' if pose in (WAVING, POINTING) else 'body'], *pose, pose is POINTING)
    for name, make in dict(head=head, ears=ears, eyes=eyes).items():
        make(piece := Model(name), mood)
        parts[name].join(piece, (0, .1, 0), LEAN.get(mood, (0, 0, 3)))
    return {name: part for name, part in parts.items() if part.faces}
