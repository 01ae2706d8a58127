-- Runs on every map, before the map's own script. That one fills the three tables of Map; the rest are its tools.
local world = GameScene:getInstance():getGameWorld()
local stage = require("lua.stage").new()

local TILE = 32
local WALK, ARRIVE = 1, 2  -- kinds of steps
local PACE = 130           -- pixels a second
local TALK_BOARD = "pelkui/res/picture/juqing/duihua.png"
local BUBBLE_BELOW = "pelkui/res/picture/juqing/ban2_1.png"
local FINGER = "uieffect/shouzhi/output/shouzhi.xml"

Map = {
    world = world,
    stage = stage,
    plots = {},   -- scenes, by the id that the server asks for
    guides = {},  -- the same
    on = {},      -- listeners, by the name of an event; "takeInTask" and "finishTask" may come twice
}

-- The middle of a tile.
function Map.tile(x, y)
    return Point((x + 0.5) * TILE, (y + 0.5) * TILE)
end

-- A picture of this width in the middle of the screen, whatever that one's shape is.
function Map.addBoard(picture, width, y)
    return world:addGuidePic(picture, (world:getWinSize().width - width) / 2, y)
end

-- ---- For plots ----

function Map.glideTo(point, seconds)
    world:setFocusBack(false)
    world:setMapMove(point, seconds)
    stage:wait(seconds)  -- "mapMoveFinish" doesn't come when the camera is there already
end

-- A plot monster walks there; facings are 0 up right, 1 up left, 2 down left, 3 down right.
function Map.walk(plotId, point, facing)
    world:plotUnitMove(plotId, WALK, point, facing, PACE)
    world:plotUnitMove(plotId, ARRIVE, point, facing, PACE)
end

-- A line of the plot's texts, until the player taps.
function Map.say(speakerId, textId)
    local board = Map.addBoard(TALK_BOARD, 640, 400)
    world:addGuideLable(string.format('<f size="20"><a color="FFF1D955">%s:</a><a color="FFEFD4AA"> %s</a></f>',
                                      world:getPlotStr(speakerId), world:getPlotStr(textId)), 570, 0, 0)
    stage:waitFor("touchScreen")  -- the finger lands,
    stage:waitFor("touchScreen")  -- and is lifted
    board:removeFromParent()
end

-- ---- For guides ----

local finish = nil  -- ends the scene that is playing; when it is cut short, the server doesn't count it as seen
local waiting = {}  -- what the server has asked for meanwhile
local front = nil   -- the panel that has opened last

local function giveUp()
    finish()
    stage:waitForAny()  -- for good
end

-- The HUD's y runs upward, though not that within its parts; what a guide points at there lies right on one.
local function placeOf(node, panel)
    local parent, own = world:getCompPosition2(node), node:getPosition()
    local top = panel and parent.y or world:getWinSize().height - parent.y
    return parent.x + own.x, top + own.y
end

-- Darkens all but this rectangle and points at it.
local function pointAtPlace(x, y, size, textId)
    local zero = world:getZeroPoint()
    world:showColorMask(true)
    world:addColorMaskRect(x - zero.x, y - zero.y, size.width, size.height)
    world:addUIAnimation(FINGER, "shouzhi", x + size.width / 2, y + size.height / 2, true)
    if x > 220 then  -- there is room at its left
        world:addGuideTalk2(160, x - 210, world:getWinSize().height - (y + size.height / 2 - 48), textId, 0, 0)
    else
        world:addGuidePic(BUBBLE_BELOW, x + size.width, y + size.height + 20)
        world:addGuideLable('<f size="20" color="FFE0D8C7">' .. world:getGuideStr(textId) .. '</f>', 160, 0, 0)
    end
end

-- False when the node has moved away from there. A panel that opens meanwhile lies over it, and so ends the guide.
local function waitForTap(node, panel, x, y, isTap)
    while true do
        local event, source, touched, what = stage:waitForAny()
        if event == "touchBtn" and isTap(source, touched, what) then return true end
        if event == "doLogic" then
            local nowX, nowY = placeOf(node, panel)
            if nowX ~= x or nowY ~= y then return false end
        elseif event == "openUI" then
            giveUp()
        end
    end
end

-- Leads the player to a node of this panel, or of the HUD, until he has tapped it: "touchBtn" tells the layout, the widget
-- and what it was, and isTap judges them.
local function pointAtNode(node, textId, panel, isTap)
    for _ = 1, 2 do stage:waitFor("doLogic") end  -- the node's own panel has opened by then, though it still grows
    local isFree = panel and front == panel or not panel and world:isShowFunc()
    if not isFree then giveUp() end  -- another panel lies over it
    repeat
        local x, y = placeOf(node, panel)
        pointAtPlace(x, y, node:getContentSize(), textId)
        local tapped = waitForTap(node, panel, x, y, isTap)
        world:clearGuide()
        world:setOnHook(false)     -- it has let the hero hunt again
        world:showColorMask(true)  -- without a hole, until the next step
    until tapped
end

-- Without a panel the widget is the HUD's.
function Map.pointAt(surface, name, textId, panel)
    stage:waitUntil(function() return world:isCompVisible(surface, name) end)
    pointAtNode(world:getComp(surface, name), textId, panel, function(source, touched)
        return source == surface and touched == name
    end)
end

-- The cell of an item in the open bag; the player may not have it.
function Map.pointAtItem(templateId, textId)
    local cell = world:getBagItemComp(templateId)
    if not cell then return end
    pointAtNode(cell, textId, "RoleBag", function(_, _, what) return what == "actionbagcontroller" end)
end

-- ---- How scenes begin and end ----

local called = {}  -- the scenes that play or wait

local function play(scene, prepare, report)
    if finish then return table.insert(waiting, {scene, prepare, report}) end
    finish = function(isCutShort)
        finish, called[scene] = nil, nil
        stage:stop()
        world:clearPlot()
        world:setWaitTouch(false)
        world:lua_setUnControl(false)
        world:setFocusBack(true)
        world:showUI(true)
        world:setEventFlag(0)
        if not isCutShort then report() end
    end
    world:setEventFlag(1)
    stage:play(function()
        prepare()
        scene()
        finish()
    end)
end

-- Who is asked for again while it plays or waits comes once.
local function call(scene, prepare, report)
    if not scene or called[scene] then return end
    called[scene] = true
    play(scene, prepare, report)
end

local function letWatch()
    world:showUI(false)
    world:showSkipBtn(true, 2)
    world:setWaitTouch(true)      -- only the story and that button hear of taps,
    world:lua_setUnControl(true)  -- and no key leads the hero away
end

function Map.on.playPlot(id)
    call(Map.plots[id], letWatch, function() world:notifyPlotFinish(id) end)
end

function Map.on.playGuide(id)
    call(Map.guides[id], function() end, function() world:notifyGuideFinish(id) end)
end

function Map.on.openUI(panel)
    front = panel
end

-- The player has skipped it, or died.
function Map.on.skipPlot()
    if finish then finish(world:getUserDead()) end
end

local listeners = Map.on
world:setHandle(function(event, ...)
    stage:hear(event, ...)
    local listener = listeners[event]
    if listener then listener(...) end
    local isFree = not finish and event ~= "skipPlot" and not world:getUserDead()
    if isFree and waiting[1] then play(unpack(table.remove(waiting, 1))) end
end)
