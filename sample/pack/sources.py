"""What the sample is made from, and the jobs that make it."""
import functools
import pathlib
import tomllib


class Sources:
    """The folder source/ and every folder of features/, seen as one."""

    def __init__(self, sample):
        self.sample = pathlib.Path(sample)
        self.roots = [self.sample / "source", *sorted(self.sample.glob("features/*"))]

    def __truediv__(self, name):
        """The first that has this file."""
        return next((root / name for root in self.roots if (root / name).exists()), self.roots[0] / name)

    def files(self, kind, pattern="*"):
        """(name below the kind's folder, path) of the files in all folders of this kind."""
        folders = [root / kind for root in self.roots] + ([self.sample / kind] if kind == "assets" else [])
        return [(path.relative_to(folder).as_posix(), path)
                for folder in folders for path in sorted(folder.rglob(pattern)) if path.is_file()]

    def paths(self, kind, pattern="*"):
        return [path for _, path in self.files(kind, pattern)]

    def descriptions(self, kind, pattern="*.toml"):
        """Parsed once and shared: copy before changing one."""
        return [read_toml(path) for path in self.paths(kind, pattern)]

    def lines(self, kind, pattern):
        """Those that are neither empty nor a comment."""
        lines = (line.strip() for path in self.paths(kind, pattern) for line in path.read_text().splitlines())
        return [line for line in lines if line and not line.startswith(("#", "//"))]


@functools.cache
def read_toml(path):
    try:
        return tomllib.loads(path.read_text())
    except tomllib.TOMLDecodeError as error:
        raise SystemExit(f"pack: {path}: {error}") from None


class Job:
    """Work that takes a while: `make(*arguments)` yields (name in the package, bytes) and looks at nothing but its
    arguments, which are plain data. Jobs run side by side, and one that has run before doesn't run again."""

    def __init__(self, make, *arguments):
        self.make, self.arguments = make, arguments

    def run(self):
        return list(self.make(*self.arguments))
