"""What a check has found. Many journeys meet the same fault: the first one tells it."""
import journey
from stage import Failure

_told = set()  # in this run


class Findings:
    def __init__(self):
        self.lines = []

    def add(self, line, fault=None):
        """`fault` is the same wherever it is met; without it the line is."""
        if (fault or line) not in _told:
            _told.add(fault or line)
            self.lines.append(line)
            journey.stage.note(f"found: {line}")

    def fail(self):
        """If there are any."""
        if self.lines:
            raise Failure("\n".join(self.lines))
