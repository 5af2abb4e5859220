"""The shops and the malls that show them as tabs."""

SHOPS = {'goblin': (1, 1, 12), 'honor': (12, 4, 8), 'blood_battle_shop': (20, 11, 8), 'world_boss_shop': (35, 12, 8), 'guild': (22, 13, 8), 'king': (52, 14, 8), 'endless': (18, 15, 8)}


def shops():
    """ig_group: group, number of goods drawn, price in percent of worth."""
    return {name: {'id': name, 'name': f's_shop_{name}', 'open_level': level, 'vip_open_level': 99, 'currency': currency, 'refresh_time': [6, 12, 18, 22],
                   'refresh_cost': [20, 20, 40, 60, 80], 'refresh_currency': 2, 'ig_group': ['stall_daily', str(goods - goods // 3), '90', 'stall_fine', str(goods // 3), '100']}
            for name, (level, currency, goods) in SHOPS.items()}


def malls():
    """The merchant's stall leads to all shops; the others are opened by their modes and show only themselves."""
    return {name: {'shop_list': list(SHOPS) if name == 'goblin' else [name]} for name in SHOPS}


def tables():
    return {'shop': shops(), 'mall': malls()}
