"""What the war spirit, the cube and the wings feed on."""
from features.catalogue import LOLLIPOP
from model import MATERIAL, command, template

SPIRIT_FIRE = template(3001, "Spirit Fire", type=MATERIAL, icon=3001, quality=3, stack=999,
                       text="War spirits eat it. Alchemy makes it, under Crafting.")
SPIRIT_BOOK = template(3002, "Spirit Book", type=MATERIAL, icon=3002, quality=4, text="Teaches a war spirit.")
SHARD = template(3003, "Cube Shard", type=MATERIAL, icon=3003, quality=3, stack=999,
                 text="The magic cube devours it. Alchemy makes it, under Crafting.")
FEATHER = template(3004, "Feather", type=MATERIAL, icon=3004, quality=3, stack=999, text="Wings grow by it.")


@command("growth", "Things")
def give_supplies(role):
    """: materials for the war spirit, the cube and the wings"""
    for kind, count in {SPIRIT_FIRE: 200, SPIRIT_BOOK: 10, SHARD: 60, FEATHER: 30, LOLLIPOP: 5}.items():
        role.give(kind, count)
