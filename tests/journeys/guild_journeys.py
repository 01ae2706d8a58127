"""Guilds: finding and founding one, running it, what it gives, and its battle."""
from contextlib import nullcontext

from features.catalogue import LOLLIPOP, PEACH
from features.death import revive
from features.friends import BLOCKED, Circle
from features.guild import growth, halls, joining, welfare
from features.guild.battle import BATTLEFIELD
from features.places import ELDER, TOWN
from hud_steps import hud_button, press_hud
from journey import *
from model import DIAMONDS
from world_steps import *

FINGER, RED_POINT = 998, 1000  # tags
SKILLS_PAGE, MANOR_PAGE, MISSIONS_PAGE = 2, 3, 4


def leads_thirty(role):
    joining.lead(role)


def leads_his_own(role):
    joining.found(role, "Peach Garden")


def guild():
    return halls.guild_of(role())


def open_guild():
    if not shown("zongmen"):
        press("touxiang")
    press("zongmen")


def open_tab(name):
    open_guild(); see("Announcement"); press(name)


def confirm(question):
    see(question); settle(); press_text("OK")


def pull_to_next_page(pane):
    asked = len(server().requests)
    for _ in range(4):
        if not any("guild" in name or "Legion" in name for name, _ in server().requests[asked:]):
            drag(widget(pane), by=(0, -170))
    settle()


def marked(tag, *names):
    return [name for name in names if step("guild_mark", on=name, tag=tag)]


def key_in(number):
    for digit in str(number):
        press_text(digit, inside="NumInputUI")
    press("enter")


def choose_member(name, entry):
    tap(text(name, inside="LegionMembers")); see(entry); settle(); press_text(entry)


@journey()
def guild_is_looked_for():
    open_guild(); see("Lotus Guard", "By approval"); picture("list")
    for name in ("Jade River", "Iron Crane"):
        server().delay("guildJoin", 1); press("sq", row=name, settles=False)
    see("The guild is full."); widget("cancel", row="Iron Crane"); widget("sq", row="Jade River")
    press("cancel", row="Iron Crane"); gone("cancel")
    pull_to_next_page("nrk"); see("Night Owl"); sent("guildList", 2)
    press("ye5"); sent("guildList", 2, 10, 10); widget("xia2")
    press("ye3"); see(re.compile("sort again in")); gone("shang1")
    type_text("lotus", into="shuru"); press("ss"); see("Lotus Guard", "Lotus Pond"); see_no("Iron Crane"); picture("found")
    press("xsqb"); see_no("Lotus Pond")
    type_text("lotus", into="shuru"); press("ss"); see("Lotus Pond"); wait(11)
    press("ye5"); see("Black Turtle"); equal(read("shuru"), ""); pull_to_next_page("nrk"); sent("guildList", 2)
    press("kuaisujiaru"); see("Announcement", "Your post: Member"); see_no("Quick join"); gone("sj"); gone("xggg")


@journey()
def each_application_shows_once_and_at_its_own_guild():
    expect("3807 has run out"); open_guild(); server().lose("guildJoin"); press("sq", row="Tiger Gate"); wait(11)
    server().delay("guildJoin", 1)
    for _ in range(2):
        press("sq", row="Iron Crane", settles=False); frames(10)
    widget("cancel", row="Iron Crane"); equal(len(requests("guildJoin")), 2)
    expect("3875 has run out"); server().delay("guildWithdraw", 11); press("cancel", row="Iron Crane")
    widget("sq", row="Iron Crane", within=15)


@journey()
def who_is_admitted_while_he_tops_up_goes_on_with_that():
    open_guild(); press("sq", row="Iron Crane"); press("chongzhi"); see("First top-up gifts"); wait(22); see("First top-up gifts")
    press("backBtn"); gone("LegionTable"); open_guild(); see("Your post: Member")


