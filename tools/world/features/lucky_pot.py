"""The Lucky Pot: chances and contents of its spoons. The whole pot grows every day until somebody wins it."""
CHANCES = (0.001, 0.01, 0.05, 0.2, 0.739)
PRIZES = (('5019', 500), ('5019', 100), ('5021', 10), ('5061', 1), ('5004', 2))


def tables():
    return {
        'jackpot': {str(n): {'id': str(n), 'name': f's_pot_{n}', 'win_prob': chance, 'box': f'pot_{n}'} for n, chance in enumerate(CHANCES)},
        'item_group': {f'pot_{n}': {'id': f'pot_{n}', 'category': 'icp', 'items': [item, str(count), '1']} for n, (item, count) in enumerate(PRIZES)},
    }


def texts():
    return {'s_pot_0': 'The whole pot', 's_pot_1': 'A big piece', 's_pot_2': 'A good spoonful', 's_pot_3': 'A small spoonful', 's_pot_4': 'Just a smell'}
