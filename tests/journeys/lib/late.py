"""A slow link: whatever the server says arrives a second later, and the player taps on meanwhile. Only who reads the screen
waits for what is under way."""
import journey
from replay import replay_of

SECONDS = 1
PUMP = 0.4  # the game looks for packets less often than each frame


class SlowLinks:
    def __init__(self, server):
        self.server, self.links, self.last = server, set(), 0
        self.advance, server.advance = server.advance, self.take_and_advance

    def take_and_advance(self, seconds):
        """New ones come with further players and after a broken link."""
        for link in {*self.server.links} - self.links:
            link.meddle = lambda packet, link=link: self.hold(link, packet)
            self.links.add(link)
        self.advance(seconds)

    def hold(self, link, packet):
        self.last = self.server.now()
        self.server.world.after(SECONDS, link.send_packet, *packet)
        return []

    def let_answers_come(self):
        if self.server.lock._is_owned():  # by the journey: the server can't answer now
            return
        arrival = self.last + SECONDS + PUMP
        while self.server.now() < arrival:
            journey.frames()


def late_journey(_, function):
    @replay_of(function)
    def play():
        function.begin()
        journey.stage.slow_links = SlowLinks(journey.server())
        function()

    return play