@journey()
def the_full_list_is_there_again_while_a_search_is_out():
    open_guild(); see("Jade River"); type_text("lotus", into="shuru")
    server().delay("guildSearch", 1); press("ss", settles=False); press("xsqb"); wait(1.5); see("Jade River")
    type_text("lotus", into="shuru"); server().lose("guildSearch"); press("ss")
    server().refuse("guildList", "", 1); press("ye5"); gone("xia2"); wait(12)
    press("ye5"); sent("guildList", 1, 10, 10); widget("xia2"); see("Jade River")


@journey()
def who_was_sent_away_at_once_is_back_at_the_list():
    open_guild(); see("Lotus Guard"); settle()
    server().refuse("guildInfo", "You are in no guild.", 255)
    press("kuaisujiaru"); confirm("You are in no guild."); see("Lotus Guard", "Quick join"); picture("back")


@journey()
def whose_new_guild_is_gone_at_once_is_back_at_the_list():
    role().give(LOLLIPOP, 5); open_guild(); press("createBtn"); press("bangbangchuangjian"); type_text("Sugar Hill", into="mingzi")
    server().refuse("guildInfo", "You are in no guild.", 255)
    press("qd"); confirm("You are in no guild."); gone("LegionCreate"); see("Lotus Guard", "Quick join"); picture("back")


@journey()
def invitations_come_one_at_a_time():
    command("!guildinvite 2"); command("!guildinvite 3"); command("!guildinvite 1")
    command("!guildinvite 3")  # in place of the one that waits
    see(re.compile("invites you")); settle(); picture("invited"); press_text("Cancel")
    equal([values[-1] for values in requests("guildAnswer")], [1])
    see(re.compile("invites you")); wait(31)
    equal(len(requests("guildAnswer")), 1)
    see(re.compile("invites you")); role().move_to(TOWN); arrive()
    see(re.compile("invites you")); press_text("Cancel"); open_guild(); see("Quick join")
    command("!guildinvite 1"); command("!guildinvite 2"); confirm(re.compile("into Lotus Guard"))
    see("Announcement", "Your post: Member"); gone("LegionTable"); wait(1); see_no(re.compile("invites you"))


@journey()
def invitations_end_with_the_link_and_come_once_again():
    server().drop(); until(lambda: len(requests("enterGame")) > 1); arrive()  # once it is mended unasked
    command("!guildinvite 2"); command("!guildinvite 3"); see(re.compile("invites you"))
    server().drop(); see("The connection to the server is broken."); wait(2); see_no(re.compile("invites you"))
    press_text("Reconnect"); arrive()
    for _ in range(2):
        see(re.compile("invites you")); settle(); press_text("Cancel")
    wait(1); see_no(re.compile("invites you")); equal(len(requests("guildAnswer")), 2)


@journey()
def guild_is_founded():
    diamonds = role().purse[DIAMONDS]
    open_guild(); press("createBtn"); see("10"); press("qd"); see("A guild needs a name."); picture("create")
    press("bangbangchuangjian"); see("You have 0."); press("yuanbaochuangjian")
    type_text("Peach Garden", into="mingzi"); server().delay("guildCreate", 1); asked = len(requests("guildOwn"))
    x, y, *_ = widget("qd").box; tap((x + 20, y + 20), settles=False); tap((x + 20, y + 20), settles=False)
    see("Announcement", "Peach Garden"); settle(); picture("window")
    equal(len(requests("guildCreate")), 2); equal(role().purse[DIAMONDS], diamonds - 10)
    equal(len(requests("guildOwn")), asked + 1)
    press("backBtn"); gone("LegionGetInfo"); gone("LegionTable")


@journey()
def who_turns_away_from_his_founding_is_in_his_guild():
    open_guild(); press("createBtn"); type_text("Peach Garden", into="mingzi")
    server().delay("guildCreate", 1); press("qd", settles=False); press("close", settles=False)
    see("Announcement", "Peach Garden"); gone("LegionTable")


