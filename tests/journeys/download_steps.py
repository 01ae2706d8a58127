"""Packs that are still to be fetched."""
from journey import *
from update_server import UpdateServer


def leave_packs():
    updates = UpdateServer(size=1000, seconds=0)
    step("leave_packs", port=updates.port, lines=[line for pack in updates.later for line in pack.lines()])
    return updates, updates.later[0]


def packs_are_there():
    until(lambda: step("download_state") == {"runs": False, "bytes": 0, "missing": False}, what="the packs")
