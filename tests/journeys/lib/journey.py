"""The steps that all journeys have; README.md shows them in use. Seconds are the game's."""
import contextlib
import math
import re

from stage import FRAME, Failure

PATIENCE = 5  # for something to show
PASSWORD = "secret12"

stage = None  # of the journey that runs


def journey(role="veteran", *, size=None, notices=False, seed=1, prepare=None, fails=None):
    """Makes a function a journey. It begins in the world as the account `role`, or with None at the account's input.
    `size` is the window's in pixels, if it isn't the run's. `prepare(role)` changes the server's role before the login.
    One that `fails` passes only when it does, with this text."""

    def mark(function):
        def begin():
            stage.players.append(_launch(role or "player", size, notices, passing=bool(role)))
            if role:
                if prepare:
                    prepare(stage.server.role(role))
                enter_world(role)

        function.begin, function.seed, function.fails = begin, seed, fails
        return function

    return mark


# ---- Time ----

def frames(count=1):
    for _ in range(count):
        stage.frame()


def wait(seconds):
    """A long wait goes in longer frames, a quarter of a second at most."""
    count = max(1, round(seconds / min(max(seconds / 60, FRAME), 0.25)))
    for _ in range(count):
        stage.frame(seconds / count)


def skip(seconds):
    """In one frame, for hours and days. What counts frames or ticks doesn't follow."""
    stage.frame(seconds)
    frames(2)


def until(condition, within=PATIENCE, what=None):
    """Returns what the function gives as soon as that is true. `what` is awaited, in words for the failure."""
    passed = 0
    within *= 3 if stage.slow_links else 1  # it may take several answers in a row
    while not (found := condition()):
        if passed >= within:
            where = f"the condition in line {condition.__code__.co_firstlineno}"
            raise Failure(f"after {within} s still waiting for {what or where}")
        seconds = FRAME if passed < 1 else 0.1 if passed < 10 else 0.25
        stage.frame(seconds, look=stage.player.sight is not None)
        passed += seconds
    return found


def settle():
    """Lets answers come and panels finish moving. What moves for ever is given half a second."""
    _let_answers_come()
    _come_to_rest()


def _let_answers_come():
    if stage.slow_links:
        stage.slow_links.let_answers_come()


def _come_to_rest():
    frames(2)
    if not stage.slow_links:
        _await_the_server()
    _let_panels_stop()
    if stage.onlooker and not stage.player.ended:
        stage.onlooker()


def _await_the_server():
    for _ in range(5):  # the game reads its packets every 0.3 s, and an answer may raise a further question
        if not stage.player.waiting:
            break
        until(lambda: not stage.player.waiting, 65, "the end of the wait for the server")
        frames(2)


def _let_panels_stop():
    for _ in range(15):
        before = look().layout()
        stage.frame(look=True)
        if look().layout() == before:
            return


# ---- Reading ----

def look():
    """The screen as a Sight."""
    if not stage.player.sight:
        stage.frame(look=True)
    if not stage.player.sight:
        raise Failure("the client has ended")
    return stage.player.sight


def _find(finder, wanted, row, inside):
    sight = look()
    spots = finder(sight, wanted, inside)
    if row is None:
        return spots
    hidden = []
    if finder is _widgets:
        hidden = [[id for id, _, _ in lineage] for lineage in _do("named", name=wanted)]
        stage.player.sight = sight  # asking has changed nothing
    return sight.in_row(spots, row, hidden)


def _widgets(sight, name, inside):
    return sight.widgets(name, inside)


def _words(sight, wanted, inside):
    return sight.words(wanted, inside)


def _is_hidden(spot):
    """Under something opaque from end to end."""
    sight, (left, _, right, _), (x, y) = look(), spot.box, spot.middle
    hidden = _do("hidden", order=spot.node.order, points=[(x, y), (left + 1, y), (right - 1, y)])
    stage.player.sight = sight  # asking has changed nothing
    return hidden


def _await(finder, wanted, row=None, inside=None, nth=None, within=PATIENCE):
    """`nth` counts from 0 in the order of reading; without it the topmost is taken."""

    under_widgets = False

    def found():
        nonlocal under_widgets
        spots = _find(finder, wanted, row, inside)
        if nth is not None:
            spots = sorted(spots, key=lambda spot: (spot.box[1], spot.box[0]))[nth:][:1]
        visible = next((spot for spot in spots if not (spot.is_text and _is_hidden(spot))), None)
        under_widgets = spots and not visible
        return visible

    what = f"the {'widget' if finder is _widgets else 'text'} \"{getattr(wanted, 'pattern', wanted)}\""
    what += (f' in the row of "{row}"' if row else "") + (f' in "{inside}"' if inside else "")
    try:
        return until(found, within, what)
    except Failure:
        if under_widgets:
            raise Failure(f"{what} lies under an opaque widget") from None
        raise


