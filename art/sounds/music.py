"""The game's music. All of it is in C major or A minor, like the effects; other notes only pass by."""
import numpy as np
from scipy.signal import butter, sosfilt

import score
from score import Part, key, shade
from synth import RATE

MARIMBA, VIBRAPHONE, CELESTA, HARP, PIZZICATO = 12, 11, 8, 46, 45
PIANO, STRINGS, SLOW_STRINGS, WARM_PAD, CHOIR_PAD, FLUTE, HORN = 4, 48, 49, 89, 91, 73, 60
SOFT_BASS, PICKED_BASS, SYNTH_BASS, SLAP_BASS = 32, 33, 38, 36
TIMPANI, BRASS, CLAVINET, SOFT_LEAD, STEEL_DRUMS, TREMOLO = 47, 61, 7, 80, 114, 44
GLOCKENSPIEL, NYLON_GUITAR, CLARINET, ENGLISH_HORN, ORGAN, ANVIL = 9, 24, 71, 69, 17, 113
KICK, RIM, SNARE, CLAP, HAT, OPEN_HAT, SHAKER, TOM, CRASH, TAMBOURINE = 36, 37, 38, 39, 42, 46, 82, 45, 49, 54
LOW_CONGA, HIGH_CONGA, COWBELL, HIGH_BLOCK, LOW_BLOCK = 64, 63, 56, 76, 77



TUNE = ('E5:1.5 G5:.5 A5:1 G5:1 | E5:1 D5:.5 C5:.5 A4:2 | -:.5 A4:.5 C5:1 D5:.5 E5:1.5 | D5:3 -:1 |'
        'G5:1.5 E5:.5 B4:1 D5:1 | C5:1 E5:.5 D5:.5 C5:2 | F5:1 E5:.5 D5:.5 A4:1 C5:1 | D5:2 G4:1 -:1')
ANSWER = ('A5:1 G5:.5 E5:.5 C5:2 | G5:1 E5:.5 D5:.5 B4:2 | G5:1.5 E5:.5 D5:1 B4:1 | C5:3 -:1 |'
          'A4:.5 C5:.5 E5:1 A5:1 G5:1 | G5:1 D5:1 E5:1 D5:1 | E5:4 | -:4')
# The second theme climbs where the first one falls.
SECOND = ('C5:1 D5:.5 A5:1.5 G5:1 | E5:3 -:1 | D5:1 E5:.5 B5:1.5 A5:1 | C6:2 A5:1 G5:1 |'
          'A5:1 G5:.5 D5:1.5 C5:1 | E5:1 G5:1 A5:1 G5:1 | F5:1.5 E5:.5 D5:1 A4:1 | D5:3 -:1')
SECOND_ENDS = ('C5:1 D5:.5 A5:1.5 G5:1 | E5:3 -:1 | D5:1 E5:.5 B5:1.5 A5:1 | C6:2 A5:1 G5:1 |'
               'A5:1 G5:.5 D5:1.5 C5:1 | B4:1 D5:1 G5:2 | A5:1 G5:1 D5:1 E5:1 | C5:3 -:1')
NIGHT = ('A4:1.5 B4:.5 C5:1 E5:1 | D5:1.5 C5:.5 A4:2 | G4:1 C5:1 E5:1 G5:1 | D5:3 -:1 |'
         'E5:1.5 D5:.5 C5:1 E5:1 | A5:2 G5:2 | F5:1 E5:.5 D5:.5 A4:2 | B4:3 -:1')
MORNING = ('C6:1.5 B5:.5 A5:1 E5:1 | G5:1.5 E5:.5 D5:1 E5:1 | A5:1 G5:1 D5:1 C5:1 | B4:1 D5:1 E5:2 |'
           'C5:1 D5:1 A5:2 | B5:1.5 A5:.5 G5:1 D5:1 | E5:1 G5:1 A5:1 C6:1 | D6:3 -:1')


def rests(bar, melody):
    """The beats at which a melody that starts in that bar has fallen silent, every other one of a long silence."""
    at = bar * 4
    for token in melody.replace('|', ' ').split():
        name, length = token.split(':')
        if name == '-' and float(length) >= 1:
            yield from range(int(at), int(at + float(length)), 2)
        at += float(length)


