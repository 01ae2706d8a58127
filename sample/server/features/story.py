"""What a new player does first: from the elder's greeting through the first dungeon to a guild."""
from features.catalogue import (ARMOUR, BLUE_POTION, CAP, CASKET, CRESCENT, HERB, ORE, PEACH, RED_POTION, SANDALS, SASH,
                                SIGNET, STAFF, SWORD)
from features.chat import REGION, say
from features.dungeon_gates import SHRINE
from features.friends import friends_of
from features.gathering import HERB_PATCH
from features.guild.halls import guild_of
from features.mall import Sales
from features.places import BANDIT, BOAR, ELDER, GARDENER, GUARD, HEALER, SLIME, SMITH, TOWN
from features.storyteller import show_first_steps
from features.tasks import BRANCH, DOWNLOAD, FETCHING, Deed, count_work, task
from features.team import team_of
from model import every, on
from model.items import worth

GUILD_PANEL, SKILLS_PANEL, BAG_PANEL, MALL_PANEL, FRIENDS_PANEL, TEAM_PANEL = 2, 3, 4, 8, 10, 16  # functions

FAREWELL = "The story is over. Now try the gates in the south of the town!"


def wears(thing):
    """Something better in its place will do, and who has sold it needn't wear it."""
    def is_dressed(role):
        worn = role.worn.slots.get(thing.part)
        return not role.bag.count(thing) or (worn and worn.score >= worth(thing.attributes))
    return is_dressed


LOOKING, LEARNING, VENTURE = Deed("Open your bag"), Deed("Learn a skill"), Deed("Clear the shrine")
DRESSED, ADORNED = (Deed(f"Wear the {thing.name}") for thing in (ARMOUR, SIGNET))
BEFRIENDING, TEAMING, BUYING, JOINING = map(Deed, ("Add a friend", "Form a team", "Buy in the mall", "Found or join a guild"))
STANDING_DEEDS = {DRESSED: wears(ARMOUR), ADORNED: wears(SIGNET), BEFRIENDING: friends_of, TEAMING: team_of,
                  BUYING: lambda role: role.state(Sales), JOINING: guild_of}

GREETING = task(
    2101, "A new face", receiver=ELDER, given=True, experience=30,
    words=("", "", "Welcome to Lotus Town! You look like somebody who can lend a hand."))
BELONGINGS = task(
    2116, "What you carry", ELDER, ELDER, LOOKING, 1, function=BAG_PANEL, after=GREETING.id, experience=0,
    words=("First look at what you carry. Your bag, your skills and the settings lie behind your portrait.",
           "Tap your portrait, and then the bag.", "That is little enough. Let us see to it that it grows."))
SLIMES = task(
    2102, "Green pests", ELDER, GARDENER, SLIME, 2, spot="slimes", after=BELONGINGS.id, experience=300, items=((PEACH, 3),),
    words=("Slimes are eating Old Bo's seedlings on the meadow. Drive two of them off, and tell him.",
           "The slimes are east of the town.", "My seedlings are saved! Have some peaches."))
HERBS = task(
    2103, "Moon herbs", GARDENER, HEALER, HERB_PATCH, 2, spot="herbs", after=SLIMES.id, experience=650, money=80,
    items=((RED_POTION, 5), (BLUE_POTION, 5)),
    words=("Sister Lian has run out of moon herbs. Pick two for her; they grow south of the road.",
           "Look for the pale leaves.", "Just what I needed. Take these, I fear you will need them."))
BOARS = task(
    2105, "Sharp tusks", HEALER, SMITH, BOAR, 3, spot="boars", after=HERBS.id, experience=2300, money=200,
    items=((ORE, 4),), choice=((CRESCENT, 1), (SWORD, 1), (STAFF, 1), (SASH, 1)),
    words=("Boars have gored three carters this week. Hunt three of them, and Smith Gao will arm you better.",
           "The boars root in the north of the meadow.", "Three boars! You have earned a piece of my work. Pick one."))
ERRAND = task(
    2106, "To the gate", SMITH, GUARD, after=BOARS.id, experience=4900, money=150, items=((ARMOUR, 1),),
    words=("Guard Tie is short of hands. Tell him that I sent you.", "",
           "Gao speaks well of you. Put this on before you go further."))
DRESSING = task(
    2117, "New clothes", receiver=GUARD, target=DRESSED, count=1, function=BAG_PANEL, after=ERRAND.id, given=True,
    experience=100,
    words=("", "Tap Wear, or look into your bag.", "Now you look like one of us."))
