"""The ways in which a skill strikes: rows of the table "skill" without names, cooldowns and clips.

Effects given as arguments land on everybody who is hit; those in `me` on the attacker himself.
"""
HEALS, NOTHING = 3, 4                                    # damage_type
ON_SELF, ON_TARGET, AREA_CENTRE, AT_TARGET = 1, 2, 4, 7  # target_type of an fx


def attack(kind, where, fx, depth, effects, me=(), hits=1, fx_at=ON_TARGET, interval=0.0, **columns):
    row = dict(attack_type=kind, execute_depth=round(depth / hits, 3), target_effect=list(effects), self_effect=list(me))
    row['execute_fx'] = {'1': {'id': fx, 'begin_time': 0.0, 'interval': interval, 'target_type': fx_at}} if fx else {}
    if hits > 1:
        row['execute_begin_time'] = [round(0.14 * n, 2) for n in range(hits)]
    return where | row | columns


def strike(where, fx, depth, *effects, **columns):
    """With the weapon in the hand: hits at once."""
    return attack('general', where, fx, depth, effects, **columns)


def shot(where, fx, depth, *effects, **columns):
    """One flying thing for each target."""
    return attack('fly', where, fx, depth, effects, **{'interval': 0.08} | columns)


def lance(where, fx, depth, *effects, **columns):
    """Flies in a line and hits whatever stands on it."""
    return attack('fly_collider', where, fx, depth, effects, **columns)


def rain(where, fx, depth, *effects, area=(3, 3, 1), **columns):
    """Falls on each target; whoever stands in the area of width, length is hit, up to a number."""
    width, length, count = area
    return attack('fall', where, fx, depth, effects, fx_at=AT_TARGET, **{'interval': 0.15} | columns) | {
        'small_target_range': [width, length], 'small_target_range_count': count, 'small_target_range_camp': 0}


def chain(where, fx, depth, *effects, **columns):
    """Jumps from one foe to the next."""
    return attack('chain_many', where, fx, depth, effects, **columns)


def volley(where, fx, depth, *effects, **columns):
    """One thing that flies through all targets in turn."""
    return attack('fly_many', where, fx, depth, effects, **columns)


def cast(where, fx, *effects, **columns):
    """No damage, only effects."""
    return attack('general', where, fx, 0.0, effects, damage_type=NOTHING, **columns)


def cure(where, fx, depth, *effects, **columns):
    return attack('general', where, fx, depth, effects, damage_type=HEALS, **columns)
