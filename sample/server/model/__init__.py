"""The small world that all features share. README.md shows how a feature uses it."""
from model.items import (BACK, BELT, BOOTS, CHEST, CLOTHES, CONSUMABLE, EQUIPMENT, FASHION_CLOTHES, HELMET, HP_POTION,
                         MATERIAL, MP_POTION, RING, RUNE, SUNDRY, WEAPON, CATALOGUE, Item, Pack, template)
from model.maps import AREAS, NPCS, SPECIES, Gate, Map, Monster, Npc, Unit, area, npc, species
from model.registry import Refusal, bonus, command, every, on, point, request
from model.role import COUPONS, CRYSTALS, DIAMONDS, MONEY, SCORE, Role, glad, plain
from model.world import World
from wire import pack
