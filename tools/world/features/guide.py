"""The lessons of the guide. Bram says what something is good for, Pip shows where to click. No lesson has more than four steps."""
from books import HERO_IDS

BRAM = str(HERO_IDS['knight_m'])
DUNGEON = ('1', '11')                                      # the area and its first dungeon
LEVELS = [str(n) for n in range(1101, 1109)]


def reached(level, what, value):
    """What the player's record says of a level, as the condition "property" reads it."""
    return [f'mainline.areas.{DUNGEON[0]}.dungeons.{DUNGEON[1]}.levels.{level}.{what}', str(int(value))]


def won(level, is_won=True):
    return reached(level, 'pass', is_won)


ALL_STARS = [text for level in LEVELS for text in reached(level, 'star_level', 3)]


def after(level, before=None):
    return {'condition': ['property'], 'property': won(level) + (won(before, False) if before else [])}


def click(ui, path, words, **more):
    return {'command': 'guide_ui_click', 'ui': ui, 'widget_path': path, 'words': words} | more


def say(words):
    return {'command': 'guide_ui_hero_dialog', 'hero_id': BRAM, 'words': words}


HOME = {'command': 'show_ui', 'ui': 'MainUI'}


def mark(level):
    return f'LevelList.{LEVELS.index(level)}'


# Name, what begins it, when it may begin, steps. What a player does again and again is not here: between two lessons the
# hand shows a new player his next click by itself.
FIRST = [
    ('first_battle', ['city'], {'condition': ['property'], 'property': won('1101', False)}, [
        click('MainUI', 'Campaign', "I'm Pip! Somebody is eating our hedge. Shall we go and look?"),
        click('MainLineUI', 'AreaList.11', 'This is the way. I drew the map. Mostly.'),
        click('LevelMapUI', mark('1101'), "There! It's big. Is it supposed to be that big?"),
        click('LevelInfoUI', 'Combat', "Bram goes first. I'll be right behind the tree."),
    ]),
    ('first_skill', ['dungeon_ui_show'], after('1101', '1102'), [
        say('Well fought. Now we go home and practise. A guard who practises is a guard who has lunch.'), HOME,
        click('MainUI', 'Hero', 'Everybody who lives here is behind this button. Me too, soon!'),
        click('HeroListUI', 'FuncTab.Skill', 'Here are the skills. May I press it? No, you.'),
        click('SkillUI', 'level_up', 'Press this and the skill gets stronger. It costs a little coin.'),
    ]),
    ('first_gear', ['hero_list_ui_show'], {'condition': ['can_equip']}, [
        click('HeroListUI', 'gear_up', 'We found a pot that fits on a head! One click, and the best we have is on.'),
    ]),
    ('first_memory', ['hero_list_ui_show'], {'condition': ['can_hero_upgrade']}, [
        click('HeroListUI', 'FuncTab.Memory', 'Those old buttons we found? Somebody remembers them!', second=1.5),
        click('MemoryUI', 'take', 'Look at those eyes! Whoever remembers gets stronger.'),
    ]),
    ('first_rage', ['enter_level'], {'condition': ['enter_level'], 'level_id': '1101'}, [
        {'command': 'wait', 'second': 4}, {'command': 'set_active_skill_can_use', 'hero_id': BRAM, 'camp': '1'},
        click('CombatUI', f'SkillBtnList.{BRAM}', 'His ring is full! Press his face, then he does the big one!'),
    ]),
    ('first_speed', ['enter_level'], {'condition': ['enter_level'], 'level_id': '1102'}, [
        {'command': 'wait', 'second': 2}, click('CombatUI', 'TimeScale', 'Press here, and everybody runs faster. Me too!'),
    ]),
    ('first_hero', ['dungeon_ui_show'], after('1102', '1103'), [
        click('LevelMapUI', mark('1103'), 'Mimi has come to stay! Does she fight? Let us ask her.'),
        click('LevelInfoUI', 'ChangeTeam', 'Here you choose who comes along.'),
        click('AdjustTeamUI', 'MyHeroList.{0}', 'There is the one who still waits. Click!', widget_path_condition='mainline_not_use_hero_id'),
        click('AdjustTeamUI', 'OK', 'More friends, more noise. Ready?'),
    ]),
    ('first_invitation', ['dungeon_ui_show'], after('1103', '1104'), [
        say('The house has empty chairs. I do not like empty chairs. We write an invitation.'), HOME,
        click('MainUI', 'Lottery', 'Ring the bell! I have always wanted to.'),
        click('LotteryUI', 'lottery_money.buy', 'The first letter is free. It brings a guest, or a parcel. I like both!'),
        click('LotteryUI', 'BackToLastUI', 'We can write again soon. Shall we go back?'),
    ]),
    ('first_quest', ['city'], after('1103', '1104'), [
        click('MainUI', 'Daily', 'Bram writes down what we have done. He even writes down breakfast!'),
        click('DailyTaskUI', 'task_list.1001.action', 'Three fights, all won. This is what you get for it!'),
    ]),
    ('first_shopping', ['dungeon_ui_show'], after('1104', '1105'), [
        say("Nib sells what others have lost. He is honest about it. That is rare."), HOME,
        click('MainUI', 'goblin', "That's the stall! He has new things every few hours."),
        click('ShopUI', 'BackToLastUI', 'He says he will keep the good ones for us. Back to the yard!'),
    ]),
    ('first_bag', ['dungeon_ui_show'], after('1105', '1106'), [
        say('Your bag is heavy. Look into it now and then. I once found a sandwich.'), HOME,
        click('MainUI', 'Item', 'Everything that we have found is in here.'),
        click('PacketUI', 'BackToLastUI', 'No sandwich. Back outside!'),
    ]),
    ('first_meal', ['dungeon_ui_show'], after('1106', '1107'), [
        HOME, click('MainUI', 'Hero', 'Bram says nobody fights well on an empty stomach. Home!'),
        click('HeroListUI', 'level_up', 'Heroes grow when they eat. I grow, too, but slowly.'),
        click('SimpleLevelUpUI', 'exp_list.0', 'Lunch! Give them as much as you like.'),
        click('SimpleLevelUpUI', 'ScreenModalShade', 'Click anywhere, and they start to eat.'),
    ]),
    ('first_defeat', ['mainline_fail'], {'condition': []}, [
        click('LevelCombatFailUI', 'Step', 'Ouch. Nobody is hurt, only hungry. Bram has written down what helps. Here!'),
    ]),
    ('first_chest', ['dungeon_ui_show'], {'condition': ['property'], 'property': ALL_STARS}, [
        say('All stars of this place are counted. Somebody leaves a chest for that. Nobody knows who.'),
        click('LevelMapUI', 'Close', 'Back to the large map!'),
        click('MainLineUI', 'BoxList.Box0', 'A chest! Open it, open it!'),
    ]),
]

