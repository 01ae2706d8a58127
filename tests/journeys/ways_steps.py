"""Walks ways into panels: each leads there, and when its panel has closed nothing of it is left."""
from features.catalogue import GOWN, PEACH
from features.places import HEALER
from journey import *
from world_steps import census, unit

DIALOG = "YQPopComponent"
GUILD = "LegionTable"  # for who has none
STALL = "reqShowSkillUI"  # what opens depends on where the hero stands
FUNCTIONS = {2: GUILD, 3: "SkillUI", 4: "RoleBag", 5: "KXMagicCube", 6: "NpcMarket", 7: "TaskUI", 8: "Shopping",
             9: "GameSetUI", 10: "FriendListUI", 11: "ProductionUI", 12: "FightSpriteUI", 13: "KXEquipEnhance",
             16: "TeamUI", 17: "KXWingAdvance"}


def drawn(kind):
    """A panel itself needn't have a size."""
    sight = look()
    return any(node.box and sight.lies_in(node, kind) for node in sight.nodes.values())


def close_all():
    if drawn(DIALOG):
        press("but2" if shown("but2", inside=DIALOG) else "but1", inside=DIALOG)
    step("close_panels")
    wait(0.2)


def walk(ways, take):
    """`ways` gives for each the class of the panel, or the name of the request, that it leads to. The first round makes what
    is made once and kept."""

    def one_round():
        for way, goal in ways.items():
            asked = len(requests(goal))
            take(way)
            settle()
            until(lambda: drawn(goal) or len(requests(goal)) > asked, what=f"{goal} behind {way}")
            settle()
            close_all()
            until(lambda: not drawn(goal), what=f"{goal} to close")

    counts = lambda: {what: count for what, count in census().items() if what != "texture_bytes"}
    one_round()
    before = counts()
    one_round()
    equal(counts(), before)


def openers():
    """Of all panels. An opener leads to the class that it is named after, and needs no arguments, unless it stands here."""
    others = {"JumpUI": "JumpToNext", "LegionManager::LM_LegionInfo": "guildInfo", "LegionManager::createLegionList": GUILD,
              "WizardAfterPvp": "BigWorldEndUI", "WorldMapListener": "WorldMapManager"}
    arguments = {
        "ActivityNoticeUI": [2, "Meditation"], "ChildMenuUI": [4, 28], "ChildMenuUI::friendList": [4, 28, 0],
        "FashionComp": [role().fashion.first(GOWN).id, 1, 1], "InterActionBtnUI": [480, 320],
        "ItemDetail::autoFightNode": [PEACH.id], "KXMailUI": [1], "KXMailUI::writeTo": ["Ann"],
        "NpcInterController": [unit(HEALER.name).id], "WizardAfterPvp": [1, 2, 3, 1],
    }
    step("auction_notice"); command("!maintain")  # their panels have nothing to show without
    gone = "EnterUnderCityCountDown"  # at once when there is no leader
    return ({name: others.get(name, name.split("::")[0]) for name in step("openers") if name != gone},
            lambda name: step("open_panel", name=name, args=arguments.get(name, [])))


def by_step(name):
    return lambda way: step(name, way=way)
