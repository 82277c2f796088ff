#!/usr/bin/env python3
"""Everything a player can choose stands here: the script writes its rows and its icons, and the rows of the guests.

Run it after a change of the lists below, of the guests in lists.xml or of what layouts/parts/character.xml lets them wear. It
writes CharacterModelConfig, MakeupItemConfig, ChristmasSystemConfig, ManicureItemConfig, ShopConfig, the atlases of icons and
the textures of the nail game. Rows that it doesn't know stay in the tables as they are: who drops an item deletes its rows
there. The other tables are written by hand, but for the guests' voices and videos.
"""
import json
import re
from pathlib import Path
from xml.etree import ElementTree

CONTENT = Path(__file__).parent.parent
CHARACTER = (CONTENT / "art/character.svg").read_text()
NODES = [
    node.get("name", "").replace("{each}", one).replace("{number}", str(number))
    for node in ElementTree.parse(CONTENT / "layouts/parts/character.xml").iter()
    for number, one in enumerate(node.get("each", "-").split(), 1)
]
GUESTS = [guest.attrib for guest in ElementTree.parse(CONTENT / "lists.xml").find("guests")]
LOOKS = [guest["look"] for guest in GUESTS]
ITEM_VIDEO, NAIL_VIDEO = 1003, 1004  # rows of VideoBtnConfig

# What is done to everybody, in order: each big step and its small ones
STEPS = {
    1: "1/2/5/6", 8: "1/2", 2: "1/2/3", 3: "1/2", 4: "1/2/3/4/5", 5: "1", 6: "1/2", 7: "1/2/3", 9: "1/2", 10: "1/2/3/4/5/6/7",
}
SHAVED = STEPS | {1: "3/" + STEPS[1]}  # who has a beard

# The gifts of the Christmas activity, one for each guest. So many points lie between them.
GIFTS = [(name, int(piece)) for name, piece in (guest["gift"].split("_") for guest in GUESTS)]
GIFT_SCORE = 60


def to(last):
    return list(range(1, last + 1))


def for_everybody(name):
    """The pieces that a character has nodes for, as dress_1 and eyelash_up_1_l, but for the gifts."""
    part = {"skirt": "kilt"}.get(name, name)
    pieces = {int(found[1]) for node in NODES if (found := re.fullmatch(part + r"_(?:[a-z]+_)?(\d+)(?:_[lr])?", node))}
    return sorted(piece for piece in pieces if piece > 0 and (name, piece) not in GIFTS)


# material type, its name in the icons
NAMES = {
    1: "eye", 2: "eyeshadow", 3: "eyeline", 4: "eyelash", 5: "eyebrow", 6: "lip", 7: "hair", 9: "headgear", 10: "earring",
    11: "necklace", 12: "makeup", 13: "stickers", 14: "cloth", 15: "pants", 16: "skirt", 17: "dress", 18: "shoe", 19: "bag",
    20: "wings",
}
WITH_NONE = ("makeup", "stickers")  # begin with a 0, which takes everything off
# the same with the pieces that everybody has
MAKEUP = [(kind, name, [0] * (name in WITH_NONE) + for_everybody(name)) for kind, name in NAMES.items()]
FIRST_CLOTHES = 14  # these and their icons are the same for all characters

# How a piece opens; all others are free.
BY_VIDEO, BY_NEXT_GUEST = "video", "next guest"  # the second: when the next guest's make-up is done
BY_PACKAGE = "package"
LOCKED = {
    ("lip", 6): BY_VIDEO,
    ("hair", 6): BY_VIDEO,
    ("dress", 5): BY_VIDEO,
    ("wings", 5): BY_VIDEO,
    ("headgear", 5): BY_NEXT_GUEST,
}


def costume(piece):
    return [(name, piece) for name in ("headgear", "necklace", "dress", "shoe", "bag", "wings")]


# The shop's packages: the pieces in each, and how one gets it. The last one holds them all.
PACKAGES = {2002: costume(6), 2003: costume(9), 2004: costume(10)}
EVERYTHING = 2005
LOCKED |= {thing: BY_PACKAGE for things in PACKAGES.values() for thing in things}
PRICES = {2001: 1.99, 2002: 2.99, 2003: 2.99, EVERYTHING: 3.99}  # 2001: no more ads
VIDEOS = {2004: 3}  # watched for a package without a price

