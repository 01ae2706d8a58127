from journey import *


def open_from_tool_bar(button):
    """The hub ("fuli") or the list of activities ("huodong")."""
    if not shown(button):
        press("btn1")
    press(button)


def see_panel(panel):
    until(lambda: texts(panel), what=f"the panel {panel}")
    settle()


def open_and_close(panel):
    """Waits for a panel of that class, and leaves it by its own button, or else by the back key."""
    see_panel(panel)
    buttons = [name for name in ("close", "backBtn", "guanbianniu") if shown(name, inside=panel)]
    press(buttons[0], inside=panel) if buttons else key("back")
    until(lambda: not texts(panel), what=f"the end of {panel}")
