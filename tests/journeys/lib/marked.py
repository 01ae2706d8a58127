"""A server that gives a result of its own to each message whose body counts whatever the result is."""
import pathlib
import re

import journey
from replay import replay_of

TABLE = pathlib.Path(__file__).resolve().parents[3] / "Classes/net/result_means.cpp"
HEED_ZERO = {0x38C0, 0x4013, 0x480E}  # the text is shown in any case, but only 0 does more
RESULT = 7


def data_codes():
    """As the client has them."""
    listed = re.search(r"kData\[\] = \{(.*?)\}", TABLE.read_text(), re.S)[1]
    return {int(code, 16) for code in re.findall(r"0x\w+", listed)} - HEED_ZERO


def marked_journey(_, function):
    codes = data_codes()

    def mark(packet):
        code, body, result = packet
        return [(code, body, RESULT if code in codes and result == 0 else result)]

    @replay_of(function)
    def play():
        journey.server().meddle = mark
        function.begin()
        function()

    return play
