#!/usr/bin/env python3
"""Makes the balance tables of all hangars after a change of the first ones'. Look at the result with `balance` and
`balance --visits 12`.

A hangar begins where the last mission of the one before ends: every price and load grows by what the goals have
grown until then. Set by hand are the numbers below, the first hangar's base values and every hangar's
`rocketsToUnlock`. A newcomer plays by the same tables, with shorter missions."""
from math import ceil, log, prod
from pathlib import Path

TABLES = Path(__file__).resolve().parents[2] / "assets/balance"
# What a hangar costs, compared with the last goal before it. Later on a night away has to pay for it.
PRICES = [0, 1, 1, 1, 1.5, 2] + [0.8] * 9
# What each mission's goal is, compared with the one before, where nothing below says otherwise.
EARLY_STEPS = [1, 1.02, 3.3, 6, 8, 9, 10, 10, 10, 9, 8]
LATE_STEPS = [1, 1, 17.75, 195, 40, 3.9, 1.65, 1.5, 1.45, 1.45, 1.4, 1.4, 1.35, 1.35, *[1.285] * 24]
# From this one on a hangar lasts for days: some rockets at once, then one or two in each visit.
LATE = 5
LATE_FIRST_GOAL, LATE_SECOND_GOAL = 240, 1.2
# The step to each rocket beyond those, where a hangar asks for more: by then its crews hardly get better.
LONG_STEP = 1.09
# What leaders and research add to a player's income with each rocket since the first late hangar. All goals rise by the
# cube of it: the first one only by its root, so that it takes him a few minutes everywhere, and the second one by the
# rest.
BONUS_GROWTH = 0.007
# Whoever still saves for the next hangar has that many rockets more. Those after them take what a whole further hangar
# adds to his income, up to goals that keep the best crews at work for days: such a rocket now and then, with a full
# load, is all that a hangar gives that was left behind.
SPARE_ROCKETS, STEEP, LAST_GOAL, LEFT_BEHIND_SUPPLIES = 3, 1e13, 2e34, 100
# Nobody moves on from the last hangar: its goals go on rising as a player's income does, by the days to this power. He
# has been there for five when the others' missions end, and flies four rockets a day.
LAST_MISSIONS, LAST_GROWTH, LAST_DAYS, LAST_ROCKETS = 120, 3.5, 5, 4
LAST_SUPPLIES = 60  # a rocket, for a prize a day

# The first goal of each of the first hangars, compared with the last one before it, and the steps to the next ones:
# whoever comes with a full purse has some work to do all the same, and the next rockets are the quicker for it.
FIRST_STEPS = [[1, 4, 5, 6], [6, 1.02, 3.3, 6], [64, 1.02, 1.03, 1.88], [150, 1.02, 1.03, 1.44, 5, 7.5],
               [262, 1.02, 1.03, 1.06, 4, 7.2], [240, 1.33]]

# A newcomer's first goals, compared with those of later hangars, and what the payload costs, compared with them: he
# flies within his first minutes, and sees something new with each flight.
FIRST_GOALS = [0.25, 0.25, 0.3]
FIRST_PAYLOADS = [0.2, 0.15, 0.2]
# His carriers and his elevator go round in that share of the time, with as much less in their hands: he has seen what
# each of them does before he gets impatient for the next one.
FIRST_ROUNDS = 0.5


def read(name):
    return [line.split(",") for line in (TABLES / f"{name}.csv").read_text().splitlines()]


def write(name, rows):
    (TABLES / f"{name}.csv").write_text("".join(",".join(row) + "\n" for row in rows))


def text(value):
    if value < 1e4:
        return f"{value:.4g}"
    digits, exponent = f"{value:.3e}".split("e")
    return f"{float(digits):g}e{int(exponent)}"


def for_newcomers(missions, goals):
    """The goals are shares of the usual ones."""
    rows = [list(row) for row in missions]
    for row, share, before in zip(rows[3:], [*goals[1:], 1], goals):
        row[1] = text(float(row[1]) * share / before)
    for row, payload in zip(rows[2:], FIRST_PAYLOADS):
        row[2] = text(payload)
    return rows


def with_steps(missions, steps):
    rows = [list(row) for row in missions]
    for row, step in zip(rows[3:], steps):
        row[1] = text(step)
    return rows


