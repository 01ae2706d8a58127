#!/usr/bin/python3
"""The client's network against the stand-in servers: every request over a real connection, whole sessions cut into
pieces, every way a link can end, and a download that breaks and goes on."""
import concurrent.futures
import contextlib
import fcntl
import hashlib
import pathlib
import random
import re
import socket
import struct
import subprocess
import sys
import tempfile
import threading

ROOT = pathlib.Path(__file__).resolve().parents[3]
sys.path.insert(0, str(ROOT / "sample/server"))
sys.dont_write_bytecode = True  # the build watches that folder
import game_server
import http_server
import wire

CLIENT = f"{sys.argv[1]}/net_session"
# Codes that a request gets from its caller; the rest is in the server's table.
CALLERS_CODES = ["0x7001 sendMessage u16 str", "0x3417 sendCheckCode u16 u32:code_value", "0x6101 bolldsoulSend",
                 "0x3C04 getHuoDongList", "0x7FFE end"]


def check(condition, message):
    if not condition:
        raise SystemExit(message)


def client(*arguments):
    ended = subprocess.run([CLIENT, *map(str, arguments)], capture_output=True, text=True, timeout=300)
    check(ended.returncode == 0, f"{arguments} ended with {ended.returncode}\n{ended.stdout}{ended.stderr}")
    return ended.stdout.strip()


def as_integer(kind, value):
    """What is left of a value in a field of this kind."""
    size = int(kind[1:]) // 8
    return int.from_bytes(value.to_bytes(9, "little", signed=True)[:size], "little", signed=kind[0] == "s")


def lines_of(file):
    """The lines of a table, by the name of the request."""
    lines = {}
    for line in (ROOT / file).read_text().splitlines():
        if line and line[0] != "#":
            lines.setdefault(line.split()[1], []).append(re.sub(r":[a-z]\w*| \(?\*\)?$", "", line))
    return lines


def expected_requests():
    """What the client sends of each request that it declares: code, name, result, and (type, value) of every field."""
    lines = lines_of("sample/server/requests.txt") | lines_of("tests/classes/net/sender/odd_requests.txt")
    declared = re.findall(r"static void (\w+)\(", (ROOT / "Classes/net/kx_sender_handler.h").read_text())
    for line in (line for name in dict.fromkeys(declared) for line in lines.get(name, ()) if line[0] != "-"):
        code, name, *words = line.split()
        fields, result, argument = [], 0, 0
        for word in words:
            kind, constant, value = word.partition("=")
            kind, _, number = kind.partition(":")
            if not constant:
                argument = int(number) if number else argument + 1
                value = f"text {argument}" if kind == "str" else argument * 0x0101010101010101
            if kind == "result":
                result = value & 0xFF
                continue
            if kind != "str" and value != "?":
                value = as_integer(kind, value if isinstance(value, int) else int(value, 0))
            fields.append((kind, value))
        yield int(code, 16), name, result, fields


def every_request(chunk):
    """Sends each request, gets it back in pieces of `chunk` bytes, and compares both ways."""
    log = []
    game_server.PRIVATE.clear()  # these bodies are made up, and are compared like all others
    server = game_server.GameServer(script="0x7FFE -> close\n* -> echo", chunk=chunk, log=log.append)
    for line in CALLERS_CODES:
        server.table.add(line)
    told = client("link", server.port, 30, "requests")
    check(log[0] == {"event": "opener", "key": 0xA1B2C3D4}, log[0])
    requests = [entry for entry in log if entry["event"] == "request"][:-1]
    expected = list(expected_requests())
    check(len(requests) == len(expected), f"{len(requests)} requests came, {len(expected)} are expected")
    answers = hashlib.md5()
    for request, (code, name, result, fields) in zip(requests, expected):
        check("wrong" not in request, f"{name}: {request}")
        check((request["code"], request["role"], request["result"]) == (code, 1001, result), f"{name}: {request}")
        came = [(kind, value) for kind, _, value in request["readings"].get(name, [])]
        wanted = [(kind, value if value != "?" else found) for (kind, value), (_, found) in zip(fields, came)]
        check(len(came) == len(fields) and came == wanted, f"{name}\n came   {came}\n wanted {fields}")
        body = bytes.fromhex(request["body"])
        answers.update(wire.REPLY_HEAD.pack(5 + len(body), code + 1, result) + body)
    wanted = f"{len(requests)} packets, {answers.hexdigest()}, close result 2"
    check(told == wanted, f"in pieces of {chunk}: {told}, not {wanted}")


