"""What the shop sells: heaps of money that grow with their price, passes and boosts that last."""
import math
import random

import boxes
from goods import battery
from items import COIN, cash, charged, made, toy_rocket
from mesh import Model, star

NOTES = made(cash)


def notes(*spots):
    """Bundles of notes: (x, y, z, turn) each."""
    m = Model('notes')
    for x, y, z, turn in spots:
        m.join(NOTES, (x, y, z), (0, turn, 0))
    return m


def coins(columns, seed=3):
    """Stacks of coins: (x, z, how many) each, none quite straight."""
    m, chance = Model('coins'), random.Random(seed)
    for x, z, count in columns:
        for k in range(count):
            m.lathe(COIN, x + chance.uniform(-.05, .05), .29 * k, z + chance.uniform(-.05, .05), 24)
        m.plate('yellow', star(.46), x, .29 * count, z, .1, .03, (-90, chance.uniform(0, 70), 0))
    return m


def filled(box, heap, size, high, *beside):
    """An open chest with a heap in it and some more beside it."""
    body = box.parts[0]
    body.parts[0].turn = (104, 0, 0)
    m = Model('chest').join(box.joined(), size=2)
    m.join(heap, (0, high, 0), size=size)
    for other, at, turn, scale in beside:
        m.join(other, at, (0, turn, 0), scale)
    return m


def crate_of_notes():
    m = Model('crate')
    m.box('orange', 0, 0, 0, 3.0, 1.7, 2.1, .1)
    for side in (-1, 1):
        for deep in (-1, 1):
            m.box('hull', side * 1.42, -.04, deep * .98, .34, 1.86, .34, .08)
    m.box('hull', 0, .5, -1.06, 1.0, .7, .1, .04)
    m.plate('purple', star(.26), 0, .86, -1.13, .06, .02)
    return m.join(notes((-.3, 1.35, .3, 6), (.35, 1.4, -.3, -8), (0, 2.1, 0, 14)))


def season_pass():
    m = Model('pass')
    bite = [(1.3 - .26 * math.cos(a), .26 * math.sin(a)) for a in (math.radians(-90 + 22.5 * k) for k in range(9))]
    right = [(1.3, -.7), *bite, (1.3, .7)]
    m.plate('teal', right + [(-x, -y) for x, y in right], d=.2, r=.05)
    m.plate('yellow', star(.44), -.25, 0, -.14, .1, .03)
    for k in range(5):
        m.box('hull', .62, -.56 + .24 * k, -.11, .07, .14, .03, 0)
    return m


def permanent_boost():
    """A battery that never runs out, crowned."""
    m = battery('yellow/orange')
    m.hues = [{'hull': 'purple', 'dark': 'violet', 'steel': 'purple/white'}.get(hue, hue) for hue in m.hues]
    for k in range(7):
        a = 2 * math.pi * k / 7
        m.plate('yellow', [(-.14, 0), (.14, 0), (0, .34)], .36 * math.sin(a), 1.66, -.36 * math.cos(a), .07, .02,
                (0, math.degrees(a), 0))
    m.torus('yellow', 0, 1.68, 0, .38, .07, 24, 8)
    return m


def leader_cards():
    """Several at once, fanned out."""
    m = Model('cards')
    for k, (hue, suit) in enumerate((('purple', 'teal'), ('sky', 'red'), ('orange', 'sky'))):
        card = Model('card')
        card.box('hull', 0, 0, 0, 1.2, 1.7, .09, .04)
        card.box(hue, 0, .12, -.05, 1.0, 1.46, .04, .02)
        card.lathe([suit, (0, 0), (.4, 0), (.36, .24), (.16, .36), (0, .36)], 0, .14, -.08, 16, (0, 0, 0), (1, 1, .3))
        card.ball('white', 0, .86, -.12, .36, (1.06, 1, .5), 18, 10)
        card.ball('glass', 0, .85, -.24, .25, (1.25, .85, .5), 16, 9)
        m.join(card, ((k - 1) * .62, -.12 * abs(k - 1), -.12 * k), (0, 0, 15 * (1 - k)))
    return m


def sparkles(m, *spots):
    for x, y, z, size in spots:
        m.plate('yellow*', star(size, 4, .38), x, y, z, .05, .01)
    return m


def heap(look, *things, swing=126):
    """An offer: an open chest full of notes, the rest piled up around it: (thing, place, turn, size) each."""
    box = boxes.BOXES[look]()
    box.parts[0].parts[0].turn = (swing, 0, 0)
    m = Model('heap').join(box.joined(), size=2)
    for thing, at, turn, size in things:
        m.join(thing, at, turn, size)
    return m


