"""Resource files that differ in little. Each series in source/series has a pattern like the descriptions in
source/resources, with $words, and for each of its members what these stand for. A member's word can name one of the
series' drawings; "usual" has the words that a member may leave out. Members of one file become sprites in it."""
import string
import tomllib

import resources
from sources import Job


def descriptions(series):
    drawings = series.get("drawings", {})
    for member in series["each"]:
        words = {word: drawings.get(value, value).strip() for word, value in (series.get("usual", {}) | member).items()}
        yield tomllib.loads(string.Template(series["pattern"]).substitute(words))


def files_of(file, members):
    record = None
    for description in members:
        its_record, pictures = resources.resource(description, {})
        if record:
            record.images += its_record.images
            record.sprites += its_record.sprites
        record = record or its_record
        yield from ((f"{file.rpartition('/')[0]}/{name}", data) for name, data in pictures.items())
    for things in (record.images, record.sprites):
        for i, thing in enumerate(things):
            thing.index = i
    yield file, resources.written(file, record)


def build(source):
    members_by_file = {}
    for series in source.descriptions("series"):
        for description in descriptions(series):
            members_by_file.setdefault(description["files"][0], []).append(description)
    return (Job(files_of, file, members) for file, members in members_by_file.items())
