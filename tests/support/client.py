"""For end-to-end runs of the whole client: lets it find the update server at that one's port."""
import pathlib
import sys
import zipfile

import scripted

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[2] / "sample/server"))
sys.dont_write_bytecode = True  # the build watches that folder
from update_server import UpdateServer

CONFIGURATION = "assets/config/config.ini"

# From the launch on. Frames that only pass the time are drawn as fast as they can be: the logo shows for three seconds, and
# so does the search for updates when it has found them. The second touch ends the film.
TO_THE_UPDATE = "wait 195\nuntil 60 changeScene: version\ntap 480 320\nwait 5\ntap 480 320\nuntil 60 changeScene: update\n"
TO_THE_PACKS = TO_THE_UPDATE + "until 60 channel id\nwait 190\n"
TO_THE_LOGIN = TO_THE_PACKS + "until 60 changeScene: login\n"


def package(build, port, folder):
    """The app package with another port in it."""
    path = pathlib.Path(folder, "pelk.apk")
    with zipfile.ZipFile(f"{build}/pelk.apk") as source, zipfile.ZipFile(path, "w") as target:
        for entry in source.infolist():
            content = source.read(entry)
            if entry.filename == CONFIGURATION:
                content = content.replace(b"18701", str(port).encode())
            target.writestr(entry.filename, content)
    return path


def play(build, steps, folder, port):
    """As scripted.play does it."""
    return scripted.play(f"{build}/pelk", steps, folder, ["--package", package(build, port, folder)])
