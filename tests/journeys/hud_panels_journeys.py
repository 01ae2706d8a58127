import re

from features import tasks, team
from features.buffs import Buffs
from features.catalogue import HERB, RED_POTION
from features.places import CAVE, FIELD, HEALER, TOWN
from features.skills import SPLITTER, Training
from hud_steps import another_make
from journey import *
from model import MONEY, pack
from packages import take_layouts
from world_steps import *

LEFT, RIGHT, UP, DOWN, A, B, Y, X, L1, L2, R1, R2, SELECT = (1 << bit for bit in range(13))


def on_server(function, *arguments):
    with server().lock:
        function(*arguments)
    settle()


def go_to(area, where):
    on_server(role().move_to, area, tuple(area.ground.spots[where]))
    arrive()


def gamepad(x=0, y=0, buttons=0):
    step("gamepad", x=x, y=y, buttons=buttons)
    frames(2)


def click(button):
    gamepad(buttons=button)
    gamepad()


# ---- Controls ----


@journey()
def hero_is_steered_while_he_casts():
    go_to(FIELD, "slimes")
    start = hero()
    with holding("yaogan", by=(70, 0)):
        wait(0.5)
        assert hero().x > start.x + 40 and abs(hero().y - start.y) < 8
        with holding("fastSkillSecond", finger=1):
            frames()
        sent("userAttack")
        picture("both_thumbs")
    stand()
    see(re.compile(r"\d"), inside="fastSkillSecond")


@journey(size=(1260, 540))
def stick_is_centred_on_a_wide_screen():
    equal(widget("yg1").middle, widget("yaogan").middle)
    with holding("yaogan", by=(0, 400)):  # far off the pad
        start = hero()
        wait(0.4)
        assert hero().y > start.y + 30 and abs(hero().x - start.x) < 8
    stand()
    press("touxiang"); picture("functions")
    tap((1200, 400)); gone("gnban_di")


@journey()
def swipes_go_through_the_targets():
    go_to(FIELD, "slimes")
    aimed = []
    for down in 40, 60, 80:  # the longer ones leave the button
        drag("fastSkillNormal", by=(0, down), seconds=0.1)
        aimed.append(hero().aim)
    equal(len(set(aimed) - {0}), 3)
    equal(requests("userAttack"), [])
    drag("fastSkillNormal", by=(0, -200), seconds=0.1)  # there is no player to fight
    equal(hero().aim, aimed[-1])
    see("Leaf Slime Lv.1", "70/70", inside="TargetUI"); picture("target")
    press("fastSkillNormal")
    sent("userAttack", aimed[-1])
    see_no("70/70")


@journey()
def gamepad_steers_aims_and_casts():
    go_to(FIELD, "slimes")
    start = hero()
    gamepad(x=-1); wait(0.3); gamepad(); stand()
    assert hero().x < start.x - 30
    gamepad(buttons=DOWN); wait(0.3); gamepad(); stand()
    assert hero().y > start.y + 30
    click(R2)
    assert hero().aim
    click(Y)
    sent("userAttack")
    click(SELECT)
    see("Do you really want to leave?")


@journey(prepare=lambda role: role.state(Training).slots[role.weapon_type].update({2: SPLITTER}))
def a_charge_shows_its_bar():
    go_to(FIELD, "boars")
    stand_by("Wild Boar"); tap_unit("Wild Boar")
    press("fastSkillFirst", settles=False)
    until(lambda: 20 < step("cast_bar") < 100); picture("charging")
    until(lambda: step("cast_bar") == 100)
    until(lambda: step("cast_bar") == -1)


@journey()
def gathering_is_broken_off_and_finished():
    go_to(FIELD, "herbs")
    herbs = role().bag.count(HERB)
    talk_to("Moon Herb")
    see("Picking")
    with holding("yaogan", by=(-60, 0)):
        wait(0.2)
    picture("broken_off"); see_no("Picking")
    equal(role().bag.count(HERB), herbs)
    talk_to("Moon Herb"); picture("picking")
    until(lambda: role().bag.count(HERB) > herbs)


@journey(role="ann")
def skill_buttons_open_with_the_story():
    equal(step("skill_buttons"), [True, False, False, True, False])
    gone("guaji"); gone("duiwu"); picture("beginner")
    start = hero().tile
    for lock in "fastSkillFirst", "fastSkillSecond":
        press(lock); stand(); equal(hero().tile, start)
    step("fly_skill_button", index=3, seconds=1)
    wait(0.5)
    picture("flying"); wait(2)
    command("!level 3")
    until(lambda: step("skill_buttons") == [True, True, True, True, False])


