"""What a month has besides its festival: a market, contests, thanks to those who spend diamonds, and two days on which something is cheaper or comes in greater number."""
from books import HERO_IDS

FIRST_PURCHASE, BOUGHT_IN_ALL, SPENT, FUND, MOST_SPENT, MARKET, COLLECTED, CONTEST = 1, 2, 25, 26, 30, 31, 32, 36
MARCH, PIECES, LEVELS, STAMINA, GEAR, CARD, GUEST, ONE_PURCHASE, MOST_BOUGHT, LAND, TWICE, FIRST_AGAIN = 5, 13, 16, 20, 22, 23, 27, 28, 29, 33, 35, 37
GUILDS = 6                                                 # a contest in which guilds collect together


def stamps(count, **more):
    return {'item_list': ['5021', str(count)]} | more


def offers(*groups):
    """Two things with their counts, the price, and how often."""
    return [str(part) for group in groups for part in group]


def places(*prizes):
    """First and last place, the least that is asked for, diamonds and stamps."""
    return {'reward': [str(part) for n, (first, last, least, _, _) in enumerate(prizes, 1) for part in (first, last, least, n)],
            'mail_reward': {str(n): stamps(count, diamond=diamonds) for n, (_, _, _, diamonds, count) in enumerate(prizes, 1)}}


def steps(prefix, *goals):
    """What has to be reached, and what it brings."""
    return {f'{prefix}reward': [str(part) for n, (goal, _) in enumerate(goals, 1) for part in (goal, n)],
            f'{prefix}mail_reward': {str(n): gift for n, (_, gift) in enumerate(goals, 1)}}


SPEND = {'deed': 'pay', 'of': 'diamond', 'day': 25, 'days': 4, 'level': 15}
WALK = {'deed': 'pay', 'of': 'stamina', 'hide_on_ui': True, 'announce': 1}
ROWS = {
    'market': {'type': MARKET, 'order': 65, 'day': 1, 'days': 5, 'level': 15,
               'reward': offers(('5021', 3, '5020', 20, 50, 5), ('5040', 5, '5045', 5, 45, 5), ('5046', 10, '5048', 20, 60, 3))},
    'corks': {'type': COLLECTED, 'order': 64, 'deed': 'mainline.win', 'day': 1, 'days': 5, 'level': 8,
              'reward': offers(('5021', 1, '5020', 10, 30, 5), ('5040', 2, '5004', 10, 40, 5), ('5045', 3, '5046', 2, 40, 5))},
    'walk': {'type': CONTEST, 'order': 63, 'day': 16, 'days': 4, 'level': 12, 'typical': 1500, 'score_type': 1} | WALK
            | steps('score_', (150, stamps(1)), (500, stamps(2, money=5000)), (1000, stamps(3, diamond=20)), (1500, stamps(5, diamond=40)))
            | places((0, 0, 0, 200, 15), (1, 1, 0, 150, 12), (2, 2, 0, 120, 10), (3, 9, 0, 80, 6), (10, 29, 0, 40, 4), (30, 99, 0, 20, 2)),
    'picnic': {'type': CONTEST, 'order': 62, 'day': 21, 'days': 3, 'level': 22, 'typical': 1200, 'score_type': GUILDS} | WALK
              | steps('score_', (800, stamps(1)), (2000, stamps(2, diamond=10)), (4000, stamps(4, diamond=30)))
              | places((0, 0, 0, 100, 10), (1, 1, 0, 80, 8), (2, 2, 0, 60, 6), (3, 9, 0, 30, 3)),
    'thanks': {'type': SPENT, 'order': 61, 'tag': 1} | SPEND
              | steps('', (50, stamps(1)), (200, stamps(3)), (500, stamps(8)), (1200, stamps(15, diamond=60)), (3000, stamps(30, diamond=200))),
    'hosts': {'type': MOST_SPENT, 'order': 60, 'typical': 400} | SPEND
             | places((0, 0, 500, 150, 10), (1, 1, 400, 100, 8), (2, 2, 300, 80, 6), (3, 9, 200, 50, 4), (10, 29, 100, 20, 2)),
    # The screens of the recharge shop ask for these two by number.
    '1': {'type': FIRST_PURCHASE, 'order': 25, 'deed': 'recharge', 'level': 15, 'reward': 'first', 'model_id': HERO_IDS['wizard_m'],
          'mail_reward': {'first': {'diamond': 60, 'item_list': ['invite_wizard_m', '30']}}},
    '2': {'type': BOUGHT_IN_ALL, 'order': 24, 'deed': 'recharge', 'level': 15, 'model_id': HERO_IDS['shadow_f']},
    'fund': {'type': FUND, 'order': 26, 'deed': '=fund', 'level': 15}
            | steps('', *((day, {'diamond': diamonds}) for day, diamonds in ((1, 200), (3, 150), (7, 200), (14, 250), (21, 300), (30, 400)))),
}
BOUGHT = ((100, 20, 2), (500, 60, 5), (1500, 150, 10), (4000, 350, 20), (9000, 700, 40), (18880, 1500, 80))   # diamonds bought, diamonds and stamps on top

