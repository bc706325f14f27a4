#!/usr/bin/env python3
"""Makes the tables of the seasons, in assets/seasons/NAME/balance.

What a floor costs is what a player has who looks in three times a day: he opens it at its time of the season.
Print how that comes out with --show. The prizes are written by hand, in databases/Season.json beside them."""
import sys
from pathlib import Path

SEASONS = Path(__file__).resolve().parents[2] / "assets/seasons"
HOUR = 3600
AWAY = 0.3  # what an hour away earns, compared with one of play

# floors: of each hangar. days: until its rocket flies, from its own start. Crews are (seconds a round, workers by
# band, price and load per level); `milestone` is what the load grows by at levels 25, 50, 100 ...
CREWS = {
    # Few and slow, with huge loads: each milestone is a feast.
    "frost": dict(floors=[5, 8, 11], days=[1, 6.5, 18], engineer=(0.8, 3.2, 1.2), workers=[1, 1, 2, 2, 3, 3, 3],
                  cost=1.16, load=1.07, milestone=3, elevator=(1.5, 5, 2.5), deliverer=(1.5, 7)),
    # Many and quick: steady growth, and floors in short steps.
    "grove": dict(floors=[4, 7, 13], days=[0.6, 6.5, 18], engineer=(0.4, 1.4, 0.6), workers=[2, 2, 3, 3, 3, 3, 3],
                  cost=1.13, load=1.068, milestone=1.5, elevator=(0.7, 3, 1.3), deliverer=(0.7, 4)),
}
BANDS = [0, 25, 50, 100, 200, 300, 400]
CASH = [0, 5, 5, 10, 10, 15, 15]
PER_FLOOR = (6, 4)  # price and load of the next floor's first level
BASE_PRICE = (12, 20, 20)
BASE_LOAD = (8, 40, 50)


def text(value):
    return f"{value:.3g}".replace("e+", "e")


class Crew:
    """Of the floors, the deliverers or the elevator: what it carries a second, and what the next level costs."""

    def __init__(self, price, load, seconds, workers, growth, milestone=1):
        self.price, self.load, self.seconds, self.workers = price, load, seconds, workers
        self.cost, self.gain = growth
        self.milestone = milestone
        self.level = 0

    def rate(self):
        band = sum(self.level >= level for level in BANDS) - 1
        return self.load * self.workers[band] / self.seconds

    def upgrade(self):
        self.level += 1
        self.price *= self.cost
        self.load *= self.gain * (self.milestone if self.level in BANDS else 1)


def play(season, number, scale):
    """The prices of a hangar's floors and of its payload."""
    floors, end = season["floors"][number], season["days"][number] * 24 * HOUR
    growth = season["cost"], season["load"]
    carriers = [Crew(BASE_PRICE[1] * scale, BASE_LOAD[1] * scale, sum(season["deliverer"]), season["workers"], (1.15, 1.12)),
                Crew(BASE_PRICE[2] * scale, BASE_LOAD[2] * scale, sum(season["elevator"]), [1] * 7, (1.15, 1.125))]

    def open_floor(floor):
        return Crew(BASE_PRICE[0] * scale * PER_FLOOR[0] ** floor, BASE_LOAD[0] * scale * PER_FLOOR[1] ** floor,
                    sum(season["engineer"]), season["workers"], growth, season["milestone"])

    crews, prices, money, now = [open_floor(0)], [], 0.0, 0.0
    for step in range(1, floors + 1):
        due = max(step * 180, end * (step / floors) ** 3.2)
        saving = now + (due - now) * 0.75
        while now < due:
            # A quarter of an hour of play every eight hours; the first hour and a half at one go.
            present = now < 1.5 * HOUR or now % (8 * HOUR) < 900
            wait = 10 if present else min(due - now, 8 * HOUR - now % (8 * HOUR))
            income = min(sum(crew.rate() for crew in crews), *(crew.rate() for crew in carriers))
            money += income * wait * (1 if present else AWAY)
            now += wait
            while now < saving:
                worst = min(carriers, key=Crew.rate)
                best = min(crews, key=lambda crew: crew.price / crew.rate())
                wanted = best if sum(crew.rate() for crew in crews) < worst.rate() else worst
                if wanted.price > money:
                    break
                money -= wanted.price
                wanted.upgrade()
        prices.append(money)
        money = 0
        if step < floors:
            crews.append(open_floor(step))
    return prices, [crew.level for crew in crews]


def write(folder, name, header, rows):
    lines = [header, header] + [",".join(str(value) for value in row) for row in rows]
    (folder / f"{name}.csv").write_text("\n".join(lines) + "\n")


def main():
    for name, season in CREWS.items():
        folder = SEASONS / name / "balance"
        folder.mkdir(parents=True, exist_ok=True)
        scale, scales = 1.0, []
        for number, floors in enumerate(season["floors"]):
            scales.append(scale)
            prices, levels = play(season, number, scale)
            if "--show" in sys.argv:
                print(name, number, [text(price) for price in prices], levels)
            write(folder, f"P1000H{number}SeasonGameCommonBalance", "floor,price; the last one is the payload's",
                  [(floor, text(price)) for floor, price in enumerate([0] + prices)])
            # What is left over from the last hangar is a good start in the next one, and no more.
            scale = prices[-1] / 200
        write(folder, "SeasonGameBaseValues", "hangar,floors,name,unused,research price,season",
              [(f"P1000H{number}", floors, f"Main/season_{name}_{number + 1}", 0, text(scales[number]), f"Main/season_{name}")
               for number, floors in enumerate(season["floors"])])

        load, trip, unload = season["engineer"]
        write(folder, "SeasonEngineerCommonBalance", "from level,load,trip,unload,workers,price per level,load per level,load once,cash",
              [(level, load, trip, unload, season["workers"][i], season["cost"], season["load"], season["milestone"] if level else 1, CASH[i])
               for i, level in enumerate(BANDS)])
        load, trip, unload = season["elevator"]
        write(folder, "SeasonElevatorCommonBalance", "from level,load,trip,unload,price per level,load per level,cash",
              [(level, load, trip, unload, 1.15, 1.125, CASH[i]) for i, level in enumerate(BANDS)])
        load, trip = season["deliverer"]
        write(folder, "SeasonDelivererCommonBalance", "from level,load,trip,price per level,load per level,workers,cash",
              [(level, load, trip, 1.15, 1.12, season["workers"][i], CASH[i]) for i, level in enumerate(BANDS)])
        for kind, price, load in zip(("Engineer", "Deliverer", "Elevator"), BASE_PRICE, BASE_LOAD):
            per_floor = PER_FLOOR if kind == "Engineer" else ()
            write(folder, f"Season{kind}BaseValues", "hangar,price,load,price per floor,load per floor",
                  [(f"P1000H{number}", text(price * scale), text(load * scale), *per_floor) for number, scale in enumerate(scales)])


if __name__ == "__main__":
    main()
