"""Things the player owns, wins, opens or visits."""
from .shapes import (LAYER, block, corners, disc, drawing, frame, icon, line, moved, oval, over, ring, shape, star, wedge)

icon('coin',
     disc(32, 34, 24, 'yellow-dark'),
     disc(32, 31, 24, 'yellow'),
     disc(32, 31, 17, 'yellow-dark'),
     disc(32, 32.5, 16, 'yellow-light'),
     star(32, 32.5, 9, 'yellow-dark'))
icon('cash', moved(
     32, 32, .87,
     block(3, 15, 58, 38, 5, 'purple-dark'),
     block(3, 44.5, 58, 3, 0, 'purple-light'),
     block(3, 11, 58, 32, 5, 'purple'),
     frame(8.5, 16.5, 47, 21, 3, 'purple-pale', 3),
     shape('M21 11h22v42H21z', 'shade'),
     shape('M21 11h22v32H21z', 'hull'),
     star(32, 27.5, 8.5, 'purple-dark'),
     turn=-9, high=.96))
icon('gem',
     shape('M14 12h36l10 16-28 30L4 28z', 'sky-deep'),
     shape('M14 12h36l-8 16H22z', 'sky-pale'),
     shape('M22 28h20L32 58z', 'sky'),
     shape('M14 12L4 28h18zM50 12l10 16H42z', 'sky-light'),
     shape('M22 28L32 58 4 28z', 'sky-dark'))
icon('skill',
     shape('M32 5l23 13v28L32 59 9 46V18z', 'teal-dark'),
     shape('M32 5l23 13v24L32 55 9 42V18z', 'teal'),
     star(32, 31, 14, 'white'))
icon('planet',
     disc(32, 32, 20, 'purple'),
     shape('M13 38a20 20 0 0 0 38 0c-12 6-26 6-38 0z', 'purple-dark'),
     disc(26, 24, 5, 'purple-light'),
     shape('M51 22c7 1 11 3 11 6 0 6-14 12-30 12S2 34 2 28c0-3 4-5 11-6l-1 5c-2 .6-3 1-3 1.6'
           '00C9 31 19 34 32 34s23-3 23-5.400c0-.6-1-1-3-1.600z', 'yellow'))
icon('flask',
     shape('M24 8h16v4h-2v14l15 24c2 4 0 8-5 8H16c-5 0-7-4-5-8l15-24V12h-2z', 'hull'),
     shape('M20 36h24l8 14c1.5 3 0 5-3 5H15c-3 0-4.5-2-3-5z', 'green'),
     disc(27, 45, 4, 'green-pale'),
     disc(38, 49, 2.5, 'green-pale'),
     block(22, 6, 20, 7, 3, 'shade'))
icon('leader',
     block(13, 44, 38, 16, 6, 'shade'),
     disc(32, 31, 24, 'orange-dark'),
     disc(32, 29, 24, 'orange'),
     block(14, 19, 36, 24, 12, 'indigo'),
     line('M21 27c2-3 5-3 8-3', 'edge-light', 4),
     star(32, 7, 6, 'yellow'))
icon('missions',
     block(11, 9, 42, 50, 7, 'shade'),
     block(11, 9, 42, 46, 7, 'hull'),
     block(22, 4, 20, 11, 4, 'orange'),
     line('M18 27l4 4 7-8M18 43l4 4 7-8', 'green-dark', 5),
     line('M35 28h11M35 44h11', 'steel', 5))
icon('shop',
     shape('M8 24h48l-4 32H12z', 'red'),
     shape('M10.5 46h43L52 56H12z', 'red-dark'),
     shape('M5 10h54l2 14a7 7 0 0 1-13 3 7 7 0 0 1-11 0 6 6 0 0 1-10 0 7 7 0 0 1-11 0A7 7 0 0 1 3 24z', 'hull'),
     shape('M16 10h10l-1 16a7 7 0 0 1-10 1zM38 10h10l1 16a7 7 0 0 1-10 1z', 'yellow'))
