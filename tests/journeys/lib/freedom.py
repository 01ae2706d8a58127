"""Whether a player can go on playing: he comes back to the main screen, walks, passes gates and hunts. What stops him for
good is a fault, whatever has happened before."""
import contextlib
import math

import journey
from features import stalls
from features.death import revive
from features.places import BOAR, CAVE, FIELD, TOWN
from features.prologue import MIST
from features.skills import send_bar
from journey import arrive, look, role, scene, server, step
from model import AREAS
from monkey import glance, go_on, pass_time
from stage import Failure
from world_steps import TILE, hero, tile_place

TRIES = 12  # of each proof, some seconds apart: he may be stunned, or sit for a while
NO_PANELS = {"MainUI", "(anonymous namespace)::PlotLayer", "RecordVoiceUI"}


# ---- Back to the main screen ----


def panels_on(sight):
    """The classes of what lies in the UI layer beside the HUD, the guides' pictures and the voice's overlay."""
    kinds = ([sight.nodes[id].kind for id in node.lineage] for node in sight.nodes.values() if node.box)
    return {one[one.index("GameMenu") - 1] for one in kinds if "GameMenu" in one[1:]} - NO_PANELS


def is_at_main_screen(monkey):
    """There the hero's portrait opens the menu, and closes it. The prologue has neither, and may lie under a dialog."""
    if step("world")["map"] == MIST.id:
        return not (panels_on(glance()) or glance().widgets("tanchu", inside="YQPopComponent"))
    if glance().widgets("beibao") or not glance().widgets("touxiang"):
        return False
    opened = []
    for _ in range(2):
        monkey.touch(look().widgets("touxiang")[0].middle)
        pass_time(1)
        opened.append(bool(glance().widgets("beibao")))
        if not glance().widgets("touxiang"):
            return False
    return opened == [True, False]


def reach_main_screen(monkey, may_log_in=True, tries=200):
    """By what a player would try: the back key, buttons that close or answer, and a new login."""
    monkey.tried.clear()
    for attempt in range(tries):  # a hostile server has sent dozens of boxes
        go_on()
        if lost := glance().words("Reconnect"):
            leaves = may_log_in and attempt > 3  # he was told of a server that isn't there
            monkey.touch((glance().words("Leave") if leaves else lost)[0].middle)
            pass_time(1)
            continue
        if scene() == "game" and is_at_main_screen(monkey):
            if role().map or not may_log_in:
                return
            monkey.go_back(stays=0)  # the server has lost him: he begins again
            for leave in glance().words("OK")[:1]:
                monkey.touch(leave.middle)
        if scene() == "login":
            if not may_log_in:
                break
            log_in_again(monkey)
        elif attempt % 2 and (finger := step("bright_place")):
            monkey.touch(tuple(finger))  # a guide leads him
        else:
            (lambda: monkey.go_back(stays=1), monkey.close, monkey.close, monkey.tap)[attempt % 4]()
        pass_time(1)
    raise Failure(f"the player is stuck in the scene \"{scene()}\", with {' '.join(sorted(panels_on(glance()))) or 'no panel'}")


def log_in_again(monkey):
    """The next step of it, from whichever page."""
    account = journey.stage.player.account
    server().role(account)
    sight = glance()
    answers = [spot for spot in sight.touchable() if spot.node.name in ("msgbox_rightbtn", "msgbox_centerbtn")]
    if answers and monkey.chance.random() < 0.7:  # a box may lie below the next page
        return monkey.touch(answers[0].middle)
    if sight.widgets("input1"):
        with contextlib.suppress(Failure):  # something lies over it
            return journey.log_in(account)
    onward = sight.widgets("play") or sight.words("Enter the game")
    monkey.touch(onward[0].middle) if onward and monkey.chance.random() < 0.8 else monkey.tap()


# ---- The proofs ----


