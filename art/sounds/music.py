"""The game's four pieces. All are in C major or A minor, like the effects."""
import score
from score import Part

MARIMBA, VIBRAPHONE, CELESTA, HARP, PIZZICATO = 12, 11, 8, 46, 45
PIANO, STRINGS, SLOW_STRINGS, WARM_PAD, CHOIR_PAD, FLUTE, HORN = 4, 48, 49, 89, 91, 73, 60
SOFT_BASS, PICKED_BASS, SYNTH_BASS, SLAP_BASS = 32, 33, 38, 36
TIMPANI, BRASS, CLAVINET, SOFT_LEAD, KALIMBA = 47, 61, 7, 80, 108
KICK, RIM, SNARE, CLAP, HAT, OPEN_HAT, SHAKER, TOM, CRASH, TAMBOURINE = 36, 37, 38, 39, 42, 46, 82, 45, 49, 54


def hangar():
    """People at work: a patient marimba, a tune one can hum, nothing that asks for attention."""
    verse = 'C69 Am7 F69 G6 Em7 Am7 Dm7 G7sus'.split()
    bridge = 'F69 G6 Em7 Am7 F69 G6 C69 C69'.split()
    tune = ('E5:1.5 G5:.5 A5:1 G5:1 | E5:1 D5:.5 C5:.5 A4:2 | -:.5 A4:.5 C5:1 D5:.5 E5:1.5 | D5:3 -:1 |'
            'G5:1.5 E5:.5 B4:1 D5:1 | C5:1 E5:.5 D5:.5 C5:2 | F5:1 E5:.5 D5:.5 A4:1 C5:1 | D5:2 G4:1 -:1')
    answer = ('A5:1 G5:.5 E5:.5 C5:2 | G5:1 E5:.5 D5:.5 B4:2 | G5:1.5 E5:.5 D5:1 B4:1 | C5:3 -:1 |'
              'A4:.5 C5:.5 E5:1 A5:1 G5:1 | G5:1 D5:1 E5:1 D5:1 | E5:4 | -:4')
    marimba, vibes, flute = Part(MARIMBA, 92, 44, 45, 1), Part(VIBRAPHONE, 124, 74, 60, 2), Part(FLUTE, 72, 80, 70, 3)
    keys, pad, bass = Part(PIANO, 74, 52, 50, 4), Part(WARM_PAD, 62, 64, 60, 5), Part(SOFT_BASS, 80, 64, 20, 6)
    pluck, drums = Part(PIZZICATO, 92, 96, 55, 7), Part('drums', 80, 64, 30, 8)
    soft = {SHAKER: 'o.x.o.x.o.x.o.xo', RIM: '....x.......x...'}
    full = {**soft, KICK: 'x.....o.x.......'}
    step = ((0, 1.4, 0), (1.5, .4, 0), (2, .9, 7), (3.5, .4, 12))
    waves = (0, 2, 1, 3, 4, 3, 1, 2)

    marimba.ripple(0, verse[:2] * 2, waves, strength=50)
    bass.walk(0, verse[:2] * 2, ((0, 3.8, 0),), 58)
    pad.hold(0, verse[:2] * 2, strength=50)
    for start, chords, melody in ((4, verse, tune), (12, verse, tune), (20, bridge, answer), (28, verse, tune),
                                  (44, verse, tune)):
        marimba.ripple(start, chords, waves, strength=52)
        pad.hold(start, chords, strength=46)
        bass.walk(start, chords, step, 72)
        (flute if start == 20 else vibes).sing(start, melody, 68)
    drums.beat(4, 8, soft)
    drums.beat(12, 24, full)
    drums.beat(44, 6, soft)
    for start, chords in ((12, verse), (20, bridge), (28, verse)):
        keys.ripple(start, chords, (0, 1, 2, 3), 1, 57, 46, .6, '.x.x')
    pluck.ripple(20, bridge, (0, 2, 4, 2), .5, 67, 44, .3, 'x..x..x.')
    pluck.ripple(28, verse, (4, 2, 3, 1), .5, 67, 42, .3, '..x...x.')
    flute.sing(28, tune, 48)
    pad.hold(36, bridge, 60, 52)            # a pause for breath
    bass.walk(36, bridge, ((0, 3.8, 0),), 58)
    keys.ripple(36, bridge, (0, 2, 4, 5, 4, 2, 3, 1), .5, 60, 46, 1.2)
    vibes.sing(36, 'E5:4 | D5:4 | B4:4 | C5:2 E5:2 | A5:4 | G5:4 | E5:4 | -:4', 56)
    for part, strength in ((pad, 44), (keys, 44), (marimba, 42)):
        part.hold(52, ['C69'], 60, strength, 5)
    return [marimba, vibes, flute, keys, pad, bass, pluck, drums], 86, 54


def universe():
    """Far and slow: a harp among stars, a few notes of a celesta, long breaths of strings."""
    stars = 'F69 C69 Am7 G6 F69 Em7 Dm7 G7sus'.split()
    home = 'Am7 F69 C69 G6 Am7 F69 Dm7 Em7'.split()
    harp, celesta, pad = Part(HARP, 104, 48, 80, 11), Part(CELESTA, 116, 80, 90, 12), Part(WARM_PAD, 62, 64, 80, 13)
    choir, strings, horn = Part(CHOIR_PAD, 52, 64, 90, 14), Part(SLOW_STRINGS, 62, 70, 80, 15), Part(HORN, 64, 56, 90, 16)
    bass = Part(SOFT_BASS, 90, 64, 40, 17)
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
    pad.hold(32, ['F69', 'G6', 'Cadd9'], 55, 50)
    harp.ripple(32, ['F69', 'G6'], rise, .5, 55, 42, 1.2)
    harp.sing(34, 'C4:.5 G4:.5 C5:.5 D5:.5 E5:.5 G5:.5 C6:1', 44)
    return [harp, celesta, pad, choir, strings, horn, bass], 68, 36


