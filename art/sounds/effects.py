"""Every sound effect of the game: its name, what it is made of, and how loud it plays beside the others.

What is heard most often is shortest and softest. A number at the end of a name marks variants.
"""
import numpy as np

import scenes
from struck import coin, struck
from synth import RATE, aside, band, fades, glide, mix, noise, pop, room, seamless, sweep, talk, tap, thud, times

EFFECTS = {}


def effect(name, sound, volume=1.0, loop=False):
    EFFECTS[name] = (sound, volume, loop)


def variants(name, sounds, volume=1.0):
    for k, sound in enumerate(sounds, 1):
        effect(f'{name}_{k}', sound, volume)


def spray(names, gap, start=0, strength=.5):
    """Coins that fall one after another, to both sides."""
    return mix(*((start + gap * k, strength * aside(coin(name, k % 3 == 0), .6 * (-1) ** k)) for k, name in enumerate(names.split())))


# ---------------------------------------------------------------- buttons, windows

variants('basic_click', (mix((0, .4 * tap(2200 + 200 * k, seed=k)), (0, struck(name, seconds=.14, metal=.3)))
                         for k, name in enumerate(('E5', 'D5', 'G5'))), .6)
variants('show_popup', (room(mix((0, pop(320, 640, .1)), (.05, .8 * struck(name, seconds=.3))), .14, .3) for name in ('G5', 'E5', 'A5')), .55)
variants('close_popup', (room(mix((0, pop(620, 300, .11)), (.01, .4 * struck(name, seconds=.22))), .14, .3) for name in ('C5', 'D5', 'A4')), .5)
effect('refused', mix((0, struck('A4', seconds=.11, metal=.1)), (.075, .8 * struck('E4', seconds=.15, metal=.1))), .45)
effect('woosh', mix((0, sweep(500, 2200, .34, .4)), (0, .3 * sweep(2500, 7000, .34, .45, seed=3))), .6)
# Tapped two or three times a second: each has faded away when the next begins.
variants('upgrade_button', (room(mix((0, .25 * tap(2200, seed=k)), (0, struck(names, .04, .2))), .08, .2)
                            for k, names in enumerate(('C5 G5 C6', 'D5 G5 D6', 'E5 A5 E6', 'G4 D5 G5', 'A4 E5 A5'))), .57)
variants('upgrade_button_short', (room(mix((0, .3 * tap(2200 + 150 * k, seed=k)), (0, struck(names, .035, .2))), .1, .25)
                                  for k, names in enumerate(('G5 C6', 'E5 C6', 'G5 D6', 'A5 C6'))), .55)

# ---------------------------------------------------------------- earning: coins clink, cash rustles, gems ring, skill hums

variants('arrive_soft', (room(mix((0, .7 * coin(name, False)), (.005, .5 * struck(name, seconds=.18, metal=.8))), .12, .25)
                         for name in ('E6', 'G6', 'A6', 'D6', 'C6')), .37)


def rustle(seed):
    """Notes of money between two fingers."""
    return mix(*((.022 * k, (1 - .2 * k) * tap(3000 + 500 * k, .03, seed + k)) for k in range(4)))


variants('arrive_hard', (room(mix((0, .5 * rustle(9 * k)), (.05, struck(names, .06, .3, 1))), .12, .25)
                         for k, names in enumerate(('C6 G6', 'C6 E6', 'D6 G6'))), .45)
variants('arrive_ad', (room(mix((0, struck(names, .03, .35, .9, .8)), (.02, .2 * tap(7000, .03))), .16, .35)
                       for names in ('E6 A6', 'D6 A6', 'E6 C7')), .45)
variants('arrive_skill', (room(mix((0, .7 * pop(low, 2 * low, .08)), (.03, struck(name, seconds=.35, metal=.2, glass=.3))), .14, .3)
                          for low, name in ((392, 'G5'), (440, 'A5'), (523, 'C6'))), .45)