@journey(prepare=leads_thirty)
def panels_that_were_opened_since_outlast_an_answer():
    open_tab("cy"); press("sh"); press("sqsz"); see("Any"); server().delay("reqLCheckSeting", 1); press("wanc", settles=False)
    press("close", inside="LCheckSetting", settles=False); frames(2); press("sqsz"); wait(1.5); widget("wanc"); press("wanc"); gone("wanc")
    press("close"); press("tjcy"); type_text("Aster", into="TextInputUI"); server().delay("guildInvite", 1); press("yq", settles=False)
    press("close", settles=False); press("tjcy", settles=False); see("Your invitation is on its way."); widget("yq"); press("close")
    choose_member("Li Fen", "Appoint"); server().delay("guildAppoint", 1); press("btn2", settles=False)
    tap((900, 300), settles=False); choose_member("Li Dai", "Appoint"); see("Li Fen is now Elder."); widget("btn2", inside="KXLegionAppointMenu")


@journey(prepare=leads_his_own)
def applicants_are_decided_on():
    command("!applicants"); open_tab("cy"); press("sh"); see("Aster", "Birch", "Clover", inside="LegionCheck"); picture("applicants")
    press("tg", nth=0); see("The applicant is now a member.")
    server().refuse("guildDecide", "The guild is full."); press("tg", nth=0); see("The guild is full."); see("Birch", inside="LegionCheck")
    press("qbjj"); gone("tg")
    server().refuse("reqLCheckSetInfo"); press("sqsz"); press("wanc"); equal(requests("reqLCheckSeting"), [])
    press("close", inside="LCheckSetting"); press("sqsz"); see("Any"); press("button2"); press("textbox2"); key_in(50)
    wait(3); picture("rules"); press("wanc"); gone("wanc"); sent("reqLCheckSeting", 1, 50, 0)
    command("!applicants"); press("close"); press("sh"); press("qbtg"); see("All have been admitted."); gone("tg")
    press("close"); see("Aster", "5/5")
    press("tjcy"); type_text("Nobody", into="TextInputUI"); press("yq"); see("Nobody has that name."); picture("invite")


@journey(prepare=leads_thirty)
def members_are_appointed_and_sent_away():
    for member, hours in zip(guild().members[4:8], (24, 25, 720, 744)):
        member.hours_away = hours
    open_tab("cy"); see("Li Chen", "Online", "8h ago", "24h ago", "1d ago", "30d ago")
    picture("members")
    choose_member("Li Fen", "Appoint"); picture("appoint")
    press("btn2"); see("Li Fen is now Elder."); see_no("Appoint")
    choose_member("Li Dai", "Send away"); confirm("Send this member away?")
    see("The member has been sent away."); see_no("Li Dai"); see("Over a month")
    choose_member("Li Bao", "Send away"); confirm(re.compile("for 20 diamonds")); sent("guildKickProtected"); see_no("Li Bao")
    tap((900, 300))
    choose_member("Li Fen", "Appoint"); press("btn2"); see("He can't be given that post."); gone("btn2", inside="KXLegionAppointMenu")
    tap((900, 300)); see_no("Appoint")
    guild().members.remove(next(member for member in guild().members if member.name == "Li Guo"))  # somebody else was faster
    choose_member("Li Guo", "Send away"); confirm("Send this member away?"); see("He isn't in your guild."); see_no("Li Guo")
    step("guild_fighters"); press("shezhicanzhan"); press("xuanze", row="Li Chen"); sent("reqSetLegionMemberBattleState")
    picture("fighters"); press("shezhicanzhan"); widget("zhan1", row="Li Chen"); gone("xuanze")
    server().refuse("guildMembers"); pull_to_next_page("nrk"); see_no("Li Rui")
    pull_to_next_page("nrk"); sent("guildMembers", 2); see("Li Rui")
    choose_member("Li Rui", "Send away"); see("Send this member away?")


