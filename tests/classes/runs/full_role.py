"""A role with something in every field: its data, its meditation, the award of its next level and the first map.
The fields that the client keeps have the names that its player store gives them."""
import wire

ROLE = """
    str:name=Ann u8:gender=1 u8:nation=2 u8:roleByte3=3 u16:level=15 u64:exp=1200 u64:maxExp=5000
    u32:hp=480 u32:maxHp=500 u32:mp=90 u32:maxMp=120 u8:speed=180 u8:speedFactor=1
    u32:money=12500 u32:coupon=40 u32:crystal=7 u32:diamond=300 u32:score=25
    u64:guildId=77 str:guildName=Lotus u8:guildPost=3 u8:guildRights=1 str= u8=0"""
EQUIPMENT = "u8[u8:part u16:id u16 u16:appearance u16 u16]"
ROLE_STATE = """
    u32:power=60 u32:maxPower=100 u16=0 u16=0 u32:guideTag=4 u32=0 u8:avator=2 u32:roleTimeValue=30 u8:pkMode=0"""
WEAPONS = "u8:showFashion=1 u8[u16:level] u8[u8:weapon u8:state]"
ROLE_REST = """
    u8:nextAwardKind=1 u16:nextAwardLevel=20 u32:nextAwardValue1=5 u32:nextAwardValue2=6 u32:equipEnhanceValue=66
    u8:nextAwardType=2 str:nextAwardText=Sword
    u32:age=25 u8:certification=0 u32:playerTitle=8 u8:stallOpen=0 u8:stallStyle=0 u32:bigWorldFeat=99
    u32:stallTimeLeft=0 str:stallName= u32:sitTimes=3 u8:sitFree=1 u8:firstRechargeOffer=1 u32:pkValue=0 u8:pkModeRaw=0
    str:namePrefix=Brave u8=0"""

MEDITATION = "u8=0 u8:sitStoneMax=30 u16=0 u32:sitTimes=2 u16=0 u8:sitStoneUsed=4"
MEDITATION_ITEMS = "u32[u32:templateId u32 u8 u8 str:text1 str:text2 u16 u16 u16 u16 u32 u16] u8:sitTip=1"

AWARD = "u8:nextAwardKind=4 u16:nextAwardLevel=30 u32:nextAwardValue1=8 u32:nextAwardValue2=9 str=Cloak str=Boots str=Ring"

MAP = """
    u64:unitId=216172782113783809 u16:enterTileX=12 u16:enterTileY=34 u8=0 u8:mapPkAllowed=1 u8:lowSynchro=0 u8:mapKind=0
    u16:mapId=101 u16:mapResId=1 u16:mapMusicId=2 str:mapName=Lake"""
PRELOAD = "u16[u16:template u16:model] u16[u16 u16]"
FLY_POINTS = "u16[u16:id u16:x u16:y u16:toX u16:toY]"
MAP_LINE = "u8:tipsType=2 u32:showHorse=1 u32=0 u32:lineId=6 str:lineName=Line6"
GATES = "u16[u16:x u16:y u32:dungeon u32:picture u8:kind u64:id u16 u16:name u8=0 u8:colour]"
MAP_REST = """
    u8:mapSubKind=50 u32:mapInstance=0 u8:sitAreaFlag=1 u32:sitAreaTileX=20 u32:sitAreaTileY=21 u32:sitAreaRadius=200
    u16=0 u16=0 u32:mapVariant=0 u32:outsideLine=0 u32:outsideMapId=0 u16:outsideTileX=0 u16:outsideTileY=0"""


def entries(rows):
    """A list whose entries hold lists themselves."""
    return wire.pack("u16", len(rows)) + b"".join(rows)


def skill(position, number, name, icon):
    """A quick slot with a skill of two seconds."""
    return wire.pack("u8=0 u8 u8=1 u32 u8=1 str u16 u8=1 u8=0 u8=4 u8=0 u8=0 u8=0 u16=0 u16=0 u16=0 u16=0 u16=0 u16=0 "
                     "u16=20 u16=0 u16=11 u16=0 u16=0 u32=10 u32=0 u16=0 u16=0 u8=1", position, number, name, icon)


def role_data():
    slots = [skill(0, 2011, "Slash", 15), skill(9, 2090, "Spirit", 16), skill(10, 250, "Hit", 1)]
    return b"".join([
        wire.pack(ROLE),
        wire.pack(EQUIPMENT, [(1, 259, 0, 501, 0, 0), (5, 12, 0, 502, 0, 0)]),
        wire.pack("u8", len(slots)), *slots,
        wire.pack(ROLE_STATE),
        entries([wire.pack("u16 u16[u16:id u8:unlocked str:text]", 3, []),
                 wire.pack("u16 u16[u16:id u8:unlocked str:text]", 10, [(102, 1, "Friends")])]),
        entries([wire.pack("u16 u16 u16[u16:id u8:state]", 41, 5, [(7, 1)])]),
        wire.pack(WEAPONS, [10, 20, 30], [(1, 1), (2, 0), (3, 0)]),
        wire.pack(ROLE_REST),
    ])


def meditation():
    return wire.pack(MEDITATION) + wire.pack(MEDITATION_ITEMS, [(200, 1, 0, 0, "Incense", "calms", 0, 0, 0, 0, 0, 0)])


def map_entry():
    return b"".join([
        wire.pack(MAP),
        wire.pack(PRELOAD, [(1, 1005), (2, 1006)], []),
        entries([wire.pack("u16:mapId u8:kind str:name u16[u16:x u16:y]", 102, 1, "Hill", [(1, 2), (3, 4)])]),
        wire.pack(FLY_POINTS, [(1, 10, 20, 30, 40)]),
        wire.pack(MAP_LINE),
        wire.pack(GATES, [(5, 6, 70, 71, 1, 72, 0, 73, 1)]),
        wire.pack(MAP_REST),
    ])


def enter_game(link, request):
    link.send(0x2007, wire.pack("str= u32=1001 str=Ann u16=15"))
    link.send(0x2101, role_data())
    link.send(0x4600, meditation())
    link.send(0x5329, wire.pack(AWARD))
    link.send(0x9001, map_entry())