icon('people',
     disc(43, 21, 10, 'shade'),
     shape('M28 52c0-12 6-19 15-19s16 7 16 19z', 'shade'),
     disc(24, 22, 12, 'hull'),
     shape('M5 56c0-13 8-21 19-21s19 8 19 21z', 'hull'))
icon('lock',
     line('M20 30V21a12 12 0 0 1 24 0v9', 'shade', 7),
     block(11, 28, 42, 31, 8, 'shade'),
     block(11, 28, 42, 26, 8, 'hull'),
     shape('M32 36a4.5 4.5 0 0 1 2.5 8l1 6h-7l1-6a4.5 4.5 0 0 1 2.5-8z', 'violet'))
icon('tick',
     disc(32, 32, 25, 'green'),
     line('M20 33l9 9 16-19', 'white', 8))
icon('play',
     block(5, 13, 54, 40, 9, 'hull'),
     shape('M26 23l18 10-18 10z', 'sky-dark', 4))
icon('warn',
     shape('M32 10l24 42H8z', 'red', 9),
     line('M32 24v13', 'white', 8),
     disc(32, 47.5, 4.5, 'white'))
icon('clock',
     disc(32, 32, 25, 'hull'),
     ring(32, 32, 25, 'sky', 7),
     line('M32 18v15l9 7', 'indigo', 6))
icon('chest',
     shape('M6 28h52v24a5 5 0 0 1-5 5H11a5 5 0 0 1-5-5z', 'purple-dark'),
     shape('M6 28C6 15 13 9 22 9h20c9 0 16 6 16 19z', 'purple'),
     block(4, 26, 56, 7, 2, 'yellow'),
     shape('M14 10c3-1 5-1 8-1v48h-8zM42 9c3 0 5 0 8 1v47h-8z', 'yellow'),
     block(25, 24, 14, 16, 4, 'hull'),
     disc(32, 31, 3, 'violet'))
icon('rocket',
     shape('M20 36L9 47v11l13-6zM44 36l11 11v11l-13-6z', 'red'),
     shape('M32 3c11 8 14 21 12 35l-3 14H23l-3-14C18 24 21 11 32 3z', 'hull'),
     shape('M32 3c5 4 8 8 10 14H22c2-6 5-10 10-14z', 'red'),
     shape('M38 52h3l3-14c1-7 .6-14-1-20-1 12-2 24-5 34z', 'shade'),
     disc(32, 28, 6.5, 'sky'),
     shape('M25 53h14l-7 10z', 'yellow'))
icon('battery',
     block(24, 4, 16, 9, 3, 'shade'),
     block(13, 10, 38, 50, 9, 'dark'),
     block(18, 15, 28, 40, 5, 'green'),
     shape('M35 18L23 38h8l-2 14 12-20h-8z', 'white'))
icon('crate',
     block(8, 12, 48, 44, 6, 'orange-dark'),
     block(8, 10, 48, 38, 6, 'orange'),
     block(8, 22, 48, 9, 0, 'yellow'),
     block(25, 18, 14, 17, 3, 'hull'))
icon('fire',
     shape('M33 4c3 10 19 17 19 34a20 20 0 0 1-40 2c0-9 5-13 7-20 4 2 5 5 6 8 5-6 8-14 8-24z', 'red'),
     shape('M34 26c2 6 10 10 10 19a12 12 0 0 1-24 0c0-5 3-8 5-11 2 1 3 2 4 4 3-3 5-7 5-12z', 'orange'),
     shape('M33 42c1 3 4 4 4 8a5.5 5.5 0 0 1-11 0c0-4 5-5 7-8z', 'yellow-light'))
icon('speed',
     shape('M26 8h18l-1 24c8 3 14 7 14 14v4H22z', 'sky'),
     shape('M22 46h35v8a4 4 0 0 1-4 4H26a4 4 0 0 1-4-4z', 'hull'),
     line('M4 16h15M8 29h11M2 42h15', 'hull', 6))
icon('cycle',
     line('M53 30A21 21 0 0 0 16 18M11 34a21 21 0 0 0 37 12', 'teal', 8),
     shape('M8 8v17h17zM56 56V39H39z', 'teal', 3))
