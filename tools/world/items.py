"""The table "item": names and pictures from items.json, numbers from ../economy."""
import re

from books import HERO_IDS, ITEMS, guide_path, read

GUIDE = read(guide_path('items'))
PROPERTY_OF = {'W': 'w', 'F': 'f', 'T': 't', 'E': 'e', 'H': 'h', 'D': 'd', 'P': 'p'}
SLOT_NAMES = {'BL': 'weapon (BL, BO, ST)', 'BO': 'weapon (BL, BO, ST)', 'ST': 'weapon (BL, BO, ST)', 'TR': 'TR (each of two)'}
RUNE_RATINGS = (5, 10, 16, 24, 34, 46, 60, 80)            # runes of ratings, by level

# What one piece gives or does; {0} in its text is the first number here.
USES = {
    '5001': dict(exp=20), '5002': dict(exp=100), '5003': dict(exp=500), '5004': dict(exp=100), '5005': dict(exp=500), '5006': dict(exp=2500), '5016': dict(exp=12000),
    '5031': dict(sale_get_money=500),
    '5019': dict(sale_get_diamond=1), '5070': dict(sale_get_diamond=50), '5060': dict(sale_get_money=2000), '5061': dict(sale_get_money=10000),
    '5062': dict(sale_get_stamina=30), '5063': dict(sale_get_stamina=120), '5064': dict(sale_get_wood=2000), '5065': dict(sale_get_water=2000),
    '5066': dict(sale_get_crystal=2000), '5022': dict(mins=480), '5023': dict(mins=60), '5050': dict(accelerate_mins=5), '5051': dict(accelerate_mins=30),
    '5052': dict(accelerate_mins=120), '5053': dict(accelerate_mins=480), '5054': dict(accelerate_mins=5), '5055': dict(accelerate_mins=30),
    '5056': dict(accelerate_mins=120), '5057': dict(accelerate_mins=5, buy_price_diamond=2),
    '5058': dict(accelerate_mins=15, buy_price_diamond=5), '5059': dict(accelerate_mins=30, buy_price_diamond=9),
    'advice_page': dict(exp=100), 'advice_book': dict(exp=1000), 'buff_harvest': dict(mins=480, buy_price_diamond=40), 'buff_lunch': dict(mins=480, buy_price_diamond=60),
}
KEEPSAKES = [str(n) for n in range(5032, 5036)]           # what the memories of young heroes ask for
SHOWN_VALUE = {'5022': 8}                                 # hours in the text, minutes in the row
BOXES = {'chest_wood': 'box_wood', 'chest_silver': 'box_silver', 'chest_gold': 'box_gold', 'chest_royal': 'box_royal', 'chest_parcel': 'box_silver',
         'chest_basket': 'box_wood', 'chest_egg': 'box_gold', 'brew_box_1': 'box_wood', 'brew_box_2': 'box_silver', 'brew_box_3': 'box_gold', 'guild_tin': 'box_silver'}
CHOICES = {'chest_gem': ['GHP3', '1', 'GATK3', '1', 'GPHD3', '1', 'GMAD3', '1']}

SALE = ('money', 'diamond', 'stamina', 'energy', 'wood', 'water', 'crystal', 'item')
GLITTER = {1: '', 2: '', 3: '5001', 4: '5001', 5: '5002', 6: '5002', 7: '5003'}
WHOLE = {'piece_star': 'whole_star', 'piece_table': 'whole_table'}


def row_id(item):
    return item.get('row', item['id'])


SETS = ('kitchen', 'market', 'gatehouse', 'harbour', 'starlight', 'giant', 'table')

# What besides the piece of the set below goes into a new one, by quality.
EXTRAS = {2: ('5041', 2), 3: ('5041', 5), 4: ('5042', 3), 5: ('piece_star', 6), 6: ('5043', 4), 7: ('piece_table', 10)}


def recipe(item):
    """Two of the same kind from the set below, and something that holds them together."""
    if item['quality'] == 1:
        return []
    below = item['id'].replace(SETS[item['quality'] - 1], SETS[item['quality'] - 2])
    extra, count = EXTRAS[item['quality']]
    return [below, '2', extra, str(count)]


