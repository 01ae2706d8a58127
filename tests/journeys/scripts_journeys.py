"""What scripts do: plots, guides, a panel of their own, and the events of a dungeon."""
import dataclasses

from features.catalogue import RED_POTION
from features.dungeon_gates import BIG_WORLD, go_in
from features.places import CAVE, FIELD, SLIME
from features.storyteller import FIRST_STEPS, FORTUNE, MEAL, STORYTELLER, TALE
from journey import *
from scripts_steps import *
from world_steps import *

LESSON = dataclasses.replace(CAVE, entry={**CAVE.entry, "instance": 107})
BESIDE = (480, 200)  # on nothing that a guide points at


def hear(line):
    see(re.compile(line))
    picture(line.split()[-1])
    tap(BESIDE)


def watching_the_tale():
    camera = tile_place(spot("square"))
    command(f"!plot {TALE}")
    see(re.compile("The boars"))
    gone("touxiang")
    assert tile_place(spot("square")) != camera
    return camera


def back_from_the_tale(camera):
    sent("notifyPlotFinish", TALE)
    widget("touxiang")
    until(lambda: tile_place(spot("square")) == camera, what="the camera back at the hero")
    equal(find_unit("Scout Han"), None)


@journey()
def plot_plays_to_its_end():
    press("touxiang"); see("Menu")
    camera = watching_the_tale()
    equal(unit("Scout Han").tile, (56, 33))
    see_no("Menu"); command(f"!plot {TALE}")  # once is enough
    role().send(0x5334, "u32", 300)  # a blessing, which has a panel at other times
    key("back")
    gone("shuzi")
    see_no(re.compile("leave", re.IGNORECASE))
    for line in ("The boars", "the ground shakes", "Go and look"):
        hear(line)
    back_from_the_tale(camera)
    role().send(0x5334, "u32", 300)
    widget("shuzi")


@journey()
def plot_that_his_death_cuts_short_is_told_again():
    watching_the_tale(); command("!die"); see("You have fallen"); wait(1)
    equal(requests("notifyPlotFinish"), [])


@journey()
def plot_is_skipped():
    camera = watching_the_tale()
    press("ImageButton")
    see("Skip this story?")
    picture("question")
    press_text("OK")
    back_from_the_tale(camera)
    press("touxiang")
    see("Menu")


@journey()
def story_keeps_the_hero_where_he_is():
    with holding("yaogan", by=(-40, 0)):
        command(f"!plot {TALE}")
        place = hero().tile
        wait(0.5)
    tap((300, 300))
    hear("The boars")
    equal(hero().tile, place)


@journey()
def question_whether_to_skip_ends_with_the_story():
    watching_the_tale()
    for line in ("The boars", "the ground shakes", "Go and look"):
        hear(line)
    press("ImageButton", settles=False); see("Skip this story?")
    sent("notifyPlotFinish", TALE); see_no("Skip this story?")


@journey(role="ann")
def storyteller_tells_a_beginner_his_tale():
    talk_to(STORYTELLER.name)
    see(re.compile("The boars"))


def follow_the_guide():
    command(f"!guide {FIRST_STEPS}")
    for number, (words, button) in enumerate([("portrait", "touxiang"), ("things", "beibao"), ("strong", "btn_shuxing")]):
        see(re.compile(words))
        tap(BESIDE)
        if number == 0:
            see("Tap where the finger points.")
        picture(f"step{number}")
        press(button)
    sent("notifyGuideFinish", FIRST_STEPS)
    see("Basics")
    press("backBtn")
    gone("btn_shuxing")


@journey()
def guide_leads_through_three_taps():
    follow_the_guide()


@journey(size=(1024, 768))
def guide_on_a_screen_of_4_to_3():
    follow_the_guide()


@journey()
def guide_leads_through_a_cell_of_the_bag():
    command(f"!guide {MEAL}")
    for words, button in (("portrait", "touxiang"), ("things", "beibao")):
        see(re.compile(words))
        press(button)
    see(re.compile("peach", re.IGNORECASE))
    tap(BESIDE)
    picture("peach")
    press("ItemShow", row="12")
    sent("notifyGuideFinish", MEAL)
    see("Sweet and ripe.")


@journey()
def guides_follow_each_other():
    with server().lock:
        for guide in (FIRST_STEPS, MEAL):
            server().world.obey(role(), f"!guide {guide}")
    for words, button in (("portrait", "touxiang"), ("things", "beibao"), ("strong", "btn_shuxing"), ("portrait", "touxiang")):
        see(re.compile(words))
        press(button)
    equal(requests("notifyGuideFinish"), [[FIRST_STEPS]])


