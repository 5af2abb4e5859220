"""The lessons of the guide. Bram says what something is good for, Pip shows where to click. No lesson has more than four steps."""
from books import HERO_IDS

BRAM = str(HERO_IDS['knight_m'])
DUNGEON = ('1', '11')                                      # the area and its first dungeon
LEVELS = [str(n) for n in range(1101, 1109)]


def wins(level, count):
    """How often the player has won a level, as the condition "property" reads it."""
    return [f'mainline.areas.{DUNGEON[0]}.dungeons.{DUNGEON[1]}.levels.{level}.pass_count', str(count)]


def after(level, before=None):
    return {'condition': ['property'], 'property': wins(level, 1) + (wins(before, 0) if before else [])}


def click(ui, path, words, **more):
    return {'command': 'guide_ui_click', 'ui': ui, 'widget_path': path, 'words': words} | more


def say(words):
    return {'command': 'guide_ui_hero_dialog', 'hero_id': BRAM, 'words': words}


HOME = {'command': 'show_ui', 'ui': 'MainUI'}


def mark(level):
    return f'LevelList.{LEVELS.index(level)}.mark'


# Name, what begins it, when it may begin, steps.
FIRST = [
    ('first_battle', ['city'], {'condition': ['property'], 'property': wins('1101', 0)}, [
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
    ('way_home', ['hero_list_ui_show'], after('1101', '1102'), [click('HeroListUI', 'BackToLastUI', 'Much better! Now back to the others.')]),
    ('first_hero', ['dungeon_ui_show'], after('1102', '1103'), [
        click('LevelMapUI', mark('1103'), 'Mimi has come to stay! Does she fight? Let us ask her.'),
        click('LevelInfoUI', 'ChangeTeam', 'Here you choose who comes along.'),
        click('AdjustTeamUI', 'MyHeroList.{0}', 'There is the one who still waits. Click!', widget_path_condition='mainline_not_use_hero_id'),
        click('AdjustTeamUI', 'OK', 'More friends, more noise. Ready?'),
    ]),
    ('first_team', ['level_info_ui_show'], after('1102', '1103'), [click('LevelInfoUI', 'Combat', 'Look how many we are! Go!')]),
    ('first_invitation', ['dungeon_ui_show'], after('1103', '1104'), [
        say('The house has empty chairs. I do not like empty chairs. We write an invitation.'), HOME,
        click('MainUI', 'Lottery', 'Ring the bell! I have always wanted to.'),
        click('LotteryUI', 'lottery_money.buy', 'The first letter is free. Who will come?'),
        click('LotteryUI', 'BackToLastUI', 'I like them already. Shall we go back?'),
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
    ('first_chest', ['dungeon_ui_show'], after('1108'), [
        say('All stars of this place are counted. Somebody leaves a chest for that. Nobody knows who.'),
        click('LevelMapUI', 'Close', 'Back to the large map!'),
        click('MainLineUI', 'BoxList.Box0', 'A chest! Open it, open it!'),
    ]),
]

# Feature, its button in the hub, Bram, Pip.
FEATURES = [
    ('RankUI', 'RankUI', 'There is a list of all hosts, the best on top. I would not look at it before breakfast.', 'Are we on it? Look!'),
    ('friend', 'Friend', 'Other hosts live nearby. Some are kind. Send them something small.', 'Can they be my friends, too?'),
    ('Babel', 'PveEntryUI', 'Somebody has piled chairs into a tower. Each floor has guests who will not leave.', 'How high is it? Let me count!'),
    ('twm', 'ArenaEntryUI', 'The arena is open. It is a friendly fight. Mostly.', 'Who wants to fight us? Let us see!'),
    ('WorldMap', 'Explore', 'There is land behind the hill. It has wood, water and neighbours.', 'We have a whole world? Since when?'),
    ('GuildMainUI', 'Guild', 'A guild is many hosts and one kitchen. Join one, or start one.', 'Do they have cake? Ask them!'),
    ('pantheon', 'pantheon', 'The great ones of the past have a hall now. Speak softly there.', 'Is one of them me? Not yet?'),
]


def lessons():
    yield from FIRST
    for before, level in zip(LEVELS, LEVELS[1:]):
        yield f'way_{level}', ['city'], after(before, level), [
            click('MainUI', 'Campaign', 'Shall we go on? I have packed a map and an apple.'),
            click('MainLineUI', 'AreaList.11', 'Here we were.'),
        ]
        yield f'level_{level}', ['dungeon_ui_show'], after(before, level), [
            click('LevelMapUI', mark(level), 'This one is next! Is everybody still here?'),
            click('LevelInfoUI', 'Combat', 'Ready? I am. Nearly.'),
        ]
    for feature, button, bram, pip in FEATURES:
        yield f'new_{feature}', ['city'], {'condition': ['new_feature_open'], 'sub_type': feature}, [say(bram), click('MainUI', button, pip)]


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