icon('lift',
     shape('M14 4h6v56h-6zM44 4h6v56h-6z', 'steel'),
     block(10, 20, 44, 30, 6, 'teal-dark'),
     block(10, 18, 44, 27, 6, 'teal'),
     line('M23 34l9-9 9 9', 'white', 7))
icon('water',
     shape('M32 5c9 13 19 21 19 33a19 19 0 0 1-38 0C13 26 23 18 32 5z', 'sky-dark'),
     shape('M32 5c9 13 18 21 18 31a18 18 0 0 1-36 0C14 26 23 18 32 5z', 'sky'),
     line('M22 38c0 6 4 10 9 11', 'white', 5))
icon('drone',
     line('M4 17h22M38 17h22', 'shade', 6),
     shape('M12 18h6v8h-6zM46 18h6v8h-6z', 'steel'),
     block(10, 24, 44, 16, 8, 'hull'),
     disc(32, 32, 5, 'sky'),
     block(20, 43, 24, 17, 4, 'orange'))
icon('tag',
     shape('M6 10h26l26 26-24 24L6 34z', 'green', 4),
     disc(18, 21, 5, 'indigo'))
icon('star',
     star(32, 34, 26, 'yellow'))
icon('station',
     shape('M2 22h16v20H2zM46 22h16v20H46z', 'sky'),
     line('M10 22v20M54 22v20M2 32h16M46 32h16', 'sky-dark', 3),
     shape('M16 29h32v6H16z', 'shade'),
     block(22, 10, 20, 44, 9, 'hull'),
     block(22, 38, 20, 7, 0, 'teal'),
     disc(32, 26, 6, 'yellow'))
icon('medal',
     shape('M16 4h12l6 20H22zM48 4H36l-6 20h12z', 'sky'),
     disc(32, 40, 20, 'yellow-dark'),
     disc(32, 38, 20, 'yellow'),
     star(32, 38, 10, 'yellow-pale'))
icon('face',
     disc(32, 32, 30, 'steel'),
     disc(32, 30, 19, 'hull'),
     block(18, 22, 28, 18, 9, 'indigo'),
     line('M24 27c2-2 4-2 6-2', 'edge-light', 3),
     shape('M15 56c2-6 9-9 17-9s15 3 17 9a30 30 0 0 1-34 0z', 'orange'))
icon('gear',
     *(block(27, 6, 10, 52, 3, 'shade', turn) for turn in (0, 45, 90, 135)),
     disc(32, 32, 19, 'hull'),
     disc(32, 32, 8, 'violet'))
icon('wheel',
     disc(32, 34, 26, 'hull'),
     *(wedge(32, 34, 21, 60 * k, 60, colour)
       for k, colour in enumerate(('red', 'yellow', 'green', 'sky', 'purple', 'orange'))),
     disc(32, 34, 6, 'hull'),
     shape('M24 2h16l-8 15z', 'yellow', 2))
icon('season_coin',
     disc(32, 34, 24, 'teal-dark'), disc(32, 31, 24, 'teal'), disc(32, 31, 17, 'teal-dark'),
     disc(32, 32.5, 16, 'teal-light'),
     disc(32, 32, 7.5, 'teal-dark'), line('M19 38c6 1 22-6 26-13', 'teal-dark', 4))


def pile(face, side, print_colour):
    stack = [disc_on_edge(24, 50 - 8 * k, face, side) for k in range(4)]
    return ''.join(stack) + over(moved(45, 43, .62, disc(32, 34, 24, side), disc(32, 31, 24, face),
                                       disc(32, 31, 16, print_colour), star(32, 31, 9, side)))


def disc_on_edge(x, y, face, side):
    return (block(x - 20, y - 3, 40, 9, 3, side) + oval(x, y + 5, 20, 5, side) + oval(x, y - 3, 20, 6, face)
            + oval(x, y - 3, 13, 3.4, side))


