#!/usr/bin/python3
"""The client as somebody at a terminal meets it: its help, what it prints, and a second one beside it."""
import os
import pathlib
import re
import subprocess
import sys
import tempfile
import time

CLIENT = f"{sys.argv[1]}/pelk"


def check(condition, message):
    if not condition:
        raise SystemExit(message)


def start(home, log):
    """Returns when it shows its logo."""
    places = {"XDG_STATE_HOME": f"{home}/state", "XDG_DATA_HOME": f"{home}/data"}
    client = subprocess.Popen([CLIENT, "--offscreen"], env=os.environ | places, stderr=subprocess.PIPE, text=True)
    while not (log.exists() and "the logo scene has entered" in log.read_text()):
        check(client.poll() is None, f"it ended with {client.returncode}")
        time.sleep(0.05)
    return client


told = subprocess.run([CLIENT, "--help"], capture_output=True, text=True)
check(told.returncode == 0 and "--size" in told.stdout, f"no help: {told}")
check(subprocess.run([CLIENT, "--nonsense"], capture_output=True).returncode != 0, "an unknown option is taken")

with tempfile.TemporaryDirectory() as home:
    logs = [pathlib.Path(home, "state/pelk", name) for name in ("pelk.log", "pelk-2.log")]
    clients = [start(home, log) for log in logs]
    for client, log in zip(clients, logs):
        client.terminate()
        terminal = client.communicate()[1]
        check(client.returncode == 0, f"it ended with {client.returncode}\n{terminal}")
        check(not re.search("^[DI] ", terminal, re.MULTILINE), f"traces on the terminal:\n{terminal}")
        check(len(re.findall(r"^\d\d:\d\d:\d\d\.\d+ I var Main Init", log.read_text(), re.MULTILINE)) == 1, f"{log} isn't whole")
    check(sorted(os.listdir(f"{home}/data")) == ["pelk", "pelk-2"], "the two players share their files")


def until(condition, what):
    limit = time.monotonic() + 60
    while not condition():
        check(time.monotonic() < limit, f"waited in vain for {what}")
        time.sleep(0.05)


# ./play among stand-ins: a build that does nothing, and a client and servers that last as long as their input.
SERVER = """import pathlib, sys
print("a server's error", file=sys.stderr, flush=True)
sign = pathlib.Path(__file__).with_suffix(".runs")
sign.touch(exist_ok=False)
sys.stdin.read()
sign.unlink()
"""
with tempfile.TemporaryDirectory() as place:
    root = pathlib.Path(place)
    for name, content in {"play": (pathlib.Path(__file__).resolve().parents[3] / "play").read_text(),
                          "tools/build": "#!/bin/sh\n", "build/release/pelk": "#!/bin/sh\necho playing\nexec cat\n",
                          "sample/server/game_server.py": SERVER, "sample/server/update_server.py": SERVER}.items():
        (root / name).parent.mkdir(parents=True, exist_ok=True)
        (root / name).write_text(content)
        (root / name).chmod(0o755)

    def servers():
        return len(list(root.glob("sample/server/*.runs")))

    def player():
        with (root / "terminal").open("a") as terminal:
            started = subprocess.Popen([root / "play"], env=os.environ | {"XDG_RUNTIME_DIR": place}, stdin=subprocess.PIPE,
                                       stdout=subprocess.PIPE, stderr=terminal)
        started.stdout.readline()
        until(lambda: servers() == 2, "the servers")
        return started

    first, second = player(), player()
    first.communicate()
    time.sleep(1)
    check(servers() == 2, "the first player has taken the servers along")
    second.communicate()
    until(lambda: servers() == 0, "the servers' end")
    terminal = (root / "terminal").read_text()
    check(terminal.count("a server's error") == 2, f"each server starts once, and its errors show:\n{terminal}")