def equipment(item):
    numbers = GUIDE[f'equipment quality {item["quality"]}']
    n_cp = numbers[SLOT_NAMES.get(item['category'], item['category'])]
    # Better pieces are taken apart: what is left of them holds no more than they would have given themselves.
    energy, glitter = (10, 20, 40, 80, 160, 320, 640)[item['quality'] - 1], GLITTER[item['quality']]
    parts = [glitter, str(max(1, energy // USES[glitter]['exp']))] if glitter else []
    return {'category': item['category'], 'slot': item['slot'], 'limit_level': numbers['limit_level'], 'n_cp': n_cp, 'skill': '', 'need_item': recipe(item), 'need_money': 200 * item['quality'] ** 2,
            'sale_get_money': 0 if parts else 60 * item['quality'] ** 2, 'sale_get_item': parts, 'exp': energy}


# What a gem or rune is for, small in front of its picture: those of one element or category look alike otherwise.
SIGNS = {'A': 'sword', 'D': 'round_shield', 'rune_bite': 'sword', 'rune_hurry': 'boots', 'rune_luck': 'horseshoe', 'rune_crust': 'round_shield', 'rune_calm': 'robe',
         'rune_dodge': 'feather', 'rune_heart': 'heart', 'rune_nap': 'hourglass', 'rune_gusto': 'energy'}


def gem(item):
    numbers = GUIDE[f'gem quality {item["quality"]}']
    line = item['category']
    if 'e_type' in item:
        side = {'A': 'atk_', 'D': 'def_'}[line[-1]]
        n_cp = {side + PROPERTY_OF[line[1]]: numbers[f'hero gem {line[-1]}'][f'{side}<element>']}
        picture = {'icon': f'pair:{item["icon"]}:{SIGNS[line[-1]]}'}
    else:
        n_cp, picture = numbers[line], {}
    return {'category': line, 'sub_type': line, 'gem_level': item['quality'], 'n_cp': n_cp, 'e_type': item.get('e_type', 0), 'need_crystal': 0, 'need_water': 0,
            'sale_get_money': 50 * item['quality'] ** 2} | {key: numbers[key] for key in ('need_money', 'need_wood', 'uninstall_need_money')} | picture


def runes(item):
    """One row for each of the eight levels."""
    for level in range(1, 9):
        numbers = GUIDE[f'rune level {level}']
        by_book = numbers[f'category {item["need_category"]}']
        prop = item['property']
        # A rune of one defence holds what the book gives to both.
        value = by_book[prop] * (2 if 'defense' in prop else 1) if prop in by_book else RUNE_RATINGS[level - 1]
        yield f'{item["id"]}_{level}', {'quality': level, 'sub_type': item['id'], 'need_category': item['need_category'], 'n_cp': {prop: value}, 'sale_get_money': 0} | {
            key: numbers[key] for key in ('compose_need_crystal', 'compose_need_money', 'decompose_crystal')} | {'uninstall_need_money': 100 * level, 'icon': f'pair:{item["icon"]}:{SIGNS[item["id"]]}'}


def plain_row(item):
    key = row_id(item)
    return {'id': key, 'name': f's_item_{key}', 'desc': f's_item_{key}_desc', 'icon': item['icon'], 'quality': item['quality'], 'type': item['type'],
            'sub_type': item.get('sub_type', ''), 'limit_level': 0, 'res_path': '', 'can_sale': False, 'is_hide': False, 'force_hide': False,
            'need_item': [], 'drop_source_list': [], 'sale_get_money': 0}


def special(item):
    key = row_id(item)
    if item['type'] == 4:
        return {'hero_id': str(HERO_IDS[item['hero_id']])}
    if key in WHOLE:
        return {'compose_need_count': 20, 'compose_group': WHOLE[key]}
    row = dict(USES.get(key, {}))
    if key in BOXES:
        row['ig_box'] = BOXES[key]
    if CHOICES.get(key):
        row |= {'special_box_item': CHOICES[key], 'special_box_diamond': 0}
    if key in ('EXP', 'HEXP', 'G'):
        row |= {'is_hide': True, 'force_hide': True}
    return row


def rows():
    made = {}
    for item in ITEMS:
        base = plain_row(item)
        if item['type'] == 7:
            made |= {key: base | {'id': key, 'name': f's_item_{key}'} | more for key, more in runes(item)}
        else:
            make = {2: equipment, 6: gem}.get(item['type'], special)
            made[base['id']] = base | make(item)
    for choice in ('chest_gear', 'chest_hero'):
        made[choice] |= {'special_box_diamond': 0, 'special_box_item': [part for key in offered(choice) for part in (key, '1' if choice == 'chest_gear' else '10')]}
    for row in made.values():
        # Only what gives something can be sold, used up or taken apart.
        row['can_sale'] = row.get('sub_type') == '2' or any(row.get(f'sale_get_{what}') for what in SALE)
    return made


def show_ways(rows, ways):
    """Leads to what no level drops, in place of the text that says nothing."""
    for item, steps in ways.items():
        if item not in rows or rows[item].get('drop_levels'):
            continue
        known = rows[item]['drop_source_list']
        rows[item]['drop_source_list'] = (known if known != ['2', 's_source_rewards'] else []) + steps


def offered(choice):
    if choice == 'chest_gear':
        return gear_for_level(32)
    return [f'invite_{name}' for name in HERO_IDS if name in ('shield_maiden_f', 'duelist_f', 'elf_archer_f', 'frost_witch_f', 'sun_priestess_f', 'reaper_m')]


def set_for_level(level):
    """The best quality of equipment that a hero of this level can wear."""
    return max(q for q in range(1, 8) if GUIDE[f'equipment quality {q}']['limit_level'] <= max(1, level))


def gear_for_level(level):
    return [item['id'] for item in ITEMS if item['type'] == 2 and item['quality'] == set_for_level(level)]


def is_scarce(level):
    """Whether few pieces are found there, see WORTH_OF_FEW in ../economy/stats.py."""
    return GUIDE[f'equipment quality {set_for_level(level)}']['first_clear'] == 1


def of_quality(quality, kind, some=None):
    return [row_id(item) for item in ITEMS if item['type'] == kind and item['quality'] == quality and (some is None or re.match(some, item['id']))]


def groups():
    """Contents of random boxes: pairs of item and count; each is as likely as the others."""
    stock = {
        'box_wood': ['5004', '5', '5001', '3', '5060', '1', '5020', '5', 'brew_mushroom', '2', 'GHP1', '1', 'GATK1', '1'],
        'box_silver': ['5005', '4', '5002', '2', '5061', '1', '5021', '2', '5040', '2', 'GHP2', '1', 'GATK2', '1', 'brew_herb', '2'],
        'box_gold': ['5006', '3', '5002', '6', '5061', '3', '5021', '5', '5040', '6', 'GHP3', '1', 'GATK3', '1', '5045', '6', 'brew_egg', '1'],
        'whole_star': [part for key in of_quality(5, 2, 'starlight') for part in (key, '1')],
        'whole_table': [part for key in of_quality(7, 2) for part in (key, '1')],
        'box_royal': ['5016', '3', '5003', '4', '5070', '4', '5040', '20', 'GHP4', '1', 'GATK4', '1', '5045', '20', 'chest_hero', '1'],
    }
    return {name: {'id': name, 'category': 'icp', 'items': [part for i in range(0, len(pairs), 2) for part in (*pairs[i:i + 2], '1')]} for name, pairs in stock.items()}


def value_in_text(key):
    return SHOWN_VALUE.get(key, next(iter(USES.get(key, {}).values()), None))


def texts():
    made = {}
    for item in ITEMS:
        key, value = row_id(item), value_in_text(row_id(item))
        made[f's_item_{key}_desc'] = item['desc'] if value is None else item['desc'].replace('{0}', f'{value:,}')
        if item['type'] == 7:
            made |= {f's_item_{key}_{level}': f'{item["name"]} {numeral}' for level, numeral in enumerate('I II III IV V VI VII VIII'.split(), 1)}
        else:
            made[f's_item_{key}'] = item['name']
    return made
