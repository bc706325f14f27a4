"""Reading, writing and laying out pictures: RGBA arrays of 8-bit values, alpha not multiplied in."""
import io
import os
import subprocess

import numpy as np
from PIL import Image, ImageDraw, ImageFont
from scipy.ndimage import distance_transform_edt, uniform_filter

ROOT = os.path.abspath(os.path.join(os.path.dirname(__file__), '..', '..'))
PICTURES = os.path.join(ROOT, 'assets', 'pictures')
CONTACT_SHEETS = os.path.join(ROOT, 'build', 'pictures')
INVISIBLE_DIFFERENCE = 2
FULL_COLOUR = 'particles', 'payload', 'places', 'planets'       # all others get a palette of their own
NIGHT = np.array([0x12, 0x0C, 0x2E]) / 255


def load(path):
    return np.array(Image.open(path).convert('RGBA'))


def bleed(pixels, reach=8):
    """Clear pixels take their neighbours' colour: filtering and mipmaps mix it into the edge."""
    colour = pixels[..., :3].astype(np.float32) * (pixels[..., 3:] > 0)
    known = (pixels[..., 3] > 0).astype(np.float32)
    for _ in range(reach):
        total, count = np.zeros_like(colour), np.zeros_like(known)
        for shift, axis in ((1, 0), (-1, 0), (1, 1), (-1, 1)):
            total += np.roll(colour * known[..., None], shift, axis)
            count += np.roll(known, shift, axis)
        fresh = (known == 0) & (count > 0)
        colour[fresh] = total[fresh] / count[fresh][:, None]
        known[fresh] = 1
    colour[known == 0] = pixels[pixels[..., 3] > 0][:, :3].mean(0)
    return np.dstack([np.round(colour).astype(np.uint8), pixels[..., 3]])


def save(name, pixels):
    """Writes assets/pictures/NAME.png, but only if someone could see the difference."""
    if name.split('/')[0] in FULL_COLOUR:
        write(name, bleed(pixels))
    else:
        path, image = os.path.join(PICTURES, name + '.png'), few_colours(pixels)
        if not os.path.exists(path) or unlike(load(path), np.array(image.convert('RGBA'))):
            write(name, np.array(image.convert('RGBA')), image)


def few_colours(pixels):
    """At most 256, and no more than the eye needs."""
    plain = io.BytesIO()
    Image.fromarray(pixels).save(plain, 'png')
    small = subprocess.run(['pngquant', '--quality', '60-94', '--speed', '1', '--strip', '-'], input=plain.getvalue(),
                           capture_output=True, check=True)
    return Image.open(io.BytesIO(small.stdout))


def unlike(old, new):
    """True if they differ by more than the grain of their palettes."""
    if old.shape != new.shape:
        return True
    seen = [uniform_filter(p[..., :3] * (p[..., 3:] / 255.), (5, 5, 0)) for p in (old, new)]
    return np.abs(seen[0] - seen[1]).max() > 3 * INVISIBLE_DIFFERENCE


def save_backdrop(name, image):
    """A large opaque picture, kept small by a palette of its own."""
    image = image.convert('RGB').quantize(256)
    write(name, np.array(image.convert('RGBA')), image)


def write(name, pixels, image=None):
    path = os.path.join(PICTURES, name + '.png')
    if os.path.exists(path):
        old = load(path)
        if old.shape == pixels.shape and np.abs(old.astype(int) - pixels).max() <= INVISIBLE_DIFFERENCE:
            return
    os.makedirs(os.path.dirname(path), exist_ok=True)
    (image or Image.fromarray(pixels)).save(path, optimize=True)
    print('wrote', os.path.relpath(path, ROOT))


def square_box(pixels, margin):
    """Left, top and side of the square around everything visible; the margin is a part of its side."""
    rows, columns = np.where(pixels[..., 3] > 8)
    top, bottom, left, right = rows.min(), rows.max() + 1, columns.min(), columns.max() + 1
    side = max(bottom - top, right - left) / (1 - 2 * margin)
    return (left + right - side) / 2, (top + bottom - side) / 2, side


def stack(below, above):
    """Two pictures with colours multiplied by alpha, one on the other."""
    return above + below * (1 - above[..., 3:])


def outlined(pixels, width):
    """The picture on its own dark, fatter shadow; colours come back multiplied by alpha."""
    pixels = pixels.astype(np.float32) / 255
    alpha = pixels[..., 3:]
    away = distance_transform_edt(alpha[..., 0] < .5).astype(np.float32)[..., None]
    dark = np.clip(width + .5 - away, 0, 1)
    return stack(np.concatenate([dark * NIGHT, dark], 2), np.concatenate([pixels[..., :3] * alpha, alpha], 2))


def calm(picture, strength=.06, reach=4):
    """Takes the grain out of a rendered picture: pixels are averaged with near ones whose surroundings look alike."""
    total, weight = np.zeros_like(picture), np.zeros(picture.shape[:2] + (1,), np.float32)
    for down in range(-reach, reach + 1):
        for across in range(-reach, reach + 1):
            other = np.roll(picture, (down, across), (0, 1))
            unlike = uniform_filter(((picture - other) ** 2).sum(2), 5)
            alike = np.exp(-np.maximum(unlike / strength ** 2 - .5, 0))[..., None]
            total += other * alike
            weight += alike
    return total / weight


def shrink(picture, factor):
    """Averages blocks of pixels and takes alpha out of the colours again."""
    high, wide = (side // factor for side in picture.shape[:2])
    mean = picture.reshape(high, factor, wide, factor, 4).mean((1, 3))
    mean[..., :3] /= np.maximum(mean[..., 3:], 1e-6)
    return np.round(np.clip(mean, 0, 1) * 255).astype(np.uint8)


def contact_sheet(name, files, size=96, across=9, background='#26215A'):
    """All pictures at the size in which a phone shows them, with their names."""
    cell_width, cell_height = max(size + 24, 112), size + 36
    down = -(-len(files) // across)
    page = Image.new('RGBA', (across * cell_width, down * cell_height), background)
    draw = ImageDraw.Draw(page)
    font = ImageFont.truetype('/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf', 11)
    for k, file in enumerate(files):
        x, y = k % across * cell_width, k // across * cell_height
        picture = Image.open(file).convert('RGBA')
        picture.thumbnail((size, size), Image.LANCZOS)
        page.alpha_composite(picture, (x + (cell_width - picture.width) // 2, y + 8 + (size - picture.height) // 2))
        label = os.path.splitext(os.path.basename(file))[0]
        draw.text((x + cell_width / 2, y + size + 20), label, '#BDB6E8', font, 'mm')
    os.makedirs(CONTACT_SHEETS, exist_ok=True)
    page.convert('RGB').save(os.path.join(CONTACT_SHEETS, name + '.png'))