@journey(prepare=leads_his_own)
def second_player_comes_and_takes_over():
    other = second_player("veteran2"); blocked = server().role("veteran2").state(Circle).lists[BLOCKED]; blocked.append(role())
    open_tab("cy"); press("tjcy"); type_text("Veteran2", into="TextInputUI"); press("yq"); see("Veteran2 takes no invitations now.")
    blocked.clear(); press("yq"); gone("yq")
    with other:
        confirm(re.compile("invites you into Peach Garden")); open_tab("cy"); see("2/2"); gone("tjcy")
    press("xx"); press("cy"); press("tuichuzongmen"); confirm(re.compile("leave the guild")); see("Hand the guild over first.")
    choose_member("Veteran2", "Hand over the guild")
    confirm(re.compile("Hand the guild over to")); gone("tjcy")
    with other:
        widget("tjcy")
    press("tuichuzongmen"); confirm(re.compile("leave the guild")); see("You have left the guild."); gone("LegionGetInfo")
    open_guild(); see("Quick join")


@journey(prepare=leads_thirty)
def overview_keeps_its_announcement():
    guild().notice = ""
    open_guild(); type_text("Meet at dusk.", into="ComboxTextInputArea")
    role().send(0xD060, "u8=2 u32=0"); settle()  # somebody's post changes while he writes
    press("xggg"); equal(read("sl1"), "13"); equal(guild().notice, "Meet at dusk.")
    press("huoyuepaihang"); see("Li An"); picture("ranking")
    pull_to_next_page("gundong101"); sent("reqLegionVitalityRank", 0, 2)
    server().refuse("reqLegionVitalityRank", "Not now."); press("paimchakan"); see("Not now.")
    press("paimchakan"); see("Night Owl"); press("guanbi1011")
    diamonds = role().purse[DIAMONDS]
    press("zongmenjiangli"); picture("award"); confirm("Diamonds for this work: 5"); equal(role().purse[DIAMONDS], diamonds + 5)
    press("lb"); see("Iron Crane"); type_text("zzz", into="shuru"); press("ss"); see("Iron Crane")
    pull_to_next_page("nrk"); see("Night Owl"); equal(len(requests("guildSearch")), 1)
    press("shengguo"); see("Black Turtle"); see_no("Red Lantern"); picture("others")
    type_text("e", into="shuru"); press("ss"); pull_to_next_page("nrk"); sent("guildSearch", "e", 2)
    press("xx"); press("xx"); see("Announcement")
    restart(); open_guild(); see("Announcement"); equal(read("sl1"), "13"); picture("overview")
    type_text("a" * 190, into="ComboxTextInputArea"); type_text("é" * 4 + "€"); equal(read("sl1"), "198")
    press("cy"); equal(guild().notice, "a" * 190 + "é" * 4)  # the keyboard was open
    press("xx"); tap("ComboxTextInputArea"); guild().notice = "Meet at dawn."  # another officer's
    press("cy"); equal(guild().notice, "Meet at dawn.")


@journey(prepare=leads_thirty)
def window_closes_on_one_who_is_sent_away():
    open_tab("fl"); press("shangpu1"); press("yeqian2"); press("jinhuo10", nth=0); see("How many?")
    guild().remove(guild().member(role().id), halls.DISMISSED); gone("LegionGetInfo"); see_no("How many?"); see_no("Guild shop")
    see("Lotus Guard has sent you away."); settle(); open_guild(); see("Quick join")


@journey(prepare=leads_his_own)
def guild_is_disbanded():
    open_tab("lb"); own = guild().id
    step("guild_panel", which="disband", npc=7); confirm("Disband the guild for good?"); sent("guildDisband", 7, own)
    see("The guild has been disbanded."); gone("LegionGetInfo")
    open_guild(); see("Quick join")


@journey(prepare=leads_his_own)
def guild_is_gone_before_he_hears_of_it():
    halls.guilds(server().world).remove(guild())
    server().refuse("guildInfo", "", 255); open_guild(); see("Quick join"); press("backBtn")
    open_guild(); confirm(re.compile("Look for one")); see("Quick join")


