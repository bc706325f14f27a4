"""What the seasons carry to the stars, and what they pay with."""
from .shapes import block, corners, disc, icon, line, oval, over, ring, shape, star

# ---------------------------------------------------------------- frost

icon('seasons/frost_coin',
     disc(32, 34, 24, 'sky-deep'), disc(32, 31, 24, 'sky'), disc(32, 31, 17.5, 'sky-deep'), disc(32, 32, 16.5, 'sky-light'),
     line('M32 20v24M21.6 26l20.8 12M42.4 26l-20.8 12', 'white', 4),
     line('M28.5 22l3.5 3.5 3.5-3.500M28.5 42l3.5-3.5 3.5 3.5', 'white', 2.6))
icon('seasons/frost_ice_fish',      # caught in his own lake
     shape('M10 16l8-8h38l-8 8z', 'white', 3), shape('M48 16l8-8v36l-8 10z', 'sky', 3), shape('M10 16h38v38H10z', 'sky-light', 3),
     shape('M17 35c6-10 17-9 22 0-5 9-16 10-22 0z', 'orange', 2), shape('M37 35l7-7v14z', 'orange-dark', 2), disc(23.5, 33.5, 2.6, 'night'),
     line('M15 22l7-3M15 28l4-2', 'white', 3))
icon('seasons/frost_cocoa',
     ring(46, 36, 8, 'hull', 5), shape('M12 22h34v26c0 6-4 9-9 9H21c-5 0-9-3-9-9z', 'red', 2), shape('M12 46h34v3c0 5-4 8-9 8H21c-5 0-9-3-9-8z', 'red-dark', 2),
     oval(29, 22, 17, 6, 'hull'), oval(29, 22.5, 13.5, 4, 'orange-dark'), block(20, 15, 9, 8, 3, 'white', 8), block(30, 14, 9, 8, 3, 'white', -8),
     star(29, 39, 7, 'hull'))
icon('seasons/frost_beacon',
     line('M20 58L32 22l12 36M24 46h16', 'steel', 5), shape('M12 14a22 22 0 0 0 28 28z', 'hull', 3), shape('M12 14a22 22 0 0 0 28 28l1-4C27 39 18 30 16 14z', 'shade', 1),
     line('M27 27l9-9', 'dark', 4), disc(38, 16, 5, 'teal'), line('M44 8a14 14 0 0 1 4 14M50 4a22 22 0 0 1 5 22', 'teal-light', 4))
icon('seasons/frost_aurora_jar',
     shape('M16 20h32c7 8 7 32-3 38H19C9 52 9 28 16 20z', 'indigo', 3), shape('M14 40c8-14 12 4 20-8s12-2 16-8c3 12 2 26-5 34H19c-4-3-6-10-5-18z', 'teal'),
     shape('M15 48c8-10 14 2 20-6s10 0 15-5c-1 9-3 17-6 21H20c-3-2-5-6-5-10z', 'purple'), disc(24, 28, 1.8, 'white'), disc(36, 26, 1.5, 'white'),
     disc(43, 32, 1.5, 'white'), block(17, 8, 30, 12, 4, 'hull'), block(17, 15, 30, 5, 2, 'shade'))
icon('seasons/frost_snow_globe',
     disc(32, 28, 22, 'sky-pale'), shape('M11 34a22 22 0 0 0 42 0c-12-6-30-6-42 0z', 'white'), shape('M32 12l9 14h-5l7 11H21l7-11h-5z', 'teal-dark', 2),
     disc(20, 22, 2, 'white'), disc(45, 18, 2, 'white'), disc(46, 28, 1.8, 'white'), disc(26, 13, 1.6, 'white'), shape('M14 46h36l4 12H10z', 'red', 3),
     shape('M12 54h40l2 4H10z', 'red-dark', 3), star(32, 51.5, 4, 'yellow-light'))
icon('seasons/frost_sled',
     line('M8 52h42c8 0 9-9 4-12', 'steel', 5), line('M18 50V40M40 50V40', 'steel', 5), block(8, 34, 42, 8, 3, 'orange-dark'),
     over(block(12, 16, 22, 19, 3, 'purple'), block(21, 16, 5, 19, 0, 'yellow'), shape('M23.5 16c-9-2-8-9-3-8l3 5 3-5c5-1 6 6-3 8z', 'yellow', 2)),
     over(block(31, 23, 16, 12, 3, 'teal'), block(37, 23, 4, 12, 0, 'white')))

