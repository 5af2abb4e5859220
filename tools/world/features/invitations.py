"""Draws: what each can bring, how likely, and what it costs."""
from books import HEROES, HERO_IDS, guide_path, read
from items import KEEPSAKES

DRAWS = read(guide_path('lottery'))
STARS = {star: [str(HERO_IDS[hero['id']]) for hero in HEROES if hero['star'] == star] for star in (1, 2, 3)}
BEADS = ('GHP1', 'GATK1', 'GPHD1', 'GMAD1')

# In the order of the book's prizes. A list names heroes, a word names a group. Of the guest's boxes only he himself and his own pieces count.
BOXES = {
    '2': (STARS[3], STARS[2], STARS[1], 'express_pieces', 'express_stones', 'express_gems', 'express_keepsakes'),
    '10': (STARS[1], 'post_pieces', 'post_keepsakes', 'post_gems', 'post_stones'),
    '4': (STARS[3], 'guest_pieces', 'guest_stones'),
}
FIRST_BOX = {'4': 4}                                       # the client looks for the guest in box 4
FREE_MINUTES = {'2': 1440, '10': 10}


def draws():
    rows = {}
    for key, book in DRAWS.items():
        diamonds = book['paid_in'] == 'diamonds'
        first = FIRST_BOX.get(key, 1)
        chances = [round(float(prize.split('%')[0]) * 10) for prize in book['prizes'].values()]
        assert sum(chances) == 1000 and len(chances) == len(BOXES[key]), key
        rows[key] = {'id': key, 'name': f's_lottery_{key}', 'desc': f's_lottery_{key}_desc', 'consec_discount': book['consec_discount'], 'need_currency': book['need_currency'],
                     'need_money': 0, 'need_diamond': book['need_currency'] if diamonds else 0, 'need_item': '' if diamonds else '5021', 'currency': 2 if diamonds else 3,
                     'free_cd': FREE_MINUTES.get(key, 0), 'show_vip_level': 0, 'vip_level': 0, 'box_chance': [0] * (first - 1) + chances}
        rows[key] |= {f'box_{n}': box for n, box in enumerate(BOXES[key], first)}
    return rows


def groups():
    def group(name, items, count):
        return name, {'id': name, 'category': 'icp', 'items': [part for item in items for part in (item, str(count), '1')]}

    def pieces(*stars):
        return [f'invite_{hero["id"]}' for hero in HEROES if hero['star'] in stars]
    return dict([
        group('express_pieces', pieces(2, 3), 18), group('express_stones', ['5040'], 16), group('express_gems', BEADS, 35), group('express_keepsakes', KEEPSAKES, 110),
        group('post_pieces', pieces(1, 2), 4), group('post_stones', ['5040'], 3), group('post_gems', BEADS, 6), group('post_keepsakes', KEEPSAKES, 20),
        group('guest_pieces', pieces(3), 32), group('guest_stones', ['5040'], 30)])


def tables():
    return {'lottery': draws(), 'item_group': groups()}


def texts():
    return {
        's_lottery_2': 'Express Invitation', 's_lottery_2_desc': 'Ten at once always bring a hero.',
        's_lottery_10': 'Invitation by Post', 's_lottery_10_desc': 'One stamp each. Five a day are free.',
        's_lottery_4': 'Guest of the Week', 's_lottery_4_desc': 'Only this one guest can come. Nobody else gets the letter.'}


def ways():
    return {item: ['3', 'LotteryUI'] for group in groups().values() for item in group['items'][::3]}
