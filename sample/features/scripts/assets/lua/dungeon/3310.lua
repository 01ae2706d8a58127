-- The big world. Nothing is staged here: the server shakes the ground and lets stones fall, at tiles of its choice.
local events = Dungeon.manager
local TILE = 32
local STONE = 1

Dungeon.events = {}

function Dungeon.on.handleAnimtion(kind, x, y, percent)
    events:setEarthQuick(true)
    if kind == STONE then events:createStone(x * TILE, y * TILE, percent / 100) end
end