effect('gain_soft_currency', room(mix((0, struck('G5 C6 E6', .05, .3)), (.05, spray('E6 G6 C6 A6 G6', .06))), .16, .4), .8)
effect('gain_hard_currency', room(mix((0, .5 * rustle(5)), (.05, struck('C5 G5 C6 E6', .055, .7, .8, .5, .4)))), .8)
variants('resource_collect', (room(mix((0, .7 * pop(500, 980, .06)), (.03, .8 * struck(name, seconds=.25)), (.05, .5 * coin(name, k % 2 == 0))),
                                   .12, .3) for k, name in enumerate(('C6', 'D6', 'E6', 'G6'))), .7)
effect('resource_collect_hard_currency', room(mix((0, .7 * pop(500, 980, .06)), (.02, .4 * rustle(7)), (.05, struck('E6 A6', .06, .5, .8, .5)))),
       .75)
variants('time_collect', (room(mix((0, tap(1800)), (.06, tap(2300)), (.12, struck(name, seconds=.28)))) for name in ('G5', 'A5')), .6)

# ---------------------------------------------------------------- building

effect('assembly_payload', room(mix((0, thud(170, 70, .25)), (.02, .5 * tap(1500, .05)), (.02, .25 * coin('C5', False)),
                                    (.16, .8 * thud(210, 90, .2)),
                                    (.17, .5 * tap(1900, .05)), (.17, .3 * coin('E5', False)), (.3, struck('G4 C5 E5 G5', .05, .55)))))
effect('build_complete', room(mix((0, struck('C5 E5 G5', .07, .4, spread=.5)), (.23, .6 * struck('C5 E5 G5 C6', .012, .8, .8, .5, .8))), .18, .6), .9)
variants('boost_button', (room(mix((0, sweep(500, 3000, .25, .8) * .6), (.16, struck(names, .05, .45, .7))))
                          for names in ('A4 E5 A5', 'G4 D5 G5', 'C5 G5 C6')), .8)

# ---------------------------------------------------------------- prizes, boxes, cards, wheel, pig

effect('receive_lootbox', room(mix((0, thud(140, 60, .22) * .8), (.05, struck('G4 C5 E5 G5 C6', .06, .55))), .2, .7))
effect('loot_box_start', room(mix(*((.075 * k, (.4 + .08 * k) * tap(900 + 130 * k, .05, k)) for k in range(7)),
                                  (0, .5 * sweep(300, 1800, .65, .9)), (.6, struck('A4 E5', .05, .45)))), .8)
effect('loot_box_open', room(mix((0, thud(180, 60, .3)), (0, np.stack([.5 * sweep(900, 6000, .5, .15, seed=k) for k in (2, 3)], 1)),
                                 (.08, struck('C5 E5 G5 C6 E6 G6', .05, 1, .8, .5, .8))), .25, 1))
effect('confetti_fired', room(mix((0, thud(260, 90, .12)), (0, .7 * tap(1300, .07)), (.03, .6 * sweep(2500, 6000, .5, .1)),
                                  *((.15 + .05 * k, aside(.15 * tap(4000 + 300 * k, .02, k), .8 * (-1) ** k)) for k in range(9)))), .8)
effect('card_show_stats', room(struck('D5 G5 A5', .07, .32)), .7)
effect('card_upgrade', room(mix((0, .5 * sweep(400, 3500, .45, .85)), (.36, struck('C5 G5 C6 E6', .06, .9, .8, .5, .6))), .22, .8), .9)
# Two bars to dance to, while a leader reaches his next level.
STEP = .125
effect('level_up', room(mix(*((STEP * k, thud(150, 55, .2)) for k in (0, 6, 8, 14, 16)),
                            *((STEP * k, .7 * tap(1500, .09, k)) for k in (4, 12)),
                            *((STEP * k, .22 * tap(5200, .03, k)) for k in range(2, 16, 2)),
                            *((STEP * k, .8 * struck(names, .004, .35)) for k, names in
                              ((0, 'C4 G4 C5 E5'), (3, 'C5 E5 G5'), (6, 'A4 C5 E5 A5'), (8, 'G4 D5 G5'), (11, 'G4 D5 A5'), (14, 'G5 D6'))),
                            (STEP * 16, struck('C5 E5 G5 C6 E6', .012, 1.3, .8, .5, .7))), .18, .7))
