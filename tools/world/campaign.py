"""The campaign: mainline, mainline_area, dungeons, levels and spawn.

Strength, prices and rewards come from ../economy/guide/campaign.json; names of lands from world.md, those of levels from levels.json.
"""
import re

from books import HERE, HERO_IDS, IDS, MONSTERS, book, boss_id, guide_path, read
from items import gear_for_level

GUIDE = read(guide_path('campaign'))
LEVELS = book('levels')
SCENES = {'1': 'meadow', '2': 'autumn_forest', '3': 'swamp', '4': 'desert_ruin', '5': 'snow_pass', '6': 'lava_cave', '7': 'harvest_fair', '8': 'thunder_lawn',
          '9': 'the_hush', '10': 'star_bridge'}
PATHS = {'1': 'pingyuanhuangmo-1', '2': 'youansenlin-1', '3': 'shuijingdigong-1', '4': 'saltglass-1', '5': 'frostfork-1', '6': 'rongyanshandi-1', '7': 'applefell-1',
         '8': 'thunderlawn-1', '9': 'hush-1', '10': 'starbridge-1'}                                   # backgrounds of the level map
RUNES_FROM = 42
BORDERS = {1: 1, 2: 5}
DRAWS = {1: 2, 2: 4}                                                                        # drops of one win

# Who lives where, those in front first; and whose invitation the boss keeps: in the first land of somebody whom the player doesn't know yet.
LANDS = {
    '11': (('tusk_boar', 'green_slime'), (), 'bear_warden'),
    '12': (('goblin_raider', 'tusk_boar'), ('goblin_bomber',), 'druid_m'),
    '13': (('green_slime', 'spotted_shroom'), ('goblin_shaman',), 'berserker_m'),
    '21': (('grey_wolf', 'spotted_shroom'), ('goblin_bomber',), 'cat_thief_f'),
    '22': (('spotted_shroom', 'green_slime'), ('death_cap',), 'knight_m'),
    '23': (('grey_wolf', 'tusk_boar', 'spotted_shroom'), ('death_cap',), 'fox_scout_f'),
    '31': (('goblin_raider', 'bog_ogre'), ('goblin_bomber', 'goblin_shaman'), 'star_seer_f'),
    '32': (('bog_ogre', 'green_slime'), ('goblin_shaman', 'frost_spirit'), 'captain_m'),
    '33': (('goblin_raider', 'bog_ogre', 'chest_mimic'), ('goblin_shaman', 'fire_imp'), 'bishop_m'),
    '41': (('bone_soldier', 'tusk_boar'), ('bone_archer',), 'dwarf_axeman'),
    '42': (('goblin_raider', 'chest_mimic'), ('goblin_bomber',), 'jester_m'),
    '43': (('bone_soldier', 'rock_golem'), ('bone_archer', 'goblin_shaman'), 'ranger_m'),
    '51': (('hill_cyclops', 'grey_wolf'), ('frost_spirit',), 'shield_maiden_f'),
    '52': (('bone_soldier', 'chest_mimic'), ('frost_spirit', 'bone_mage'), 'frost_witch_f'),
    '53': (('dark_knight', 'bone_soldier'), ('frost_spirit', 'bone_archer'), 'duelist_f'),
    '61': (('fire_imp', 'goblin_raider'), ('flame_spirit',), 'lizard_lancer'),
    '62': (('fire_imp', 'rock_golem'), ('flame_spirit', 'goblin_bomber'), 'flame_dancer_m'),
    '63': (('fire_imp', 'dark_knight'), ('flame_spirit', 'goblin_shaman'), 'elf_archer_f'),
    '71': (('spotted_shroom', 'bog_ogre'), ('death_cap', 'goblin_bomber'), 'turtle_monk'),
    '72': (('tusk_boar', 'bog_ogre'), ('goblin_shaman',), 'winged_healer_f'),
    '73': (('bog_ogre', 'hill_cyclops'), ('goblin_shaman', 'goblin_bomber'), 'wizard_m'),
    '81': (('hill_cyclops', 'green_slime'), ('frost_spirit',), 'sun_priestess_f'),
    '82': (('green_slime', 'grey_wolf'), ('death_cap', 'goblin_shaman'), 'shadow_f'),
    '83': (('rock_golem', 'hill_cyclops'), ('frost_spirit', 'flame_spirit'), 'reaper_m'),
    '91': (('bone_soldier', 'dark_knight'), ('bone_archer',), 'frost_witch_f'),
    '92': (('bone_soldier', 'chest_mimic'), ('bone_mage',), 'star_seer_f'),
    '93': (('dark_knight', 'bone_soldier'), ('bone_mage', 'bone_archer'), 'duelist_f'),
    '101': (('chest_mimic', 'dark_knight'), ('frost_spirit', 'bone_archer'), 'elf_archer_f'),
    '102': (('chest_mimic', 'fire_imp'), ('flame_spirit', 'frost_spirit'), 'sun_priestess_f'),
    '103': (('dark_knight', 'rock_golem', 'bone_soldier'), ('bone_mage', 'goblin_shaman'), 'reaper_m'),
}
# Each later land has somebody whom the others lack: the level that introduces him, then every second one. The third dungeon has two of them.
GUESTS = {'4': ('salt_trader', 4104), '5': ('snow_sentry', 5104), '6': ('hot_kettle', 6104), '7': ('proud_baker', 7107), '8': ('storm_bumble', 8203),
          '9': ('hush_candle', 9104), '10': ('empty_chair', 10103)}
