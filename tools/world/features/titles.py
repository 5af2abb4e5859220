"""Titles: what a player has to do for them, and the little they add to his own figure."""

# Players own them by these numbers: a new one takes the next, wherever it stands.
# Grade, name, what is said of it, deed, how often, condition, property. A title with a fifth word counts a number of the player's instead.
TITLES = {
    1: (1, 'Early Riser', 'Has seen the sun come up. Once.', 'level.up level', 20, 'Reach level {0}.', 'attack'),
    2: (1, 'Door Opener', 'Pull. It says pull.', 'mainline.win', 50, 'Win {0} campaign {0:battle|battles}.', 'max_hp'),
    3: (1, 'Regular Guest', 'Nib knows the order by heart.', 'shop.buy', 30, 'Buy {0} {0:thing|things} in shops.', 'max_hp'),
    4: (2, 'Stair Climber', 'The lift is for furniture.', 'babel.win', 30, 'Win {0} {0:floor|floors} of the Chair Tower.', 'attack'),
    5: (2, 'Good Neighbour', 'Returns the ladder.', 'friend.gift', 50, 'Send {0} {0:gift|gifts} to friends.', 'max_hp'),
    6: (2, 'Well Rehearsed', 'Once more, with feeling.', 'hero.rehearse', 50, 'Rehearse {0} {0:time|times}.', 'attack'),
    7: (3, 'Sparring Partner', 'Says sorry after every hit.', 'twm.win', 50, 'Win {0} {0:fight|fights} on the ladder.', 'attack'),
    8: (3, 'Alarm Clock', 'Nobody likes it. Everybody needs it.', 'hero.star', 20, 'Wake heroes to {0} new {0:star|stars}.', 'max_hp'),
    9: (3, 'Lamplighter', 'Leaves the light on.', 'hero.halo', 50, 'Light {0} {0:star|stars} of halos.', 'max_hp'),
    10: (4, 'Host of Hosts', 'Will need more chairs.', 'hero.join', 25, 'Welcome {0} {0:hero|heroes}.', 'attack'),
    11: (4, 'Pie Marshal', 'Not one slice was lost.', 'endless.wave', 500, 'Hold {0} {0:wave|waves} of the Pie Watch.', 'max_hp'),
    12: (5, 'Long Table Legend', 'There is a song about it. It is long, too.', 'level.up level', 100, 'Reach level {0}.', 'attack'),
}
SHARE = 0.001  # for each grade


def tables():
    titles, effects = {}, {}
    for n, (grade, _, _, deed, target, _, gain) in TITLES.items():
        key, (name, *number) = str(n), deed.split()
        titles[key] = {'id': key, 'name': f's_title_{key}', 'desc': f's_title_{key}_desc', 'cond_desc': f's_title_{key}_cond', 'quality': grade, 'close': False,
                       'target_value': target, 'deed': name, 'counts': ''.join(number), 'effect_ids': [f'title_{key}']}
        effects[f'title_{key}'] = {'id': f'title_{key}', 'effect_type': 'ObjectNumeric', 'numeric_type': gain, 'unit': 2, 'buff_type': 1,
                                   'base_value_added': round(SHARE * grade, 4), 'level_grow': 0.0, 'max_level': 1}
    return {'title': titles, 'effect': effects}


def texts():
    said = {}
    for n, (_, name, about, _, _, condition, _) in TITLES.items():
        said |= {f's_title_{n}': name, f's_title_{n}_desc': about, f's_title_{n}_cond': condition}
    return said
