"""App packages with somebody else's layouts."""
import pathlib
import zipfile

import journey


def take_layouts(edit):
    """The clients that start from now on find our layouts as `edit(file, content)` makes them."""
    stage = journey.stage
    path = f"{stage.scratch.name}/{pathlib.Path(stage.package).stem}-relaid.apk"
    with zipfile.ZipFile(stage.package) as ours, zipfile.ZipFile(path, "w", compresslevel=1) as relaid:
        for entry in ours.infolist():
            content = ours.read(entry)
            relaid.writestr(entry, edit(entry.filename, content) if entry.filename.endswith(".gui.xml") else content)
    stage.package = path