# Feature, Bram's sentence, and where Pip points. A place without a screen is a building of the city.
ME = ('MainUI', 'portrait_area', 'That is you! Click your face!')
TOWER, ARENA, HEROES = ('MainUI', 'PveEntryUI', 'Follow me!'), ('MainUI', 'ArenaEntryUI', 'To the arena!'), ('MainUI', 'Hero', 'Who wants to try it first?')
FEATURES = [
    ('RankUI', 'There is a list of all hosts, the best on top. I would not look at it before breakfast.', [('MainUI', 'RankUI', 'Are we on it? Look!')]),
    ('friend', 'Other hosts live nearby. Some are kind. Send them something small.', [('MainUI', 'Friend', 'Can they be my friends, too?')]),
    ('world_chat', 'All hosts can hear each other now. Most of them talk about food.', [('MainUI', 'chat_channel', 'Say hello from me!')]),
    ('Babel', 'Somebody has piled chairs into a tower. Each floor has guests who will not leave.', [TOWER, ('PveEntryUI', 'mode_list.Babel.join', 'How high is it? Let me count!')]),
    ('actLottery', 'On feast days a guest with a tent stands in the yard. Click him. He gives things away, and I do not ask why.', []),
    ('twm', 'The arena is open. It is a friendly fight. Mostly.', [ARENA, ('ArenaEntryUI', 'mode_list.twm.join', 'Who wants to fight us? Let us see!')]),
    ('alchemy', 'The purple tower makes something out of almost nothing. Wash your hands after.', [('', 'zhucheng_logic/alchemy', 'It smells of plums in there!')]),
    ('WorldMap', 'There is land behind the hill. It has wood, water and neighbours.', [('MainUI', 'Explore', 'We have a whole world? Since when?')]),
    ('Endless', 'The pie cools on the sill at night. Somebody has to watch it.', [TOWER, ('PveEntryUI', 'mode_list.Endless.join', 'I can stay awake all night! Until nine.')]),
    ('BloodBattleUI', 'The No-Nap March goes on until somebody sits down. Take good shoes.', [ARENA, ('ArenaEntryUI', 'mode_list.BloodBattleUI.join', 'I am not tired. Are you?')]),
    ('GuildMainUI', 'A guild is many hosts and one kitchen. Join one, or start one.', [('MainUI', 'Guild', 'Do they have cake? Ask them!')]),
    ('awak', 'A hero who has done enough may wake a new star. It takes patience. And items.', [HEROES, ('HeroListUI', 'heroAwake', 'A star! I can count that one, too!')]),
    ('MaterialShopUI', 'There is a shelf for spare things now. What others had too much of, we may need.', [('MainUI', 'MaterialShopUI', 'Is there a spare cake?')]),
    ('ArenaUI', 'Every evening there is a cup. Last year it leaked.', [ARENA, ('ArenaEntryUI', 'mode_list.ArenaUI.join', 'Shall we win it?')]),
    ('pantheon', 'The great ones of the past have a hall now. Speak softly there.', [('MainUI', 'pantheon', 'Is one of them me? Not yet?')]),
    ('WorldBossMainUI', 'A very large guest has come. All hosts feed him together.', [TOWER, ('PveEntryUI', 'mode_list.WorldBossMainUI.join', 'How large is "very"?')]),
    ('MountUI', 'The stables are clean. I did it myself. Now they may have animals.', [('', 'zhucheng_logic/MountUI', 'Can I have the one with the spots?')]),
    ('RuneUI', 'Runes are small stones with a will of their own. Heroes can carry some.', [HEROES, ('HeroListUI', 'FuncTab.Rune', 'This one hums. Is that good?')]),
    ('RefineUI', 'Good tools can be made better. Slowly. That is the secret.', [HEROES, ('HeroListUI', 'FuncTab.Strengthen', 'Shiny!')]),
    ('SkinUI', 'The tailor has left a few coats. You may wear them. I have tried; they do not fit me.', [ME, ('ActorDetailUI', 'Skin', 'Take the one with the big buttons!')]),
    ('WorldRankMatchUI', 'Hosts from everywhere meet now. Bring a clean shirt.', [ARENA, ('ArenaEntryUI', 'mode_list.WorldRankMatchUI.join', 'From everywhere? Even from there?')]),
    ('aureole', 'Some heroes begin to glow. It is not a fever. I have asked.', [HEROES, ('HeroListUI', 'FuncTab.Strengthen', 'Now we can read at night!')]),
    ('bloodbattle_nightmare', 'Some march without snacks now. It pays better. I would still hide a biscuit.', [ARENA, ('ArenaEntryUI', 'mode_list.BloodBattleUI.join', 'No snacks? At all?')]),
    ('immigrant', 'Whoever wants to may move to another land, with the whole house. I carry the stove.',
     [ME, ('ActorDetailUI', 'switch_setting', 'Are we moving? I have to tell my frog!'), ('SettingUI', 'immigration', 'It says how it works in here. We can just read it.')]),
]


