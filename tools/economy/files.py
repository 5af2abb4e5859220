"""Where the number tables live and how they are written."""
import json
import pathlib

HERE = pathlib.Path(__file__).resolve().parent
TABLES = HERE.parent.parent / 'content/tables'
SERVER = HERE.parent.parent / 'content/server'


def table_path(name):
    return TABLES / name / f'{name}.json'


def guide_path(name):
    return HERE / 'guide' / f'{name}.json'


def read(path):
    return json.loads(path.read_text(encoding='utf-8'))


def write(path, rows):
    """One row a line: easy to read, easy to compare."""
    path.parent.mkdir(parents=True, exist_ok=True)
    lines = ',\n'.join(f'  {json.dumps(key)}: {json.dumps(value, ensure_ascii=False)}' for key, value in rows.items())
    path.write_text('{\n' + lines + '\n}\n', encoding='utf-8')
