"""A player's character. Those of the made-up players are the same, but have no link: what they are sent goes nowhere."""
import collections
import html

from model import items
from model.items import Pack
from model.maps import PLAYER, Unit
from model.registry import BONUSES, Refusal
from wire import layout, pack

DIAMONDS, CRYSTALS, MONEY, COUPONS, SCORE = 2, 3, 4, 5, 6
CURRENCY_NAMES = {DIAMONDS: "diamonds", CRYSTALS: "crystals", MONEY: "coins", COUPONS: "coupons", SCORE: "points"}
TOP_LEVEL = 99
NATIONS = "", "Lotus", "Lantern", "Windmill"

# What a role is told about itself when it enters. Features set their fields in role.data.
ROLE_DATA = """
    str:name u8:gender u8:nation u8=0 u16:level u64:exp u64:max_exp u32:hp u32:max_hp u32:mp u32:max_mp u8:speed u8=1
    u32:money u32:coupons u32:crystals u32:diamonds u32:score
    u64:guild_id=0 str:guild_name= u8:guild_post=255 u8:guild_rights=0 str= u8=0
    u8:equipment[u8 u16 u16=0 u16 u16=0 u16=0] u8:quick_slots=0[raw]
    u32:energy=100 u32:max_energy=100 u16:mount=0 u16:mount_grade=0 u32:guide_tag=0 u32=0 u8:avatar=0 u32=0 u8:pk_mode=0
    u16:functions=0[u16 u16[u16 u8 str]] u16:tool_bar=0[u16 u16 u16[u16 u8]] u8:show_fashion=1
    u8:weapon_levels=0[u16] u8:weapon_states=0[u8 u8]
    u8:award_kind=0 raw:award_values= u32:enhance_value=0 raw:award_texts=
    u32:age=20 u8:certification=0 u32:title=0 u8:stall_open=0 u8:stall_style=0 u32:feat=0 u32:stall_time=0
    str:stall_name= u32:sit_times=0 u8:sit_free=0 u8:first_recharge_offer=0 u32:pk_value=100 u8:second_pk_mode=0
    str:name_prefix=S1 u8:login_reward=0"""
ATTRIBUTES = """
    str:guild_name u32=0 s64:exp s64:max_exp u32:max_hp u32:max_mp u16:level u32:power u16:strength u16:agility
    u16:intelligence u16:spirit u32:attack u32:attack_most u32:attack u32:attack_most u32:defence u32:defence u16:crit
    u16:crit u32=0 u32=0 u32=15000 u32=0 u32=0 u32=0 u16:speed u32=0 u32:pk_value"""
LOOKS = """
    u32:role u8:equipment[u8 u8 u16=0 u16 u16=0 u16=0] u16:mount u16:mount_grade u32:title str:guild_name u32:effect
    u32:second_effect str= u32=0 u16=0 u32=0 u16=0"""
BODY = """
    u32:role u8:level u16:protection u32:hp u32:max_hp u32:mp u32:max_mp u16=0 u8:friendly u8:name_colour s16=0 u8:dead u8=0
    u8:same_team str:guild_name u8:certification u32:feat u8:posture u8:stall_style str:stall_name u8:blacklisted"""


def plain(words):
    """What a player has written, as part of a refusal or another text that the game reads as markup."""
    return html.escape(words, quote=False)


def glad(text):
    """Good news for a reply whose text the game shows in the colour of its warnings."""
    return f'<f color="ffa3f08b">{plain(text)}</f>'


