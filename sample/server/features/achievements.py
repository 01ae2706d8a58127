"""Achievements that are counted from what a role does, and the titles that some of them bring."""
import collections
import dataclasses

from features.functions import FEATS, MENU
from model import DIAMONDS, MONEY, Refusal, bonus, on, point, request

ACHIEVEMENTS_POINT, TITLES_POINT = 201, 202
BATTLE, GROWTH, WEALTH, TRAVEL = CATEGORIES = 1, 2, 3, 4
REWARD_TYPES = {MONEY: 1, DIAMONDS: 2}
NOT_REACHED, REACHED, TAKEN = range(3)
NOT_OWNED, WORN, OWNED = range(3)

Title = collections.namedtuple("Title", "name how attack")
TITLES = {  # the id is the number of its picture too
    3511: Title("Slime Bane", "Defeat 3 monsters.", 5), 3512: Title("Old Hand", "Reach level 50.", 12),
    3513: Title("Wayfarer", "Visit 5 places.", 8), 3514: Title("Legend", "Reach level 90.", 40),
}


@dataclasses.dataclass
class Achievement:
    category: int
    name: str
    condition: str
    counts: str
    goal: int
    reward: tuple
    title: int = 0
    go_to: int = 0  # a function


ACHIEVEMENTS = dict(enumerate([
    Achievement(BATTLE, "First hunt", "Defeat 3 monsters.", "kills", 3, (MONEY, 300), title=3511),
    Achievement(BATTLE, "Hunter", "Defeat 50 monsters.", "kills", 50, (MONEY, 2000), go_to=3),
    Achievement(BATTLE, "Scourge of the meadow", "Defeat 500 monsters.", "kills", 500, (DIAMONDS, 50), go_to=13),
    Achievement(GROWTH, "Apprentice", "Reach level 10.", "level", 10, (MONEY, 500)),
    Achievement(GROWTH, "Master", "Reach level 50.", "level", 50, (DIAMONDS, 30), title=3512),
    Achievement(GROWTH, "Living legend", "Reach level 90.", "level", 90, (DIAMONDS, 200), title=3514),
    Achievement(WEALTH, "Nest egg", "Own 10,000 coins.", "money", 10_000, (DIAMONDS, 10), go_to=6),
    Achievement(WEALTH, "Magnate", "Own 5,000,000 coins.", "money", 5_000_000, (DIAMONDS, 100), go_to=6),
    Achievement(TRAVEL, "Far from home", "Visit 5 places.", "places", 5, (MONEY, 800), title=3513),
], 1))


class Deeds:
    def __init__(self):
        self.kills, self.places = 0, set()
        self.reached, self.taken = set(), set()
        self.titles, self.unseen_titles = set(), set()


def progress(role, achievement):
    deeds = role.state(Deeds)
    return {"kills": deeds.kills, "places": len(deeds.places), "level": role.level,
            "money": role.purse[MONEY]}[achievement.counts]


@on("levelled")
def look_for_achievements(role, announce=True):
    deeds = role.state(Deeds)
    for number, achievement in ACHIEVEMENTS.items():
        if number in deeds.reached or progress(role, achievement) < achievement.goal:
            continue
        deeds.reached.add(number)
        if announce:
            currency, amount = achievement.reward
            role.send(0x5308, "u32 u32 u8 u32 u8 str str", achievement.category, number, REWARD_TYPES[currency], amount,
                      int(bool(achievement.title)), achievement.name, achievement.condition)


@on("entering")
def count_past_deeds(role):
    look_for_achievements(role, announce=False)


@on("killed")
def count_kill(role, _):
    role.state(Deeds).kills += 1
    look_for_achievements(role)


@on("entered_map")
def count_place(role):
    role.state(Deeds).places.add(role.map.area.id)
    look_for_achievements(role)


@point(ACHIEVEMENTS_POINT, FEATS, MENU)
def unclaimed(role):
    deeds = role.state(Deeds)
    return len(deeds.reached - deeds.taken)


def has_news(role, category):
    deeds = role.state(Deeds)
    return int(any(ACHIEVEMENTS[number].category == category for number in deeds.reached - deeds.taken))


LIST = "u32 u16[u32 u32 u16 str str u32 u32 u8 u32 u32 u32=0 u8=1]"


def rows(role, category):
    deeds = role.state(Deeds)
    return [(number, REWARD_TYPES[one.reward[0]], one.reward[1], one.name, one.condition,
             one.goal if number in deeds.reached else progress(role, one), one.goal,
             TAKEN if number in deeds.taken else REACHED if number in deeds.reached else NOT_REACHED, 3500 + category,
             one.go_to) for number, one in ACHIEVEMENTS.items() if one.category == category]


def tell_achievements(role, code):
    look_for_achievements(role)
    role.send(code, f"u32 u32 u16[u32 u8] {LIST}", len(role.state(Deeds).reached), len(ACHIEVEMENTS),
              [(category, has_news(role, category)) for category in CATEGORIES], BATTLE, rows(role, BATTLE))


request("reqAchievementInfo")(lambda role: tell_achievements(role, 0x5301))
request("reqAchievementUpdateInfo")(lambda role: tell_achievements(role, 0x5337))


@request("reqAchievementSubInfo")
def tell_category(role, category):
    role.send(0x5303, LIST, category, rows(role, category))


@request("reqAchievementGetAward")
def take_reward(role, category, number):
    deeds = role.state(Deeds)
    if number not in deeds.reached - deeds.taken:
        raise Refusal("There is no reward to claim.")
    achievement = ACHIEVEMENTS[number]
    deeds.taken.add(number)
    role.earn(*achievement.reward)
    role.send(0x5305, "u32 u8", category, has_news(role, category))
    if achievement.title:
        deeds.titles.add(achievement.title)
        deeds.unseen_titles.add(achievement.title)
        role.send(0x6404, "u32 u32 u32=0 u32=0 u8=0 u8=0", achievement.title, achievement.title)


# ---- Titles ----


@point(TITLES_POINT, FEATS, MENU)
def unseen_titles(role):
    return len(role.state(Deeds).unseen_titles)


def worn_title(role):
    return role.data.get("title", 0)


def title_state(role, number):
    return WORN if number == worn_title(role) else OWNED if number in role.state(Deeds).titles else NOT_OWNED


@bonus
def titled(role):
    return {"attack": TITLES[worn_title(role)].attack} if worn_title(role) in TITLES else {}


def title_power(role):
    return 10 * titled(role).get("attack", 0)


@request("reqTitleInfo")
@request("titleList")
def list_titles(role):
    role.send(0x6401, "u32 u32 u32[u32 str u32 str u8=0 u32=0 str str u32=0 u8 u8]", title_power(role), worn_title(role), [
        (number, title.name, number, title.name, f"Attack +{title.attack}", title.how, title_state(role, number),
         int(number in role.state(Deeds).unseen_titles)) for number, title in TITLES.items()])


@request("titleClicked")
def look_at_title(role, number):
    role.state(Deeds).unseen_titles.discard(number)


@request("reqChangeTitle")
@request("changeTitle")
def wear_title(role, number):
    if number and number not in role.state(Deeds).titles:
        raise Refusal("You haven't won this title.")
    former, role.data["title"] = worn_title(role), number
    role.refresh()
    role.send(0x6403, "u32 u8 u32 u8 u32", number, title_state(role, number), former, title_state(role, former),
              title_power(role))
    role.map.send(0x6405, "u32 u32", role.id, number)
