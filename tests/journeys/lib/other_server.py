"""Another server, with another order than ours: it sends only notices and what was asked for, answers before the notices that
a request brings about, or after them, and puts several records into one notice."""
import journey
import wire
from model import registry
from model.items import Pack
from replay import replay_of

ENTER_MAP = 0x9001
LINE_ACROSS = 0x3358  # may come at any time
# Notices of several records: how many bytes stand before their count, and behind them.
COUNTED = {Pack.WORN_NOTICE: (1, 0), Pack.FASHION_NOTICE: (2, 0), Pack.BAG_NOTICE: (2, 2), 0x271C: (0, 0)}


def answers(server):
    """{code of a reply: the names of its requests}"""
    found = {}
    for code, layouts in server.table.layouts.items():
        for name in layouts:
            handler = registry.HANDLERS.get(name)
            found.setdefault(handler and handler.reply or code + 1, set()).add(name)
    found.pop(LINE_ACROSS, None)
    return found


def merge(packets):
    """Neighbours of one code that say the same of all their records."""
    merged = []
    for code, body, result in packets:
        before, behind = COUNTED.get(code, (0, 0))
        if code in COUNTED and merged and merged[-1][0] == code and merged[-1][1][:before] == body[:before]:
            body = join_records(merged.pop()[1], body, before, behind)
        merged.append((code, body, result))
    return merged


def join_records(first, second, before, behind):
    """The second one's end counts."""
    count = sum(int.from_bytes(body[before : before + 2], "little") for body in (first, second))
    records = first[before + 2 : len(first) - behind] + second[before + 2 :]
    return first[:before] + wire.pack("u16", count) + records


def keep_other_order(server, answers_first):
    replies, handle = answers(server), server.handle

    def handle_and_sort(name, link, request, values, instead=None):
        held, usual = [], link.meddle
        link.meddle = lambda packet: held.append(packet) or []
        handle(name, link, request, values, instead)
        link.meddle = usual
        if not any(code == ENTER_MAP for code, _, _ in held):  # what comes with a map belongs there
            held = [packet for packet in held if name in replies.get(packet[0], {name})]
            held.sort(key=lambda packet: (packet[0] in replies) != answers_first)
        for packet in merge(held):
            link.send(*packet)

    server.handle = handle_and_sort


def other_server(answers_first):
    def replay(_, function):
        @replay_of(function)
        def play():
            keep_other_order(journey.server(), answers_first)
            function.begin()
            function()

        return play

    return replay


CHECKS = {"answers-first": other_server(answers_first=True), "answers-last": other_server(answers_first=False)}