ACTIVITY_PIECES = [("earring", 8), ("makeup", 7)]  # whoever puts them on gets more points

# What the tool that paints a piece wears, from the first piece on.
TINTS = {
    "eyeshadow": "#7A4BD0 #E5306E #1E8FD0 #F39A12 #17A366 #FF8F83 #4E2A9E #12C2A0".split(),
    "eyeline": "#3A1536 #3A1536 #17B3A3 #7A4BD0 #E5306E #3A1536 #3DB7E8".split(),
    "lip": "#E5306E #FF8A3C #9A63E8 #FF9CC2 #F2B705 #4FB8F0 #FF6F9C #B58CF5 #FF5D5D".split(),
}

# The parts of the character's drawing that an icon shows.
ICONS = {
    "eye": "eye_{0}_l",
    "eyeshadow": "pan eyeshadow_close_{0}_l pan_shine",
    "eyeline": "eyewhite_l eye_0_l eyeline_{0}_l",
    "eyelash": "eyewhite_l eye_0_l eyelid_l eyelash_up_{0}_l eyelash_down_{0}_l",
    "eyebrow": "eyebrow_{0}_l",
    "hair": "hair_{0}_back hair_{0}",
    "earring": "earring_{0}_l",
    "makeup": "makeup_{0}_l makeup_{0}_r eyewhite_l eyewhite_r eye_0_l eye_0_r eyelid_l eyelid_r",
    "skirt": "kilt_{0}",
}

NAIL = "432,996"
FORM_HEIGHTS = [600, 652, 752, 840, 744]

# nail step, the pictures of its items and their sizes, how many, the size of their icons in the list, whether the last
# one is a gift for watching a video
MANICURE = [
    (1, {"polish": NAIL, "oil": "110,170"}, 10, 1, False),
    (2, {"mj_icon_xz": "150,150"}, len(FORM_HEIGHTS), 1, False),
    (3, {"stickers": "240,240"}, 10, 0.6, True),
    (4, {"diamond": "160,160"}, 8, 0.9, False),
    (5, {"nail_product": NAIL, "pattern_icon": "150,150"}, 8, 1, True),
    (6, {"baseshape": "240,240"}, 6, 0.6, False),  # of the player's own design
    (7, {"ring": "190,130"}, 6, 1, True),
]
PLAIN_POLISHES = 6  # the first ones: a few pixels are enough

# name, how many, size: the colours and the steps of the player's own design
DESIGN_PICTURES = [("diy_icon", 12, "146,146"), ("meijia_icon", 6, "100,100")]


def with_gift(character, name, pieces):
    return pieces + [piece for other, piece in GIFTS[character - 1 : character] if other == name]


def unlock_condition(character, name, piece):
    if (name, piece) == GIFTS[character - 1]:
        return [{"datas": [4, GIFT_SCORE * character]}]
    how = LOCKED.get((name, piece))
    if how == BY_VIDEO:
        return [{"datas": [1, ITEM_VIDEO]}]
    if how == BY_NEXT_GUEST and character < len(LOOKS):
        return [{"datas": [2, character + 1]}]
    if how == BY_PACKAGE:
        return [{"datas": [3, 0]}]
    return []


def best_match(name, piece):
    """An eye shadow recommends the eye line and the lips of its own number."""
    if name != "eyeshadow":
        return []
    return [{"datas": [kind, piece]} for kind, other, pieces in MAKEUP if other in ("eyeline", "lip") and piece in pieces]


def guests():
    for number, guest in enumerate(GUESTS, 1):
        has_beard = "beard" in guest
        steps = SHAVED if has_beard else STEPS
        yield {
            "ID": number,
            "ModelIndex": number,
            "ActivateStatus": True,
            "ModelName": f"Character_{number:03}",
            "HeadIcon": f"head_{number}",
            "TalkIcon": f"head_{number}",
            "Gender": 1 if has_beard else 2,
            "SkinColor": number,
            "MakeupStep": [{"datas": [str(big), small]} for big, small in steps.items()],
            "guest_name": f"CharacterName.{number}",
            "FirstFullBody": False,
            "IsDefaultUnlock": int(number == 1),
            "ConditionNum": 1,
            "VideoId": 0,
        }


