"""What the server keeps for a role that fights by itself."""
import wire
from features.login import Accounts
from model import CATALOGUE, Refusal, on, request

SETTINGS = ("u8:war_free u8:team u8:replies str:reply u8:white u8:green u8:blue u8:purple u8:orange u8:hp_on "
            "u8:hp_percent u8:hp_kind u8:mp_on u8:mp_percent u8:mp_kind u8:skills u8:spirit u8:revives")
QUALITIES = {1: "white", 2: "green", 3: "blue", 4: "purple"}


class AutoFight:
    def __init__(self):
        self.running = False
        self.broken_off = None  # the key of the login in whose midst the hunter has left
        self.resumes = False  # the next request to start is the game's own, not the player's
        self.settings = {field.name: 0 for field in wire.layout(SETTINGS)} | {
            "reply": "", "hp_percent": 50, "mp_percent": 30, "hp_kind": 2, "mp_kind": 2,
        } | dict.fromkeys(("hp_on", "mp_on", "skills", "orange", *QUALITIES.values()), 1)


def login_key(role):
    """Who comes back over a mended link still has the same."""
    return role.world.state(Accounts).keys.get(role.account, "")


def picks_up(role, kind):
    state = role.state(AutoFight)
    return not state.running or state.settings[QUALITIES.get(kind.quality, "orange")]


@request("loadOHSet")
def tell_settings(role):
    role.send(0x5909, SETTINGS, **role.state(AutoFight).settings)


@request(f"0x590A saveAutoFightSettings {SETTINGS}")
def keep_settings(role, *values):
    settings = role.state(AutoFight).settings
    settings.update(zip(settings, values))
    role.send(0x590B)


@on("entering")
def expect_resumption(role):
    """Above level 10 the game asks at each login to go on hunting, also for who had long gone home."""
    role.state(AutoFight).resumes = role.level > 10


@request("startAutoFight")
def start(role):
    state = role.state(AutoFight)
    if state.resumes:
        state.resumes = False
        if state.broken_off != login_key(role):
            return
    state.running = True
    role.send(0x590F)


@request("stopAutoFight")
def stop(role):
    role.state(AutoFight).running = False
    role.send(0x5911, "u8=0")


@on("left_world")
def pause(role):
    state = role.state(AutoFight)
    state.broken_off = login_key(role) if state.running else None
    state.running = False


@request("getOHItemList")
def list_potions(role, slot):
    kinds = [kind for kind in CATALOGUE.values() if ("mp" if slot else "hp") in kind.traits]
    role.send(0x5913, "u32[u32 u32 str u8 u32]", [(k.id, role.bag.count(k), k.name, k.quality, k.icon) for k in kinds])


@request("getOHItemDetail")
def describe_potion(role, number):
    if number not in CATALOGUE:
        raise Refusal("There is no such thing.")
    role.send(0x5915, "raw", role.world.make(CATALOGUE[number]).detail())
