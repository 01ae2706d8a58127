"""The sign that the game waits for the server holds all taps. It comes with the requests that requests.txt marks, and with no
others."""
import journey
from findings import Findings
from replay import replay_of


def signs_journey(_, function):
    @replay_of(function)
    def play():
        stage, found = journey.stage, Findings()

        def judge(sent, before, after):
            """Of several requests in one step any may have brought it."""
            marks = stage.server.table.signs
            if after and not before and sent and not any(name in marks for name in sent):
                found.add(f"the sign comes with {' or '.join(dict.fromkeys(sent))}")
            for name in sent if not after else ():
                if marks.get(name) == "*":
                    found.add(f"{name} goes without the sign")

        function.begin()
        stage.sign_judge = judge
        function()
        found.fail()

    return play
