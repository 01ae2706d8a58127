"""What players say of the dungeons, and what others think of that."""
import dataclasses

from features.dungeon_gates import ARENA
from model import Refusal, request

FIRST_WORDS = ("The boss hits hard /sm", "Bring potions.", "Cleared it at the first try /la", "Who wants to team up?",
               "The second wave is the worst.", "Got my sword here /wi", "Too dark in there /sa", "Stay left of the stones.",
               "Quick and rich.", "My favourite /sm", "Mind the <guards> & their dogs.", "Again!")
WORDS_OF_FIGHTERS = ("Strike the staffs first /sm", "Bring potions.", "I was the first to fall /la", "Who wants to team up?",
                     "Stay together!", "Again!")


@dataclasses.dataclass
class Comment:
    id: int
    author: str
    text: str
    votes: list  # likes and dislikes
    voters: set = dataclasses.field(default_factory=set)


class Boards:
    def __init__(self):
        self.of = {}  # by dungeon, the newest first


def board(world, dungeon):
    people, words = world.population, WORDS_OF_FIGHTERS if dungeon == ARENA.area.id else FIRST_WORDS
    return world.state(Boards).of.setdefault(dungeon, [
        Comment(len(words) - index, people[index % len(people)].name, text, [120 // (index + 1) ** 2, index % 3])
        for index, text in enumerate(words)])


@request("getDungeonComm")
def show_comments(role, dungeon, page, _, size):
    comments = board(role.world, dungeon)
    role.send(0x43C1, "u32 u16 u16 u16[u32 str str u16 u16 u8]", dungeon, len(comments), page,
              [(each.id, each.author, each.text, *each.votes, role.id in each.voters)
               for each in comments[(page - 1) * size:page * size]])


@request("sendDungeonComm")
def post(role, dungeon, text):
    if not text.strip():
        raise Refusal("Write something first.")
    comments = board(role.world, dungeon)
    comments.insert(0, Comment(len(comments) + 1, role.name, text, [0, 0]))
    role.send(0x43C3)


@request("voteDungeonComm")
def vote(role, dungeon, number, kind):
    comment = next((each for each in board(role.world, dungeon) if each.id == number), None)
    if not comment or role.id in comment.voters:
        raise Refusal("You can't vote on this.")
    comment.voters.add(role.id)
    comment.votes[bool(kind)] += 1
    role.send(0x43C5)
