"""What the features declare. It is filled while they are imported and never changes afterwards: all that changes lives
in a World."""
import collections
import dataclasses
import importlib
import inspect
import pathlib
import typing

HANDLERS = {}  # by the name of the request
ROWS = []  # of the request table
REACTIONS = collections.defaultdict(list)  # by event
COMMANDS = {}
TICKS = []  # (seconds, function)
BONUSES = []
POINTS = {}  # by the function of the game: (who counts, the functions above)


class Refusal(Exception):
    """Ends a request or a command. The player gets the text under the reply's code, with a result that isn't 0."""

    def __init__(self, text="", result=1):
        super().__init__(text)
        self.text, self.result = text, result


@dataclasses.dataclass
class Handler:
    function: typing.Callable
    reply: typing.Optional[int]
    fallback: bool
    before_entry: bool


@dataclasses.dataclass
class Command:
    name: str
    group: str
    function: typing.Callable

    @property
    def usage(self):
        words = inspect.getdoc(self.function).partition("\n")[0]
        return f"!{self.name}{words}" if words.startswith(":") else f"!{self.name} {words}"

    @property
    def more(self):
        return inspect.getdoc(self.function).partition("\n")[2].split("\n")


def declare(table, key, value):
    if key in table:
        raise ValueError(f"{key!r} is declared twice: {table[key]} and {value}")
    table[key] = value
    return value


def request(name, reply=None, fallback=False, before_entry=False):
    """Makes function(role, *fields) the handler of a request. `name` is a name in requests.txt, or a whole row that the
    feature brings. A refusal goes out under `reply`, else under the request's code + 1. A `fallback` gives way to
    any other handler. A request that comes `before_entry` has no role yet: its handler gets the link."""
    if name.startswith("0x"):
        ROWS.append(name)
        name = name.split()[1]

    def register(function):
        if name in HANDLERS and HANDLERS[name].fallback:
            del HANDLERS[name]
        if not (fallback and name in HANDLERS):
            declare(HANDLERS, name, Handler(function, reply, fallback, before_entry))
        return function
    return register


def on(event):
    """The function is called with the arguments of each world.tell(event, ...)."""
    return lambda function: REACTIONS[event].append(function) or function


def command(name, group):
    """function(role, *words) obeys the chat line "!name words". The docstring's first line stands in "!help" under the
    group, and "!help name" tells the others too."""
    return lambda function: declare(COMMANDS, name, Command(name, group, function)).function


def every(seconds):
    """function(world) is called at this pace of the world's clock."""
    return lambda function: TICKS.append((seconds, function)) or function


def bonus(function):
    """function(role) says what the feature adds to a role's attributes: {"attack": 12}."""
    BONUSES.append(function)
    return function


def point(number, *above):
    """function(role) counts what waits for the player at this function of the game. Its red point tells him, and so do those
    of the functions `above`, which lead there."""
    return lambda function: declare(POINTS, number, (function, above))[0]


class Stateful:
    """A role, a map or the world: features hang their state on it."""

    def __init__(self):
        self._states = {}

    def state(self, kind):
        """The one instance of a class that belongs to this owner. It is made at the first call; a constructor that
        needs an argument gets the owner."""
        if kind not in self._states:
            needs_owner = any(p.default is p.empty and p.kind == p.POSITIONAL_OR_KEYWORD
                              for p in inspect.signature(kind).parameters.values())
            self._states[kind] = kind(self) if needs_owner else kind()
        return self._states[kind]


def load_features():
    folder = pathlib.Path(__file__).parents[1]
    for path in sorted(folder.glob("features/**/*.py")):
        importlib.import_module(".".join(path.relative_to(folder).with_suffix("").parts))
