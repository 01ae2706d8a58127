"""The catalogue, the things made after it, and the packs that hold them."""
import dataclasses

from model.registry import Refusal, declare
from wire import pack

EQUIPMENT, CONSUMABLE, RUNE, SUNDRY, MATERIAL, CHEST = 1, 2, 3, 4, 21, 29  # types
HP_POTION, MP_POTION = 19, 20  # sub-types of a consumable
WEAPON, HELMET, CLOTHES, BOOTS, BELT, RING, FASHION_CLOTHES, BACK = 1, 3, 4, 5, 7, 8, 15, 17  # parts
CAN_USE, CAN_MAIL, CAN_SELL, CAN_AUCTION = 0x4, 0x10, 0x20, 0x400  # flags
CAN_RENEW = 0x800
LAST_WORN_PART = 12  # those above are fashion

ATTRIBUTE_NAMES = {"attack": "Attack", "defence": "Defence", "max_hp": "Life", "max_mp": "Mana", "crit": "Critical"}
ATTRIBUTE_WORTH = {"attack": 10, "defence": 8, "max_hp": 1, "max_mp": 1, "crit": 2}  # in combat power

RECORD = """
    u32:template u64:id u16:count str:name u8:type u8:sub_type u8:part u8:quality u16:icon u16:level u16:row11=0
    u32:experience u32:flags u16:stack u32:price u16:refine u8:row17=0 u32:row18=0 u8:tradable u8:row20=0 u32:score
    str:suffix= u8:advance=0 u8:batch_use u16:row25=0 u8:locked u8:row27=1 u32:market_price u8:row29=0 u8:market_badge=0"""
DETAIL = """
    u64:id u32:template u16:icon str:name str:text u32:count u8:quality str:sub_name= u32:score u32:reference_score=0
    u8:binding=0 u32:price u32:flags u8:value_a=0 u32:cool_down=0 u32:value_c=0 u16:level str:fourth_text= raw:time
    u8:type raw:section= u16:sub_type u8:has_source=0 raw:block= u32:production=0"""
ATTRIBUTE_LINES = "u8[u32:id str:name u32:value u32:most u8=0 u8=0 u32:range]"
SOCKETS = "u8[u8:open u32:rune str:rune_name str:attribute u32:value u8:picture]"
EQUIPMENT_SECTION = "u8=0 u8:part u16=0 u8=0 raw:main str= raw:extras raw:sockets u32:bonus u8=0 u8=0"

CATALOGUE = {}
SOURCES = {}  # by template: what the game is told about where it is to be had, from features/sources.py


@dataclasses.dataclass(frozen=True, eq=False)
class Template:
    id: int
    name: str
    type: int = SUNDRY
    sub_type: int = 0
    icon: int = 1
    quality: int = 1
    price: int = 10  # that a trader pays; 0: none takes it
    stack: int = 99
    level: int = 1
    text: str = ""
    part: int = 0
    look: int = 0  # the number of its sheet on a figure; clothes go with the weapon
    weapon_type: int = 0
    cool_down: int = 0  # seconds until another one can be used
    tradable: bool = True
    attributes: dict = dataclasses.field(default_factory=dict)
    traits: dict = dataclasses.field(default_factory=dict)  # what only its feature understands


def template(number, name, **fields):
    """Enters a kind of item into the catalogue."""
    if fields.get("part"):
        fields = {"type": EQUIPMENT, "stack": 1} | fields
    return declare(CATALOGUE, number, Template(number, name, **fields))


def worth(attributes):
    return sum(ATTRIBUTE_WORTH.get(name, 0) * value for name, value in attributes.items())