def widget(name, **where):
    """Waits until it is on the screen and returns it as a Spot. `where`: row, inside, nth, within."""
    return _await(_widgets, name, **where)


def text(wanted, **where):
    """The same for a text or a compiled pattern. One that lies under an opaque widget doesn't count."""
    return _await(_words, wanted, **where)


def see(*wanted, **where):
    for one in wanted:
        text(one, **where)


def see_no(wanted, inside=None, within=PATIENCE):
    """Waits until the text isn't shown."""
    until(lambda: not _find(_words, wanted, None, inside), within, f'the text "{wanted}" to go')


def gone(name, row=None, inside=None, within=PATIENCE):
    """Waits until the widget isn't shown."""
    until(lambda: not _find(_widgets, name, row, inside), within, f'the widget "{name}" to go')


def sees(wanted, row=None, inside=None):
    _let_answers_come()
    return bool(_find(_words, wanted, row, inside))


def shown(name, row=None, inside=None):
    _let_answers_come()
    return bool(_find(_widgets, name, row, inside))


def enabled(name, **where):
    _let_answers_come()
    return widget(name, **where).node.enabled


def read(name, **where):
    """All that the widget shows, as one line."""
    _let_answers_come()
    node = widget(name, **where).node
    return " ".join(" ".join(look().texts_in(node)).split())


def texts(inside=None):
    """In the order of drawing."""
    _let_answers_come()
    sight = look()
    return [one.words.strip() for one in sight.texts if sight.lies_in(one.node, inside)]


def equal(found, wanted):
    if found != wanted:
        raise Failure(f"{found!r} in place of {wanted!r}")


def picture(name):
    settle()
    return stage.picture(name)


# ---- Acting ----

def _place(target):
    """Of a widget's name, a Spot or (x, y): the Spot, if any, and the point."""
    spot = widget(target) if isinstance(target, str) else target
    return (spot, spot.middle) if hasattr(spot, "middle") else (None, tuple(target))


def finger_down(target, finger=0):
    """Fails when something else lies over the target. Returns the point."""
    if stage.slow_links:
        _await_the_server()  # the sign holds all taps
    spot, at = _place(target)
    sight = spot and look()
    taker = _do("finger_down", finger=finger, at=at)
    if spot and sight.is_covered(spot, [id for id, _, _ in taker]):
        raise Failure(f"{spot.called} is covered by " + " in ".join(name or kind for _, name, kind in taker))
    frames()
    return at


def finger_move(at, finger=0):
    _do("finger_move", finger=finger, at=at)
    frames()


def finger_up(at, finger=0):
    _do("finger_up", finger=finger, at=at)


def tap(target, settles=True):
    """A widget's name, a Spot or (x, y). Without settling the journey goes on while the client waits for the server, and
    the next tap is a hurried one."""
    _take_time(_place(target)[1])
    at = finger_down(target)
    finger_up(at)
    stage.calm_tap = (at, stage.server.now()) if settles else None
    _come_to_rest() if settles else frames()


def _take_time(at):
    """Two taps on one place: what comes sooner than this was meant for what the first one has hit."""
    while stage.calm_tap and math.dist(at, stage.calm_tap[0]) < 30 and stage.server.now() < stage.calm_tap[1] + 0.25:
        frames()


def _at_rest(find):
    """What grows or slides in takes no tap yet. What moves for ever is given half a second."""
    spot = find()
    for _ in range(15):
        stage.frame(look=True)
        before, spot = spot, find()
        if spot.box == before.box:
            break
    return spot


def press(name, settles=True, **where):
    tap(_at_rest(lambda: widget(name, **where)), settles)


def press_text(wanted, settles=True, **where):
    tap(_at_rest(lambda: text(wanted, **where)), settles)


def hold(target, seconds=1):
    with holding(target):
        wait(seconds)
    _come_to_rest()


@contextlib.contextmanager
def holding(target, finger=0, by=(0, 0)):
    """The finger stays down during the steps inside, so far from where it came down."""
    x, y = finger_down(target, finger)
    at = x + by[0], y + by[1]
    finger_move(at, finger)
    yield
    finger_up(at, finger)
    frames()


def _glide(paths, seconds):
    count = max(2, round(seconds / FRAME))
    for done in range(1, count + 1):
        for finger, ((x, y), (to_x, to_y)) in enumerate(paths):
            _do("finger_move", finger=finger, at=(x + (to_x - x) * done / count, y + (to_y - y) * done / count))
        frames()


def drag(target, to=None, by=None, seconds=0.3, hold=0, fling=False):
    """To another target or by (dx, dy), after holding still for `hold` seconds. Unless it flings, it rests before it lifts."""
    end = to and _place(to)[1]
    start = finger_down(target)
    end = end or (start[0] + by[0], start[1] + by[1])
    if hold:
        wait(hold)
    _glide([(start, end)], seconds)
    frames(0 if fling else 6)
    finger_up(end)
    _come_to_rest()


