#pragma once

class NetDataPackage;
struct sAchievementData;
struct sTitleData;

// Each reads in place of what was there. A reply that is cut short changes nothing.

/// The totals, the kinds of achievements and the list of one kind.
void readAchievements(NetDataPackage* package, sAchievementData& data);
/// The list of one kind alone.
void readAchievementList(NetDataPackage* package, sAchievementData& data);
void readTitles(NetDataPackage* package, sTitleData& data);
