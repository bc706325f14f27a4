"""The interface icons as plain drawings on a field of 64 x 64 units; `outlined` adds the dark outline.

Shapes carry their colours as attributes. Colours come from the interface's palette, with a
darker tone for the side that lies in the shade, below.
"""
import math
import re

OUTLINE, OUTLINE_WIDTH = '#120C2E', 3.5
ICONS = {}


def corners(x, y, outer, count, inner=None, turn=0):
    """Points of a regular polygon, or of a star when it has an inner radius."""
    steps = count * (2 if inner else 1)
    points = []
    for k in range(steps):
        radius = inner if inner and k % 2 else outer
        angle = math.radians(turn) + k / steps * 2 * math.pi
        points.append(f'{x + radius * math.sin(angle):.1f},{y - radius * math.cos(angle):.1f}')
    return ' '.join(points)


def star(x, y, radius, colour):
    return f'<polygon points="{corners(x, y, radius, 5, radius * .52)}" fill="{colour}" stroke="{colour}" stroke-width="3"/>'


def outlined(drawing, frame):
    """The drawing as SVG, with a copy of all its shapes behind it, dark and a little wider."""
    def widen(shape):
        text = re.sub(r' (fill|stroke)="#[0-9A-Fa-f]+"', lambda m: f' {m[1]}="{OUTLINE}"', shape[0])
        width = re.search(r'stroke-width="([\d.]+)"', text)
        if width:
            return text.replace(width[0], f'stroke-width="{float(width[1]) + 2 * OUTLINE_WIDTH}"')
        return text[:-2] + f' stroke="{OUTLINE}" stroke-width="{2 * OUTLINE_WIDTH}"/>'
    left, top, side = frame
    back = re.sub(r'<(path|circle|rect|polygon|ellipse)[^>]*/>', widen, drawing)
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{left} {top} {side} {side}" '
            f'stroke-linejoin="round" stroke-linecap="round">{back}{drawing}</svg>')


ICONS['coin'] = f'''
    <circle cx="32" cy="34" r="24" fill="#E08A12"/>
    <circle cx="32" cy="31" r="24" fill="#FFC93C"/>
    <circle cx="32" cy="31" r="17" fill="#F0A321"/>
    <circle cx="32" cy="32.5" r="16" fill="#FFDB70"/>
    {star(32,32.5,9,"#E08A12")}'''

ICONS['cash'] = f'''
    <g transform="translate(32 32) rotate(-9) scale(.87 .96) translate(-32 -32)">
    <rect x="3" y="15" width="58" height="38" rx="5" fill="#7A35CC"/>
    <rect x="3" y="44.500" width="58" height="3" fill="#D9B8FF"/>
    <rect x="3" y="11" width="58" height="32" rx="5" fill="#B06CFF"/>
    <rect x="8.500" y="16.500" width="47" height="21" rx="3" fill="none" stroke="#DDBEFF" stroke-width="3"/>
    <path d="M21 11h22v42H21z" fill="#C9C3D6"/>
    <path d="M21 11h22v32H21z" fill="#F4EEE4"/>
    {star(32,27.5,8.5,"#8A3BE0")}
    </g>'''

ICONS['gem'] = '''
    <path d="M14 12h36l10 16-28 30L4 28z" fill="#1C6FC4"/>
    <path d="M14 12h36l-8 16H22z" fill="#D6F0FF"/>
    <path d="M22 28h20L32 58z" fill="#4DB6FF"/>
    <path d="M14 12L4 28h18zM50 12l10 16H42z" fill="#93D5FF"/>
    <path d="M22 28L32 58 4 28z" fill="#2D93E8"/>'''

ICONS['skill'] = f'''
    <path d="M32 5l23 13v28L32 59 9 46V18z" fill="#1C9E92"/>
    <path d="M32 5l23 13v24L32 55 9 42V18z" fill="#2ED3C6"/>
    {star(32,31,14,"#FFFFFF")}'''

