"""The areas that are always there, and who lives in them."""
from features.catalogue import BLUE_POTION, CAP, CASKET, ORE, PEACH, RED_POTION, SWORD, TUSK
from model import Gate, area, npc, on, species

TOWN = area(101, "Lotus Town", "town")
FIELD = area(102, "Boar Meadow", "field", pk_allowed=1)
CAVE = area(103, "Echo Cave", "cave", kind=1, sub_kind=0)

ELDER = npc(1801, "Elder Shen", "Head of the town", model=3001,
            traits={"line": "Lotus Town has room for all who lend a hand."})
SMITH = npc(1802, "Smith Gao", "Forge", model=3002,
            traits={"line": "Mind the sparks."})
HEALER = npc(1803, "Sister Lian", "Healer", model=3007,
             traits={"line": "There, as good as new. Come back whenever it hurts."})
GUARD = npc(1804, "Guard Tie", "East gate", model=3004, tile=(72, 30),
            traits={"line": "The meadow lies east. Keep to the road."})
GARDENER = npc(1805, "Old Bo", "Gardener", model=1, area=FIELD.id, tile=(14, 35),
               traits={"line": "Weeds and slimes, slimes and weeds."})

SLIME = species(1801, "Leaf Slime", 1005, level=1, hp=70, attack=8, experience=25, drops=((PEACH, 0.5), (RED_POTION, 0.3)))
BOAR = species(1802, "Wild Boar", 1006, level=4, hp=160, attack=18, experience=70, drops=((TUSK, 0.7), (ORE, 0.3)))
BANDIT = species(1803, "Bandit", 1007, level=8, hp=320, attack=32, experience=160, aggressive=True,
                 drops=((BLUE_POTION, 0.5), (CAP, 0.2)))
CAVE_BOAR = species(1804, "Frost Boar", 2002, level=10, hp=420, attack=38, experience=220, aggressive=True,
                    drops=((ORE, 0.8),))
SLIME_KING = species(1805, "Slime King", 2001, level=15, hp=3000, attack=70, experience=1500, aggressive=True, boss=True,
                     title="Lord of the cave", drops=((SWORD, 1), (CASKET, 1)))

# For each area: species, spot, number.
HERDS = {
    FIELD: [(SLIME, "slimes", 5), (BOAR, "boars", 4), (BANDIT, "camp", 3)],
    CAVE: [(CAVE_BOAR, "second_hall", 3), (SLIME_KING, "last_hall", 1)],
}
CAVE_GATE = Gate(TOWN.ground.spots["gate"], dungeon=CAVE.id, id=1)


@on("map_made")
def settle(where):
    for kind, spot, count in HERDS.get(where.area, ()):
        for _ in range(count):
            tile = where.ground.near(where.ground.spots[spot], min(count - 1, 3), where.world.random)
            where.spawn(kind, tile, returns=True)
    if where.area is TOWN:
        where.gates.append(CAVE_GATE)
