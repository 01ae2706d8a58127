"""Nobody's words grow: whatever other players may have written has 300 letters, tags and line breaks. The server's own rules
go on with the short texts."""
import journey
import wire
from features.chat import GREETINGS
from features.dungeon_comments import Boards
from features.guild.halls import guilds
from features.mail import Box
from features.stalls import Stall
from findings import Findings
from replay import play_through, replay_of

TAIL = '<f size=60 color="ffff0000">TAG</f>\nline <br/>two ' + "of a long text " * 17
SIGNS = "<f size=60 color", "TAG", "of a long"  # of such a text, wherever it was cut
SLACK = 12  # units that an outline or a rounding may stand out
HIGHEST = 60  # of a text that stands in no widget
CHAT_LINE = 0x8004


def names_in(world):
    """One line each."""
    for role in world.roles.values():
        if not role.account:
            yield role.name
            if role.state(Stall).since is not None:
                yield role.state(Stall).name
    for guild in guilds(world):
        yield guild.name
        yield from (member.name for member in guild.members if not (member.role and member.role.account))


def lines_in(world):
    """What may be longer."""
    for guild in guilds(world):
        yield from (guild.notice, guild.declaration)
    for comments in world.state(Boards).of.values():
        yield from (comment.text for comment in comments)
    for role in world.roles.values():
        yield from (mail.text for mail in role.state(Box) if mail.of_player)
    yield from (words for _, words in GREETINGS)


def words_said(code, body):
    """In the chat by a player, unless they are a link: it must stay one."""
    if code == CHAT_LINE:
        _, speaker, _, words = wire.unpack("u32 u32 u8=0 str str", body)
        if speaker and "<" not in words:
            return words
    return ""


class Swelling:
    def __init__(self):
        self.said = set()

    def lines(self):
        return {*lines_in(journey.server().world), *self.said} - {""}

    def __call__(self, packet):
        """What the server sends in its place."""
        code, body, result = packet
        self.said.add(words_said(code, body))
        for text in {*names_in(journey.server().world), *self.lines()} - {""}:
            if text.encode() in body:
                body = body.replace(wire.pack("str", text), wire.pack("str", text + TAIL))
        return [(code, body, result) if len(body) < 0xFF00 else packet]


def box_around(text):
    boxes = [box for _, box in text.pieces if box]
    return tuple(side(box[at] for box in boxes) for at, side in enumerate((min, min, max, max)))


def faults_of(sight, text, is_name):
    """A name that is kept to one line of 32 letters may stand out of its column: those of players have 6."""
    left, top, right, bottom = box_around(text)
    if "TAG" in text.words and "<f" not in text.words:
        yield "its tags count"
    grows = not is_name or "</f>" in text.words
    if is_name and grows:
        yield "it has more than a name's 32 letters"
    around = next((sight.nodes[id] for id in text.node.lineage[1:] if sight.nodes[id].name and sight.nodes[id].box), None)
    if not around:
        if bottom - top > HIGHEST:
            yield "it grows in the open"
        return
    out = max(around.box[0] - left, around.box[1] - top, right - around.box[2], bottom - around.box[3])
    if out <= SLACK:
        return
    if grows:
        yield f"it stands out of {around.name}"
    for spot in sight.touchable():
        x, y = spot.middle
        if spot.node.box[0] <= left and right <= spot.node.box[2]:
            continue  # as a row that is one button
        if "Button" in spot.node.kind and spot.node.order < text.node.order and left < x < right and top < y < bottom:
            yield f"it lies over the button {spot.called}"


def long_texts_journey(_, function):
    """It may fail, as it looks for short names."""
    @replay_of(function)
    def play():
        found, swelling = Findings(), Swelling()

        def look_on():
            sight = journey.look()
            lines = [line[:8] for line in swelling.lines()]
            for text in sight.texts:
                if not any(sign in text.words for sign in SIGNS):
                    continue
                for fault in faults_of(sight, text, is_name=not any(line in text.words for line in lines)):
                    words = " ".join(text.words.split())[:50]
                    found.add(f"{sight.path_of(text.node)}: {fault}: {words}", f"{sight.path_of(text.node)}: {fault}")

        journey.stage.run_wild(heeds_server=False, confined=False)
        journey.stage.server.meddle = swelling
        journey.stage.onlooker = look_on
        function.begin()
        play_through(function)
        found.fail()

    return play
