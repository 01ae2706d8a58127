"""The sample's sounds, from the notes in source/sounds/tones.txt."""
import array
import io
import math
import random
import sys
import wave

from sources import Job

FOLDER = "GeneratedSoundBanks/Android/"
RATE = 16000
SEMITONES = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}


def frequency(note):
    return 440 * 2 ** ((SEMITONES[note[0]] + 12 * (int(note[1:]) - 4)) / 12)


def tone(pitch, time):
    angle = 2 * math.pi * pitch * time
    return 0.7 * math.sin(angle) + 0.2 * math.sin(2 * angle) + 0.1 * math.sin(3 * angle)


def samples(kind, note, seconds, noise):
    """One note, each sample from -1 to 1."""
    count = round(seconds * RATE)
    if note == "-":
        return [0.0] * count
    pitch = frequency(note)
    brightness = min(pitch / 1000, 1)
    level = 0.0
    values = []
    for i in range(count):
        if kind in ("wind", "hit"):
            level += brightness * (noise.uniform(-1, 1) - level)
        else:
            level = tone(pitch, i / RATE)
        place = i / count
        loudness = math.sin(math.pi * place) if kind in ("soft", "wind") else (1 - place) ** 2
        values.append(level * loudness)
    return values


def sound(kind, loudness, notes):
    noise = random.Random(1)  # the same sounds from the same notes
    values = array.array("h")
    for word in notes:
        note, seconds = word.split(":")
        values.extend(int(32767 * loudness * value) for value in samples(kind, note, float(seconds), noise))
    if sys.byteorder == "big":
        values.byteswap()
    data = io.BytesIO()
    with wave.open(data, "wb") as file:
        file.setnchannels(1)
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(values.tobytes())
    return data.getvalue()


def file_of(line):
    name, kind, loudness, *notes = line.split()
    yield FOLDER + name, sound(kind, float(loudness), notes)


def build(source):
    return (Job(file_of, line) for line in source.lines("sounds", "*.txt"))
