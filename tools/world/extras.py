"""Forms, mounts and outfits: small first sets that the hero screens name."""
from books import MOUNT_IDS, bonus, skill_id

# A form lasts a day, so that day must feel it.
FORMS = {'1': ('Festive', 'star', 'attack', 0.02), '2': ('Stormy', 'topaz', 'attack_speed', 0.05), '3': ('Golden', 'crown', 'max_hp', 0.02)}


def forms():
    return {key: {'id': key, 'name': f's_form_{key}', 'icon': icon, 'fx_id': f'form_{key}', 'effect_ids': [f'form_{key}'], 'keep_time': 86400, 'max_level': 10,
                  'need_quality': 5 + int(key), 'need_star': 0, 'need_money': 5000 * int(key), 'start_need_items': ['5046', str(2 * int(key))],
                  'up_need_items': ['5046', str(5 * int(key))]} for key, (_, icon, _, _) in FORMS.items()}


def mounts():
    """Five ranks for each mount; the ranks train on what the Host learns."""
    rows = {}
    for name, kind in MOUNT_IDS.items():
        for rank in range(1, 6):
            key = str(kind * 10 + rank)
            rows[key] = {'id': key, 'type': str(kind), 'class': rank, 'star': rank, 'quality': rank, 'name': f's_mount_{name}', 'icon': name, 'res_path': name,
                         'next_id': str(kind * 10 + rank + 1) if rank < 5 else '', 'need_item': ['5047', str(10 * rank * rank)], 'need_money': 10000 * rank * rank,
                         'need_train_exp': 1000 * rank * rank, 'n_cp': {'attack': 6 * rank, 'max_hp': 90 * rank}, 'skill_id': skill_id(f'{name}_cd1')}
    return rows


def mount_kinds():
    return {str(kind): {'id': str(kind), 'first_id': str(kind * 10 + 1)} for kind in MOUNT_IDS.values()}


def tables():
    stages = {str(stage): {'quality': min(7, 1 + stage // 3), 'sub_quality': stage % 3} for stage in range(0, 21)}
    return {'form': forms(), 'ride': mounts(), 'mount_type': mount_kinds(), 'skin_level_quality': stages}


def effects():
    return {f'form_{key}': {'id': f'form_{key}', 'effect_type': 'ObjectNumeric', 'max_level': 10, 'keep_time': 0.0} | bonus(prop, share, share / 10)
            for key, (_, _, prop, share) in FORMS.items()}


def texts():
    return {f's_form_{key}': f'{name} Form' for key, (name, *_) in FORMS.items()}
