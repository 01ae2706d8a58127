"""What comes over the player unasked, whatever he is doing: dialogs, boxes, questions, signs, banners and masks."""
from features.hud import NOTICE, function_list
from features.storyteller import FIRST_STEPS, TALE
from journey import role, server, step


def tell(code, layout="", *values):
    return lambda: role().send(code, layout, *values)


def order(line):
    return lambda: server().command(role(), line)


def unlock_function(number=11):
    role().send(0x3525, f"{NOTICE} u16[u16 u16[u16 u8 str]]", "New feature", "Crafting", "Make things.", number, number, True,
                function_list(role()))


INTERRUPTIONS = {
    "vote": tell(0x4303, "u32 u32 str", 1, 60, "Aster enters. Come along?"),
    "notice": tell(0x95DF, "str str", "", "The harvest begins."),
    "friend": tell(0xD00D, "u32 str u8", 5002, "Birch", 60),
    "share": tell(0x4A0E),
    "exit": lambda: step("key", name="back"),
    "guild": order("!guildinvite"),
    "gear": order("!gear Sword"),
    "shout": order("!shout"),
    "countdown": order("!countdown"),
    "feat": tell(0x5308, "u32 u32 u8 u32 u8 str str", 1, 101, 1, 10, 0, "Far traveller", "See ten places"),
    "function": unlock_function,
    "word": lambda: step("sweep_word", kind=2),
    "seat": order("!seat"),
    "luck": order("!luck"),
    "weapon": order("!weapon"),
    "auction": order("!auction"),
    "download": lambda: step("download_tip"),
    "guide": order(f"!guide {FIRST_STEPS}"),
    "plot": order(f"!plot {TALE}"),
    "death": order("!die"),
    "hang-up": lambda: server().drop(reset=False),
    "mail": lambda: step("open_panel", name="KXMailUI", args=[1]),
    "settlement": lambda: step("open_panel", name="BigWorldEndUI", args=[1, 2, 3]),  # a panel that holds the game
}