class Item:
    """A stack. It has its template's fields too: item.name, item.quality."""

    def __init__(self, number, kind, count=1):
        self.id, self.template, self.count = number, kind, count
        self.pack, self.slot = None, 0
        self.refine, self.locked = 0, False
        self.flags = (CAN_USE * (kind.type in (CONSUMABLE, CHEST) or "usable" in kind.traits) | CAN_SELL * (kind.price > 0)
                      | (CAN_MAIL | CAN_AUCTION) * kind.tradable)
        self.attributes = dict(kind.attributes)
        self.sockets = []  # rows of SOCKETS
        self.lease = None  # of what runs out: seconds left, and in all
        self.record_fields, self.detail_fields = {}, {}  # a feature's values for fields of RECORD and DETAIL

    def __getattr__(self, name):
        if name == "template":  # of a copy that is still empty
            raise AttributeError(name)
        return getattr(self.template, name)

    @property
    def score(self):
        return worth(self.attributes)

    @property
    def market_price(self):
        """What players usually pay for one."""
        return 3 * self.price

    @property
    def experience(self):
        """What a part gains that is fed with it."""
        return 50 * self.quality * (self.type in (EQUIPMENT, MATERIAL))

    def _shared_fields(self):
        names = "id name type sub_type quality icon level flags price score text".split()
        return {"template": self.template.id} | {name: getattr(self, name) for name in names}

    def record(self, slot=True, **fields):
        """As lists of items have it, with or without the slot in front."""
        own = {name: getattr(self, name) for name in ("count", "part", "refine", "tradable", "locked", "stack", "experience")}
        own["market_price"] = self.market_price
        own["batch_use"] = self.type == CHEST
        shared = {name: value for name, value in self._shared_fields().items() if name != "text"}
        body = pack(RECORD, **shared | own | self.record_fields | fields)
        return pack("u16 raw", self.slot, body) if slot else body

    def detail(self, **fields):
        """As the pop-up of an item reads it."""
        rival = self.pack.role.worn.slots.get(self.part) if self.pack is not None else None
        own = {"flags": self.flags | CAN_RENEW * bool(self.lease), "count": self.count, "section": self._section(),
               "cool_down": 10 * self.cool_down,
               "has_source": self.template in SOURCES, "sub_name": f"Lv.{self.level}" * bool(self.part),
               "reference_score": (rival or self).score,
               "binding": 0 if self.tradable else 4, "block": self.traits.get("block", b""),
               "time": pack("u8=1 u32 u32", *self.lease) if self.lease else pack("u8=0")}
        return pack(DETAIL, **self._shared_fields() | own | self.detail_fields | fields)

    def _section(self):
        """The first attribute is the main one. A template's value is two thirds of the best."""
        numbers = list(ATTRIBUTE_NAMES)
        lines = [(numbers.index(name) + 1, ATTRIBUTE_NAMES[name], value, best, best)
                 for name, value in self.attributes.items()
                 for best in [max(value, self.template.attributes.get(name, 0) * 3 // 2)]]
        if self.type == EQUIPMENT:
            return pack(EQUIPMENT_SECTION, self.part, pack(ATTRIBUTE_LINES, lines[:1]), pack(ATTRIBUTE_LINES, lines[1:]),
                        pack(SOCKETS, self.sockets), self.refine)
        return pack(ATTRIBUTE_LINES, lines) if self.type == RUNE else b""


class Pack:
    """Slots with items. Each change is told to the owner under the code `notice`, if there is one."""
    ADD, REMOVE, REPLACE = range(3)
    BAG_NOTICE, WORN_NOTICE, FASHION_NOTICE = 0x2504, 0x2806, 0x6804

    def __init__(self, role, size, notice=None, most=0):
        self.role, self.size, self.notice = role, size, notice
        self.most = most  # slots that it can grow to
        self.slots = {}

    def __iter__(self):
        return iter([item for _, item in sorted(self.slots.items())])

    def __len__(self):
        return len(self.slots)

    def count(self, kind):
        return sum(item.count for item in self if item.template is kind)

    def first(self, kind):
        return next((item for item in self if item.template is kind), None)

    def free_slots(self):
        return [slot for slot in range(self.size) if slot not in self.slots]

    def slots_for(self, kind, count):
        """How many free ones it takes beside the stacks that are here."""
        beside = count - sum(kind.stack - item.count for item in self if item.template is kind)
        return max(0, -(-beside // kind.stack))

    def put(self, item, slot=None, fresh=False):
        """Moves an item here, out of the pack that it is in. Without a slot it takes the first free one."""
        if slot is None:
            if not self.free_slots():
                raise Refusal("Your bag is full.")
            slot = self.free_slots()[0]
        if item.pack is not None:
            item.pack.remove(item)
        item.pack, item.slot, self.slots[slot] = self, slot, item
        self._tell(self.ADD, item, fresh)
        return item

    def remove(self, item):
        del self.slots[item.slot]
        item.pack = None
        self._tell(self.REMOVE, item)

    def changed(self, item, fresh=False):
        self._tell(self.REPLACE, item, fresh)

    def contents(self):
        """The body of the replies that bring a whole bag."""
        return pack("u16 u16 u16[raw]", max(self.most, self.size), self.size, [item.record() for item in self])

    def details(self):
        return pack("u16[u16 raw]", [(item.slot, item.detail()) for item in self])

    def _tell(self, mode, item, fresh=False):
        if not self.notice or not self.role.link:
            return
        if self.notice == self.WORN_NOTICE:
            return self.role.send(self.notice, "u8 u16=1 raw", mode, item.record())
        used = pack("u16", len(self)) if self.notice == self.BAG_NOTICE else b""
        score = item.score * self.role.handles(item)  # the game offers what scores higher than what he wears
        self.role.send(self.notice, "u8 u8 u16=1 raw raw", mode, fresh, item.record(score=score), used)