icon('coins', pile('yellow', 'yellow-dark', 'yellow-light'))
icon('gems',
     moved(20, 24, .6, drawing('gem'), turn=-14),
     over(moved(46, 22, .55, drawing('gem'), turn=16)),
     over(moved(33, 42, .72, drawing('gem'))))
icon('fuel',
     block(22, 4, 20, 10, 4, 'orange'),
     block(10, 10, 44, 50, 10, 'steel'),
     block(10, 19, 44, 32, 3, 'sky'),
     block(10, 43, 44, 8, 0, 'sky-dark'),
     shape('M34 23L23 38h7l-2 10 13-15h-8z', 'white'))
icon('gift',
     block(8, 26, 48, 34, 5, 'red-dark'), block(8, 26, 48, 28, 3, 'red'),
     block(4, 17, 56, 14, 5, 'red-light'),
     block(25, 17, 14, 43, 0, 'yellow'),
     line('M32 15C26 0 10 4 14 12c2 4 12 4 18 3M32 15C38 0 54 4 50 12c-2 4-12 4-18 3', 'yellow', 6))
icon('calendar',
     block(7, 10, 50, 50, 8, 'shade'), block(7, 10, 50, 46, 8, 'hull'),
     shape('M15 10h34a8 8 0 0 1 8 8v8H7v-8a8 8 0 0 1 8-8z', 'red'),
     line('M20 5v10M44 5v10', 'shade', 6),
     star(32, 41, 11, 'yellow-dark'))
icon('pig',
     block(15, 46, 9, 13, 3, 'pink-dark'), block(38, 46, 9, 13, 3, 'pink-dark'),
     oval(31, 35, 25, 19, 'pink'),
     shape('M13 12l13 5-11 10z', 'pink-dark', 3),
     oval(12, 37, 7, 9, 'pink-light'),
     disc(10, 35, 1.8, 'pink-dark'), disc(10, 40, 1.8, 'pink-dark'),
     disc(22, 29, 3, 'indigo'),
     line('M55 30c5-1 5-6 2-7', 'pink-dark', 4),
     line('M32 20h13', 'indigo', 4),
     over(moved(39, 9, .36, drawing('coin'))))
icon('pig_full',
     moved(31, 34, .94, drawing('pig').replace(LAYER, ''), turn=-6),
     over(disc(51, 50, 12, 'red'), line('M51 44v6', 'white', 5), disc(51, 56, 2.8, 'white')))
icon('ufo',
     shape('M14 30a18 22 0 0 1 36 0z', 'teal-light'),
     disc(32, 25, 7, 'green'), disc(29, 24, 2, 'indigo'), disc(35, 24, 2, 'indigo'),
     oval(32, 38, 30, 12, 'purple-dark'), oval(32, 35, 30, 11, 'hull'),
     disc(12, 36, 3, 'yellow'), disc(25, 41, 3, 'yellow'), disc(39, 41, 3, 'yellow'), disc(52, 36, 3, 'yellow'),
     shape('M24 48h16l-3 6H27z', 'teal'))
icon('crane',
     line('M16 60V10h38', 'yellow', 8), line('M16 24L30 10', 'yellow-dark', 5),
     line('M48 12v14', 'shade', 4),
     block(37, 28, 22, 20, 4, 'orange'), block(37, 34, 22, 6, 0, 'yellow-light'),
     block(5, 54, 22, 8, 3, 'steel'))
icon('dog',
     block(18, 47, 28, 12, 5, 'teal-dark'), block(18, 46, 28, 9, 4, 'teal'),
     disc(32, 29, 21, 'brown'),
     oval(32, 38, 13, 10, 'fur'),
     disc(25, 24, 3.6, 'indigo'), disc(39, 24, 3.6, 'indigo'), disc(24, 23, 1.4, 'white'), disc(38, 23, 1.4, 'white'),
     oval(32, 32, 4.6, 3.4, 'indigo'),
     over(shape('M13 12C3 14 1 32 6 38c6-2 9-12 10-22zM51 12c10 2 12 20 7 26-6-2-9-12-10-22z', 'brown-dark', 3)),
     over(line('M20 44h24', 'hull', 7), *(disc(x, y, 4.8, 'hull') for x in (17, 47) for y in (40.5, 47.5))))
