#!/usr/bin/env python3
"""A game server to try the game against: it checks what it is sent, writes it down and answers.

    game_server.py [--port 7001] [--seed N] [--chunk BYTES] [--script FILE] [--payment-port N]

Answers come from the features of a small world (see README.md), unless a script has one. Its lines say what happens
when a request comes ("connect": when the game has introduced itself, "*": at any other request):

    0x2002 -> send 0x2003 u8=1 str=Ann; wait 0.5; send 0x9001 result=3
    0x2006 -> cut 7 0x2007 u32=1 str=Ann; reset

    send CODE [result=N] FIELDS   a packet            echo    the request's body under the next code
    cut BYTES CODE ...            only its beginning  wait SECONDS
    close, reset                  ends the connection, the second one with an error
    stall                         neither reads nor writes any more
"""
import argparse
import contextlib
import json
import pathlib
import socket
import struct
import sys
import threading
import time
import traceback

import payment_desk
import wire
from model import Refusal, World, registry

OPENER = struct.Struct("<HI")
MANUAL_START = 1_780_488_000  # a Wednesday noon
PRIVATE = {0x2A0C}  # requests whose bodies stay out of the log
BEAT = 0.05  # seconds between two looks at the real clock

registry.load_features()


class Request:
    def __init__(self, code, role, result, body, readings):
        self.code, self.role, self.result, self.body, self.readings = code, role, result, body, readings

    def __getitem__(self, name):
        """The first field of this name."""
        return next(value for fields in self.readings.values() for _, field, value in fields if field == name)


class Link:
    """The connection of one game."""

    def __init__(self, connection, peer_port, chunk, world, meddle):
        self.connection, self.peer_port, self.chunk, self.world = connection, peer_port, chunk, world
        self.meddle = meddle
        self.address = connection.getsockname()
        self.role = None
        self.request = None  # the one that is being handled
        self.received = self.handled = self.sent = 0  # bytes; those handled have their answers
        self.closed = False  # from this side; its thread ends a moment later
        self.ended = threading.Event()
        connection.setsockopt(socket.IPPROTO_TCP, socket.TCP_NODELAY, 1)

    def receive(self, size):
        """Exactly so many bytes; None when the game closes before the first."""
        data = b""
        while len(data) < size:
            part = self.connection.recv(size - len(data))
            if not part:
                if data:
                    raise wire.BadRequest("closed within a packet")
                return None
            data += part
        self.received += size
        return data

    def send_bytes(self, data):
        step = self.chunk or max(len(data), 1)
        with contextlib.suppress(OSError):  # the link's own thread hears of it too, and ends it
            for at in range(0, len(data), step):
                self.connection.sendall(data[at : at + step])
            self.sent += len(data)

    def send(self, code, body=b"", result=0, only=None):
        for packet in self.meddle((code, body, result)):
            self.send_packet(*packet, only)

    def send_packet(self, code, body, result, only=None):
        packet = wire.REPLY_HEAD.pack(wire.REPLY_HEAD.size + len(body), code, result) + body
        self.send_bytes(packet[:only])

    def close(self):
        self.closed = True
        with contextlib.suppress(OSError):
            self.connection.shutdown(socket.SHUT_RDWR)

    def reset(self):
        """Wakes the link's thread, whose closing is then an error for the game."""
        self.closed = True
        with contextlib.suppress(OSError):
            self.connection.setsockopt(socket.SOL_SOCKET, socket.SO_LINGER, struct.pack("ii", 1, 0))
            self.connection.shutdown(socket.SHUT_RD)

    def stall(self):
        threading.Event().wait()


def packet_step(words):
    code, *fields = words
    result = 0
    if fields and fields[0].startswith("result="):
        result = int(fields.pop(0)[7:], 0)
    return int(code, 16), wire.pack(" ".join(fields)), result


def step(text):
    """What a step of a script does, as a function of the link and the request."""
    verb, *words = text.split()
    if verb == "send":
        packet = packet_step(words)
        return lambda link, request: link.send(*packet)
    if verb == "cut":
        packet = packet_step(words[1:])
        return lambda link, request: link.send(*packet, only=int(words[0]))
    if verb == "wait":
        return lambda link, request: time.sleep(float(words[0]))
    if verb == "echo":
        return lambda link, request: link.send(request.code + 1, request.body, request.result)
    if verb in ("close", "reset", "stall"):
        return lambda link, request: getattr(link, verb)()
    raise ValueError(f"no such step: {text}")


