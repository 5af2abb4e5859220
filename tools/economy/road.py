"""What a player has on each day of his road: the server makes its neighbours from it.

One row for each player level, then some for the long time at the last one. Values are means of the six heroes
of the team and have fractions.
"""
import plain
from pace import INCOME, MAX_LEVEL, STORY, day_of, level_on, owned

LATE_DAYS = (110, 120, 140, 160, 200, 240, 300, 360, 420)

# Heroes owned by the end of a day, as planned; `bench -- days` tells how many a player of the real game has.
HEROES = ((0, 2), (0.1, 5), (0.2, 6), (1, 6), (2, 8), (4, 10), (10, 13), (14, 14), (21, 17), (28, 18), (42, 20), (60, 23), (80, 24))

# Levels of the campaign won by then, as planned.
CLEARED = ((0, 0), (0.21, 8), (0.37, 17), (0.53, 30), (1, 33), (2, 71), (3, 74), (4, 79), (5, 96), (7, 112), (10, 128), (14, 144),
           (21, 168), (28, 184), (42, 208), (56, 224), (80, 240))

SPARE_LEVEL = 0.7          # of the team's level: as far as the other heroes are raised

EARNED = ('coins', 'diamond', 'wood')   # what a day brings at that level

STARS_A_DAY = 10           # of the Noble Arena: seven fights, two in three won


def read(curve, day):
    """A curve of (day, value) points, read between them."""
    for (d0, v0), (d1, v1) in zip(curve, curve[1:]):
        if day <= d1:
            return v0 + (v1 - v0) * (day - d0) / (d1 - d0)
    return curve[-1][1]


def building(day):
    """Mean level of the castle's buildings: 7 after a week, 14 after a month, 30 after 15 weeks."""
    return min(30, max(1, 7 * (day / 7) ** 0.54))


def nobility(day):
    first = plain.feature()['ArenaUI']['limit_level'][0]
    stars, level = STARS_A_DAY * max(0, day - day_of(first)), 0
    for row in plain.nobility().values():
        if stars < row['need_stars'] or level == len(plain.nobility()) - 1:
            return level + min(0.99, stars / row['need_stars'])
        stars -= row['need_stars']
        level += 1


def rows():
    days = sorted({round(day_of(level), 4) for level in range(1, MAX_LEVEL + 1)} | set(LATE_DAYS))
    return {str(n): {'day': day, 'level': round(level_on(day), 3), 'heroes': round(read(HEROES, day), 2),
                     'spare_level': round(max(1, SPARE_LEVEL * level_on(day)), 2),
                     **{thing: round(owned(thing, day), 3) for thing in STORY},
                     **{thing: round(INCOME[thing](level_on(day))) for thing in EARNED},
                     'cleared': round(read(CLEARED, day), 1), 'building': round(building(day), 2), 'nobility': round(nobility(day), 2)}
            for n, day in enumerate(days)}