def take_down_stall():
    """Who runs one stays where he is. He may also have been told of one that doesn't stand: only the server can take
    that back."""
    with server().lock:
        if role().state(stalls.Stall).since is None:
            role().send(0x1F19, "u32", 0)
        else:
            stalls.close(role())


def prove_freedom(monkey, tries=TRIES):
    """From the game scene on, without another login."""
    take_down_stall()
    for proof in (walks_by_tap, walks_by_wheel, passes_an_exit, leaves_a_dungeon, hunts):
        journey.stage.note(f"is he free? {proof.__name__}")
        for _ in range(tries):
            reach_main_screen(monkey, may_log_in=False)
            with contextlib.suppress(Failure):  # of a client that has died the next step tells
                while journey.shown("buff_ban"):  # the board lies over tiles and wheel
                    journey.press("close", inside="buff_ban")
                if proof(monkey):
                    break
        else:
            raise Failure(f"the player isn't free: {proof.__doc__} fails")


def has_moved(act):
    before = hero()
    act()
    pass_time(2)
    return math.dist((before.x, before.y), (hero().x, hero().y)) > TILE / 2


def tile_in_reach(monkey):
    """Some tile that he can walk to straight."""
    if not role().map:
        raise Failure("the link is being made anew")
    ground = AREAS.get(step("world")["map"], role().map.area).ground  # he may never have heard of the server's map
    here = hero().tile
    tiles = [tile for tile in ground.open_tiles if 2 <= math.dist(tile, here) <= 4 and ground.is_clear(here, tile)]
    return monkey.chance.choice(sorted(tiles) or [here])


def walks_by_tap(monkey):
    """a walk by a tap"""
    return has_moved(lambda: monkey.touch(tile_place(tile_in_reach(monkey))))


def walks_by_wheel(monkey):
    """a walk by the wheel"""
    if not glance().widgets("yaogan"):
        return True  # a setting hides it
    x, y = look().widgets("yaogan")[0].middle
    angle = monkey.chance.uniform(0, 2 * math.pi)
    end = x + 60 * math.cos(angle), y + 60 * math.sin(angle)
    return has_moved(lambda: monkey.touch((x, y), *[end] * 30))


def place_hero(monkey, where, tile):
    """The server takes him to that map, where a panel may be waiting for him."""
    with server().lock:
        if role().dead:  # he would lie there without a choice
            revive(role())
        role().move_to(where, tile)
    arrive()
    reach_main_screen(monkey, may_log_in=False)
    while journey.shown("zbtanchu"):  # what the bag offers to open or to wear may lie over his way
        journey.press("close", inside="zbtanchu")


def passes_an_exit(monkey):
    """the way out of the town"""
    ground = TOWN.ground
    place_hero(monkey, TOWN, ground.arrivals[FIELD.id])
    monkey.touch(tile_place(ground.exits[FIELD.id]))
    arrive()
    return role().map.area is FIELD


def leaves_a_dungeon(monkey):
    """the gate out of a dungeon"""
    with server().lock:
        cave = server().world.open(CAVE)
        cave.on_exit = lambda leaving: leaving.move_to(TOWN)
    place_hero(monkey, cave, CAVE.ground.spots["start"])
    x, y = tile_in_reach(monkey)
    step("put_leave_gate", x=x, y=y)
    monkey.touch(tile_place((x, y)))
    journey.press_text("OK", settles=False)
    arrive()
    return role().map.area is TOWN


def hunts(monkey):
    """the hunt of a boar"""
    place_hero(monkey, FIELD, FIELD.ground.spots["boars"])
    with server().lock:
        send_bar(role())  # he may have been told of other skills
        boar = role().map.spawn(BOAR, tile_in_reach(monkey))
    for _ in range(2):  # the first tap aims
        monkey.touch(journey.until(lambda: step("unit_place", id=boar.unit_id), what="the boar"))
        pass_time(1)
    journey.until(lambda: boar.hp < boar.max_hp, what="a blow")
    return True
