"""What a march brings besides coins and yawns."""
from items import KEEPSAKES


def tables():
    keepsakes = [part for item in KEEPSAKES for part in (item, '1', '1')]
    return {'item_group': {'march_keepsakes': {'id': 'march_keepsakes', 'category': 'icp', 'items': keepsakes}}}
