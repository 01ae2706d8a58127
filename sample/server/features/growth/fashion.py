"""A fashion piece feeds on others. At its highest level a Blossom Gown becomes the gown of the next stage."""
from features.catalogue import GOWN, WINGS
from features.item_detail import described, sample_of
from model import FASHION_CLOTHES, Refusal, command, request, template
from model.items import CATALOGUE

RIBBON = template(3005, "Faded Ribbon", part=FASHION_CLOTHES, look=301, icon=3005, quality=2, price=0)
PEONY_GOWN = template(3006, "Peony Gown", part=FASHION_CLOTHES, look=301, icon=3006, quality=5, price=0)
SCARF = template(3007, "Brocade Scarf", part=FASHION_CLOTHES, look=301, icon=3007, quality=4, price=0)
EXP = {RIBBON: 20, SCARF: 150}  # the scarf is precious
NEXT = {GOWN: PEONY_GOWN}
LEVEL_EXP, TOP, LEVEL_BONUS = 100, 4, 5
CAN_COMPOSE_FASHION = 0x1000
NEW_PIECE, NEW_LEVEL = 1, 2


class Fed:
    def __init__(self):
        self.exp = {}  # by the piece's id


def level_and_exp(role, piece):
    return divmod(role.state(Fed).exp.get(piece.id, 0), LEVEL_EXP)


def shown(kind):
    return kind.id, kind.icon, kind.quality


@request("getFashionCompInfo")
def tell(role, number, _source):
    piece = role.item(number)
    level, exp = level_and_exp(role, piece)
    role.send(0x5F11, "u64 u16 u8 str u16 u16 u32 u32 u16[str u16] u16[u32 u16 u8] u16[u32 u16 u8]", piece.id, piece.icon,
              piece.quality, piece.name, level, TOP, exp, LEVEL_EXP * (level < TOP),
              [(name, 10 + LEVEL_BONUS * level) for name in ("Charm", "Grace", "Luck")],
              [shown(NEXT[piece.template])] if piece.template in NEXT else [], [shown(SCARF), shown(WINGS)])


def spares(role, piece):
    return [item for item in role.fashion if item.template in EXP and item is not piece]


@request("getFashionItemList")
def list_spares(role, number, _source):
    piece = role.item(number)
    level, exp = level_and_exp(role, piece)
    steps = [(LEVEL_EXP - exp * (gained == 1), LEVEL_BONUS * gained) for gained in range(1, TOP - level + 1)]
    role.send(0x5F13, "u16[u32 u16] u16[u64 u16 u16 u8 str u32 u8]", steps,
              [(item.id, item.icon, item.refine, item.quality, item.name, EXP[item.template], item.template is SCARF)
               for item in spares(role, piece)])


@request("0x5F14 composeFashion u64:item_id u8:source u16[u64] *")
def compose(role, number, _source, chosen):
    piece, fed = role.item(number), role.state(Fed).exp
    materials = [item for item in spares(role, piece) if item.id in chosen]
    if not materials:
        raise Refusal("Choose what it feeds on.")
    before, _ = level_and_exp(role, piece)
    for item in materials:
        fed[piece.id] = min(fed.get(piece.id, 0) + EXP[item.template], TOP * LEVEL_EXP)
        role.take(item)
    level, _ = level_and_exp(role, piece)
    if level < TOP or piece.template not in NEXT:
        return role.send(0x5F15, "u64 u8", piece.id, NEW_LEVEL * (level > before))
    piece.template, piece.id = NEXT[piece.template], role.world.make(NEXT[piece.template]).id
    piece.pack.changed(piece)
    role.send(0x5F15, "u64 u8", piece.id, NEW_PIECE)


@request("getFashionCompDetailByUnitId")
@request("getFashionCompDetailByTempId")
def tell_detail(role, _piece, _source, number, _kind):
    role.send(0x5F17, "raw", described(role, sample_of(role, number) if number in CATALOGUE else role.item(number)))


@command("spares", "Things")
def give_spares(role):
    """: fashion that a gown can feed on"""
    for kind, count in {SCARF: 1, RIBBON: 13}.items():
        role.give(kind, count)
    for item in role.fashion:
        if item.template in NEXT:
            item.flags |= CAN_COMPOSE_FASHION
            role.fashion.changed(item)
