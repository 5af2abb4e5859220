"""What the server's neighbours are called and what they say, out of the book of talk. The server knows their lines by key."""
from books import IDS, book

CHAT = book('chat')
OPINIONS = {str(IDS[hero]): lines for hero, lines in book('appraisals').items()}
CHANNELS = ('world', 'guild', 'friend')


def said(channel):
    """A channel's lines with their keys."""
    return {f's_said_{channel}_{n}': line for n, line in enumerate((line for line in CHAT['lines'] if line['channel'] == channel), 1)}


def conversations(channel):
    """Lines that belong together, as lists; each is said by another neighbour."""
    made = []
    for key, line in said(channel).items():
        if line.get('opens') or not made:
            made.append({'hours': line.get('hours', [0, 24]), 'lines': []})
        made[-1]['lines'].append(key)
    return made


def keys(prefix, lines):
    return [f'{prefix}_{n}' for n in range(1, len(lines) + 1)]


def rows():
    guilds = [guild | {'notice': f's_guild_says_{n}'} for n, guild in enumerate(CHAT['guilds'], 1)]
    replies = {situation: keys(f's_said_{situation}', lines) for situation, lines in CHAT['replies'].items()}
    replies |= {'match': replies['match'][::2], 'match_lost': replies['match'][1::2]}  # every second line is one only a loser says
    return {'players': CHAT['players'], 'titles': CHAT['titles'], 'guilds': guilds, 'replies': replies,
            'appraisals': {hero: keys(f's_opinion_{hero}', lines) for hero, lines in OPINIONS.items()},
            'talk': {channel: conversations(channel) for channel in CHANNELS}}


def texts():
    made = {key: line['text'] for channel in CHANNELS for key, line in said(channel).items()}
    for prefix, lines in [*((f's_said_{situation}', lines) for situation, lines in CHAT['replies'].items()), *((f's_opinion_{hero}', lines) for hero, lines in OPINIONS.items())]:
        made |= dict(zip(keys(prefix, lines), lines))
    return made | {f's_guild_says_{n}': guild['notice'] for n, guild in enumerate(CHAT['guilds'], 1)}
