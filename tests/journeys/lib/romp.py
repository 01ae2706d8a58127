"""The monkey in place of a journey."""
import random

import journey
from freedom import log_in_again, prove_freedom, reach_main_screen
from journey import scene, server
from monkey import TICK, Monkey, go_on, pass_time

MINUTES = 10


def monkey_journey(seed):
    @journey.journey(seed=seed)
    def romp():
        journey.stage.run_wild(heeds_server=True)
        monkey = Monkey(random.Random(seed))
        end = server().now() + MINUTES * 60
        while server().now() < end:
            go_on()
            if scene() == "login":
                log_in_again(monkey)
            else:
                monkey.play(Monkey.ALL)
            for seconds in monkey.chance.choice([[], [0.1], [TICK, 0.2], [TICK, TICK, 0.2]]):
                journey.stage.frame(seconds)
        pass_time(10)
        reach_main_screen(monkey)
        prove_freedom(monkey)

    return romp