@journey()
def panel_over_the_finger_ends_the_guide():
    command(f"!guide {FIRST_STEPS}")
    see(re.compile("portrait"))
    open_panel("KXMailUI", 1)  # asked for before the guide began
    sent("notifyGuideFinish", FIRST_STEPS)
    press("backBtn")
    press("touxiang")
    see("Menu")


@journey()
def panel_under_way_ends_the_guide_before_it_points():
    with server().lock:
        server().world.obey(role(), f"!guide {FIRST_STEPS}")
    step("function", way=20)  # he taps "Feats": the answer comes right behind the guide
    sent("notifyGuideFinish", FIRST_STEPS)
    press("backBtn")
    press("touxiang")
    see("Menu")


@journey()
def questions_are_answered_over_a_guide():
    key("back"); command(f"!guide {FIRST_STEPS}")
    see("Do you really want to leave?", re.compile("portrait")); picture("question_and_guide")
    press("but2"); see_no("Do you really want to leave?")
    tap(BESIDE); see("Tap where the finger points.")

    see(re.compile("portrait")); press("touxiang"); see(re.compile("things")); press("beibao")

    command("!die"); script("world:showColorMask(true)")
    see("You have fallen"); settle(); picture("fallen_hero")
    press("death_btn2"); gone("KillPopup")


@journey()
def empty_notice_keeps_no_story_waiting():
    camera = watching_the_tale()
    role().send(0x95DF, "str str", "", "")
    for line in ("The boars", "the ground shakes", "Go and look"):
        hear(line)
    back_from_the_tale(camera)


@journey()
def broken_scripts_keep_nothing():
    on_the_meadow("before_wall")
    x, y = hero().tile
    takes_all = "world:setFocusBack(false); world:setWaitTouch(true); world:lua_setUnControl(true); world:lua_setShowMode(0);"
    script(f"Map.plots[99] = function() {takes_all} Map.stage:wait(0.5); error('a torn page') end; Map.on.skipPlot = nil")
    expect("a torn page")
    command("!plot 99")
    gone("touxiang")
    wait(1); tap(BESIDE)  # away with the message
    press("ImageButton"); press_text("OK")  # he leaves what doesn't end
    widget("touxiang")
    walk_to((x - 3, y))
    equal(hero().tile, (x - 3, y))

    role().move_to(server().world.open(LESSON))
    arrive()
    script("Dungeon.events[2] = function() Dungeon.manager:showUI(false); Dungeon.stage:wait(0.5); error('a lost page') end")
    expect("a lost page")
    role().send(0x4391, "u32", 2)
    gone("touxiang")
    widget("touxiang")


@journey()
def scripts_hear_of_places_and_taps():
    script("local around = world:getCompPosition('pelk_mainui/ui_jstouxiang_1.gui.xml', 'touxiang'); "
           "assert(around.x == 0 and around.y == world:getWinSize().height, around.y); "
           "Map.heard = {}; Map.on.touchBtn = function(_, _, what) Map.heard[what] = true end")
    press("maskCanvas"); see("Dungeons"); tap((316, 279))  # an NPC's mark
    script("assert(Map.heard.actionfunction)")
    open_panel("KXTwoDCode"); press("huantupian"); press("twodicon", nth=12)
    script("assert(Map.heard.actionewm_icon12)")


@journey()
def panel_of_a_script():
    command(f"!guide {FORTUNE}")
    see("Fortune sticks", role().name)
    sent("notifyGuideFinish", FORTUNE)
    settle()
    press("draw")
    see("A long road, and good company on it.")
    picture("fortune")
    press("draw"); press("draw"); gone("draw")
    press("close")
    see_no("Fortune sticks")


@journey()
def dungeon_script_stages_its_events():
    role().move_to(server().world.open(LESSON))
    arrive()
    ground = hero().tile
    role().send(0x4391, "u32", 1)
    gone("touxiang")
    wait(2.2)
    picture("stones")
    sent("noticeEventDone", 1)
    widget("touxiang")
    equal(hero().tile, ground)

    slime = role().map.spawn(SLIME, (ground[0] + 4, ground[1]))
    role().send(0x4391, "u32", 2)
    role().send(0x43A3, "u16[u32 u16 u16 u16]", [(1, ground[0] - 2, ground[1], 65)])
    role().send(0x9019, "u16=0 u8=0 str u16 u16", "", ground[0] + 6, ground[1] - 3)
    see(re.compile("00:01:0"))
    picture("wave")
    equal(len(requests("noticeEventDone")), 1)
    role().map.remove(slime)
    sent("noticeEventDone", 2)


@journey()
def big_world_lets_stones_fall():
    with server().lock:
        go_in(role(), BIG_WORLD)
    arrive(); press("guanbianniu")
    x, y = hero().tile
    script("Dungeon.heard = 0; local fall = Dungeon.on.handleAnimtion; "
           "Dungeon.on.handleAnimtion = function(...) fall(...); Dungeon.heard = Dungeon.heard + 1 end")
    role().send(0x901A, "u8=1 u16 u16 u32=120", x + 4, y)
    wait(0.4)
    picture("stone")
    script("assert(Dungeon.heard == 1)")


