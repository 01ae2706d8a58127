"""The war spirit: a form for each weapon is fed to a full bar, and then breaks through to its next star."""
from features.catalogue import LOLLIPOP
from features.growth.supplies import SPIRIT_BOOK, SPIRIT_FIRE
from features.skills import AROUND, Training, power_of, send_bar, skill
from model import Refusal, bonus, on, request
from wire import pack

FED, NEW_STAR, NEW_STAGE, FAILED, FAILED_WITH_LOSS = range(5)
MEAL, FULL, TOP = 5, 100, 50  # fires; experience of a star; stars in all
CHANCE = 60  # percent
BOOSTS = {0: (0, 0), 1: (1, 10), 2: (5, 40), 3: (20, 100)}  # by id: lollipops, and percent more
FINISHER_LEVEL = 14  # of the role; the game shows the button from then on
FINISHERS = {form: skill(3010 + form, name, 10, "The spirit strikes all foes around you.", aim=AROUND, reach=5, power=200,
                         cool_down=20, motion=3, flash=2002, impact=2010)
             for form, name in enumerate(("Dragon Lance", "Moon Cleaver", "Star Fall"), 1)}
SKILLS = [("Keen Edge", 1, 0), ("Gale Step", 2, 0), ("Burning Will", 3, 2), ("Stone Skin", 7, 10), ("Frost Heart", 6, 20),
          ("Clear Eye", 4, 30)]


class Form:
    def __init__(self, number):
        self.number, self.progress, self.exp = number, 0, 0
        self.levels = [1] + [0] * (len(SKILLS) - 1)

    def skill(self, index):
        (name, icon, needs), level = SKILLS[index - 1], self.levels[index - 1]
        return pack("u8 u8 u32 u8 u32 u32=0 str str str str u8 u32 str u8 u32", *stage_and_star(needs), 3000 + index, level,
                    icon, name, "The spirit lends you its strength.", f"Attack +{3 * level}", f"Attack +{3 * level + 3}",
                    needs, SPIRIT_BOOK.id, SPIRIT_BOOK.name, SPIRIT_BOOK.quality, level + 1)

    def block(self, role):
        stage, star = stage_and_star(self.progress)
        finisher = FINISHERS[self.number]
        main = pack("u8=1 u8=0 u32 u8 u32 u32=0 str str str str u32=0 u32=0", finisher.id, stage, finisher.icon,
                    finisher.name, "The spirit strikes all foes around you. It grows with every star.",
                    *(f"{power_of(finisher, level)}% of your attack" for level in (self.progress + 1, self.progress + 2)))
        skills = [(index, self.skill(index), SPIRIT_BOOK.icon) for index in range(1, len(SKILLS) + 1)]
        return pack("u8 u8=10 u8 u32 u32 u32 str u32 u32 u32 u8=0 u32 raw u8[u8 raw u32]", stage, star, self.exp, FULL,
                    SPIRIT_FIRE.id, SPIRIT_FIRE.name, SPIRIT_FIRE.icon, MEAL, role.bag.count(SPIRIT_FIRE), CHANCE * 100,
                    main, skills)


class Spirit:
    def __init__(self):
        self.forms = {number: Form(number) for number in (1, 2, 3)}


def stage_and_star(progress):
    stage = max(1, (progress + 9) // 10)
    return stage, progress - (stage - 1) * 10


def form_of(role, number):
    if number not in role.state(Spirit).forms:
        raise Refusal("Your spirit has no such form.")
    return role.state(Spirit).forms[number]


@bonus
def strength(role):
    return {"attack": sum(5 * form.progress + 3 * (sum(form.levels) - 1) for form in role.state(Spirit).forms.values())}


@on("created")
@on("levelled")
def lend_finishers(role):
    training = role.state(Training)
    if role.level >= FINISHER_LEVEL and not training.finishers:
        training.finishers = FINISHERS
        if role.map:
            send_bar(role)


@request("getFightSpriteDataUI")
def tell(role):
    role.send(0x7C01, "u8[u8 raw] u8[u8 u16 u16]", [(form.number, form.block(role)) for form in role.state(Spirit).forms.values()],
              [(number, *boost) for number, boost in BOOSTS.items()])


def break_through(role, form, more):
    if role.world.random.randrange(100) < CHANCE + more:
        form.progress, form.exp = form.progress + 1, 0
        role.state(Training).levels[FINISHERS[form.number]] = form.progress + 1
        return NEW_STAGE if form.progress > 10 and form.progress % 10 == 1 else NEW_STAR
    if role.world.random.randrange(2):
        return FAILED
    form.exp //= 2
    return FAILED_WITH_LOSS


@request("upGradeFightSprite")
def upgrade(role, number, boost):
    form = form_of(role, number)
    lollipops, more = BOOSTS.get(boost if form.exp == FULL else 0, BOOSTS[0])
    if form.progress == TOP:
        raise Refusal("This form can't grow any further.")
    if role.bag.count(LOLLIPOP) < lollipops:
        raise Refusal("You have too few lollipops.")
    role.take(SPIRIT_FIRE, MEAL)
    role.take(LOLLIPOP, lollipops)
    gain = min(FULL // 2, FULL - form.exp)
    form.exp += gain
    result = FED if gain else break_through(role, form, more)
    role.refresh(announce=False)  # the panel has words of its own for that place
    role.send(0x7C03, "u8 u32 u8 raw", result, gain, number, form.block(role))
    if result == NEW_STAGE:
        role.send(0x7C06, "u32 u32=0 u32=0", FINISHERS[number].id)


@request("upGradeSkill")
def raise_skill(role, number, index):
    form = form_of(role, number)
    if not 1 <= index <= len(SKILLS) or form.progress < SKILLS[index - 1][2]:
        raise Refusal("The spirit can't learn that yet.")
    role.take(SPIRIT_BOOK, form.levels[index - 1] + 1)
    form.levels[index - 1] += 1
    role.refresh()
    role.send(0x7C05, "u8 u8 raw", number, index, form.skill(index))
