"""Writes content/text from the books: names, titles, stories, skills, monsters, items, levels, tips."""
import campaign
import extras
import items
import modes
import people
import village
from books import HEROES, MONSTERS, TEXTS, book, boss_skill, write

HOST = book('host')


def skill_texts(owner):
    return {key: text for skill in owner['skills'] for key, text in ((f's_skill_{skill["id"]}', skill['name']), (f's_skill_{skill["id"]}_desc', skill['desc']))}


def heroes():
    made = {'s_host': 'Host', 's_host_story': HOST['story']}
    for hero in HEROES:
        key = f's_hero_{hero["id"]}'
        made |= {key: hero['name'], f'{key}_title': hero['title'], f'{key}_story': hero['story']}
        made |= {f'{key}_say_{n}': line for n, line in enumerate(hero['quotes'], 1)}
    return made


def skills():
    made = skill_texts(HOST)
    for owner in (*HEROES, *MONSTERS):
        made |= skill_texts(owner)
        made |= skill_texts({'skills': [skill for boss in owner.get('bosses', ()) if (skill := boss_skill(boss))]})
    return made


def monsters():
    made = {}
    for monster in MONSTERS:
        key = f's_{"boss_kind" if monster["kind"] == "boss" else monster["kind"]}_{monster["id"]}'
        made |= {key: monster['name'], f'{key}_desc': monster['character']}
        if monster['kind'] != 'mount':
            made[f'{key}_way'] = monster['fights']                     # told before a fight against him
        for boss in monster.get('bosses', ()):
            way = boss['skill']['desc'] if 'skill' in boss else monster['fights']
            made |= {f's_boss_{boss["dungeon"]}': boss['name'], f's_boss_{boss["dungeon"]}_line': boss['line'], f's_boss_{boss["dungeon"]}_way': way}
    return made


def run():
    for name, texts in {'heroes': heroes(), 'skills': skills(), 'monsters': monsters(), 'items': items.texts(), 'campaign': campaign.texts(), 'tips': people.texts(), 'extras': extras.texts(), 'modes': modes.texts(), 'village': village.texts()}.items():
        write(TEXTS / 'world' / f'{name}.en.json', texts)
        print(f'{name}: {len(texts)} texts')