icon('bone', moved(
     32, 32, 1,
     line('M18 32h28', 'hull', 12),
     disc(14, 25, 8, 'hull'), disc(14, 39, 8, 'hull'), disc(50, 25, 8, 'hull'), disc(50, 39, 8, 'shade'),
     turn=-32))
icon('moon',
     shape('M40 6A27 27 0 1 0 58 42 23 23 0 0 1 40 6z', 'yellow'),
     line('M40 20h11L40 33h11', 'sky-light', 5))
icon('ticket',
     moved(32, 32, 1,
           shape('M4 18h56v9a6 6 0 0 0 0 11v9H4v-9a6 6 0 0 0 0-11z', 'yellow-dark', 3),
           shape('M4 15h56v9a6 6 0 0 0 0 11v9H4v-9a6 6 0 0 0 0-11z', 'yellow', 3),
           star(27, 30, 10, 'yellow-pale'), line('M45 20v20', 'yellow-dark', 3), turn=-16))
icon('no_ads',
     disc(32, 32, 27, 'hull'), shape('M23 16l27 16-27 16z', 'sky-dark', 4),
     over(ring(32, 32, 28, 'red', 5), line('M13 13l38 38', 'red', 4)))
icon('card',
     moved(22, 32, .9, block(11, 4, 42, 56, 7, 'purple-dark'), turn=-13),
     over(moved(38, 32, .94, block(11, 4, 42, 56, 7, 'hull'), block(16, 9, 32, 46, 4, 'purple'),
                disc(32, 30, 13, 'hull'), block(23, 24, 18, 12, 6, 'indigo'),
                shape('M20 54c1-7 5-10 12-10s11 3 12 10z', 'orange'), turn=7)))
icon('crown',
     shape('M8 18l12 12L32 10l12 20 12-12-5 36H13z', 'yellow', 4),
     block(11, 45, 42, 10, 2, 'yellow-dark'),
     disc(32, 50, 3.6, 'red'), disc(20, 50, 2.8, 'sky'), disc(44, 50, 2.8, 'sky'))
for place, face, side in (('silver', 'hull', 'steel'), ('bronze', 'orange', 'orange-dark')):
    icon('medal_' + place,
         shape('M16 4h12l6 20H22zM48 4H36l-6 20h12z', 'red'),
         disc(32, 40, 20, side), disc(32, 38, 20, face), star(32, 38, 10, side))
icon('map',
     shape('M4 14l18-6v44L4 58z', 'hull'), shape('M22 8l20 6v44l-20-6z', 'shade'), shape('M42 14l18-6v44l-18 6z', 'hull'),
     line('M12 42c6-12 14 0 20-10s8-10 18-10', 'purple', 4), disc(12, 42, 4, 'teal-dark'), star(50, 21, 6, 'orange'))
icon('hourglass',
     shape('M14 8h36c0 14-12 18-12 24s12 10 12 24H14c0-14 12-18 12-24S14 22 14 8z', 'sky-pale'),
     shape('M20 18h24c-2 6-8 9-12 13-4-4-10-7-12-13zM18 56c1-9 8-11 14-15 6 4 13 6 14 15z', 'yellow'),
     block(9, 3, 46, 9, 4, 'steel'), block(9, 52, 46, 9, 4, 'steel'))
icon('bolt',
     shape('M38 4L12 36h15l-6 24 31-36H35z', 'yellow-dark', 4), shape('M37 4L12 33h16l-5 22 28-32H34z', 'yellow', 4))
icon('telescope',
     line('M30 40L18 60M34 40l12 20', 'steel', 6),
     moved(33, 24, 1, block(4, 24, 34, 16, 4, 'hull'), block(36, 20, 22, 24, 5, 'purple'), block(52, 20, 7, 24, 3, 'sky'),
           turn=-24),
     disc(32, 38, 6, 'orange'))
