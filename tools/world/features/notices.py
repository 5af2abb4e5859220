"""News that everybody hears. Those with broadtimes run over the top of the city, too."""

NEWS = {
    1: '{0} has founded the guild {1}. There are free chairs.',
    2: '{0}',
}


def tables():
    return {'notice': {str(number): {'id': number, 'name': 's_notice_crier', 'img': 'command:Bullhorn', 'broadtimes': 1, 'text': f's_notice_{number}'}
                       for number in NEWS}}


def texts():
    return {'s_notice_crier': 'The Town Crier'} | {f's_notice_{number}': text for number, text in NEWS.items()}
