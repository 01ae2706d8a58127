"""What an NPC says, and the signs over his head. Of his traits "line" is what he says, "use" his function word."""
from model import Npc, on, request

USUAL_LINE = "A fine day for a walk, traveller."


def sign_of(role, unit):
    """His function word for this role. A feature has its say through @on("npc_use") with role, template and the set."""
    words = {unit.template.traits.get("use", 0)}
    role.world.tell("npc_use", role, unit.template, words)
    return max(words)


@on("shown")
def show_sign(unit, viewer):
    if isinstance(unit, Npc) and (word := sign_of(viewer, unit)):
        viewer.send(0x900C, "u64 u32", unit.unit_id, word)


def tell_signs(role, templates):
    """After what these NPCs have for the role has changed."""
    for unit in role.map.all(Npc) if role.map else ():
        if unit.template in templates:
            role.send(0x900C, "u64 u32", unit.unit_id, sign_of(role, unit))


@request("getNpcDialog")
def talk(role, unit_id):
    if not isinstance(unit := role.map.units.get(unit_id), Npc):
        return role.send(0x3607, result=1)
    role.send(0x3607, "str", unit.template.traits.get("line", USUAL_LINE))
    role.world.tell("talked", role, unit)
