"""Every sound effect of the game: its name, what it is made of, and how loud it plays beside the others.

What is heard most often is shortest and softest. A number at the end of a name marks variants.
"""
import numpy as np

from synth import (RATE, band, bell, fades, glide, mallet, mix, noise, pop, room, seamless, strum, sweep, talk, tap, thud,
                   times)

EFFECTS = {}


def effect(name, sound, volume=1.0, loop=False):
    EFFECTS[name] = (sound, volume, loop)


def variants(name, sounds, volume=1.0):
    for k, sound in enumerate(sounds, 1):
        effect(f'{name}_{k}', sound, volume)


# ---------------------------------------------------------------- buttons, windows

variants('basic_click', (mix((0, .5 * tap(2200 + 200 * k, seed=k)), (0, mallet(name, .12, .2)))
                         for k, name in enumerate(('E5', 'D5', 'G5'))), .6)
effect('show_popup', room(mix((0, pop(320, 640, .1)), (.05, .8 * mallet('G5', .28)))), .7)
effect('close_popup', room(mix((0, pop(620, 300, .11)), (.01, .3 * mallet('C5', .2)))), .6)
effect('woosh', sweep(500, 2200, .34, .4), .6)
effect('upgrade_button', room(strum(('C5', 'E5', 'G5', 'C6'), .045, seconds=.34)), .8)
effect('upgrade_button_short', room(mix((0, .4 * tap()), (0, mallet('G5', .16)), (.035, .8 * mallet('C6', .18))), .1, .25), .55)

# ---------------------------------------------------------------- earning

variants('arrive_soft', (room(mallet(name, .2, .6), .12, .25) for name in ('E6', 'G6', 'A6')), .4)
effect('arrive_hard', room(bell('C6', .3), .12, .25), .45)
effect('arrive_ad', room(bell('E6', .3), .12, .25), .45)
effect('arrive_skill', room(bell('G5', .3), .12, .25), .45)
effect('arrive_pig', room(mix((0, pop(500, 760, .07)), (.02, .6 * mallet('A6', .2))), .1, .25), .45)
effect('gain_soft_currency', room(strum(('G5', 'C6', 'E6'), .05, seconds=.3, bright=.6)), .7)
effect('gain_hard_currency', room(strum(('C5', 'G5', 'C6', 'E6'), .055, bell, seconds=.6)), .8)
variants('resource_collect', (room(mix((0, pop(500, 980, .06)), (.03, mallet(name, .22, .5))), .12, .3)
                              for name in ('C6', 'D6', 'E6', 'G6')), .55)
effect('resource_collect_hard_currency', room(mix((0, pop(500, 980, .06)), (.03, strum(('E6', 'A6'), .06, bell, seconds=.45)))),
       .65)
variants('time_collect', (room(mix((0, tap(1800)), (.06, tap(2300)), (.12, mallet(name, .25)))) for name in ('G5', 'A5')), .6)

# ---------------------------------------------------------------- building

effect('assembly_payload', room(mix((0, thud(170, 70, .25)), (.02, .4 * tap(1500, .05)), (.16, .8 * thud(210, 90, .2)),
                                    (.17, .4 * tap(1900, .05)), (.3, strum(('G4', 'C5', 'E5', 'G5'), .05, seconds=.5)))))
effect('build_complete', room(mix((0, strum(('C5', 'E5', 'G5'), .09, seconds=.45)),
                                  (.3, strum(('C5', 'E5', 'G5', 'C6'), .0, bell, seconds=1.1) * .55)), .2, .8))
variants('boost_button', (room(mix((0, sweep(500, 3000, .25, .8) * .6), (.16, strum(names, .05, seconds=.4, bright=.6))))
                          for names in (('A4', 'E5', 'A5'), ('G4', 'D5', 'G5'), ('C5', 'G5', 'C6'))), .8)

# ---------------------------------------------------------------- prizes, boxes, cards, wheel, pig

effect('receive_lootbox', room(mix((0, thud(140, 60, .22) * .8), (.05, strum(('G4', 'C5', 'E5', 'G5', 'C6'), .06, seconds=.5))), .2, .7))
effect('loot_box_start', room(mix(*((.075 * k, (.4 + .08 * k) * tap(900 + 130 * k, .05, k)) for k in range(7)),
                                  (0, .5 * sweep(300, 1800, .65, .9)), (.6, strum(('A4', 'E5'), .05, seconds=.4)))), .8)
effect('loot_box_open', room(mix((0, thud(180, 60, .3)), (0, .5 * sweep(900, 5000, .5, .15)),
                                 (.08, strum(('C5', 'E5', 'G5', 'C6', 'E6', 'G6'), .05, bell, seconds=.9))), .25, 1))
