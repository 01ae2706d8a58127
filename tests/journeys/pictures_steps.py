"""Pictures that come late, as on a phone."""
import re

import journey
from journey import equal, step

LATE = 15  # frames


def hold_pictures():
    """From now on what workers decode comes half a second later."""
    step("hold_pictures", frames=LATE)


def film(name, frames=5):
    """The next frames. In none of them is anything shown without its picture."""
    for _ in range(frames):
        journey.stage.picture(name)
        equal(step("empty_pictures"), [])


def with_own_picture(button, picture):
    """For take_layouts: the button has a file of its own, and no other look while it is pressed."""
    own = rf'\1<layout style="IMAGE_STYLE_ALL_8" img="{picture}" />'
    looks = re.compile(rf'(name="{button}"[^>]*>\s*)<layout [^>]*>\s*<layout_down [^>]*>'.encode())
    return lambda file, layout: looks.sub(own.encode(), layout)