class Role(Unit):
    speed = 180

    def __init__(self, world, number, name, gender, nation=1, account=None):
        super().__init__(PLAYER << 56 | number, name)
        self.world, self.id, self.gender, self.nation, self.account = world, number, gender, nation, account
        self.link = None  # while somebody plays it
        self.last_map = None  # stays when it leaves the game
        self.veteran = "veteran" in (account or "")
        self.exp = 0
        self.purse = dict.fromkeys(CURRENCY_NAMES, 0)
        self.bag = Pack(self, 40, Pack.BAG_NOTICE, most=80)
        self.worn = Pack(self, 20, Pack.WORN_NOTICE)  # the slot is the part
        self.fashion = Pack(self, 20, Pack.FASHION_NOTICE)
        self.weapons = {1, 2, 3} if self.veteran else {1}  # the kinds that it has taken up
        self.functions = set()  # the ids of those that are unlocked
        self.told = {}  # what its game has heard of: the counts of @point, None where it may have missed one
        self.data = {}  # values for the named fields of ROLE_DATA
        self.shown = {}  # and for those of LOOKS and BODY that only others see
        self.attributes = collections.Counter()

    def __repr__(self):
        return f"Role({self.name})"

    # ---- Messages ----

    def send(self, code, text="", /, *values, result=0, **named):
        """One packet, written as wire.pack does it."""
        if self.link:
            self.link.send(code, pack(text, *values, **named), result)

    def warn(self, text):
        """A line across the screen."""
        self.send(0x3358, "str", plain(text))

    def praise(self, text):
        """The same with good news."""
        self.send(0x3358, "str", glad(text))

    def hint(self, text):
        """A line in the HUD's list of gains."""
        self.send(0x3530, "str", f'<font color="ffffffff">{plain(text)}<br/></font>')

    # ---- The purse ----

    def pay(self, currency, amount):
        if amount > self.purse[currency]:
            raise Refusal(f"You don't have enough {CURRENCY_NAMES[currency]}.")
        self.earn(currency, -amount)

    def earn(self, currency, amount):
        self.purse[currency] += amount
        self.send(0x350C, "u8 s32 u32 str=", currency, amount, self.purse[currency])

    # ---- Things ----

    def item(self, number):
        """By its id, in whichever pack."""
        for item in (*self.bag, *self.worn, *self.fashion):
            if item.id == number:
                return item
        raise Refusal("You don't have that.")

    def pack_for(self, kind):
        return self.fashion if kind.part > items.LAST_WORN_PART else self.bag

    def has_room(self, things):
        """For all of these (template, count) pairs together."""
        total, slots = collections.Counter(), collections.Counter()
        for kind, count in things:
            total[kind] += count
        for kind, count in total.items():
            slots[self.pack_for(kind)] += self.pack_for(kind).slots_for(kind, count)
        return all(needed <= len(into.free_slots()) for into, needed in slots.items())

    def need_room(self, things):
        """For before anything is taken."""
        if not self.has_room(things):
            raise Refusal("Your bag is full.")

    def give(self, kind, count=1):
        """All or nothing. Returns the last stack that grew."""
        self.need_room([(kind, count)])
        into, left, item = self.pack_for(kind), count, None
        for stack in into:
            if left and stack.template is kind and stack.count < kind.stack:
                more = min(left, kind.stack - stack.count)
                stack.count, left, item = stack.count + more, left - more, stack
                into.changed(stack, fresh=True)
        while left:
            item = into.put(self.world.make(kind, min(left, kind.stack)), fresh=True)
            left -= item.count
        self.world.tell("got", self, kind, count)
        return item

    def take(self, what, count=1):
        """All or nothing, from one stack or from all those of a template."""
        stacks = [what] if isinstance(what, items.Item) else [i for i in self.pack_for(what) if i.template is what]
        if sum(item.count for item in stacks) < count:
            raise Refusal(f"You need {count} x {what.name}.")
        for item in stacks:
            if count >= item.count:
                count -= item.count
                item.pack.remove(item)
            elif count:
                item.count, count = item.count - count, 0
                item.pack.changed(item)

    def handles(self, item):
        """Whether it has taken up that kind of weapon."""
        return item.weapon_type in (0, *self.weapons)

    def wear(self, item):
        """What it replaces goes where it was."""
        if not item.part:
            raise Refusal("That can't be worn.")
        if item.level > self.level:
            raise Refusal(f"You need level {item.level}.")
        if item.pack is self.worn:
            return
        source, slot, old = item.pack, item.slot, self.worn.slots.get(item.part)
        if old:
            self.worn.remove(old)
        self.worn.put(item, item.part)
        if old and source is not None:
            source.put(old, slot)
        self._show_part(item.part)

    def take_off(self, item):
        self.pack_for(item).put(item)
        self._show_part(item.part)

    @property
    def weapon_type(self):
        """1 glaive, 2 blade, 3 staff."""
        weapon = self.worn.slots.get(items.WEAPON)
        return weapon.weapon_type if weapon else min(self.weapons, default=1)

    def _show_part(self, part):
        look = self.worn.slots[part].look if part in self.worn.slots else 0
        if self.map:
            self.map.send(0x2807, "u32 u16 u8 u8 u16 u16=0 u16=0", self.id, self.weapon_type, part, self.weapon_type, look)
        self.refresh()
        self.world.tell("dressed", self)

    # ---- Growth ----

    @property
    def max_exp(self):
        return 50 * self.level * (self.level + 1)

    @property
    def power(self):
        return items.worth(self.attributes)

    def gain_experience(self, amount):
        level, before = self.level, self.exp
        self.exp += amount
        while self.exp >= self.max_exp and self.level < TOP_LEVEL:
            self.exp -= self.max_exp
            self.level += 1
        self.exp = min(self.exp, self.max_exp)
        if self.level != level:
            self._tell_level(before)
        self.send(0x3505, "s64 s64", amount, self.exp)

    def set_level(self, level):
        self.level = level
        self._tell_level(self.exp)
        self.send(0x3505, "s64=1 s64", self.exp)

    def _tell_level(self, exp):
        """The game's bar rolls from this experience, through the old level's end, to the one that it is told next."""
        self.refresh()
        if not self.dead:
            self.hp, self.mp = self.max_hp, self.max_mp
        self.send(0x3502, "u16 u32 u32 u32 u32 s64 s64", self.level, self.hp, self.max_hp, self.mp, self.max_mp, exp,
                  self.max_exp)
        self.world.tell("levelled", self)

    def refresh(self, announce=True):
        """Sums up the attributes: to be called when something that a bonus counts has changed. What lasts only
        for a while doesn't `announce` its gain of power."""
        before, level = self.attributes, self.level
        self.attributes = collections.Counter(
            max_hp=200 + 40 * level, max_mp=100 + 10 * level, attack=16 + 4 * level, defence=2 * level, crit=500)
        for more in (*(item.attributes for item in self.worn), *(bonus(self) for bonus in BONUSES)):
            self.attributes.update(more)
        self.max_hp, self.max_mp = self.attributes["max_hp"], self.attributes["max_mp"]
        self.hp, self.mp = min(self.hp, self.max_hp), min(self.mp, self.max_mp)
        if self.attributes != before:
            self.send(0x3509, "raw", self.attribute_record())
            if announce:
                self.send(0x3520, "s32", self.power - items.worth(before))
            self.world.tell("attributes_changed", self)

    # ---- Its records ----

    def attribute_record(self):
        level, attack = self.level, self.attributes["attack"]
        return pack(ATTRIBUTES, guild_name=self.data.get("guild_name", ""), exp=self.exp, max_exp=self.max_exp,
                    max_hp=self.max_hp, max_mp=self.max_mp, level=level, power=self.power, strength=10 + 2 * level,
                    agility=8 + level, intelligence=8 + level, spirit=6 + level, attack=attack,
                    attack_most=attack * 6 // 5, defence=self.attributes["defence"], crit=self.attributes["crit"],
                    speed=self.speed, pk_value=self.data.get("pk_value", 100))

    def role_data(self):
        purse = self.purse
        return pack(ROLE_DATA, self.name, self.gender, self.nation, self.level, self.exp, self.max_exp, self.hp,
                    self.max_hp, self.mp, self.max_mp, self.speed, purse[MONEY], purse[COUPONS], purse[CRYSTALS],
                    purse[DIAMONDS], purse[SCORE], self._equipment(), **self.data)

    def _equipment(self):
        return [(item.part, item.weapon_type, item.look) for item in self.worn]

    def _seen(self, text, **own):
        """A record for other players. What no feature has set is 0 or empty."""
        known = self.data | self.shown | own
        return pack(text, **{field.name: known.get(field.name, "" if field.type == "str" else 0)
                             for field in layout(text) if field.name})

    def looks(self):
        return self._seen(LOOKS, role=self.id, equipment=self._equipment())

    def introduction(self):
        yield 0x900E, pack("u32 str u8 u8 u8 u8=1 u8=0 str=Lotus u8 u8=0 str=S1", self.id, self.name, self.nation,
                           self.weapon_type, self.gender, self.data.get("show_fashion", 1))
        yield 0x9008, self.looks()

    def relation(self, viewer):
        """The fields of its body that depend on who sees it."""
        fields = {"friendly": 1}
        self.world.tell("seen", self, viewer, fields)
        return fields

    def body(self, viewer):
        return self.head(self.x, self.y) + self._seen(
            BODY, role=self.id, level=self.level, hp=self.hp, max_hp=self.max_hp, mp=self.mp, max_mp=self.max_mp,
            dead=self.dead, **self.relation(viewer))

    # ---- Places ----

    def tell_move(self, state, degree):
        self.map.send(0x9111, "u16 u16 u8 u16 u32 s16", self.x, self.y, self.facing, self.speed, self.id, degree,
                      result=state, but=self)

    def move_to(self, where, tile=None):
        """To a Map, or to the common map of an area; without a tile, to where one arrives there."""
        target = self.world.map(where)
        if self.map:
            self.map.remove(self)
        self.place(tile or target.area.start)
        self.last_map = target
        self.world.tell("entering_map", self, target)
        self.send(0x9001, "raw", target.entry(self))
        target.add(self)
        self.world.tell("entered_map", self)
