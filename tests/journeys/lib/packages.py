"""App packages with somebody else's files."""
import pathlib
import zipfile

import journey


def take_layouts(edit):
    """The clients that start from now on find our layouts as `edit(file, content)` makes them."""
    take_files(lambda file, content: edit(file, content) if file.endswith(".gui.xml") else content)


def take_files(edit):
    """The same for all files. Those for which it returns None are missing."""
    stage = journey.stage
    path = f"{stage.scratch.name}/{pathlib.Path(stage.package).stem}-relaid.apk"
    with zipfile.ZipFile(stage.package) as ours, zipfile.ZipFile(path, "w", compresslevel=1) as relaid:
        for entry in ours.infolist():
            content = ours.read(entry)
            if (edited := edit(entry.filename, content)) is not None:
                relaid.writestr(entry, edited)
    stage.package = path