def missions_of(steps, supplies):
    """With so many more supplies for each of them."""
    rows = [[str(mission), text(step), text(min(0.2 + mission * 0.05, 0.3)), str(round(10 + mission * supplies))]
            for mission, step in enumerate(steps)]
    return [*read("P0H0GameCommonBalance")[:2], *rows]


def steep(missions, rockets, first):
    """After those that open the next hangar. The first goal is compared with the hangar's prices."""
    rows = [list(row) for row in missions[:2 + rockets + SPARE_ROCKETS]]
    while len(rows) < 2 + rockets + SPARE_ROCKETS:
        rows.append([str(len(rows) - 2), text(LONG_STEP), *rows[-1][2:]])
    goal = first * prod(float(row[1]) for row in rows[3:])
    steps = ceil(log(LAST_GOAL / goal, STEEP))
    for step in [STEEP] * (steps - 1) + [LAST_GOAL / goal / STEEP ** (steps - 1), 1.02]:
        rows.append([str(len(rows) - 2), text(step), rows[-1][2], str(LEFT_BEHIND_SUPPLIES)])
    return rows


def endless(missions):
    """They go on to LAST_MISSIONS."""
    rows = [list(row) for row in missions]
    for mission in range(len(rows) - 2, LAST_MISSIONS):
        days = LAST_DAYS + (mission - len(missions) + 2) / LAST_ROCKETS
        step = (1 + 1 / days) ** (LAST_GROWTH / LAST_ROCKETS)
        rows.append([str(mission), text(step), rows[-1][2], str(min(int(rows[-1][3]) + 2, LAST_SUPPLIES))])
    return rows


early, late = missions_of(EARLY_STEPS, 2), missions_of(LATE_STEPS, 1 / 4)
newcomers = with_steps(early, FIRST_STEPS[0][1:])
hangars = read("GameBaseValues")
rockets = [int(row[3]) for row in hangars[2:]]
goal = float(hangars[2][1])
scale = 1.0
scales = []
for number, row in enumerate(hangars[2:]):
    missions = late if number >= LATE else early
    if number < len(FIRST_STEPS):
        missions = with_steps(missions, FIRST_STEPS[number][1:])
        first = scale * FIRST_STEPS[number][0]
    else:
        bonus = 1 + BONUS_GROWTH * (rockets[number] - rockets[LATE])
        first = scale * LATE_FIRST_GOAL * bonus ** 0.5
        missions = with_steps(missions, [LATE_SECOND_GOAL * bonus ** 2.5])
    scales.append(scale)
    row[1] = text(goal * first)
    row[9] = text(scale)
    row[10] = text(goal * scale * PRICES[number]) if PRICES[number] else row[10]
    if number + 1 < len(rockets):
        needed = rockets[number + 1] - rockets[number]
        missions = steep(missions, needed, first / scale)
        scale = first
        for mission in range(1, needed):
            scale *= float(missions[2 + mission][1])
    else:
        missions = endless(missions)
    write(row[0] + "GameCommonBalance", missions)
# Its first two missions belong to the guided start.
write("P0H0GameCommonBalance", for_newcomers(steep(newcomers, rockets[1], FIRST_STEPS[0][0]), [1, 1, *FIRST_GOALS[2:]]))
write("GameBaseValues", hangars)
hangars[2][1] = text(goal * FIRST_GOALS[0])
write("TutorialGameBaseValues", hangars)
write("TutorialGameCommonBalance", for_newcomers(steep(newcomers, rockets[1], FIRST_STEPS[0][0]), FIRST_GOALS))

def with_short_rounds(rows):
    times = [column for column, unit in enumerate(rows[1]) if unit == "seconds"]
    return [*rows[:2], *([text(float(cell) * FIRST_ROUNDS) if column in times else cell
                          for column, cell in enumerate(row)] for row in rows[2:])]


for crew in ("Engineer", "Deliverer", "Elevator"):
    rows = read(crew + "BaseValues")
    cost, load = (float(value) for value in rows[2][1:3])
    for row, scale in zip(rows[2:], scales):
        row[1:3] = text(cost * scale), text(load * scale)
    write(crew + "BaseValues", rows)
    first, common = rows[:3], read(crew + "CommonBalance")
    if crew != "Engineer":
        first[2] = [first[2][0], first[2][1], text(load * FIRST_ROUNDS)]
        common = with_short_rounds(common)
    write(f"Tutorial{crew}BaseValues", first)
    write(f"Tutorial{crew}CommonBalance", common)
