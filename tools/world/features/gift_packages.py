"""What lies in the gift packages that are sold for money. Each day brings one of each price, and one for newcomers until they have had it."""
WORTH = {'5021': 20, '5020': 0.25, '5046': 4, '5048': 2, '5047': 1, '5004': 0.5, '5062': 8.19, '5040': 8, '5045': 4.17, 'invite': 6.11, 'GD': 0}
DIAMONDS = {1: 60, 2: 300, 3: 600}                         # that each price buys by itself

# Price, name, contents; "once" for a player's whole life, or how often a day.
PACKAGES = {
    'hello': (1, 'A basket for newcomers', ('5021', 10, 'invite_druid_m', 10), {'once': True}),
    'post': (1, 'A bundle of stamps', ('5021', 4, '5020', 60), {'daily_buy_times': 2}),
    'road': (1, 'Something for the road', ('5062', 6, '5004', 80), {'daily_buy_times': 2}),
    'lamps': (2, 'Lights and thread', ('5046', 50, '5048', 80, '5047', 40), {}),
    'halo': (2, 'A clean halo', ('5045', 90, '5021', 5), {}),
    'yawn': (3, 'A very long yawn', ('5040', 100, '5021', 20), {}),
    'guests': (3, 'A table for guests', ('invite_captain_m', 60, '5021', 40), {}),
}


def ratio(price, contents):
    """All that comes, as a multiple of the diamonds that the same money buys."""
    things = sum(WORTH[item.split('_')[0]] * count for item, count in zip(contents[::2], contents[1::2]))
    return round(1 + things / DIAMONDS[price], 1)


def tables():
    return {'gift_package': {key: {'id': key, 'name': f's_package_{key}', 'price_type': price, 'items': [str(part) for part in contents], 'value_ratio': ratio(price, contents)} | limits
                             for key, (price, _, contents, limits) in PACKAGES.items()}}


def texts():
    return {f's_package_{key}': name for key, (_, name, _, _) in PACKAGES.items()}
