"""Files to which several features each give a piece."""
import collections
import xml.etree.ElementTree as xml


def merged(files):
    """{name: bytes} of these (name, path)."""
    paths_by_name = collections.defaultdict(list)
    for name, path in files:
        paths_by_name[name].append(path)
    return {name: joined(name, paths) for name, paths in paths_by_name.items()}


def joined(name, paths):
    if len(paths) == 1:
        return paths[0].read_bytes()
    if paths[0].suffix not in JOINERS:
        raise SystemExit(f"pack: two sources for {name}: {paths[0]} and {paths[1]}")
    return JOINERS[paths[0].suffix](paths).encode()


def settings(paths):
    """Text tables and INI files: lines of "key=value", in sections or without. A key has one value."""
    sections = collections.defaultdict(dict, {"": {}})
    for path in paths:
        section = sections[""]
        for line in path.read_text(encoding="utf-8-sig").splitlines():
            key, is_setting, value = line.partition("=")
            if line.startswith("["):
                section = sections[line.strip()]
            elif is_setting and not line.startswith((";", "#")):
                first, first_path = section.setdefault(key.strip(), (line, path))
                if first.partition("=")[2].strip() != value.strip():
                    raise SystemExit(f'pack: two wordings of {key.strip()}: "{first}" in {first_path}, "{line}" in {path}')
    lines = (line for head, keys in sections.items() for line in (head, *(line for line, _ in keys.values())))
    return "".join(f"{line}\n" for line in lines if line)


def elements(paths):
    root, *others = (xml.parse(path).getroot() for path in paths)
    for other in others:
        root.extend(other)
    return '<?xml version="1.0" encoding="utf-8"?>\n' + xml.tostring(root, "unicode")


def lines(paths):
    return "".join(path.read_text().rstrip("\n") + "\n" for path in paths)


JOINERS = {".txt": settings, ".ini": settings, ".xml": elements, ".bnk": lines}
