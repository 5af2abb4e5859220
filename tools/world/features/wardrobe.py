"""What the player's own figure wears, and what its mounts teach it."""
from books import MOUNT_IDS, skill_id

# Figure, name, stars.
OUTFITS = {
    '1': ('outfit_guard', 'Gate Guard', 1), '2': ('outfit_captain', 'Captain of a Bathtub', 2),
    '3': ('outfit_jester', 'Court Jester', 3), '4': ('outfit_wizard', 'Borrowed Stars', 4),
}
STAGES = 5
TRICK_LEVELS = 10


def stages():
    """All outfits at their last stage are worth half a hundredth of a hero."""
    return {f'{outfit}{stage:02}': {'skin_id': int(outfit), 'stage': stage, 'need_items': ['5048', str(5 * stage * int(outfit))], 'need_money': 4000 * stage * int(outfit),
                                    'n_cp': {'attack': stage, 'max_hp': 15 * stage}}
            for outfit in OUTFITS for stage in range(1, STAGES + 1)}


def tricks():
    return {f'{skill_id(f"{mount}_cd1")}{level:03}': {'cost': ['5047', str(2 * level)], 'need_money': 1500 * level}
            for mount in MOUNT_IDS for level in range(2, TRICK_LEVELS + 1)}


def tables():
    looks = {key: {'id': key, 'order': int(key), 'name': f's_outfit_{key}', 'icon': figure, 'skin_res_path': figure, 'star_level': stars}
             for key, (figure, _, stars) in OUTFITS.items()}
    return {'skinList': looks, 'skin': stages(), 'rd_skill_upgrade': tricks()}


def texts():
    return {f's_outfit_{key}': name for key, (_, name, _) in OUTFITS.items()}
