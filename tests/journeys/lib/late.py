"""Slow links: whatever the server says arrives later, and the player taps on meanwhile. Only who reads the screen waits for what
is under way."""
import random
from collections import deque

import journey
from replay import replay_of

PUMP = 0.4  # the game looks for packets less often than each frame


class SlowLinks:
    """Each packet is `shortest` to `longest` seconds late, and none overtakes another of its link."""

    def __init__(self, server, seed, shortest, longest):
        self.server, self.links, self.last = server, set(), 0
        self.random, self.shortest, self.longest = random.Random(seed), shortest, longest
        self.advance, server.advance = server.advance, self.take_and_advance
        self.take_links()

    def take_links(self):
        """New ones come with further players and after a broken link."""
        for link in {*self.server.links} - self.links:
            link.meddle = lambda packet, link=link, held=deque(): self.hold(link, held, packet)
            self.links.add(link)

    def take_and_advance(self, seconds):
        self.take_links()
        self.advance(seconds)

    def hold(self, link, held, packet):
        """Each end of a wait lets the oldest go."""
        self.last = self.server.now()
        held.append(packet)
        self.server.world.after(self.random.uniform(self.shortest, self.longest), lambda: link.send_packet(*held.popleft()))
        return []

    def let_answers_come(self):
        if self.server.lock._is_owned():  # by the journey: the server can't answer now
            return
        arrival = self.last + self.longest + PUMP
        while self.server.now() < arrival:
            journey.frames()


def slow_journey(shortest, longest):
    def replay(_, function):
        @replay_of(function)
        def play():
            function.begin()
            journey.stage.slow_links = SlowLinks(journey.server(), function.seed, shortest, longest)
            function()

        return play

    return replay


CHECKS = {"late": slow_journey(1, 1), "uneven": slow_journey(0.03, 0.4)}
