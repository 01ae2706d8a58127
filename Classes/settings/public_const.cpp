/*
 * Fills the arrays of names from the text tables, keeps the animation settings parsed between
 * calls, and does the sums for the memory budget. freshTotalMemory() counts against budget_, so
 * caculateTotalMemory() has to run first for the device's own budget to be used.
 */
#include "Classes/settings/public_const.h"

#include <utility>

#include "Classes/settings/text_parse.h"
#include "engine/base/log.h"
#include "kxtek/files/ini.h"
#include "kxtek/files/load_data.h"
#include "kxtek/platform/android_mem_info.h"

namespace {

// Size is deduced from both the array and the list of ids, so a list of another length doesn't
// compile.
template <std::size_t Size>
void readTexts(std::array<std::string, Size>& texts, int table, const int (&ids)[Size]) {
    for (std::size_t i = 0; i < Size; ++i) texts[i] = TextParse::getString(table, ids[i]);
}

}  // namespace

PublicConst* PublicConst::getInstance() {
    static PublicConst constants;
    return &constants;
}

// Defined here because the unique_ptr needs the full type of IniSimpleToolA, which the header
// merely declares.
PublicConst::PublicConst() = default;
PublicConst::~PublicConst() = default;

void PublicConst::init() {
    readTexts(professionGroupNames, 1, {26, 27, 28, 29});
    // Column 0 of a row holds the same text as the group's own name.
    readTexts(professionNames_[0], 1, {26, 33, 34, 35, 36});
    readTexts(professionNames_[1], 1, {27, 37, 38, 39, 40});
    readTexts(professionNames_[2], 1, {28, 115, 116, 117, 118});
    readTexts(professionNames_[3], 1, {29, 119, 120, 121, 122});
    readTexts(chatChannelNames, 0, {39, 46, 229, 45, 37, 38, 36, 35});
    readTexts(partNames, 1,
              {123, 124, 125, 126, 127, 128, 129, 130, 131, 132, 133, 134, 191, 150, 6, 151, 152, 7, 79, 248, 252});
    readTexts(equipTypeNames, 1,
              {123, 137, 138, 139, 140, 141, 142, 143, 144, 145, 146, 147, 148, 10, 11, 12, 13, 8, 134, 135, 136});
    // The text ids start at 1, the indices at 0.
    for (std::size_t i = 0; i < faceCodes.size(); ++i) faceCodes[i] = TextParse::getString(13, static_cast<int>(i) + 1);
}

std::string PublicConst::getRecommendProfession(int code) const {
    const auto group = static_cast<std::size_t>(code / 10);
    // Tens give the group, units the column from 1: 23 reads professionNames_[2][2]. Units of 0
    // wrap round to a huge column, which the range check below turns into an empty string.
    const auto column = static_cast<std::size_t>(code % 10) - 1;
    return group < professionNames_.size() && column < professionNames_[0].size() ? professionNames_[group][column]
                                                                                  : std::string();
}

int PublicConst::getFaceIndex(char first, char second) const {
    for (std::size_t i = 0; i < faceCodes.size(); ++i)
        if (faceCodes[i].compare(0, 2, {first, second}) == 0) return static_cast<int>(i);
    return -1;
}

std::string PublicConst::getCountry(int nation) {
    return TextParse::getString(1, nation == 1 ? 173 : nation == 2 ? 174 : 175);
}

const IniSimpleToolA* PublicConst::getAnimConfig() {
    static int patchedFiles = 0;
    if (newFilesHaveCome(patchedFiles)) animConfig_ = nullptr;
    if (!animConfig_) {
        // A file that fails to load isn't kept, so the next call tries again.
        auto config = std::make_unique<IniSimpleToolA>();
        if (config->LoadFile("config/animconfig.ini") == 0) animConfig_ = std::move(config);
    }
    return animConfig_.get();
}

// Shifting by 20 turns bytes into MiB: 999 MiB gives 400, 1000 gives 500.
int PublicConst::budgetFor(s64 physicalBytes) { return physicalBytes >> 20 < 1000 ? 400 : 500; }

void PublicConst::caculateTotalMemory() {
    const s64 physical = AndroidMemInfo::GetTotalPhys();
    budget_ = budgetFor(physical);
    engine::logInfo("-------------------------android mem------------------=%d/%d", budget_,
                    static_cast<int>(physical >> 20));
}

void PublicConst::freshTotalMemory() {
    // Goes below zero once the game uses more than its budget.
    freeMemory_ = (s64{budget_} << 20) - AndroidMemInfo::getAndroidMemInfo()->getCurrentMem();
}
