"""A newcomer's first hour, by nothing but what the screen offers: the server is only read."""
from bag_steps import tap_item
from features import story
from features.catalogue import ARMOUR, BLUE_POTION, SIGNET, SWORD
from features.forge import ADVICE
from features.friends import friends_of
from features.guild.halls import guild_of
from features.meditation import STONE
from features.places import SLIME_KING
from features.skills import SPLITTER, bar
from features.team import team_of
from journey import *
from welfare_steps import open_from_tool_bar
from world_steps import *


# ---- Tasks ----


def words_of(task, stage):
    """As much of them as stands on the first line."""
    return re.compile(re.escape(task.words[stage][:16]))


def read_notices():
    """That of a new feature covers the screen for a moment."""
    wait(5)
    while sees("New feature"):
        see_no("New feature"); wait(3)


def tap_task(task):
    press_text(task.name, inside="TeamTaskTipUI")


def accept(task):
    """Unless a notice has stopped him, the hero goes on to his next task by himself."""
    read_notices()
    if not sees(words_of(task, 0)):
        tap_task(task)
    see(words_of(task, 0), within=90); settle()
    press("jieshou"); sent("takeTask", task.id)


def hand_in(task, choice=None):
    see(words_of(task, 2), within=180); wait(1)
    if choice is not None:
        press("xuanzeanniu", nth=choice); picture("reward")
    press("tijiao"); sent("handInTask", task.id)


def hand_in_after_reading(task):
    """The talk waits until he has closed what he reads."""
    step("close_panels"); hand_in(task)


def open_its_panel(task, title):
    wait(2); tap_task(task); see(title); settle()


def wear(*things):
    for thing in things:
        until(lambda: shown("kjzbname") and read("kjzbname") == thing.name, within=30, what=f"the offer of {thing.name}")
        picture("wear"); press_text("Wear", inside="zbtanchu")
        until(lambda: thing in [item.template for item in role().worn], what=f"{thing.name} to be worn")


# ---- The hour ----


def make_a_role():
    picture("login"); log_in("rowan")
    picture("news"); press_text("Continue")
    picture("title"); press_text("Enter the game")
    type_text("Rowan", into="textinput"); key("return"); wait(1); picture("new_role"); press_text("Create")
    see("Rowan"); picture("role")
    press("play", settles=False); arrive(picture_of_loading="loading")


def come_through_the_mist():
    see(re.compile("Drag the wheel")); picture("mist")
    walk_to((31, 35)); see(re.compile("Boars")); wait(2); strike_down("Mist Boar")
    see(re.compile("Their master")); wait(3); picture("king"); strike_down("King of the Mist")
    see(re.compile("The road is free")); wait(2)
    tap_unit(units(GATHERABLE)[0].id); widget("btn2"); settle(); picture("weapons"); press("btn2"); press("ok", settles=False); arrive()


def help_the_town():
    see(re.compile("Welcome! Tap your task")); wait(3); picture("town")
    tap_task(story.GREETING); see("Hand in", within=10); picture("elder"); hand_in(story.GREETING)
    accept(story.BELONGINGS); see(re.compile("Tap your portrait")); picture("guide")
    press("touxiang"); see(re.compile("in the bag")); press("beibao"); see(re.compile("how strong")); press("btn_shuxing")
    press("backBtn"); press_text("Menu"); tap_task(story.BELONGINGS); hand_in(story.BELONGINGS)
    accept(story.SLIMES); hand_in(story.SLIMES); see("New feature"); picture("new_function")
    accept(story.HERBS); hand_in(story.HERBS)
    accept(story.BOARS); see("Wild Boar 2/3", within=90); wait(2); picture("hunt"); hand_in(story.BOARS, choice=0)


def arm_and_beat_the_bandits():
    accept(story.ERRAND); wear(SWORD); hand_in(story.ERRAND)
    wear(ARMOUR); hand_in(story.DRESSING); accept(story.LESSON)
    open_its_panel(story.LESSON, SPLITTER.name); wait(3); picture("skills")
    x, y = text(SPLITTER.name).middle
    tap((x, y - 60)); picture("skill"); press("shengji"); hand_in_after_reading(story.LESSON)
    assert SPLITTER in bar(role()).values()
    accept(story.BANDITS); see("Bandit 1/3", within=90); wait(2); picture("bandits"); hand_in(story.BANDITS, choice=0)


