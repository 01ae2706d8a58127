"""What the game asks about a role's packs and attributes whenever it enters."""
from model import request


@request("getPacksack")
def bag(role):
    role.send(0x2501, "raw u32=0", role.bag.contents())


@request("getFashionPacksack")
def fashion(role):
    role.send(0x6801, "raw u32=0", role.fashion.contents())


@request("getEquipPack")
def worn(role):
    role.send(0x2801, "u16[raw]", [item.record() for item in role.worn])


@request("reqRoleBagDetailCache")
def bag_details(role):
    role.send(0x2516, "raw", role.bag.details())


@request("reqFashBagDetailCache")
def fashion_details(role):
    role.send(0x6815, "raw", role.fashion.details())


@request("reqEquipDetailCache")
def worn_details(role):
    role.send(0x2822, "raw", role.worn.details())


@request("reqItemCache")
def one_detail(role, kind, slot):
    pack = {1: role.worn, 2: role.bag}.get(kind, role.fashion)
    if item := pack.slots.get(slot):
        role.send(0x2824, "u8 u16 raw", kind, slot, item.detail())


@request("getRoleAttr")
def attributes(role):
    role.send(0x3501, "raw", role.attribute_record())
