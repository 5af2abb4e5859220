"""Tables of the other modes: Chair Tower, Pie Watch, No-Nap March and what friends do for each other."""
import re

import skills_monsters
from books import HERE, HERO_IDS, HEROES, IDS, MONSTERS, bonus, boss_id, guide_path, read
from effects import WHOLE_BATTLE

TOWER, WATCH, FIGHTERS = (read(guide_path(name)) for name in ('tower', 'endless', 'heroes'))
SCENES = ('desert_ruin', 'snow_pass', 'lava_cave', 'star_bridge')
# Who stands on all floors and in all waves. One more changes nearly every line-up, and "bench tune" has found the strength of each floor by itself.
CROWD = ('green_slime tusk_boar grey_wolf spotted_shroom death_cap goblin_raider goblin_bomber goblin_shaman bog_ogre hill_cyclops rock_golem '
         'bone_soldier bone_archer bone_mage chest_mimic dark_knight fire_imp flame_spirit frost_spirit salt_trader snow_sentry hot_kettle '
         'proud_baker storm_bumble hush_candle empty_chair').split()
FRONT = {name for name in CROWD if skills_monsters.BUILD[name][0] in (skills_monsters.TANK, skills_monsters.WARRIOR, skills_monsters.ROGUE)}
IN_FRONT = 3
BOSSES = ('13', '21', '32', '43', '52', '62', '71', '82', '93', '102')
PRIZES = {'gem quality 1': 'GHP1', 'halo dust': '5045', 'postage stamp': '5021', 'yawn stone': '5040', 'money': '5060', 'diamond': '5019'}


def crowd(seed, count, boss=None):
    """Always the same guests for the same floor, four of six in front. Three who strike only from the first row find room there, the boss among them."""
    front, back = [name for name in CROWD if name in FRONT], [name for name in CROWD if name not in FRONT]
    behind = count // 3
    names = [front[(seed * 5 + 3 * i) % len(front)] for i in range(count - behind)] + [back[(seed * 3 + i) % len(back)] for i in range(behind)]
    close = [name for name in names if strikes_from(name) == 1]
    if len(close) + (boss is not None and strikes_from(kind_of(boss)) == 1) > IN_FRONT:
        others = [name for name in front if strikes_from(name) > 1 and name not in names]
        names[names.index(close[-1])] = others[seed % len(others)]
    return [str(IDS[name]) for name in names] + ([str(boss_id(boss))] if boss else [])


def strikes_from(name):
    """The last row from which this monster reaches its foes."""
    return FIGHTERS[str(skills_monsters.BUILD[name][0])]['formation_row']


def kind_of(boss):
    return next(monster['id'] for monster in MONSTERS if any(one['dungeon'] == boss for one in monster.get('bosses', ())))


def wave(key, seed, row, boss=None):
    heros = crowd(seed, row['monsters'] - (boss is not None), boss)
    return {'id': key, 'heros': heros, 'monster_id': heros[-1], 'monster_factor': row['monster_factor'], 'dist': 20}


def prizes(rewards):
    """The book counts in things; coins come in purses of 2,000."""
    return [part for name, count in rewards.items() for part in (PRIZES[name], str(max(1, round(count / 2000)) if name == 'money' else count))]


