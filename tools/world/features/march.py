"""What a march brings besides coins and yawns."""


def tables():
    keepsakes = [part for item in ('5031', '5032', '5033', '5034') for part in (item, '1', '1')]
    return {'item_group': {'march_keepsakes': {'id': 'march_keepsakes', 'category': 'icp', 'items': keepsakes}}}
