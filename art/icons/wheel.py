"""The parts of the gear of fortune. The rim stands still around the turning slices, whose edge lies at .74 of its half side."""
import math

GOLD = ('<linearGradient id="gold" x2="0" y2="1"><stop stop-color="#FFE58C"/><stop offset=".5" stop-color="#FFB323"/>'
        '<stop offset="1" stop-color="#E88A12"/></linearGradient>')
BROWN = '#5A2A00'
TEETH, SLICES = 16, 400


def spun(count, shape, start=0.0):
    return ''.join(f'<g transform="rotate({start + 360 / count * k})">{shape(k)}</g>' for k in range(count))


def lamp(lit):
    if not lit:
        return '<circle cy="-438" r="19" fill="#8A4A06"/><circle cy="-440" r="15" fill="#C9700F"/><circle cx="-5" cy="-446" r="4" fill="#FFC93C"/>'
    return ('<circle cy="-440" r="40" fill="#FFF6B0" opacity=".3"/><circle cy="-440" r="29" fill="#FFF6B0" opacity=".5"/>'
            '<circle cy="-440" r="18" fill="#fff"/>')


def rim(lit):
    """A hole in the middle, its edge in the shade."""
    ring = 'M-{0} 0a{0} {0} 0 1 0 {1} 0a{0} {0} 0 1 0 -{1} 0z'
    gear, side = (spun(TEETH, lambda _: f'<rect x="-46" y="-506" width="92" height="{high}" rx="22"/>') + (
        f'<path fill-rule="evenodd" d="{ring.format(468, 936)}{ring.format(hole, 2 * hole)}"/>')
        for hole, high in ((SLICES + 6, 90), (SLICES + 30, 60)))
    return 1024, 1024, (
        f'<svg viewBox="-540 -540 1080 1080"><defs>{GOLD}<radialGradient id="shade"><stop offset=".84" stop-color="#120C2E" stop-opacity="0"/>'
        '<stop offset="1" stop-color="#120C2E" stop-opacity=".5"/></radialGradient></defs>'
        f'<circle r="{SLICES + 2}" fill="url(#shade)"/>'
        f'<g fill="{BROWN}" stroke="{BROWN}" stroke-width="12">{gear}<g transform="translate(0 18)">{side}</g></g>'
        f'<g fill="#B8650A" transform="translate(0 16)">{side}</g><g fill="url(#gold)">{gear}</g>'
        '<circle r="462" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="5"/>'
        f'<circle r="{SLICES + 7}" fill="none" stroke="{BROWN}" stroke-width="16"/>'
        f'{spun(TEETH, lambda _: lamp(lit), 180 / TEETH)}</svg>')


def hub():
    tips = ' '.join(f'{r * math.sin(math.pi * k / 5):.1f},{-r * math.cos(math.pi * k / 5):.1f}'
                    for k in range(10) for r in ((44, 23)[k % 2],))
    return 256, 256, (
        f'<svg viewBox="-124 -120 248 248"><defs>{GOLD}</defs><circle r="112" cy="10" fill="#120C2E" opacity=".4"/>'
        f'<circle r="104" fill="{BROWN}"/><circle r="94" fill="url(#gold)"/><circle r="88" fill="none" stroke="#fff" stroke-opacity=".5" '
        f'stroke-width="4"/><circle r="68" fill="#4A3CA8" stroke="{BROWN}" stroke-width="8"/>'
        f'<g stroke-linejoin="round"><polygon points="{tips}" fill="#120C2E" stroke="#120C2E" stroke-width="24"/>'
        f'<polygon points="{tips}" fill="#FFC93C" stroke="#FFC93C" stroke-width="9"/></g></svg>')


def pointer():
    """Its tip points down."""
    drop = 'M-62 -8Q-62 -40 -30 -40H30Q62 -40 62 -8Q62 10 10 122Q0 140 -10 122Q-62 10 -62 -8z'
    return 256, 256, (
        f'<svg viewBox="-104 -52 208 208"><path d="{drop}" fill="#120C2E" stroke="#120C2E" stroke-width="12" opacity=".45" transform="translate(0 10)"/>'
        f'<path d="{drop}" fill="#EB3449" stroke="#fff" stroke-width="12"/>'
        '<path d="M-44 -10Q-44 -26 -28 -26H28Q44 -26 44 -10z" fill="#fff" opacity=".4"/></svg>')


PARTS = dict(wheel_rim=lambda: rim(False), wheel_rim_on=lambda: rim(True), wheel_hub=hub, wheel_pointer=pointer)
