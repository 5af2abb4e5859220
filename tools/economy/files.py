"""Where the number tables live and how they are written."""
import importlib.util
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
    rows = json.loads(path.read_text(encoding='utf-8'))
    rows.pop('_comment', None)
    return rows


def features(home):
    """The modules in the folder "features" of a program. Each writes files of its own, so none needs an entry anywhere."""
    found = []
    for path in sorted((home / 'features').glob('*.py')):
        spec = importlib.util.spec_from_file_location(f'feature_{path.stem}', path)
        module = importlib.util.module_from_spec(spec)
        spec.loader.exec_module(module)
        found.append((path.stem, module))
    return found


def write_features(home):
    """A feature's rows: tables() gives them by table, texts() gives English texts by key. Either may be missing."""
    for feature, module in features(home):
        for table, rows in getattr(module, 'tables', dict)().items():
            write(TABLES / table / f'{feature}.json', rows)
        if hasattr(module, 'texts'):
            write(TABLES.parent / 'text/made' / f'{feature}.en.json', module.texts())
        print(f'feature {feature}')


def write(path, rows):
    """One row a line: easy to read, easy to compare."""
    path.parent.mkdir(parents=True, exist_ok=True)
    if TABLES in path.parents:
        rows = {'_comment': 'Made by tools/tables. Rows written by hand belong in another file of this folder.'} | rows
    lines = ',\n'.join(f'  {json.dumps(key)}: {json.dumps(value, ensure_ascii=False)}' for key, value in rows.items())
    path.write_text('{\n' + lines + '\n}\n', encoding='utf-8')