def on_the_meadow(place):
    role().move_to(server().world.open(FIELD))
    arrive()
    stand_at(place)


@journey()
def script_that_keeps_a_dead_unit_gets_an_error():
    on_the_meadow("before_gap")
    slime = role().map.spawn(SLIME, (hero().tile[0] - 2, hero().tile[1]))
    tap_unit(slime)
    script("kept = assert(world:getUserAim())")
    role().map.remove(slime)
    wait(3)
    expect("invalid 'self' in function 'setShowName'")
    script("kept:setShowName(true)")


@journey()
def script_darkens_moves_and_flies_the_hero():
    on_the_meadow("before_wall")
    x, y = hero().tile
    script("local scenery = YQEventManager:getEventManager(); "
           "scenery:addYQAnimation('gate', 'uieffect/chuansongmen_red/output/chuansongmen_red.xml', 'chuansongmen_red'); "
           "assert(scenery:getYQAnimation('gate')); scenery:removeYQAnimation('gate')")
    script("world:setEventFlag(100); world:showUI(false); world:blackMask(world:getUser()); "
           "world:addGuidePlayerShowSprite(1, 101, 1, 0, 700, 420)")
    wait(0.5)
    picture("dark")
    script("world:removeBlackMask(world:getUser()); world:clearGuide(); world:showUI(true); world:setEventFlag(0)")
    for order, tile in ((f"userMoveTo(Map.tile({x - 3}, {y}))", (x - 3, y)), (f"lua_playerFlyTo(0, {x - 6}, {y})", (x - 6, y)),
                        (f"flyTo(Map.tile({x - 6}, {y + 2}))", (x - 6, y + 2)), (f"setUserPos(Map.tile({x}, {y}))", (x, y))):
        script("world:" + order)
        wait(2)
        equal((order, hero().tile), (order, tile))


@journey()
def run_goes_on_after_a_flight():
    on_the_meadow("before_wall")
    x, y = hero().tile
    goal = spot("before_gap")
    run_to(FIELD, goal)
    script(f"world:lua_playerFlyTo(0, {x - 3}, {y})")
    equal(world().hero_runs, False)
    until(lambda: hero().tile == goal, within=30, what="the end of the run")


@journey()
def clouds_close_before_the_loading_scene():
    playing = scene()
    step("close_clouds")
    wait(0.5)
    picture("clouds")
    until(lambda: scene() != playing, what="the loading scene")


@journey()
def script_that_takes_the_world_away_doesnt_end_the_game():
    script("world:userMoveTo(Point(1e30, -1e30)); tolua.cast(world, 'Node'):getChildByTag(-1):removeFromParent()")
    wait(1)
    script("tolua.cast(world, 'Node'):removeFromParent()")
    wait(2)
    press("touxiang")
    press("beibao")
    see("Bag")


@journey()
def notices_wait_for_the_end_of_a_story():
    open_panel("KXMailUI", 1); command("!luck"); see("Reels of fortune"); picture("over")
    role().send(0x2D17); gone("KXRandomBuff"); widget("KXMailUI")  # it wasn't taken away
    step("close_panels")
    script("world:setEventFlag(1)")
    command("!luck"); role().send(0x2D17); command("!auction"); role().send(0x3527, "u8=1"); command("!contest"); wait(2)
    see_no("Loot auction"); see_no("Swift Yan"); equal(requests("getAnnouncement"), [])
    script("world:setEventFlag(0)")
    see("Loot auction"); press("close", inside="KXTeamAuction"); widget("AnnouncementUI"); gone("KXRandomBuff")
    press("close"); see("Swift Yan")


def short_of_potions(role):
    for potion in [item for item in role.bag if item.template is RED_POTION]:
        role.bag.remove(potion)


@journey(prepare=short_of_potions)
def potions_are_offered_after_the_story():
    script("world:setEventFlag(1)"); wait(45); gone("KXHMItemBuy")
    script("world:setEventFlag(0)"); widget("KXHMItemBuy", within=25)


@journey()
def a_hunter_rests_while_an_event_runs():
    """Though it has closed a panel for which he had paused."""
    command("!go meadow"); arrive(); stand_at("before_pen")
    open_panel("AutoFightUI"); press("kqgj"); until(lambda: requests("userAttack"), within=20)
    open_panel("TaskUI"); script("world:setEventFlag(1)"); wait(1)
    blows = len(requests("userAttack")); wait(6); equal(len(requests("userAttack")), blows)
    script("world:setEventFlag(0)"); until(lambda: len(requests("userAttack")) > blows, within=20)