def voices():
    row = {"VoiceType": 2, "Atype": 1, "Ptype": 1, "StartTime": 0, "EndTime": 0, "Vol": 1}
    return [{"id": 2100 + guest} | row | {"ResPath": f"Audio/Once/voice_{guest}.ogg"} for guest in to(len(GUESTS))]


def videos():
    row = {"VideFlag": 2, "showType": 2, "AudioId": -1, "Video_param1": "Makeup"}
    return [{"id": guest} | row | {"Video_param2": f"Guest{guest}", "ReportLable": f"makeup_guest{guest}"}
            for guest in to(len(GUESTS))[1:]]


def makeup_items():
    for character in range(1, len(LOOKS) + 1):
        for kind, name, pieces in MAKEUP:
            for piece in with_gift(character, name, pieces):
                item = character * 10000 + kind * 100 + piece
                yield {
                    "ID": item,
                    "MakeupMaterialID": item,
                    "CharacterModelIndex": character,
                    "MakeupMaterialType": kind,
                    "MakeupMaterialLocation": piece,
                    "MakeupMaterialNum": piece if kind >= FIRST_CLOTHES else 0,
                    "UnlockCondition": unlock_condition(character, name, piece),
                    "BestMatchMaterial": best_match(name, piece),
                    "IsNewMaterial": False,
                    "IsActivityMaterial": (name, piece) in ACTIVITY_PIECES,
                    "Tint": TINTS[name][piece - 1] if name in TINTS else "",
                }


def christmas_gifts():
    for guest, (name, _) in enumerate(GIFTS, 1):
        is_clothes = any(kind >= FIRST_CLOTHES for kind, other, _ in MAKEUP if other == name)
        yield {
            "ID": guest,
            "Score": GIFT_SCORE * guest,
            "GiftIcon": GUESTS[guest - 1]["icon"],
            "ModelIndex": guest,
            "JumpStepNum": 2 if is_clothes else 1,
        }


def manicure_items():
    for kind, _, count, scale, gift in MANICURE:
        for index in range(1, count + 1):
            yield {
                "ID": kind * 100 + index,
                "Type": kind,
                "TextureIndex": index,
                "SortIndex": index,
                "UnlockCondition": int(gift and index == count),
                "ScaleX": scale,
                "ScaleY": scale,
                "VideoID": NAIL_VIDEO,
            }


def shop():
    kinds = {name: kind for kind, name in NAMES.items()}

    def gifts(things):
        return [character * 10000 + kinds[name] * 100 + piece for character in to(len(LOOKS)) for name, piece in things]

    def icons(things):
        return [f"{'q01' if kinds[name] < FIRST_CLOTHES else 'com'}_{name}_{piece}" for name, piece in things]

    for package in sorted(PRICES | VIDEOS):
        held = PACKAGES.values() if package == EVERYTHING else [PACKAGES[package]] if package in PACKAGES else []
        parts = sum(PRICES.get(part, 0) for part in PACKAGES) if package == EVERYTHING else 0
        yield {
            "ID": package,
            "ProductID": f"Velmira2.product.prop.{package}",
            "ProductType": 0,
            "money": f"{PRICES[package]:.2f}" if package in PRICES else "",
            "Price": f"{parts:.2f}" if parts else "",
            "Discount": round(100 * (1 - PRICES[package] / parts)) if parts else 0,
            "UnlockCondition": [{"datas": [1, package] if package in VIDEOS else [0, 0]}],
            "VideoNums": VIDEOS.get(package, 0),
            "Gift": [gift for things in held for gift in gifts(things)],
            "Texture": [name for things in held for name in icons(things)],
        }


def icon(sprite, look, name, piece, size=160):
    """A line of an atlas: the picture of a piece, as this person wears it."""
    drawing, parts = "character", ICONS.get(name, name + "_{0}").format(piece)
    if name == "hair" and f'id="hair_{piece}_top"' in CHARACTER:  # what stands up, a part of its own for closed hats
        parts += f" hair_{piece}_top"
    if name == "lip":
        drawing, parts, look = "tools", "lipstick", TINTS[name][piece - 1]
    elif piece == 0:
        drawing, parts, look = "widgets", "none", ""
    look = f' look="{look}"' if look else ""
    return f'    <sprite name="{sprite}" drawing="{drawing}"{look} part="{parts}" fit="{size},{size}"/>'


