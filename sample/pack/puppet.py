"""Frames of things that move: parts hang on each other and follow tracks.

A puppet lists its parts, the topmost first: {"hand": {"brick": "hand", "pivot": [4, 2], "on": "arm", "at": [3, 20]}}.
The pivot is a place in the brick; it lies at "at", a place in the brick of the part that this one hangs "on", or in the
figure. "around" repeats a part in a circle about its pivot.

A motion gives some parts values for "x", "y", "turn" (degrees), "scale", "wide", "high" and "alpha": one, a list that is
spread evenly over the frames, or {"from": 0, "to": 90} for an even speed. A motion that loops comes back to the first ones.
"""
import math

START = {"x": 0, "y": 0, "turn": 0, "scale": 1, "wide": 1, "high": 1, "alpha": 1}


def value_at(values, frame, count, loops):
    """Changes slowly near the values of a list and quickly between them."""
    if isinstance(values, dict):
        return values["from"] + (values["to"] - values["from"]) * frame / count
    if not isinstance(values, list):
        return values
    place = frame * (len(values) / count if loops else (len(values) - 1) / max(1, count - 1))
    index = int(place)
    share = (1 - math.cos(math.pi * (place - index))) / 2
    return values[index] + (values[(index + 1) % len(values)] - values[index]) * share


def turned(point, degrees):
    cos, sin = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return point[0] * cos - point[1] * sin, point[0] * sin + point[1] * cos


def frame_of(puppet, motion, frame, sizes, mirrored=False, zoom=1):
    """The parts of a frame as (brick, x, y, alpha, turn, scale x, scale y). The drawing classes turn and scale a part
    about its middle. The bricks are `zoom` times as large as their sizes here. A motion's "size" shrinks it all."""
    joints = {}  # where a part's pivot lies, and how far it is turned

    def now(name, *kinds):
        values = START | motion.get(name, {})
        return [value_at(values[kind], frame, motion["frames"], motion.get("loops", True)) for kind in kinds]

    def joint(name):
        if name not in joints:
            part, (move_x, move_y, turn) = puppet[name], now(name, "x", "y", "turn")
            at = part["at"]
            if "on" in part:
                (x, y), angle = joint(part["on"])
                pivot = puppet[part["on"]]["pivot"]
                dx, dy = turned((at[0] - pivot[0], at[1] - pivot[1]), angle)
                at, turn = (x + dx, y + dy), turn + angle
            joints[name] = (at[0] + move_x, at[1] + move_y), turn + part.get("turn", 0)
        return joints[name]

    parts, side, size = [], -1 if mirrored else 1, motion.get("size", 1)
    for name, part in puppet.items():
        if part["brick"] not in sizes:
            continue
        scale, wide, high, alpha = now(name, "scale", "wide", "high", "alpha")
        if alpha <= 0 or scale <= 0:
            continue
        scales = scale * wide, scale * high
        (pivot_x, pivot_y), angle = joint(name)
        middle = [length // 2 for length in sizes[part["brick"]]]
        arm = [(at - pivot) * factor for at, pivot, factor in zip(middle, part["pivot"], scales)]
        for i in range(part.get("around", 1)):
            turn = (angle + 360 * i / part.get("around", 1) + 180) % 360 - 180
            dx, dy = turned(arm, turn)
            x, y = (round(at * size * zoom) - half * zoom for at, half in zip((side * (pivot_x + dx), pivot_y + dy), middle))
            parts.append((part["brick"], x, y, round(alpha, 3), round(side * turn, 1), round(side * scales[0] * size, 3),
                          round(scales[1] * size, 3)))
    return parts
