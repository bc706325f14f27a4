"""The crews: two heads tall, in the colour of their work area; two builds on one skeleton."""
from gltf import Node
from mesh import Model

COMMON = dict(hip=.17, leg=.145, shoulder=.3, high=.86, arm=.115, hand=.135, reach=.4, torso=1.0, head=1.44, skull=.5)
HULK = dict(hip=.2, leg=.17, shoulder=.46, high=.94, arm=.165, hand=.2, reach=.46, torso=1.34, head=1.46, skull=.44)


def helmet(m, rim, y, r=.5, shell='helmet', pads=True, visor='glass', fine=1):
    """Round helmet, glossy visor in a coloured rim, ear pads; fine ones have so many times the sides."""
    m.ball(shell, 0, y, 0, r, (1.05, .97, 1), 14 * fine, 6 + 2 * fine)
    m.lathe([rim, (.68, .4), (.72, .66), (.66, .78), (.58, .8), visor, (.56, .79), (.46, .93), (.26, 1.05),
             (0, 1.1)], 0, y - .02, -r * .05, 16 * fine, (-90, 0, 0), (r * 1.22, r, r * .98))
    m.ball('white', -r * .36, y + r * .25, -r * 1.0, r * .12, (1.6, .8, .5), 6, 4, (0, 20, 35))
    for side in (-1, 1) if pads else ():
        m.disc(rim, side * r * .96, y, 0, r * .3, r * .2, 10 * fine, (0, 0, -90 * side))


def torso(m, suit, belt='badge', size=1.0, high=1.0):
    m.lathe([suit, (0, .36), (.24, .38), (.35, .5), belt, (.365, .56), (.365, .64), suit, (.35, .7),
             (.29, .94), (0, 1.02)], seg=12, size=(size, high, .88 * (1 + size) / 2))


def leg(m, suit, boots='dark', thick=.145):
    """Hangs from the origin; the sole is half a unit below it."""
    m.box(boots, 0, -.5, -.05, .31, .22, .44, .08)
    m.tube(suit, (0, -.3, 0), (0, 0, 0), thick, thick + .025, 8, False)


def arm(m, sleeve, glove='badge', shape=COMMON):
    m.tube(sleeve, (0, 0, 0), (0, -shape['reach'], 0), shape['arm'], shape['arm'] * .85, 8, False)
    m.ball(sleeve, 0, 0, 0, shape['arm'] * 1.04, 1, 8, 4)
    m.ball(glove, 0, -shape['reach'], 0, shape['hand'], 1, 8, 5)


def skeleton(name, shape, body, head, arms, legs, extra=()):
    """Puts the parts on their joints. Every clip moves these nodes and no others."""
    high = shape['high']
    neck = .98
    body_at, head_at = (0, .5, 0), (0, neck - .5, 0)
    body = Model('Body').join(body, (0, -.5, 0))
    head = Model('Head').join(head, (0, -neck, 0))
    hands = [Node(f'Arm{side}', m, (s * shape['shoulder'], high - .5, 0), (8, 0, s * 26),
                  parts=[Node(f'Hand{side}', None, (0, -shape['reach'], -.06))])
             for side, s, m in zip('LR', (1, -1), arms)]
    feet = [Node(f'Leg{side}', m, (s * shape['hip'], .5, 0)) for side, s, m in zip('LR', (1, -1), legs)]
    cargo = Node('Cargo', None, (0, .02, -.62 - .1 * (shape is HULK)), size=.68)
    top = Node('Top', None, (0, 2.0, 0))
    return Node(name, None, parts=[
        Node('Root', None, parts=[Node('Body', body, body_at, parts=[Node('Head', head, head_at), *hands, cargo, *extra]),
                                  *feet]), top])


def worker(shape=COMMON):
    body, head = Model('Body'), Model('Head')
    torso(body, 'suit', size=shape['torso'], high=1.0)
    wide = shape['torso']
    body.box('badge', 0, .56, .32, .46 * wide, .46, .24, .08)
    body.box('badge', 0, .7, -.3 * (1 + wide) / 2, .2, .16, .08, .03)
    if shape is HULK:
        body.box('suit2', 0, .84, .02, .92, .2, .5, .09)
    helmet(head, 'suit', shape['head'], shape['skull'])
    arms, legs = [], []
    for _ in 'LR':
        arms.append(Model('Arm'))
        arm(arms[-1], 'suit', shape=shape)
        legs.append(Model('Leg'))
        leg(legs[-1], 'suit', thick=shape['leg'])
    return skeleton('Worker', shape, body, head, arms, legs)
