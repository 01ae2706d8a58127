"""The pages of a guild that no button leads to: research and study, missions, and the contribution."""
import collections

from features.guild.growth import AT_HIGHEST, CAN_RISE
from features.guild.halls import membership
from features.guild.welfare import SKILLS, learn, skill_state
from model import Refusal, request

TOP_RESEARCH = 3
UPGRADE = "u32 u32 str str str u8 u8"
MISSION = "u32 u8 u8 u8 u8=0 str u8=0 u8=0 u8=0 u8=0 u32=0 u32=0 u16=1 u8=0 u32=0 u32=0 u32=0 str= u32=0 u16=0 u16=0"
# The state, the kind, the level and the name.
MISSIONS = [(0, 4, 10, "Sweep the yard"), (1, 4, 20, "Guard the gate"), (0, 4, 90, "Tame the dragon"),
            (2, 5, 0, "Boar tusks"), (0, 5, 0, "Moon herbs")]


class Research(collections.Counter):
    """The levels of a guild's skills."""


@request("0x3852 guildSkills *")
def list_skills(role):
    guild, member = membership(role)
    research, study = [], []
    for number in list(SKILLS)[:2]:
        name, what, *_ = SKILLS[number]
        level = guild.state(Research)[number]
        done, price = level == TOP_RESEARCH, 500 * (level + 1)
        research.append((number, number, name, f"Research {level}", f"Lets members study {what.lower()}.",
                         AT_HIGHEST if done else CAN_RISE, not done, level + 1, guild.level > level, price,
                         guild.funds >= price, 1, True))
        level, price, effect = skill_state(role, number)
        study.append((number, number, name, f"Level {level}", effect, CAN_RISE, 1, price, member.merit >= price))
    role.send(0x3853, f"u32 u32 u32 u32 u16[{UPGRADE} u32 u8 u32 u8 u32 u8] u16[{UPGRADE} u32 u8]", guild.level, guild.funds,
              len(guild.members), member.merit, research, study)


@request("0x384E guildResearch u32:skill *")
def research_skill(role, number):
    guild, _ = membership(role, "build")
    levels = guild.state(Research)
    if number not in SKILLS or levels[number] >= min(guild.level, TOP_RESEARCH):
        raise Refusal("The guild's level is too low for that.")
    guild.spend(500 * (levels[number] + 1))
    levels[number] += 1
    role.send(0x384F)


@request("0x3866 guildStudy u32:skill *")
def study_skill(role, number):
    learn(role, number)
    role.send(0x3867)


@request("0x382E guildRaiseManor u32:building *")
def raise_manor(role, _):
    raise Refusal("This guild has no manor.")


@request("0x2733 guildMissions *")
def list_missions(role):
    membership(role)
    role.send(0x2734, f"u16[{MISSION}]", [(3200 + number, *figures, f" {name} ")
                                         for number, (*figures, name) in enumerate(MISSIONS)])


def tell_contribution(role, code):
    guild, member = membership(role)
    role.send(code, "u16=0 u16=0 u32 u32 u32=0 u32=0 u32=0 u32=0", guild.funds, member.merit)


@request("0x382A guildContribution")
def offer_contribution(role):
    tell_contribution(role, 0x382B)


@request("0x3846 guildContribute u8=0")
def contribute(role):
    tell_contribution(role, 0x3847)
