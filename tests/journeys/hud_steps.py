"""The HUD's picture buttons, by their actions."""
from journey import step, tap, until


def hud_buttons(action):
    """Those that are visible, from the right: the name and the point of each."""
    found = [(button["name"], tuple(button["at"])) for button in step("hud_buttons") if button["action"] == action]
    return sorted(found, key=lambda button: -button[1][0])


def hud_button(action, nth=0):
    """Waits for it and returns its point."""
    return until(lambda: hud_buttons(action)[nth:], what=f"the HUD's button {action}")[0][1]


def press_hud(action, nth=0):
    tap(hud_button(action, nth))


def quick_slots():
    """The function ids in the first and the second slot."""
    return [int(name) for name, _ in hud_buttons("fastFunc")]