effect('roulette_tic', fades(mix((0, .6 * tap(2600, .02)), (0, struck('A5', seconds=.045, metal=.3)))[:int(.045 * RATE)], .0005, .015), .45)
effect('roulette_final_tic', room(struck('A5 C6 E6 A6', .05, .6, .7, .3)), .8)


def oink(low, high, seconds=.13):
    t = times(seconds)
    phase = glide(low, high, seconds, .7)
    snort = sum(np.sin(phase * n) / n for n in range(1, 9)) * (1 + .5 * np.sin(2 * np.pi * 38 * t))
    return fades(band(snort, 350, 1900) * np.sin(np.pi * t / seconds) ** .6, .01, .02)


effect('pig_start', room(mix((0, oink(190, 280)), (.17, oink(210, 330, .17)), (.36, .5 * struck('G5 C6', .07, .4)))), .8)
for taps, name in ((2, 'C5'), (3, 'E5'), (4, 'G5')):
    effect(f'pig_interact_{taps}', room(mix((0, oink(170 + 30 * taps, 250 + 45 * taps)), (.03, .6 * struck(name, seconds=.3)),
                                            *((.06 + .05 * k, .3 * coin(name, False)) for k in range(taps)))), .8)
effect('pig_open', room(mix((0, thud(200, 70, .2)), (0, .6 * tap(2800, .12)), (.05, oink(260, 420, .2)),
                            (.1, .6 * struck('C5 E5 G5 C6', .07, .6, spread=.6)),
                            (.12, spray('C6 E6 D6 G6 E6 A6 G6 C6 E6 D6', .05))), .2, .6))

# ---------------------------------------------------------------- visitors


def bark(f, seconds=.12):
    t = times(seconds)
    phase = glide(f, f * .62, seconds, .8)
    voice = sum(np.sin(phase * n) / n ** .8 for n in range(1, 10)) + .4 * noise(seconds, 4)
    return fades(band(voice, 300, 2300) * np.exp(-t * 3 / seconds), .008, .03)


effect('space_dog_start', room(mix((0, bark(520)), (.19, bark(600)), (.42, .35 * struck('E5 G5', .07, .35)))), .7)
t = times(1.1)
effect('ufo_start', room(fades(np.sin(2 * np.pi * np.cumsum(520 + 130 * np.sin(2 * np.pi * (5 + 3 * t) * t) - 150 * t) / RATE)
                               * np.sin(np.pi * t / 1.1), .05, .2), .3, .8), .7)


def motor(low, high, seconds):
    return sum(np.sin(glide(low, high, seconds) * n) / n for n in range(1, 14)) * np.sin(np.pi * times(seconds) / seconds) ** .5


effect('crane_start', room(mix((0, .1 * band(motor(98, 147, .8), 250, 1200)), (0, .3 * band(motor(294, 392, .8), 600, 2600)),
                               *((.1 * k, .5 * tap(1900, .03, k)) for k in range(8)), (.78, .35 * thud(210, 90, .2)),
                               (.78, .4 * coin('G5', False)), (.8, .7 * struck('D5 G5', .07, .4)))), .85)

# ---------------------------------------------------------------- the map and new worlds

effect('tiny_rocket', room(mix((0, .6 * sweep(400, 3800, .7, .35)), (0, .35 * np.sin(glide(300, 1200, .6)) * np.sin(np.pi * times(.6) / .6)),
                               (.55, .5 * struck('E6 A6', .06, .35)))), .7)
effect('map_chime', scenes.path_to_a_new_place(), .7)
effect('unlock_new_base', scenes.new_place())
effect('open_galaxy', room(mix((0, np.stack([.6 * sweep(300, 4500, 1.5, .55, seed=k) for k in (2, 3)], 1)),
                               (.2, .5 * struck('A4 E5 G5 C6 D6 G6 A6', .11, 1.3, .7, .7, .9))), .35, 1.4))

# ---------------------------------------------------------------- the launch

effect('launch_radio', talk(((0, 'a'), (2, 'e'), (-1, 'o'), (3, 'i'), (0, 'a'), (-3, 'u')), 11), .6)
variants('minigame_start_radio', (talk(s, 20 + k) for k, s in enumerate((
    ((0, 'e'), (4, 'a')), ((2, 'o'), (0, 'i'), (5, 'e')), ((0, 'a'), (0, 'a'), (5, 'i'))))), .5)