def hangar():
    """People at work: a patient marimba, tunes one can hum, nothing that asks for attention.

    Two themes, handed from one player to the next; between them night shift, in A minor. Twice the marimba lays down its
    mallets, and a bar of drums calls it back. Where a tune rests, somebody hammers.
    """
    verse, bridge = 'C69 Am7 F69 G6 Em7 Am7 Dm7/D7 G7sus'.split(), 'F69 G6 Em7 Am7 F69 G6 C69 Gm7/C7'.split()
    climb, climb_ends = 'F69 C69 G6 Gm7/C7 F69 C69 Dm7/D7 G7sus'.split(), 'F69 C69 G6 Gm7/C7 F69 Em7 G7sus C69'.split()
    night, morning = 'Am7 F69 C69 G6 Am7 F69 Dm7'.split(), 'Am7 C69 F69 Em7 F69 G6 Am7/D7 G7sus'.split()
    home = 'F69 Em7 Dm7/D7 G7sus'.split()           # back to the first bar
    marimba, vibes, flute = Part(MARIMBA, 112, 44, 45, 1), Part(VIBRAPHONE, 114, 74, 60, 2), Part(FLUTE, 74, 80, 70, 3)
    keys, pad, bass = Part(PIANO, 74, 52, 50, 4), Part(WARM_PAD, 58, 64, 60, 5), Part(SOFT_BASS, 80, 64, 20, 6)
    pluck, drums = Part(PIZZICATO, 92, 96, 55, 7), Part('drums', 66, 64, 30, 8)
    bells, guitar = Part(GLOCKENSPIEL, 88, 90, 70, 9), Part(NYLON_GUITAR, 102, 34, 40, 10)
    clarinet, horn, anvil = Part(CLARINET, 54, 58, 60, 17), Part(ENGLISH_HORN, 80, 70, 70, 18), Part(ANVIL, 108, 84, 60, 19)
    light = {SHAKER: 'o.x.o.x.o.x.o.xo'}
    soft = {**light, RIM: '....x.......x...'}
    full = {**soft, KICK: 'x.....o.x.......', HAT: '..o...o...o...o.'}
    late = {KICK: 'x.........o.....', RIM: '........x.......', SHAKER: '..o...o...o...oo'}
    call = {SHAKER: 'o.x.x.X.x.X.X.XX', KICK: 'x.....x.X.....x.', HIGH_CONGA: '....x..x....X.X.', LOW_CONGA: '..o......xX....X',
            HIGH_BLOCK: 'x..x..X.....X.X.', LOW_BLOCK: '..........X.....'}
    step = ((0, 1.4, 0), (1.5, .4, 0), (2, .9, 7), (3.5, .4, 12))
    walk = ((0, .9, 0), (1, .9, 7), (2, .9, 12), (3, .9, 7))
    waves, hand = (0, 2, 1, 3, 4, 3, 1, 2), 'v..^v^.^'

    # start, chords, melody, its players and their strength, drums, bass, right hand of the guitar, the marimba's mallets
    sections = (
        (0, verse[:2] * 2, '', (), light, ((0, 3.8, 0),), '', 'x'),
        (4, verse, TUNE, ((vibes, 82),), soft, step, 'v.......', 'x'),
        (12, verse, TUNE, ((vibes, 82), (flute, 46)), full, step, hand, 'x'),
        (20, bridge, ANSWER, ((flute, 70),), full, step, hand, 'x.xx.xx.'),
        (28, climb, SECOND, ((clarinet, 72),), soft, walk, hand, ''),
        (36, climb_ends, SECOND_ENDS, ((clarinet, 66), (flute, 60)), soft, walk, hand, ''),
        (44, night, NIGHT.rsplit('|', 1)[0], ((horn, 70),), late, ((0, 1.9, 0), (2, 1.8, 0)), 'v.....^.', ''),
        (52, morning, MORNING, ((horn, 58), (vibes, 80)), soft, step, 'v..^..^.', 'x.x.xx.x'),
        (60, climb_ends, SECOND_ENDS, ((vibes, 86),), full, walk, hand, 'x'),
        (68, verse, TUNE, ((flute, 70),), full, step, hand, 'x.xx.xx.'),
        (76, bridge[:7], ANSWER.rsplit('|', 1)[0], ((clarinet, 64), (vibes, 74)), soft, step, 'v..^....', ''),
        (84, verse, TUNE, ((vibes, 82), (flute, 50)), full, step, hand, 'x'),
        (92, home, 'A4:.5 C5:.5 D5:1 G5:2 | G5:1 E5:.5 D5:.5 B4:2 | F5:1 D5:1 A4:1 C5:1 | D5:1 G4:1 C5:.5 D5:.5 G5:1',
         ((vibes, 76),), soft, step, 'v..^....', 'x'))
    silences = []
    for start, chords, melody, players, beat, line, stroke, mallets in sections:
        pad.hold(start, chords, strength=46)
        bass.walk(start, chords, line, 72 if line is not walk else 66)
        drums.beat(start, len(chords), beat)
        if mallets:
            marimba.ripple(start, chords, waves, strength=52, rests=mallets)
        for player, strength in players:
            player.sing(start, melody, strength)
        if stroke:
            guitar.strum(start, chords, stroke, 55, 54)
        silences += rests(start, melody)
    for k, at in enumerate(silences):       # somebody hammers: four sixteenths on a high or low block and the anvil
        for j, hit in enumerate(('h.la', 'alh.', 'a.hh')[k % 3]):
            if hit == 'a':
                anvil.note(at + j / 4, 1, key('G4' if k % 2 else 'D5'), 60)
            elif hit != '.':
                drums.note(at + j / 4, .2, HIGH_BLOCK if hit == 'h' else LOW_BLOCK, 86)
    for start, chords in ((12, verse), (20, bridge), (36, climb_ends), (68, verse), (84, verse)):
        keys.ripple(start, chords, (0, 1, 2, 3), 1, 57, 46, .6, '.x.x')
    keys.ripple(44, night, (0, 2, 4, 5, 4, 2, 3, 1), .5, 60, 50, 1.2)
    for start, chords in ((20, bridge), (60, climb_ends), (84, verse)):
        pluck.ripple(start, chords, (0, 2, 4, 2), .5, 67, 46, .3, 'x..x..x.')
    # A glint above everything, most of all where the tune rests
    for start, chords in ((4, verse), (12, verse), (28, climb), (36, climb_ends), (60, climb_ends), (68, verse), (84, verse),
                          (92, home)):
        bells.ripple(start, chords, (2, 4, 3, 5), .5, 72, 50, 1, '....x.x.')
    bells.sing(52, MORNING, 48, 12)
    bells.sing(20, ANSWER, 44, 12)
    parts = [marimba, vibes, flute, keys, pad, bass, pluck, drums, bells, guitar, clarinet, horn, anvil]
    shade(parts, (0, 1.04), (4, .92), (20, .98), (43, .96), (44, .92), (52, .9), (60, 1), (76, .95), (83, .92), (84, .95),
          (91, .96), (96, .92))
    for bar in (51, 83):        # the marimba's call
        drums.beat(bar, 1, call)
        anvil.sing(bar, '-:1 G4:2 G4:.5 D5:.5', 56)
    return parts, 86, 96


