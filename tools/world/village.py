"""What the server's neighbours are called and what they say, out of the book of talk."""
from books import IDS, book

CHAT = book('chat')


def conversations(channel):
    """Lines that belong together, as lists; each is said by another neighbour."""
    made = []
    for line in CHAT['lines']:
        if line['channel'] != channel:
            continue
        if line.get('opens') or not made:
            made.append({'hours': line.get('hours', [0, 24]), 'lines': []})
        made[-1]['lines'].append(line['text'])
    return made


def rows():
    return {'players': CHAT['players'], 'titles': CHAT['titles'], 'guilds': CHAT['guilds'], 'replies': CHAT['replies'],
            'appraisals': {str(IDS[hero]): lines for hero, lines in book('appraisals').items()},
            'talk': {channel: conversations(channel) for channel in ('world', 'guild', 'friend')}}
