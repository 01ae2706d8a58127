"""The plots that a role has seen. The game shows the buttons of its skills only after some of them."""
from model import on, request

SKILLS_PLOT = 81
SKILL_PLOTS = {4: 1, SKILLS_PLOT: 3, 120: 14}  # with the level from which they count as seen


class Plots:
    def __init__(self):
        self.seen = set()
        self.lent = set()  # those that count as seen for a while


@on("entered_world")
@on("levelled")
def tell_plots(role):
    seen = role.state(Plots).seen
    seen.update(plot for plot, level in SKILL_PLOTS.items() if level <= role.level)
    role.send(0x34C2, "u32[u32]", sorted(seen | role.state(Plots).lent))


@request("notifyPlotFinish")
def note_plot(role, plot):
    role.state(Plots).seen.add(plot)
    tell_plots(role)
