#!/usr/bin/env python3
"""Writes tables and texts from the books of the world. Run after every change there.

Values come from ../economy, so that runs first: use ../tables. A new feature brings its rows and texts in a module of its
own, features/<feature>.py.
"""
import battle_tables
import campaign
import extras
import fighters
import fx
import items
import modes
import people
import styles
import village
import words
import files
from books import HERE, SERVER, read, table_path, write, write_features


def tables():
    properties = [*read(table_path('property_desc')), 'hp', 'rage']
    made = (fighters.tables() | {'fx': fx.rows(), 'item': items.rows(), 'item_group': items.groups()} | battle_tables.tables(properties)
            | campaign.tables() | people.tables() | extras.tables() | modes.tables())
    made['effect'] |= extras.effects() | modes.effects()
    made['spawn'] |= modes.spawns()
    campaign.sources(made['item'], made['levels'])
    for _, feature in files.features(HERE):
        items.show_ways(made['item'], getattr(feature, 'ways', dict)())
    return made | {'css': styles.css(), 'Atlas': styles.atlas()}


if __name__ == '__main__':
    for name, rows in tables().items():
        write(table_path(name), rows)
        print(f'{name}: {len(rows)} rows')
    write(SERVER / 'village.json', village.rows())
    words.run()
    write_features(HERE)
