"""Throw-away: scripts that call anything."""
import os, re as _re, pathlib
from scripts_journeys import on_the_meadow, BESIDE
from features import prologue
from features.places import FIELD
from journey import *
from scripts_steps import *
from world_steps import *

ROOT = pathlib.Path(__file__).parents[2] / "Classes/script/binding"
def names(file): return sorted(set(_re.findall(r'>\w*(?:, \w+)?\("(\w+)"\)|"(\w+)"\)', (ROOT/file).read_text()) ))
def flat(file): return [a or b for a, b in names(file)]
WORLD = flat("bind_world.cpp")
UNITS = flat("bind_units.cpp")
EVENTS = flat("bind_event_manager.cpp")
SKIP = {"excuteFile", "single_leaveMap", "setHandle", "playCG", "createSceneForLua"}

FUZZ = """
TRACE = false
local seed = %d
math.randomseed(seed)
local worldNames, unitNames, eventNames = {%s}, {%s}, {%s}
local events = YQEventManager:getEventManager()
local kept = {}
local function any()
    local k = math.random(24)
    if k == 1 then return nil elseif k == 2 then return true elseif k == 3 then return false
    elseif k == 4 then return -1 elseif k == 5 then return 1e5 elseif k == 6 then return 0/0
    elseif k == 7 then return "" elseif k == 8 then return "uieffect/shouzhi/output/shouzhi.xml"
    elseif k == 9 then return world:getUser() elseif k == 10 then return world:getUserAim()
    elseif k == 11 then return Point(math.random(3000), math.random(2000)) elseif k == 12 then return Point(-1e5,1e5)
    elseif k == 13 then return world elseif k == 14 then return "pelk_mainui/ui_jstouxiang_1.gui.xml"
    elseif k == 15 then return "touxiang" elseif k == 16 then return 9001 elseif k == 17 then return "shouzhi"
    elseif k == 18 and #kept > 0 then return kept[math.random(#kept)] elseif k == 19 then return 65536 elseif k == 20 then return -65536
    elseif k == 21 then return world:getSpFromPlotId(math.random(5)) end
    return math.random(0, 100)
end
local function one()
    local at = world:getUserPos(); if TRACE and not (at.x > -1e6 and at.x < 1e6) then io.stdout:write("BAD PLACE ", at.x, " ", at.y, "\\n") TRACE = false end
    local object, list = world, worldNames
    local which = math.random(10)
    if which > 8 then object, list = events, eventNames
    elseif which > 6 then list = unitNames; object = kept[math.random(math.max(#kept, 1))] or world:getUser() end
    local name = list[math.random(#list)]
    local ok, f = pcall(function() return object[name] end)
    if not ok or not f then return end
    local arguments = {}
    local n = math.random(0, 8)
    for i = 1, n do arguments[i] = any() end
    if TRACE then local t = {} for i = 1, n do t[i] = type(arguments[i]) == "userdata" and tolua.type(arguments[i]) or tostring(arguments[i]) end; io.stdout:write("CALL ", name, "(", table.concat(t, ", "), ")\\n"); io.stdout:flush() end
    local ok, result = pcall(f, object, unpack(arguments, 1, n))
    for _ = 1, 12 do
        if ok then break end
        local at, wanted = tostring(result):match("#(%%d+) is .-'([%%w%%[%%] ]+)' expected")
        if not at then if math.random(20) == 1 then print(name, result) end break end
        at = tonumber(at) - 1
        if at < 1 then break end
        if wanted == "[no object]" then n = at - 1 else n = math.max(n, at) end
        if wanted == "[no object]" then arguments[at] = nil; ok, result = pcall(f, object, unpack(arguments, 1, n)); goto_next = true else goto_next = false end
        if not goto_next then
        local kinds = {number = {0, 1, -1, 3, 17, 100, 1000, 65536, -65536, 1e5, 0/0, 0.5, 9001}, string = {"", "x", "touxiang", "beibao", "pelk_mainui/ui_jstouxiang_1.gui.xml", "uieffect/shouzhi/output/shouzhi.xml", "shouzhi", "pelkui/res/picture/juqing/ban1.png", string.rep("<a>", 50)},
            boolean = {true, false}, Point = {Point(900, 900), Point(-1e5, 1e5), Point(0/0, 3), Point(100, 1500)}, Unit = {world:getUser(), world:getUserAim() or world:getUser()}}
        local list = kinds[wanted]
        if not list then if wanted == "Node" then list = {world:getUser(), world} else Fuzz.odd[wanted] = name; break end end
        arguments[at] = list[math.random(#list)]
        ok, result = pcall(f, object, unpack(arguments, 1, n))
        end
        if ok and TRACE then local t = {} for i = 1, n do t[i] = type(arguments[i]) == "userdata" and tolua.type(arguments[i]) or tostring(arguments[i]) end; io.stdout:write("OK ", name, "(", table.concat(t, ", "), ")\\n"); io.stdout:flush() end
    end
    Fuzz.calls = Fuzz.calls + 1
    if ok then Fuzz.good = Fuzz.good + 1 end
    if ok and type(result) == "userdata" then kept[math.random(20)] = result end
end
Fuzz = {odd = {}, calls = 0, good = 0, depth = 0}
local hear = Map.stage.hear
function Map.stage:hear(event, ...)
    if Fuzz.depth < 3 and Fuzz.on then
        Fuzz.depth = Fuzz.depth + 1
        for _ = 1, 3 do one() end
        Fuzz.depth = Fuzz.depth - 1
    end
    return hear(self, event, ...)
end
Fuzz.on = true
for _ = 1, 300 do one() end
"""
quote = lambda l: ",".join(f'"{n}"' for n in l if n not in SKIP)


def fuzz(seed):
    expect_all()
    script(FUZZ % (seed, quote(WORLD), quote(UNITS), quote(EVENTS)))
    for i in range(12):
        script("for _ = 1, 30 do Map.stage:hear('x') end; world:setEventFlag(%d)" % (i % 3))
        try: tap(BESIDE, settles=False)
        except AssertionError: pass
        frames(15)
    print("seed", seed); script("print(Fuzz.calls, Fuzz.good); for k, v in pairs(Fuzz.odd) do print(k, v) end")


def expect_all():
    tolerate("")


from features.places import CAVE
for seed in range(int(os.environ.get("SEED", 1)), int(os.environ.get("SEED", 1)) + 60):
    def run(seed=seed):
        if seed % 3 == 1: on_the_meadow("start")
        if seed % 3 == 2:
            role().move_to(server().world.open(CAVE)); arrive()
        fuzz(seed)
    run.__name__ = f"y_{seed}"
    globals()[run.__name__] = journey(**({"role": "ann", "prepare": prologue.begin} if seed % 4 == 0 else {}))(run)
del run
