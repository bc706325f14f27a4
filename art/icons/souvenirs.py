"""What the seasons' rockets carry, as it is shown large when one has left."""
import math

from badges import leaf, toadstool
from items import made
from mesh import star


def ice_fish(m):
    m.box('sky/white', 0, -1, 0, 2.1, 2.0, 1.5, .16, steps=4)
    m.box('sky', 0, -.78, -.72, 1.72, 1.56, .1, .05)
    body = [(.62 * math.cos(a) - .12, .36 * math.sin(a)) for a in (math.radians(24 * k) for k in range(15))]
    m.plate('orange', body, 0, .02, -.82, .2, .07)
    m.plate('orange/red', [(.3, 0), (.78, -.36), (.68, 0), (.78, .36)], 0, .02, -.8, .16, .04)
    m.plate('yellow', [(-.2, .3), (.2, .28), (.02, .56)], 0, .02, -.8, .12, .03)
    m.ball('white', -.46, .1, -.92, .12, (1, 1, .5), 14, 8)
    m.ball('night', -.48, .1, -.97, .06, (1, 1, .5), 12, 7)
    for x, y, r in ((-.82, .44, .08), (-.72, .62, .05), (-.88, .2, .05)):
        m.ball('white*', x, y, -.84, r, 1, 10, 6)
    for x, z, r in ((-.7, .1, .42), (0, -.1, .5), (.66, .06, .44)):
        m.ball('white', x, .98, z, r, (1, .42, 1), 18, 9)


def snow_globe(m):
    """The glass is open to the viewer: a bowl behind, a ring of light around."""
    m.lathe(['red', (1.02, -1.5), (1.1, -1.42), (.9, -.86), 'hull', (.94, -.84), (.9, -.72), (0, -.7)], seg=32)
    m.plate('yellow', star(.24), 0, -1.18, -1.06, .12, .03, (-18, 0, 0))
    rows = [(1.2 * math.sin(math.radians(a)), .24 - 1.2 * math.cos(math.radians(a))) for a in range(0, 91, 10)]
    m.lathe(['sky*', *rows], 0, .3, .24, 32, (-90, 0, 0))
    m.torus('white', 0, .3, 0, 1.2, .07, 40, 10, (90, 0, 0))
    m.ball('white', 0, -.62, .2, .96, (1, .36, .8), 24, 9)
    m.tube('orange/dark', (0, -.4, 0), (0, -.1, 0), .1)
    for y, r, h in ((-.2, .58, .6), (.14, .46, .54), (.46, .32, .5)):
        m.lathe(['green/teal', (0, 0), (r, 0), (r * .94, .07), (0, h)], 0, y, 0, 18)
    m.plate('yellow*', star(.14), 0, 1.04, -.04, .07, .02)
    for x, y in ((-.72, .5), (-.5, .98), (.56, .9), (.78, .34), (.36, 1.26), (-.84, 0)):
        m.ball('white*', x, y, -.2, .065, 1, 10, 6)
    m.tube('white*', (-.98, .66, -.06), (-.7, 1.08, -.06), .05)


def aurora_jar(m):
    m.lathe(['sky/dark', (0, -1.4), (.84, -1.4), (1.0, -1.24), 'indigo/violet', (1.0, .34), 'sky/dark', (.96, .56), (.7, .8), (.7, .96)], seg=32)
    m.lathe(['hull', (.78, .94), (.82, 1.0), (.82, 1.32), (.74, 1.4), (0, 1.4)], seg=32)
    for hue, low, high, phase in (('green/teal*', -1.0, .46, 0), ('teal*', -.7, .3, 1.1), ('purple*', -.3, .34, 2.2)):
        around = [math.radians(-100 + 8 * k) for k in range(21)]
        points = [(1.02 * math.sin(a), low + .18 * math.sin(3 * a + phase), -1.02 * math.cos(a)) for a in around]
        band = [(x, y + high * t, z) for t in (0, 1) for x, y, z in points]
        m.add(band, [[k, 21 + k, 22 + k, k + 1] for k in range(20)], hue)
    for x, y, r in ((-.5, .34, .09), (.3, .42, .06), (.56, -1.12, .07)):
        m.plate('white*', star(r * 1.8, 4, .36), x, y, -1.06, .05, .01)
    m.tube('white*', (-.76, -.96, -.72), (-.76, .2, -.72), .05)


def glowcap(m):
    toadstool(m, 'purple', 1.25, 0, 0, 0, -5)
    toadstool(m, 'teal', .56, -1.02, -.58, -.34, 14)
    toadstool(m, 'purple/white', .46, .98, -.7, -.3, -12)
    for turn, x in ((64, -.4), (-64, .4)):
        leaf(m, x, -1.1, -.42, (0, 0, turn), 1.0)


def nectar(m):
    m.lathe(['orange', (0, -1.2), (.76, -1.2), (1.1, -.7), (1.12, -.1), (.82, .52), 'hull', (.92, .54), (.96, .62), (.92, .76), (.78, .78),
             'yellow*', (.74, .66), (0, .66)], seg=32)
    for turn, low in ((-50, .1), (-22, -.34), (6, -.02), (34, -.26), (60, .14)):
        t = math.radians(turn)
        for y in (low, .56):
            m.ball('yellow', math.sin(t) * (1.02 - .18 * (y > .2)), y, -math.cos(t) * (1.02 - .18 * (y > .2)), .17, 1, 14, 8)
        m.tube('yellow', (math.sin(t) * 1.04, low, -math.cos(t) * 1.04), (math.sin(t) * .86, .6, -math.cos(t) * .86), .165, seg=12)
    m.tube('orange/dark', (.1, .5, 0), (.72, 1.74, 0), .1)
    m.plate('yellow/white', [(.3 * math.cos(math.radians(60 * k)), .3 * math.sin(math.radians(60 * k))) for k in range(6)], 0, -.62, -1.12, .1, .03)


def lantern(m):
    m.lathe(['green/dark', (0, -1.3), (.86, -1.3), (.92, -1.2), (.86, -1.0), (0, -1.0)], seg=24)
    m.lathe(['yellow/white*', (0, -.98), (.5, -.8), (.62, -.3), (.5, .2), (0, .4)], seg=24)
    for k in range(6):
        a = math.radians(60 * k + 30)
        m.tube('green', (.78 * math.sin(a), -1.0, .78 * math.cos(a)), (.72 * math.sin(a), .5, .72 * math.cos(a)), .08)
    m.lathe(['green', (.9, .46), (.96, .54), (.6, .92), (.26, 1.06), (0, 1.08)], seg=24)
    m.torus('green/dark', 0, 1.3, 0, .3, .07, 24, 8, (90, 0, 0))
    leaf(m, .1, .9, -.5, (40, 0, -50), .8, 'green/yellow')
    leaf(m, -.1, .9, -.5, (40, 0, 50), .8, 'green/yellow')


SOUVENIRS = {f'3d/{name}': (lambda draw=draw: made(draw)) for name, draw in dict(
    frost_ice_fish=ice_fish, frost_snow_globe=snow_globe, frost_aurora_jar=aurora_jar,
    grove_glowcap=glowcap, grove_nectar=nectar, grove_lantern=lantern).items()}
