"""Image sets: bricks drawn from a description, and the files that they are kept in."""
import io

from PIL import Image

import drawing
import resource_forms as forms


def png(image):
    data = io.BytesIO()
    image.save(data, "PNG")
    return data.getvalue()


def numbered_blocks(source):
    """Blocks of lines: the brick's name and size, then its shapes. A name such as "14:coin" tells the brick's number;
    else it follows the one before."""
    number = -1
    for block in source["bricks"].strip().split("\n\n"):
        head, *shapes = block.splitlines()
        name, size = head.split()
        *given, name = name.split(":")
        number = int(given[0]) if given else number + 1
        yield number, name, size, shapes


def drawn_bricks(source, palette, zoom=1):
    """The pictures by name, with empty ones for numbers that are left out. With "cut" the bricks are pieces of one large
    picture, row by row."""
    bricks = {}
    for number, name, size, shapes in numbered_blocks(source):
        width, height = (int(side) for side in size.split("x"))
        while len(bricks) < number:
            bricks[f"no {len(bricks)}"] = Image.new("RGBA", (1, 1))
        if "cut" not in source:
            bricks[name] = drawing.draw(width, height, shapes, palette, zoom=zoom)
            continue
        picture = drawing.draw(width, height, shapes, palette, 1)
        piece = [int(side) for side in source["cut"].split("x")]
        for y in range(0, height, piece[1]):
            for x in range(0, width, piece[0]):
                bricks[f"{name} {x},{y}"] = picture.crop((x, y, x + piece[0], y + piece[1]))
    return bricks


def arranged(pictures, page_width, page_height):
    """Pages of places, the highest pictures first. Each picture has a pixel of room around it."""
    pages, x, y, row = [{}], 0, 0, 0
    for name, picture in sorted(pictures.items(), key=lambda entry: (-entry[1].height, entry[0])):
        width, height = picture.width + 2, picture.height + 2
        if x + width > page_width:
            x, y, row = 0, y + row, 0
        if y + height > page_height:
            pages.append({})
            x, y, row = 0, 0, 0
        pages[-1][name] = x + 1, y + 1
        x, row = x + width, max(row, height)
    return pages


def smallest_page(pictures):
    """Width and height, powers of two, of the page that holds them all."""
    sides = [1 << bits for bits in range(4, 12)]
    width, height = (max(picture.size[axis] + 2 for picture in pictures.values()) for axis in (0, 1))
    sizes = [(across, down) for across in sides if across >= width for down in sides if down >= height]
    return next(size for size in sorted(sizes, key=lambda size: (size[0] * size[1], max(size), size))
                if len(arranged(pictures, *size)) == 1)


def page_image(pictures, places, size):
    """Around each picture its own border goes on, for filters look one pixel further."""
    page = Image.new("RGBA", size)
    for name, (x, y) in places.items():
        picture = pictures[name]
        page.paste(picture.resize((picture.width + 2, picture.height + 2), Image.NEAREST), (x - 1, y - 1))
        page.paste(picture, (x, y))
    return page


def image_set(index, name, form, pictures):
    """The record, and its files by their names in the resource's folder. The form is "tile", "group" or, for a large
    picture in pieces, the side of a piece."""
    record = forms.Images(index, name, form == "tile", "png24", [])
    if form == "tile":
        record.clips = [(0, 0, *picture.size, brick) for brick, picture in pictures.items()]
        return record, {f"{name}/{i}.png": png(picture) for i, picture in enumerate(pictures.values())}

    if form == "group":
        size = smallest_page(pictures)
        places, = arranged(pictures, *size)
        record.clips = [(*places[brick], *picture.size, brick) for brick, picture in pictures.items()]
        return record, {f"{name}.png": png(page_image(pictures, places, size))}

    side = form
    pages = arranged(pictures, side, side)
    columns = min(len(pages), 2)
    corners = [(i % columns, i // columns) for i in range(len(pages))]
    places = {brick: (x + column * side, y + row * side)
              for (column, row), page in zip(corners, pages) for brick, (x, y) in page.items()}
    record.clips = [(*places[brick], *picture.size, brick) for brick, picture in pictures.items()]
    record.split = side
    record.size = columns * side, (corners[-1][1] + 1) * side
    return record, {f"{name}_{column}_{row}.png": png(page_image(pictures, page, (side, side)))
                    for (column, row), page in zip(corners, pages)}
