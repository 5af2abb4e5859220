"""Adds to content/given.json every row that players may have got since. None ever leaves it."""
import json
from pathlib import Path

CONTENT = Path(__file__).parent.parent / "content"
LIST = CONTENT / "given.json"

given = json.loads(LIST.read_text(encoding="utf-8"))
for table, ids in given.items():
    if table == "_comment":
        continue
    for file in sorted((CONTENT / "tables" / table).rglob("*.json")):
        ids += [row for row in json.loads(file.read_text(encoding="utf-8")) if row != "_comment" and row not in ids]
LIST.write_text(json.dumps(given, indent=0, ensure_ascii=False) + "\n", encoding="utf-8")