TEXTS = {
    'market': ('The first market', 'Two things, one price. The scales have been looked at.'),
    'corks': ('Corks for the jar', 'Each campaign battle you win leaves a cork. Nib swaps them for nearly anything, as long as these days last.'),
    'walk': ('The long walk', 'Every point of stamina you spend is a step. Bring a sandwich.'),
    'picnic': ('The guild picnic', 'All steps of a guild go into one basket. The ants are invited.'),
    'thanks': ('Thank you, spender', 'Diamonds you spend these days bring something back.'),
    'hosts': ('The most generous hosts', 'Some tables are longer than others. These are the longest.'),
    '1': ('A first thank-you', 'Whoever buys diamonds for the first time gets a visitor.'),
    '2': ('The guest book of thanks', 'For all diamonds you have ever bought. Nobody is counting. We are.'),
    'fund': ('The winter tin', 'Put something in once, take something out for a month.'),
}

# Name, text, and what it is.
EXTRAS = {
    'envelopes': ('Two envelopes', 'Each campaign boss leaves 2 invitation pieces instead of 1.', {'type': PIECES, 'factor': 2, 'level': 8}),
    'pockets': ('Deep pockets', 'The No-Nap March brings twice as many keepsakes.', {'type': MARCH, 'factor': 2, 'level': 20, 'slogan': {'blood_battle_reward_tip': 's_act_pockets_desc'}}),
    'crumbs': ('Something under the table', 'Common campaign levels leave twice as much behind.', {'type': LEVELS, 'factor': 2, 'level': 8}),
    'breakfast': ('A second breakfast', 'Stamina costs half as many diamonds.', {'type': STAMINA, 'factor': 0.5, 'level': 8, 'slogan': {'buy_stamina_tip': 's_act_breakfast_desc'}}),
    'hammer': ('The smith hums', 'Shops lay out equipment for a quarter less.', {'type': GEAR, 'factor': 0.75, 'level': 8}),
    'fields': ('A good year', 'A search on the World Map finds twice as many fields and caves.', {'type': LAND, 'factor': 2, 'level': 16}),
    'visitor': ('The captain looks in', 'Invite 10 guests. The Captain then sends 20 pieces of an invitation.',
                {'type': GUEST, 'deed': 'lottery', 'level': 8} | steps('', (10, {'item_list': ['invite_captain_m', '20']}))),
}
MONTHS = ('envelopes', 'pockets', 'crumbs', 'breakfast', 'hammer', 'fields', 'visitor', 'pockets', 'breakfast', 'crumbs', 'fields', 'envelopes')
EXTRA_DAYS = {'day': 6, 'days': 2, 'order': 62}

# Month, name, text, and what it is. Made-up players buy nothing, so only people stand in the guest book.
THANKS = {
    'first_again': (3, 'Like the first time', 'Each heap of diamonds brings the gift of its first purchase once more.', {'type': FIRST_AGAIN}),
    'card_thanks': (5, 'Breakfast in bed', 'Whoever buys a breakfast card finds 10 Postage Stamps in the post.',
                    {'type': CARD, 'deed': 'month_card'} | steps('', (1, stamps(10)))),
    'one_basket': (7, 'All in one basket', 'The largest purchase of these days counts.',
                   {'type': ONE_PURCHASE, 'deed': 'recharge'} | steps('', (60, stamps(1)), (320, stamps(4)), (680, stamps(8)), (1420, stamps(16)), (3700, stamps(40)))),
    'twice': (9, 'Two for one', 'All diamonds that you buy come twice.', {'type': TWICE, 'factor': 2}),
    'guest_book': (11, 'A page in the guest book', 'Who bought diamonds these days stands on it. So does a thank-you.',
                   {'type': MOST_BOUGHT, 'deed': 'recharge'} | places((0, 0, 300, 100, 8), (1, 1, 300, 80, 6), (2, 2, 300, 60, 5), (3, 9, 60, 40, 3), (10, 99, 60, 20, 2))),
}
THANKS_DAYS = {'day': 29, 'days': 2, 'order': 27, 'level': 15}


def tables():
    recharge = {f'bought_{n}': stamps(count, diamond=diamonds) for n, (_, diamonds, count) in enumerate(BOUGHT, 1)}
    ladder = {'reward': [str(part) for n, (goal, _, _) in enumerate(BOUGHT, 1) for part in (goal, f'bought_{n}')]}
    rows = {key: {'id': key, 'name': f's_act_{key}', 'desc': f's_act_{key}_desc'} | row | (ladder if key == '2' else {}) for key, row in ROWS.items()}
    for month, name in enumerate(MONTHS, 1):
        rows[f'extra_{month}'] = {'id': f'extra_{month}', 'name': f's_act_{name}', 'desc': f's_act_{name}_desc', 'month': month} | EXTRAS[name][2] | EXTRA_DAYS
    for key, (month, _, _, row) in THANKS.items():
        rows[key] = {'id': key, 'name': f's_act_{key}', 'desc': f's_act_{key}_desc', 'month': month} | row | THANKS_DAYS
    return {'activity': rows, 'mail_template': recharge}


def texts():
    said = {key: TEXTS[key] for key in ROWS} | {key: row[:2] for key, row in EXTRAS.items()} | {key: row[1:3] for key, row in THANKS.items()}
    return {key: text for name, (title, about) in said.items() for key, text in ((f's_act_{name}', title), (f's_act_{name}_desc', about))}
