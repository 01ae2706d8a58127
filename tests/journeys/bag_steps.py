"""The character panel."""
from journey import *


def open_bag():
    role().send(0x251C)
    see("Character")
    settle()


def cell(number):
    """Of the first page, from 0."""
    return widget(f"gezi{number}", inside="yemian0")


def tap_item(kind):
    """In the unfiltered bag."""
    tap(cell(role().bag.first(kind).slot))