def tower():
    floors, waves = {}, {}
    for floor, row in TOWER.items():
        keys = list(row['waves'])
        for n, key in enumerate(keys):
            waves[key] = wave(key, int(floor) + 7 * n, row | {'monster_factor': row['waves'][key]}, BOSSES[int(floor) // 10 - 1] if int(floor) % 10 == 0 and n == 0 else None)
        floors[floor] = {'id': floor, 'level': row['level'], 'need_level': row['need_level'], 'need_stamina': row['need_stamina'], 'exp': row['exp'],
                         'map': SCENES[(int(floor) - 1) // 25], 'monster_quality': min(7, 1 + int(floor) // 15), 'formation': keys[0],
                         'formation_2': keys[1] if len(keys) > 1 else '', 'formation_3': keys[2] if len(keys) > 2 else '',
                         'rewards': prizes(row['rewards']), 'big_rewards': prizes(row['big_rewards'])}
    return floors, waves


def pie_watch():
    waves = {f'watch_{n}': wave(f'watch_{n}', int(n) + 3, row, BOSSES[int(n) // 10 - 1] if row['boss'] else None) for n, row in WATCH.items()}
    steps = {n: {'id': n, 'spawn_id': f'watch_{n}', 'wave_time': row['wave_time'], 'level': row['level'], 'score': row['score'], 'boss': row['boss']} for n, row in WATCH.items()}
    level = {'id': '1', 'monster': list(WATCH), 'manual_skills': ['watch_pepper', 'watch_lid', 'watch_tea'], 'items': ['GHP1', 'GATK1', '5100', '5040'], 'need_stamina': 0, 'map': 'meadow', 'max_battle_time': int(WHOLE_BATTLE)}
    return {'1': level}, steps, waves


def march():
    """Fifteen battles against teams like one's own; the server finds them."""
    return {str(n): {'id': n, 'activate_level': 20, 'map': SCENES[n % 4], 'max_battle_time': 180, 'camera': ['side_45', 'arena_side'], 'battle_base_score': 10 + 2 * n} for n in range(1, 16)}


def bonds():
    """Each pair of heroes once; the stronger friend's bonus grows with the weaker one's level."""
    rows, effects, texts = {}, {}, {}
    for hero in HEROES:
        for bond in hero['bonds']:
            first, second = sorted((HERO_IDS[hero['id']], HERO_IDS[bond['with']]))
            key = f'{first}{second}'
            effects[f'bond_{key}'] = {'id': f'bond_{key}', 'effect_type': 'ObjectNumeric', 'max_level': 10, 'keep_time': 0.0} | bonus(bond['bonus'], 0.004, 0.001)
            rows[key] = {'id': key, 'fetter_name': f's_bond_{key}', 'fetter_desc': f's_bond_{key}_desc', 'hero_id': str(first), 'trigger_hero_id': str(second), 'effect_id': f'bond_{key}'}
            texts |= {f's_bond_{key}': bond['name'], f's_bond_{key}_desc': bond['reason']}
    return rows, effects, texts


def friends():
    """The Hall of Friends, as world.md lists it."""
    text = (HERE / 'world.md').read_text(encoding='utf-8')
    line = re.search(r'\*\*Hall of Friends[^:]*:\*\* (.*)', text)[1]
    rows, effects, texts = {}, {}, {}
    for n, (name, members) in enumerate(re.findall(r'([A-Z][\w ]+): ([\w, ]+)', line), 1):
        key = str(n)
        effects[f'hall_{key}'] = {'id': f'hall_{key}', 'effect_type': 'ObjectNumeric', 'numeric_type': ('max_hp', 'attack')[n % 2], 'unit': 2, 'buff_type': 1,
                                  'base_value_added': 0.005, 'level_grow': 0.0005, 'max_level': 35, 'keep_time': 0.0}
        rows[key] = {'id': key, 'name': f's_hall_{key}', 'heros': [str(HERO_IDS[member]) for member in members.strip().split(', ')], 'effect_id': f'hall_{key}', 'start_q_level': 1}
        texts[f's_hall_{key}'] = name
    return rows, effects, texts


FLOORS, TOWER_WAVES = tower()
WATCHES, STEPS, WATCH_WAVES = pie_watch()
BONDS, BOND_EFFECTS, BOND_TEXTS = bonds()
HALL, HALL_EFFECTS, HALL_TEXTS = friends()


def tables():
    return {'babel': FLOORS, 'endless_level': WATCHES, 'endless_monster': STEPS, 'blood_battle': march(),
            'fetter': BONDS, 'hero_collection': HALL}


def spawns():
    return TOWER_WAVES | WATCH_WAVES


def effects():
    return BOND_EFFECTS | HALL_EFFECTS


def texts():
    return BOND_TEXTS | HALL_TEXTS