def value_pack():
    return sparkles(heap(
        'epic', (notes((-.5, 0, .2, 5), (.6, .05, -.1, -8), (.05, .8, 0, 14)), (0, 1.7, 0), (0, 0, 0), .95),
        (charged('green'), (-2.5, 0, -.7), (0, 10, 12), 1.7), (charged('purple'), (-3.2, 0, .6), (0, 10, 6), 1.6),
        (leader_cards(), (2.5, .1, -1.3), (6, -14, -4), 1.3), (notes((0, 0, 0, 12), (.1, .9, 0, -10)), (-1.0, 0, -2.4), (0, 0, 0), .8)),
        (-3.3, 3.6, 0, .34), (3.4, 3.1, 0, .42), (2.3, 4.4, .4, .26))


def deal_pack():
    return sparkles(heap(
        'common', (coins(((-1.2, .2, 3), (0, .3, 5), (1.2, .1, 4), (-.5, -.8, 2), (.7, -.8, 3))), (0, 1.9, 0), (0, 0, 0), .68),
        (charged('red'), (2.5, 0, -.5), (0, -10, -12), 1.85),
        (notes((0, 0, 0, -14), (.1, .9, 0, 8), (-.1, 1.8, 0, -4)), (-2.6, 0, -.9), (0, 0, 0), .95),
        (coins(((0, 0, 3), (-1.7, .3, 2))), (1.6, 0, -2.3), (0, 0, 0), .7)),
        (-3.2, 3.5, 0, .36), (1.9, 4.5, 0, .3))


def first_pack():
    return sparkles(heap(
        'launch', (notes((-.3, 0, 0, 5), (.3, .7, -.1, -8)), (0, 1.75, 0), (0, 0, 0), .8),
        (made(toy_rocket), (2.5, .9, -.3), (0, 8, -14), 1.3), (leader_cards(), (-2.6, .1, -1.2), (6, 14, 4), 1.3),
        (coins(((0, 0, 4), (1.7, -.2, 2))), (.3, 0, -2.6), (0, 0, 0), .62), swing=108),
        (-2.6, 3.4, 0, .38), (2.0, 4.3, 0, .28))


def region_pack():
    """Its middle is free: the region's emblem lies there."""
    return heap(
        'legendary', (notes((-.5, 0, .2, 5), (.6, .05, -.1, -8), (0, .8, 0, 14), (.1, 1.6, 0, -10)), (0, 1.7, 0), (0, 0, 0), .95),
        (charged('red'), (-2.4, 0, -.9), (0, 10, 14), 1.6), (charged('yellow'), (-3.2, 0, .3), (0, 10, 6), 1.75),
        (leader_cards(), (2.6, .1, -1.0), (6, -14, -6), 1.4), (notes((0, 0, 0, -8), (.1, .9, 0, 8)), (2.5, 0, -2.4), (0, 0, 0), .75),
        (notes((0, 0, 0, 10)), (-2.2, 0, -2.6), (0, 0, 0), .75))


OFFERS = dict(pack_value=value_pack, pack_deal=deal_pack, pack_first=first_pack, pack_region=region_pack)
SEEN = (-16, 24, 0)
PACKS = {
    'cash_2': (lambda: notes((-.1, 0, .5, 4), (.2, 0, -.85, -5), (0, .9, -.15, 18)), SEEN),
    'cash_3': (lambda: notes((-1.1, 0, .5, 4), (1.15, 0, .4, -5), (-1.05, 0, -.95, -3), (1.2, 0, -1.0, 6), (0, .9, .1, 12),
                             (.2, .9, -1.0, -6), (0, 1.8, -.4, 22)), SEEN),
    'cash_4': (crate_of_notes, SEEN),
    'cash_5': (lambda: filled(boxes.BOXES['epic'](), notes((-.5, 0, .2, 5), (.6, .05, -.1, -8), (0, .8, 0, 14)), .95, 1.7), SEEN),
    'cash_6': (lambda: filled(boxes.BOXES['legendary'](), notes((-.5, 0, .2, 5), (.6, .05, -.1, -8), (0, .8, 0, 14), (.1, 1.6, 0, -10)),
                              .95, 1.7, (NOTES, (-2.5, 0, -1.5, ), 30, 1), (NOTES, (2.3, 0, -1.9), -20, 1),
                              (NOTES, (.2, 0, -2.3), 8, 1)), SEEN),
    'coins_2': (lambda: coins(((-1.9, .6, 4), (0, .9, 7), (1.9, .7, 5), (-1.0, -.9, 3), (1.0, -.9, 4))), SEEN),
    'coins_3': (lambda: filled(boxes.BOXES['rare'](), coins(((-1.4, .2, 3), (0, .3, 5), (1.4, .1, 4), (-.6, -.9, 2), (.8, -.9, 3))),
                               .72, 1.75, (coins(((0, 0, 3),)), (-2.3, 0, -1.6), 0, .72), (coins(((0, 0, 2),)), (1.6, 0, -2.0), 0, .72)),
                SEEN),
    'season_pass': (season_pass, (0, 20, 14)),
    'permanent_boost': (permanent_boost, (0, 14, -14)),
    'leader_cards': (leader_cards, (0, 14, 0)),
}
