#pragma once

class NetDataPackage;
struct sAchievementData;

/// The totals, the kinds of achievements and the list of one kind, in place of what was there.
void readAchievements(NetDataPackage* package, sAchievementData& data);