def universe():
    """Far and slow: a harp among stars, a few notes of a celesta, long breaths of strings."""
    stars = 'F69 C69 Am7 G6 F69 Em7 Dm7 G7sus'.split()
    home = 'Am7 F69 C69 G6 Am7 F69 Dm7 Em7'.split()
    harp, celesta, pad = Part(HARP, 104, 48, 80, 11), Part(CELESTA, 116, 80, 90, 12), Part(WARM_PAD, 62, 64, 80, 13)
    choir, strings, horn = Part(CHOIR_PAD, 52, 64, 90, 14), Part(SLOW_STRINGS, 62, 70, 80, 15), Part(HORN, 64, 56, 90, 16)
    bass, bells = Part(SOFT_BASS, 90, 64, 40, 17), Part(GLOCKENSPIEL, 84, 40, 100, 18)
    rise = (0, 1, 2, 3, 4, 5, 6, 5)
    for start, chords in ((0, stars), (8, home), (16, stars), (24, home)):
        pad.hold(start, chords, 55, 54)
        harp.ripple(start, chords, rise, .5, 55, 46 if start else 40, 1.2)
        bass.walk(start, chords, ((0, 3.8, 0),), 58)
    celesta.sing(0, '-:4 | -:2 G5:1 E6:1 | C6:4 | -:2 B5:1 D6:1 | A5:4 | -:2 G5:1 B5:1 | D6:3 C6:1 | G5:4', 56)
    celesta.sing(8, 'E6:2 C6:1 B5:1 | A5:4 | G5:1 C6:1 E6:2 | D6:4 | E6:2 G6:1 E6:1 | C6:4 | A5:2 D6:2 | B5:4', 56)
    choir.hold(8, home, 62, 44)
    horn.sing(16, 'A4:3 G4:1 | E4:4 | C5:3 B4:1 | G4:4 | A4:2 C5:2 | B4:4 | D5:3 C5:1 | D5:4', 60)
    strings.hold(16, stars, 60, 48)
    strings.hold(24, home, 64, 50)
    celesta.sing(24, 'E6:2 C6:1 B5:1 | A5:4 | G5:1 C6:1 E6:2 | D6:4 | E6:2 G6:1 E6:1 | C6:4 | A5:2 D6:2 | B5:4', 54)
    horn.sing(24, 'C5:4 | A4:4 | E4:4 | B4:4 | C5:4 | A4:4 | F4:4 | G4:4', 46)
    back = 'Am7 G6 Dm7 G7sus'.split()
    pad.hold(32, back, 55, 52)
    strings.hold(32, back, 60, 46)
    harp.ripple(32, back, rise, .5, 55, 44, 1.2)
    bass.walk(32, back, ((0, 3.8, 0),), 58)
    celesta.sing(32, 'C6:2 E6:2 | D6:4 | A5:2 C6:2 | D6:2 G5:2', 54)
    for start, chords in ((4, stars[4:]), (8, home), (16, stars), (24, home), (32, back)):
        bells.ripple(start, chords, (4, 5, 7, 6), 1, 67, 46, 2, '..x.x...')
    return [harp, celesta, pad, choir, strings, horn, bass, bells], 68, 36


