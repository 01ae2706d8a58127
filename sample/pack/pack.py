#!/usr/bin/python3
"""Makes the app package from the sample folder: pack.py SAMPLE_FOLDER PACKAGE

Everything in SAMPLE_FOLDER/assets goes in as it is. Each module beside this one that has a function
`build(source)` adds what it makes from SAMPLE_FOLDER/source: it yields (name in the package, bytes).
"""
import importlib.util
import pathlib
import sys
import zipfile

HERE = pathlib.Path(__file__).resolve().parent


def plain_files(assets):
    for path in sorted(p for p in assets.rglob("*") if p.is_file()):
        yield path.relative_to(assets).as_posix(), path.read_bytes()


def builders():
    sys.path.insert(0, str(HERE))
    for path in sorted(HERE.glob("*.py")):
        if path.stem == "pack":
            continue
        spec = importlib.util.spec_from_file_location(path.stem, path)
        module = importlib.util.module_from_spec(spec)
        sys.modules[path.stem] = module
        spec.loader.exec_module(module)
        if hasattr(module, "build"):
            yield module.build


def main(sample, package):
    sample = pathlib.Path(sample)
    files = dict(plain_files(sample / "assets"))
    for build in builders():
        for name, data in build(sample / "source"):
            if name in files:
                raise SystemExit(f"pack: two sources for {name}")
            files[name] = data
    unfinished = pathlib.Path(package + ".part")
    with zipfile.ZipFile(unfinished, "w", zipfile.ZIP_DEFLATED) as target:
        for name, data in sorted(files.items()):
            # A fixed date: the same sources give the same package.
            target.writestr(zipfile.ZipInfo("assets/" + name, (2020, 1, 1, 0, 0, 0)), data, zipfile.ZIP_DEFLATED)
    unfinished.replace(package)


if __name__ == "__main__":
    main(*sys.argv[1:])
