"""Contact sheets: many pictures at one look."""
from PIL import Image, ImageDraw

COLUMNS, ROWS = 3, 3
CELL = 640, 427
CAPTION = 16


def contact_sheets(pictures, folder):
    """Writes sheet_1.png and so on, and returns their paths."""
    paths = []
    for first in range(0, len(pictures), COLUMNS * ROWS):
        some = pictures[first : first + COLUMNS * ROWS]
        columns = 2 if len(some) == 4 else min(len(some), COLUMNS)
        sheet = Image.new("RGB", (columns * CELL[0], -(-len(some) // columns) * (CELL[1] + CAPTION)), "#202020")
        for place, path in enumerate(some):
            left, top = place % columns * CELL[0], place // columns * (CELL[1] + CAPTION)
            picture = Image.open(path).convert("RGB")
            picture.thumbnail((CELL[0] - 4, CELL[1]), Image.BICUBIC)
            sheet.paste(picture, (left, top + CAPTION))
            ImageDraw.Draw(sheet).text((left + 2, top + 2), path.stem)
        paths.append(folder / f"sheet_{len(paths) + 1}.png")
        sheet.save(paths[-1], compress_level=1)
    return paths
