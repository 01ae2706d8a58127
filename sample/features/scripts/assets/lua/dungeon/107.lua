-- The first dungeon of a new player: it takes its time, and shows him where to go.
local events = Dungeon.manager

function Dungeon.on.afterInit()
    events:setArrowDiff(0.1)
end

Dungeon.events[1] = function()
    events:closeAllMenu()
    events:showUI(false)
    Dungeon.dropIn()
    local hero = events:getUserPos()
    local seal = events:addYQAnimation("seal", "uieffect/chuansongmen_red/output/chuansongmen_red.xml", "chuansongmen_red")
    seal:setPosition(hero.x + 420, hero.y - 200)
    Dungeon.sweep(420, -200)
    events:showUI(true)
end

Dungeon.events[2] = function()
    Dungeon.wave()
    events:removeYQAnimation("seal")
end
