"""What a desktop has in place of fingers and a gamepad."""
from bag_steps import open_bag
from journey import *
from pictures_steps import film, hold_pictures
from world_steps import hero, stand, world


@journey()
def wheel_zooms_the_map_and_walks_nowhere():
    before, tile = world().scale, hero().tile
    step("wheel", at=(600, 420), notches=2)
    wait(1)
    zoomed = world().scale
    equal((zoomed > before + 0.05, hero().tile), (True, tile))
    step("wheel", at=text("Tasks").middle, notches=2)  # not the map
    equal(world().scale, zoomed)


@journey()
def arrows_steer():
    start = hero()
    step("keyboard", name="Right", down=True)
    wait(1)
    step("keyboard", name="Right", down=False)
    stand()
    assert hero().x > start.x + 64 and abs(hero().y - start.y) < 32, (start, hero())
    equal(role().tile, hero().tile)


@journey()
def minimising_presses_nothing():
    key("back")
    with holding(text("OK")):  # leaves the game
        step("minimise")
        step("restore")
    see("OK")


@journey()
def all_pictures_are_back_with_the_surface():
    open_bag(); hold_pictures(); picture("before")
    step("lose_context")
    film("after", 2)


@journey(role=None)
def tab_leads_to_the_next_field():
    def strike_tab():
        step("keyboard", name="Tab", down=True); step("keyboard", name="Tab", down=False); frames()

    type_text("ann", into="input1"); strike_tab(); type_text("secret12")
    equal((read("input1"), read("input2")), ("ann", "*" * 8))
    strike_tab(); type_text("a")
    equal(read("input1"), "anna")


@journey()
def escape_ends_the_typing_before_it_closes_the_panel():
    def escape():
        step("keyboard", name="Escape", down=True); step("keyboard", name="Escape", down=False); settle()

    press("ltbtn2"); type_text("Where are", into="TextInputUI"); escape()
    see("Where are", "Chat"); type_text(" you?"); see("Where are"); see_no("you?")
    escape(); see("Do you really want to leave?")
