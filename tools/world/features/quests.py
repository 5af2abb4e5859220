"""Quests: what is asked of a player each day, and the long list of what he may achieve. Both count deeds that features tell."""
from books import read, table_path

DAILY, ACHIEVEMENT = 2, 1
MONDAY, TUESDAY, WEDNESDAY, THURSDAY, FRIDAY, SATURDAY, SUNDAY = range(1, 8)
POINTS = 10

# Id: deed, how often, from which level, road, title, what to do, item of the reward.
DAY = {
    '1001': ('mainline.win', 3, 1, 'MainLineUI', 'A walk before breakfast', 'Win {0} campaign {0:battle|battles}', ('5004', 5)),
    '1002': ('lottery', 1, 1, 'LotteryUI', 'One more chair', 'Invite {0} guest', ('5020', 5)),
    '1003': ('pay', 60, 1, 'MainLineUI', 'Good tired', 'Use {0} stamina', ('5004', 10)),
    '1101': ('skill.train', 3, 5, 'HeroListUI Skill', 'Practice makes noise', 'Practise skills {0} {0:time|times}', ('5020', 5)),
    '1102': ('friend.gift', 3, 6, 'friend', 'Something for the road', 'Send stamina to {0} {0:friend|friends}', ('5004', 10)),
    '1103': ('twm.fight', 2, 12, 'twm', 'Up the ladder', 'Fight {0} {0:time|times} in the Ladder Arena', ('5040', 2)),
    '1104': ('alchemy.brew', 1, 14, 'alchemy', 'Something bubbles', 'Start {0} brew in the Alchemy Tower', ('5005', 3)),
    '1105': ('world_map.march', 2, 16, 'WorldMapUI', 'Fresh air', 'Send out {0} {0:team|teams} on the World Map', ('brew_mushroom', 2)),
    '1106': ('endless.wave', 5, 18, 'endless', 'Guard the pie', 'Hold {0} {0:wave|waves} in the Pie Watch', ('5040', 2)),
    '1107': ('blood_battle.win', 2, 20, 'BloodBattleUI', 'No nap today', 'Win {0} {0:battle|battles} of the No-Nap March', ('5040', 3)),
}

# One a day, in turn, so that no two days of a week are alike.
WEEK = {
    '1201': (MONDAY, 'shop.buy', 2, 'goblin', 'Market Monday', 'Buy {0} {0:thing|things} in any shop'),
    '1202': (TUESDAY, 'mainline.sweep', 5, 'MainLineUI', 'Tidy Tuesday', 'Sweep {0} {0:level|levels}'),
    '1203': (WEDNESDAY, 'equip.enchant', 1, 'HeroListUI', 'Glitter Wednesday', 'Enchant equipment {0} time'),
    '1204': (THURSDAY, 'chat.speak', 1, 'world_chat', 'Talking Thursday', 'Say something nice in the chat'),
    '1205': (FRIDAY, 'friend.battle', 1, 'friend', 'Friendly Friday', 'Fight {0} {0:friendly|friendlies}'),
    '1206': (SATURDAY, 'mainline.win', 10, 'MainLineUI', 'A long Saturday walk', 'Win {0} campaign {0:battle|battles}'),
    '1207': (SUNDAY, 'item.open', 1, 'PacketUI', 'Sunday surprise', 'Open {0} box from your bag'),
}
WEEK_LEVEL = 20
PARCELS = {SATURDAY: 'chest_parcel', SUNDAY: 'chest_egg'}  # who has to open a box on Sunday has won one by then

MEALS = {'1301': (12, 14, 'Lunch', 'Soup, from {0} to {1}'), '1302': (18, 20, 'Supper', 'Stew, from {0} to {1}')}
MEAL_STAMINA = 30

