"""What the hero's portrait and the tool bars ask for: the PK mode, the lists of buffs, and waiting notices."""
import math

from features.buffs import Buffs
from features.fight import tell_relation
from model import Refusal, Role, command, request

FIRST_PK_LEVEL = 20


@request("killReq")
def set_pk_mode(role, mode):
    if mode and role.level < FIRST_PK_LEVEL:
        raise Refusal(f"You can fight other players from level {FIRST_PK_LEVEL} on.")
    role.data["second_pk_mode" if role.map.fields.get("kind") == 1 else "pk_mode"] = mode
    role.send(0x5201)
    for other in role.map.all(Role):
        if other is not role:
            tell_relation(role, other)


@request("reqGetRandomBuffList", fallback=True)
def list_blessings(role):
    role.send(0x2D16, "u16=0 u8=0")


@request("reqGetRandomBuffList1")
def list_buffs(role):
    role.send(0x2D1C, "u16[u32 str u32] u8=0", [
        (kind.icon, kind.name, kind.seconds and max(1, math.ceil(borne.ends - role.world.now)))
        for kind, borne in role.state(Buffs).items()])


@command("notices", "News")
def count_notices(role, count):
    """COUNT: so many notices wait"""
    role.send(0x4A04, "s16", int(count))
