"""The campaign: mainline, mainline_area, dungeons, levels and spawn.

Strength, prices and rewards come from ../economy/guide/campaign.json; names of lands from world.md, those of levels from levels.json.
"""
import re

from books import HERE, HERO_IDS, IDS, MONSTERS, book, boss_id, guide_path, read
from items import gear_for_level, is_scarce

GUIDE = read(guide_path('campaign'))
LEVELS = book('levels')
SCENES = {'1': 'meadow', '2': 'autumn_forest', '3': 'swamp', '4': 'desert_ruin', '5': 'snow_pass', '6': 'lava_cave', '7': 'harvest_fair', '8': 'thunder_lawn',
          '9': 'the_hush', '10': 'star_bridge'}
PATHS = {'1': 'pingyuanhuangmo', '2': 'youansenlin', '3': 'shuijingdigong', '4': 'saltglass', '5': 'frostfork', '6': 'rongyanshandi', '7': 'applefell',
         '8': 'thunderlawn', '9': 'hush', '10': 'starbridge'}   # pictures of the level map; each dungeon lies in another part of its land
RUNES_FROM = 42
BORDERS = {1: 1, 2: 5}
GEAR_WEIGHTS = {'9': 2, '10': 2}                                                           # the last set is what a team waits for longest
DRAWS = {1: 2, 2: 4}                                                                        # drops of one win

# Whose invitation the boss keeps: in the first land of somebody whom the player doesn't know yet.
INVITES = {
    '11': 'bear_warden', '12': 'druid_m', '13': 'berserker_m',
    '21': 'cat_thief_f', '22': 'knight_m', '23': 'fox_scout_f',
    '31': 'star_seer_f', '32': 'captain_m', '33': 'bishop_m',
    '41': 'dwarf_axeman', '42': 'jester_m', '43': 'ranger_m',
    '51': 'shield_maiden_f', '52': 'frost_witch_f', '53': 'duelist_f',
    '61': 'lizard_lancer', '62': 'flame_dancer_m', '63': 'elf_archer_f',
    '71': 'turtle_monk', '72': 'winged_healer_f', '73': 'wizard_m',
    '81': 'sun_priestess_f', '82': 'shadow_f', '83': 'reaper_m',
    '91': 'frost_witch_f', '92': 'star_seer_f', '93': 'duelist_f',
    '101': 'elf_archer_f', '102': 'sun_priestess_f', '103': 'reaper_m',
}
JOINS = {'1102': 'cat_thief_f', '1104': 'fox_scout_f', '1108': 'star_seer_f', '1208': 'bishop_m'}

# What the first clears of the first two dungeons give to wear: soon after a friend has come, his weapon.
FIRST_FINDS = {
    '1101': 'warrior', '1103': 'rogue', '1105': 'archer', '1106': 'guardian', '1107': 'armour',
    '1201': 'mage', '1203': 'helm', '1205': 'armour', '1206': 'boots', '1207': 'ring',
}


def boss_figure(dungeon):
    return next(monster['id'] for monster in MONSTERS for boss in monster.get('bosses', ()) if boss['dungeon'] == dungeon)


def names():
    """Names of areas and dungeons, as world.md tells them."""
    text = (HERE / 'world.md').read_text(encoding='utf-8')
    return dict(re.findall(r'^\| (\d+) ([^|]+?) \| `', text, re.M)), dict(re.findall(r'`(\d\d\d?)` ([^:`|\n]+?): ', text))


def wave(level, row):
    """Whom the level's little story is about stands last: his face is on the map, and of him the level's window tells."""
    ids = [str(IDS[name]) for name in LEVELS[level]['foes']]
    return ids + [str(boss_id(row['dungeon_id']))] if row['type'] == 2 else ids


def gear_in(row):
    """What a player wears there; in the last two lands already the set that he will wear when he has seen them."""
    return gear_for_level(100 if row['area_id'] in GEAR_WEIGHTS else row['level'])


