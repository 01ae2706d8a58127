"""Two players do all that players do to each other, and both screens tell."""
from contextlib import nullcontext

from chat_journeys import write
from features import friends, red_packets, team
from features.big_world import Battle
from features.dungeon_gates import BIG_WORLD, go_in
from features.friends import LATELY
from features.guild import halls, joining
from features.places import FIELD
from hud_steps import press_hud
from journey import *
from world_steps import *

MEETING_POINT = FIELD.ground.spots["before_pen"]


def come_to(tile):
    role().move_to(FIELD, tile); arrive()


def choose(entry, name):
    """From the menu on a player; the first tap only aims at him."""
    tap_unit(name)
    if not sees("Private chat"):
        tap_unit(name)
    press_text(entry)


def befriend(other, friend):
    choose("Add as friend", friend.name); see("Veteran2 is your friend now.")
    with other:
        see("Veteran is your friend now.")  # as his settings take all offers
    server().drop(friend)
    with other:
        arrive()
    skip(LATELY); wait(2); see_no(re.compile("Your friend Veteran2"))  # a break isn't worth a word
    server().drop(friend); skip(LATELY); see("Your friend Veteran2 has gone offline.")
    with other:
        arrive()
    see("Your friend Veteran2 has come online.")


def whisper(other, words):
    choose("Private chat", "Veteran2"); write(words); press("speak"); see(words, inside="lk1"); press("backBtn")
    with other:
        see(words)


def make_a_team(other):
    choose("Invite to the team", "Veteran2"); see("Your invitation was sent.")
    with other:
        press_hud("teamInvite"); see(re.compile("Veteran invites you")); settle(); press_text("OK")
    choose("Invite to the team", "Veteran2"); see("Veteran2 is in the team already.")


def bless(other, friend):
    with server().lock:
        friend.set_level(65)
    see("Veteran2 has reached level 65!"); press("zf"); see("The blessing brings you")
    with other:
        see("The blessing brings you")


def block(other):
    choose("Block", "Veteran2"); see("Veteran2 is blocked now.")
    with other:
        choose("Private chat", "Veteran"); write("Why?"); press("speak"); see("That player has blocked you."); press("backBtn")


def strike(victim):
    wait(0.5); press("fastSkillNormal", settles=False)  # the news of who is whose foe has come
    until(lambda: victim.hp < victim.max_hp, what=f"a blow to {victim.name}")


def fight_each_other(other, friend):
    """Neither strikes his mate. Once one has struck the other, that one may strike back, however peaceful he is."""
    press("pk"); press("but3"); see("You fight other guilds.")
    press("fastSkillNormal"); see("Veteran2", inside="KXShowPlayerInfo"); press("close", inside="KXShowPlayerInfo")
    press("duiwu"); press("likaiduiwu"); press_text("OK"); gone("likaiduiwu")
    press("pk2"); press("but4"); strike(friend)
    with other:
        come_to((MEETING_POINT[0] + 3, MEETING_POINT[1]))  # and sees him anew
        strike(server().world.role_named("Veteran"))


@journey()
def two_players():
    other = second_player("veteran2")
    come_to(MEETING_POINT)
    with other:
        come_to((MEETING_POINT[0] + 3, MEETING_POINT[1])); friend = role()
    befriend(other, friend)
    whisper(other, "Let us hunt boars!")
    make_a_team(other)
    bless(other, friend)
    block(other)
    fight_each_other(other, friend)


# ---- What one hears of the other ----


def see_for_how_long_he_is_away():
    press("touxiang"); press("haoyou"); see("5 h ago"); picture("friends"); press("backBtn")
    press("zongmen"); press("cy"); see("5h ago"); picture("guild"); press("backBtn")


def see_his_mana(friend):
    open_panel("TeamUI")
    with server().lock:
        friend.set_level(70); friend.mp = 7
    see(f"7/{friend.max_mp}"); picture("team"); press("duiwutuichu")


def both_are_ranked(friend, *clients):
    for client in clients:
        with client:
            with server().lock:
                go_in(role(), BIG_WORLD)
            arrive(); press("guanbianniu")
    role().map.state(Battle).merit.update({friend: 5000, role(): 4000})
    open_panel("BigWorldRankUI"); press("dangzonggongxun"); equal(read("paiming"), "2"); picture("ranking")


@journey(prepare=lambda role: joining.found(role, "Peach Garden"))
def who_was_away_and_who_stayed_hear_of_each_other():
    friend = server().role("veteran2")
    with server().lock:
        friend.state(friends.Circle).left = server().world.now - 5 * friends.HOUR
        friends.friends_of(role())[:] = [friend]; halls.guild_of(role()).admit(halls.Member.of(friend))
        red_packets.give(role(), 1, 10, True, False)
    see_for_how_long_he_is_away()
    with second_player("veteran2") as other:
        press_text(re.compile("Red packet"), nth=1); see("Your red packet holds")
    with server().lock:
        team.join(role(), friend)
    settle(); see_his_mana(friend)
    both_are_ranked(friend, other, nullcontext())
