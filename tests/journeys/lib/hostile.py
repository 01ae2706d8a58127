"""A server that turns against the game, with the packets that a journey has made it send."""
import random

import journey
import wire
from freedom import prove_freedom, reach_main_screen
from monkey import TICK, WORDS, Monkey, go_on, pass_time
from replay import play_through, replay_of

ENTER_MAP = 0x9001
ROUNDS = 40  # of packets while the panel is open; as many again when it has closed
NUMBERS = [0, 1, 2, 3, 5, 9, 17, 100, 127, 128, 255, 0x7FFF, 0x8000, 0x7FFFFFFF, 0x80000000, 2**63 - 1, 2**63, 2**64 - 1]
TEXTS = [*(words.encode() for words in WORDS), b"\xff\xe9\x80", b"a\0b", b"\n\n,;:|", b"../x"]


def split(body):
    """A guess at its fields: each text whole, and every other byte alone."""
    fields, at = [], 0
    while at < len(body):
        length = int.from_bytes(body[at : at + 2], "little")
        end = at + 3 + length
        is_text = body[end - 1 : end] == wire.TEXT_END and 0 not in body[at + 2 : end]
        fields.append(body[at : end if is_text else at + 1])
        at += len(fields[-1])
    return fields


class Hostility:
    """Stands between the server and its links. A packet is (code, body, result)."""

    def __init__(self, chance):
        self.chance = chance
        self.heard = {}  # by code: the honest packets; the latest code is the last
        self.malice = 0  # the share of the packets that it spoils
        self.spoiled = 0

    def __call__(self, packet):
        """What goes out in its place."""
        self.heard[packet[0]] = [*self.heard.pop(packet[0], []), packet]
        if self.chance.random() >= self.malice:
            return [packet]
        spoiled = self.spoil(packet)
        return self.chance.choice([[spoiled], [spoiled, packet], [packet, spoiled]])

    def spoil(self, packet):
        code, body, result = packet
        way = self.chance.choice(["changed"] * 5 + ["cut", "refused", "repeated"])
        if way == "changed":
            for _ in range(self.chance.choice([1, 1, 2, 3, 1 + len(body) // 16])):
                body = self.change(body)
        elif way == "cut":
            body = body[: self.chance.randint(0, len(body))]
        elif way == "refused":
            result = self.chance.choice([1, 1, 2, 3, 4, self.chance.randrange(256)])
            body = self.chance.choice([body, b"", wire.pack("str", self.chance.choice(TEXTS))])
        self.spoiled += 1
        journey.stage.note(f"the server sends 0x{code:04X} {way}, result {result}: {body.hex()}")
        return code, body[: 0xFFFF - wire.REPLY_HEAD.size], result

    def change(self, body):
        """One text or number. Counts and kinds stand at the beginning, so that is hit more often."""
        fields = split(body) or [b""]
        place = int(len(fields) * self.chance.random() ** 2)
        if len(fields[place]) > 1:
            new, width = wire.pack("str", self.chance.choice(TEXTS)), 1
        else:
            number = self.chance.choice([*NUMBERS, self.chance.getrandbits(32)])
            width = next(width for width in (self.chance.choice([1, 1, 2, 4]), 2, 4, 8) if number < 256**width or width == 8)
            new = number.to_bytes(width, "little")
        return b"".join([*fields[:place], new, *fields[place + width :]])

    def send_unasked(self, codes):
        weights = [0.2 if code == ENTER_MAP else 1 for code in codes]  # loading takes long
        with journey.server().lock:
            for link in list(journey.server().links):
                for code in self.chance.choices(codes, weights, k=self.chance.choice([1, 3, 8])) if codes else []:
                    link.send_packet(*self.spoil(self.chance.choice(self.heard[code])))


def storm(hostility, monkey, own_codes):
    """The monkey makes the panels use what they were told."""
    def rounds(count, codes, act):
        for _ in range(count):
            go_on()
            act()
            hostility.send_unasked(codes)
            journey.stage.frame(TICK)

    fiddle = lambda: monkey.chance.random() < 0.5 and monkey.play(Monkey.FINGERS)
    rounds(ROUNDS // 2, own_codes[-4:], lambda: None)
    rounds(ROUNDS, own_codes, fiddle)
    rounds(4, own_codes, monkey.close)
    rounds(1, own_codes, monkey.go_back)
    rounds(ROUNDS // 2, own_codes, lambda: None)
    rounds(ROUNDS // 2, sorted(hostility.heard), fiddle)


def hostile_journey(name, function, seed):
    """The journey goes on for a time, or as far as it gets, while some of its replies are spoiled.
    Then they come unasked."""
    @replay_of(function)
    def play():
        stage = journey.stage
        stage.run_wild(heeds_server=False)
        hostility = stage.server.meddle = Hostility(random.Random(f"{name} {seed}"))
        function.begin()
        at_login = {code: len(packets) for code, packets in hostility.heard.items()}
        hostility.malice = hostility.chance.choice([0.02, 0.1, 0.3])
        play_through(function, hostility.chance.choice([2, 3, 5, 8, 13, 60]))  # its panel is open then
        hostility.malice = 0.3
        monkey = Monkey(random.Random(f"{seed} {name}"))
        storm(hostility, monkey, [code for code, packets in hostility.heard.items() if len(packets) > at_login.get(code, 0)])
        hostility.malice = 0
        stage.note(f"{hostility.spoiled} packets of {len(hostility.heard)} codes were spoiled")
        pass_time(10)
        reach_main_screen(monkey)
        prove_freedom(monkey)

    return play