@journey()
def lollipops_found_a_guild():
    open_guild(); equal(marked(FINGER, "createBtn", "kuaisujiaru"), ["createBtn"]); press("createBtn"); press("close")
    equal(marked(FINGER, "createBtn", "kuaisujiaru"), ["kuaisujiaru"])
    press("createBtn"); press("bangbangchuangjian"); type_text("Sugar Hill", into="mingzi"); press("qd")
    picture("share"); press_text("Cancel"); role().give(LOLLIPOP, 7)
    press("qd"); see("Announcement", "Sugar Hill"); sent("guildCreate", "Sugar Hill", 2); equal(role().bag.count(LOLLIPOP), 2)


@journey(prepare=leads_thirty)
def short_replies_change_nothing():
    open_guild(); see("Lotus Guard")
    for code in (0x3825, 0x382D, 0x3877, 0x38AF):
        role().send(code, "u8=1")
    settle(); see("Lotus Guard"); gone("guanbianniu"); gone("sj1")


@journey(prepare=leads_his_own)
def donations_raise_the_guild():
    guild().funds = 2900
    open_guild(); press("zjgx"); see("?????"); press("jinbianniu1"); see("Thank you! You gain 50 merit.", "Raise the guild")
    settle(); press("sj1"); see("The guild has risen by a level.", "Level 3"); picture("level")
    press("sj1"); see("The guild can't be raised now."); press("gb"); wait(3); picture("donation")
    press("bangzhuanniu"); see(re.compile("more boxes open")); press("weimanzu2102"); gone("bangzhutu")
    assert not enabled("lingq"); picture("shut box"); press("guanbianniu1")
    press("yiwancheng2100"); picture("box"); press("lingq"); widget("yihuode2100")
    assert read("juanxiancd2") < "01:00:00"
    wait(3); press("huangjinanniu1"); confirm(re.compile("End the wait")); see("00:00:00"); press("guanbianniu")
    see(str(guild().funds), inside="KXLegionInfo"); press("sj"); see("Level 1"); picture("buildings"); server().lose("reqLegionMoneyLevel")
    for _ in range(2):
        press("shengji1", nth=1); confirm(re.compile("Diamonds for this work"))
    see("Level 2"); equal(guild().state(growth.Works).levels, {1: 1, 2: 2, 3: 1})
    guild().funds = 4000; press("shengji1", nth=1); see("Highest level"); picture("store")


@journey(prepare=joining.join_any)
def made_up_members_donate_and_stock_the_shop():
    open_guild(); see("Announcement"); skip(9 * growth.MADE_UP_PAUSE); press("zjgx"); press("jinbianniu1"); press("yiwancheng2102"); press("lingq")
    widget("yihuode2102"); press("guanbianniu"); press("fl"); press("shangpu1"); press("goumai10", nth=0); see("How many?")


@journey(prepare=leads_his_own)
def each_box_and_building_has_its_own_answer():
    guild().funds = 100_000; guild().state(growth.Works).donors = set(range(5))
    open_guild(); press("zjgx"); server().delay("legionGetAward", 2)
    press("yiwancheng2100"); press("lingq", settles=False); press("guanbianniu1", settles=False); press("yiwancheng2101", settles=False)
    widget("yihuode2100"); press("lingq"); widget("yihuode2101"); gone("tanchu"); press("guanbianniu"); press("sj")
    for place in range(2):
        server().delay("reqLegionManagerLevelUp", 1); press("shengji1", nth=place, settles=False)
    until(lambda: guild().state(growth.Works).levels == {1: 2, 2: 2, 3: 1})