ICONS['planet'] = '''
    <circle cx="32" cy="32" r="20" fill="#B06CFF"/>
    <path d="M13 38a20 20 0 0 0 38 0c-12 6-26 6-38 0z" fill="#8A46DA"/>
    <circle cx="26" cy="24" r="5" fill="#D2A8FF"/>
    <path d="M51 22c7 1 11 3 11 6 0 6-14 12-30 12S2 34 2 28c0-3 4-5 11-6l-1 5c-2 .6-3 1-3 1.600C9 31 19 34 32 34s23-3 23-5.400c0-.6-1-1-3-1.600z" fill="#FFC93C"/>'''

ICONS['flask'] = '''
    <path d="M24 8h16v4h-2v14l15 24c2 4 0 8-5 8H16c-5 0-7-4-5-8l15-24V12h-2z" fill="#F4EEE4"/>
    <path d="M20 36h24l8 14c1.500 3 0 5-3 5H15c-3 0-4.500-2-3-5z" fill="#4CD787"/>
    <circle cx="27" cy="45" r="4" fill="#C6F5D8"/>
    <circle cx="38" cy="49" r="2.500" fill="#C6F5D8"/>
    <rect x="22" y="6" width="20" height="7" rx="3" fill="#C9C3D6"/>'''

ICONS['leader'] = f'''
    <rect x="13" y="44" width="38" height="16" rx="6" fill="#C9C3D6"/>
    <circle cx="32" cy="31" r="24" fill="#D9641C"/>
    <circle cx="32" cy="29" r="24" fill="#FF8A3D"/>
    <rect x="14" y="19" width="36" height="24" rx="12" fill="#1E1650"/>
    <path d="M21 27c2-3 5-3 8-3" stroke="#8E7FE8" stroke-width="4" fill="none"/>
    {star(32,7,6,"#FFC93C")}'''

ICONS['missions'] = '''
    <rect x="11" y="9" width="42" height="50" rx="7" fill="#C9C3D6"/>
    <rect x="11" y="9" width="42" height="46" rx="7" fill="#F4EEE4"/>
    <rect x="22" y="4" width="20" height="11" rx="4" fill="#FF8A3D"/>
    <path d="M18 27l4 4 7-8M18 43l4 4 7-8" stroke="#2FB869" stroke-width="5" fill="none"/>
    <path d="M35 28h11M35 44h11" stroke="#5C6FA8" stroke-width="5" fill="none"/>'''

ICONS['shop'] = '''
    <path d="M8 24h48l-4 32H12z" fill="#FF4D5E"/>
    <path d="M10.500 46h43L52 56H12z" fill="#C92F45"/>
    <path d="M5 10h54l2 14a7 7 0 0 1-13 3 7 7 0 0 1-11 0 6 6 0 0 1-10 0 7 7 0 0 1-11 0A7 7 0 0 1 3 24z" fill="#F4EEE4"/>
    <path d="M16 10h10l-1 16a7 7 0 0 1-10 1zM38 10h10l1 16a7 7 0 0 1-10 1z" fill="#FFC93C"/>'''

ICONS['people'] = '''
    <circle cx="43" cy="21" r="10" fill="#C9C3D6"/>
    <path d="M28 52c0-12 6-19 15-19s16 7 16 19z" fill="#C9C3D6"/>
    <circle cx="24" cy="22" r="12" fill="#F4EEE4"/>
    <path d="M5 56c0-13 8-21 19-21s19 8 19 21z" fill="#F4EEE4"/>'''

ICONS['lock'] = '''
    <path d="M20 30V21a12 12 0 0 1 24 0v9" stroke="#C9C3D6" stroke-width="7" fill="none"/>
    <rect x="11" y="28" width="42" height="31" rx="8" fill="#C9C3D6"/>
    <rect x="11" y="28" width="42" height="26" rx="8" fill="#F4EEE4"/>
    <path d="M32 36a4.500 4.500 0 0 1 2.500 8l1 6h-7l1-6a4.500 4.500 0 0 1 2.500-8z" fill="#3B2C8C"/>'''

