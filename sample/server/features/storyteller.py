"""The storyteller of the town. Who talks to him sees a plot, then a guide, and from then on draws fortune sticks; the
scripts are in the sample's feature "scripts". A veteran has seen the first two."""
from features.plots import Plots
from model import command, npc, on, request

STORYTELLER = npc(2401, "Teller Mo", "Tales and fortunes", model=3009)
TALE = 2401  # a plot
FIRST_STEPS, FORTUNE, MEAL = 2401, 2402, 2403  # guides


class Guides:
    def __init__(self):
        self.seen = set()


@on("created")
def age(role):
    if role.veteran:
        role.state(Plots).seen.add(TALE)
        role.state(Guides).seen.add(FIRST_STEPS)


@on("entered_world")
def tell_guides(role):
    role.send(0x34C5, "u32[u32]", sorted(role.state(Guides).seen))


@request("notifyGuideFinish")
def note_guide(role, guide):
    role.state(Guides).seen.add(guide)


@command("plot", "Story")
def play_plot(role, number=TALE):
    """[ID]: plays a plot of this map"""
    role.send(0x34C0, "u32", int(number))


@command("guide", "Story")
def play_guide(role, number=FIRST_STEPS):
    """[ID]: plays a guide of this map"""
    role.send(0x34C3, "u32", int(number))


def show_first_steps(role):
    if FIRST_STEPS not in role.state(Guides).seen:
        play_guide(role)


@on("talked")
def tell_story(role, listener):
    if listener.template is not STORYTELLER:
        return
    if TALE not in role.state(Plots).seen:
        play_plot(role)
    else:
        play_guide(role, FORTUNE if FIRST_STEPS in role.state(Guides).seen else FIRST_STEPS)
