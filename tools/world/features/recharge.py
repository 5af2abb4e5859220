"""What is sold for money: diamonds, the two month cards, baskets, and the price classes of gift packages."""
SHOP = '1'
PLAIN, FUND, GIFT_PACKAGE = 0, 1, 3
ONE_CARD, TWO_CARDS = 1, 2

# Price, diamonds, picture. The first purchase of each brings half as many again.
HEAPS = ((0.99, 60, 'diamond'), (4.99, 320, 'diamonds_2'), (9.99, 680, 'diamonds_3'), (19.99, 1420, 'diamonds_4'), (49.99, 3700, 'diamonds_5'))

# Card: price, diamonds at once, diamonds a day for thirty days, name.
CARDS = {'card': (ONE_CARD, 4.99, 150, 60, 'Breakfast card'), 'second_card': (TWO_CARDS, 9.99, 300, 120, 'Second breakfast card')}

# Baskets come as often as one likes.
BASKETS = {'basket_guests': (4.99, 200, ('5021', 10, '5020', 100), 'Basket for guests'), 'basket_hikers': (4.99, 200, ('5004', 100, '5062', 3), 'Basket for hikers')}

PACKAGES = {'1': (0.99, 60), '2': (4.99, 300), '3': (9.99, 600)}


def row(price, diamonds, order, **more):
    return {'recharge_shop_id': SHOP, 'tag': '', 'tag2': PLAIN, 'mcard': 0, 'price': price, 'unit': '$', 'currency_type': 'USD', 'diamond': diamonds, 'order': order} | more


def tables():
    rows = {f'diamonds_{diamonds}': row(price, diamonds, 1, gift_diamond=diamonds // 2, icon=icon) for price, diamonds, icon in HEAPS}
    for key, (card, price, diamonds, _, _) in CARDS.items():
        rows[key] = row(price, diamonds, 3, mcard=card, icon=f'month_{key}', name=f's_recharge_{key}', text=f's_recharge_{key}_text')
    for key, (price, diamonds, items, _) in BASKETS.items():
        rows[key] = row(price, diamonds, 2, icon=key, name=f's_recharge_{key}', text=f's_recharge_{key}_text', desc_type='1', item_list=[str(part) for part in items])
    for kind, (price, diamonds) in PACKAGES.items():
        rows[f'gift_package_{kind}'] = row(price, diamonds, 0, tag2=GIFT_PACKAGE, icon=f'gift_{kind}', gift_package_price_type=kind)
    rows['fund'] = row(4.99, 150, 0, tag2=FUND, buy_times=1, icon='royal_chest', name='s_act_fund')
    return {'recharge': {key: {'id': key} | value for key, value in rows.items()}}


def texts():
    said = {}
    for key, (_, _, diamonds, daily, name) in CARDS.items():
        said |= {f's_recharge_{key}': name, f's_recharge_{key}_text': f'{diamonds} diamonds now, then {daily} a day for 30 days'}
    for key, (_, diamonds, _, name) in BASKETS.items():
        said |= {f's_recharge_{key}': name, f's_recharge_{key}_text': f'{diamonds} diamonds, {{0}}'}
    return said
