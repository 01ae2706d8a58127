"""All that changes, and the clock by which it does. Only one thread at a time is in here: see GameServer.lock."""
import heapq
import inspect
import itertools
import random

from model.items import Item
from model.maps import Map
from model.registry import COMMANDS, REACTIONS, TICKS, Refusal, Stateful
from model.role import Role


class Timer:
    def __init__(self, action):
        self.action = action

    def cancel(self):
        self.action = None


class World(Stateful):
    def __init__(self, seed, now):
        super().__init__()
        self.random = random.Random(seed)
        self.now = now  # seconds since 1970
        self.day = 0  # how often "new_day" was told
        self.roles = {}  # by id
        self.population = []  # the roles of the made-up players
        self.maps = []
        self._common_maps = {}
        self._timers = []
        self._numbers, self._role_numbers = itertools.count(1), itertools.count(1001)
        for seconds, tick in TICKS:
            self.every(seconds, tick, self)
        self.tell("world_made", self)

    def tell(self, event, *arguments):
        for reaction in REACTIONS.get(event, ()):
            reaction(*arguments)

    def obey(self, role, line):
        """A line like "!go Boar Meadow 20 30": the first argument may have several words."""
        name, *words = line.removeprefix("!").split() or [""]
        if not (command := COMMANDS.get(name.lower())):
            raise Refusal(f'There is no command "{name}". Try !help.')
        while len(words) > 1 and not words[1].isdecimal():
            words[:2] = [" ".join(words[:2])]
        try:
            inspect.signature(command.function).bind(role, *words)
        except TypeError:
            raise Refusal(command.usage)
        command.function(role, *words)

    # ---- Time ----

    def after(self, seconds, action, *arguments):
        timer = Timer(lambda: action(*arguments))
        self._start(timer, seconds)
        return timer

    def every(self, seconds, action, *arguments):
        timer = Timer(lambda: (self._start(timer, seconds), action(*arguments)))
        self._start(timer, seconds)
        return timer

    def _start(self, timer, seconds):
        heapq.heappush(self._timers, (self.now + seconds, self.new_id(), timer))

    def due(self, until):
        """Moves the clock, and yields the action of each timer at its moment."""
        while self._timers and self._timers[0][0] <= until:
            self.now, _, timer = heapq.heappop(self._timers)
            if timer.action:
                yield timer.action
        self.now = until

    # ---- Things ----

    def new_id(self):
        return next(self._numbers)

    def new_unit_id(self, kind):
        return kind << 56 | self.new_id()

    def make(self, kind, count=1):
        """An item that is in no pack yet."""
        return Item(self.new_id(), kind, count)

    # ---- Roles ----

    def create_role(self, name, gender=0, nation=1, account=None, level=1):
        """Without an account it is that of a made-up player."""
        role = Role(self, next(self._role_numbers) + (0 if account else 4000), name, gender, nation, account)
        role.level = 60 if role.veteran else level
        self.roles[role.id] = role
        if not account:
            self.population.append(role)
        self.tell("created", role)
        role.refresh()
        role.hp, role.mp = role.max_hp, role.max_mp
        return role

    def role_of(self, account):
        """None if the account has none. A veteran always has his."""
        role = next((role for role in self.roles.values() if role.account == account), None)
        return self.create_role(account.title(), account=account) if not role and "veteran" in account else role

    def role_named(self, name):
        """Capitals don't matter."""
        return next((role for role in self.roles.values() if role.name.lower() == name.lower()), None)

    @property
    def players(self):
        """The roles that somebody plays now."""
        return [role for role in self.roles.values() if role.link]

    # ---- Maps ----

    def map(self, where):
        """The map that everybody shares of an area."""
        if isinstance(where, Map):
            return where
        if where not in self._common_maps:
            self._common_maps[where] = self.open(where)
        return self._common_maps[where]

    def open(self, where):
        """A map of its own, as for a team in a dungeon."""
        self.maps.append(made := Map(self, where))
        self.tell("map_made", made)
        return made
