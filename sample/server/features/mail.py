"""A mail box for each role."""
from dataclasses import dataclass, field

from features.catalogue import PEACH, SIGNET
from features.friends import blocks, is_online
from features.places import TOWN
from model import CRYSTALS, DIAMONDS, MONEY, Refusal, command, glad, on, plain, point, request

MAIL_FUNCTION = 19
DAYS_KEPT = 30
POST = "The post office"


@dataclass
class Mail:
    id: int
    sender: str
    caption: str
    text: str
    day: int
    items: list = field(default_factory=list)
    amounts: dict = field(default_factory=dict)  # by currency
    of_player: bool = False
    read: bool = False
    taken: bool = False  # what it held

    @property
    def holds_something(self):
        return bool(self.items or any(self.amounts.values()))


class Box(list):
    """The newest first."""


def hand_over(role, item):
    """A single one that doesn't stack stays the item that it is."""
    if item.stack > 1 or item.count > 1:
        role.give(item.template, item.count)
    else:
        role.pack_for(item.template).put(item, fresh=True)


def send(role, sender, text, items=(), money=0, diamonds=0, crystals=0, caption=None, of_player=False, goods=()):
    """The text is markup, unless a player wrote it. Items are pairs of a template and a count; goods are there already."""
    world = role.world
    role.state(Box).insert(0, Mail(world.new_id(), sender, caption or f"From {sender}", text, world.day,
                                   [*goods, *(world.make(kind, count) for kind, count in items)],
                                   {MONEY: money, DIAMONDS: diamonds, CRYSTALS: crystals}, of_player))


@point(MAIL_FUNCTION)
def unfinished(role):
    """Letters to read, and gifts to take."""
    return sum(not mail.read or mail.holds_something for mail in role.state(Box))


def tell(role, text, show, sender=POST):
    """On the screen, by role.hint or the like; who is away gets a letter."""
    if is_online(role):
        show(text)
    else:
        send(role, sender, plain(text))


def link(words, data):
    return f'<f color="ff6fcdf0" link="{data}">{words}</f>'


def mail_with(role, number):
    for mail in role.state(Box):
        if mail.id == number:
            return mail
    raise Refusal("That mail is gone.")


def empty(role, mail):
    role.need_room([(item.template, item.count) for item in mail.items])
    for item in mail.items:
        hand_over(role, item)
    for currency, amount in mail.amounts.items():
        if amount:
            role.earn(currency, amount)
    mail.items, mail.amounts, mail.taken = [], {}, True


@on("created")
def welcome(role):
    if not role.account:
        return
    x, y = TOWN.ground.spots["square"]
    place = link("the square", f"mapid={TOWN.id}|cx={x * 32}|cy={y * 32}|")
    send(role, POST, f"Travellers meet at {place}. Bring {link('your friends', 'haoyou=1|')} along.", caption="Where to meet")
    send(role, POST, "Welcome to Lotus Town. Here is something for the road.", [(PEACH, 3), (SIGNET, 1)], money=500,
         crystals=5, caption="A welcome gift")


@request("getMailList")
def tell_mails(role, rows, pages, first_page):
    box, rows, day = role.state(Box), max(rows, 1), role.world.day
    box[:] = [mail for mail in box if day - mail.day < DAYS_KEPT]
    entries = [(mail.id, 2 if mail.holds_something else 0, mail.read, mail.caption, DAYS_KEPT - day + mail.day,
                not mail.of_player, mail.caption) for mail in box[first_page * rows:(first_page + pages) * rows]]
    layout = "s16 s16 s16[u64 u8 u8 u32=0 str s32 u8 str]"
    if entries:
        return role.send(0x4805, layout, -(-len(box) // rows), first_page, entries)
    role.send(0x4805, layout + " str", -(-len(box) // rows), first_page, [], "You have no mail.")


@request("mailDetail")
def open_mail(role, number):
    mail = mail_with(role, number)
    mail.read = True
    role.send(0x4807, "u64 u8=0 u8=0 str= u32=0 str str u16[raw] u32 u32 u8 u8 u32", mail.id, mail.sender, mail.text,
              [item.record(slot=False) for item in mail.items], mail.amounts.get(MONEY, 0), mail.amounts.get(DIAMONDS, 0),
              mail.of_player, mail.taken, mail.amounts.get(CRYSTALS, 0))
    if mail is role.state(Box)[0] and unfinished(role):  # it opens with the box, and that puts the button out
        role.send(0x34C7, "u32 u16=1 u8=0", MAIL_FUNCTION)


@request("mailItemDetail")
def describe_attachment(role, number, item_id):
    for item in mail_with(role, number).items:
        if item.id == item_id:
            return role.send(0x2B19, "raw", item.detail())
    raise Refusal("That was taken already.")


@request("mailGetItem")
def take(role, number):
    try:
        empty(role, mail_with(role, number))
    except Refusal as refusal:
        return role.send(0x4809, "u64 str", number, refusal.text, result=1)
    role.send(0x4809, "u64 str=", number)


@request("getAllMails")
def take_all(role):
    waiting = [mail for mail in role.state(Box) if mail.holds_something]
    if not waiting:
        raise Refusal("There is nothing to take.")
    for mail in waiting:
        empty(role, mail)
    role.send(0x480E, "str", glad("You have taken everything."))


@request("deleteMail")
def delete(role, numbers):
    mails = [mail_with(role, number) for number in numbers]
    if any(mail.holds_something for mail in mails):
        raise Refusal("Take the attachments first.")
    role.state(Box)[:] = [mail for mail in role.state(Box) if mail not in mails]
    role.send(0x480B)


@request("mailDelete")
def delete_one(role, number):
    delete(role, [number])


@request("SendMailRequest")
def write(role, _, name, kind, title, text, attachments, money):
    receiver = role.world.role_named(name)
    if not receiver:
        raise Refusal("There is no such player.")
    if attachments or money:
        raise Refusal("The post carries only letters.")
    if not blocks(receiver, role):
        send(receiver, role.name, text, of_player=True)
    role.send(0x4803)


@command("mails", "News")
def flood(role, count="120"):
    """[COUNT]: so many letters arrive"""
    for number in range(int(count), 0, -1):
        send(role, POST, f"This is letter {number}.", caption=f"Letter {number}")
