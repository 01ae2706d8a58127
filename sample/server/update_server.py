#!/usr/bin/env python3
"""The servers that the client asks at its start: which servers there are, whether its version may play, which resource
packs it needs, and what there is to tell the players. It also has the pages that links of the game open. One pack ships
with the app, and one of 5 MB takes its time.

    update_server.py [--port 18701] [--trouble KIND] [--while-input]

KIND is one of

    forced      this version is too old
    optional    there is a newer one
    manifest    a page of a hotel comes in place of the list of packs
    digest      a pack isn't what the list says
    cut         the connection ends in the middle of a pack, again and again
    space       a pack is larger than any disk
"""
import argparse
import pathlib
import random
import sys
import tempfile

HERE = pathlib.Path(__file__).resolve().parent
sys.path[:0] = [str(HERE), str(HERE.parent / "pack")]
import http_server
from update_packs import SHIPPED, Pack, manifest

TROUBLES = ("forced", "optional", "manifest", "digest", "cut", "space")
NEVER = 2_000_000_000  # a version that no client has
CHANNELS = ("", "1_", "5_", "57_")  # shops; the first one is number 2
# What the game's links open in a browser: the title and the text.
PAGES = {
    "guide.html": ("For newcomers", "Follow your tasks in the list at the left: a tap on one leads to its place. What you find "
                   "better than what you wear is offered at the right. The gates in the south of the town lead to dungeons."),
    "tower.html": ("For climbers", "Wear your best, ask your friends for their blessings, and take potions along."),
    "forum.php": ("The forum", "Nobody has written anything yet."),
    "group.html": ("The players' group", "Whoever looks for company is welcome."),
}
HOTEL = b"<html><body>Welcome! Please log in.</body></html>"


def season(size):
    """A pack that is as large as its noise."""
    greeting = "The harvest begins.\n".encode()
    return Pack("res10", "season", [("config/harvest.txt", greeting), ("noise.raw", random.Random(1).randbytes(size))])


def later(directory, name, size):
    """A pack for the higher levels, which the start leaves to the game."""
    return Pack(directory, name, [(f"{name}.raw", random.Random(name).randbytes(size))])


class Promise:
    """A pack that only the list has."""

    def __init__(self, path, size):
        self.path, self.size = path, size

    def lines(self):
        return (f"{'0' * 32}:{self.size}:{self.path}{ending}" for ending in ("", ".zip"))


class UpdateServer(http_server.FileServer):
    """Lives as long as the program. The start needs its `packs`, the game those for `later`; `folder` has all its files."""

    def __init__(self, port=0, trouble=None, size=5_000_000, seconds=6, game_port=21542):
        self.place = tempfile.TemporaryDirectory(prefix="pelk-updates-")
        super().__init__(self.place.name, port)
        self.game_port = game_port
        self.packs = [SHIPPED, season(size)]
        self.later = [later("res50", "highlands", 1_200_000), later("res80", "peaks", 900_000)]
        if trouble == "digest":
            forged = Pack("res10", "forged", [("config/harvest.txt", b"The harvest is over.\n")])
            forged.patch = b"?" * len(forged.patch)  # what the list promises
            self.packs.append(forged)
        self.write("version.ini", f"[normal]\naddress = http://127.0.0.1/all.ini\nport = {self.port}\n"
                                  "[gameset]\nsourcecheck = true\n")
        for channel in CHANNELS:
            self.write(channel + "all.ini", self.configuration(trouble))
        for name, (title, text) in PAGES.items():
            self.write(name, f"<!DOCTYPE html><title>{title}</title><h1>{title}</h1><p>{text}</p>")
        self.write("notice.ini", (HERE / "notice.ini").read_text())
        for pack in self.packs + self.later:
            self.write(pack.path + ".zip", pack.zip)
        self.write("res_etc/update_Log.yq", self.list_of_packs(trouble))
        largest = self.packs[1]
        wish = f"cut={len(largest.zip) // 3 + 1}" if trouble == "cut" else ""
        pieces = len(largest.zip) / http_server.PIECE
        self.wishes["/" + largest.path + ".zip"] = f"slow={seconds / pieces}&{wish}"

    def write(self, name, content):
        path = self.folder / name
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_bytes(content.encode() if isinstance(content, str) else content)

    def configuration(self, trouble):
        address = f"http://127.0.0.1:{self.port}/"
        return f"""[sourceadd]
address = {address}
port = {self.port}
[serveradd]
address = 127.0.0.1
port = {self.game_port}
[noticeadd]
address = {address}
port = {self.port}
isreadnotice = true
[version]
base = {NEVER if trouble == "forced" else 0}
top = {NEVER if trouble == "optional" else 0}
[updateadd]
address = {address}pelk.apk
"""

    def list_of_packs(self, trouble):
        if trouble == "manifest":
            return HOTEL
        too_large = [Promise("res_etc/res10/world.patch", 1 << 50)] if trouble == "space" else []
        return manifest(self.packs + self.later + too_large)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--port", type=int, default=18701)
    parser.add_argument("--trouble", choices=TROUBLES)
    parser.add_argument("--while-input", action="store_true", help="end when the standard input does")
    options = parser.parse_args()
    server = UpdateServer(options.port, options.trouble)
    print(f"waiting on 127.0.0.1:{server.port}", file=sys.stderr)
    if options.while_input:
        sys.stdin.read()
    else:
        server.thread.join()


if __name__ == "__main__":
    main()