def pinch(at, apart, to_apart, seconds=0.3):
    """Two fingers side by side around a point."""
    paths = [((at[0] + side * apart / 2, at[1]), (at[0] + side * to_apart / 2, at[1])) for side in (-1, 1)]
    for finger, (start, _) in enumerate(paths):
        finger_down(start, finger)
    _glide(paths, seconds)
    for finger, (_, end) in enumerate(paths):
        finger_up(end, finger)
    _come_to_rest()


def scroll_to(wanted, list_name, by=None):
    """Drags the list, upward unless told, until it shows the text."""
    _, top, _, bottom = widget(list_name).box
    for _ in range(30):
        if sees(wanted, inside=list_name):
            return
        drag(list_name, by=by or (0, (top - bottom) * 0.45), seconds=0.15)
    see(wanted, inside=list_name, within=0)


def type_text(words, into=None, replace=True):
    """Into the field that has the keyboard, or the widget that is pressed first: that one is emptied unless told."""
    if into:
        tap(into)
        for _ in range(60 if replace else 0):
            _do("key", name="delete")
    _do("type", text=words)
    frames()


def key(name):
    """back, menu, return or delete."""
    _do("key", name=name)
    _come_to_rest()


def open_panel(name, *args):
    """For a panel that nothing in the game opens: by its opener's name, with numbers and texts."""
    step("open_panel", name=name, args=args)
    _come_to_rest()


def _do(name, /, **args):
    return stage.player.step(name, **args)


def step(name, /, **args):
    """Any JourneyStep of the program."""
    _let_answers_come()
    return stage.player.step(name, **args)


def edges():
    """Left, top, right and bottom of the screen: beyond 0, 0, 960 and 640 unless it has their shape."""
    return stage.player.edges


# ---- The server ----

def server():
    return stage.server


def role():
    """The player's, as the server holds it."""
    _let_answers_come()
    return stage.server.role(stage.player.account)


def command(line):
    stage.server.command(role(), line)
    settle()


def requests(name):
    """The values of each request of this name that the server has had."""
    return [list(values) for known, values in stage.server.requests if known == name]


def sent(name, *values, within=PATIENCE):
    """Waits for a request of this name, with these values first, and returns the values of the last such one."""
    matching = lambda: [found for found in requests(name) if found[: len(values)] == list(values)]
    try:
        return until(matching, within)[-1]
    except Failure:
        had = requests(name) or [known for known, _ in stage.server.requests[-12:]]
        raise Failure(f"the server was sent no {name}{list(values) or ''}, but {had}") from None


def expect(part):
    """Announces a warning, an error line or a refusal with this in it: it must come."""
    stage.announced.append(part)


def tolerate(part):
    """It may come."""
    stage.tolerated.append(part)


# ---- Clients ----

def _launch(account, size, notices, data=None, passing=False):
    """Who is only `passing` the login gets it without its landscape."""
    client = stage.start_client(account, size, data)
    client.launch = account, size, notices, client.data
    client.step("to_login", game_port=stage.server.port, file_port=stage.files.port, notices=notices, passing=passing)
    return client


def scene():
    """ "login", "loading" or "game"."""
    return step("scene")


def log_in(account):
    """From the account's input to the next page."""
    stage.player.account = account
    for field, words in ("input1", account), ("input2", PASSWORD):
        type_text(words, into=field)
    press("button3")


def enter_world(account):
    """From the account's input. An account without a role gets the one that the server makes up."""
    stage.server.role(account)
    log_in(account)
    press_text("Enter the game")
    press("play", settles=False)
    arrive()


def arrive(picture_of_loading=None):
    """Waits for a map to be loaded, and for what the server says there."""
    until(lambda: scene() == "loading", what="the loading scene")
    for count in range(1000):
        if count == 45 and picture_of_loading:
            stage.picture(picture_of_loading)
        stage.frame(0.01)
        if scene() != "loading":
            break
    equal(scene(), "game")
    for _ in range(100):  # the camera comes closer, a step a frame
        if step("takes_packets"):
            break
        stage.frame(0.01)
    frames(3)
    settle()


def second_player(account="veteran2", size=None):
    """Another client, in the world. `with other:` gives it the steps inside."""
    with _launch(account, size, False, passing=True) as client:
        enter_world(account)
    return client


def restart(enter=True):
    """Ends the player's client and starts it again with the files that it has written."""
    former = stage.player
    former.close()
    stage.players[-1] = _launch(*former.launch, passing=enter)
    stage.player.account = former.account
    if enter:
        enter_world(former.account)


__all__ = [name for name in dir() if name[0] != "_" and name not in ("stage", "contextlib")]
