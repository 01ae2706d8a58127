"""The invite code: each time it is shared somebody scans it, and every second one joins."""
from features.catalogue import CASKET
from model import request

SHARED = 2


class Invites:
    def __init__(self):
        self.scanned = 0


@request("reqGet2DCodeInfo")
def count(role):
    scanned = role.state(Invites).scanned
    role.send(0x221F, "u32 str u8=0 u32=1 u32:joined u32:scanned u32:rewards=0", CASKET.id, CASKET.name, scanned // 2, scanned)


@request("reqSave2DCodeInfo")
def use(role, how):
    role.state(Invites).scanned += how == SHARED