def read_script(text):
    """{event: what happens}, for lines like "0x2002 -> step; step"."""
    answers = {}
    for line in text.splitlines():
        if not line.strip() or line.startswith("#"):
            continue
        event, _, steps = line.partition("->")
        event = event.strip()
        steps = [step(part) for part in steps.split(";")]
        answers[int(event, 16) if event.startswith("0x") else event] = lambda link, request, steps=steps: [
            act(link, request) for act in steps
        ]
    return answers


class GameServer:
    """Serves on a port of this machine until it is closed. `log` is called with one dictionary for each thing that
    happens. With a manual clock, time passes only in advance(), and nothing is sent but in answer to a request or
    within a call."""

    def __init__(self, port=0, script="", chunk=None, log=lambda entry: None, seed=1, manual_clock=False):
        self.table = wire.RequestTable()
        for row in registry.ROWS:
            self.table.add(row)
        if unknown := registry.HANDLERS.keys() - self.table.names():
            raise ValueError(f"handlers of requests that the table lacks: {unknown}")
        self.answers = read_script(script)  # {code: function(link, request)}, in place of the features
        self.chunk, self.log = chunk, log
        self.lock = threading.RLock()  # to be held by whoever touches the world
        self.world = World(seed, MANUAL_START if manual_clock else time.time())
        self.links = []
        self.requests = []  # (name, fields) of all that came
        self.unanswered = []  # the names of those for which there is no handler
        self.refused = []  # what the table doesn't allow, and the tracebacks of features
        self.mishaps = {}  # by name: what befalls the next such request
        self.meddle = lambda packet: [packet]  # what links made from now on send in place of a (code, body, result)
        self.accepted = []  # the links that have ended too
        self.closed = threading.Event()
        self.attentive = threading.Event()
        self.attentive.set()
        self.desk = None
        self.listener = socket.create_server(("127.0.0.1", port))
        self.port = self.listener.getsockname()[1]
        self.thread = threading.Thread(target=self.serve, daemon=True)
        self.thread.start()
        if not manual_clock:
            threading.Thread(target=self.follow_real_clock, daemon=True).start()

    def close(self):
        self.closed.set()
        self.listener.shutdown(socket.SHUT_RDWR)
        self.listener.close()
        if self.desk:
            self.desk.close()
        for link in list(self.links):
            link.close()

    # ---- For those who play with it ----

    def payment_port(self, port=0):
        """Opens the desk where payments are reported, unless it is open."""
        self.desk = self.desk or payment_desk.PaymentDesk(self, port)
        return self.desk.server_address[1]

    def now(self):
        return self.world.now

    def advance(self, seconds):
        with self.lock:
            for action in self.world.due(self.world.now + seconds):
                with self.guarded():
                    action()

    @contextlib.contextmanager
    def paused(self):
        """The requests that come meanwhile are handled afterwards."""
        self.attentive.clear()
        try:
            yield
        finally:
            self.attentive.set()

    def role(self, account):
        """That of an account; a new one if it has none."""
        with self.lock:
            return self.world.role_of(account) or self.world.create_role(account.title(), account=account)

    def command(self, role, line):
        """As if the role had typed it, but a refusal is raised."""
        with self.lock:
            self.world.obey(role, line)

    def refuse(self, name, text="Not now.", result=1):
        """The next request of this name is refused."""
        def refusal(*_):
            raise Refusal(text, result)
        self.mishaps[name] = lambda link, request, values: self.handle(name, link, request, values, refusal)

    def delay(self, name, seconds):
        """It is handled so much later."""
        self.mishaps[name] = lambda *call: self.world.after(seconds, self.handle, name, *call)

    def lose(self, name):
        """It is never handled."""
        self.mishaps[name] = lambda *call: None

    def drop(self, role=None, reset=True):
        """Ends the link of a role, or all links. After a reset the game tries to come back. Not with the lock held."""
        for link in [role.link] if role else list(self.links):
            link.reset() if reset else link.close()
            link.ended.wait()

    # ---- Links ----

    def follow_real_clock(self):
        last = time.monotonic()
        while not self.closed.wait(BEAT):
            before, last = last, time.monotonic()
            self.advance(last - before)

    def serve(self):
        while True:
            try:
                connection, (_, peer_port) = self.listener.accept()
            except OSError:
                return
            self.links.append(link := Link(connection, peer_port, self.chunk, self.world, self.meddle))
            self.accepted.append(link)
            threading.Thread(target=self.serve_link, args=[link], daemon=True).start()

    def serve_link(self, link):
        try:
            self.introduce(link)
            link.handled = link.received
            while request := self.next_request(link):
                self.attentive.wait()
                self.answer(link, request)
                link.handled = link.received
            ending = {"event": "closed"}
        except (wire.BadRequest, OSError) as reason:
            ending = {"event": "broken", "reason": str(reason)}
        with self.lock, self.guarded():
            if link.role:
                self.world.tell("link_lost", link.role)
        link.connection.close()
        self.links.remove(link)
        link.ended.set()
        self.log(ending)

    def introduce(self, link):
        opener = link.receive(OPENER.size)
        zero, key = OPENER.unpack(opener or b"closed")
        if zero != 0:
            raise wire.BadRequest("no opener")
        self.log({"event": "opener", "key": key})
        if "connect" in self.answers:
            self.answers["connect"](link, None)

    def next_request(self, link):
        head = link.receive(wire.REQUEST_HEAD.size)
        if head is None:
            return None
        length, version, priority, code, role, flag, result = wire.REQUEST_HEAD.unpack(head)
        if length < len(head) or (version, priority, flag) != (2, 0, 0):
            raise wire.BadRequest(f"a bad head: {head.hex()}")
        body = link.receive(length - len(head)) if length > len(head) else b""
        entry = {"event": "request", "code": code, "role": role, "result": result, "body": body.hex()}
        hidden = {"body": "", "readings": {}} if code in PRIVATE else {}
        try:
            readings = self.table.readings(code, body)
            self.log({**entry, "readings": readings, **hidden})
        except wire.BadRequest as reason:
            readings = {}
            self.refused.append(f"0x{code:04X} {reason}")
            self.log({**entry, "wrong": str(reason), **hidden})
        return Request(code, role, result, body, readings)

    def answer(self, link, request):
        if scripted := self.answers.get(request.code) or self.answers.get("*"):
            return scripted(link, request)
        if not request.readings:
            return
        name = min(request.readings, key=lambda name: name not in registry.HANDLERS)
        values = wire.open_values(self.table.layouts[request.code][name], request.readings[name])
        with self.lock:
            self.requests.append((name, values))
            if mishap := self.mishaps.pop(name, None):
                return mishap(link, request, values)
            self.handle(name, link, request, values)

    def handle(self, name, link, request, values, instead=None):
        handler = registry.HANDLERS.get(name) or registry.Handler(instead, None, False, before_entry=True)
        if not handler.function:
            return self.unanswered.append(name)
        sender = link if handler.before_entry else link.role
        if not sender:
            return  # it has left the game meanwhile
        link.request = request
        with self.guarded():
            try:
                (instead or handler.function)(sender, *values)
            except Refusal as refusal:
                link.send(handler.reply or request.code + 1, wire.pack("str", refusal.text), refusal.result)

    @contextlib.contextmanager
    def guarded(self):
        """The fault of one feature doesn't end the world."""
        try:
            yield
        except Exception:
            self.refused.append(traceback.format_exc())
            self.log({"event": "fault", "traceback": self.refused[-1]})


def tell(entry):
    """Everything goes to the standard output, and what is wrong to the error stream too."""
    print(json.dumps(entry), flush=True)
    if "wrong" in entry:
        print(f"game server: 0x{entry['code']:04X} {entry['wrong']}", file=sys.stderr)
    if "traceback" in entry:
        print(f"game server: {entry['traceback']}", file=sys.stderr)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--port", type=int, default=7001)
    parser.add_argument("--seed", type=int, default=1)
    parser.add_argument("--chunk", type=int, help="send in pieces of at most so many bytes")
    parser.add_argument("--script", type=pathlib.Path)
    parser.add_argument("--payment-port", type=int, help="where the game reports payments: its PELK_PAYMENT_PORT")
    parser.add_argument("--while-input", action="store_true", help="end when the standard input does")
    options = parser.parse_args()
    script = options.script.read_text() if options.script else ""
    server = GameServer(options.port, script, options.chunk, tell, options.seed)
    if options.payment_port:
        server.payment_port(options.payment_port)
    print(f"waiting on 127.0.0.1:{server.port}", file=sys.stderr)
    if options.while_input:
        sys.stdin.read()
    else:
        server.thread.join()


if __name__ == "__main__":
    main()
