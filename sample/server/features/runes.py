"""The runes that the forge inlays. The mall has the plain ones."""
from model import RUNE, template

RUNE_KINDS = dict(enumerate([
    ("Oak", "max_hp"), ("Flame", "attack"), ("Star", "attack"), ("Stone", "defence"), ("Hawk", "crit"), ("Spring", "max_mp"),
    ("Iron", "defence"), ("Tiger", "attack"), ("Root", "max_hp"), ("Mist", "max_mp"), ("Thorn", "crit"), ("Shell", "defence"),
    ("Dawn", "max_hp")], 101))
RUNE_POWERS = {"attack": (1, 6), "defence": (4, 5), "max_hp": (3, 80), "max_mp": (2, 40), "crit": (4, 30)}  # gem, value
RUNES = {(kind, level): template(2900 + 2 * (kind - 101) + level, f"{name} Rune {'I' * level}", type=RUNE, sub_type=kind,
                                 icon=2900 + gem, quality=1 + level, price=100 * level, text="For a socket in the forge.",
                                 attributes={attribute: value * level}, traits={"gem": gem, "level": level})
         for kind, (name, attribute) in RUNE_KINDS.items() for gem, value in [RUNE_POWERS[attribute]] for level in (1, 2)}
