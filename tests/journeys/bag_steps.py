"""The character panel."""
from features.catalogue import KITS
from journey import *


def plain_bag(role):
    """For `prepare`: without what other features give a veteran."""
    for item in role.bag:
        if item.template not in KITS["veteran"]:
            role.bag.remove(item)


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
