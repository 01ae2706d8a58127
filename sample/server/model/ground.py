"""The lie of the land."""
import functools

TILE = 32


class Ground:
    def __init__(self, name):
        self.scene, self.music, self.area = 1, 2, 0
        self.spots = {"start": (20, 16)}
        self.stands = [(8 + 4 * (number % 8), 8 + 4 * (number // 8)) for number in range(48)]
        self.exits, self.fly_points = {}, {}

    @staticmethod
    @functools.cache
    def named(name):
        return Ground(name)
