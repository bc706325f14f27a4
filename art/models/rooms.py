"""What makes every storey a room of its own: furniture along the rear wall, from x -2.95 to 1.4, behind the workers' lanes."""
import math

from gltf import Node
from mesh import Model, gear, star
from tower import LIGHT

WALL = 1.74      # how far back things may reach


def shelf(m, x, y, wide, hue='hull'):
    m.box(hue, x, y, WALL - .22, wide, .08, .44, .02)


def cupboard(m, hue, x, wide=.8, high=.95, top='hull'):
    m.box(hue, x, 0, WALL - .32, wide, high, .62, .05)
    m.box(top, x, high, WALL - .33, wide + .04, .08, .7, .03)
    m.box('hull', x + wide * .3, high * .55, WALL - .66, .05, .22, .04, 0)


def workshop(m):
    """Tools on the wall, a red chest of drawers."""
    m.box('orange/yellow', -1.3, 1.25, WALL - .04, 2.2, 1.4, .1, .04)
    for k, (x, h) in enumerate(((-2.1, .8), (-1.75, .6), (-1.4, .9))):
        m.box(('red', 'teal', 'dark')[k], x, 1.5, WALL - .14, .11, h * .6, .08, .03)
        m.box('steel', x, 1.5 + h * .6, WALL - .14, .26, .2, .08, .03)
    m.plate('steel', gear(.34), -.75, 2.0, WALL - .14, .08, .02)
    m.box('red', -1.9, 0, WALL - .34, 1.2, 1.02, .64, .06)
    for k in range(3):
        m.box('hull', -1.9, .16 + .3 * k, WALL - .68, .7, .07, .05, 0)
    m.torus('dark', .2, .36, WALL - .3, .3, .14, 12, 6)
    m.torus('dark', .2, .62, WALL - .3, .3, .14, 12, 6)


def kitchen(m):
    """Something is always on the stove."""
    m.box('sky/white', -2.5, 0, WALL - .36, .84, 2.3, .7, .1)
    m.box('steel', -2.2, 1.0, WALL - .74, .06, .7, .05, 0)
    cupboard(m, 'teal', -1.45, 1.1)
    cupboard(m, 'hull', -.4, .9, .95, 'dark')
    m.box('orange*', -.4, .3, WALL - .66, .56, .34, .04, 0)
    m.lathe(['red', (.24, 0), (.28, .32), 'hull', (.3, .34), (.1, .42), (0, .5)], -.4, 1.03, WALL - .36, 10)
    m.lathe(['steel', (.5, 0), (.2, .5), (.2, 1.1), (0, 1.1)], -.4, 2.0, WALL - .3, 4, (0, 45, 0))
    cupboard(m, 'teal', .55, .9)
    m.lathe(['yellow', (.12, 0), (.2, .3), (0, .3)], .4, 1.03, WALL - .3, 8)
    m.box('orange', .8, 1.03, WALL - .3, .34, .24, .3, .08)


def greenhouse(m):
    """Salad under violet light."""
    for y in (.3, 1.5):
        m.box('hull', -1.0, y, WALL - .26, 3.5, .2, .5, .03)
        m.box('purple/white*', -1.0, y + 1.02, WALL - .44, 3.4, .08, .1, 0)
        for k in range(7):
            x, hue = -2.5 + .5 * k, ('green', 'green/yellow', 'green/teal')[(k + int(y)) % 3]
            for lean in (-34, 8, 40)[:3 - k % 2]:
                m.ball(hue, x - .2 * math.sin(math.radians(lean)), y + .42, WALL - .34, .3, (.36, 1, .36), 5, 4, (0, 0, lean))
            if k % 3 == 1:
                m.ball('red', x + .06, y + .4, WALL - .54, .1, 1, 6, 4)
    for x in (-2.76, .76):
        m.box('steel', x, 0, WALL - .26, .08, 2.6, .46, 0)
    m.lathe(['sky', (.16, 0), (.2, .3), (0, .3)], 1.1, 0, WALL - .4, 8)