# Id: tab, deed, steps, from which level, road, title, what to do. A deed "=x" is not counted but read from the player's record. They are shown in
# this order; the tower stands where it is seen at once, since whoever overlooks it stays behind.
LIFE = {
    '2001': (1, '=level', (5, 10, 15, 20, 30, 40, 50, 60, 70, 80, 90, 100), 1, 'MainLineUI', 'Growing up', 'Reach level {0}'),
    '2201': (1, 'babel.win', (5, 20, 50, 100), 10, 'babel', 'So many chairs', 'Win {0} {0:floor|floors} of the Chair Tower'),
    '2002': (1, 'mainline.win', (20, 100, 300, 1000, 3000), 5, 'MainLineUI', 'Crumbs on the road', 'Win {0} campaign {0:battle|battles}'),
    '2003': (1, 'mainline.sweep', (50, 250, 1000, 5000), 15, 'MainLineUI', 'A clean floor', 'Sweep {0} {0:level|levels}'),
    '2101': (2, '=heroes', (4, 6, 10, 15, 20, 25), 1, 'LotteryUI', 'A longer table', 'Have {0} {0:hero|heroes}'),
    '2102': (2, 'hero.memory', (5, 20, 60, 150, 300), 3, 'HeroListUI Memory', 'It all comes back', 'Wake {0} {0:memory|memories}'),
    '2103': (2, 'skill.train', (30, 150, 600, 2000), 5, 'HeroListUI Skill', 'Now without falling over', 'Practise skills {0} {0:time|times}'),
    '2104': (2, 'hero.star', (1, 5, 20, 60), 24, 'HeroListUI', 'Wide awake', 'Wake heroes to {0} new {0:star|stars}'),
    '2105': (2, 'equip.enchant', (5, 50, 250, 1000), 18, 'HeroListUI', 'Everything sparkles', 'Enchant equipment {0} {0:time|times}'),
    '2202': (3, 'twm.win', (5, 25, 100, 400), 12, 'twm', 'A good view', 'Win {0} {0:time|times} in the Ladder Arena'),
    '2203': (3, 'endless.wave', (20, 100, 500, 2000), 18, 'endless', 'The pie is safe', 'Hold {0} {0:wave|waves} in the Pie Watch'),
    '2204': (3, 'blood_battle.win', (10, 50, 250, 1000), 20, 'BloodBattleUI', 'Still awake', 'Win {0} {0:battle|battles} of the No-Nap March'),
    '2205': (3, 'arena.win', (5, 25, 100, 400), 28, 'ArenaUI', 'With napkin', 'Win {0} {0:time|times} in the Noble Arena'),
    '2301': (4, 'alchemy.brew', (5, 30, 120, 500), 14, 'alchemy', 'It was green before', 'Start {0} {0:brew|brews} in the Alchemy Tower'),
    '2302': (4, 'town.upgrade', (3, 10, 30, 80), 16, 'WorldMapUI', 'A bigger Larder', 'Upgrade buildings {0} {0:time|times}'),
    '2303': (4, 'town.lesson', (1, 10, 25), 16, 'college', 'Wits College', 'Begin {0} {0:lesson|lessons}'),
    '2304': (4, 'world_map.march', (10, 60, 300, 1000), 16, 'WorldMapUI', 'Worn soles', 'Send out {0} {0:team|teams} on the World Map'),
    '2401': (5, 'friend.new', (1, 5, 15, 30), 6, 'friend', 'Come in, sit down', 'Make {0} {0:friend|friends}'),
    '2402': (5, 'friend.gift', (10, 100, 500, 2000), 6, 'friend', 'Warm hands', 'Send stamina {0} {0:time|times}'),
    '2403': (5, 'friend.battle', (1, 10, 50), 6, 'friend', 'No hard feelings', 'Fight {0} {0:friendly|friendlies}'),
    '2404': (5, '=guild', (1,), 22, 'GuildMainUI', 'One of us', 'Join a guild'),
}
# What lies beside the diamonds, the better the longer it took.
CHESTS = ('chest_wood', 'chest_wood', 'chest_silver', 'chest_silver', 'chest_gold', 'chest_royal')
CHOICES_OF_LANDS = ('chest_gem', 'chest_gear', 'chest_hero')
LAST_GEAR = 14               # the dungeon after which everybody wears better things than lie in that chest
EXP_OF_FIRST_MINUTES = 200   # for the first step of each achievement that a new player reaches at once
DIAMONDS = (10, 10, 20, 20, 30, 30, 40, 40, 50, 50, 50, 50)

# Cards that pay out each day, as long as they run: diamonds.
CARDS = {'1800': ('Breakfast card', 60), '2100': ('Second breakfast card', 120)}
CARD_DAYS = 30

# Steps that only a channel or a store outside the game can count.
OUTSIDE = {'500': ('Tell a friend', 'Share the game'), '510': ('Bring a friend', 'Invite somebody'), '600': ('Say what you think', 'Rate the game')}

# The three boxes: share of the day's points, at most this many, and what is in them.
BOXES = ((0.3, 30, {'diamond': 10, 'exp': 50}), (0.6, 60, {'diamond': 10, 'exp': 50, 'item': ['5021', '1']}),
         (1.0, 100, {'diamond': 20, 'exp': 100, 'vip_exp': 40, 'item': ['5021', '2', '5040', '5']}))


def jump(road):
    """A road, and after a space the page that it opens."""
    road, _, page = road.partition(' ')
    return {'open_ui': '', 'cmd': road} | ({'param_1': page} if page else {})


def step(key, kind, desc, target, level, order, **more):
    return {'id': key, 'name': f's_quest_{kind}', 'desc': desc, 'task_type': kind, 'target_value': target, 'open_level': level, 'show_order': order} | more


def kind_row(category, tab, deed, road, first, **more):
    return {'category': category, 'sub_category': str(tab), 'deed': deed, 'first_task': first, 'max_avail_times': 0, 'action_script': jump(road)} | more