variants('minigame_affirmative_radio', (talk(s, 30 + k, 165) for k, s in enumerate((
    ((0, 'o'), (5, 'e')), ((3, 'a'), (7, 'i')), ((0, 'i'), (3, 'e'), (7, 'a')), ((5, 'u'), (7, 'i'))))), .5)
variants('minigame_negative_radio', (talk(s, 40 + k, 140) for k, s in enumerate((
    ((0, 'o'), (-5, 'o')), ((0, 'a'), (-2, 'u'), (-5, 'o')), ((-2, 'e'), (-7, 'u'))))), .5)
variants('minigame_button', (mix((0, .7 * pop(520 + 60 * k, 980 + 110 * k, .07)), (0, .4 * tap(3200, .02, k)),
                                 (.01, .8 * struck(name, seconds=.13, metal=1))) for k, name in enumerate(('D6', 'E6', 'G6'))), .6)
variants('minigame_collect', (room(struck(names, .045, .45, .7)) for names in ('C5 G5 C6', 'D5 A5 D6', 'E5 G5 E6')), .8)
effect('minigame_wrong', room(mix((0, struck('A4', seconds=.28, metal=.15)), (.12, struck('D4', seconds=.4, metal=.3))), .12), .7)
effect('launch_sequence', scenes.countdown(), .9)
effect('fire_rocket', scenes.lift_off())
effect('launch_success', room(mix((0, struck('G4 C5 E5', .11, .5, spread=.4)), (.36, .5 * struck('G4 C5 E5 G5 C6', .008, 1.3, .6, .3, .7)),
                                  (.4, .5 * struck('C6 E6 G6', .08, 1.4, 1, .6, .9))), .25, 1))

# ---------------------------------------------------------------- incidents, heard until they are dealt with


def crackle(seconds, rate, seed, low, high):
    rng, whole = np.random.default_rng(seed), np.zeros(int(seconds * RATE))
    for _ in range(int(seconds * rate)):
        spark = band(noise(rng.uniform(.004, .03), int(rng.integers(1e6))), low, high) * rng.uniform(.2, 1) ** 2
        spark *= np.exp(-np.arange(len(spark)) * 6 / len(spark))
        at = rng.integers(0, len(whole) - len(spark))
        whole[at:at + len(spark)] += spark
    return whole


t = times(5)
effect('fire', seamless(.9 * band(noise(5, 3), 90, 650) * (1 + .3 * np.sin(2 * np.pi * .8 * t)) + 1.6 * crackle(5, 26, 4, 900, 5000), .6),
       .5, True)
hum = sum(share * np.sin(2 * np.pi * 196 * n * t) for n, share in ((1, .4), (2, .7), (3, .5), (5, .3), (7, .2)))
bursts = np.clip(np.sin(2 * np.pi * .6 * t) + np.sin(2 * np.pi * 1.4 * t + 1), 0, 2) / 2
effect('electric', .3 * hum * (.5 + bursts) + 1.5 * crackle(5, 40, 6, 1500, 6000) * bursts, .4, True)
t = times(6)
wave = sum(share * np.sin(2 * np.pi * f * t + 2.5 * np.sin(2 * np.pi * r * t))
           for f, r, share in ((196, 1 / 2, .7), (294, 1 / 3, .7), (392, 2 / 3, .7), (588, 1 / 2, .7), (882, 5 / 6, .6), (1176, 1 / 3, .4)))
effect('gravity', wave * (.7 + .3 * np.sin(2 * np.pi * .5 * t)) + .5 * seamless(band(noise(6.8, 9), 500, 1800), .8), .45, True)

# ---------------------------------------------------------------- logos

effect('company_logo', room(mix((0, .4 * sweep(300, 1600, .7, .7)), (.25, struck('G4 D5 G5', .16, 1.2, .6, .6, .5))), .3, 1.2), .8)
effect('game_logo', room(mix((0, thud(130, 55, .35)), (0, struck('C5 E5 G5 C6 G5 C6', .1, .6, spread=.5)),
                             (.6, .5 * struck('C5 G5 E6', .01, 1.5, .8, .6, .7))), .28, 1.1), .9)
