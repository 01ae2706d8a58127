"""The server and the clients of one journey, and the time that moves for all of them together."""
import contextlib
import json
import math
import os
import re
import select
import shutil
import signal
import subprocess
import tempfile
import time

from game_server import GameServer
from sight import Sight

FRAME = 1 / 30
SCREEN = 960, 640  # what the layouts are drawn for
REAL_PATIENCE = 150  # seconds; only what hangs takes them
# An assertion and an endless loop show their calls, and what devours memory is stopped.
STRICT_SANITIZER = "handle_abort=1:max_allocation_size_mb=1024:hard_rss_limit_mb=3000"


class Failure(AssertionError):
    """The journey can't go on."""


def wait_really(condition, what):
    limit = time.monotonic() + REAL_PATIENCE
    while not (found := condition()):
        if time.monotonic() > limit:
            raise Failure(f"waited in vain for {what}")
        time.sleep(0.0001)
    return found


class Client:
    """One run of the journeys' program."""

    def __init__(self, stage, account, data, size):
        self.stage, self.account, self.data, self.size = stage, account, data, size
        self.log = stage.album / f"{account}.log"
        self.log_begin = len(self.log.read_text(errors="replace")) if self.log.exists() else 0  # in characters
        self.sight = None  # of the last frame, if the journey looked and nothing has happened since
        self.waiting = self.ended = False  # for the server; by itself
        self.link = None
        self.sign = False  # that it waits for the server
        answers, their_end = os.pipe()
        environment = {"SDL_AUDIODRIVER": "dummy", "LP_NUM_THREADS": "0",
                       "ASAN_OPTIONS": STRICT_SANITIZER, "UBSAN_OPTIONS": "print_stacktrace=1",
                       **os.environ, "TZ": "UTC", "no_proxy": "*", "PELK_PAYMENT_PORT": str(stage.server.payment_port()),
                       "PELK_ANSWERS": str(their_end), "PELK_TIME": str(int(stage.server.now()))}
        if stage.is_confined:
            environment["PELK_PORTS"] = f"{stage.server.port} {stage.server.payment_port()} {stage.files.port}"
        with self.log.open("a") as log:
            self.process = subprocess.Popen(
                [stage.build / "pelk_journeys", "--offscreen", "--data", data, "--size", "%dx%d" % self.size,
                 "--package", stage.package], text=True,
                stdin=subprocess.PIPE, stdout=log, stderr=log, pass_fds=[their_end], env=environment, cwd=data)
        os.close(their_end)
        self.answers = os.fdopen(answers, errors="replace")

    @property
    def edges(self):
        """Left, top, right and bottom of the screen in the layouts' units: beyond their 960 x 640 unless it has that shape."""
        scale = min(side / design for side, design in zip(self.size, SCREEN))
        across, down = ((side / scale - design) / 2 for side, design in zip(self.size, SCREEN))
        return -across, -down, SCREEN[0] + across, SCREEN[1] + down

    def __enter__(self):
        """The steps inside are this client's."""
        self.stage.players.append(self)
        return self

    def __exit__(self, failure, *_):
        if not failure:  # else it stays to show its screen
            self.stage.players.pop()

    def step(self, step, /, **args):
        """Begins when the client has all that the server sent, and returns when the server has dealt with all that the
        client sent."""
        self.sight = None
        request = {"step": step, "args": args}
        if self.link:
            request["receive"] = {"bytes": self.link.sent, "closed": self.link.ended.is_set()}
        with self.stage.server.paused():  # else a quick answer would come within the frame, and a slow one after it
            answer = self.exchange(request)
        self.stage.problems += answer["problems"]
        if "failure" in answer:
            raise Failure(f"{step}: {answer['failure']}")
        asked, had_sign, self.sign = len(self.stage.server.requests), self.sign, answer["sign"]
        self.wait_for_server(answer["link"])
        if self.stage.sign_judge:
            self.stage.sign_judge([name for name, _ in self.stage.server.requests[asked:]], had_sign, self.sign)
        return answer["result"]

    def exchange(self, request):
        with contextlib.suppress(BrokenPipeError):
            print(json.dumps(request), file=self.process.stdin, flush=True)
        if not select.select([self.answers], [], [], REAL_PATIENCE)[0]:
            self.process.send_signal(signal.SIGABRT)
            raise Failure(f"the client hangs in the step {request['step']}")
        line = self.answers.readline()
        if not line:
            raise Failure(f"the client has died in the step {request['step']}")
        return json.loads(line)

    def wait_for_server(self, told):
        if self.link and not (told and told["port"] == self.link.peer_port):
            wait_really(self.link.ended.is_set, "the server to see the link's end")
            self.link = None
        if told:
            link = self.link = self.link or wait_really(lambda: self.stage.claim_link(told["port"]), "the link")
            wait_really(lambda: link.ended.is_set() or link.handled >= told["sent"] and not link.closed, "the answers")

    def frame(self, **args):
        frame = self.step("frame", **args)
        self.waiting, self.ended = frame["waiting"], frame["ended"]
        self.sight = Sight(frame["sight"]) if "sight" in frame else None

    def close(self):
        """What went wrong at the end is a problem of the journey."""
        self.stage.clients.remove(self)
        try:
            self.process.stdin.close()
            self.process.wait(REAL_PATIENCE)
        except (BrokenPipeError, subprocess.TimeoutExpired):
            self.process.kill()
        self.answers.close()
        if self.link:
            self.link.ended.wait(REAL_PATIENCE)
        log = self.log.read_text(errors="replace")[self.log_begin :]
        self.stage.problems += re.findall("^problem at the end: (.*)", log, re.MULTILINE)
        if self.process.wait() != 0:
            report = re.search(r"^.*(ERROR: \w+Sanitizer|runtime error:|Assertion)(.*\n){1,30}", log, re.MULTILINE)
            self.stage.crashes.append(f"the client ended with {self.process.returncode}\n{report[0] if report else log[-1500:]}")


