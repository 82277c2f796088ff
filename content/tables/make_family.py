#!/usr/bin/env python3
"""The families stand here: who the parents are, what they wear, whose child they get, and what that child is dressed in.

Change the lists below and run the script. It writes ParentRandomSystemConfig.json, BodyPartMixSystemConfig.json, the
looks of parents and children, the atlases family and wheel, the textures "Family/…" and the children's templates.
"""
from make_items import CONTENT, write_atlas, write_pictures, write_table

CLOTH, PANTS, SHOE, HAIR, NECKLACE, EARRING, DRESS = range(1, 8)
MIX_VIDEO = 3003  # row of VideoBtnConfig

# Colours: skin and hair from light to dark, eyes
FAIR, ROSY = "#FFD9BF #FFEBDA #EFA68C #B8604F", "#FFCFAC #FFE3CA #F3A081 #C4584A"
OLIVE = "#E3AE80 #F4C9A0 #C2825A #85483A"
TAN, BROWN = "#C98A5E #DDA379 #A2633F #6B3428", "#9A5B3C #B9764F #733B2C #4A1E22"
DEEP = "#70402E #8C5540 #52281F #33130F"
BLACK, CHESTNUT = "#33264F #4E3C78 #8E7CC6 #22183A #150E26", "#7A4530 #9C6244 #D09A72 #5A2E22 #3C1C18"
GINGER, BLOND = "#E9682C #FF9350 #FFC48A #B8451F #8A2E1C", "#FFC545 #FFDF80 #FFF3C4 #E08E2A #B96420"
GREY = "#B9B6CC #D9D7E6 #FFFFFF #8F8BAA #6A6688"
GREEN, BLUE, HAZEL = "#3FA34D #B8F08A #155A35", "#2F9BE0 #A6E4FF #14508F", "#B8692E #FFC07A #5E2A18"
SHADES = {"skin": ("", "-l", "-d", "-dd"), "hair": ("", "-l", "-ll", "-d", "-dd"), "eye": ("", "-l", "-d")}

# id: the guest whose drawing it is, colours, pieces by body part, what else is shown. What somebody has nothing of can't
# be given to the child. 1 to 6 are the mothers and 7 to 12 the fathers, clockwise on the wheel.
PARENTS = {
    1: (
        "nia", (BROWN, BLACK, HAZEL),
        {DRESS: "dress_2", SHOE: "shoe_1", HAIR: "hair_1 headgear_2", NECKLACE: "necklace_2", EARRING: "earring_2"},
        "lip_1 eyelash_up_1",
    ),
    2: (
        "luna", (OLIVE, BLACK, GREEN),
        {DRESS: "dress_5", SHOE: "shoe_8", HAIR: "hair_11 headgear_9", NECKLACE: "necklace_7", EARRING: "earring_10"},
        "lip_1 eyelash_up_1",
    ),
    3: (
        "poppy", (ROSY, GINGER, GREEN),
        {CLOTH: "cloth_1", PANTS: "kilt_1", SHOE: "shoe_1", HAIR: "hair_0 headgear_5", NECKLACE: "necklace_4", EARRING: "earring_4"},
        "glasses_cat lip_1",
    ),
    4: (
        "mei", (FAIR, BLACK, HAZEL),
        {DRESS: "dress_3", SHOE: "shoe_3", HAIR: "hair_0 headgear_3", NECKLACE: "necklace_1", EARRING: "earring_3"},
        "lip_2 eyelash_up_1",
    ),
    5: (
        "poppy", (TAN, CHESTNUT, HAZEL),
        {DRESS: "dress_10", SHOE: "shoe_1", HAIR: "scarf", NECKLACE: "necklace_8", EARRING: "earring_8"},
        "lip_1 eyelash_up_1",
    ),
    6: (
        "luna", (FAIR, GREY, BLUE),
        {CLOTH: "cloth_4", PANTS: "pants_1", SHOE: "shoe_2", HAIR: "hair_12", NECKLACE: "necklace_5", EARRING: "earring_6"},
        "glasses_round lip_2",
    ),
    7: (
        "leo", (ROSY, GREY, BLUE),
        {CLOTH: "coat_king", PANTS: "trousers", SHOE: "shoe_2", HAIR: "hair_side headgear_2"},
        "beard",
    ),
    8: (
        "leo", (OLIVE, CHESTNUT, HAZEL),
        {CLOTH: "coat_chef", PANTS: "trousers", SHOE: "shoe_1", HAIR: "hair_side hat_chef"},
        "moustache",
    ),
    9: (
        "leo", (DEEP, BLACK, HAZEL),
        {CLOTH: "suit_star", PANTS: "trousers", SHOE: "shoe_2", HAIR: "hair_afro"},
        "goatee",
    ),
    10: (
        "leo", (TAN, BLACK, HAZEL),
        {CLOTH: "cloth_5", PANTS: "pants_3", SHOE: "shoe_1", HAIR: "hair_side hat_turban"},
        "beard",
    ),
    11: (
        "leo", (FAIR, BLACK, GREEN),
        {CLOTH: "vest_pirate", PANTS: "trousers", SHOE: "shoe_3", HAIR: "hair_side hat_bandana", EARRING: "earring_3"},
        "moustache",
    ),
    12: (
        "leo", (ROSY, GINGER, BLUE),
        {CLOTH: "shirt_check", PANTS: "pants_1", SHOE: "shoe_3", HAIR: "hair_ring"},
        "glasses_round beard",
    ),
}
# The fathers' trousers
HOME_CLOTHES = {7: "#7A4BD0 #4E2A9E", 8: "#FFFDF8 #3A6FC4", 9: "#E3E6F5 #B3B9DB", 11: "#FFFDF8 #9C5F3D"}

