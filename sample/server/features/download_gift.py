"""A gift for who has downloaded the packs of the later levels. The server can't see that: it takes a role's word when a
download ends in the game, and takes it that he has when he leaves with the offer before him."""
from features.catalogue import BLUE_POTION, PEACH, RED_POTION
from model import Refusal, on, request

TO_DOWNLOAD, TO_CLAIM, CLAIMED = 0, 1, 2
GIFTS = [(RED_POTION, 5), (BLUE_POTION, 5), (PEACH, 3)]


class Gift:
    def __init__(self):
        self.state = TO_DOWNLOAD
        self.is_offered = False


@request("reqSlicedDownList")
def offer(role):
    gift = role.state(Gift)
    gift.is_offered = True
    role.send(0x5319, "u8 u16[u32 u32=0 u8=0 u16 u8=0 str]", gift.state,
              [(kind.id, count, f"{kind.name} x{count}") for kind, count in GIFTS])


@on("downloaded")
def earn(role):
    role.state(Gift).state = max(role.state(Gift).state, TO_CLAIM)


@on("left_world")
def leave_to_download(role):
    if role.state(Gift).is_offered:
        earn(role)


@request("reqSlicedDownClaim")
def claim(role):
    if role.state(Gift).state != TO_CLAIM:
        raise Refusal("There is nothing to claim.")
    role.need_room(GIFTS)
    for kind, count in GIFTS:
        role.give(kind, count)
    role.state(Gift).state = CLAIMED
    role.send(0x531B)