LESSON = task(
    2115, "A new trick", GUARD, GUARD, LEARNING, 1, function=SKILLS_PANEL, after=DRESSING.id, experience=100, money=200,
    words=("One trick won't do against what waits out there. Learn another, and I will pay for the lesson.",
           "Choose a skill, and learn or raise it.", "That will do."))
BANDITS = task(
    2107, "The camp", GUARD, GUARD, BANDIT, 3, spot="camp", after=LESSON.id, experience=7700, money=400,
    choice=((CAP, 1), (SANDALS, 1)),
    words=("Bandits have made camp beyond the boars. Beat three of them, and the rest will run.",
           "They see you before you see them.", "The road is safe again. Take something from their loot."))
FRIEND = task(
    2111, "A friend", GUARD, GUARD, BEFRIENDING, 1, function=FRIENDS_PANEL, after=BANDITS.id, experience=500,
    words=("Nobody lasts long out there alone. Make a friend among the people of the town.",
           "Tick somebody who is nearby, and add him.", "That is a friend worth having."))
TEAM = task(
    2112, "A team", GUARD, GUARD, TEAMING, 1, function=TEAM_PANEL, after=FRIEND.id, experience=500,
    items=((RED_POTION, 5),),
    words=("Now gather a team. What I have to ask next is no errand.", "Invite one of the players nearby.",
           "Good. Take these, and listen."))
DUNGEON = task(
    2108, "The shrine", GUARD, ELDER, VENTURE, 1, area=TOWN, spot="shrine", after=TEAM.id, experience=11000,
    money=1000, items=((SIGNET, 1), (CASKET, 1)),
    words=("The bandits fled from something in the Sunken Shrine. Put an end to it, and tell the elder.",
           "Its gate stands in the south of the town.", "You went in and came back. The town is in your debt."))
HONOURS = task(
    2118, "Finery", receiver=ELDER, target=ADORNED, count=1, function=BAG_PANEL, after=DUNGEON.id, given=True,
    experience=100,
    words=("", "Tap Wear, or look into your bag.", "Let the whole town see it!"))
PURCHASE = task(
    2113, "Well earned", ELDER, ELDER, BUYING, 1, function=MALL_PANEL, after=HONOURS.id, experience=500, money=300,
    words=("Coins are for spending. The mall has a page for it.", "Potions are never wasted.", "A wise choice."))
GUILD = task(
    2114, "A banner", ELDER, ELDER, JOINING, 1, function=GUILD_PANEL, level=12, after=PURCHASE.id, experience=3000,
    money=2000,
    words=("The guilds have heard of you. Join one for nothing, or found your own for ten diamonds.",
           "Quick join takes you into one at once.",
           "So you are one of us. Here your story ends: from now on the valley is yours to roam."))

BOAR_HUNT = task(
    2104, "Boar hunt", GARDENER, GARDENER, BOAR, 3, spot="boars", line=BRANCH, level=4, after=GREETING.id, experience=400,
    words=("The boars dig up my beds. Would you thin them out?", "I can still hear them.", "Quiet at last."))
BOUNTY = task(
    2109, "Slime bounty", target=SLIME, count=2, line=BRANCH, after=SLIMES.id, experience=80, money=120,
    choice=((RED_POTION, 10), (BLUE_POTION, 10)),
    words=("The town pays for two slimes, wherever you find them.", "They live on Boar Meadow.", "The bounty is yours."))
MAPS = task(
    2110, "Distant lands", target=FETCHING, count=1, function=DOWNLOAD, line=BRANCH, after=DUNGEON.id, money=2000,
    words=("There is more to the world than this valley. Fetch its maps while you play.", "The maps are on their way.",
           "All maps are here."))


@on("task_finished")
def end(role, kind):
    if kind is GUILD:
        say([role], REGION, None, FAREWELL)
        role.hint("The story is over.")


@on("task_finished")
def hand_over_herbs(role, kind):
    """He may have sold some."""
    if kind is HERBS and (left := min(HERBS.count, role.bag.count(HERB))):
        role.take(HERB, left)


@on("task_taken")
def show_the_bag(role, kind):
    if kind is BELONGINGS:
        role.world.after(1, show_first_steps, role)


@on("bag_opened")
def look(role):
    count_work(role, LOOKING)


@on("skill_raised")
def learn(role, _skill):
    count_work(role, LEARNING)


@on("cleared")
def venture(role, place):
    if place is SHRINE:
        count_work(role, VENTURE)


@every(1)
def notice_deeds(world):
    """What was done before the task was taken counts too."""
    for role in world.players:
        for deed, is_done in STANDING_DEEDS.items():
            if is_done(role):
                count_work(role, deed)
