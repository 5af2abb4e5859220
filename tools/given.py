"""Adds to content/given.json every row that players may have got since. None ever leaves it, and none becomes something else: players own
things by these numbers. What they were called last stands in given_names.json beside this program."""
import json
import sys
from pathlib import Path

CONTENT = Path(__file__).parent.parent / "content"
LIST, NAMES = CONTENT / "given.json", Path(__file__).with_name("given_names.json")


def read(file):
    return json.loads(file.read_text(encoding="utf-8"))


def write(file, tree):
    file.write_text(json.dumps(tree, indent=0, ensure_ascii=False) + "\n", encoding="utf-8")


given, before, now = read(LIST), read(NAMES), {}
texts = {key: text for file in (CONTENT / "text").rglob("*.en.json") for key, text in read(file).items()}
for table, ids in given.items():
    if table == "_comment":
        continue
    rows = {}
    for file in sorted((CONTENT / "tables" / table).rglob("*.json")):
        rows |= {key: row for key, row in read(file).items() if key != "_comment"}
    ids += [key for key in rows if key not in ids]
    if names := {key: texts[row["name"]] for key, row in rows.items() if isinstance(row, dict) and row.get("name") in texts}:
        now[table] = names

moved = []
for table, names in now.items():
    known = before.get(table, {})
    for key, name in known.items():
        # A new name alone is only a new name.
        others = [other for other, text in names.items() if text == name != known.get(other)]
        if names.get(key) != name and others:
            moved.append(f'{table} {key} was "{name}", which is {others[0]} now. Players own it as {key}: leave it there, and give what is new the next number.')
if moved:
    sys.exit("\n".join(moved) + f"\nIf only names were swapped, write them into {NAMES.relative_to(CONTENT.parent)} first.")
write(LIST, given)
write(NAMES, now)
