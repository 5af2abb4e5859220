"""The lessons of the guide. In the first minutes Pip shows where to click, and fights follow each other.
Of everything else she says one sentence when the player goes there himself."""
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


def click(ui, path, words):
    return {'command': 'guide_ui_click', 'ui': ui, 'widget_path': path, 'words': words}


def show(ui):
    return {'command': 'show_ui', 'ui': ui}


# Name, what begins it, when it may begin, steps. What a player does again and again is not here: between two lessons the
# hand shows a new player his next click by itself.
FIRST = [
    ('first_battle', ['city'], {'condition': ['property'], 'property': won('1101', False)}, [
        {'command': 'wait', 'second': 1}, show('LevelMapUI'),
        click('LevelInfoUI', 'Combat', "I'm Pip! Somebody is eating our hedge. Shall we go and look?"),
    ]),
    ('first_rage', ['enter_level'], {'condition': ['enter_level'], 'level_id': '1101'}, [
        {'command': 'wait', 'second': 4}, {'command': 'set_active_skill_can_use', 'hero_id': BRAM, 'camp': '1'},
        click('CombatUI', f'SkillBtnList.{BRAM}', 'His ring is full! Press his face!'),
    ]),
    ('first_skill', ['dungeon_ui_show'], after('1101', '1102'), [
        show('HeroListUI'),
        click('HeroListUI', 'FuncTab.Skill', 'We won! Bram says a guard who practises is a guard who has lunch. Here are the skills.'),
        click('SkillUI', 'level_up', 'Press this and the skill gets stronger. It costs a few coins.'),
        click('HeroListUI', 'BackToLastUI', 'Done! The hedge is still being eaten.'),
    ]),
    ('first_invitation', ['LotteryUI'], {'condition': []}, [
        click('LotteryUI', 'lottery_money.buy', 'The house has empty chairs! Write a letter, and somebody comes. May I lick the stamp?'),
    ]),
    ('first_chest', ['mainline_ui_show'], {'condition': ['property'], 'property': [*ALL_STARS, f'mainline.areas.{DUNGEON[0]}.open_star_box_1', '0']}, [
        click('MainLineUI', 'BoxList.Box0', 'All stars of one place! Somebody leaves a chest for that. Open it, open it!'),
    ]),
]

# What Pip says when the player opens a screen for the first time.
SCREENS = [
    ('first_hero', 'AdjustTeamUI', 'Here you choose who comes along. Everybody finds the right chair without help.'),
    ('first_quest', 'DailyTaskUI', 'Bram writes down what we have done. He even writes down breakfast! Some of it is worth a present.'),
    ('first_shopping', 'ShopUI', 'Nib sells what others have lost. He has new things every few hours.'),
    ('first_bag', 'PacketUI', 'Everything that we have found is in here. I once found a sandwich.'),
    ('first_memory', 'MemoryUI', 'Those old buttons belong to somebody. Whoever remembers gets stronger. Look at those eyes!'),
    ('first_meal', 'SimpleLevelUpUI', 'Heroes grow when they eat. I grow, too, but slowly.'),
    ('new_RankUI', 'RankUI', 'All hosts, the best on top. Are we on it? Bram never looks before breakfast.'),
    ('new_friend', 'FriendMainUI', 'Other hosts live nearby. Send them something small, and some send something back!'),
    ('new_world_chat', 'ChatMainUI', 'All hosts can hear each other here. Most of them talk about food.'),
    ('new_Babel', 'BabelUI', 'Somebody has piled chairs into a tower! Nobody gets tired up there: its fights cost no stamina.'),
    ('new_actLottery', 'MajorFestivalsUI', 'On feast days he gives things away. Bram does not ask why, so I do not ask, either.'),
    ('new_twm', 'TwmUI', 'A friendly fight. Mostly. If we beat somebody above us, we take that place on the ladder.'),
    ('new_alchemy', 'AlchemyUI', 'It smells of plums in here! Something comes out of almost nothing. Wash your hands after.'),
    ('new_WorldMap', 'WorldMapUI', 'We have a whole world? There is wood, there is water, and there are neighbours.'),
    ('new_Endless', 'EndlessForestUI', 'The pie cools on the sill at night. Somebody has to watch it. I can stay awake until nine!'),
    ('new_BloodBattleUI', 'BloodBattleUI', 'The March goes on until somebody sits down. Who is hurt stays hurt, so take turns.'),
    ('new_GuildMainUI', 'GuildMainUI', 'A guild is many hosts and one kitchen. Do they have cake?'),
    ('new_awak', 'HeroAwakeUI', 'Enough Yawn Stones wake a new star. I can count that one, too!'),
    ('new_MaterialShopUI', 'MaterialShopUI', 'A shelf for spare things. What others had too much of, we may need. Is there a spare cake?'),
    ('new_ArenaUI', 'ArenaUI', 'Three teams against three! Every battle we win is a star, and stars bring a better chair. I want the one with arms.'),
    ('new_pantheon', 'PantheonUI', 'Friends who are all here make each other stronger. Who is missing? Not me, I am here!'),
    ('new_WorldBossMainUI', 'WorldBossUI', 'A very large guest. All hosts feed him together. How large is "very"?'),
    ('new_MountUI', 'MountUI', 'The stables are clean, Bram did it himself. Can I have the one with the spots?'),
    ('new_RuneUI', 'RuneUI', 'Runes are small stones with a will of their own. This one hums. Is that good?'),
    ('new_RefineUI', 'RefineUI', 'Heroes practise here until it looks easy. What went well we keep, and the rest was only a rehearsal.'),
    ('new_SkinUI', 'SkinUI', 'The tailor has left a few coats. Take the one with the big buttons!'),
    ('new_WorldRankMatchUI', 'WorldRankMatchUI', 'Hosts from everywhere meet here. Even from there? Bring a clean shirt!'),
    ('new_immigrant', 'ImmigrationUI', 'Are we moving? The whole house? I have to tell my frog! We can just read it first.'),
]

# What nobody finds out in time by himself: said while the battle waits.
BATTLES = [
    ('first_watch', 'endless_enter', 'Nobody guards a pie alone! Pull a friend up from below and let go beside the guard. More can follow as the bar fills.'),
]


def lessons():
    yield from FIRST
    for name, screen, words in SCREENS:
        yield name, [screen], {'condition': []}, [{'command': 'guide_ui_say', 'ui': screen, 'words': words}]
    for name, begun, words in BATTLES:
        yield name, [begun], {'condition': []}, [
            {'command': 'wait_for_ui_show', 'ui': 'CombatUI'}, {'command': 'wait', 'second': 2},
            {'command': 'guide_ui_say', 'ui': 'CombatUI', 'words': words},
        ]


def made():
    """Rows of both tables and their texts; the steps of a lesson have numbers in a row, with a gap before those of the next."""
    types, steps, said = {}, {}, {}
    for n, (name, times, when, rows) in enumerate(lessons(), 1):
        assert sum('words' in row for row in rows) <= 4, name
        types[name] = {'id': name, 'first_id': str(n * 10 + 1), 'is_force': name == 'first_battle', 'check_time': times} | when
        for i, row in enumerate(rows, 1):
            steps[str(n * 10 + i)] = row = dict(row)
            if row.get('words', 's_')[:2] not in ('', 's_'):  # else said in words that stand elsewhere, or without any
                text, row['words'] = row['words'], f's_guide_{name}_{i}'
                said[row['words']] = text
    return types, steps, said


def tables():
    types, steps, _ = made()
    return {'guide_type': types, 'guide_list': steps}


def texts():
    return made()[2]