def first_pieces(level, row):
    """What the first clear gives to wear."""
    if row['dungeon_id'] in ('11', '12'):
        return [f'kitchen_{FIRST_FINDS[level]}', '1'] if level in FIRST_FINDS else []
    gear = gear_in(row)
    n = int(level) % 100 + 3 * int(row['dungeon_id'])
    return [gear[n % len(gear)], '1'] + [gear[(n + 5) % len(gear)], '1'] * (not is_scarce(row['level']))


def drops(level, row):
    """Triples of item, count and weight; a win draws from them two or four times."""
    keepsake = str(5031 + min(6, 1 + row['level'] // 10))
    gear = gear_in(row)[int(level) % 2::2] if is_scarce(row['level']) else gear_in(row)
    gems = ('GHP1', 'GATK1', 'GPHD1', 'GMAD1')
    return [keepsake, '1' if row['level'] < 30 else '2', '35', '5001', str(2 + row['level'] // 12), '40', *(part for item in gear for part in (item, '1', str(GEAR_WEIGHTS.get(row['area_id'], 1)))),
            *(part for gem in gems for part in (gem, '1', '1')), '5004', '2', '17',
            *(('5100', '10', '12') if row['level'] >= RUNES_FROM else ())]


def level_row(level, row):
    hero = INVITES[row['dungeon_id']]
    common = drops(level, row)
    shown = [f'invite_{hero}'] * (row['type'] == 2) + common[::3]
    made = {key: row[key] for key in ('area_id', 'dungeon_id', 'type', 'level', 'need_stamina', 'free_times', 'max_battle_time', 'money', 'actor_exp', 'hero_exp')}
    return {'id': level} | made | {
        'name': f's_level_{level}', 'desc': f's_level_{level}_desc', 'spawn_id': level, 'map': SCENES[row['area_id']] + ('' if row['dungeon_id'][-1] == '1' else '-' + row['dungeon_id'][-1]),
        'camera': ['side_45', 'side' if row['level'] < 4 else 'arena_side'],  # a few fighters look lost in a wide view
        'icon': boss_figure(row['dungeon_id']) if row['type'] == 2 else LEVELS[level]['foes'][-1], 'border': BORDERS[row['type']], 'common_drop': common, 'drop_draws': DRAWS[row['type']], 'drop_item_ids': shown,
        'hero_stone': f'invite_{hero}' if row['type'] == 2 else '', 'first_pass_items': first_pieces(level, row),
        'first_pass_diamonds': 5 if row['type'] == 2 else 0, 'first_pass_hero': str(HERO_IDS[JOINS[level]]) if level in JOINS else '',
    }


def spawn_row(level, row):
    heros = wave(level, row)
    return {'id': level, 'heros': heros, 'monster_id': heros[-1], 'monster_factor': row['monster_factor'], 'dist': 20}


def tables():
    levels = {level: row for level, row in GUIDE.items() if row['dungeon_id'] in INVITES}
    areas = {area: {'id': area, 'name': f's_area_{area}', 'dungeon_ids': [dungeon for dungeon in INVITES if dungeon[:-1] == area]} | {
        f'star_rewards_{kind}_{n}': value for n, (diamonds, stamps) in enumerate(((20, '5'), (30, '10'), (50, '15')), 1)
        for kind, value in (('items', ['5021', stamps]), ('money', 0), ('diamonds', diamonds))} for area in SCENES}
    dungeons = {dungeon: {'id': dungeon, 'name': f's_dungeon_{dungeon}', 'icon': boss_figure(dungeon), 'bg': f'{PATHS[dungeon[:-1]]}-{dungeon[-1]}', 'is_close': False,
                          'activate_level': levels[f'{dungeon}01']['activate_level'], 'level_ids': [level for level in levels if level[:-2] == dungeon]}
                for dungeon in INVITES}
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
