"""A role that a player has made begins in the mist, where the game fights alone. He is there at each login until he has
chosen his weapon; then he comes to the town."""
from features.chat import REGION, say
from features.fight import set_hp, set_mp
from features.places import TOWN
from features.plots import SKILLS_PLOT, Plots, tell_plots
from features.skills import send_bar
from model import area, on, request

MIST = area(900, "Misty Road", "field")
START = (24, 35)


class Beginning:
    def __init__(self):
        self.is_due = False


def own_mist(role):
    here = role.world.open(MIST)
    here.on_exit = come_to_town
    return here


@on("made_by_player")
def begin(role):
    role.state(Beginning).is_due = True
    role.weapons.clear()


@on("entering")
def lead_into_mist(role):
    if role.state(Beginning).is_due:
        role.last_map = own_mist(role)
        role.place(START)
        role.state(Plots).lent = {SKILLS_PLOT}  # he fights with all three skills there


def come_to_town(role):
    role.move_to(TOWN)


def leaves_mist(role, target):
    return role.state(Beginning).is_due and target.area is not MIST


# However he comes there, and wherever he goes from there, the server's own rules begin with the next map.
@on("entering_map")
def take_back_skills(role, target):
    if target.area is MIST:
        role.state(Beginning).is_due = True
    elif leaves_mist(role, target):
        role.state(Plots).lent.clear()
        tell_plots(role)
        role.weapons = role.weapons or {1}


@on("entered_map")
def begin_life(role):
    if leaves_mist(role, role.map):
        role.state(Beginning).is_due = False
        role.send(0x3509, "raw", role.attribute_record())  # the game has played with figures of its own
        set_hp(role, role.max_hp)
        set_mp(role, role.max_mp)
        send_bar(role)
        role.world.tell("left_mist", role)
        say([role], REGION, role.world.population[0], "Welcome! Tap your task, it shows the way /hi")


@request("notifyWeaponSelect")
def note_weapon(role, kind):
    """The choice itself comes as any other unlocking."""
