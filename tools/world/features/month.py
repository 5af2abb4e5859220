"""What a month has besides its festival: a market, contests, and thanks to those who spend or buy diamonds. The same every month."""
from books import HERO_IDS

FIRST_PURCHASE, BOUGHT_IN_ALL, SPENT, FUND, MOST_SPENT, MARKET, COLLECTED, CONTEST = 1, 2, 25, 26, 30, 31, 32, 36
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
              | steps('score_', (1000, stamps(1)), (3000, stamps(2, diamond=10)), (6000, stamps(4, diamond=30)))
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
    'corks': ('Corks for the jar', 'Each battle you win leaves a cork. Nib swaps them for nearly anything.'),
    'walk': ('The long walk', 'Every point of stamina you spend is a step. Bring a sandwich.'),
    'picnic': ('The guild picnic', 'All steps of a guild go into one basket. The ants are invited.'),
    'thanks': ('Thank you, spender', 'Diamonds you spend these days bring something back.'),
    'hosts': ('The most generous hosts', 'Some tables are longer than others. These are the longest.'),
    '1': ('A first thank-you', 'Whoever buys diamonds for the first time gets a visitor.'),
    '2': ('The guest book of thanks', 'For all diamonds you have ever bought. Nobody is counting. We are.'),
    'fund': ('The winter tin', 'Put something in once, take something out for a month.'),
}


def tables():
    recharge = {f'bought_{n}': stamps(count, diamond=diamonds) for n, (_, diamonds, count) in enumerate(BOUGHT, 1)}
    ladder = {'reward': [str(part) for n, (goal, _, _) in enumerate(BOUGHT, 1) for part in (goal, f'bought_{n}')]}
    rows = {key: {'id': key, 'name': f's_act_{key}', 'desc': f's_act_{key}_desc'} | row | (ladder if key == '2' else {}) for key, row in ROWS.items()}
    return {'activity': rows, 'mail_template': recharge}


def texts():
    return {key: text for name, (title, about) in TEXTS.items() for key, text in ((f's_act_{name}', title), (f's_act_{name}_desc', about))}