# Whom only single levels have, before the crowd of their land, so that a first evening isn't all boars and jellies. In the fifth just one
# boar is left to run for the archer who has joined before it.
VISITORS = {'1103': ('spotted_shroom',), '1104': ('goblin_raider', 'tusk_boar'), '1105': ('goblin_raider', 'spotted_shroom')}
JOINS = {'1102': 'cat_thief_f', '1104': 'fox_scout_f', '1108': 'star_seer_f', '1208': 'bishop_m'}


def boss_figure(dungeon):
    return next(monster['id'] for monster in MONSTERS for boss in monster.get('bosses', ()) if boss['dungeon'] == dungeon)


def names():
    """Names of areas and dungeons, as world.md tells them."""
    text = (HERE / 'world.md').read_text(encoding='utf-8')
    return dict(re.findall(r'^\| (\d+) ([^|]+?) \| `', text, re.M)), dict(re.findall(r'`(\d\d\d?)` ([^:`|\n]+?): ', text))


def guests(level, row):
    if level in VISITORS:
        return list(VISITORS[level])
    name, first = GUESTS.get(row['area_id'], ('', 0))
    if not name or int(level) < first or (int(level) - first) % 2:
        return []
    return [name] * (2 if row['dungeon_id'][-1] == '3' else 1)


def crowd(level, row):
    """Two in three stand in front; the mix changes from level to level."""
    front, back, _ = LANDS[row['dungeon_id']]
    count, n = row['monsters'], int(level) % 100
    behind = 0 if not back else count // 3
    team = [front[(i + n) % len(front)] for i in range(count - behind)] + [back[(i + n) % len(back)] for i in range(behind)]
    here = guests(level, row)
    return here + team[len(here):]


def face(level, row):
    """Who stands for a level in lists: its boss, who is new there, or one of the crowd, another one than for its neighbours if there is a choice."""
    if level in VISITORS:
        return VISITORS[level][0]
    kinds = sorted(set(crowd(level, row)))
    return boss_figure(row['dungeon_id']) if row['type'] == 2 else kinds[int(level) % len(kinds)]


def wave(level, row):
    ids = [str(IDS[name]) for name in crowd(level, row)]
    return ids + [str(boss_id(row['dungeon_id']))] if row['type'] == 2 else ids


