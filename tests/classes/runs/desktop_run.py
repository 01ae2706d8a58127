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
