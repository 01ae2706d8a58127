"""The invite code: each time it is shared somebody scans it, and every second one joins."""
from features import mail
from features.catalogue import CASKET
from model import request

SHARED = 2


class Invites:
    def __init__(self):
        self.scanned = 0


@request("reqGet2DCodeInfo")
def count(role):
    scanned = role.state(Invites).scanned
    joined = rewards = scanned // 2
    role.send(0x221F, "u32 str u8=0 u32=1 u32 u32 u32", CASKET.id, CASKET.name, joined, scanned, rewards)


@request("reqSave2DCodeInfo")
def use(role, how):
    if how != SHARED:
        return
    invites = role.state(Invites)
    invites.scanned += 1
    if invites.scanned % 2 == 0:
        mail.send(role, mail.POST, "Somebody has followed your invitation. This is for you.", [(CASKET, 1)],
                  caption="A friend has come")