def lessons():
    yield from FIRST
    yield 'new_CombatUI', ['enter_level'], {'condition': ['new_feature_open'], 'sub_type': 'CombatUI'}, [
        click('CombatUI', 'TimeScale', 'Bram has oiled the clock. Now everybody can run twice as fast!'),
    ]
    for feature, bram, places in FEATURES:
        yield f'new_{feature}', ['city'], {'condition': ['new_feature_open'], 'sub_type': feature}, [say(bram), *(click(*place) for place in places)]


def made():
    """Rows of both tables and their texts; the steps of a lesson have numbers in a row, with a gap before those of the next."""
    types, steps, said = {}, {}, {}
    for n, (name, times, when, rows) in enumerate(lessons(), 1):
        assert sum('words' in row for row in rows) <= 4, name
        types[name] = {'id': name, 'first_id': str(n * 10 + 1), 'is_force': name == 'first_battle', 'check_time': times} | when
        for i, row in enumerate(rows, 1):
            steps[str(n * 10 + i)] = row = dict(row)
            if 'words' in row:
                text, row['words'] = row['words'], f's_guide_{name}_{i}'
                said[row['words']] = text
    return types, steps, said


def tables():
    types, steps, _ = made()
    return {'guide_type': types, 'guide_list': steps}


def texts():
    return made()[2]
