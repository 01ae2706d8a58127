from journey import *


@journey()
def look():
    wait(1); picture("town")
