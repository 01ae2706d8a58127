"""Two crafts, whose recipes take what is in the bag."""
import dataclasses

from features import catalogue as things
from features.catalogue import HERB, ORE, PEACH, TUSK
from features.growth.supplies import FEATHER, SHARD, SPIRIT_BOOK, SPIRIT_FIRE
from model import MONEY, Refusal, request
from wire import pack

EXP_OF_A_LEVEL = 3  # productions
SKILLS = "u16[u8 str u8 u32 u32 u32=0 u16[u16 str u8 u16[raw]]]"  # with their categories and recipes


@dataclasses.dataclass(frozen=True, eq=False)
class Recipe:
    product: object
    stuffs: dict
    cost: int = 100
    count: int = 1
    level: int = 1

    def times(self, role):
        return min(role.bag.count(kind) // count for kind, count in self.stuffs.items())

    def record(self, role):
        made = self.product
        stuffs = [(kind.id, kind.name, role.bag.count(kind), count, kind.icon, kind.quality) for kind, count in self.stuffs.items()]
        return pack("u16=0 str u8 u16 u32 u16 u32 str u16 u8 u16 u8[u32 str u16 u16 u16 u8] u8=0 u8 u32=0", made.name,
                    made.quality, self.times(role), made.id, self.cost, made.id, made.name, made.icon, made.quality,
                    self.count, stuffs, self.level)


CRAFTS = {  # by id and name: the categories by theirs
    (1, "Smithing"): {
        (11, "Weapons"): [Recipe(things.GLAIVE, {ORE: 10}), Recipe(things.SWORD, {ORE: 20, TUSK: 2}, 400),
                          Recipe(things.STAFF, {ORE: 10, HERB: 5, TUSK: 1}, 800, level=2)],
        (12, "Armour"): [Recipe(things.CAP, {ORE: 5, TUSK: 2}), Recipe(things.ARMOUR, {ORE: 30, HERB: 5, TUSK: 4, PEACH: 1}, 900)],
        (13, "Jewels"): [Recipe(things.SIGNET, {ORE: 200, TUSK: 4}, 2000)],
    },
    (2, "Alchemy"): {
        (21, "Potions"): [Recipe(things.RED_POTION, {HERB: 2, PEACH: 1}, 20, 3), Recipe(things.BLUE_POTION, {HERB: 3}, 20, 3)],
        (22, "Spirit lore"): [Recipe(SPIRIT_FIRE, {HERB: 1, ORE: 1}, 50, 10), Recipe(SPIRIT_BOOK, {HERB: 5, TUSK: 1}, 300)],
        (23, "Wonders"): [Recipe(SHARD, {ORE: 2}, 50, 5), Recipe(FEATHER, {HERB: 1, TUSK: 1}, 50, 5)],
    },
}
RECIPES = {recipe.product.id: (craft, recipe) for (craft, _), categories in CRAFTS.items()
           for recipes in categories.values() for recipe in recipes}


class Practice:
    def __init__(self):
        self.made = {craft: 0 for craft, _ in CRAFTS}

    def level(self, craft):
        return min(1 + self.made[craft] // EXP_OF_A_LEVEL, 99)


@request("getProductionSkill")
def tell(role):
    practice = role.state(Practice)
    role.send(0x7A0C, SKILLS, [
        (craft, name, practice.level(craft), practice.made[craft] % EXP_OF_A_LEVEL, EXP_OF_A_LEVEL,
         [(*category, any(recipe.times(role) for recipe in recipes), [recipe.record(role) for recipe in recipes])
          for category, recipes in categories.items()])
        for (craft, name), categories in CRAFTS.items()])


def make(role, craft, recipe):
    if role.state(Practice).level(craft) < recipe.level or not recipe.times(role):
        raise Refusal("You can't make that yet.")
    role.need_room([(recipe.product, recipe.count)])
    role.pay(MONEY, recipe.cost)
    for kind, count in recipe.stuffs.items():
        role.take(kind, count)
    role.give(recipe.product, recipe.count)
    role.state(Practice).made[craft] += 1


def produce(role, number, as_often_as_possible):
    if number not in RECIPES:
        raise Refusal("There is no such recipe.")
    craft, recipe = RECIPES[number]
    make(role, craft, recipe)
    times = 1
    while as_often_as_possible and recipe.times(role) and role.purse[MONEY] >= recipe.cost \
            and role.has_room([(recipe.product, recipe.count)]):
        make(role, craft, recipe)
        times += 1
    role.send(0x7A10 if as_often_as_possible else 0x7A0E, "u16[str u8 u16] u8",
              [(f"{recipe.product.name} ", recipe.product.quality, recipe.count * times)], role.state(Practice).level(craft))


@request("getRroductionCombine")
def combine(role, number):
    produce(role, number, role.link.request.code == 0x7A0F)
