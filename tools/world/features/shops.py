"""The shops, what lies on their shelves and what it is worth; the malls that show shops as tabs."""
from books import HEROES, HERO_IDS, guide_path, read
from items import ITEMS, KEEPSAKES, row_id

BOOK = read(guide_path('shops'))
WORTH = BOOK['worth in diamonds']                        # of one piece of a thing, at five levels
STAR_OF = {hero['id']: hero['star'] for hero in HEROES}
ELEMENTS = [row_id(item) for item in ITEMS if item['type'] == 6 and item['quality'] == 1]
BEADS = ('GHP1', 'GATK1', 'GPHD1', 'GMAD1')

# What a piece is of the things in the book of a day; 240 seconds cost a diamond. The last ones only save a few clicks.
PIECES = {'money': ('coins', 1), 'wood': ('wood', 1), 'water': ('wood', 1), 'crystal': ('wood', 1), '5061': ('coins', 10_000), '5062': ('stamina', 30), '5063': ('stamina', 120),
          '5001': ('energy', 20), '5002': ('energy', 100), '5003': ('energy', 500), '5040': ('stones', 1), '5045': ('halo', 1), '5100': ('rune', 1)}
PIECES |= {f'invite_{hero}': ('pieces', 1) for hero in HERO_IDS} | dict.fromkeys(KEEPSAKES, ('keepsakes', 1)) | dict.fromkeys(ELEMENTS, ('gem', 1))
PIECES |= {item['id']: ('gear', 1) for item in ITEMS if item['type'] == 2}
FIXED = {'5041': 1, '5042': 2, '5043': 4, '5044': 25, 'piece_star': 0.4, 'piece_table': 0.4,
         '5051': 7.5, '5052': 30, '5054': 1.25, '5055': 7.5, '5058': 3.75, '5059': 7.5, '5053': 120, '5056': 30, '5022': 40, 'ticket_luck': 10, 'advice_page': 0.5, 'advice_book': 5,
         'brew_mushroom': 2, 'brew_herb': 10, 'brew_egg': 40,
         '5046': 4, '5047': 1, '5048': 2, '5021': 20, '5050': 1.25, '5057': 1.25, '5020': 0.25, '5004': 0.5}

# Level, currency, and by shelf: how many goods lie there and at which share of their worth, in percent.
SHOPS = {
    'goblin': (1, 1, {'stall_daily': (8, 90), 'stall_fine': (4, 100)}),
    'honor': (12, 4, {'shelf_pieces': (7, 100), 'shelf_stones': (1, 100)}),
    'blood_battle_shop': (20, 11, {'shelf_pieces': (4, 100), 'shelf_keepsakes': (4, 100)}),
    'world_boss_shop': (35, 12, {'shelf_pieces': (3, 100), 'shelf_gems': (2, 100), 'shelf_halo': (1, 100), 'shelf_stones': (1, 100), 'shelf_keepsakes': (1, 100)}),
    'guild': (22, 13, {'shelf_pieces': (4, 100), 'shelf_halo': (1, 100), 'shelf_keepsakes': (2, 100), 'shelf_stones': (1, 100)}),
    'king': (52, 14, {'shelf_pieces': (3, 100), 'shelf_gems': (2, 100), 'shelf_halo': (1, 100), 'shelf_stones': (1, 100), 'shelf_keepsakes': (1, 100)}),
    'endless': (18, 15, {'shelf_gems': (7, 100), 'shelf_runes': (1, 100)}),
}
THING_OF_SHOP = {'honor': 'stones', 'blood_battle_shop': 'pieces', 'guild': 'pieces', 'endless': 'gem'}


def points_of_a_diamond(shop):
    """The book prices one thing of each mode's shop; all others follow from their worth. Shops without a price sell at worth."""
    thing = THING_OF_SHOP.get(shop)
    return round(BOOK[shop][thing] / WORTH[thing]['level 60'], 2) if thing else 1


