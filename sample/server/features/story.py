"""What a new player does first: from the elder's greeting to the gate of the first dungeon."""
from features.catalogue import ARMOUR, BLUE_POTION, CAP, CASKET, ORE, PEACH, RED_POTION, SANDALS, SASH, SIGNET, STAFF, SWORD
from features.gathering import HERB_PATCH
from features.places import BANDIT, BOAR, ELDER, GARDENER, GUARD, HEALER, SLIME, SMITH, TOWN
from features.tasks import BRANCH, DOWNLOAD, FETCHING, Deed, count_work, task
from model import on

VENTURE = Deed("Enter a dungeon")

GREETING = task(
    2101, "A new face", receiver=ELDER, given=True, experience=30,
    words=("", "", "Welcome to Lotus Town! You look like somebody who can lend a hand."))
SLIMES = task(
    2102, "Green pests", ELDER, GARDENER, SLIME, 2, spot="slimes", after=GREETING.id, experience=300, items=((PEACH, 3),),
    words=("Slimes are eating Old Bo's seedlings on the meadow. Drive two of them off, and tell him.",
           "The slimes are east of the town.", "My seedlings are saved! Have some peaches."))
HERBS = task(
    2103, "Moon herbs", GARDENER, HEALER, HERB_PATCH, 2, spot="herbs", after=SLIMES.id, experience=650, money=80,
    items=((RED_POTION, 5), (BLUE_POTION, 5)),
    words=("Sister Lian has run out of moon herbs. Pick two for her; they grow south of the road.",
           "Look for the pale leaves.", "Just what I needed. Take these, I fear you will need them."))
BOARS = task(
    2105, "Tusks and bristles", HEALER, SMITH, BOAR, 3, spot="boars", after=HERBS.id, experience=2300, money=200,
    items=((ORE, 4),), choice=((SWORD, 1), (STAFF, 1), (SASH, 1)),
    words=("Boars have gored three carters this week. Hunt three of them, and Smith Gao will arm you better.",
           "The boars root in the north of the meadow.", "Three boars! You have earned a piece of my work. Pick one."))
ERRAND = task(
    2106, "Word to the gate", SMITH, GUARD, after=BOARS.id, experience=4900, money=150, items=((ARMOUR, 1),),
    words=("Guard Tie is short of hands. Tell him that I sent you.", "",
           "Gao speaks well of you. Put this on before you go further."))
BANDITS = task(
    2107, "The camp", GUARD, GUARD, BANDIT, 3, spot="camp", after=ERRAND.id, experience=7700, money=400,
    choice=((CAP, 1), (SANDALS, 1)),
    words=("Bandits have made camp beyond the boars. Beat three of them, and the rest will run.",
           "They see you before you see them.", "The road is safe again. Take something from their loot."))
DUNGEON = task(
    2108, "Into the dark", GUARD, ELDER, VENTURE, 1, area=TOWN, spot="gate", after=BANDITS.id, experience=11000,
    money=1000, items=((SIGNET, 1), (CASKET, 1)),
    words=("The bandits fled from something under the hills. Step through the old gate, and tell the elder what you saw.",
           "The gate stands in the south-east of the town.", "You went in and came back. The town is in your debt."))

BOAR_HUNT = task(
    2104, "Boar hunt", GARDENER, GARDENER, BOAR, 3, spot="boars", line=BRANCH, level=4, after=GREETING.id, experience=400,
    words=("The boars dig up my beds. Would you thin them out?", "I can still hear them.", "Quiet at last."))
BOUNTY = task(
    2109, "Slime bounty", target=SLIME, count=2, line=BRANCH, after=SLIMES.id, experience=80, money=120,
    choice=((RED_POTION, 10), (BLUE_POTION, 10)),
    words=("The town pays for every two slimes, wherever you find them.", "Any two slimes will do.", "The bounty is yours."))
MAPS = task(
    2110, "Distant lands", target=FETCHING, count=1, function=DOWNLOAD, line=BRANCH, after=DUNGEON.id, money=2000,
    words=("There is more to the world than this valley. Fetch its maps while you play.", "The maps are on their way.",
           "All maps are here."))


@on("entered_map")
def venture(role):
    if role.map.area.entry.get("kind") == 1:
        count_work(role, VENTURE)
