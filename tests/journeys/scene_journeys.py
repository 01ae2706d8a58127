"""The game scene's own affairs: a link that breaks, the back key, and its dialogs."""
from journey import *


@journey()
def link_drops_once_unnoticed_and_then_asks():
    logins = len(requests("enterGame"))
    server().drop()
    until(lambda: len(requests("enterGame")) > logins)
    arrive()
    see_no("broken")

    server().lose("validateClient")  # the silent login hangs, and the link breaks again in the same scene
    server().drop()
    wait(2)
    server().drop()
    see("The connection to the server is broken.")
    picture("offer")
    press("but4", settles=False)
    arrive()
    equal(len(requests("enterGame")), logins + 2)


@journey()
def refused_login_leads_back_to_the_start():
    server().refuse("validateClient", "")
    server().drop()
    see("You couldn't be logged in again.")
    press("but3")
    see("Account")


@journey()
def server_that_hangs_up_gets_no_second_call():
    calls = len(requests("validateClient"))
    server().drop(reset=False)
    see("The server has closed the connection.")
    equal((shown("but4"), len(requests("validateClient"))), (False, calls))


@journey()
def back_key_closes_the_panels_and_asks_once_before_leaving():
    open_panel("GameSetUI")
    step("payment_ends", result=2)
    see("The payment failed.")
    key("back")
    key("back")
    see("Do you really want to leave?")
    equal((sees("Settings"), sees("The payment failed.")), (False, False))
    picture("exit")
    press("but2")
    see_no("Do you really want to leave?")
    see("The payment failed.")


@journey()
def pings_every_fourth_second():
    before = len(requests("pingServer"))
    wait(12.2)
    equal(len(requests("pingServer")) - before, 3)
