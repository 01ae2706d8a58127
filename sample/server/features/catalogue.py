"""The things that everybody knows, and what a role begins with."""
from model import (BACK, BELT, BOOTS, CHEST, CLOTHES, CONSUMABLE, COUPONS, CRYSTALS, DIAMONDS, FASHION_CLOTHES, HELMET,
                   HP_POTION, MATERIAL, MONEY, MP_POTION, RING, SCORE, WEAPON, on, template)

GLAIVE = template(1001, "Ash Glaive", part=WEAPON, weapon_type=1, look=1, icon=1, price=60, attributes={"attack": 10})
SWORD = template(1002, "River Sword", part=WEAPON, weapon_type=2, look=2, icon=2, quality=3, price=200,
                 attributes={"attack": 24})
STAFF = template(1003, "Moon Staff", part=WEAPON, weapon_type=3, look=3, icon=3, quality=4, price=320,
                 attributes={"attack": 20, "max_mp": 60})
TUNIC = template(1004, "Linen Tunic", part=CLOTHES, icon=4, price=40, attributes={"defence": 4})
ARMOUR = template(1005, "Jade Armour", part=CLOTHES, icon=5, quality=4, price=400,
                  attributes={"defence": 20, "max_hp": 150})
CAP = template(1006, "Scout's Cap", part=HELMET, icon=6, quality=2, price=80, attributes={"defence": 6})
SANDALS = template(1007, "Reed Boots", part=BOOTS, icon=7, quality=2, price=70, attributes={"defence": 5})
SASH = template(1008, "Silk Sash", part=BELT, icon=8, quality=3, price=120, attributes={"max_hp": 90})
SIGNET = template(1009, "Amber Ring", part=RING, icon=9, quality=5, price=600, attributes={"attack": 12, "crit": 200})
GOWN = template(1010, "Blossom Gown", part=FASHION_CLOTHES, look=301, icon=10, quality=4, price=0)
WINGS = template(1011, "Crane Wings", part=BACK, look=1, icon=11, quality=5, price=0)
RED_POTION = template(1012, "Red Potion", type=CONSUMABLE, sub_type=HP_POTION, icon=12, cool_down=3,
                      text="Restores 300 life.", traits={"hp": 300})
BLUE_POTION = template(1013, "Blue Potion", type=CONSUMABLE, sub_type=MP_POTION, icon=13, cool_down=3,
                       text="Restores 150 mana.", traits={"mp": 150})
PEACH = template(1014, "Peach", type=CONSUMABLE, icon=14, price=50, text="Sweet and ripe.", traits={"hp": 80})
ORE = template(1015, "Iron Ore", type=MATERIAL, sub_type=211, icon=15, quality=2, price=25, text="Smiths ask for it.")
HERB = template(1016, "Moon Herb", icon=16, quality=2, price=15, text="Grows on Boar Meadow.")
TUSK = template(1017, "Boar Tusk", icon=17, price=20, text="Its owner didn't give it gladly.")
CASKET = template(1018, "Bronze Casket", type=CHEST, icon=18, quality=3, price=100, text="Something rattles inside.")
LETTER = template(1019, "Sealed Letter", icon=19, price=0, tradable=False, stack=1, text="Not for sale.")
# What a role first fights with. The smith has better things.
PLAIN_BLADE = template(1020, "Ash Blade", part=WEAPON, weapon_type=2, look=2, icon=2, price=60, attributes={"attack": 10})
PLAIN_STAFF = template(1021, "Ash Staff", part=WEAPON, weapon_type=3, look=3, icon=3, price=60, attributes={"attack": 10})
CRESCENT = template(1022, "Crescent Glaive", part=WEAPON, weapon_type=1, look=1, icon=1, quality=3, price=200,
                    attributes={"attack": 24})
LOLLIPOP = template(200104, "Lollipop", icon=3101, quality=3, price=30, text="Pays for sale slots, shelves and gowns.")

KITS = {
    "new": {RED_POTION: 5, BLUE_POTION: 5},
    "veteran": {SWORD: 2, STAFF: 1, ARMOUR: 1, CAP: 1, SANDALS: 1, SASH: 1, SIGNET: 1, GOWN: 1, WINGS: 1, RED_POTION: 50,
                BLUE_POTION: 50, PEACH: 12, ORE: 80, HERB: 30, TUSK: 8, CASKET: 3, LETTER: 1},
}
PURSES = {
    "new": {MONEY: 500, DIAMONDS: 20},
    "veteran": {MONEY: 1_000_000, DIAMONDS: 50_000, CRYSTALS: 20_000, COUPONS: 5_000, SCORE: 10_000},
}


@on("created")
def fit_out(role):
    kind = "veteran" if role.veteran else "new"
    role.purse.update(PURSES[kind])
    role.wear(role.world.make(GLAIVE))
    role.wear(role.world.make(TUNIC))
    if role.veteran:
        role.bag.size = 60
    for thing, count in KITS[kind].items():
        role.give(thing, count)
    if role.veteran:
        role.bag.first(SWORD).attributes["attack"] += 9  # two of a kind need not be alike
