"""The HUD's picture buttons, by their actions, and its layouts by another hand."""
import xml.etree.ElementTree as xml

from journey import role, settle, step, tap, until


def hud_buttons(action):
    """Those that are visible, from the right: the name and the point of each."""
    found = [(button["name"], tuple(button["at"])) for button in step("hud_buttons") if button["action"] == action]
    return sorted(found, key=lambda button: -button[1][0])


def hud_button(action, nth=0):
    """Waits for it and returns its point."""
    return until(lambda: hud_buttons(action)[nth:], what=f"the HUD's button {action}")[0][1]


def press_hud(action, nth=0):
    tap(hud_button(action, nth))


def invite(code=0xD0A3, who=7, words="Mei asks you into her team.", seconds=30):
    role().send(code, "u32 str u32", who, words, seconds)
    settle()


def quick_slots():
    """The function ids in the first and the second slot."""
    return [int(name) for name, _ in hud_buttons("fastFunc")]


def another_make(file, layout):
    """The HUD's layouts as somebody else may draw them: on a root larger than the screen, which lies in its middle; with more
    room around the buttons; with what the code shows hidden, and what it disables touchable."""
    root = xml.fromstring(layout)

    def move_all(**way):
        for widget in root.find("childs"):
            widget.attrib.update({axis: str(int(widget.get(axis)) + by) for axis, by in way.items()})

    if "ui_jstouxiang_1." in file:
        root.attrib.update(width="1100", height="720", uiAnchor="CENTER")
        move_all(x=70, y=40)
        for widget in root.iter():
            widget.attrib.update({name: "true" for name in ("enable", "enable_focus") if name in widget.attrib})
    if "ui_liaotian_yuyin_1." in file:
        root.set("height", str(int(root.get("height")) + 60))
        move_all(y=30)
    if "ui_yaogan." in file:
        root.attrib.update(width="960", height="640")
    if "ui_jineng." in file:
        for widget in root.iter():
            if widget.get("name", "").startswith("fastSkill"):
                widget.set("visible", "false")
    return xml.tostring(root)