# The child's guest, colours, the blanket it comes in, the six pieces that are made for it and its hat.
CHILDREN = {
    1: (
        "luna", (BROWN, BLACK, HAZEL), "#FF6F9C #FFB9D0",
        {DRESS: "dress_6", PANTS: "pants_5", SHOE: "shoe_6", HAIR: "hair_9", NECKLACE: "necklace_6", EARRING: "earring_10"},
        "headgear_2",
    ),
    2: (
        "leo", (ROSY, GINGER, GREEN), "#17B3A3 #7FE6CF",
        {CLOTH: "cloth_5", PANTS: "pants_4", SHOE: "shoe_3", HAIR: "hair_6", NECKLACE: "necklace_8", EARRING: "earring_11"},
        "headgear_11",
    ),
    3: (
        "poppy", (FAIR, BLOND, BLUE), "#B58CF5 #D9C2FF",
        {DRESS: "dress_8", PANTS: "pants_2", SHOE: "shoe_8", HAIR: "hair_10", NECKLACE: "necklace_7", EARRING: "earring_8"},
        "headgear_6",
    ),
    4: (
        "leo", (TAN, BLACK, HAZEL), "#FFC72E #FFE06B",
        {CLOTH: "cloth_3", PANTS: "pants_3", SHOE: "shoe_2", HAIR: "hair_4", NECKLACE: "necklace_5", EARRING: "earring_6"},
        "headgear_10",
    ),
}

# Who can be drawn with a mother, and which child the two have
FATHERS = {
    1: {7: 1, 9: 1},
    2: {8: 4, 10: 1},
    3: {9: 4, 12: 2},
    4: {7: 3, 11: 2},
    5: {8: 4, 10: 1},
    6: {11: 3, 12: 2},
}
MIX_ORDER = (DRESS, CLOTH, HAIR, SHOE, NECKLACE, EARRING, PANTS)  # what changes the child most comes first

# How large a parent's piece is drawn; the screen shows some kinds smaller.
GIVEN = {CLOTH: 230, PANTS: 460, SHOE: 400, HAIR: 900, NECKLACE: 280, EARRING: 180, DRESS: 260}


def pair(names):
    """Names of parts as the drawing has them: hair has a back, what comes in pairs a left and a right."""
    for name in names.split():
        if name.startswith("hair_") and name[5:].isdigit():
            yield from (name + "_back", name)
        elif name.startswith(("earring_", "eyelash_up_")):
            yield from (name + "_l", name + "_r")
        else:
            yield name


