"""What scripts do: plots, guides, a panel of their own, and the events of a dungeon."""
import dataclasses

from features.places import CAVE, SLIME
from features.storyteller import FIRST_STEPS, FORTUNE, STORYTELLER, TALE
from journey import *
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
    camera = watching_the_tale()
    equal(unit("Scout Han").tile, (56, 33))
    key("back")
    see_no(re.compile("leave", re.IGNORECASE))
    for line in ("The boars", "the ground shakes", "Go and look"):
        hear(line)
    back_from_the_tale(camera)


@journey()
def plot_is_skipped():
    camera = watching_the_tale()
    tap((795, 574))
    see("Skip this story?")
    picture("question")
    press_text("OK")
    back_from_the_tale(camera)
    press("touxiang")
    see("Functions")


@journey(role="ann")
def storyteller_tells_a_beginner_his_tale():
    server().world.tell("talked", role(), role().map.units[unit(STORYTELLER.name).id])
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