# ---- The portrait ----


@journey()
def hero_is_hurt_and_drinks():
    potions, most = role().bag.count(RED_POTION), role().max_hp
    see(f"{most}/{most}"); see(str(role().power), inside="zdlnumber"); equal(read("xue1"), str(potions))
    command(f"!hurt {most - 300}")
    sent("ohUserItem")
    see(str(potions - 1), inside="xue3"); see(f"{role().hp}/{most}"); picture("drunk")
    on_server(role().earn, MONEY, 5)
    see(str(role().purse[MONEY]), inside="jinbi")


@journey()
def pk_mode_is_chosen_where_it_may_be():
    press("pk"); see("There is no PK on this map."); gone("pklist")
    go_to(FIELD, "start")
    press("pk"); picture("list")
    tap((600, 300)); gone("pklist")
    press("pk"); press("but4")
    sent("killReq", 3); see("You fight by your own rules."); widget("pk3")
    server().refuse("killReq", "Not now.")
    press("pk3"); press("but3")
    see("Not now."); widget("pk3"); gone("pk2")
    server().delay("killReq", 2); press("pk3"); press("but3", settles=False)
    press("pk2", settles=False); press("but4", settles=False); widget("pk2"); sent("killReq", 2)  # one at a time,
    settle(); widget("pk3"); equal(requests("killReq")[-1], [3])  # and the last choice counts
    go_to(TOWN, "start")
    see("There is no PK here"); widget("pk")


@journey()
def a_pk_mode_is_answered_on_the_next_map():
    on_server(role().world.map(CAVE).fields.update, {"pk_allowed": 1}); go_to(FIELD, "start")
    server().delay("killReq", 3); press("pk"); press("but3", settles=False)
    go_to(CAVE, "start"); widget("pk2")  # it counts there
    go_to(FIELD, "start"); widget("pk"); gone("pk2")
    server().lose("killReq"); press("pk"); press("but4"); widget("pk3")
    go_to(CAVE, "start"); role().send(0x5201, "str", "Not now.", result=1); see("Not now."); widget("pk2")
    go_to(FIELD, "start"); widget("pk"); gone("pk3")
    server().lose("killReq"); press("pk"); press("but4"); go_to(CAVE, "start"); press("pk2"); press("but4")  # he asks anew
    go_to(FIELD, "start"); widget("pk"); gone("pk3")


@journey()
def buffs_count_down_and_expire():
    for name in ("vigour", "iron", "boar"):
        command(f"!buff {name}")
    press("buff"); see("You have no blessing.")
    press("djbuff"); see("Stays for good", row="Vigour"); picture("effects")
    see("00:00:15", row="Iron Skin", within=6)
    see_no("Boar Shape", within=8)
    equal(len(requests("reqGetRandomBuffList1")), 2)
    equal(len(requests("reqGetRandomBuffList")), 1)
    press("close", inside="buff_ban"); gone("buff_ban")


@journey()
def an_ended_buff_leaves_the_list_of_a_server_that_cuts_its_seconds():
    link, usual = role().link, role().link.meddle

    def cut(packet):
        if packet[0] != 0x2D1C:
            return usual(packet)
        listed = [(kind.icon, kind.name, int(borne.ends - server().now())) for kind, borne in role().state(Buffs).items()]
        return usual((0x2D1C, pack("u16[u32 str u32] u8=0", listed), 0))

    link.meddle = cut
    command("!buff boar"); press("buff"); press("djbuff"); see("Boar Shape"); wait(12); picture("ended"); see_no("Boar Shape")


# ---- Functions ----


@journey(role="ann")
def only_unlocked_functions_can_be_pressed():
    press("touxiang"); picture("functions")
    assert enabled("beibao") and not enabled("zongmen")
    tap((20, 600)); gone("gnban_di"); wait(0.3)
    press("touxiang"); widget("gnban_di")
    command("!level 2"); until(lambda: enabled("youjian"))


@journey()
def functions_are_dragged_to_the_quick_slots():
    step("allow_function_drags")
    press("touxiang")
    drag("youjian", to=widget("haoyou"), hold=0.5)
    before = step("quick_functions")
    assert 19 not in before
    for name in ("youjian", "haoyou", "shezhi"):
        drag(name, to=(480, 120), hold=0.5)
    assert step("quick_functions") in ([9, 19], [9, 10]), step("quick_functions")
    with holding("mofang"):
        wait(0.6); picture("wiggling")
    filled = step("quick_functions")
    restart()
    equal(step("quick_functions"), filled)


