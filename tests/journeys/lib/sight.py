"""What a player sees of one frame, and how things are found in it. Boxes are (left, top, right, bottom) in the layouts'
units."""
import re

SURFACES = ("TopUIEditNode", "UIStage")
PLAIN = "engine::", "KXUI", "UI", "TopUIEditNode"  # classes that tell nothing of the panel


class Node:
    """`order` is that of drawing; `box` is what can be seen of the node, None when nothing can."""

    def __init__(self, id, parent, name, kind, order, box, enabled):
        self.id, self.parent, self.name, self.kind = id, parent, name, kind
        self.order, self.box, self.enabled = order, box, enabled
        self.lineage = []  # the ids of itself and of all above it


class Spot:
    """A widget, or some words of a text."""

    def __init__(self, node, box, called, is_text=False):
        self.node, self.box, self.called, self.is_text = node, box, called, is_text

    @property
    def middle(self):
        left, top, right, bottom = self.box
        return (left + right) / 2, (top + bottom) / 2


class Text:
    def __init__(self, node, pieces):
        self.node = node
        self.pieces = [(words, box) for words, box in pieces if box or words.isspace()]
        self.words = "".join(words for words, _ in self.pieces)

    def box_of(self, start, end):
        """Of the characters between the two, as far as the first piece has them."""
        for words, box in self.pieces:
            if start < len(words) and box:
                left, top, right, bottom = box
                width = (right - left) / len(words)
                return left + width * max(start, 0), top, left + width * min(end, len(words)), bottom
            start, end = start - len(words), end - len(words)
        return None


def pattern_of(wanted):
    """A plain text matches whole words and numbers only: "12" isn't in "120". Any blanks match any others."""
    if isinstance(wanted, re.Pattern):
        return wanted
    wanted = str(wanted)
    is_word = re.compile("[A-Za-z0-9]").match
    return re.compile(("(?<![A-Za-z0-9])" if is_word(wanted[:1]) else "")
                      + r"\s+".join(map(re.escape, wanted.split()))
                      + ("(?![A-Za-z0-9])" if is_word(wanted[-1:]) else ""))


def shared_depth(lineage, other):
    return len(set(lineage) & set(other))


class Sight:
    def __init__(self, report):
        self.nodes = {row[0]: Node(*row) for row in report["nodes"]}
        for node in self.nodes.values():
            self._find_lineage(node)
        texts = (Text(self.nodes[owner], pieces) for owner, pieces in report["texts"])
        self.texts = [text for text in texts if text.words.strip()]

    def _find_lineage(self, node):
        if not node.lineage:
            above = self.nodes.get(node.parent)
            node.lineage = [node.id, *(self._find_lineage(above) if above else ())]
        return node.lineage

    def lies_in(self, node, container):
        """`container` is a widget's name or a class; None is the whole screen."""
        return container is None or any(container in (self.nodes[id].name, self.nodes[id].kind) for id in node.lineage)

    def path_of(self, node):
        """Its name and those of the widgets around it, up to the panel's class."""
        names = []
        for id in node.lineage:
            above = self.nodes[id]
            if above.name:
                names.append(above.name)
            elif not above.kind.startswith(PLAIN):
                names.append(above.kind)
                break
        return " in ".join(names)

    def widgets(self, name, inside=None):
        """The visible ones of this name or class, the topmost first."""
        found = [node for node in self.nodes.values()
                 if name in (node.name, node.kind) and node.box and self.lies_in(node, inside)]
        return [Spot(node, node.box, f'the widget "{name}"') for node in sorted(found, key=lambda node: -node.order)]

    def words(self, wanted, inside=None):
        """Where the text is shown: first where it is all of a text, and among these the topmost."""
        pattern = pattern_of(wanted)
        found = []
        for text in reversed(self.texts):
            match = pattern.search(text.words)
            box = match and self.lies_in(text.node, inside) and text.box_of(*match.span())
            if box:
                found.append((match[0].strip() != text.words.strip(), Spot(text.node, box, f'the text "{match[0]}"', True)))
        return [spot for _, spot in sorted(found, key=lambda entry: entry[0])]

    def texts_in(self, node):
        return [text.words.strip() for text in self.texts if node.id in text.node.lineage]

    def in_row(self, spots, row, hidden=()):
        """Of the spots those closest to a text: in the tree, and then in height. None at all when the row's own widget is
        among the `hidden` lineages: the next row's doesn't stand in for it."""
        anchors = self.words(row)
        if not anchors or not spots:
            return []
        anchor = max(anchors, key=lambda one: max(shared_depth(one.node.lineage, spot.node.lineage) for spot in spots))
        depth = lambda lineage: shared_depth(lineage, anchor.node.lineage)
        best = min(spots, key=lambda spot: (-depth(spot.node.lineage), abs(spot.middle[1] - anchor.middle[1]),
                                            abs(spot.middle[0] - anchor.middle[0])))
        return [] if any(depth(lineage) > depth(best.node.lineage) for lineage in hidden) else [best]

    def surface_of(self, lineage):
        return next((id for id in lineage if id in self.nodes and self.nodes[id].kind in SURFACES), None)

    def is_covered(self, spot, taker):
        """Whether the node with this lineage, which took a touch on the spot, kept that touch from it."""
        own = spot.node
        if not taker or taker[0] in own.lineage or own.id in taker:
            return False
        node = self.nodes.get(taker[0])
        if node and 0 <= node.order < own.order:
            return False  # a caption lets the touch through to its button
        # Layouts also lay a clear button over a row's captions.
        is_neighbour = taker[1:2] and taker[1] in own.lineage and self.surface_of(taker) == self.surface_of(own.lineage)
        return own.enabled and not spot.is_text or not (is_neighbour and self.surface_of(taker))

    def touchable(self):
        """The widgets that take a touch in their middle, the topmost first."""
        spots = [Spot(node, node.box, node.name) for node in self.nodes.values() if node.enabled and node.box]
        spots.sort(key=lambda spot: -spot.node.order)
        holds = lambda box, x, y: box[0] <= x <= box[2] and box[1] <= y <= box[3]
        return [spot for place, spot in enumerate(spots) if not any(holds(above.box, *spot.middle) for above in spots[:place])]

    def layout(self):
        """Equal in two frames when no widget moves, comes or goes."""
        return {(node.id, *node.box) for node in self.nodes.values() if node.box and node.name}

    def describe(self):
        named = sorted((node for node in self.nodes.values() if node.box and node.name), key=lambda node: node.order)
        return ("texts: " + " | ".join(" ".join(text.words.split()) for text in self.texts)
                + "\nwidgets: " + " ".join(dict.fromkeys(node.name for node in named)))
