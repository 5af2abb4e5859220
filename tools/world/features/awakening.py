"""Deeds that wake heroes who came late: the first star for one fight at their side."""
from books import HERO_IDS, HEROES

LEAST_LEVEL = 65
BOSSES = [f'{area}{dungeon}08' for area in (1, 2, 3) for dungeon in (1, 2, 3)]


def tables():
    guests = [hero for hero in HEROES if hero['id'] in HERO_IDS]
    return {'hero_awake_task': {
        f'{HERO_IDS[hero["id"]]}{hero["star"]}': {'id': f'{HERO_IDS[hero["id"]]}{hero["star"]}', 'hero_id': str(HERO_IDS[hero['id']]), 'star': hero['star'], 'type': 'MAINLINE',
                                                  'mainline_level_id': BOSSES[n % len(BOSSES)], 'need_level': LEAST_LEVEL}
        for n, hero in enumerate(guests)}}