# ---------------------------------------------------------------- grove


def toadstool(hat, dark, light):
    return ''.join((shape('M25 34h14c-1 8 1 16 4 21 0 4-22 4-22 0 3-5 5-13 4-21z', 'hull', 2), shape('M36 36h3c-1 8 1 14 4 19 0 2-4 3-8 3 3-6 3-14 1-22z', 'shade', 1),
                    shape('M5 34C6 16 18 6 32 6s26 10 27 28c0 5-54 5-54 0z', hat, 2), shape('M5 33c14 4 40 4 54 0 1 6-54 6-54 0z', dark, 2),
                    oval(20, 22, 5, 6, light, -20), oval(38, 16, 6, 4.5, light), oval(47, 27, 4, 4, light), disc(30, 28, 3, light)))


icon('seasons/grove_coin',
     disc(32, 34, 24, 'green-dark'), disc(32, 31, 24, 'green'), disc(32, 31, 17.5, 'green-dark'), disc(32, 32, 16.5, 'green-pale'),
     shape('M23 42c-3-14 6-21 20-20 1 13-7 22-20 20z', 'green-dark', 1), line('M22 43l13-13', 'green-pale', 2.6))
icon('seasons/grove_glowcap', toadstool('purple', 'purple-dark', 'yellow-light'))
icon('seasons/grove_seed',
     shape('M32 6c16 12 20 40 0 52C12 46 16 18 32 6z', 'orange-dark', 3), shape('M32 6c7 12 8 40 0 52C16 46 16 18 32 6z', 'orange', 3),
     line('M24 22c-4 9-3 18 1 26', 'orange-light', 3.5), over(shape('M32 12c-2-8 6-12 14-9 1 8-6 13-14 9z', 'green', 2), line('M32 14c3-4 6-6 9-7', 'green-pale', 2)))
icon('seasons/grove_nectar',
     shape('M14 22h36c7 12 5 30-4 36H18c-9-6-11-24-4-36z', 'orange-dark', 2), shape('M13 34c10-5 28-4 38 0 3 10 0 20-5 24H18c-5-4-8-14-5-24z', 'yellow', 1),
     block(12, 14, 40, 9, 4, 'hull'), shape('M14 22h34c0 8-6 4-6 10s-6 6-6 0-5-4-8-4-3 10-7 10-3-8-4-10-3-2-3-6z', 'yellow-light'),
     shape(corners(32, 44, 8, 6), 'orange-dark', 2), over(line('M40 4L34 18', 'orange-dark', 5)))
icon('seasons/grove_lantern',
     line('M22 16c0-14 20-14 20 0', 'steel', 4), block(17, 14, 30, 8, 3, 'green-dark'), block(15, 50, 34, 8, 3, 'green-dark'), shape('M18 22h28l2 28H16z', 'indigo'),
     disc(32, 37, 11, 'green-dark'), disc(32, 37, 8, 'yellow'), disc(32, 37, 4.5, 'yellow-pale'), disc(22, 29, 2, 'yellow-light'), disc(42, 45, 2, 'yellow-light'),
     line('M18 22l-2 28M46 22l2 28', 'green', 4))
icon('seasons/grove_sapling',
     disc(32, 28, 24, 'sky-pale'), line('M32 46V26', 'orange-dark', 4), shape('M32 30c-12 1-16-7-14-14 9-1 15 5 14 14z', 'green', 2),
     shape('M32 26c0-9 6-15 15-13 1 9-6 14-15 13z', 'green-dark', 2), shape('M10 38c6 8 12 14 22 14s16-6 22-14c-12 4-32 4-44 0z', 'orange-dark'),
     line('M14 22c2-5 5-8 9-10', 'white', 3.5), block(10, 47, 44, 11, 4, 'hull'), block(10, 53, 44, 5, 2, 'shade'), disc(32, 52.5, 2.5, 'green'))
icon('seasons/grove_amber',
     shape(corners(32, 32, 26, 7, turn=12), 'yellow-dark', 5), shape('M14 22L32 8l18 12 2 18-16 12-20-6z', 'yellow', 4), shape('M16 22L31 10l6 12-14 8z', 'yellow-pale', 2),
     over(oval(36, 35, 5.5, 7.5, 'purple-dark', 30), oval(28, 31, 7, 3.5, 'white', 10), oval(42, 28, 7, 3.5, 'white', -50)))
