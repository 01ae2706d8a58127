-- Lotus Town: what the storyteller has to show.
local world, stage = Map.world, Map.stage

-- A plot and three guides, as the server numbers them.
local TALE, FIRST_STEPS, FORTUNE, MEAL = 2401, 2401, 2402, 2403

-- ---- The tale of the boars ----

local SCOUT, HERDER, ELDER = 9001, 9002, 9003  -- plot ids, models, and the texts of their names

Map.plots[TALE] = function()
    -- Who is to walk is made as a monster: NPCs stand.
    world:addPlotMonsterModel(SCOUT, SCOUT, 0, 1008, 100)
    world:addPlotMonsterModel(HERDER, HERDER, 0, 1009, 100)
    world:addPlotNpcModel(ELDER, ELDER, 0, 3001, 100)
    world:addPlotMonster(SCOUT, Map.tile(49, 33), 3, SCOUT, true):setShowName(true)
    world:addPlotMonster(HERDER, Map.tile(66, 33), 2, HERDER, true):setShowName(true)
    world:addPlotNpc(ELDER, Map.tile(58, 31), 0, ELDER):setShowName(true)

    Map.walk(SCOUT, Map.tile(56, 33), 3)
    Map.walk(HERDER, Map.tile(60, 33), 2)
    Map.glideTo(Map.tile(58, 33), 2)
    Map.say(HERDER, 9011)
    world:setEarthQuick(true, 8)
    Map.say(SCOUT, 9012)
    Map.say(ELDER, 9013)

    Map.walk(SCOUT, Map.tile(70, 33), 3)
    stage:wait(1)
    Map.glideTo(world:getUserPos(), 1)
end

-- ---- Three taps to the hero's attributes ----

local PORTRAIT = "pelk_mainui/ui_jstouxiang_1.gui.xml"
local FUNCTIONS = "pelk_mainui/ui_jstouxiang_zhankai_2.gui.xml"
local CHARACTER = "pelk_jiaose/ui_beibao1.gui.xml"
local PANEL_SECONDS = 0.6  -- a widget has its place once its panel has grown

Map.guides[FIRST_STEPS] = function()
    Map.pointAt(PORTRAIT, "touxiang", 2401)
    stage:wait(PANEL_SECONDS)
    Map.pointAt(FUNCTIONS, "beibao", 2402, "KXMainFuncPanel")
    stage:wait(PANEL_SECONDS)
    Map.pointAt(CHARACTER, "btn_shuxing", 2403, "RoleBag")
end

-- ---- What to do with a peach ----

local PEACH = 1014

Map.guides[MEAL] = function()
    Map.pointAt(PORTRAIT, "touxiang", 2401)
    stage:wait(PANEL_SECONDS)
    Map.pointAt(FUNCTIONS, "beibao", 2402, "KXMainFuncPanel")
    stage:wait(PANEL_SECONDS)
    Map.pointAtItem(PEACH, 2404)
end

-- ---- A panel with a script of its own ----

Map.guides[FORTUNE] = function()
    stage:wait(PANEL_SECONDS)  -- until the dialogue has closed
    world:createSceneForLua("lua/panel/fortune.lua")
end
