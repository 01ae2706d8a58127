"""For end-to-end runs of the whole client: lets it find the update server at that one's port."""
import pathlib
import sys
import zipfile

import scripted

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[2] / "sample/server"))
sys.dont_write_bytecode = True  # the build watches that folder
from update_server import UpdateServer

CONFIGURATION = "assets/config/config.ini"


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