def find_company():
    """The cap that he has chosen stays in his bag: no task asks for it."""
    accept(story.FRIEND)
    open_its_panel(story.FRIEND, "Nearby"); press("checkbox0", row="Aster"); picture("friends")
    press_text("Add ticked"); hand_in_after_reading(story.FRIEND)
    accept(story.TEAM); open_its_panel(story.TEAM, "Nearby players"); picture("team")
    press("fujinwanjianadd10", nth=0); hand_in_after_reading(story.TEAM)
    equal(([friend.name for friend in friends_of(role())], len(team_of(role()).members)), (["Aster"], 2))


def clear_the_shrine():
    accept(story.DUNGEON); widget("enter", within=60); wait(1); picture("gate")
    press("enter", settles=False); arrive(); until(lambda: alive("Bandit"), within=15); wait(2); picture("shrine")
    press("guaji"); press_text("Start / stop")
    until(lambda: alive(SLIME_KING.name), within=120, what="the boss")
    until(lambda: unit(SLIME_KING.name).hp < SLIME_KING.hp / 2, within=90, what="the fight with the boss"); picture("boss")
    see("Dungeon cleared", within=90); wait(3); picture("score")
    press_text("Leave now", settles=False); arrive()
    press_text("Neither"); picture("spoils"); press("lingqu")
    see("Loot auction", within=20); picture("auction")
    for _ in range(3):
        press("fangqi", nth=0)
    for _ in range(3):
        see("No bids"); press("close", inside="AuctionAbortive")
    press("close", inside="jingjia_mianban")
    tap_task(story.DUNGEON); hand_in(story.DUNGEON)


def settle_down():
    wear(SIGNET); hand_in(story.HONOURS); accept(story.PURCHASE)
    potions = role().bag.count(BLUE_POTION)
    open_its_panel(story.PURCHASE, "Fitting room"); press_text("Coins"); picture("mall")
    press("gm", nth=1); press("bt1"); hand_in_after_reading(story.PURCHASE)
    equal(role().bag.count(BLUE_POTION), potions + 10)
    accept(story.GUILD); open_its_panel(story.GUILD, "Quick join"); picture("guilds")
    press_text("Quick join"); hand_in_after_reading(story.GUILD)
    assert guild_of(role())
    read_notices(); wait(3); picture("evening")
    press("touxiang"); picture("menu"); press("beibao"); see("Character", f"Power {role().power}"); wait(2); picture("bag")
    tap_item(STONE); see(re.compile('"Events", then')); settle(); picture("stone"); step("close_panels")


def inlay_a_rune():
    """The way to his sockets tells where the runes are."""
    tap_task(ADVICE); press("but1", row="Inlay runes"); see("The mall has plain ones"); settle(); picture("sockets"); press("backBtn")
    press("touxiang"); press_text("Mall"); press_text("Coins"); press("gm", row="Oak Rune I"); press("bt1"); step("close_panels")
    tap_task(ADVICE); press("but1", row="Inlay runes"); press_text("Fill all"); see("Oak Rune I: Life"); picture("rune")
    step("close_panels")


def meditate():
    open_from_tool_bar("huodong"); press_text("Meditation"); press("qianwang")
    see("Choose a stone to meditate with.", within=30); settle(); press("ItemShow", inside="HaveSitUI")
    widget("gundongqu"); wait(0.5); press_text("Use"); settle(); press_text("OK")
    see(re.compile("Breathe")); wait(1.5); picture("meditation")


@journey(role=None, notices=True)
def first_hour():
    make_a_role()
    come_through_the_mist()
    help_the_town()
    arm_and_beat_the_bandits()
    find_company()
    clear_the_shrine()
    settle_down()
    inlay_a_rune()
    meditate()