def drops(row):
    """Triples of item, count and weight; a win draws from them two or four times."""
    keepsake = str(5031 + min(6, 1 + row['level'] // 10))
    gear = gear_for_level(row['level'])
    gems = ('GHP1', 'GATK1', 'GPHD1', 'GMAD1')
    return [keepsake, '1' if row['level'] < 30 else '2', '35', '5001', str(2 + row['level'] // 12), '40', *(part for item in gear for part in (item, '1', str(max(1, 4 * 2 // len(gear))))),
            *(part for gem in gems for part in (gem, '1', '1')), '5004', '2', '17',
            *(('5100', '5', '12') if row['level'] >= RUNES_FROM else ())]


def level_row(level, row):
    hero = LANDS[row['dungeon_id']][2]
    common = drops(row)
    gear = gear_for_level(row['level'])
    n = int(level) % 100 + 3 * int(row['dungeon_id'])
    shown = [f'invite_{hero}'] * (row['type'] == 2) + [common[0], '5001', gear[n % len(gear)], 'GHP1', '5004']
    made = {key: row[key] for key in ('area_id', 'dungeon_id', 'type', 'level', 'need_stamina', 'free_times', 'max_battle_time', 'money', 'actor_exp', 'hero_exp')}
    return {'id': level} | made | {
        'name': f's_level_{level}', 'desc': f's_level_{level}_desc', 'spawn_id': level, 'map': SCENES[row['area_id']],
        'camera': ['side_45', 'side' if row['level'] < 4 else 'arena_side'],  # a few fighters look lost in a wide view
        'icon': face(level, row), 'border': BORDERS[row['type']], 'common_drop': common, 'drop_draws': DRAWS[row['type']], 'drop_item_ids': shown,
        'hero_stone': f'invite_{hero}' if row['type'] == 2 else '', 'first_pass_items': [gear[n % len(gear)], '1', gear[(n + 5) % len(gear)], '1'],
        'first_pass_diamonds': 5 if row['type'] == 2 else 0, 'first_pass_hero': str(HERO_IDS[JOINS[level]]) if level in JOINS else '',
    }


def spawn_row(level, row):
    heros = wave(level, row)
    return {'id': level, 'heros': heros, 'monster_id': heros[-1], 'monster_factor': row['monster_factor'], 'dist': 20}


def tables():
    levels = {level: row for level, row in GUIDE.items() if row['dungeon_id'] in LANDS}
    areas = {area: {'id': area, 'name': f's_area_{area}', 'dungeon_ids': [dungeon for dungeon in LANDS if dungeon[:-1] == area]} | {
        f'star_rewards_{kind}_{n}': value for n, (diamonds, stamps) in enumerate(((20, '5'), (30, '10'), (50, '15')), 1)
        for kind, value in (('items', ['5021', stamps]), ('money', 0), ('diamonds', diamonds))} for area in SCENES}
    dungeons = {dungeon: {'id': dungeon, 'name': f's_dungeon_{dungeon}', 'icon': boss_figure(dungeon), 'bg': PATHS[dungeon[:-1]], 'is_close': False,
                          'activate_level': levels[f'{dungeon}01']['activate_level'], 'level_ids': [level for level in levels if level[:-2] == dungeon]}
                for dungeon in LANDS}
    return {'mainline': {'big_areas': list(areas)}, 'mainline_area': areas, 'dungeons': dungeons,
            'levels': {level: level_row(level, row) for level, row in levels.items()},
            'spawn': {level: spawn_row(level, row) for level, row in levels.items()}}


def texts():
    areas, dungeons = names()
    lines = {boss['dungeon']: boss['line'] for monster in MONSTERS for boss in monster.get('bosses', ())}
    made = {f's_area_{area}': name for area, name in areas.items()} | {f's_dungeon_{dungeon}': name for dungeon, name in dungeons.items()}
    for level, row in LEVELS.items():
        made |= {f's_level_{level}': row['name'], f's_level_{level}_desc': row.get('text') or lines[level[:-2]]}
    return made


def sources(items, levels):
    """Where each item is found: in every dungeon the level that most likely drops it. Other things come as rewards."""
    chances = {}
    for level, row in levels.items():
        drops = row['common_drop']
        weights = [int(weight) for weight in drops[2::3]]
        for item, weight in zip(drops[::3], weights):
            best = chances.setdefault(item, {})
            best[row['dungeon_id']] = max(best.get(row['dungeon_id'], (0, '')), (weight / sum(weights), level), key=lambda found: found[0])
    for item, row in items.items():
        if item in chances:
            row['drop_levels'] = {level: {'level_id': level} for _, level in chances[item].values()}
        elif row['type'] != 4:
            row['drop_source_list'] = ['2', 's_source_rewards']
