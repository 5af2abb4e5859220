"""What is heard in the battles of a land; the first three share the common piece, bosses have one of their own."""

PIECES = {'4': 'battle_dunes', '5': 'battle_snow', '6': 'battle2', '7': 'battle_fair', '8': 'battle_giants', '9': 'battle_hush', '10': 'battle_stars'}


def tables():
    return {'misc': {f'bgm_area_{area}': piece for area, piece in PIECES.items()}}