def laboratory(m):
    """Nobody knows what grows in the tank."""
    m.lathe(['dark', (.62, 0), (.62, .3), 'steel', (.5, .34), 'green*', (.46, .4), (.46, 2.1), 'steel', (.5, 2.14), 'dark', (.62, 2.2), (.62, 2.5), (0, 2.5)],
            -2.3, 0, WALL - .5, 12)
    m.ball('green/white*', -2.3, 1.2, WALL - .98, .16, (1, 1.3, .4), 7, 5)
    cupboard(m, 'hull', -.5, 2.2, .95, 'sky/white')
    for x, hue, r in ((-1.3, 'purple', .2), (-.8, 'sky', .15), (-.1, 'orange', .22), (.35, 'red', .15)):
        m.lathe([hue + '*', (r, 0), (r * 1.1, r), 'hull', (r * .3, r * 2), (r * .34, r * 2.9), (0, r * 2.9)], x, 1.03, WALL - .36, 8)
    shelf(m, -.5, 1.95, 2.2)
    for k in range(5):
        m.lathe([('teal', 'yellow', 'purple')[k % 3], (.11, 0), (.11, .3), 'hull', (.12, .32), (0, .38)], -1.3 + .4 * k, 2.03, WALL - .24, 7)


def gym(m):
    """Without weight one has to lift something."""
    m.tube('red', (-2.3, .9, WALL - .5), (-2.3, 2.1, WALL - .5), .27, seg=9)
    m.tube('steel', (-2.3, 2.2, WALL - .5), (-2.3, 3.3, WALL - .5), .03, seg=4, round=False)
    m.box('dark', -.9, .1, WALL - .55, 1.7, .2, .7, .06)
    m.box('hull', -.2, .2, WALL - .55, .1, 1.3, .6, .04, (0, 0, -12))
    m.box('teal*', -.1, 1.42, WALL - .6, .08, .3, .5, 0, (0, 0, -12))
    for k, (y, r, hue) in enumerate(((.1, .17, 'orange'), (.7, .14, 'yellow'), (1.25, .12, 'sky'))):
        shelf(m, .85, y, .9, 'steel')
        for x in (.6, 1.08):
            m.tube('dark', (x, y + .08 + r, WALL - .42), (x, y + .08 + r, WALL - .1), r * .3, seg=5, round=False)
            m.disc(hue, x, y + .08 + r, WALL - .44, r, .1, 8, (90, 0, 0), .02)


def radio_room(m):
    """Calls every station between here and the next star."""
    m.box('dark', -1.5, 0, WALL - .34, 2.5, .9, .62, .06)
    m.box('steel', -1.5, .9, WALL - .2, 2.5, 1.1, .4, .06)
    for k in range(3):
        m.disc(('yellow', 'teal', 'orange')[k] + '*', -2.35 + .5 * k, 1.5, WALL - .44, .17, .05, 10, (90, 0, 0), .01)
    m.box('green*', -.72, 1.2, WALL - .42, .74, .56, .04, 0)
    for k in range(6):
        m.box('red*' if k % 3 else 'white*', -2.5 + .24 * k, 1.08, WALL - .42, .11, .09, .04, 0)
    m.lathe(['steel', (.06, -.1), 'hull', (.62, .3), 'dim', (.56, .32), (0, .06)], .62, 1.9, WALL - .4, 12, (-60, 24, 0))
    m.tube('steel', (.62, 0, WALL - .3), (.62, 1.9, WALL - .3), .07, seg=5, round=False)
    m.ball('red*', .42, 2.24, WALL - .86, .09, 1, 6, 4)


def library(m):
    """Manuals, mostly."""
    m.box('orange/dark', -1.6, 0, WALL - .24, 2.5, 2.6, .46, .04)
    hues = ('red', 'sky', 'yellow', 'teal', 'hull', 'purple', 'orange')
    for row in range(3):
        m.box('dark', -1.6, .16 + .82 * row, WALL - .46, 2.3, .66, .06, 0)
        for k in range(10):
            if (k * 7 + row * 3) % 9:
                high = .42 + .05 * ((k * 5 + row) % 4)
                m.box(hues[(k * 3 + row * 2) % 7], -2.62 + .226 * k, .16 + .82 * row, WALL - .52, .17, high, .12, 0)
    m.box('green/dark', .6, .1, WALL - .5, 1.0, .4, .8, .12)
    m.box('green/dark', .6, .4, WALL - .2, 1.0, 1.0, .26, .12)
    for side in (-1, 1):
        m.box('green/teal', .6 + side * .48, .1, WALL - .5, .2, .66, .8, .08)


