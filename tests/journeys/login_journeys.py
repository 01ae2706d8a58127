"""Ways of players into the game. Words in an account's name choose its adventures at the server."""
from features.prologue import MIST
from journey import *


def try_account(account):
    log_in(account)
    wait(3)  # the button takes no press soon after another
    press_text("Enter the game")


@journey(role=None, notices=True)
def new_player_is_sent_on_queues_makes_a_role_and_comes_back():
    see("Login", "Account", "Password")
    picture("account")
    log_in("movedcrowded")
    see("News of the island")
    picture("notices")
    press_text("Continue")
    press_text("Enter the game", settles=False)
    see("This line is full.")
    equal(read("num1"), "3")
    picture("queue")
    equal(len(requests("pelkLogin")), 2)  # the second one at the server that he was sent to

    see("Your nation", within=10)
    picture("nations")
    type_text("Rowan", into="textinput")
    press_text("Man")
    wait(1)
    picture("figures")
    press_text("Create")
    equal(len(requests("randomRoleName")), 1)  # a typed name needs no other one
    equal((role().name, role().gender), ("Rowan", 0))
    see("Rowan")
    picture("preview")
    press("play", settles=False)
    arrive(picture_of_loading="loading")
    equal(role().map.area, MIST)
    picture("map")
    pings = len(requests("pingServer"))
    until(lambda: len(requests("pingServer")) > pings, within=30)

    restart(enter=False)
    equal((read("input1"), read("input2")), ("movedcrowded", ""))  # no file has the password
    picture("filled")
    type_text("secret12", into="input2")
    press("button3")
    press_text("Enter the game", settles=False)  # the notices of somebody who has played have this button too
    see("Rowan", within=10)
    press("play", settles=False)
    arrive()


@journey(role=None)
def taken_name_is_refused():
    taken = server().role("bo").name
    log_in("newcomer")
    press_text("Enter the game")
    type_text(taken, into="textinput")
    press_text("Create")
    see("This name is taken.")
    picture("taken")


@journey(role=None)
def unlucky_players_are_told_why():
    try_account("locked")
    see("This account is locked until tomorrow.")
    picture("locked")
    press_text("OK")

    try_account("silent")
    press_text("Create")
    press("play")
    see("The server doesn't answer.")
    picture("silent")
    press_text("OK")

    try_account("lost")
    see("The server can't be reached.")
    picture("lost")
    press_text("OK")
    see("Enter the game")


@journey(role=None)
def roles_are_asked_for_anew():
    log_in("veteran"); server().lose("getRoles"); expect("the wait for the answer 2003 has run out")
    press_text("Enter the game", settles=False); see("The server doesn't answer.", "OK", within=31)
    server().delay("getRoles", 1); press_text("OK", settles=False); frames(15); equal(sees("Enter the game"), False)
    see("Veteran")


@journey(role=None)
def long_account_stays_in_its_field():
    type_text("a_very_long_account_name_that_goes_on_and_on_END", into="input1")
    field, shown_text = widget("input1").box, text(re.compile(".+END")).box
    assert field[0] <= shown_text[0] and shown_text[2] < field[2], (field, shown_text)
    picture("long")
