"""Writing music as text and playing it: chords, melodies and patterns become notes, notes become sound."""
import os
import random
import re
import subprocess
import tempfile
import wave

import mido
import numpy as np

from synth import RATE, STEPS

SOUND_FONT = '/usr/share/sounds/sf2/FluidR3_GM.sf2'
# Major chords come as 6/9 without their root, which the bass has: no two of their tones rub.
QUALITIES = {'': (0, 4, 7, 12), '69': (4, 7, 9, 14), 'm': (0, 3, 7, 12), 'm7': (0, 3, 7, 10), '7': (0, 4, 7, 10),
             'sus': (0, 5, 7, 12), '7sus': (0, 5, 7, 10), 'add9': (0, 4, 7, 14), '6': (0, 4, 7, 9)}
TICKS = 480


def key(name):
    return STEPS[name[:-1]] + 12 * (int(name[-1]) + 1)


class Chord:
    def __init__(self, name):
        root, quality = re.fullmatch(r'([A-G]#?)(.*)', name).groups()
        self.root, self.steps = STEPS[root], QUALITIES[quality]

    def bass(self, lowest=28):
        return lowest + (self.root - lowest) % 12

    def voicing(self, lowest):
        """The tones in their closest order above a note, so that chords flow into each other."""
        return sorted(lowest + (self.root + step - lowest) % 12 for step in self.steps)


def harmony(bar, chords):
    """Start and length in beats of every chord; two that share a bar are written 'Gm7/C7'."""
    for k, names in enumerate(chords):
        names = names.split('/')
        for j, name in enumerate(names):
            yield (bar + k) * 4 + j * 4 / len(names), 4 / len(names), Chord(name)