ICONS['check'] = '''
    <path d="M12 34l14 14 26-30" stroke="#fff" stroke-width="11" fill="none"/>'''

ICONS['tick'] = '''
    <circle cx="32" cy="32" r="25" fill="#4CD787"/>
    <path d="M20 33l9 9 16-19" stroke="#fff" stroke-width="8" fill="none"/>'''

ICONS['cross'] = '''
    <path d="M17 17l30 30M47 17L17 47" stroke="#fff" stroke-width="11" fill="none"/>'''

ICONS['left'] = '''
    <path d="M40 13L20 32l20 19" stroke="#fff" stroke-width="11" fill="none"/>'''

ICONS['right'] = '''
    <path d="M24 13l20 19-20 19" stroke="#fff" stroke-width="11" fill="none"/>'''

ICONS['back'] = '''
    <path d="M24 12L9 26l15 14" stroke="#fff" stroke-width="9" fill="none"/>
    <path d="M12 26h26a13 13 0 0 1 0 26H24" stroke="#fff" stroke-width="9" fill="none"/>'''

ICONS['plus'] = '''
    <path d="M32 14v36M14 32h36" stroke="#fff" stroke-width="12" fill="none"/>'''

ICONS['up1'] = '''
    <path d="M14 42l18-18 18 18" stroke="#fff" stroke-width="11" fill="none"/>'''

ICONS['up2'] = '''
    <path d="M14 34l18-17 18 17M14 52l18-17 18 17" stroke="#fff" stroke-width="9.500" fill="none"/>'''

ICONS['up3'] = '''
    <path d="M15 25l17-14 17 14M15 41l17-14 17 14M15 57l17-14 17 14" stroke="#fff" stroke-width="8" fill="none"/>'''

ICONS['play'] = '''
    <rect x="5" y="13" width="54" height="40" rx="9" fill="#F4EEE4"/>
    <path d="M26 23l18 10-18 10z" fill="#2A7FCC" stroke="#2A7FCC" stroke-width="4"/>'''

ICONS['warn'] = '''
    <path d="M32 10l24 42H8z" fill="#FF4D5E" stroke="#FF4D5E" stroke-width="9"/>
    <path d="M32 24v13" stroke="#fff" stroke-width="8" fill="none"/>
    <circle cx="32" cy="47.500" r="4.500" fill="#fff"/>'''

ICONS['bang'] = '''
    <path d="M32 13v21" stroke="#fff" stroke-width="12" fill="none"/>
    <circle cx="32" cy="50" r="6.500" fill="#fff"/>'''

ICONS['clock'] = '''
    <circle cx="32" cy="32" r="25" fill="#F4EEE4"/>
    <circle cx="32" cy="32" r="25" fill="none" stroke="#4DB6FF" stroke-width="7"/>
    <path d="M32 18v15l9 7" stroke="#1E1650" stroke-width="6" fill="none"/>'''

ICONS['chest'] = '''
    <path d="M6 28h52v24a5 5 0 0 1-5 5H11a5 5 0 0 1-5-5z" fill="#8A46DA"/>
    <path d="M6 28C6 15 13 9 22 9h20c9 0 16 6 16 19z" fill="#B06CFF"/>
    <rect x="4" y="26" width="56" height="7" rx="2" fill="#FFC93C"/>
    <path d="M14 10c3-1 5-1 8-1v48h-8zM42 9c3 0 5 0 8 1v47h-8z" fill="#FFC93C"/>
    <rect x="25" y="24" width="14" height="16" rx="4" fill="#F4EEE4"/>
    <circle cx="32" cy="31" r="3" fill="#3B2C8C"/>'''

