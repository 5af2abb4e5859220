"""Short words for the status effects of the skills. Each returns a row of the table "effect" without its id;
effects inside lists get rows of their own (see tables.py)."""

WHOLE_BATTLE = 1500.0                             # the longest there is: a watch over the pie
AT_ONCE = 0.1
GIVEN = ('hp', 'rage')                            # what is given once and never taken back; nothing of it would be left to last
WHOLE = {'level_grow': 1.0, 'max_level': 0}       # no growth, but texts show the amount without decimals; values below 3 would be told as shares


def effect(kind, **columns):
    return {'effect_type': kind} | columns


def number(prop, value, seconds=0, **columns):
    """Changes a property: whole numbers are amounts, fractions are shares; below 0 it is a debuff."""
    share = not isinstance(value, int)
    return effect('ObjectNumeric', numeric_type=prop, base_value_added=abs(value), unit=2 if share else 1,
                  buff_type=1 if value > 0 else 2, keep_time=float(seconds) or (AT_ONCE if prop in GIVEN else 0.0)) | ({} if share else WHOLE | {'max_val': max(3, abs(value))}) | columns


def amount(prop, value, seconds=0, **columns):
    """Like number, for properties that are fractions themselves: added, but shown in percent."""
    return number(prop, value, seconds, **columns) | {'unit': 0}


def both(*effects, **columns):
    return effect('Composite', attach_effect_id=list(effects)) | columns


def state(kind, seconds, **columns):
    return effect(kind, keep_time=float(seconds)) | columns


def stun(seconds):
    return state('Dizzy', seconds, fx_id='stun_stars')


def freeze(seconds):
    return state('Frozen', seconds, fx_id='freeze_block_on')


def hold(seconds):
    return state('NoMove', seconds, fx_id='roots_on', flow_id='no_move')


def push(rows=1):
    return state('HitBack', 0.35, distance=rows)


def sting(share, times, seconds=None, fx='poison_on'):
    """A hit of a share of the sender's attack, several times."""
    return effect('Curse', depth=share, count=times, keep_time=float(seconds or times), level_grow=0.4, max_level=100, fx_id=fx)


def burn(share, times):
    return sting(share, times, fx='burn_on')


def one_hit(share, **columns):
    return effect('Curse', depth=share, count=1, keep_time=AT_ONCE, level_grow=1.0, max_level=100) | columns


def heal(share, times=1, seconds=AT_ONCE, fx=''):
    return effect('Heal', depth=share, count=times, keep_time=float(seconds), fx_id=fx)


def less_damage(share, seconds=0, fx='', **columns):
    return effect('DamagePercentDecrease', numeric_type='decrease_damage', base_value_added=share, unit=2, keep_time=float(seconds), fx_id=fx) | columns


def shield(share, seconds):
    """Takes blows worth a share of the bearer's health."""
    return effect('DamageDecrease', numeric_type='decrease_damage', base_value_added=share, unit=2, keep_time=float(seconds),
                  fx_id='shield_bubble_on', overlay_type=2)


def more_damage(share, seconds):
    return both(*(effect('DamageMulti', numeric_type=kind, base_value_added=share, unit=2, keep_time=float(seconds))
                  for kind in ('physical_damage', 'magical_damage')))


def when(event, every=0.0, chance=0.0, times=None, **casts):
    """Casts effects whenever something happens to the bearer."""
    row = effect('CombatEventTrigger', event=event, interval=float(every), base_value_added=chance, unit=2) | casts
    return row if times is None else row | {'count': times}


def if_there(hero, then):
    """Only for those who fight beside that hero."""
    return effect('Condition', condition_rate=1.0, condition_hero_id=[hero, then, effect('Basic', keep_time=AT_ONCE)])