@journey(prepare=leads_thirty)
def welfare_is_used():
    peaches = role().bag.count(PEACH)
    expect("38a1 has run out"); server().lose("reqLegionWelfareInfo"); open_tab("fl"); wait(11)
    command("!guildpacket"); press("fl"); see("Red packets"); picture("hub")
    press("shangpu1"); press("goumai10", nth=0); see("None are left.")
    expect("38a5 has run out"); server().lose("reqLegionShopStockInfo"); press("yeqian2"); wait(11)
    press("yeqian2"); press("jinhuo10", nth=0)
    for _ in range(4):
        press("you")
    equal((read("wpmz"), read("sxfsz")), ("5", "200")); picture("count")
    drag(widget("gd2"), by=(400, 0)); equal((read("wpmz"), enabled("you")), ("20", False))
    drag(widget("gd2"), by=(-400, 0)); equal((read("wpmz"), enabled("zuo")), ("0", False))
    drag(widget("gd2"), by=(70, 0)); equal(read("wpmz"), "5"); press("bt1"); see("The shop has been stocked.")
    press("yeqian1"); press("goumai10", nth=0); press("zuo"); press("bt1"); equal(requests("reqLegionShopGetItem"), [])
    press("goumai10", nth=0); press("you"); press("bt1"); see("460"); picture("shop")
    equal(role().bag.count(PEACH), peaches + 2); press("kuang1", nth=0, inside="KXLegionShop")
    see("Sweet and ripe."); wait(1); press("close", inside="ItemDetail"); gone("ItemDetail")
    press("guanbi1")
    press("wuxue1"); press("xuexianniu1", nth=0); see("Attack +6"); picture("learnt"); wait(3); picture("skills"); press("guanbianniu")
    assert marked(RED_POINT, "hongbao100"); press("hongbao100"); see("5 left"); picture("packets")
    press("qiang1"); see("You take 500 coins.", "none left for you")
    gone("qiang1"); press("guanbi1"); assert not marked(RED_POINT, "hongbao100")
    role().send(0x38A1, "u16=1 u8=3 u8=1 u8=0 str", "Opens at level 15"); see("Opens at level 15"); picture("locked")
    press("wuxue1"); equal(len(requests("reqLegionSkillInfo")), 1)


@journey(prepare=leads_thirty)
def others_buy_and_stock_while_the_shop_is_open():
    stock = guild().state(welfare.Stores).stock
    open_tab("fl"); press("shangpu1"); stock[1] = 5; press("goumai10", nth=0); see("None are left."); equal(read("xianliang10", nth=0), "5")
    press("goumai10", nth=0); see("How many?"); stock[1] = 2
    for _ in range(3):
        press("you")
    press("bt1"); until(lambda: read("xianliang10", nth=0) == "2")


@journey(prepare=leads_thirty)
def battle_is_won():
    command("!guildbattle"); see(re.compile("guild battle has begun")); settle(); picture("reminder"); press("yes")
    see("The battle is on"); picture("cities")
    press("chengchitupian1", nth=0); gone("jinruzhanchang"); press("chengchitupian1", nth=1)
    press("chakanjiangli"); press("jianglianniu"); picture("rewards"); press("bangzhuguanbi")
    press("jinruzhanchang"); arrive(); server().drop(); arrive(); equal(role().map.area, TOWN)
    command("!guildbattle"); see(re.compile("guild battle has begun")); settle(); press("yes")
    press("chengchitupian1", nth=1); press("jinruzhanchang"); arrive(); see("240", within=15); picture("scores")
    assert widget("jifen1").box[1] > hud_button("openMail")[1] + 20
    widget("shengliditu1", within=15); settle(); picture("victory"); press("zhezhao1"); arrive()
    equal(role().map.area, TOWN); equal(len(requests("leaveUnderCity")), 1)
    open_panel("KXLegionBattle"); see("At peace"); gone("jinruzhanchang"); press("guanbianniu")
    role().send(0x3884, "u8=2"); widget("shibaiditu"); gone("shengliditu1")


@journey(prepare=leads_his_own)
def guild_mates_fight_side_by_side_until_one_is_sent_away():
    own, other = guild(), second_player("veteran2")
    with other, server().lock:
        own.admit(halls.Member.of(mate := role()))
    for client in (nullcontext(), other):
        with client:
            command("!guildbattle"); see(re.compile("guild battle has begun")); settle(); press("yes")
            press("chengchitupian1", nth=1); press("jinruzhanchang"); arrive()
    equal(mate.map, role().map); picture("side_by_side")
    with server().lock:
        own.remove(own.member(mate.id), halls.DISMISSED)
    with other:
        arrive(); equal(world().map, TOWN.id)


