"""A picture of somebody who stands still."""
from PIL import Image

import image_sets
import puppet


def standing(description):
    """The first frame of a sheet with one puppet and one motion, on a square whose middle is the figure's origin."""
    (images,), (motion,), zoom = description["images"].values(), description["motions"].values(), description["zoom"]
    bricks = image_sets.drawn_bricks(images, description["palette"], zoom)
    sizes = {name: [length // zoom for length in brick.size] for name, brick in bricks.items()}
    side = 300 * zoom
    canvas = Image.new("RGBA", (side, side))
    # The topmost part comes first.
    for name, x, y, _, turn, *_ in reversed(puppet.frame_of(description["front"], motion, 0, sizes, zoom=zoom)):
        part = bricks[name].rotate(-turn, Image.BICUBIC, expand=True)
        place = (side // 2 + at + (whole - turned) // 2
                 for at, whole, turned in zip((x, y), bricks[name].size, part.size))
        canvas.alpha_composite(part, tuple(place))
    return canvas


def still(description):
    """The same without the room around it."""
    canvas = standing(description)
    return canvas.crop(canvas.getbbox())
