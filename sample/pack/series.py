"""Resource files that differ in little. Each series in source/series has a pattern like the descriptions in
source/resources, with $words, and for each of its members what these stand for. A member's word can name one of the
series' drawings. Members of one file become sprites in it."""
import string
import tomllib

import resources


def descriptions(series):
    drawings = series.get("drawings", {})
    for member in series["each"]:
        words = {word: drawings.get(value, value).strip() for word, value in member.items()}
        yield tomllib.loads(string.Template(series["pattern"]).substitute(words))


def build(source):
    records, pictures = {}, {}
    for path in sorted((source / "series").glob("*.toml")):
        for description in descriptions(tomllib.loads(path.read_text())):
            record, its_pictures = resources.resource(description, {})
            file = description["files"][0]
            known = records.setdefault(file, record)
            if known is not record:
                known.images += record.images
                known.sprites += record.sprites
            pictures |= {f"{file.rpartition('/')[0]}/{name}": data for name, data in its_pictures.items()}
    for file, record in records.items():
        for things in (record.images, record.sprites):
            for i, thing in enumerate(things):
                thing.index = i
        yield file, resources.written(file, record)
    yield from pictures.items()
