#!/usr/bin/python3
"""Makes the app package from the sample folder: pack.py SAMPLE_FOLDER PACKAGE

What lies in an assets folder goes in as it is. Each module beside this one that has a function `build(source)` adds
what it makes: it yields (name in the package, bytes), or a Job that does. What jobs made is kept in the user's cache.
"""
import concurrent.futures
import functools
import hashlib
import importlib
import os
import pathlib
import pickle
import re
import sys
import time
import zipfile

import PIL

import pieces
from sources import Job, Sources

HERE = pathlib.Path(__file__).resolve().parent
CACHE = pathlib.Path(os.environ.get("XDG_CACHE_HOME") or pathlib.Path.home() / ".cache", "pelk-sample")
KEPT_SECONDS = 14 * 24 * 3600  # since its last use
COMPRESSED = (".png", ".jpg", ".yq")


def builders():
    modules = (importlib.import_module(path.stem) for path in sorted(HERE.glob("*.py")) if path.stem != "pack")
    return [module.build for module in modules if hasattr(module, "build")]


@functools.cache
def code_digest(module):
    """Of a module of this folder and of those that it imports."""
    path = HERE / f"{module}.py"
    if not path.exists():
        return ""
    text = path.read_text()
    imported = re.findall(r"^(?:from|import) (\w+)", text, re.MULTILINE)
    return hashlib.sha256((text + "".join(map(code_digest, imported))).encode()).hexdigest()


def kept_file(job):
    key = repr((PIL.__version__, code_digest(job.make.__module__), job.make.__name__, job.arguments))
    return CACHE / hashlib.sha256(key.encode()).hexdigest()


def run_and_keep(job, path):
    unfinished = CACHE / f"{os.getpid()}.part"
    unfinished.write_bytes(pickle.dumps(job.run()))
    unfinished.replace(path)


def files_of(jobs):
    CACHE.mkdir(parents=True, exist_ok=True)
    kept = [kept_file(job) for job in jobs]
    with concurrent.futures.ProcessPoolExecutor() as pool:
        for running in [pool.submit(run_and_keep, job, path) for job, path in zip(jobs, kept) if not path.exists()]:
            running.result()
    for path in kept:
        path.touch()
        yield from pickle.loads(path.read_bytes())


def forget_old_jobs():
    for path in CACHE.iterdir():
        if not path.suffix and path.stat().st_mtime < time.time() - KEPT_SECONDS:
            path.unlink(missing_ok=True)


def write(package, files):
    unfinished = pathlib.Path(package + ".part")
    with zipfile.ZipFile(unfinished, "w") as target:
        for name, data in sorted(files.items()):
            method = zipfile.ZIP_STORED if name.endswith(COMPRESSED) else zipfile.ZIP_DEFLATED
            # A fixed date: the same sources give the same package.
            target.writestr(zipfile.ZipInfo("assets/" + name, (2020, 1, 1, 0, 0, 0)), data, method, 1)
    unfinished.replace(package)


def main(sample, package):
    source = Sources(sample)
    files = pieces.merged(source.files("assets"))
    made = [thing for build in builders() for thing in build(source)]
    jobs = [thing for thing in made if isinstance(thing, Job)]
    for name, data in (*(thing for thing in made if not isinstance(thing, Job)), *files_of(jobs)):
        if files.setdefault(name, data) != data:
            raise SystemExit(f"pack: two sources for {name}")
    write(package, files)
    forget_old_jobs()


if __name__ == "__main__":
    main(*sys.argv[1:])
