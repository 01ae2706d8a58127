#pragma once

#include <string>

// The scripts that hold the formulas of items.
inline constexpr char kUpgradeFormulas[] = "lua/item/RoleAttrUpgrade.lua";
inline constexpr char kAuctionFormulas[] = "lua/item/AuctionLua.lua";

/// Runs the script, and then its global function with those numbers that aren't negative. 0 when that fails. The script
/// is read and compiled once, and again when patch archives have come.
int callFormula(const std::string& script, const std::string& function, int a, int b, int c = -1);
/// Only runs it, for those who then call its functions many times.
void runFormulas(const std::string& script);