LAUNCH_THEME = ('G4:1.5 C5:.5 E5:2 | D5:1.5 C5:.5 B4:2 | C5:1 D5:.5 E5:.5 A5:2 | G5:1 E5:1 C5:2 |'
                'G4:1.5 C5:.5 E5:2 | D5:1.5 E5:.5 G5:2 | A5:1 G5:.5 E5:.5 C5:1 D5:1 | C5:4')


def launch():
    """Everyone looks up: strings that push, drums far away, and a call of horns."""
    climb, open_sky = 'Am7 F69 Cadd9 G6'.split(), 'Cadd9 G6 Am7 F69'.split()
    call = 'A4:1.5 B4:.5 C5:2 | C5:1 A4:1 F4:2 | E4:1 G4:1 C5:1 E5:1 | D5:4'
    push, strings, horn = Part(PIZZICATO, 98, 40, 50, 21), Part(STRINGS, 84, 72, 60, 22), Part(HORN, 70, 60, 70, 23)
    brass, bass, timpani = Part(BRASS, 78, 76, 60, 24), Part(SYNTH_BASS, 80, 64, 20, 25), Part(TIMPANI, 96, 64, 70, 26)
    bells, drums = Part(CELESTA, 100, 88, 70, 27), Part('drums', 96, 64, 45, 28)
    glint = Part(GLOCKENSPIEL, 80, 40, 70, 29)
    pulse = (0, 2, 1, 2, 3, 2, 1, 2)
    steady = tuple((k / 2, .4, 0 if k % 4 != 3 else 12) for k in range(8))
    light, strong = {KICK: 'x.......x..o....', SHAKER: 'o.o.x.o.o.o.x.o.'}, {KICK: 'X.....x.x.......', SNARE: '....x.......x..o',
                                                                              HAT: 'o.x.o.x.o.x.o.xo'}
    for start, chords, force in ((0, climb, 48), (4, climb, 54), (8, climb, 58), (12, climb, 60), (16, open_sky, 62),
                                 (20, open_sky, 62), (24, climb, 52), (28, climb, 56), (32, climb, 60), (36, open_sky, 64),
                                 (40, open_sky, 64), (44, open_sky, 64), (48, open_sky, 64), (52, climb, 54),
                                 (56, climb, 48)):
        push.ripple(start, chords, pulse, .5, 57, force, .3)
        bass.walk(start, chords, steady, force + 4)
        if start >= 8:
            strings.hold(start, chords, 55, force - 10)
    for start in (8, 12, 28, 32, 52):
        horn.sing(start, call, 70)
    for start in (16, 36, 44):
        horn.sing(start, LAUNCH_THEME, 76)
        bells.sing(start, LAUNCH_THEME, 50, 12)
    brass.hold(36, open_sky * 4, 55, 44)
    drums.beat(0, 16, light)
    drums.beat(16, 8, strong)
    drums.beat(24, 12, light)
    drums.beat(36, 16, strong)
    drums.beat(52, 6, light)
    for bar in (8, 16, 24, 36, 44, 52):
        timpani.sing(bar - 1, '-:2 G2:.5 G2:.5 G2:.5 G2:.5 | C3:2', 66)
    back = ['F69', 'Em7']
    push.ripple(60, back, pulse, .5, 57, 50, .3)
    strings.hold(60, back, 55, 44)
    bass.walk(60, back, steady, 54)
    drums.beat(58, 4, light)
    for start in (0, 4, 12, 24, 32, 52, 56):
        glint.ripple(start, climb, (4, 2, 5, 3), .5, 72, 50, .8, 'x..x..x.')
    return [push, strings, horn, brass, bass, timpani, bells, drums, glint], 116, 62


