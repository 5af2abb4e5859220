"""Whom a skill reaches: columns of the table "skill". Ranges are rows, counted from the foe in front."""

CLOSEST, WEAKEST, TOUGHEST_HIT, FRAILEST, DEEPEST = 1, 11, 9, 8, 12           # target_filter_type
FROM_TARGET, FROM_SELF, SELF, AROUND_SELF = 1, 2, 3, 8                        # target_type


def foes(count, rows=0, order=CLOSEST):
    return {'target_type': FROM_TARGET, 'target_camp': 0, 'target_range': [0, rows], 'target_count': count, 'target_filter_type': order}


def any_foes(count=0, order=CLOSEST):
    return {'target_type': FROM_TARGET, 'target_camp': 0, 'target_count': count, 'target_filter_type': order}


def foes_around(count, width=5, length=5):
    return {'target_type': AROUND_SELF, 'target_camp': 0, 'target_type_params': [width, length], 'target_count': count, 'target_filter_type': CLOSEST}


def friends(count=0, order=CLOSEST, with_self=True):
    return {'target_type': FROM_SELF, 'target_camp': 1, 'is_include_self': with_self, 'target_count': count, 'target_filter_type': order}


ONE = foes(1)
ROW = foes(3)
GROUP = foes(3, rows=1)
ALL = any_foes()
WEAKEST_FOE = any_foes(1, WEAKEST)
STRONGEST_FOE = any_foes(1, TOUGHEST_HIT)
REAR_FOE = any_foes(1, DEEPEST)
MYSELF = {'target_type': SELF, 'target_camp': 1, 'is_include_self': True, 'target_count': 1}
FRIENDS = friends()
WEAKEST_FRIEND = friends(1, WEAKEST)
FRAILEST_FRIEND = friends(1, FRAILEST)
STRONGEST_FRIEND = friends(1, TOUGHEST_HIT)
FRONT_FRIEND = friends(1, DEEPEST)
# Sorted by health, the Guardians then come to the front one after the other: the last of them has most.
TOUGHEST_GUARDIAN = friends(1, FRAILEST) | {'priority_type': 2, 'priority_params': '1'}
MY_ROW = {'target_type': AROUND_SELF, 'target_camp': 1, 'is_include_self': True, 'target_type_params': [9, 1], 'target_count': 0}


def spread_out(width=3, length=3, count=3):
    """Every hit also reaches whoever stands beside it."""
    return {'small_target_range': [width, length], 'small_target_range_count': count, 'small_target_range_camp': 0}