def launch():
    """Everyone looks up: strings that push, drums far away, and a call of horns."""
    climb, open_sky = 'Am7 F69 Cadd9 G6'.split(), 'Cadd9 G6 Am7 F69'.split()
    call = 'A4:1.5 B4:.5 C5:2 | C5:1 A4:1 F4:2 | E4:1 G4:1 C5:1 E5:1 | D5:4'
    theme = ('G4:1.5 C5:.5 E5:2 | D5:1.5 C5:.5 B4:2 | C5:1 D5:.5 E5:.5 A5:2 | G5:1 E5:1 C5:2 |'
             'G4:1.5 C5:.5 E5:2 | D5:1.5 E5:.5 G5:2 | A5:1 G5:.5 E5:.5 C5:1 D5:1 | C5:4')
    push, strings, horn = Part(PIZZICATO, 76, 40, 50, 21), Part(STRINGS, 84, 72, 60, 22), Part(HORN, 70, 60, 70, 23)
    brass, bass, timpani = Part(BRASS, 78, 76, 60, 24), Part(SYNTH_BASS, 80, 64, 20, 25), Part(TIMPANI, 96, 64, 70, 26)
    bells, drums = Part(CELESTA, 100, 88, 70, 27), Part('drums', 96, 64, 45, 28)
    pulse = (0, 2, 1, 2, 3, 2, 1, 2)
    steady = tuple((k / 2, .4, 0 if k % 4 != 3 else 12) for k in range(8))
    light, strong = {KICK: 'x.......x..o....', SHAKER: 'o.o.x.o.o.o.x.o.'}, {KICK: 'X.....x.x.......', SNARE: '....x.......x..o',
                                                                              HAT: 'o.x.o.x.o.x.o.xo'}
    for start, chords, force in ((0, climb, 48), (4, climb, 54), (8, climb, 58), (12, climb, 60), (16, open_sky, 62),
                                 (20, open_sky, 62), (24, climb, 52), (28, climb, 56), (32, climb, 60), (36, open_sky, 64),
                                 (40, open_sky, 64), (44, open_sky, 64), (48, open_sky, 64), (52, climb, 54),
                                 (56, climb, 48)):
        push.ripple(start, chords, pulse, .5, 57, force, .3)
        if start >= 4:
            bass.walk(start, chords, steady, force + 4)
        if start >= 8:
            strings.hold(start, chords, 55, force - 10)
    for start in (8, 12, 28, 32, 52):
        horn.sing(start, call, 70)
    for start in (16, 36, 44):
        horn.sing(start, theme, 76)
        bells.sing(start, theme, 50, 12)
    brass.hold(36, open_sky * 4, 55, 44)
    drums.beat(4, 12, light)
    drums.beat(16, 8, strong)
    drums.beat(24, 12, light)
    drums.beat(36, 16, strong)
    drums.beat(52, 6, light)
    for bar in (8, 16, 24, 36, 44, 52):
        timpani.sing(bar - 1, '-:2 G2:.5 G2:.5 G2:.5 G2:.5 | C3:2', 66)
    for part in (strings, push, brass):
        part.hold(60, ['Cadd9'], 55, 50, 4)
    bass.walk(60, ['C'], ((0, 4, 0),), 56)
    return [push, strings, horn, brass, bass, timpani, bells, drums], 116, 62


def party():
    """The lights go round: four on the floor, a bass that jumps, brass that answers."""
    groove, lift = 'F69 G6 Em7 Am7'.split(), 'Dm7 G7 C69 Am7'.split()
    hook = ('A5:.5 -:.5 A5:.5 G5:.5 E5:1 C5:1 | D5:.5 -:.5 D5:.5 E5:.5 G5:1 -:1 | G5:.5 -:.5 G5:.5 E5:.5 D5:1 B4:1 |'
            'C5:.5 D5:.5 E5:1 -:2')
    reply = ('F5:.5 E5:.5 D5:.5 F5:1 E5:.5 D5:1 | D5:.5 B4:.5 G4:.5 D5:1 E5:.5 D5:1 | E5:1.5 G5:1.5 E5:1 |'
             'C5:.5 D5:.5 E5:.5 G5:.5 A5:2')
    lead, keys, clav = Part(SOFT_LEAD, 34, 70, 50, 31), Part(PIANO, 82, 46, 40, 32), Part(CLAVINET, 104, 92, 30, 33)
    bass, brass, strings = Part(SLAP_BASS, 92, 64, 10, 34), Part(BRASS, 108, 56, 50, 35), Part(STRINGS, 78, 64, 60, 36)
    vibes, drums = Part(VIBRAPHONE, 118, 36, 50, 37), Part('drums', 98, 64, 20, 38)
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


PIECES = dict(music_hangar=hangar, music_universe=universe, music_launch=launch, music_party=party)


def perform(piece):
    return score.perform(*piece())
