#!/ usr / bin / python3
"""Opens the sample's layouts on a 4:3 screen, on a 16:9 one, and with a letter box that they reach into. Plays with the
widgets, answers the message box by touch, and opens everything 200 times, which must leave nothing in memory."""
import pathlib
import re
import sys
import tempfile

from scripted import expect_picture, play

GALLERY, *CORNERS = (f"pelk_gallery/ui_{name}.gui.xml" for name in ("gallery", "back", "purse", "chat_bar"))
WIDE = [GALLERY, *CORNERS, "--size", "1280x720"]
SCREENS = {
    "4_3": [GALLERY, *CORNERS, "--size", "960x720"],
    "16_9": WIDE,
    "letterbox": ["letterbox", *WIDE],
}
STEPS = """
wait 5
tap 274 139
tap 578 139
tap 397 207
drag 804 400 804 330 5
tap 65 33
wait 10
tap 1096 83
wait 3
picture question.png
tap 522 461
tap 1096 83
wait 3
tap 758 461
wait 3
picture closed.png
key menu
until 300 openings left
"""
EVENTS = f"""
push of {GALLERY}: touchEnd
press tab_right
tab_right of {GALLERY}: selectTrue
sound of {GALLERY}: touchEnd
backBtn of {CORNERS[0]}: touchEnd
close of {GALLERY}: touchEnd
msgbox_rightbtn of res://ui_messageBox.gui.xml: touchEnd
close of {GALLERY}: touchEnd
msgbox_leftbtn of res://ui_messageBox.gui.xml: touchEnd
""".strip()

program = f"{sys.argv[1]}/layout_viewer"
kept = pathlib.Path(__file__).parent
with tempfile.TemporaryDirectory() as folder:
    for name, arguments in SCREENS.items():
        play(program, "wait 5\npicture opened.png", folder, arguments)
        expect_picture(f"{folder}/opened.png", kept / f"viewer_{name}.png")

    log = play(program, STEPS, folder, WIDE)
    told = re.findall("viewer: (.*)", log)
    if "\n".join(told[:-1]) != EVENTS:
        raise SystemExit("the viewer told\n" + "\n".join(told))
    for picture in "question", "closed":
        expect_picture(f"{folder}/{picture}.png", kept / f"viewer_{picture}.png")
    left = int(re.search("openings left (-?[0-9]+) bytes", told[-1])[1])
    if left > 10_000:
        raise SystemExit(f"the openings left {left} bytes in memory")
