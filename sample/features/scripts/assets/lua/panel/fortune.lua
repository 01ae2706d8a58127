-- The storyteller's fortune sticks. A panel's script has a Lua state of its own: it sees nothing of the map's scripts.
local panel = LuaScene:getInstance()
local world = GameScene:getInstance():getGameWorld()

local FIRST_FORTUNE, FORTUNES = 9021, 3  -- among the plot's texts
local drawn = 0

panel:createUI("pelk_lua/ui_fortune.gui.xml")
panel:Lable_setText(panel:getLable("name"), world:getUserName())

local taps = {}

function taps.draw()
    panel:Lable_setText(panel:getLable("fortune"), world:getPlotStr(FIRST_FORTUNE + drawn))
    drawn = drawn + 1
    if drawn == FORTUNES then LuaSceneControl:getInstance():getUIButton(panel:getTopUIEditNode(), "draw") end
end

function taps.close()
    world:closeAllMenuForLua()
end

function OnUITouch(name)
    if taps[name] then taps[name]() end
end
