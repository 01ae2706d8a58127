"""Which functions of the game a role may use."""
from model import on

# By id: the level that unlocks it.
LEVELS = {
    3: 1, 4: 1, 7: 1, 9: 1,  # skills, bag, tasks, settings
    19: 2, 10: 3, 16: 4, 8: 5, 20: 6,  # mail, friends, team, mall, achievements
    13: 8, 11: 10, 2: 12, 12: 14, 5: 16, 6: 18, 22: 20,  # growth, crafting, guild, war spirit, cube, auctions, stall
}
GUILD, FEATS = 2, 20
MENU, TOOL_BAR = 1, 309  # for their red points: on the portrait, and on the button of events
SUB_FUNCTIONS = {10: [102], 13: [131, 132, 133], 20: [201, 202]}


def function_list(role):
    return [(number, [(sub, 1, "") for sub in SUB_FUNCTIONS.get(number, [])]) for number in sorted(role.functions)]


@on("created")
@on("levelled")
def unlock(role):
    new = sorted(number for number, level in LEVELS.items() if level <= role.level and number not in role.functions)
    role.functions.update(new)
    role.data["functions"] = function_list(role)
    for number in new:
        role.world.tell("unlocked", role, number)
