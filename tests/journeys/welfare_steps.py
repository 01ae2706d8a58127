from journey import *


def open_from_tool_bar(button):
    """The hub ("fuli") or the list of activities ("huodong")."""
    if not shown(button):
        press("btn1")
    press(button)
