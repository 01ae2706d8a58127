"""The made-up players: friends to be, team mates, sellers, rivals in rankings."""
from features.catalogue import ARMOUR, GOWN, STAFF, SWORD, WINGS
from model import on

# Name, gender, level, what they wear besides a beginner's things.
PEOPLE = [
    ("Aster", 1, 58, [STAFF, GOWN, WINGS]), ("Birch", 0, 52, [SWORD, ARMOUR]), ("Clover", 1, 47, [SWORD]),
    ("Dune", 0, 44, [ARMOUR]), ("Ember", 1, 39, [STAFF]), ("Flint", 0, 35, [SWORD]), ("Ginger", 1, 31, [GOWN]),
    ("Heron", 0, 28, [STAFF, WINGS]), ("Iris", 1, 24, [ARMOUR]), ("Juniper", 0, 21, []), ("Kestrel", 0, 17, [SWORD]),
    ("Laurel", 1, 12, []),
]


@on("world_made")
def populate(world):
    for number, (name, gender, level, outfit) in enumerate(PEOPLE):
        role = world.create_role(name, gender, nation=1 + number % 3, level=level)
        for kind in outfit:
            role.wear(world.make(kind))
        role.hp, role.mp = role.max_hp, role.max_mp
    world.population[0].data |= {"mount": 1, "mount_grade": 1}