def party():
    """The lights go round: four on the floor, a bass that jumps, brass that answers."""
    groove, lift = 'F69 G6 Em7 Am7'.split(), 'Dm7 G7 C69 Am7'.split()
    hook = ('A5:.5 -:.5 A5:.5 G5:.5 E5:1 C5:1 | D5:.5 -:.5 D5:.5 E5:.5 G5:1 -:1 | G5:.5 -:.5 G5:.5 E5:.5 D5:1 B4:1 |'
            'C5:.5 D5:.5 E5:1 -:2')
    reply = ('F5:.5 E5:.5 D5:.5 F5:1 E5:.5 D5:1 | D5:.5 B4:.5 G4:.5 D5:1 E5:.5 D5:1 | E5:1.5 G5:1.5 E5:1 |'
             'C5:.5 D5:.5 E5:.5 G5:.5 A5:2')
    lead, keys, clav = Part(SOFT_LEAD, 84, 70, 50, 31), Part(PIANO, 82, 46, 40, 32), Part(CLAVINET, 104, 92, 30, 33)
    bass, brass, strings = Part(SLAP_BASS, 92, 64, 10, 34), Part(BRASS, 108, 56, 50, 35), Part(STRINGS, 78, 64, 60, 36)
    vibes, drums = Part(VIBRAPHONE, 118, 36, 50, 37), Part('drums', 82, 64, 20, 38)
    jump = ((0, .4, 0), (.75, .2, 12), (1.5, .4, 0), (2, .3, 12), (2.75, .2, 0), (3, .4, 7), (3.5, .4, 12))
    floor = {KICK: 'X...X...X...X...', OPEN_HAT: '..o...o...o...o.', HAT: 'o...o...o...o..o'}
    clap = {**floor, CLAP: '....x.......x...', TAMBOURINE: '..o.x.o...o.x.oo'}
    for start in range(0, 64, 4):
        chords = lift if start in (16, 20, 44, 48) else groove
        quiet = start in (32, 36)
        keys.ripple(start, chords, (1, 2, 3, 2), .5, 60, 58, .25, '.x.x' if not quiet else '...x')
        keys.hold(start, chords, 57, 50, .4)
        bass.walk(start, chords, jump if not quiet else ((0, 1.5, 0), (2, 1.5, 7)), 84)
        drums.beat(start, 4, floor if start < 8 or quiet else clap)
        if start >= 8 and not quiet:
            clav.ripple(start, chords, (0, 1, 3, 2), .25, 57, 46, .15, 'x..x..x...x.x...')
        if start in (16, 20, 40, 44, 48, 56):
            strings.hold(start, chords, 67, 50)
    for start in (8, 12, 24, 28, 40, 52, 56):
        lead.sing(start, hook, 70)
        vibes.sing(start, hook, 58)
    for start in (16, 20, 44, 48):
        vibes.sing(start, reply, 68)
    for start in (12, 28, 40, 52, 56):
        brass.ripple(start, groove, (0, 1, 2, 3), .5, 60, 66, .3, '......xx')
    for start in (16, 40, 56):
        drums.note(start * 4, 1, CRASH, 62)
        drums.beat(start - 1, 1, {SNARE: '........o.o.xxxX'})
    return [lead, keys, clav, bass, brass, strings, vibes, drums], 120, 64