def manicure_textures():
    def texture(name, drawing, part, size, look=""):
        look = f' look="{look}"' if look else ""
        return f'    <texture name="{name}" drawing="{drawing}"{look} part="{part}" size="{size}"/>'

    pictures = [(name, count, size) for _, sizes, count, _, _ in MANICURE for name, size in sizes.items()]
    for name, count, size in pictures + DESIGN_PICTURES:
        for piece in to(count):
            is_plain = name == "polish" and piece <= PLAIN_POLISHES
            yield texture(f"{name}{piece}", "nails", f"{name}{piece}", "4,4" if is_plain else size)
    for skin, look in enumerate(LOOKS, 1):
        yield texture(f"hand{skin}", "hand", "hand", "1080,1920", look)
        yield texture(f"finger{skin}", "hand", "finger", "1440,1240", look)
        yield texture(f"thumb{skin}", "hand", "thumb", "1440,1240", look)
        yield texture(f"fingertip{skin}", "hand", "fingertip", "267,469", look)
        for form in to(len(FORM_HEIGHTS)):
            yield texture(f"nail{form}_{skin}", "hand", f"nail{form}", NAIL, look)
    for form, height in enumerate(FORM_HEIGHTS, 1):
        yield texture(f"nail{form}{form}", "hand", f"nail{form}{form}", f"432,{height}")
    yield texture("painted_nail", "party", "painted_nail", NAIL)
    for wall in ("wall_hand", "wall_finger"):
        yield texture(wall, "nail_tools", wall, "1080,1920")


def write_table(table, rows, number="ID", is_shared=False):
    path = CONTENT / "tables" / (table + ".json")
    rows = {row[number]: row for row in rows}
    by_hand = {row[number]: row for row in json.loads(path.read_text())["Datas"] if row[number] not in rows}
    if by_hand and not is_shared:
        print(f"{table}: kept {len(by_hand)} rows that are not from here: {', '.join(map(str, by_hand))}")
    lines = ",\n".join(json.dumps(row, separators=(",", ":")) for _, row in sorted((rows | by_hand).items()))
    path.write_text('{"Datas":[\n' + lines + "\n]}\n")


def write_pictures(file, root, pictures):
    lines = ["<!-- Written by tables/make_items.py. -->", f"<{root}>", *pictures, f"</{root.split()[0]}>"]
    (CONTENT / file).write_text("\n".join(lines) + "\n")


def write_atlas(name, sprites):
    write_pictures(f"atlases/{name}.xml", f'atlas name="{name}"', sprites)


if __name__ == "__main__":
    write_table("CharacterModelConfig", guests())
    write_table("AudioConfig", voices(), "id", is_shared=True)
    write_table("VideoBtnConfig", videos(), "id", is_shared=True)
    write_table("MakeupItemConfig", makeup_items())
    write_table("ChristmasSystemConfig", christmas_gifts())
    write_table("ManicureItemConfig", manicure_items())
    write_table("ShopConfig", shop())
    everybody = [(name, piece) for kind, name, pieces in MAKEUP if kind >= FIRST_CLOTHES
                 for piece in pieces + [piece for other, piece in GIFTS if other == name]]
    write_atlas("com_fullbody", [icon(f"com_{name}_{piece}", LOOKS[0], name, piece) for name, piece in everybody])
    for character, look in enumerate(LOOKS, 1):
        own = [(name, piece) for kind, name, pieces in MAKEUP if kind < FIRST_CLOTHES
               for piece in with_gift(character, name, pieces)]
        sprites = [icon(f"q0{character}_{name}_{piece}", look, name, piece) for name, piece in own]
        write_atlas(f"character_00{character}", sprites)
    write_atlas("unlockitem", [icon(f"{character}_{name}_{piece}_big", look, name, piece, 240)
                               for character, look in enumerate(LOOKS, 1)
                               for name, piece in [*LOCKED, GIFTS[character - 1]]])
    write_pictures("textures/Manicure.xml", "textures", manicure_textures())
