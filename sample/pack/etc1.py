"""ETC1: 4 x 4 pixels in 8 bytes, quick rather than perfect."""
import struct

MODIFIERS = ((2, 8), (5, 17), (9, 29), (13, 42), (18, 60), (24, 80), (33, 106), (47, 183))


def closest_steps(down_first):
    """For each table and difference in brightness: (squared error, pixel code)."""
    tables = []
    for small, large in MODIFIERS:
        steps = [(small, 0), (large, 1), (-small, 2), (-large, 3)]
        steps.sort(key=lambda step: step[0], reverse=not down_first)
        tables.append([min(((d - step) ** 2, order, code) for order, (step, code) in enumerate(steps))
                       for d in range(-255, 256)])
    return tables


# There is no step of 0. What is dark goes down and what is bright goes up, so that black and white stay what they are.
DARK_STEPS, BRIGHT_STEPS = closest_steps(True), closest_steps(False)
# Pixels count down the columns. The halves lie side by side or, flipped, one above the other.
HALVES = ((range(0, 8), range(8, 16)),
          ([i for i in range(16) if i % 4 < 2], [i for i in range(16) if i % 4 >= 2]))


def average(pixels, half):
    return [sum(pixels[i][channel] for i in half) / 8 for channel in range(3)]


def base_colours(first, second):
    """The header's colour bits and both colours as the decoder sees them."""
    five = [[min(31, round(c * 31 / 255)) for c in colour] for colour in (first, second)]
    steps = [b - a for a, b in zip(*five)]
    if all(-4 <= step <= 3 for step in steps):
        bits = [a << 3 | step & 7 for a, step in zip(five[0], steps)]
        return bits, 1, [[c << 3 | c >> 2 for c in colour] for colour in five]
    four = [[min(15, round(c * 15 / 255)) for c in colour] for colour in (first, second)]
    return [a << 4 | b for a, b in zip(*four)], 0, [[c * 17 for c in colour] for colour in four]


def encode_block(pixels):
    best = None
    for flip, halves in enumerate(HALVES):
        bits, differential, colours = base_colours(*(average(pixels, half) for half in halves))
        error, tables, codes = 0, [], [0] * 16
        for half, colour in zip(halves, colours):
            grey = sum(colour)
            tables_here = DARK_STEPS if grey < 384 else BRIGHT_STEPS
            differences = [(sum(pixels[i]) - grey) // 3 + 255 for i in half]
            half_error, table = min((sum(steps[d][0] for d in differences), t) for t, steps in enumerate(tables_here))
            error += half_error
            tables.append(table)
            for i, difference in zip(half, differences):
                codes[i] = tables_here[table][difference][2]
        if best is None or error < best[0]:
            signs = sum((code >> 1) << i for i, code in enumerate(codes))
            sizes = sum((code & 1) << i for i, code in enumerate(codes))
            control = tables[0] << 5 | tables[1] << 2 | differential << 1 | flip
            best = error, struct.pack(">4BHH", *bits, control, signs, sizes)
    return best[1]


def encode(image):
    """An RGB picture whose sides are multiples of 4."""
    width, height = image.size
    pixels = list(image.getdata())
    blocks = []
    for top in range(0, height, 4):
        for left in range(0, width, 4):
            blocks.append(encode_block([pixels[(top + y) * width + left + x] for x in range(4) for y in range(4)]))
    return b"".join(blocks)