def party_on_the_beach():
    """Steel drums, congas and a guitar that never sits down."""
    sand, sea = 'C69 F69 G6 C69 Am7 Dm7 G7 C69'.split(), 'F69 G6 Em7 Am7 Dm7 G7 C69 G7sus'.split()
    hook = ('G5:.5 E5:.5 -:.5 G5:.5 A5:.5 G5:.5 E5:1 | A5:.5 A5:.5 -:.5 G5:.5 D5:1 C5:1 | B4:.5 D5:.5 -:.5 G5:.5 A5:.5 G5:.5 D5:1 |'
            'E5:1.5 D5:.5 C5:1 -:1 | C6:.5 A5:.5 -:.5 E5:.5 G5:.5 A5:.5 E5:1 | D5:.5 F5:.5 -:.5 A5:.5 G5:1 F5:1 |'
            'D5:.5 G5:.5 -:.5 B5:.5 A5:.5 G5:.5 D5:1 | E5:.5 G5:.5 C6:1 -:2')
    reply = ('A5:1.5 G5:.5 D5:1 C5:1 | B5:1.5 A5:.5 G5:1 D5:1 | G5:1 B5:1 D6:1 B5:1 | C6:1.5 A5:.5 E5:2 |'
             'F5:.5 A5:.5 D6:1 C6:1 A5:1 | G5:.5 B5:.5 D6:1 B5:1 G5:1 | C6:2 G5:1 E5:1 | D5:.5 E5:.5 G5:1 -:2')
    steel, marimba, guitar = Part(STEEL_DRUMS, 108, 76, 50, 41), Part(MARIMBA, 100, 40, 40, 42), Part(NYLON_GUITAR, 96, 30, 30, 43)
    bass, brass, flute = Part(PICKED_BASS, 92, 64, 10, 44), Part(BRASS, 100, 56, 50, 45), Part(FLUTE, 84, 90, 60, 46)
    drums = Part('drums', 78, 64, 20, 47)
    sway = ((0, .7, 0), (1.5, .4, 7), (2, .7, 12), (3, .4, 7), (3.5, .4, 7))
    dance = {KICK: 'X...X...X...X...', SHAKER: 'xoxoxoxoxoxoxoxo', HIGH_CONGA: 'x..x..x...x.x...', LOW_CONGA: '......x.......xx'}
    full = {**dance, SNARE: '...o..x....o..x.', COWBELL: 'x...o...x...o...', OPEN_HAT: '..o...o...o...o.'}
    for start, chords, melody, players, beat in (
            (0, sand, '', (), dance), (8, sand, hook, ((steel, 76),), full), (16, sea, reply, ((steel, 72), (flute, 62)), full),
            (24, sand, hook, ((marimba, 84),), dance), (32, sea, reply, ((steel, 74), (marimba, 70)), full),
            (40, sand, hook, ((steel, 76), (flute, 60)), full)):
        guitar.strum(start, chords, 'v.v^.^v^', 57, 60)
        bass.walk(start, chords, sway, 84)
        drums.beat(start, 8, beat)
        for player, strength in players:
            player.sing(start, melody, strength)
        if start != 24:
            marimba.ripple(start, chords, (0, 2, 3, 2), .5, 60, 56, .3, 'x.xx.xx.')
        if start > 8:
            brass.ripple(start, chords, (0, 1, 2, 3), .5, 60, 62, .25, '...x..xx')
    return [steel, marimba, guitar, bass, brass, flute, drums], 116, 48


