#pragma once

#include "Classes/store/growth_records.h"

// The records as all replies have them: without the two numbers that follow a change.
void readRecord(NetDataPackage* package, sPartStrengthInfo& record);
void readRecord(NetDataPackage* package, sEquipAcupoint& record);
void readRecord(NetDataPackage* package, sPartSetData& record);

// What a tab is built from, into the player's store. A cut reply answers false and changes nothing.
[[nodiscard]] bool storeTrainData(NetDataPackage* package);
[[nodiscard]] bool storeStrengthenData(NetDataPackage* package);
[[nodiscard]] bool storeInlayData(NetDataPackage* package);
