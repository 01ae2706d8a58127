-- Runs in every dungeon, before the dungeon's own script. The server numbers the events and brings their monsters; each
-- is a scene of Dungeon.events here, and is reported when it returns. As it stands this is an ordinary dungeon: the
-- hero drops in, waves follow, and the third event is the boss.
local events = YQEventManager:getEventManager()
local stage = require("lua.stage").new()

local DROP_HEIGHT = 420
local arrivals = 0  -- monsters that have come since the last event

Dungeon = {
    manager = events,
    stage = stage,
    events = {},  -- scenes, by id; any other is a wave
    on = {},      -- listeners, by the name of a notice
    exit = nil,   -- where the arrow leads when nothing is left to do
}

local function isPlace(point)
    return point.x ~= 0 or point.y ~= 0
end

-- ---- Pieces of scenes ----

function Dungeon.dropIn()
    local ground = events:getUserPos()
    events:setUserPos(Point(ground.x, ground.y - DROP_HEIGHT))
    events:flyTo(ground)
    stage:waitFor("finishDrop")
end

-- The camera looks ahead by so many pixels, stones fall there, and it returns.
function Dungeon.sweep(dx, dy)
    local hero = events:getUserPos()
    local ahead = Point(hero.x + dx, hero.y + dy)
    events:setFocusBack(false)
    events:setMapMove(ahead, 0.8)
    stage:wait(0.8)
    for stone = -1, 1 do
        events:createStone(ahead.x + stone * 110, ahead.y + math.abs(stone) * 50, 1 - math.abs(stone) * 0.3)
        events:setEarthQuick(true, 10)
        events:setPauseTime(0.25)
        stage:waitFor("mapPauseFinish")
    end
    events:setMapMove(hero, 0.6)
    stage:waitFor("mapMoveFinish")
    events:setFocusBack(true)
end

function Dungeon.wave()
    stage:waitUntil(function() return arrivals > 0 and not isPlace(events:getNearestPoint()) end)
end

function Dungeon.boss()
    stage:waitUntil(function() return arrivals > 0 end)
    events:setBoss(events:getNewMonster())  -- he stays where he falls
    events:setFocusBack(false)
    for _, scale in ipairs({1.15, 1}) do
        events:setMapScale(scale, 0.3)
        stage:waitFor("mapScaleFinish")
    end
    events:setFocusBack(true)
    Dungeon.wave()
end

Dungeon.events[1] = function()
    Dungeon.dropIn()
    Dungeon.sweep(420, -200)
end

Dungeon.events[3] = Dungeon.boss

-- ---- What the manager tells ----

local playing = 0  -- the event that the stage has

function Dungeon.on.doLogic()
    local id = events:getCurrentEvent()
    if id == 0 or id == playing then return end
    playing = id
    stage:play(function()
        (Dungeon.events[id] or Dungeon.wave)()
        arrivals, playing = isPlace(events:getNearestPoint()) and 1 or 0, 0
        events:eventFinish()
        events:noticeEventDone(id)
    end)
end

function Dungeon.on.addMonster()
    arrivals = arrivals + 1
end

function Dungeon.on.getNextPoint()
    local point = events:getNearestPoint()
    if not isPlace(point) and events:isMetiralCanGet() then point = events:getMetiralPos() end
    if not isPlace(point) and Dungeon.exit and events:getCurrentEvent() == 0 then point = Dungeon.exit end
    events:setNextPoint(point)
end

local listeners = Dungeon.on
YQEventManager:setHandle(function(event, ...)
    stage:hear(event, ...)
    local listener = listeners[event]
    if listener then listener(...) end
end)