ICONS['rocket'] = '''
    <path d="M20 36L9 47v11l13-6zM44 36l11 11v11l-13-6z" fill="#FF4D5E"/>
    <path d="M32 3c11 8 14 21 12 35l-3 14H23l-3-14C18 24 21 11 32 3z" fill="#F4EEE4"/>
    <path d="M32 3c5 4 8 8 10 14H22c2-6 5-10 10-14z" fill="#FF4D5E"/>
    <path d="M38 52h3l3-14c1-7 .6-14-1-20-1 12-2 24-5 34z" fill="#C9C3D6"/>
    <circle cx="32" cy="28" r="6.500" fill="#4DB6FF"/>
    <path d="M25 53h14l-7 10z" fill="#FFC93C"/>'''

ICONS['battery'] = '''
    <rect x="24" y="4" width="16" height="9" rx="3" fill="#C9C3D6"/>
    <rect x="13" y="10" width="38" height="50" rx="9" fill="#2C3560"/>
    <rect x="18" y="15" width="28" height="40" rx="5" fill="#4CD787"/>
    <path d="M35 18L23 38h8l-2 14 12-20h-8z" fill="#fff"/>'''

ICONS['crate'] = '''
    <rect x="8" y="12" width="48" height="44" rx="6" fill="#D9641C"/>
    <rect x="8" y="10" width="48" height="38" rx="6" fill="#FF8A3D"/>
    <rect x="8" y="22" width="48" height="9" fill="#FFC93C"/>
    <rect x="25" y="18" width="14" height="17" rx="3" fill="#F4EEE4"/>'''

ICONS['fire'] = '''
    <path d="M33 4c3 10 19 17 19 34a20 20 0 0 1-40 2c0-9 5-13 7-20 4 2 5 5 6 8 5-6 8-14 8-24z" fill="#FF4D5E"/>
    <path d="M34 26c2 6 10 10 10 19a12 12 0 0 1-24 0c0-5 3-8 5-11 2 1 3 2 4 4 3-3 5-7 5-12z" fill="#FF8A3D"/>
    <path d="M33 42c1 3 4 4 4 8a5.500 5.500 0 0 1-11 0c0-4 5-5 7-8z" fill="#FFDB70"/>'''

ICONS['speed'] = '''
    <path d="M26 8h18l-1 24c8 3 14 7 14 14v4H22z" fill="#4DB6FF"/>
    <path d="M22 46h35v8a4 4 0 0 1-4 4H26a4 4 0 0 1-4-4z" fill="#F4EEE4"/>
    <path d="M4 16h15M8 29h11M2 42h15" stroke="#F4EEE4" stroke-width="6" fill="none"/>'''

ICONS['cycle'] = '''
    <path d="M53 30A21 21 0 0 0 16 18M11 34a21 21 0 0 0 37 12" stroke="#2ED3C6" stroke-width="8" fill="none"/>
    <path d="M8 8v17h17zM56 56V39H39z" fill="#2ED3C6" stroke="#2ED3C6" stroke-width="3"/>'''

ICONS['lift'] = '''
    <path d="M14 4h6v56h-6zM44 4h6v56h-6z" fill="#5C6FA8"/>
    <rect x="10" y="20" width="44" height="30" rx="6" fill="#1C9E92"/>
    <rect x="10" y="18" width="44" height="27" rx="6" fill="#2ED3C6"/>
    <path d="M23 34l9-9 9 9" stroke="#fff" stroke-width="7" fill="none"/>'''

ICONS['water'] = '''
    <path d="M32 5c9 13 19 21 19 33a19 19 0 0 1-38 0C13 26 23 18 32 5z" fill="#2A86CE"/>
    <path d="M32 5c9 13 18 21 18 31a18 18 0 0 1-36 0C14 26 23 18 32 5z" fill="#4DB6FF"/>
    <path d="M22 38c0 6 4 10 9 11" stroke="#fff" stroke-width="5" fill="none"/>'''

