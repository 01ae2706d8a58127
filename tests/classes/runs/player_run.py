#!/usr/bin/python3
"""The player's data from the stand-in server, his settings over a restart, sound around a voice message, and tasks."""
import pathlib
import subprocess
import sys
import tempfile

ROOT = pathlib.Path(__file__).resolve().parents[3]
sys.path.insert(0, str(ROOT / "sample/server"))
sys.dont_write_bytecode = True  # the build watches that folder
import full_role as player
import game_server
import wire

PROGRAM = f"{sys.argv[1]}/player_data"


def run(*arguments):
    ended = subprocess.run([PROGRAM, *map(str, arguments)], capture_output=True, text=True, timeout=60)
    if ended.returncode != 0:
        raise SystemExit(f"{arguments} ended with {ended.returncode}\n{ended.stdout}{ended.stderr}")
    return ended.stdout.splitlines()


def expect(came, wanted):
    if came != wanted:
        raise SystemExit("came    " + "\n        ".join(came) + "\nwanted  " + "\n        ".join(wanted))


def sent_fields():
    """What the store should say: the last value that the server sends under each name, and its lists."""
    fields = {}
    for text in (player.ROLE, player.ROLE_STATE, player.WEAPONS, player.ROLE_REST, player.MEDITATION,
                 player.MEDITATION_ITEMS, player.AWARD, player.MAP, player.MAP_LINE, player.MAP_REST):
        fields.update({field.name: str(field.value) for field in wire.layout(text) if field.name})
    return fields | {
        "equipArray 1": "501", "equipArray 5": "502", "weaponType": "3",
        "fastBar 0": "2011 Slash", "fastBar 9": "2090 Spirit", "fastBar 23": "250 Hit",
        "isFuncUnlocked 3": "1", "isFuncUnlocked 10": "1", "isFuncUnlocked 102": "1", "isFuncUnlocked 103": "0",
        "toolBarFuncs": "1", "weaponUnlockLevel": "20", "weapon 1": "1", "weapon 2": "-1", "weapon 3": "-1",
        "sitItem 200": "Incense", "nextAwardPrevLevel": "20", "nextAwardItems": "Cloak Boots Ring",
        "monster 1005": "1", "monster 1006": "1", "nextMap 102": "Hill 2", "flyPoint 1": "30", "teleport 72": "70",
    }


def filled_store():
    wanted = sorted(f"{name}={value}" for name, value in sent_fields().items())
    for chunk in (1, 3, 7, 4096):
        server = game_server.GameServer(chunk=chunk)
        server.answers[0x2006] = player.enter_game
        expect(sorted(run("store", server.port)), wanted)
        server.close()


def kept_settings():
    with tempfile.TemporaryDirectory() as folder:
        file = pathlib.Path(folder, "pelkset.ini")
        file.write_text("[SHARE]\nDAY = 12\n")
        settings = lambda *more: run("settings", f"{folder}/", *more)
        expect(settings(), ["music 1, effects 1, friends may ask 0, quality 0"])
        settings("flip")
        expect(settings(), ["music 0, effects 1, friends may ask 1, quality 1"])
        if "DAY = 12" not in file.read_text():
            raise SystemExit("a key of somebody else is gone")


def sounds():
    expect(run("sound"), [
        "Music_Play at 200", "SetSex_Male at 500", "Music_Lake at 100",
        "Sound_On at 100",  # the first effect reads the settings
        "UI_Click at 400", "Voice_In at 100", "Audio_Pause at 100", "Voice_Out at 100", "Audio_Resume at 100",
        "Skill_Slash at 500",
    ])


def tasks():
    came = run("tasks")
    expect(sorted(came), sorted(["A runs first on a worker"] * 4 + ["B ends", "cancelled 1"] + ["A ends"] * 4))


filled_store()
kept_settings()
sounds()
tasks()
