"""What the client shows and knows, written down as {place: what is there}, to tell what an event has changed."""
import journey
from journey import look, step
from monkey import TICK, go_on, pass_time
from replay import OFF_SCREEN

# By the function's id or the code of the request that leads to it, where these ask for its data, else by its opener.
PANELS = {"RoleBag": 4, "guild": 2, "wings": 17, "achievements": 20, "friends": 10, "mail": 19, "activities": 0x4F30}
PANELS |= dict.fromkeys("""
    RoleAttribute TaskUI TeamUI SkillUI AutoFightUI GameSetUI KXEquipEnhance FightSpriteUI KXMagicCube KXDailyMission
    ProductionUI NpcMarket Shopping TempBagUI HaveSitUI KXWelfare SignInUI KXLingLongTower""".split())
FIRST_CODE = 0x1000
TABS = {"RoleBag": ["btn_shuxing", "shizhuangqiehuan"], "achievements": ["chenghao"], "friends": ["chouren", "heimingdan"],
        "TaskUI": ["zhixian", "richang"], "TeamUI": ["shenqingliebiaoanniu"], "KXEquipEnhance": ["xiangqian", "lianti"],
        "NpcMarket": ["title2", "title3"], "Shopping": ["titlebutton2", "titlebutton3"], "guild": ["ye5", "ye3"]}
STEPS = "quick_functions", "skill_buttons", "hud_state", "settings"
UNNAMED = "engine::", "KXUICanvas", "TopUIEditNode", "totalcontainers", "root", "_root"  # names that tell no place
NOISE = (
    "/time/", "/ping", "/zuobiao", "MainUI/ImageButton", "/dengdai", "/_winners",  # goes on by itself
    "teamAuction", "AuctionAbortive", "HUD button this", "robRedEnvelopes", "EnterUnderCityCountDown",  # ends by itself
    "mfmj/text7",  # how many realms are awake
    "total/kuang1", "total/leixinganniu", "total/pinzhianniu",  # a search that the auction house remembers
    "MiniChat", "GameNotice", "TeamTaskTipUI/KXTextShow", "TargetUI",  # said once, or aimed at: ends with the map
    "FastEquipUI", "KXHMItemBuy",  # offers that come and go
    "/_band/",  # the purse over each panel: the HUD has it too
    "KXFirstRechargeLayer", "CCTextFieldTTFExt",  # the offers take turns, the hint of an empty field pulses
    "KXNotifyToolBar", "BathHouseUI",  # only a journey brings them
    "chourenflist/hang/5",  # how long a foe is remembered
    "flist/hang/7",  # distances: a journey's step tells them to the hero of one map
)
TRACKER = "HUD with "
MOST_LETTERS = 300
MOST_LINES = 3  # of one panel


def note_screen(known, title, of_hud):
    """Of the HUD, or of what lies over it, in the order of drawing."""
    sight = look()

    def place(node):
        nodes = [sight.nodes[id] for id in node.lineage]
        kinds = [one.kind for one in nodes]
        if "GameMenu" not in kinds or ("MainUI" in kinds) != of_hud:
            return None
        path = [one.name or one.kind for one in reversed(nodes[: kinds.index("GameMenu")])]
        named = [name for name in path if not name.startswith(UNNAMED)]
        return "/".join([title, *named]) if named else None  # a countdown over all panels

    for text in sight.texts:
        if where := place(text.node):
            known.setdefault(f"{where} says", []).append(" ".join(text.words.split()))
    for node in sorted(sight.nodes.values(), key=lambda node: node.order):
        if node.box and node.name and (where := place(node)):
            known.setdefault(f"{where} is", []).append((node.enabled, *node.box))


def turn_to(tab, inside):
    """Returns whether the tap reached it. Nothing else is tapped."""
    sight = look()
    for spot in sight.widgets(tab, inside)[:1]:
        taker = step("finger_down", finger=0, at=spot.middle)
        journey.stage.frame()
        is_covered = sight.is_covered(spot, [id for id, _, _ in taker])
        step("finger_up", finger=0, at=OFF_SCREEN if is_covered else spot.middle)
        pass_time(2 * TICK)
        return not is_covered


def recall_hud():
    """And the store."""
    go_on()  # he may be on his way to another map
    known = {f"store, {name}": fact for name, fact in step("store").items()} | {name: step(name) for name in STEPS}
    for tab in "duiwu", "renwu":  # of the tracker: the team and the tasks
        if turn_to(tab, "TeamTaskTipUI"):
            known[title := f"{TRACKER}{tab}"] = True
            note_screen(known, title, of_hud=True)
    for button in sorted(step("hud_buttons"), key=lambda button: button["at"]):
        known.setdefault(f"HUD button {button['action']}", []).append((*map(int, button["at"]), button["name"]))
    return known


def open_by(name, way):
    if not way:
        step("open_panel", name=name, args=[])
    elif way < FIRST_CODE:
        step("function", way=way)
    else:
        step("send_bytes", code=way, body=[])


def recall_all(panels=PANELS):
    """The HUD, the store and these panels."""
    step("close_panels")
    pass_time(1)
    known = recall_hud()
    for name in panels:
        open_by(name, PANELS[name])
        pass_time(1)
        note_screen(known, name, of_hud=False)
        if name == "RoleBag":
            known["RoleBag/cells"] = step("bag_cells")
        for tab in TABS.get(name, ()):
            if turn_to(tab, "GameMenu"):
                note_screen(known, f"{name}, {tab}", of_hud=False)
        step("close_panels")
        pass_time(TICK)
    return known


def differences(before, after, noise=()):
    """{place: (before, after)}, the texts first. Of the tracker's tabs only what both have seen."""
    unseen = {place for place in before.keys() ^ after.keys() if place.startswith(TRACKER) and "/" not in place}
    places = sorted({**before, **after}, key=lambda place: (place.endswith(" is"), place))
    return {place: (before.get(place), after.get(place)) for place in places
            if before.get(place) != after.get(place) and place not in noise
            and place.partition("/")[0] not in unseen and not any(part in place for part in NOISE)}


def panels_of(places):
    return {place.partition("/")[0].partition(",")[0] for place in places} & PANELS.keys()


def tell_changes(found, event, before, after, noise=()):
    """A few of each panel; the client's log has all."""
    told = {}
    for place, (was, now) in differences(before, after, noise).items():
        panel = place.partition("/")[0]
        line = f"{event}: {place}: {was} -> {now}"[:MOST_LETTERS]
        told[panel] = told.get(panel, 0) + 1
        if told[panel] <= MOST_LINES:
            found.add(line, f"{event}: {place}")
        else:
            journey.stage.note(line)