effect('confetti_fired', room(mix((0, thud(260, 90, .12)), (0, .7 * tap(1300, .07)), (.03, .6 * sweep(2500, 6000, .5, .1)),
                                  *((.15 + .05 * k, .12 * tap(4000 + 300 * k, .02, k)) for k in range(9)))))
effect('card_show_stats', room(strum(('D5', 'G5', 'A5'), .07, seconds=.28)), .7)
effect('card_upgrade', room(mix((0, .5 * sweep(400, 3500, .45, .85)), (.36, strum(('C5', 'G5', 'C6', 'E6'), .06, bell, seconds=.9))), .22, .8),
       .9)
effect('roulette_tic', mix((0, .7 * tap(2600, .02)), (0, mallet('A5', .05, .2))), .45)
effect('roulette_final_tic', room(strum(('A5', 'C6', 'E6', 'A6'), .05, seconds=.5)), .8)


def oink(low, high, seconds=.13):
    t = times(seconds)
    phase = glide(low, high, seconds, .7)
    snort = sum(np.sin(phase * n) / n for n in range(1, 9)) * (1 + .5 * np.sin(2 * np.pi * 38 * t))
    return fades(band(snort, 350, 1900) * np.sin(np.pi * t / seconds) ** .6, .01, .02)


effect('pig_start', room(mix((0, oink(190, 280)), (.17, oink(210, 330, .17)), (.36, strum(('G5', 'C6'), .07, seconds=.35) * .5))), .8)
for taps, name in ((2, 'C5'), (3, 'E5'), (4, 'G5')):
    effect(f'pig_interact_{taps}', room(mix((0, oink(170 + 30 * taps, 250 + 45 * taps)), (.03, .6 * mallet(name, .3)),
                                            (.07, .3 * mallet(name, .2, .9)))), .8)
effect('pig_open', room(mix((0, thud(200, 70, .2)), (0, .6 * tap(2800, .12)), (.05, oink(260, 420, .2)),
                            *((.12 + .045 * k, .5 * mallet(name, .25, .7))
                              for k, name in enumerate(('C6', 'E6', 'D6', 'G6', 'E6', 'A6', 'G6', 'C7'))))))

# ---------------------------------------------------------------- visitors


def bark(f, seconds=.12):
    t = times(seconds)
    phase = glide(f, f * .62, seconds, .8)
    voice = sum(np.sin(phase * n) / n ** .8 for n in range(1, 10)) + .4 * noise(seconds, 4)
    return fades(band(voice, 300, 2300) * np.exp(-t * 3 / seconds), .008, .03)


effect('space_dog_start', room(mix((0, bark(520)), (.19, bark(600)), (.42, .35 * strum(('E5', 'G5'), .07, seconds=.3)))), .7)
t = times(1.1)
effect('ufo_start', room(fades(np.sin(2 * np.pi * np.cumsum(520 + 130 * np.sin(2 * np.pi * (5 + 3 * t) * t) - 150 * t) / RATE)
                               * np.sin(np.pi * t / 1.1), .05, .2), .3, .8), .6)
effect('crane_start', room(mix((0, band(sum(np.sin(glide(70, 115, .8) * n) / n for n in range(1, 14)), 120, 900) * .35 *
                                np.sin(np.pi * times(.8) / .8) ** .5),
                               *((.1 * k, .25 * tap(1500, .03, k)) for k in range(8)), (.78, thud(160, 70, .25)),
                               (.8, .3 * mallet('G4', .3, .8)))), .7)

# ---------------------------------------------------------------- the map and new worlds

effect('tiny_rocket', room(mix((0, .6 * sweep(400, 3800, .7, .35)), (0, .35 * np.sin(glide(300, 1200, .6)) * np.sin(np.pi * times(.6) / .6)),
                               (.55, .5 * strum(('E6', 'A6'), .06, seconds=.3)))), .7)
effect('unlock_new_base', room(mix((0, thud(120, 50, .4)), (.02, strum(('C4', 'G4', 'C5', 'E5', 'G5', 'C6'), .08, seconds=.8)),
                                   (.55, .5 * strum(('C5', 'E5', 'G5', 'C6'), 0, bell, seconds=1.6))), .28, 1.2))
effect('open_galaxy', room(mix((0, .7 * sweep(200, 2600, 1.5, .55)), *((.2 + .11 * k, .4 * bell(name, 1.2))
                           for k, name in enumerate(('A4', 'E5', 'G5', 'C6', 'D6', 'G6', 'A6')))), .35, 1.4), .8)
effect('map_chime', room(strum(('G5', 'D6', 'A6'), .12, bell, seconds=1.3), .35, 1.2), .6)

# ---------------------------------------------------------------- the launch

