"""For end-to-end runs: plays a script on a program off-screen and judges the pictures it took."""
import pathlib
import subprocess

from PIL import Image, ImageChops


def play(program, steps, folder, arguments=()):
    """Plays the steps (see engine/host/script.h) and returns the log. Pictures without a path, and the program's data,
    land in the folder. Fails when the program does."""
    folder = pathlib.Path(folder)
    script = folder / "script.txt"
    script.write_text(steps)
    ended = subprocess.run([program, *arguments, "--offscreen", "--data", folder, "--script", script], cwd=folder,
                           capture_output=True, text=True, timeout=600)
    if ended.returncode != 0:
        raise SystemExit(f"{program} ended with {ended.returncode}\n{ended.stdout}{ended.stderr}")
    return ended.stderr


def difference(picture, other, tolerance=16):
    """The share of the pixels that differ by more than the tolerance in a channel."""
    one, two = (Image.open(path).convert("RGB") for path in (picture, other))
    if one.size != two.size:
        return 1.0
    red, green, blue = ImageChops.difference(one, two).split()
    largest = ImageChops.lighter(ImageChops.lighter(red, green), blue)
    return sum(largest.histogram()[tolerance + 1:]) / (one.width * one.height)


def expect_picture(picture, kept, share=0.001):
    """Fails when the picture isn't like the kept one, and leaves it in the working folder as *.new.png (build/test
    under ./test): look at it, and put it in the place of the kept one when it is right."""
    kept = pathlib.Path(kept)
    found = difference(picture, kept) if kept.exists() else 1.0
    if found > share:
        new = pathlib.Path(kept.stem + ".new.png").absolute()
        new.write_bytes(pathlib.Path(picture).read_bytes())
        raise SystemExit(f"{found:.2%} of the pixels differ from {kept}; see {new}")
