#pragma once

#include "Classes/store/user_data.h"

class NetDataPackage;

inline constexpr u16 kWingStageList = 0x7D01;

/// The store's record of a stage, from 1; null for an unknown one. It lives until the stages are told anew.
[[nodiscard]] sWingAdvanceStageData* getStageData(int number);
/// Asks for the stages, for an open panel. The answer opens none.
void renewWingStages();
/// What follows a stage's number on the wire. Without a detail the record keeps the one that it has.
void readWingStage(NetDataPackage* package, sWingAdvanceStageData& stage);