@journey(prepare=leads_thirty)
def the_fallen_leaves_a_battle_that_is_won():
    with server().lock:
        role().move_to(server().world.open(BATTLEFIELD))
    arrive(); command("!die"); widget("death_btn1"); role().send(0x3884, "u8=1"); widget("shengliditu1")
    with server().lock:
        revive(role())
    gone("death_btn1"); server().refuse("leaveUnderCity", "Make room in your bag."); press("zhezhao1")
    see("Make room in your bag."); gone("zhezhao1"); picture("door")
    press_hud("quitDungeon"); press("agree", settles=False); arrive(); equal(role().map.area, TOWN)


@journey(prepare=leads_his_own)
def steward_keeps_the_declaration():
    talk_to(ELDER.name); settle()
    step("guild_panel", which="dialogue", npc=unit(ELDER.name).id); see("List of guilds"); picture("dialogue")
    server().refuse("guildDeclaration", ""); press_text("Our declaration"); see("The declaration can't be shown now.")
    press_text("Our declaration"); see("0/200"); type_text("We share. ", into="ComboxTextInputArea"); see("10/200")
    press("qd"); see("9/200"); picture("declaration"); press("close")
    press_text("Leave the guild"); confirm(re.compile("really want")); see("Join a guild", "Found a guild")
    press_text("Found a guild"); press("close"); see("Join a guild"); press("close")
    step("guild_panel", which="join", guild=halls.guilds(server().world)[1].id); press("sqjr"); see("You have applied.")
    picture("join"); press("close")
    step("guild_panel", which="rights"); see("The leader", "Hands the guild over"); picture("rights")


@journey(prepare=leads_thirty)
def pages_without_a_tab_work():
    open_tab("lb"); step("guild_page", page=SKILLS_PAGE); press("StudySkillItem", nth=0); see("Attack +6")
    press("ResearchSKillItem", nth=0); see("Research 1"); wait(3); picture("study")
    step("guild_page", page=MISSIONS_PAGE); see(re.compile(r"\[90\] Tame the dragon.*too low")); wait(3); picture("missions")
    press("fq"); see("Publish this mission?"); settle(); press_text("Not now")
    place = step("guild_mission_detail", code=0x2710, publish=True, stays=True); widget("fq")
    equal(step("guild_mission_detail", code=0x2709, publish=True, stays=False), place - 111); gone("fq")
    server().refuse("guildMissions"); step("guild_mission_detail", code=0x271B); see_no(re.compile("dragon")); gone("js", inside="LegionMission")
    server().lose("reqLegionManagerInfo"); step("guild_page", page=MANOR_PAGE); frames(5)
    role().send(0x382D, "u32=3 u32=900 u32=31 u16=1 u32=70000 u32=1 str str str u8=1 u8=1 u32=2 u8=1 u32=1000 u8=0 u32=5 u8=1",
                "Granary", "Level 1", "Feeds the guild.")
    see("Granary"); picture("manor"); press("LegionItem", inside="LegionManor"); sent("guildRaiseManor", 70000); see("This guild has no manor.")
    server().lose("guildRaiseManor"); server().lose("reqLegionManagerInfo"); press("LegionItem", inside="LegionManor", settles=False); frames(5)
    role().send(0x382F, "u8=2"); until(lambda: len(requests("reqLegionManagerInfo")) == 2)
    role().send(0x382D, "u32=3 u32=0 u32=31 u16=1 u32=70000 u32=1 str str str u8=2 u8=0 u32=0 u8=0 u32=0 u8=0 u32=0 u8=0",
                "Granary", "Level 2", "Feeds the guild.")
    see("Level 2", "Highest"); gone("LegionItem", inside="LegionManor")
    step("guild_panel", which="contribution"); press("gx"); see("You have no timber to give."); picture("contribution")
    press("gx2"); key_in(5); equal(read("sr2"), "0")
    server().refuse("guildContribute"); press("qd"); see("Not now.")
    press("qd"); see("Thank you for your contribution."); press("close"); gone("LegionGetInfo")
