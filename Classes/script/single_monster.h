#pragma once

#include "Classes/units/monster.h"

/// A monster of the offline prologue, which the map's script drives.
class SingleMonster : public Monster {};
