-- The prologue: two boars, their master, and a weapon. The server only hears of the weapon. The numbers of monsters,
-- skills and states are those of singleMap.ini.
local world, on = Map.world, Map.on

local TILE = 32
local BOAR, KING = 1, 2
local ATTACK, SWEEP, SPLITTER, FROST, DASH = 250, 251, 2004, 2006, 2005
local CHILL, SECOND_WIND = 1, 2
local IRON, IRON_MODEL = 10, 4002  -- to be gathered; ids below are kinds of weapons
local PRESENT, PATROLS, FIGHTS, GOES_HOME, DEAD = 1, 2, 3, 4, 5
local OUT_OF_RANGE = 1
local HIT, HIT_SOUND = 1, 12
local HINT_STEER, HINT_ATTACK, HINT_SKILLS, HINT_WEAPON = 9101, 9102, 9103, 9104
local SKILL_PANEL = "pelk_mainui/ui_jineng.gui.xml"
local ROAD = 35  -- a row of tiles

-- ---- The story ----

local board = nil
local chapter = nil

local function begin(hint)
    chapter = hint
    world:getComp(SKILL_PANEL, "skillbtns"):setVisible(hint ~= HINT_STEER)
    if board then board:removeFromParent() end
    board = Map.addBoard("pelkui/res/picture/juqing/hint.png", 430, 535)
    world:addGuideLable('<f size="20" color="FFEFD4AA">' .. world:getPlotStr(hint) .. '</f>', 390, 0, 0)
end

local function addMonster(serial, kind, place)
    world:single_addMonster(serial, kind, place.x, place.y, 2):setShowName(true)
end

-- He may have wandered far.
local function besideHero()
    local hero = world:getUserPos()
    return Point(hero.x + 2 * TILE, hero.y)
end

function on.enterMap()
    world:single_changeFast(ATTACK, SWEEP, SPLITTER, FROST, DASH)
    addMonster(1, BOAR, Map.tile(32, ROAD - 1))
    addMonster(2, BOAR, Map.tile(35, ROAD + 1))
    begin(HINT_STEER)
end

local function afterVictory()
    if chapter == HINT_WEAPON then return end
    if chapter ~= HINT_SKILLS then
        addMonster(3, KING, besideHero())
        world:single_addState(SECOND_WIND, nil)
        return begin(HINT_SKILLS)
    end
    local place = besideHero()
    world:single_createMetiral(IRON, place.x, place.y, 0, IRON_MODEL, 0)
    begin(HINT_WEAPON)
end

-- The choice of weapons leaves the map by itself.
function on.single_gatherItem(id)
    if id ~= IRON then return world:single_changeWeapon(id * 100 + 1) end
    board:setVisible(false)
    world:removeUserAim()
    world:openUnlockWeapon()
end

-- ---- The hero's blows ----

local BLOWS = {
    [ATTACK] = {damage = 34, effect = 2010},
    [SWEEP] = {damage = 22, effect = 2010},
    [SPLITTER] = {damage = 190, effect = 0},
    [FROST] = {damage = 30, effect = 2008, state = CHILL},
    [DASH] = {damage = 90, effect = 2010},
}
local CRITICAL_CHANCE = 1500  -- in 10,000
local CHILL_DAMAGE = 8

function on.useSkill(id)
    local blow, monster = BLOWS[tonumber(id)], world:single_getFunctionTarget()
    if not monster then return end
    world:single_damagedShowDirect(blow.damage, HIT, CRITICAL_CHANCE, tonumber(id), monster, HIT_SOUND, blow.effect)
    if blow.state then world:single_addState(blow.state, monster) end
end

function on.updateState(id)
    if tonumber(id) ~= CHILL then return end
    world:single_damagedShowDirect(CHILL_DAMAGE, HIT, 0, FROST, world:single_getFunctionTarget(), 0, 0)
end

function on.unit_onHurt()
    if world:single_isMonsterEmpty() then afterVictory() end
end

-- ---- The monsters, by their state ----

local minds = {}

minds[PRESENT] = function(monster) monster:setState(PATROLS) end

minds[PATROLS] = function(monster, seconds)
    if not (monster:isInFight() or monster:isInAggroArea()) then return monster:doMoveLogic(seconds) end
    monster:removeActList()
    monster:setState(FIGHTS)
    if chapter == HINT_STEER then begin(HINT_ATTACK) end
end

-- It isn't asked while it strikes: so a blow lands when its swing has ended.
minds[FIGHTS] = function(monster)
    monster:damagedShow(0)
    if not monster:isInChaseArea() then return monster:setState(GOES_HOME) end
    if not monster:isSkillReady(0) then return end
    if monster:useSkill(0) ~= OUT_OF_RANGE then
        local damage = math.random(monster:getPhyMinDmg(), monster:getphyMaxDmg())
        local critical = math.random(10000) <= monster:getPhyCrit()
        monster:setDamageData(monster:createDamagedData(critical and damage * 1.5 or damage, critical, HIT, 0))
    elseif monster:isActListEmpty() then
        local hero = world:getUserPos()
        monster:doPursuit(Point(hero.x / TILE, hero.y / TILE))
    end
end

minds[GOES_HOME] = function(monster)
    if monster:isActListEmpty() then monster:setState(PATROLS) end
end

minds[DEAD] = function(monster) monster:setUnShow() end

function on.monster_doAI(state, seconds)
    local mind = minds[state]
    if mind then mind(tolua.cast(world:single_getFunctionTarget1(), "SingleMonster"), seconds) end
end
