-- Lets a scene be written from top to bottom. It runs as a coroutine, which sleeps until the event that it waits for:
--
--     local stage = require("lua.stage").new()
--     stage:play(function()
--         world:setMapMove(Point(900, 600), 2)
--         stage:waitFor("mapMoveFinish")
--         stage:wait(0.5)
--     end)
--
-- The handler hands every event to stage:hear. Time passes with "doLogic", which comes only while an event runs.
local Stage = {}
Stage.__index = Stage

function Stage.new()
    return setmetatable({}, Stage)
end

function Stage:isPlaying()
    return self.scene ~= nil
end

-- In place of the scene that is playing.
function Stage:play(scene)
    self.scene = coroutine.create(scene)
    self:hear()
end

function Stage:stop()
    self.scene = nil
end

function Stage:hear(...)
    local scene = self.scene
    -- What a scene does may raise events itself: it doesn't hear those.
    if not scene or coroutine.status(scene) ~= "suspended" then return end
    local ok, problem = coroutine.resume(scene, ...)
    if self.scene == scene and coroutine.status(scene) == "dead" then self.scene = nil end
    if not ok then error(debug.traceback(scene, problem), 0) end
end

-- Answers the next event, whatever it is, and its values.
function Stage:waitForAny()
    return coroutine.yield()
end

-- Answers the event's values.
function Stage:waitFor(wanted)
    while true do
        local event, a, b, c = self:waitForAny()
        if event == wanted then return a, b, c end
    end
end

function Stage:wait(seconds)
    while seconds > 0 do seconds = seconds - self:waitFor("doLogic") end
end

function Stage:waitUntil(isSo)
    while not isSo() do self:waitFor("doLogic") end
end

return Stage
