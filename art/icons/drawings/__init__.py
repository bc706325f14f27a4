from . import glyphs, things, work, system, seasons  # noqa: F401  (each registers its icons)
from .shapes import ICONS, LAYER  # noqa: F401


# Shown big over the hangar or on buttons of their own.
LARGE = {'planet', 'rocket', 'wheel', 'warn', 'fire', 'party', 'surge', 'gravity', 'broken_elevator'}
