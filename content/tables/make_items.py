#!/usr/bin/env python3
"""Writes MakeupItemConfig.json and ManicureItemConfig.json: everything a player can choose.

Change the lists below and run the script; the other tables are written by hand.
"""
import json
from pathlib import Path

CHARACTERS = 5
ITEM_VIDEO, NAIL_VIDEO = 1003, 1004  # rows of VideoBtnConfig

# material type, name, how many; the drawings of a character hold as many variants of each
MAKEUP = [
    (1, "eye colour", 5),
    (2, "eye shadow", 5),
    (3, "eye line", 5),
    (4, "eyelashes", 5),
    (5, "eyebrows", 5),
    (6, "lips", 6),
    (7, "hair", 6),
    (9, "headgear", 5),
    (10, "earrings", 5),
    (11, "necklace", 5),
    (12, "face paint", 5),
    (13, "stickers", 6),
    (14, "top", 5),
    (15, "pants", 5),
    (16, "skirt", 5),
    (17, "dress", 5),
    (18, "shoes", 5),
    (19, "bag", 5),
    (20, "wings", 5),
]
WITH_NONE = {"face paint", "stickers"}  # begin with a cell that takes everything off
BY_VIDEO = {"lips", "hair", "dress", "wings"}  # the last one of these is a gift for watching a video
BY_NEXT_GUEST = {"headgear"}  # the last one of these comes when the next guest's make-up is done

# nail step, name, how many, whether the last one is a gift for watching a video
MANICURE = [
    (1, "polish", 10, False),
    (2, "form", 5, False),
    (3, "sticker", 10, True),
    (4, "jewel", 8, False),
    (5, "whole nail", 8, True),
    (6, "own design", 6, False),
    (7, "ring", 6, True),
]


def unlock_condition(character, name, last):
    if last and name in BY_VIDEO:
        return [{"datas": [1, ITEM_VIDEO]}]
    if last and name in BY_NEXT_GUEST and character < CHARACTERS:
        return [{"datas": [2, character + 1]}]
    return []


def best_match(name, location):
    """An eye shadow recommends the eye line and the lips of its own number."""
    return [{"datas": [3, location]}, {"datas": [6, location]}] if name == "eye shadow" else []


def makeup_items():
    for character in range(1, CHARACTERS + 1):
        for kind, name, count in MAKEUP:
            for location in range(0 if name in WITH_NONE else 1, count + 1):
                item = character * 10000 + kind * 100 + location
                yield {
                    "ID": item,
                    "MakeupMaterialID": item,
                    "CharacterModelIndex": character,
                    "MakeupMaterialType": kind,
                    "MakeupMaterialLocation": location,
                    "MakeupMaterialNum": location if kind >= 14 else 0,  # clothes and their icons are the same for all
                    "UnlockCondition": unlock_condition(character, name, location == count),
                    "BestMatchMaterial": best_match(name, location),
                    "IsNewMaterial": False,
                    "IsActivityMaterial": False,
                }


def manicure_items():
    for kind, _, count, gift in MANICURE:
        for index in range(1, count + 1):
            yield {
                "ID": kind * 100 + index,
                "Type": kind,
                "TextureIndex": index,
                "SortIndex": index,
                "UnlockCondition": int(gift and index == count),
                "ScaleX": 1,
                "ScaleY": 1,
                "VideoID": NAIL_VIDEO,
            }


def write(table, rows):
    lines = ",\n".join(json.dumps(row, separators=(",", ":")) for row in rows)
    Path(__file__).with_name(table + ".json").write_text('{"Datas":[\n' + lines + "\n]}\n")


write("MakeupItemConfig", makeup_items())
write("ManicureItemConfig", manicure_items())