def shops():
    """ig_group: shelf, number of goods drawn, price in percent of worth. What lies on a fine shelf costs diamonds."""
    return {name: {'id': name, 'name': f's_shop_{name}', 'open_level': level, 'vip_open_level': 99, 'currency': currency, 'points': points_of_a_diamond(name),
                   'refresh_time': [6, 12, 18, 22], 'refresh_cost': [20, 20, 40, 60, 80], 'refresh_currency': 2,
                   'ig_group': [str(part) for shelf, (goods, percent) in shelves.items() for part in (shelf, goods, percent)],
                   'ig_currency': [2 if shelf == 'stall_fine' else currency for shelf in shelves]}
            for name, (level, currency, shelves) in SHOPS.items()}


def malls():
    """The merchant's stall leads to all shops; the others are opened by their modes and show only themselves."""
    return {name: {'shop_list': list(SHOPS) if name == 'goblin' else [name]} for name in SHOPS}


def shelves():
    def triples(*pairs):
        return [part for item, count in pairs for part in (item, str(count), '1')]
    pieces = [f'invite_{hero}' for hero in HERO_IDS]
    gear = [(item['id'], 1) for item in ITEMS if item['type'] == 2]
    stock = {
        'stall_daily': triples(('5001', 10), ('5004', 20), ('5032', 10), ('5033', 10), ('5020', 10), ('5021', 2), ('5100', 20), ('5046', 2), ('5047', 10), ('5048', 5), *((bead, 2) for bead in BEADS), ('5050', 2), ('5057', 2),
                               ('5041', 10), ('5042', 10), ('5043', 5), ('brew_mushroom', 2), ('brew_herb', 1)),
        'stall_fine': triples(*gear, ('5040', 5), ('5045', 5), ('5044', 1), ('piece_star', 10), ('piece_table', 10), ('5051', 2), ('5052', 1), ('5055', 2), ('5059', 2), ('5053', 1), ('5056', 1), ('5022', 1), ('5063', 1),
                              ('ticket_luck', 1), ('advice_page', 10), ('advice_book', 2), ('brew_egg', 1),
                              *((item, 3) for item in pieces if STAR_OF[item.removeprefix('invite_')] == 1)),
        'shelf_pieces': triples(*((item, 2) for item in pieces)), 'shelf_stones': triples(('5040', 2)), 'shelf_halo': triples(('5045', 4)),
        'shelf_keepsakes': triples(*((item, 10) for item in KEEPSAKES)), 'shelf_gems': triples(*((gem, 2) for gem in ELEMENTS)), 'shelf_runes': triples(('5100', 20)),
        'spare_shelf': triples(('5001', 20), ('5002', 5), ('5032', 15), ('5033', 15), ('5034', 15), ('5040', 3), ('5045', 4), ('5100', 30), ('5021', 3), ('5050', 4), ('5057', 4), ('5046', 2), ('5047', 10), ('5048', 5),
                               ('5041', 15), ('5042', 15), ('5043', 8), ('5044', 1), ('5054', 4), ('5058', 2)),
    }
    return {name: {'id': name, 'category': 'icp', 'items': items} for name, items in stock.items()}


def worth():
    rows = {item: {'diamonds': [round(value * amount, 6) for value in WORTH[thing].values()]} for item, (thing, amount) in PIECES.items()}
    return rows | {item: {'diamonds': [value] * 5} for item, value in FIXED.items()}


def tables():
    return {'shop': shops(), 'mall': malls(), 'item_group': shelves(), 'worth': worth()}


def ways():
    """Where a player finds these things, for those that no level drops."""
    stock, found = shelves(), {}
    for shop, (_, _, lying) in SHOPS.items():
        for shelf in lying:
            for item in stock[shelf]['items'][::3]:
                found.setdefault(item, {})[shop] = None
    return {item: [part for shop in list(names)[:3] for part in ('1', shop)] for item, names in found.items()}
