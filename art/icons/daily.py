"""What marks the days of the daily rewards."""
import math

from drawings.shapes import PALETTE, corners

NIGHT = '#' + PALETTE['night']


def stamp_collected(side=256):
    """Pressed on a day that was collected, a little askew."""
    edge = corners(128, 128, 112, 18, 101)
    tick = 'M76 132l36 36 70-76'
    return side, side, (
        '<defs><linearGradient id="face" x2="0" y2="1"><stop stop-color="#7BEFA9"/><stop offset="1" stop-color="#2FB869"/></linearGradient></defs>'
        f'<g transform="rotate(-10 128 128)" stroke-linejoin="round" stroke-linecap="round">'
        f'<path d="{edge}" fill="{NIGHT}" stroke="{NIGHT}" stroke-width="24"/><path d="{edge}" fill="#fff" stroke="#fff" stroke-width="8"/>'
        '<circle cx="128" cy="128" r="94" fill="url(#face)"/>'
        '<circle cx="128" cy="128" r="82" fill="none" stroke="#fff" stroke-width="4" stroke-dasharray="3 13" opacity=".8"/>'
        f'<path d="{tick}" fill="none" stroke="#1F8A50" stroke-width="32" transform="translate(0 7)"/>'
        f'<path d="{tick}" fill="none" stroke="#fff" stroke-width="30"/></g>')


def day_big(side=256):
    """The card of the great day; its corners (64) keep their size when it is stretched."""
    spots = [(36 + 184 * x, 36 + 184 * y) for x in (0, 1) for y in (0, 1)]
    stars = ''.join(f'<path d="{corners(x, y, 13, 5, 6.5)}" stroke="{colour}" fill="{colour}" stroke-width="{edge}" stroke-linejoin="round"/>'
                    for colour, edge in (('#A5620C', 10), ('#FFF3C9', 4)) for x, y in spots)
    return side, side, (
        '<defs><linearGradient id="gold" x2="0" y2="1"><stop stop-color="#FFEDA8"/><stop offset=".5" stop-color="#FFB323"/>'
        '<stop offset="1" stop-color="#E07F10"/></linearGradient><radialGradient id="fill" r=".68"><stop stop-color="#FFE27A"/>'
        '<stop offset=".45" stop-color="#F2A033"/><stop offset="1" stop-color="#C4601C"/></radialGradient></defs>'
        f'<rect x="3" y="3" width="250" height="250" rx="46" fill="{NIGHT}"/><rect x="8" y="8" width="240" height="240" rx="41" fill="url(#gold)"/>'
        '<rect x="22" y="22" width="212" height="212" rx="28" fill="#7A3A12"/><rect x="26" y="26" width="204" height="204" rx="25" fill="url(#fill)"/>'
        f'<rect x="11" y="11" width="234" height="234" rx="38" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="4"/>{stars}')


PARTS = dict(stamp_collected=stamp_collected, day_big=day_big)
