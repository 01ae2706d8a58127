"""The board of rankings in town."""
import collections

from features.war_god_tower import standings
from model import npc, request

KEEPER = npc(3501, "Scribe Mo", "Rankings", model=3005, traits={"use": 1 << 14})

Entry = collections.namedtuple("Entry", "role weapon level power floor")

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
    climbers = standings(role.world)
    entries = [Entry(one, one.weapon_type, one.level, one.power, climbers[one][0] + 1 if one in climbers else 0)
               for one in (*climbers, *role.world.population)]
    listed = sorted((entry for entry in entries if getattr(entry, order) and weapon in (0, entry.weapon)),
                    key=lambda entry: -getattr(entry, order))
    own = next((rank for rank, entry in enumerate(listed, 1) if entry.role is role), 0)
    role.send(0xD0D1, "s32 u32[u32 str u8 u32 u32 u8=0]", own, [
        (entry.role.id, entry.role.name, entry.role.gender, getattr(entry, first), getattr(entry, second)) for entry in listed])
