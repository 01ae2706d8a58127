"""The areas that are always there."""
from model import area

TOWN = area(101, "Lotus Town", "town")
FIELD = area(102, "Boar Meadow", "field", pk_allowed=1)
CAVE = area(103, "Echo Cave", "cave", kind=1, sub_kind=0)