def alone(part, piece):
    """What a picture of a piece by itself shows: one earring is enough."""
    return piece + "_l" if part == EARRING else " ".join(pair(piece))


def colours(css):
    return "".join(
        f".{kind}{step}{{color:{colour}}} "
        for kind, values in css.items()
        for step, colour in zip(SHADES.get(kind, ("", "-d")), values.split())
    )


def shown(names, how="inline"):
    return ",".join("#" + name for name in names) + f"{{display:{how}}}\n"


def person(skin, hair, eye):
    return {"skin": skin, "hair": hair, "eye": eye, "brow": hair.split()[3]}


def write_look(name, *rules):
    (CONTENT / "art/looks" / (name + ".css")).write_text("/* Written by tables/make_family.py. */\n" + "".join(rules))


PLAIN = ".freckles,.mole,.flower,.moon,.star,.heart{display:none}\n"
BOY = ".waves,.girl{display:none} .quiff,.boy{display:inline}\n"
GROWN_FACE = (
    "ears leanface blush_01 eyewhite_l eyewhite_r eye_0_l eye_0_r eyelid_l eyelid_r "
    "double_l double_r eyebrow_0_l eyebrow_0_r lip_0 brows mouth"
)


def write_parent_look(number, guest, tints, pieces, more):
    css = person(*tints)
    if number in HOME_CLOTHES:
        css["home"] = HOME_CLOTHES[number]
    worn = [part for piece in (*pieces.values(), more) for part in pair(piece)]
    off = ["undies_1", "shorts_1"] + ["lip_0"] * ("lip_" in more) + ["hair_0", "hair_0_back"] * ("hair_0" not in worn)
    write_look(f"parent_{number}", colours(css), "\n", PLAIN, BOY if guest == "leo" else "", shown(off, "none"), shown(worn))


def write_child_look(number, guest, tints, blanket):
    css = person(*tints) | {"home": "#B58CF5 #FF5D5D", "lip": "#E0555F #F78C8A"}
    wrap, light = blanket.split()
    blanket = f".wrap{{color:{wrap}}} .wrap-l{{color:{light}}}\n"
    write_look(f"child_{number}", colours(css), blanket, PLAIN, BOY if guest == "leo" else "")


def write_baby_look():
    write_look(
        "baby",
        shown(f"{GROWN_FACE} hair_0 hair_0_back trunk arm_r shorts_1 undies_1 neck".split(), "none"),
        shown("child_face child_eyes child_irises child_pupils child_lids child_brows child_mouth tuft".split()),
        shown("baby_wrap baby_collar".split()),
    )


def write_glad_look():
    """Parents who laugh."""
    closed = "eyewhite eye_0 eyelid double eyelash_up_1".split()
    write_look(
        "glad",
        shown([part + side for part in closed for side in ("_l", "_r")] + "lip_0 lip_1 lip_2 mouth".split(), "none"),
        shown("glad_l glad_r laugh".split()),
    )


def write_child_template(number, guest, pieces, hat):
    kind, top = ("dress", DRESS) if DRESS in pieces else ("cloth", CLOTH)
    back, hair = pair(pieces[HAIR])
    left, right = pair(pieces[EARRING])
    values = {
        "look": f"{guest} child_{number}",
        "kind": kind,
        "piece": kind + "_1",
        "top": pieces[top],
        "top_up": pieces[top] + "_up" * (top == CLOTH),  # a dress leaves the arms free
        "pants": pieces[PANTS],
        "shoe": pieces[SHOE],
        "hair": hair,
        "hair_back": back,
        "necklace": pieces[NECKLACE],
        "earring_l": left,
        "earring_r": right,
        "hat": hat,
    }
    attributes = " ".join(f'{name}="{value}"' for name, value in values.items())
    name = f"Character_c00{number}"
    (CONTENT / f"layouts/prefabs/{name}.xml").write_text(f'<use part="child" name="{name}" {attributes}/>\n')