@journey()
def tool_bars_show_what_waits():
    press("btn1"); see("Welfare", "Activities")
    on_server(role().send, 0x3C17, "u8=1 u8=1")
    press("btn1"); gone("zhankai")
    press("btn1"); press("jdk"); sent("reqGetRetailerCardUI")
    command("!notices 3"); see("3", inside="btn2"); picture("open")
    go_to(FIELD, "start"); see("3", inside="btn2")
    command("!notices -1"); gone("btn2")


def in_a_quiet_town(role):
    town = role.world.map(TOWN)
    x, y = town.ground.spots["west_street"]
    town.fields |= {"low_synchro": 1, "has_sit_area": 1, "sit_area": pack("u32 u32 u32 u32=0", x, y, 64)}


@journey(prepare=in_a_quiet_town)
def shortcuts_lead_to_stalls_and_meditation():
    until(lambda: enabled("gnThird"), within=20)
    picture("shortcuts"); gone("fastSkillNormal")
    press("gnThird"); stand()
    equal(hero().tile, spot("west_street"))
    on_server(role().send, 0x4604)
    widget("gnThird2"); gone("gnThird")
    on_server(role().send, 0x4602, "u8=0 u8=1 u32=0 u32=0 u16=3 u8=1"); widget("gnThird3")
    command("!die"); wait(4); press_text("Revive here"); widget("gnThird2")  # he may sit on
    press("gnFirst"); sent("reqShowSkillUI")

    role().map.fields |= {"has_sit_area": 0, "sit_area": b""}; restart()
    press("gnThird"); see("This is no place to meditate.")


@journey(size=(960, 640))  # on others a root that names no edge stays in the middle
def hud_stands_on_layouts_of_another_make():
    places = {name: widget(name).middle for name in ("touxiang", "name", "quyu1", "fastSkillFirst", "fastSkillNormal")}
    take_layouts(another_make); restart()
    picture("another make")
    equal({name: widget(name).middle for name in places}, places)
    x, y = unit(HEALER.name).tile; stand_at((x, y - 4))
    with holding("yaogan", finger=1):
        tap_unit(HEALER.name); equal(hero().aim, unit(HEALER.name).id)
    press("touxiang"); see("Menu")


# ---- The tracker ----


@journey(role="ann")
def tasks_follow_each_other():
    see("A new face (done)"); picture("first")
    command("!task"); see("What you carry (new)", "Boar hunt"); picture("second")
    press_text("Boar hunt"); see("Your level is too low for this task.")
    command("!task"); command("!task"); see("New feature"); picture("unlocked")


@journey()
def mates_join_summon_and_leave():
    press("duiwu"); see("Find a team")
    for _ in range(3):
        command("!mate")
    first, second, third = team.team_of(role()).members[1:]
    see(f"{first.name} has joined the team.")
    second.hp, third.hp = second.max_hp // 3, 0
    on_server(role().send, 0xD0B5, "u32", first.id)
    see("Offline", row=first.name); see(f"{second.hp}/{second.max_hp}"); see("Fallen")
    on_server(team.lead, team.team_of(role()), second)
    see(f"{second.name} leads the team now."); wait(2); picture("team")
    assert text(second.name, inside="duiyuan1232").middle[1] < text(first.name, inside="duiyuan1232").middle[1]

    go_to(FIELD, "start")
    see(third.name, inside="duiyuan1232")
    on_server(team.summon, second, role())
    press_text("Cancel"); sent("isAgreeSummon", 0)
    on_server(team.leave, third); see_no(third.name, inside="duiyuan1232")

    press("likaiduiwu"); press_text("Cancel")
    equal(len(requests("isAgreeSummon")), 1)
    press("likaiduiwu"); press_text("OK")
    see("Find a team"); equal(team.team_of(role()), None)


@journey()
def a_line_is_tapped_while_its_task_changes():
    with holding(text("A new face")):
        frames(2)
        on_server(tasks.tell_changes, role(), *((tasks.CHANGED, kind) for kind in role().state(tasks.Journal).listed))
    until(lambda: world().hero_runs)


@journey()
def tracker_slides_out_and_in():
    press("indent"); see_no("A new face"); picture("out")
    press("indent1"); see("A new face")
