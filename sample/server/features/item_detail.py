"""What the game asks about single items, and what only their detail does with them: discarding and composing."""
from features.catalogue import GOWN, HERB, ORE, SWORD, WINGS
from features.meditation import STONE_KIND, Sitting
from model import MONEY, RUNE, WEAPON, Refusal, command, request, template
from model.items import CAN_USE, CATALOGUE
from wire import pack

RECIPE_TYPE, CAN_COMPOSE = 7, 0x8
RECIPE = template(2351, "Tempering Recipe", type=RECIPE_TYPE, icon=2351, quality=4, price=90, stack=1, level=20,
                  text="How a River Sword becomes a Storm Sword.")
EMBER = template(2352, "Ember Rune", type=RUNE, icon=2352, quality=3, price=150, attributes={"attack": 8},
                 text="Warm to the touch.")
CHRONICLE = template(2353, "Chronicle <&> Notes", icon=2353, quality=2, price=5, text="<br>".join(
    f"<color=0xf1d955|Year {year}.> The river rose, and the lotus bloomed again." for year in range(1, 13)))
LOTUS_STONE = template(2354, "Lotus Stone", sub_type=STONE_KIND, icon=2354, quality=3, price=30,
                       text="It calms the mind.", traits={"block": pack("u8=0 u32=400 u16=30 u16=10 u16=50 u16=0")})
STORM_SWORD = template(2355, "Storm Sword", part=WEAPON, weapon_type=2, look=2, icon=2355, quality=5, price=900, level=70,
                       attributes={"attack": 60, "crit": 300, "max_hp": 120, "defence": 9, "max_mp": 40},
                       text="It hums before the rain.")
NEEDS, COMPOSE_FEE, GEM_FEE = {ORE: 10, HERB: 5}, 1000, 500
DAY = 86400


def has_gems(piece):
    return any(rune for _, rune, *_ in piece.sockets)


def recipe_section(role):
    def kind(thing):
        return thing.id, thing.icon, thing.quality, thing.name

    pieces = [(item.id, *kind(SWORD), item.refine, has_gems(item), GEM_FEE * has_gems(item), 1)
              for item in role.bag if item.template is SWORD]
    materials = [(*kind(thing), count, role.bag.count(thing)) for thing, count in NEEDS.items()]
    return pack("u8=1 u32 u16 u8 str u8=0 u16[u64 u32 u16 u8 str u8 u8 u32 u8] u16[u32 u16 u8 str u16 u16] u32 str u8 u16 u32",
                *kind(SWORD), pieces, materials, STORM_SWORD.id, STORM_SWORD.name, STORM_SWORD.quality, STORM_SWORD.icon,
                COMPOSE_FEE)


def described(role, item, **fields):
    """Its detail, with what depends on who looks at it."""
    if item.type == RECIPE_TYPE:
        fields["section"] = recipe_section(role)
    if stone := item.traits.get("block"):
        fields["block"] = pack("u8", role.state(Sitting).used) + stone[1:]
    if rival := role.worn.slots.get(item.part):
        fields["reference_score"] = rival.score
    return item.detail(**fields)


def sample_of(role, template_id):
    if template_id not in CATALOGUE:
        raise Refusal("Nobody knows that thing.")
    return role.world.make(CATALOGUE[template_id])


@request("itemDetail_player")
def tell_of_bag_item(role, slot, number):
    """Without a slot the number may be a template's."""
    item = sample_of(role, number) if slot < 0 and number in CATALOGUE else role.item(number)
    role.send(0x250A, "raw", described(role, item))


@request("itemDetail_equip")
def tell_of_worn_item(role, slot, item_id):
    role.send(0x2809, "raw", described(role, role.item(item_id)))


@request("fashionItemDetail_player")
def tell_of_fashion(role, slot, item_id):
    role.send(0x6808, "raw", described(role, role.item(item_id)))


@request("itemDetail_ContinueAward")
def tell_of_reward(role, template_id):
    role.send(0x2525, "raw", described(role, sample_of(role, template_id)))


@request("itemDetail_itemTemplate")
def tell_of_template(role, template_id):
    role.send(0x2B1F, "raw", described(role, sample_of(role, template_id)))


@request("0x2B50 goodsDetail u32:template_id (*)")
def tell_of_goods(role, template_id):
    role.send(0x2B51, "raw", described(role, sample_of(role, template_id), flags=0, price=0))  # not his to use or sell


@request("0x2505 discardItem u16:slot u64:item_id u16:count *")
def discard(role, slot, item_id, count):
    if (item := role.item(item_id)).locked:
        raise Refusal(f"{item.name} is locked.")
    role.take(item, count)
    role.send(0x2506)


@request("ceRemoveGem")
def take_gems_out(role, item_id, place):
    piece = role.item(item_id)
    role.pay(MONEY, GEM_FEE)
    piece.sockets = [(is_open, 0, "", "", 0, 0) for is_open, *_ in piece.sockets]
    role.send(0x5F0B, "u64", item_id)


@request("composeEquip")
def compose(role, recipe_id, piece_ids, place):
    recipe, pieces = role.item(recipe_id), [role.item(number) for number in piece_ids]
    if recipe.template is not RECIPE or [piece.template for piece in pieces] != [SWORD]:
        raise Refusal("That makes nothing.")
    if any(role.bag.count(thing) < count for thing, count in NEEDS.items()):
        raise Refusal("You lack some of the materials.")
    role.pay(MONEY, COMPOSE_FEE)
    for thing, count in [(recipe, 1), (pieces[0], 1), *NEEDS.items()]:
        role.take(thing, count)
    role.give(STORM_SWORD)
    role.send(0x5F07)


@command("curios", "Things")
def give_curios(role):
    """: things whose details are worth a look come into the bag"""
    things = {kind: role.world.make(kind) for kind in (RECIPE, EMBER, CHRONICLE, LOTUS_STONE, STORM_SWORD, GOWN, WINGS)}
    things[RECIPE].flags |= CAN_COMPOSE
    things[LOTUS_STONE].flags |= CAN_USE
    things[STORM_SWORD].sockets = [(1, EMBER.id, EMBER.name, "Attack", 8, 1), (1, 0, "", "", 0, 0), (0, 0, "", "", 0, 0)]
    things[GOWN].lease, things[WINGS].lease = (0, 7 * DAY), (3 * DAY, 7 * DAY)
    for kind, item in things.items():
        role.pack_for(kind).put(item)
