"""Packs that are still to be fetched."""
from journey import *
from packages import take_files
from update_server import UpdateServer


def move_far_away(area):
    """From the next client on this area needs the packs for high levels."""
    levels = f"[map]\n{area.id} = 50\n".encode()
    take_files(lambda file, content: levels if file.endswith("config/resourceconfig.ini") else content)
    server().world.map(area).fields["resource_level"] = 50


def leave_packs(*more):
    updates = UpdateServer(size=1000, seconds=0)
    for pack in more:
        updates.write(pack.path + ".zip", pack.zip)
        updates.later.append(pack)
    step("leave_packs", port=updates.port, lines=[line for pack in updates.later for line in pack.lines()])
    return updates, updates.later[0]


def leave_packs_that_break_off():
    """At the first half of their zip."""
    updates, pack = leave_packs()
    updates.wishes[f"/{pack.path}.zip"] = f"cut={len(pack.zip) // 2}"
    expect("HTTP transfer failed")
    return updates, pack


def packs_are_there():
    until(lambda: step("download_state") == {"runs": False, "bytes": 0, "missing": False}, what="the packs")
