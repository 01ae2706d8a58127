#!/usr/bin/env python3
"""A game server to try the game against: it checks what it is sent, writes it down and answers.

    game_server.py [--port 7001] [--chunk BYTES] [--script FILE]

Answers come from the modules in messages/, one for each family of messages, and from a script, whose lines say what
happens when a request comes ("connect": when the game has introduced itself, "*": at any other request, which then
none of the modules answers):

    0x2002 -> send 0x2003 u8=1 str=Ann; wait 0.5; send 0x9001 result=3
    0x2006 -> cut 7 0x2007 u32=1 str=Ann; reset

    send CODE [result=N] FIELDS   a packet            echo    the request's body under the next code
    cut BYTES CODE ...            only its beginning  wait SECONDS
    close, reset                  ends the connection, the second one with an error
    stall                         neither reads nor writes any more
"""
import argparse
import importlib
import json
import pathlib
import pkgutil
import socket
import struct
import sys
import threading
import time

import wire

OPENER = struct.Struct("<HI")


class Request:
    def __init__(self, code, role, result, body, readings):
        self.code, self.role, self.result, self.body, self.readings = code, role, result, body, readings

    def __getitem__(self, name):
        """The first field of this name."""
        return next(value for fields in self.readings.values() for _, field, value in fields if field == name)


class Link:
    """The connection of one game."""

    def __init__(self, connection, chunk):
        self.connection, self.chunk = connection, chunk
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
        return data

    def send_bytes(self, data):
        step = self.chunk or max(len(data), 1)
        for at in range(0, len(data), step):
            self.connection.sendall(data[at : at + step])

    def send(self, code, body=b"", result=0, only=None):
        packet = wire.REPLY_HEAD.pack(wire.REPLY_HEAD.size + len(body), code, result) + body
        self.send_bytes(packet[:only])

    def close(self):
        self.connection.shutdown(socket.SHUT_RDWR)

    def reset(self):
        self.connection.setsockopt(socket.SOL_SOCKET, socket.SO_LINGER, struct.pack("ii", 1, 0))
        self.connection.close()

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


def family_answers():
    """Every module in messages/ has a table ANSWERS of {code: function(link, request)}."""
    answers = {}
    for module in pkgutil.iter_modules([str(pathlib.Path(__file__).with_name("messages"))]):
        answers.update(importlib.import_module(f"messages.{module.name}").ANSWERS)
    return answers


class GameServer:
    """Serves on a port of this machine until it is closed. `log` is called with one dictionary for each thing that
    happens."""

    def __init__(self, port=0, script="", chunk=None, log=lambda entry: None):
        self.requests = wire.RequestTable()
        scripted = read_script(script)
        self.answers = scripted if "*" in scripted else {**family_answers(), **scripted}
        self.chunk = chunk
        self.log = log
        self.listener = socket.create_server(("127.0.0.1", port))
        self.port = self.listener.getsockname()[1]
        self.thread = threading.Thread(target=self.serve, daemon=True)
        self.thread.start()

    def close(self):
        self.listener.shutdown(socket.SHUT_RDWR)
        self.listener.close()

    def serve(self):
        while True:
            try:
                connection, _ = self.listener.accept()
            except OSError:
                return
            threading.Thread(target=self.serve_link, args=[Link(connection, self.chunk)], daemon=True).start()

    def serve_link(self, link):
        try:
            self.introduce(link)
            while request := self.next_request(link):
                self.answer(request.code, link, request)
            self.log({"event": "closed"})
        except (wire.BadRequest, OSError) as reason:
            self.log({"event": "broken", "reason": str(reason)})
        link.connection.close()

    def introduce(self, link):
        opener = link.receive(OPENER.size)
        zero, key = OPENER.unpack(opener or b"closed")
        if zero != 0:
            raise wire.BadRequest("no opener")
        self.log({"event": "opener", "key": key})
        self.answer("connect", link, None)

    def next_request(self, link):
        head = link.receive(wire.REQUEST_HEAD.size)
        if head is None:
            return None
        length, version, priority, code, role, flag, result = wire.REQUEST_HEAD.unpack(head)
        if length < len(head) or (version, priority, flag) != (2, 0, 0):
            raise wire.BadRequest(f"a bad head: {head.hex()}")
        body = link.receive(length - len(head)) if length > len(head) else b""
        entry = {"event": "request", "code": code, "role": role, "result": result, "body": body.hex()}
        try:
            readings = self.requests.readings(code, body)
            self.log({**entry, "readings": readings})
        except wire.BadRequest as reason:
            readings = {}
            self.log({**entry, "wrong": str(reason)})
        return Request(code, role, result, body, readings)

    def answer(self, event, link, request):
        act = self.answers.get(event) or (request and self.answers.get("*"))
        if act:
            act(link, request)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--port", type=int, default=7001)
    parser.add_argument("--chunk", type=int, help="send in pieces of at most so many bytes")
    parser.add_argument("--script", type=pathlib.Path)
    parser.add_argument("--while-input", action="store_true", help="end when the standard input does")
    options = parser.parse_args()
    script = options.script.read_text() if options.script else ""
    server = GameServer(options.port, script, options.chunk, lambda entry: print(json.dumps(entry), flush=True))
    print(f"waiting on 127.0.0.1:{server.port}", file=sys.stderr)
    if options.while_input:
        sys.stdin.read()
    else:
        server.thread.join()


if __name__ == "__main__":
    main()