def bunks(m):
    """The night shift sleeps by day."""
    for y, hue in ((.3, 'sky'), (1.55, 'purple')):
        m.box('hull', -1.5, y, WALL - .4, 2.5, .16, .8, .05)
        m.box(hue, -1.25, y + .16, WALL - .4, 1.9, .24, .78, .1)
        m.box('white', -2.45, y + .16, WALL - .4, .5, .26, .6, .1)
    for x in (-2.76, -.24):
        m.box('steel', x, 0, WALL - .74, .09, 2.4, .09, 0)
    for k in range(4):
        m.box('steel', .02, .4 + .45 * k, WALL - .74, .44, .07, .07, 0)
    m.box('steel', .26, 0, WALL - .74, .07, 2.2, .07, 0)
    cupboard(m, 'edge', .95, .6, .7)
    m.lathe(['dark', (.12, 0), (.04, .04), (.04, .26), 'yellow*', (.22, .26), (.12, .52), (0, .52)], .95, .78, WALL - .32, 8)


def music_room(m):
    """Loud enough for three storeys."""
    for x in (-2.5, .85):
        m.box('dark', x, 0, WALL - .34, .78, 2.1, .6, .06)
        for y, r in ((.55, .3), (1.3, .24), (1.78, .12)):
            m.disc('purple' if r > .2 else 'yellow', x, y, WALL - .64, r, .06, 12, (90, 0, 0), .02)
            m.disc('dim', x, y, WALL - .7, r * .4, .04, 8, (90, 0, 0), .01)
    m.disc('red', -.85, .52, WALL - .2, .5, .5, 14, (90, 0, 0), .04)
    m.disc('hull', -.85, .52, WALL - .7, .42, .04, 14, (90, 0, 0), .01)
    m.plate('yellow', star(.22), -.85, .52, WALL - .76, .04, .01)
    for x, hue in ((-1.4, 'red'), (-.3, 'red')):
        m.disc(hue, x, .9, WALL - .5, .24, .26, 10)
        m.disc('hull', x, 1.16, WALL - .5, .24, .03, 10)
    for x, y in ((-1.72, 1.75), (.02, 1.75)):
        m.tube('steel', (x, 0, WALL - .3), (x, y, WALL - .3), .03, seg=4, round=False)
        m.disc('yellow', x, y, WALL - .34, .34, .05, 12, (-16, 0, 0), .02)


def arcade(m):
    """The record stands since last winter."""
    for k, (x, hue, lit) in enumerate(((-2.4, 'purple', 'teal'), (-1.45, 'red', 'yellow'), (-.5, 'sky', 'red'))):
        m.box(hue, x, 0, WALL - .34, .8, 2.2, .6, .06)
        m.box('dark', x, .84, WALL - .6, .74, .16, .5, .04)
        m.box(lit + '*', x, 1.12, WALL - .66, .58, .56, .04, 0)
        m.box('white*', x, 1.9, WALL - .66, .66, .18, .04, 0)
        m.ball('red' if k != 1 else 'sky', x - .18, 1.08, WALL - .72, .07, 1, 6, 4)
        for j, (a, b) in enumerate(((-.12, .1), (.06, .3), (.16, .06))):
            m.box('night*', x + a, 1.2 + b, WALL - .7, .1, .1, .02, 0)
    m.lathe(['yellow', (.3, 0), (.26, .08), 'steel', (.06, .1), (.06, .66), 'red', (.3, .68), (.3, .82), (0, .84)], .6, 0, WALL - .5, 10)


def aquarium(m):
    """They have seen more stars than most fish."""
    m.box('dark', -1.0, 0, WALL - .36, 3.2, .7, .7, .05)
    m.box('sky*', -1.0, .7, WALL - .34, 3.1, 1.5, .6, .04)
    m.box('dark', -1.0, 2.2, WALL - .36, 3.2, .2, .7, .05)
    m.box('hull/yellow', -1.0, .7, WALL - .62, 3.0, .16, .1, 0)
    for x, y, hue, way in ((-2.1, 1.6, 'orange', 1), (-1.2, 1.3, 'yellow', -1), (-.3, 1.8, 'red', 1), (.1, 1.2, 'purple', -1)):
        m.ball(hue, x, y, WALL - .68, .17, (1.5, 1, .4), 8, 5)
        m.plate(hue, [(0, 0), (.24, -.17), (.24, .17)], x + (.18 if way > 0 else -.18), y, WALL - .68, .05, .01, (0, 0 if way > 0 else 180, 0))
        m.ball('night', x - .13 * way, y + .04, WALL - .76, .035, 1, 5, 3)
    for x, h in ((-2.35, .7), (-1.6, .5), (.35, .9)):
        m.ball('green', x, .8 + h / 2, WALL - .66, h / 2, (.24, 1, .2), 6, 4)
    for x, y in ((-1.7, 1.9), (-1.66, 2.06), (-.7, 1.6)):
        m.ball('white*', x, y, WALL - .68, .045, 1, 5, 3)