def link_end(port, *results, what=""):
    """Judges the close result of a link to this port; a second without headway counts as a failure."""
    told = client("link", port, 1, what)
    check(int(told.split()[-1]) in results, f"{told}, not one of {results}")


def refused():
    with socket.socket() as nobody:
        nobody.bind(("127.0.0.1", 0))
        link_end(nobody.getsockname()[1], 1)


def silent():
    """The system answers for a server until the queue of those it hasn't accepted is full."""
    with socket.create_server(("127.0.0.1", 0), backlog=0) as server, contextlib.ExitStack() as others:
        for _ in range(3):
            other = others.enter_context(socket.socket())
            other.setblocking(False)
            other.connect_ex(server.getsockname())
        link_end(server.getsockname()[1], 1)


def scripted(script, result):
    link_end(game_server.GameServer(script=f"connect -> {script}").port, result)


def set_loopback(up):
    with socket.socket(socket.AF_INET, socket.SOCK_DGRAM) as any_socket:
        fcntl.ioctl(any_socket, 0x8914, struct.pack("16sh14x", b"lo", up))  # SIOCSIFFLAGS, IFF_UP


def cut_cable():
    """In a network of its own."""
    set_loopback(True)
    linked = threading.Event()
    server = game_server.GameServer(log=lambda entry: entry["event"] == "request" and linked.set())
    threading.Thread(target=lambda: (linked.wait(), set_loopback(False))).start()
    link_end(server.port, 4, 7, what="pings")  # whichever thread hears of it first, the sending or the receiving one


def cut_cable_apart():
    alone = ["unshare", "--map-root-user", "--net"]
    if subprocess.run([*alone, "true"], capture_output=True).returncode != 0:
        return print("a cut cable was not tried: no network namespaces here")
    ended = subprocess.run([*alone, sys.executable, __file__, sys.argv[1], "cut-cable"], capture_output=True, text=True)
    check(ended.returncode == 0, f"a cut cable: {ended.stderr}")


def resumed_download():
    with tempfile.TemporaryDirectory() as folder:
        folder = pathlib.Path(folder)
        content = random.Random(4).randbytes(3_000_000)
        (folder / "served").mkdir()
        (folder / "served/pack.zip").write_bytes(content)
        server = http_server.FileServer(folder / "served")
        for wish, told in [("cut=1000000", "failure, status 200, 1000000 bytes"),
                           ("cut=500000", "failure, status 206, 500000 bytes"),
                           ("", "success, status 206, 1500000 bytes"),
                           ("whole", "success, status 200, 3000000 bytes")]:
            came = client("download", f"{folder}/", f"http://127.0.0.1:{server.port}/pack.zip?{wish}", "pack.zip")
            check(came == told, f"{wish}: {came}, not {told}")
            if told.startswith("success"):
                check(hashlib.md5((folder / "pack.zip").read_bytes()).digest() == hashlib.md5(content).digest(),
                      f"{wish}: the file differs")


CASES = [
    *((every_request, chunk) for chunk in (1, 3, 7, 4096)),
    (refused,),
    (silent,),
    (scripted, "close", 2),
    (scripted, "cut 7 0x2003 u32=1; close", 2),
    (scripted, "cut 7 0x2003 u32=1; reset", 7),
    (scripted, "cut 7 0x2003 u32=1; stall", 7),
    (cut_cable_apart,),
    (resumed_download,),
]

if sys.argv[2:] == ["cut-cable"]:
    cut_cable()
else:
    with concurrent.futures.ThreadPoolExecutor(len(CASES)) as pool:  # they mostly wait
        for case in [pool.submit(*case) for case in CASES]:
            case.result()