class Stage:
    def __init__(self, build, album, files, seed, screen):
        shutil.rmtree(album, ignore_errors=True)
        album.mkdir(parents=True)
        self.build, self.album, self.files, self.screen = build, album, files, screen
        self.package = build / "pelk.apk"
        self.seed = seed
        self.server = GameServer(port=0, seed=seed, manual_clock=True)
        self.scratch = tempfile.TemporaryDirectory(prefix="pelk-journey-")
        self.clients = []
        self.players = []  # the last one takes the steps
        self.problems, self.announced, self.tolerated, self.crashes = [], [], [], []
        self.pictures = []
        self.claimed = set()
        self.is_wild, self.heeds_server, self.is_confined = False, True, False
        self.break_off_at = math.inf  # on the server's clock
        self.onlooker = None  # called whenever the screen has come to rest
        self.slow_links = None  # acting doesn't wait for the server's answers then; see late.py
        self.sign_judge = None  # called after each step with what was sent, and whether the sign showed before and after it
        self.calm_tap = None  # where the last one was and when, unless it was a hurried one

    def run_wild(self, heeds_server, confined=True):
        """Warnings and error lines are no problems. Confined clients, from now on, reach no servers but this journey's own."""
        self.is_wild, self.heeds_server, self.is_confined = True, heeds_server, confined

    def note(self, line):
        """Into the player's log, among the lines of the client."""
        with self.player.log.open("a") as log:
            print(line, file=log)

    @property
    def player(self):
        return self.players[-1]

    def start_client(self, account, size=None, data=None):
        client = Client(self, account, data or tempfile.mkdtemp(dir=self.scratch.name), size or self.screen)
        self.clients.append(client)
        return client

    def claim_link(self, port):
        """Each only once: the system gives ports out again."""
        link = next((link for link in self.server.accepted if link.peer_port == port and link not in self.claimed), None)
        self.claimed.add(link)
        return link

    def frame(self, seconds=FRAME, **args):
        """One for each client, one after another: the server hears them in the same order each time. The arguments are
        for the player's."""
        if self.server.now() > self.break_off_at:
            raise Failure("the journey is broken off")
        self.server.advance(seconds)
        for client in self.clients:
            if not client.ended:
                client.frame(seconds=seconds, **(args if client is self.player else {}))

    def picture(self, name):
        path = self.album / f"{len(self.pictures) + 1:02}_{name}.png"
        self.frame(look=True, picture=str(path))
        if not path.exists():
            raise Failure("the client has ended")
        self.pictures.append(path)
        return path

    def begin_anew(self):
        """With another world of the same seed, and without clients."""
        for client in self.clients[:]:
            client.close()
        self.players.clear()
        self.calm_tap = None
        self.server.close()
        self.server = GameServer(port=0, seed=self.seed, manual_clock=True)

    def close(self):
        """Returns what went wrong without stopping the journey."""
        for client in self.clients[:]:
            client.close()
        self.server.close()
        self.scratch.cleanup()
        refusals = [f"the server refused: {reason}" for reason in self.server.refused if self.heeds_server]
        if self.is_wild:
            return [*self.crashes, *dict.fromkeys(refusals)]
        problems = [*self.problems, *refusals]
        known = [*self.announced, *self.tolerated]
        return [*self.crashes,
                *dict.fromkeys(line for line in problems if not any(part in line for part in known)),
                *(f"announced, but never came: {part}" for part in self.announced
                  if not any(part in line for line in problems))]
