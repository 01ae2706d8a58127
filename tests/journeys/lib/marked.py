"""A server that gives a result of its own to each message whose body counts whatever the result is. Those are all notices, but for
the few that can refuse something."""
import journey
from refusals import HEED_ZERO, data_codes, listed_codes, reply_codes
from replay import replay_of

REFUSING_NOTICES = {
    0x1F24, 0x2401, 0x2820, 0x2A07, 0x2D10, 0x2D17, 0x34C8, 0x3525, 0x3526, 0x3877, 0x387F, 0x3880, 0x3884, 0x38F5, 0x38F7, 0x436C,
    0x4394, 0x4399, 0x439D, 0x439F, 0x43C1, 0x43CB, 0x43D6, 0x43D8, 0x4A04, 0x4C61, 0x4C62, 0x4D06, 0x5308, 0x6404, 0x9118, 0xD060,
    0xD074, 0xD075, 0xD076, 0xD0AB, 0xD0B2, 0xD0B3, 0xD0B4, 0xD0B5}
RESULT = 7


def marked_journey(_, function):
    @replay_of(function)
    def play():
        judged = listed_codes("kValues") | listed_codes("kSilent") | HEED_ZERO | REFUSING_NOTICES
        kept = judged | set(reply_codes()) - data_codes()

        def mark(packet):
            code, body, result = packet
            return [(code, body, result if code in kept else result or RESULT)]

        journey.server().meddle = mark
        function.begin()
        function()

    return play
