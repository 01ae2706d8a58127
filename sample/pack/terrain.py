"""A map from a picture of signs: " " sky, "~" water, "#" path, "=" planks, "," flowers, ":" marsh; all else is
grass, whatever stands on it.

Where two grounds meet, a cell is drawn by the ground at its four corners. Five pieces of an edge, turned and mirrored,
do for all sixteen cases.
"""
from resource_forms import TRANSFORMS

SKY, WATER, PATH, PLANKS, FLOWERS, MARSH = " ~#=,:"
NOTHING = -1, 0, 0

# Corners are the bits 1 and 2 above, 4 and 8 below. Where each goes under a transform:
MOVES = ((0, 1, 2, 3), (1, 3, 0, 2), (3, 2, 1, 0), (2, 0, 3, 1), (1, 0, 3, 2), (0, 2, 1, 3), (2, 3, 0, 1), (3, 1, 2, 0))
PIECES = {"Corner": 0b0001, "Edge": 0b0011, "Across": 0b1001, "Inner": 0b0111, "": 0b1111}


def chance(x, y, salt=0):
    """A number that looks random and is always the same."""
    value = (x * 374761393 + y * 668265263 + salt * 2147483647 + 12345) & 0xFFFFFFFF
    value = (value ^ value >> 13) * 1274126177 & 0xFFFFFFFF
    return value ^ value >> 16


def ways_to_draw():
    """For each set of corners the pieces that show it."""
    ways = {corners: [] for corners in range(1, 16)}
    for piece, corners in PIECES.items():
        for trans, moves in enumerate(MOVES):
            shown = sum(1 << moves[i] for i in range(4) if corners >> i & 1)
            ways[shown].append((piece, trans))
    return ways


WAYS = ways_to_draw()


class Land:
    def __init__(self, picture):
        self.rows = picture.strip("\n").splitlines()
        self.width, self.height = len(self.rows[0]), len(self.rows)

    def sign(self, x, y):
        return self.rows[y][x] if 0 <= x < self.width and 0 <= y < self.height else SKY

    def corners(self, x, y, belongs):
        """Which corners of a cell belong to a ground, by the four signs around each."""
        found = 0
        for i, (cx, cy) in enumerate(((x, y), (x + 1, y), (x, y + 1), (x + 1, y + 1))):
            if belongs([self.sign(cx - dx, cy - dy) for dx in (0, 1) for dy in (0, 1)]):
                found |= 1 << i
        return found

    def cliff(self, x, y):
        """The brick of the rock below the island's southern shore. The more island there is, the deeper it goes."""
        shore = next((row for row in range(y - 1, max(0, y - 14), -1) if self.sign(x, row) not in (SKY, PLANKS)), None)
        if shore is None:
            return None
        size = next(rows for rows in range(1, self.height) if self.sign(x, shore - rows) == SKY)
        depth = 1 + size // 5 + chance(x // 2, shore, 5) % 3
        below = y - shore
        if below >= depth:
            return "rockEnd" if below == depth else None
        return "rockTop" if below == 1 else f"rock{chance(x, y, 6) % 2}"


def is_land(sign):
    return sign not in (SKY, WATER, PLANKS)


def grass_at(signs):
    return any(is_land(sign) for sign in signs)


def path_at(signs):
    """Paths keep away from shores, but not from bridges."""
    return PATH in signs and WATER not in signs and (SKY not in signs or PLANKS in signs)


def layers(land, bricks):
    """Two of them: the ground, and what lies on it."""
    numbers = {brick: number for number, brick in enumerate(bricks)}

    def cell(brick, trans=0):
        return (numbers[brick], trans, 0) if brick else NOTHING

    def any_of(name, x, y, transforms):
        """One of the bricks name0, name1 ..."""
        choice = [brick for brick in bricks if brick.rstrip("0123456789") == name]
        return cell(choice[chance(x, y) % len(choice)], transforms[chance(x, y, 1) % len(transforms)])

    def piece(name, corners, x, y):
        if not corners:
            return NOTHING
        if corners == 15:
            return any_of(name, x, y, range(8))
        shape, trans = WAYS[corners][chance(x, y, 2) % len(WAYS[corners])]
        return cell(name + shape, trans)

    ground, upon = [], []
    for y in range(land.height):
        ground.append([])
        upon.append([])
        for x in range(land.width):
            sign = land.sign(x, y)
            shore = piece("grass", land.corners(x, y, grass_at), x, y)
            if is_land(sign):
                below = shore
                above = piece("path", land.corners(x, y, path_at), x, y)
                if above == NOTHING and sign in (FLOWERS, MARSH):
                    above = any_of("flower" if sign == FLOWERS else "marsh", x, y, (0, 4))
            else:
                below = any_of("water", x, y, (0, 4)) if sign == WATER else cell(land.cliff(x, y), 4 * (chance(x, y) % 2))
                above = shore
                if sign == PLANKS:
                    below, above = shore, cell("planks", 4 * (land.sign(x - 1, y) == PLANKS))
            ground[-1].append(below)
            upon[-1].append(above)
    return [ground, upon]