def given(parent, part):
    """The number of the picture that a parent gives for a part: a coat goes into a dress, too. 0: nothing of the kind."""
    pieces = PARENTS[parent][2]
    kinds = (part, DRESS if part == CLOTH else CLOTH) if part in (CLOTH, DRESS) else (part,)
    return next((parent * 10 + kind for kind in kinds if kind in pieces), 0)


def mixes():
    for mother, fathers in FATHERS.items():
        for father, child in fathers.items():
            made = [part for part in MIX_ORDER if part in CHILDREN[child][3]]
            for index, part in enumerate(made, 1):
                yield {
                    "ID": mother * 1000 + father * 10 + index,
                    "MomId": mother,
                    "FatherId": father,
                    "MixOrigin": [given(mother, part), given(father, part)],
                    "BodyPart": part,
                    "PrefabIndex": child,
                    "FirstMixCost": 10,
                    "MixCost": 20,
                    "DressReward": 20,
                    "VideoId": MIX_VIDEO,
                }


def parents():
    for number in PARENTS:
        yield {
            "ID": number,
            "Gender": int(number not in FATHERS),
            "Probability": 10,
            "Combination": list(FATHERS.get(number, ())),
        }


def textures():
    for number, (guest, _, pieces, _) in PARENTS.items():
        look = f"{guest} parent_{number}"
        yield f'    <texture name="{number}" drawing="character" look="{look}" view="-60,-160,1200,2000" size="780,1300"/>'
        yield f'    <texture name="glad_{number}" drawing="character" look="{look} glad" view="100,-40,880,880" size="212,212"/>'
        yield f'    <texture name="hand_{number}" drawing="photos" look="{look}" part="clapping_hand" size="75,100"/>'
        for part, piece in pieces.items():
            names = alone(part, piece)
            size = f"{GIVEN[part]},{GIVEN[part]}"
            drawing = f'drawing="character" look="{look}" part="{names}" fit="{size}"'
            yield f'    <texture name="makeup_{number}{part}" {drawing}/>'
    for number, (guest, *_) in CHILDREN.items():
        look = f"{guest} child_{number} baby"
        yield f'    <texture name="baby_{number}" drawing="character" look="{look}" view="190,0,700,1310" size="560,1048"/>'


def icons():
    for row in mixes():
        guest, _, _, pieces, _ = CHILDREN[row["PrefabIndex"]]
        part = row["BodyPart"]
        names = alone(part, pieces[part])
        look = f'{guest} child_{row["PrefabIndex"]}'
        yield f'    <sprite name="Child_{row["ID"]}" drawing="character" look="{look}" part="{names}" fit="160,160"/>'


def signs():
    """What is made next."""
    pictures = ("cloth_3", "pants_2", "shoe_2", "hair_10_back hair_10", "necklace_2", "earring_8_l", "dress_1")
    for part, names in enumerate(pictures, 1):
        yield f'    <sprite name="Part_{part}" drawing="character" look="poppy" part="{names}" fit="190,190"/>'


def wheel():
    yield '    <sprite each="wheel_rim wheel_face wheel_hub wheel_pointer wheel_stand wheel_mask" drawing="family" part="{each}"/>'
    for number, (guest, *_) in PARENTS.items():
        look = f"{guest} parent_{number}"
        yield f'    <sprite name="head_{number}" drawing="character" look="{look}" view="100,-40,880,880" size="252,252"/>'


if __name__ == "__main__":
    for number, (guest, tints, pieces, more) in PARENTS.items():
        write_parent_look(number, guest, tints, pieces, more)
    for number, (guest, tints, blanket, pieces, hat) in CHILDREN.items():
        write_child_look(number, guest, tints, blanket)
        write_child_template(number, guest, pieces, hat)
    write_baby_look()
    write_glad_look()
    write_table("ParentRandomSystemConfig", parents())
    write_table("BodyPartMixSystemConfig", mixes())
    write_pictures("textures/Family.xml", "textures", textures())
    write_atlas("family", [*signs(), *icons()])
    write_atlas("wheel", wheel())
