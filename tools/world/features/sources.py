"""Where things come from that neither a level nor a shop has: the screens that make them or give them away."""
import re

import files
from books import HERE, ITEMS, read
from items import BOXES, USES, groups, row_id

NAMES = {'UpgradeGemUI': 'Gem workshop', 'MakeRuneUI': 'Rune workshop', 'SignInUI': 'Sign-in', 'AchievementUI': 'Achievements', 'MaterialShopUI': 'Spare Shelf'}


def givers(features):
    """Screens and what they give, the nearest first."""
    far = {key: row for key, row in features['quests'].tables()['task'].items() if '_' in key}
    return {'AchievementUI': far, 'DailyTaskUI': features['quests'].tables(), 'SignInUI': features['sign_in'].tables()['signin_list'],
            'MaterialShopUI': features['shops'].shelves()['spare_shelf'], 'AlchemyUI': list(features['town'].tables()['alchemy']), 'WorldMapUI': read(files.TABLES / 'land/world_map.json')}


def ways():
    features = dict(files.features(HERE))
    made = {row_id(item): f'UpgradeGemUI:{row_id(item)[:-1]}{item["quality"] - 1}' for item in ITEMS if item['type'] == 6 and item['quality'] > 1}
    made |= {f'{item["id"]}_{level}': 'MakeRuneUI' for item in ITEMS if item['type'] == 7 for level in range(1, 9)}
    for screen, rows in givers(features).items():
        for item in re.findall(r"'(\w+)'", str(rows)):
            made.setdefault(item, screen)
    # What is in a box is found where the box is.
    for box, group in BOXES.items():
        for item in groups()[group]['items'][::3]:
            if box in made:
                made.setdefault(item, made[box])
    made |= {item: 'WorldMapUI' for item, use in USES.items() if 'buy_price_diamond' in use}
    # Where a shop has it, only the shelf is told besides: its offers change, too.
    in_shops, shelf = features['shops'].ways(), features['shops'].shelves()['spare_shelf']['items'][::3]
    return {item: ['3', screen] for item, screen in made.items() if item not in in_shops} | {item: ['3', 'MaterialShopUI'] for item in shelf if item in in_shops}


def texts():
    return {f's_ui_show_{screen}': name for screen, name in NAMES.items()}
