"""Tables of the other modes: Chair Tower, Pie Watch, No-Nap March, invitations, the Lucky Pot and what friends do for each other."""
import re

from books import HERE, HERO_IDS, HEROES, IDS, MONSTER_IDS, boss_id, guide_path, read
from items import gear_for_level

TOWER, WATCH, DRAWS = (read(guide_path(name)) for name in ('tower', 'endless', 'lottery'))
SCENES = ('desert_ruin', 'snow_pass', 'lava_cave', 'star_bridge')
CROWD = [name for name in MONSTER_IDS if name not in ('king_slime', 'elder_treant', 'ogre_king', 'ember_drake', 'bone_lord')]
FRONT = {'green_slime', 'tusk_boar', 'grey_wolf', 'spotted_shroom', 'goblin_raider', 'bog_ogre', 'hill_cyclops', 'rock_golem', 'bone_soldier', 'chest_mimic', 'dark_knight', 'fire_imp'}
BOSSES = ('11', '12', '21', '22', '31', '32', '33', '41', '42', '51')
PRIZES = {'gem quality 1': 'GHP1', 'halo dust': '5045', 'postage stamp': '5021', 'yawn stone': '5040', 'money': '5060', 'diamond': '5019'}


def crowd(seed, count, boss=None):
    """Always the same guests for the same floor, four of six in front."""
    front, back = [name for name in CROWD if name in FRONT], [name for name in CROWD if name not in FRONT]
    behind = count // 3
    names = [front[(seed * 5 + 3 * i) % len(front)] for i in range(count - behind)] + [back[(seed * 3 + i) % len(back)] for i in range(behind)]
    return [str(IDS[name]) for name in names] + ([str(boss_id(boss))] if boss else [])


def wave(key, seed, row, boss=None):
    heros = crowd(seed, row['monsters'] - (boss is not None), boss)
    return {'id': key, 'heros': heros, 'monster_id': heros[-1], 'monster_factor': row['monster_factor'], 'dist': 20}


def prizes(rewards):
    """The book counts in things; coins come in purses of 2,000."""
    return [part for name, count in rewards.items() for part in (PRIZES[name], str(max(1, round(count / 2000)) if name == 'money' else count))]