class Part:
    """One instrument and its notes: start and length in beats, key, strength."""
    def __init__(self, instrument, volume=90, pan=64, echo=50, seed=1):
        self.instrument, self.volume, self.pan, self.echo = instrument, volume, pan, echo
        self.notes, self.chance = [], random.Random(seed)
        self.sway = 1           # 0: exactly in time, exactly as strong as written

    def note(self, start, length, note, strength):
        self.notes.append((start, length, note, strength))

    def sing(self, bar, text, strength=80, shift=0):
        """A melody such as 'E5:1.5 G5:.5 -:2', from the start of a bar."""
        at = bar * 4
        for token in text.replace('|', ' ').split():
            name, length = token.split(':')
            if name != '-':
                self.note(at, float(length) * .95, key(name) + shift, strength + (4 if at % 4 == 0 else 0))
            at += float(length)

    def hold(self, bar, chords, lowest=55, strength=55, length=None):
        for start, beats, chord in harmony(bar, chords):
            for note in chord.voicing(lowest):
                self.note(start, (length or beats) * .99, note, strength)

    def ripple(self, bar, chords, order, step=.5, lowest=60, strength=60, length=None, rests=''):
        """Chord tones one after another; tone 4 is the lowest again, an octave up. A '.' in rests stays silent."""
        for start, beats, chord in harmony(bar, chords):
            tones = chord.voicing(lowest)
            tones += [tone + 12 for tone in tones]
            for j in range(int(start % 4 / step), int((start % 4 + beats) / step)):
                if not rests or rests[j % len(rests)] != '.':
                    self.note(start // 4 * 4 + j * step, length or step, tones[order[j % len(order)]],
                              strength + (8 if j * step % 2 == 0 else 0))

    def strum(self, bar, chords, hand, lowest=52, strength=50):
        """A guitar's right hand in equal steps: v goes down, ^ up; a stroke rings until the next."""
        for start, beats, chord in harmony(bar, chords):
            tones = chord.voicing(lowest)
            for stroke in re.finditer(r'([v^])[^v^]*', hand):
                at, length = (4 / len(hand) * x for x in (stroke.start(), len(stroke[0])))
                down, left = stroke[1] == 'v', start % 4 + beats - at
                if 0 < left <= beats:
                    for j, tone in enumerate(tones if down else tones[:0:-1]):
                        self.note(start // 4 * 4 + at + .025 * j, min(length, left), tone, strength if down else strength - 9)

    def walk(self, bar, chords, pattern, strength=80, lowest=28):
        """A bass line: start, length and steps above the root, in every bar. A new chord begins with its root."""
        for start, beats, chord in harmony(bar, chords):
            for at, length, step in pattern:
                if 0 <= at - start % 4 < beats:
                    self.note(start // 4 * 4 + at, length, chord.bass(lowest) + (step if at > start % 4 else 0), strength)

    def beat(self, bar, bars, drums):
        """Drums as sixteenths: {36: 'x...x...'}; X is loud, x normal, o soft."""
        for k in range(bars):
            for drum, row in drums.items():
                for j, mark in enumerate(row):
                    if mark in 'Xxo':
                        self.note((bar + k) * 4 + j * 4 / len(row), .2, drum, dict(X=100, x=78, o=48)[mark])


def shade(parts, *points):
    """All play softer or stronger, along a line of (bar, strength)."""
    for part in parts:
        part.notes = [(start, length, note, strength * np.interp(start / 4, *zip(*points)))
                      for start, length, note, strength in part.notes]


def midi(parts, tempo):
    """A MIDI file, played by hands: never quite on time or equally strong."""
    file = mido.MidiFile(ticks_per_beat=TICKS)
    file.tracks.append(mido.MidiTrack([mido.MetaMessage('set_tempo', tempo=mido.bpm2tempo(tempo))]))
    for index, part in enumerate(parts):
        drums = part.instrument == 'drums'
        channel = 9 if drums else index + (index >= 9)
        events = []
        for start, length, note, strength in part.notes:
            start = max(start + part.sway * part.chance.gauss(0, .006), 0)
            strength = int(np.clip(strength + part.sway * part.chance.gauss(0, 4), 1, 127))
            events += [(start, 1, 'note_on', note, strength), (start + length, 0, 'note_off', note, 0)]
        track, now = mido.MidiTrack(), 0
        if not drums:
            track.append(mido.Message('program_change', channel=channel, program=part.instrument))
        for control, value in ((7, part.volume), (10, part.pan), (91, part.echo)):
            track.append(mido.Message('control_change', channel=channel, control=control, value=value))
        for at, _, kind, note, strength in sorted(events):
            tick = round(at * TICKS)
            track.append(mido.Message(kind, channel=channel, note=note, velocity=strength, time=tick - now))
            now = tick
        file.tracks.append(track)
    return file


def play(parts, tempo, echo=True):
    """The notes as stereo sound, until the last has faded away."""
    with tempfile.TemporaryDirectory() as folder:
        notes, sound = os.path.join(folder, 'notes.mid'), os.path.join(folder, 'sound.wav')
        midi(parts, tempo).save(notes)
        effects = ['-o', 'synth.reverb.room-size=.6', '-o', 'synth.reverb.level=.5'] if echo else ['-R', '0']
        # No chorus: its left and right cancel each other on a phone's one speaker.
        subprocess.run(['fluidsynth', '-niq', '-C', '0', '-g', '.5', '-r', str(RATE), *effects, '-o', 'synth.cpu-cores=1',
                        '-F', sound, SOUND_FONT, notes], check=True, capture_output=True)
        with wave.open(sound) as file:
            return np.frombuffer(file.readframes(file.getnframes()), '<i2').reshape(-1, 2) / 32768


def perform(parts, tempo, bars):
    """The piece as a loop: what still rings at the end sounds on at the start."""
    played = play(parts, tempo)
    length = round(bars * 4 * 60 / tempo * RATE)
    played = np.concatenate([played, np.zeros((max(length - len(played), 0), 2))])
    whole, rest = played[:length].copy(), played[length:2 * length]
    whole[:len(rest)] += rest
    return whole
