"""The board of rankings in town: the real roles among made-up rivals."""
import collections

from model import npc, request

KEEPER = npc(3501, "Scribe Mo", "Rankings", model=3005, traits={"use": 1 << 14})

Entry = collections.namedtuple("Entry", "id name gender level power weapon floor")
RIVALS = [Entry(9000 + number, name, number % 2, 78 - 3 * number, 9000 - 370 * number, 1 + number % 3, (number * 17) % 60 + 4)
          for number, name in enumerate("Merlin Nimbus Oriole Pine Quartz Raven Sable Thistle Ursa Vale Willow Yew Zephyr "
                                        "Amber Brook Cinder Dawn Egret Falcon Gale Hawk Indigo Jade".split())]

# By the ids of title and sub-title, each plus one: what it is sorted by, and its two columns.
LISTS = {
    (3, 5): ("power", "level", "power"), (3, 6): ("level", "power", "level"), (3, 7): ("power", "level", "power"),
    (8, 1): ("floor", "floor", "level"), (8, 2): ("floor", "floor", "level"),
}


@request("getRankInfo")
def tell_ranking(role, title, sub_title, weapon, _):
    if (title, sub_title) not in LISTS:
        return role.send(0xD0D1, "s32=-1 u32=0")
    order, first, second = LISTS[title, sub_title]
    entries = RIVALS + [Entry(one.id, one.name, one.gender, one.level, one.power, one.weapon_type, 0)
                        for one in role.world.roles.values()]
    listed = sorted((entry for entry in entries if getattr(entry, order) and weapon in (0, entry.weapon)),
                    key=lambda entry: -getattr(entry, order))
    own = next((rank for rank, entry in enumerate(listed, 1) if entry.id == role.id), 0)
    role.send(0xD0D1, "s32 u32[u32 str u8 u32 u32 u8=0]", own, [
        (entry.id, entry.name, entry.gender, getattr(entry, first), getattr(entry, second)) for entry in listed])