def party_at_night():
    """The lights turn blue: A minor, an organ that stabs, a bass that runs."""
    street, roof = 'Am7 F69 G6 Em7'.split() * 2, 'F69 G6 Am7 C69 F69 G6 Em7 Em7'.split()
    hook = ('A4:.5 C5:.5 E5:1 -:.5 D5:.5 C5:.5 D5:.5 | A5:1 G5:.5 E5:.5 -:.5 D5:.5 C5:1 | B4:.5 D5:.5 G5:1 -:.5 A5:.5 G5:.5 E5:.5 |'
            'D5:1 E5:.5 B4:.5 -:2 | A4:.5 C5:.5 E5:1 -:.5 D5:.5 C5:.5 D5:.5 | A5:1 G5:.5 E5:.5 -:.5 D5:.5 C5:1 |'
            'B4:.5 D5:.5 G5:1 -:.5 A5:.5 B5:.5 A5:.5 | G5:1 E5:1 -:2')
    reply = ('A5:2 C6:1.5 A5:.5 | B5:2 G5:2 | C6:1 B5:.5 A5:.5 E5:2 | G5:3 -:1 | A5:2 C6:1.5 D6:.5 | B5:2 D6:2 | E6:3 D6:1 | B5:2 -:2')
    lead, organ, vibes = Part(SOFT_LEAD, 88, 72, 50, 51), Part(ORGAN, 76, 40, 40, 52), Part(VIBRAPHONE, 122, 36, 50, 53)
    bass, strings, guitar = Part(SYNTH_BASS, 88, 64, 10, 54), Part(STRINGS, 80, 64, 60, 55), Part(CLAVINET, 106, 94, 30, 56)
    bells, drums = Part(GLOCKENSPIEL, 84, 84, 60, 57), Part('drums', 78, 64, 20, 58)
    run = tuple((k / 2, .35, (0, 12, 0, 12, 7, 12, 0, 10)[k]) for k in range(8))
    floor = {KICK: 'X...X...X...X...', HAT: 'o.o.o.o.o.o.o.oo', OPEN_HAT: '..x...x...x...x.'}
    clap = {**floor, CLAP: '....X.......X..o', TAMBOURINE: 'o.x.o.x.o.x.o.xx'}
    for start, chords, melody, players, beat in (
            (0, street, '', (), floor), (8, street, hook, ((lead, 72), (vibes, 62)), clap),
            (16, roof, reply, ((strings, 84), (bells, 60)), clap), (24, street, hook, ((vibes, 74),), floor),
            (32, roof, reply, ((lead, 68), (strings, 80), (bells, 60)), clap), (40, street, hook, ((lead, 72), (bells, 56)), clap)):
        organ.ripple(start, chords, (1, 2, 3, 2), .5, 60, 64, .25, '.x.x..x.')
        organ.hold(start, chords, 57, 52, .4)
        bass.walk(start, chords, run, 82)
        drums.beat(start, 8, beat)
        guitar.ripple(start, chords, (0, 1, 3, 2), .25, 57, 48, .15, 'x..x..x...x.x...')
        for player, strength in players:
            player.sing(start, melody, strength)
        if start:
            drums.note(start * 4, 1, CRASH, 60)
            drums.beat(start - 1, 1, {SNARE: '........o.o.xxxX'})
    return [lead, organ, vibes, bass, strings, guitar, bells, drums], 124, 48


PIECES = dict(music_hangar=hangar, music_universe=universe, music_launch=launch, music_party=party,
              music_party_2=party_on_the_beach, music_party_3=party_at_night)


def for_small_speakers(sound):
    """Less of what a phone cannot play, more of what makes it clear."""
    sound = filtered(sound, 70, 'high', 2)
    sound = sound - .37 * filtered(sound, 150, 'low')
    return sound + .78 * filtered(sound, 3000, 'high')


def filtered(sound, frequency, kind, order=1):
    return sosfilt(butter(order, frequency, kind, fs=RATE, output='sos'), sound, axis=0)


def perform(piece):
    """The filters begin with the last second, so that the loop has no joint."""
    sound = score.perform(*piece())
    return for_small_speakers(np.concatenate([sound[-RATE:], sound]))[RATE:]