def dailies():
    kinds, steps = {}, {}
    for key, (deed, target, level, road, _, _, (item, count)) in DAY.items():
        kinds[key] = kind_row(DAILY, 1, deed, road, key) | ({'of': 'stamina'} if deed == 'pay' else {})
        steps[key] = step(key, key, f's_quest_{key}_desc', target, level, int(key), exp=60, deeds=1, points=POINTS, item_list=[item, str(count)])
    for key, (day, deed, target, road, _, _) in WEEK.items():
        kinds[key] = kind_row(DAILY, 1, deed, road, key)
        steps[key] = step(key, key, f's_quest_{key}_desc', target, WEEK_LEVEL, int(key), open_week_day=[day], exp=60, deeds=2, points=POINTS,
                          item_list=['5021', '1', PARCELS.get(day, 'chest_basket'), '1'])
    for key, (begin, end, _, _) in MEALS.items():
        kinds[key] = kind_row(DAILY, 1, '', 'buy_stamina', key)
        steps[key] = step(key, key, f's_quest_{key}_desc', 0, 1, int(key), open_time=[begin, end], stamina=MEAL_STAMINA, points=POINTS)
    for key, (_, diamonds) in CARDS.items():
        kinds[key] = kind_row(DAILY, 1, '', 'goblin', key, max_avail_times=CARD_DAYS)
        steps[key] = step(key, key, f's_quest_{key}_desc', 0, 1, int(key), diamond=diamonds)
    return kinds, steps


def first(n, level):
    return {'exp': EXP_OF_FIRST_MINUTES} if n == 1 and level <= 3 else {}


def achievements():
    kinds, steps = {}, {}
    for order, (key, (tab, deed, targets, level, road, _, _)) in enumerate(LIFE.items(), 2):
        kinds[key] = kind_row(ACHIEVEMENT, tab, deed, road, f'{key}_1')
        for n, target in enumerate(targets, 1):
            steps[f'{key}_{n}'] = step(f'{key}_{n}', key, f's_quest_{key}_desc', target, level, order, next=f'{key}_{n + 1}' if n < len(targets) else '',
                                       diamond=DIAMONDS[n - 1], money=1000 * n, item_list=[CHESTS[min(n, len(CHESTS)) - 1], '1'], **first(n, level))
    # Type 1 follows the campaign, from the last level of one land to that of the next.
    lands = [row['level_ids'][-1] for row in read(table_path('dungeons')).values()]
    kinds['1'] = kind_row(ACHIEVEMENT, 1, '=level_won', 'level', '1_1')
    for n, level in enumerate(lands, 1):
        steps[f'1_{n}'] = step(f'1_{n}', '1', 's_quest_1_desc', 1, 1, 1, target_id=level, next=f'1_{n + 1}' if n < len(lands) else '',
                               diamond=20, item_list=['5021', '2', CHOICES_OF_LANDS[2 if n > LAST_GEAR and n % 3 == 2 else (n - 1) % 3], '1'], **first(n, 1))
    for key in OUTSIDE:
        kinds[key] = kind_row(ACHIEVEMENT, 1, '', 'rate', key)
        steps[key] = step(key, key, f's_quest_{key}_desc', 1, 1, int(key), need_facebook=True, next='', diamond=20)
    return kinds, steps


def boxes():
    """A young player has fewer quests, so his boxes open earlier."""
    levels = sorted({row[2] for row in DAY.values()})
    rows = {}
    for n, (share, most, reward) in enumerate(BOXES, 1):
        score = []
        for level in levels:
            points = POINTS * sum(row[2] <= level for row in DAY.values())
            score += [level, min(most, round(share * points / POINTS) * POINTS)]
        rows[str(n)] = {'score': score, 'reward': reward}
    return rows


def tables():
    (kinds, steps), (life, far) = dailies(), achievements()
    letter = {'title': 's_letter_quests_title', 'sender_name': 's_letter_from_bram', 'text': 's_letter_quests', 'ps_count': 0}
    return {'task_type': kinds | life, 'task': steps | far, 'daily_active_reward': boxes(), 'mail_template': {'quests': letter}}


def texts():
    said = {'s_quest_1': 'The way home', 's_quest_1_desc': 'Win "{0}"', 's_letter_quests_title': 'You forgot this yesterday',
            's_letter_quests': 'You finished your quests and left before the thanks. Here it is. We kept it warm.'}
    for key, row in (DAY | WEEK | LIFE).items():
        said |= {f's_quest_{key}': row[-2 if key not in DAY else -3], f's_quest_{key}_desc': row[-1 if key not in DAY else -2]}
    for key, (_, _, name, about) in MEALS.items():
        said |= {f's_quest_{key}': name, f's_quest_{key}_desc': about}
    for key, (name, diamonds) in CARDS.items():
        said |= {f's_quest_{key}': name, f's_quest_{key}_desc': f'{diamonds} diamonds a day'}
    for key, (name, about) in OUTSIDE.items():
        said |= {f's_quest_{key}': name, f's_quest_{key}_desc': about}
    return said
