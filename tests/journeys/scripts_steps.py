"""Steps that do what a map's script could."""
from journey import *


def script(code):
    """Runs Lua that has `world`. An error in it, such as a failed `assert`, fails the journey."""
    step("run_script", code="local world = Map.world; " + code)
