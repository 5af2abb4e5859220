"""Gifts for members of the platform's club: walks and lunches, things that also have a price."""
PEBBLE, FEATHER, COMPASS, HARVEST, LUNCH = '5057', '5058', '5059', 'buff_harvest', 'buff_lunch'

# By level of membership.
DAILY = {1: (PEBBLE, 4), 2: (PEBBLE, 6), 3: (PEBBLE, 6, FEATHER, 2), 4: (PEBBLE, 8, FEATHER, 3), 5: (FEATHER, 4, COMPASS, 2),
         6: (FEATHER, 4, COMPASS, 3, HARVEST, 1), 7: (FEATHER, 6, COMPASS, 4, LUNCH, 1)}
NOVICE = (COMPASS, 10, HARVEST, 2, LUNCH, 1)
YEAR = (COMPASS, 2)

# By the player's level.
LEVELS = {10: (PEBBLE, 20), 20: (FEATHER, 15), 30: (COMPASS, 12), 40: (COMPASS, 15, HARVEST, 1), 50: (COMPASS, 18, HARVEST, 2),
          60: (COMPASS, 20, LUNCH, 2), 70: (COMPASS, 25, HARVEST, 2, LUNCH, 2), 80: (COMPASS, 30, HARVEST, 3, LUNCH, 3)}


def gift(pairs):
    return {'reward': [str(part) for part in pairs]}


def tables():
    return {'yellow_daily': {str(level): {'level': level} | gift(pairs) for level, pairs in DAILY.items()},
            'yellow_novice': {'1': gift(NOVICE)},
            'yellow_year_vip': {'1': gift(YEAR)},
            'yellow_level': {str(level): {'level': level} | gift(pairs) for level, pairs in LEVELS.items()}}
