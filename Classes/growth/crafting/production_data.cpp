/*
 * Reads the crafting data from a package as a tree: a skill reads its categories, a category its
 * recipes, a recipe its materials. The fields follow the order on the wire, so a field moved or
 * left out would shift all that come after it.
 */
#include "Classes/growth/crafting/production_data.h"

#include "Classes/net/records/wire_fields.h"

void P_Stuff::read(NetDataPackage* package) { readFields(package, itemId, name, ownedCount, needCount, icon, quality); }

void P_Recipe::read(NetDataPackage* package) {
    readFields(package, serial, name, quality, makeableCount, recipeId, cost, productId, productName, productIcon,
               productQuality, yield);
    readList<u8>(package, stuffs);
    readFields(package, extraFlag, needLevel, extraValue);
}

void P_Category::read(NetDataPackage* package) {
    readFields(package, categoryId, name, hint);
    readList<u16>(package, recipes);
}

void P_Skill::read(NetDataPackage* package) {
    readFields(package, skillId, name, level, exp, maxExp, extraValue);
    readList<u16>(package, categories);
}

void P_ProductItem::read(NetDataPackage* package) { readFields(package, name, quality, count); }