def tower():
    floors, waves = {}, {}
    for floor, row in TOWER.items():
        teams = 3 if row['three_teams'] else 1
        keys = [f'tower_{floor}' if n == 0 else f'tower_{floor}_{n + 1}' for n in range(teams)]
        for n, key in enumerate(keys):
            waves[key] = wave(key, int(floor) + 7 * n, row, BOSSES[int(floor) // 10 - 1] if int(floor) % 10 == 0 and n == 0 else None)
        floors[floor] = {'id': floor, 'level': row['level'], 'need_level': row['need_level'], 'need_stamina': row['need_stamina'], 'exp': row['exp'],
                         'map': SCENES[(int(floor) - 1) // 25], 'monster_quality': min(7, 1 + int(floor) // 15), 'formation': keys[0],
                         'formation_2': keys[1] if teams == 3 else '', 'formation_3': keys[2] if teams == 3 else '',
                         'rewards': prizes(row['rewards']), 'big_rewards': prizes(row['big_rewards'])}
    return floors, waves


def pie_watch():
    waves = {f'watch_{n}': wave(f'watch_{n}', int(n) + 3, row, BOSSES[int(n) // 10 - 1] if row['boss'] else None) for n, row in WATCH.items()}
    steps = {n: {'id': n, 'spawn_id': f'watch_{n}', 'wave_time': row['wave_time'], 'level': row['level'], 'score': row['score'], 'boss': row['boss']} for n, row in WATCH.items()}
    level = {'id': '1', 'monster': list(WATCH), 'manual_skills': ['watch_pepper', 'watch_lid', 'watch_tea'], 'items': ['GHP1', 'GATK1', '5100', '5040'], 'need_stamina': 0, 'map': 'meadow', 'max_battle_time': 900}
    return {'1': level}, steps, waves


def march():
    """Fifteen battles against teams like one's own; the server finds them."""
    return {str(n): {'id': n, 'activate_level': 20, 'map': SCENES[n % 4], 'max_battle_time': 180, 'camera': ['side_45', 'arena_side'], 'battle_base_score': 10 + 2 * n} for n in range(1, 16)}


def invitations():
    stars = {star: [str(HERO_IDS[hero['id']]) for hero in HEROES if hero['star'] == star] for star in (1, 2, 3)}
    shared = {key: {'id': key, 'name': f's_lottery_{key}', 'desc': f's_lottery_{key}_desc', 'consec_discount': row['consec_discount'], 'need_currency': row['need_currency'],
                    'need_money': 0, 'need_diamond': row['need_currency'] if row['paid_in'] == 'diamonds' else 0, 'need_item': '5021' if key == '10' else '',
                    'currency': 3 if key == '10' else 2, 'free_cd': {'2': 1440, '10': 10}.get(key, 0), 'show_vip_level': 0, 'vip_level': 0} for key, row in DRAWS.items()}
    for key, row in shared.items():
        # Heroes by stars, then pieces and materials. The featured invitation names its hero first.
        row |= {'box_1': stars[3], 'box_2': stars[2], 'box_3': stars[1], 'box_4': stars[3][:1] if key == '4' else 'draw_pieces', 'box_5': 'draw_stones', 'box_6': 'draw_gems',
                'box_7': 'draw_keepsakes'}
    return shared


def lucky_pot():
    chances = (0.001, 0.01, 0.05, 0.2, 0.739)
    return {str(n): {'id': str(n), 'name': f's_pot_{n}', 'win_prob': chance, 'box': f'pot_{n}'} for n, chance in enumerate(chances)}


def groups():
    def triples(*pairs):
        return [part for item, count in pairs for part in (item, str(count), '1')]
    pieces = [(f'invite_{hero["id"]}', 18) for hero in HEROES]
    beads = ('GHP1', 'GATK1', 'GPHD1', 'GMAD1')
    stock = {
        'draw_pieces': triples(*pieces), 'draw_stones': triples(('5040', 16)), 'draw_gems': triples(*((bead, 35) for bead in beads)),
        'draw_keepsakes': triples(*((str(5031 + n), 110) for n in range(1, 5))),
        'pot_0': triples(('5019', 500)), 'pot_1': triples(('5019', 100)), 'pot_2': triples(('5021', 10)), 'pot_3': triples(('5061', 1)), 'pot_4': triples(('5004', 2)),
        'stall_daily': triples(('5001', 10), ('5004', 20), ('5032', 10), ('5033', 10), ('5020', 10), ('5021', 2), ('5100', 20), *((bead, 2) for bead in beads), ('5050', 2), ('5057', 2)),
        'stall_fine': triples(*((item, 1) for item in gear_for_level(18)), ('5040', 5), ('5045', 5), *((f'invite_{hero["id"]}', 3) for hero in HEROES if hero['star'] == 1)),
    }
    return {name: {'id': name, 'category': 'icp', 'items': items} for name, items in stock.items()}


def bonds():
    """Each pair of heroes once; the stronger friend's bonus grows with the weaker one's level."""
    rows, effects, texts = {}, {}, {}
    for hero in HEROES:
        for bond in hero['bonds']:
            first, second = sorted((HERO_IDS[hero['id']], HERO_IDS[bond['with']]))
            key = f'{first}{second}'
            effects[f'bond_{key}'] = {'id': f'bond_{key}', 'effect_type': 'ObjectNumeric', 'numeric_type': bond['bonus'], 'unit': 2, 'buff_type': 1, 'base_value_added': 0.004,
                                      'level_grow': 0.001, 'max_level': 10, 'keep_time': 0.0}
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
    return {'babel': FLOORS, 'endless_level': WATCHES, 'endless_monster': STEPS, 'blood_battle': march(), 'lottery': invitations(), 'jackpot': lucky_pot(),
            'fetter': BONDS, 'hero_collection': HALL}


def spawns():
    return TOWER_WAVES | WATCH_WAVES


def effects():
    return BOND_EFFECTS | HALL_EFFECTS


def texts():
    return BOND_TEXTS | HALL_TEXTS | {
        's_lottery_2': 'Express Invitation', 's_lottery_2_desc': 'Ten of them always bring a hero.',
        's_lottery_10': 'Invitation by Post', 's_lottery_10_desc': 'One stamp each. Five a day are free.',
        's_lottery_4': 'Guest of the Week', 's_lottery_4_desc': 'One hero is much more likely to come.',
        's_pot_0': 'The whole pot', 's_pot_1': 'A big piece', 's_pot_2': 'A good spoonful', 's_pot_3': 'A small spoonful', 's_pot_4': 'Just a smell'}