def laundry(m):
    """Space suits at forty degrees."""
    for k, x in enumerate((-2.45, -1.55, -.65)):
        m.box('hull', x, 0, WALL - .36, .84, 1.1, .68, .07)
        m.disc('steel', x, .5, WALL - .7, .3, .06, 12, (90, 0, 0), .02)
        m.disc(('sky', 'purple', 'orange')[k] + '*', x, .5, WALL - .75, .22, .04, 12, (90, 0, 0), .01)
        m.box('teal*', x - .2, .9, WALL - .71, .2, .08, .03, 0)
    m.tube('steel', (-2.8, 2.5, WALL - .4), (1.3, 2.5, WALL - .4), .035, seg=5, round=False)
    for x, hue in ((-2.3, 'sky'), (-1.35, 'orange'), (-.4, 'teal'), (.6, 'hull')):
        m.plate(hue, [(-.2, -.7), (.2, -.7), (.2, -.16), (.42, -.34), (.5, -.14), (.2, .1), (-.2, .1), (-.5, -.14), (-.42, -.34), (-.2, -.16)],
                x, 2.4, WALL - .42, .14, .04)
    m.lathe(['yellow', (.3, 0), (.38, .5), (0, .44)], .7, 0, WALL - .45, 10)
    m.ball('white', .7, .5, WALL - .45, .28, (1, .6, 1), 8, 5)


def observatory(m):
    """For whoever would like to know where we are going."""
    m.box('indigo', -1.6, .95, WALL - .04, 2.4, 1.7, .1, .04)
    spots = ((-2.5, 1.3), (-2.1, 1.9), (-1.6, 1.6), (-1.2, 2.2), (-.7, 2.0))
    for k, (x, y) in enumerate(spots):
        m.plate('yellow*' if k % 2 else 'white*', star(.13, 4, .4), x, y, WALL - .12, .03, 0)
        if k:
            m.tube('dim', (*spots[k - 1], WALL - .11), (x, y, WALL - .11), .018, seg=4, round=False)
    for a in (-1, 0, 1):
        m.tube('orange', (.2, 1.2, WALL - .6), (.2 + .42 * a, 0, WALL - .5 + .2 * (a == 0)), .05, seg=5, round=False)
    m.tube('hull', (-.3, .98, WALL - .66), (.85, 1.85, WALL - .5), .17, .24, 10, False, 'dark')
    m.tube('yellow', (-.5, .84, WALL - .68), (-.26, 1.02, WALL - .66), .1, seg=8, round=False, cap='dark')
    m.torus('orange', .5, 1.58, WALL - .55, .2, .05, 10, 4, (0, 0, -53))


def cinema(m):
    """Tonight: the launch of last week."""
    m.box('dark', -1.0, 1.05, WALL - .06, 2.7, 1.66, .14, .05)
    m.box('sky/white*', -1.0, 1.15, WALL - .15, 2.5, 1.46, .04, 0)
    m.plate('red*', [(-.16, -.5), (.16, -.5), (.16, .2), (0, .5), (-.16, .2)], -1.0, 1.9, WALL - .19, .03, 0, (0, 0, -24))
    m.ball('orange*', -1.3, 1.4, WALL - .19, .2, (1, 1, .1), 8, 5)
    for x in (-1.9, -1.0, -.1):
        m.box('red', x, 0, WALL - .6, .76, .34, .5, .1)
        m.box('red/dark', x, .3, WALL - .78, .76, .6, .16, .08)
    m.lathe(['red', (.2, 0), (.3, .6), 'hull/yellow', (.3, .62), (.2, .78), (0, .84)], .95, .5, WALL - .4, 9)
    m.box('purple', .95, 0, WALL - .4, .7, .5, .6, .05)


ROOMS = (workshop, kitchen, greenhouse, laboratory, gym, radio_room, library, bunks, music_room, arcade, aquarium, laundry, observatory, cinema)


def furnished(draw):
    m = Model(draw.__name__)
    draw(m)
    return m


MODELS = {f'room_{k + 1:02}': lambda name, draw=draw: (Node(name, furnished(draw)), dict(reach=.7, front=.3, lamps=LIGHT, dim=.6)) for k, draw in enumerate(ROOMS)}