ICONS['drone'] = '''
    <path d="M4 17h22M38 17h22" stroke="#C9C3D6" stroke-width="6" fill="none"/>
    <path d="M12 18h6v8h-6zM46 18h6v8h-6z" fill="#5C6FA8"/>
    <rect x="10" y="24" width="44" height="16" rx="8" fill="#F4EEE4"/>
    <circle cx="32" cy="32" r="5" fill="#4DB6FF"/>
    <rect x="20" y="43" width="24" height="17" rx="4" fill="#FF8A3D"/>'''

ICONS['tag'] = '''
    <path d="M6 10h26l26 26-24 24L6 34z" fill="#4CD787" stroke="#4CD787" stroke-width="4"/>
    <circle cx="18" cy="21" r="5" fill="#1E1650"/>'''

ICONS['star'] = f'''
    {star(32,34,26,"#FFC93C")}'''

ICONS['station'] = '''
    <path d="M2 22h16v20H2zM46 22h16v20H46z" fill="#4DB6FF"/>
    <path d="M10 22v20M54 22v20M2 32h16M46 32h16" stroke="#2A86CE" stroke-width="3"/>
    <path d="M16 29h32v6H16z" fill="#C9C3D6"/>
    <rect x="22" y="10" width="20" height="44" rx="9" fill="#F4EEE4"/>
    <rect x="22" y="38" width="20" height="7" fill="#2ED3C6"/>
    <circle cx="32" cy="26" r="6" fill="#FFC93C"/>'''

ICONS['medal'] = f'''
    <path d="M16 4h12l6 20H22zM48 4H36l-6 20h12z" fill="#4DB6FF"/>
    <circle cx="32" cy="40" r="20" fill="#E08A12"/>
    <circle cx="32" cy="38" r="20" fill="#FFC93C"/>
    {star(32,38,10,"#FFF3C9")}'''

ICONS['face'] = '''
    <circle cx="32" cy="32" r="30" fill="#5C6FA8"/>
    <circle cx="32" cy="30" r="19" fill="#F4EEE4"/>
    <rect x="18" y="22" width="28" height="18" rx="9" fill="#1E1650"/>
    <path d="M24 27c2-2 4-2 6-2" stroke="#8E7FE8" stroke-width="3" fill="none"/>
    <path d="M15 56c2-6 9-9 17-9s15 3 17 9a30 30 0 0 1-34 0z" fill="#FF8A3D"/>'''

ICONS['gear'] = ''.join(
    f'<rect x="27" y="6" width="10" height="52" rx="3" fill="#C9C3D6" transform="rotate({angle} 32 32)"/>'
    for angle in (0, 45, 90, 135)) + '''
    <circle cx="32" cy="32" r="19" fill="#F4EEE4"/>
    <circle cx="32" cy="32" r="8" fill="#3B2C8C"/>'''


def slice_of_wheel(angle, colour):
    ends = [(32 + 21 * math.cos(math.radians(a)), 34 + 21 * math.sin(math.radians(a))) for a in (angle, angle + 60)]
    (x0, y0), (x1, y1) = ends
    return f'<path d="M32 34L{x0:.1f} {y0:.1f}A21 21 0 0 1 {x1:.1f} {y1:.1f}z" fill="{colour}"/>'


ICONS['wheel'] = '<circle cx="32" cy="34" r="26" fill="#F4EEE4"/>' + ''.join(
    slice_of_wheel(60 * k, colour)
    for k, colour in enumerate(('#FF4D5E', '#FFC93C', '#4CD787', '#4DB6FF', '#B06CFF', '#FF8A3D'))) + '''
    <circle cx="32" cy="34" r="6" fill="#F4EEE4"/>
    <path d="M24 2h16l-8 15z" fill="#FFC93C" stroke="#FFC93C" stroke-width="2"/>'''

LARGE = {'planet', 'rocket', 'wheel', 'warn', 'fire'}