effect('launch_radio', talk(((0, 'a'), (2, 'e'), (-1, 'o'), (3, 'i'), (0, 'a'), (-3, 'u')), 11), .6)
variants('minigame_start_radio', (talk(s, 20 + k) for k, s in enumerate((
    ((0, 'e'), (4, 'a')), ((2, 'o'), (0, 'i'), (5, 'e')), ((0, 'a'), (0, 'a'), (5, 'i'))))), .5)
variants('minigame_affirmative_radio', (talk(s, 30 + k, 165) for k, s in enumerate((
    ((0, 'o'), (5, 'e')), ((3, 'a'), (7, 'i')), ((0, 'i'), (3, 'e'), (7, 'a')), ((5, 'u'), (7, 'i'))))), .5)
variants('minigame_negative_radio', (talk(s, 40 + k, 140) for k, s in enumerate((
    ((0, 'o'), (-5, 'o')), ((0, 'a'), (-2, 'u'), (-5, 'o')), ((-2, 'e'), (-7, 'u'))))), .5)
variants('minigame_button', (mix((0, pop(380 + 60 * k, 720 + 110 * k, .07)), (0, .3 * tap(2200, .02, k))) for k in range(3)), .6)
variants('minigame_collect', (room(strum(names, .045, seconds=.4, bright=.6))
                              for names in (('C5', 'G5', 'C6'), ('D5', 'A5', 'D6'), ('E5', 'G5', 'E6'))), .8)
effect('minigame_wrong', room(mix((0, mallet('D4', .25, .2)), (.12, mallet('A3', .4, .2))), .12), .7)


def engine(seconds, seed=8):
    """Deep soft roar, rounded so that small speakers carry it too."""
    t = times(seconds)
    low = band(noise(seconds, seed), 45, 260) * 3.2
    body = band(noise(seconds, seed + 1), 260, 1100) * .9
    return np.tanh((low + body) * (1 + .15 * np.sin(2 * np.pi * 11 * t)) * .5)


burn = engine(4.5)
t = times(4.5)
effect('fire_rocket', fades(mix((0, thud(120, 38, .6) * .8), (0, burn * np.clip(t / .15, 0, 1) * np.exp(-np.clip(t - 1.4, 0, 9) * .9)),
                                (.1, .25 * sweep(500, 3000, 2.6, .3))), .01, .6))
effect('launch_success', room(mix((0, strum(('G4', 'C5', 'E5'), .11, seconds=.5)), (.36, strum(('G4', 'C5', 'E5', 'G5', 'C6'), .0, seconds=1.2) * .45),
                                  (.36, .4 * strum(('C6', 'E6', 'G6'), .08, bell, seconds=1.3))), .25, 1))


def countdown():
    """Six seconds that climb: hum, ticks that quicken, a rising chord."""
    parts, at, gap = [], 0, .55
    while at < 5.4:
        parts += [(at, .45 * mallet('C5' if len(parts) % 4 else 'G5', .14, .2)), (at, .2 * tap(2000, .03))]
        at, gap = at + gap, max(gap * .92, .16)
    hum = np.sin(glide(65.4, 130.8, 6)) + .5 * np.sin(glide(130.8, 261.6, 6) + .4) + .3 * np.sin(glide(196, 392, 6))
    parts += [(0, .28 * hum * (times(6) / 6) ** 1.5), (1, .35 * sweep(200, 4200, 5, .94))]
    return fades(room(mix(*parts), .15, .6), .02, .2)


effect('launch_sequence', countdown(), .9)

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
hum = sum(np.sin(2 * np.pi * 196 * n * t) / n for n in (1, 2, 3, 5, 7))
bursts = np.clip(np.sin(2 * np.pi * .6 * t) + np.sin(2 * np.pi * 1.4 * t + 1), 0, 2) / 2
effect('electric', .3 * hum * (.5 + bursts) + 1.5 * crackle(5, 40, 6, 1500, 6000) * bursts, .4, True)
t = times(6)
wave = sum(np.sin(2 * np.pi * f * t + 2.5 * np.sin(2 * np.pi * r * t)) for f, r in ((196, .5), (294, .33), (392, .67)))
effect('gravity', wave * (.7 + .3 * np.sin(2 * np.pi * .5 * t)) + .15 * seamless(band(noise(6.8, 9), 400, 1200), .8), .45, True)

# ---------------------------------------------------------------- logos

effect('company_logo', room(mix((0, .4 * sweep(300, 1600, .7, .7)), (.25, strum(('G4', 'D5', 'G5'), .16, bell, seconds=1.2))), .3, 1.2), .8)
effect('game_logo', room(mix((0, thud(130, 55, .35)), (0, strum(('C5', 'E5', 'G5', 'C6', 'G5', 'C6'), .1, seconds=.6)),
                             (.6, .45 * strum(('C5', 'G5', 'E6'), 0, bell, seconds=1.5))), .28, 1.1), .9)
