/*
 * Turns the XML tree into lists of floors, first wins, jumps and needed experience, where the
 * order in the file gives floors and first wins their numbers. The one instance is filled on first
 * use and emptied by a world hook, so pointers from the lookups mustn't be kept beyond that.
 */
#include "Classes/towers/war_god/wizard_config.h"

#include <utility>

#include "Classes/world/world_hooks.h"
#include "kxtek/files/xml_node.h"

namespace {

// Each child becomes an item, whatever its name. A field that is absent keeps its default, such as
// a num of 1.
void readItems(const XMLNode& list, std::vector<dropItem>& items) {
    for (const XMLNode* entry : list) {
        dropItem& item = items.emplace_back();
        for (const XMLNode* field : *entry) {
            const std::string& name = field->getName();
            if (name == "id") item.id = field->getValueAsInt();
            if (name == "icon") item.icon = field->getValueAsInt();
            if (name == "quality") item.quality = static_cast<u16>(field->getValueAsInt());
            if (name == "name") item.name = field->getValue();
            if (name == "num") item.num = field->getValueAsInt();
        }
    }
}

void readGuard(const XMLNode& values, guanqia& floor) {
    for (const XMLNode* field : values) {
        if (field->getName() == "monsterid") floor.monsterId = field->getValueAsInt();
        if (field->getName() == "zhanli") floor.zhanli = field->getValueAsInt();
        if (field->getName() == "jifen") floor.jifen = field->getValueAsInt();
    }
}

template <class Record>
const Record* numbered(const std::vector<Record>& records, int number) {
    // Of three records, 1 gives the first and 3 the last, while 0, -1 and 4 give null. The
    // comparison is right for int against an unsigned size.
    return number >= 1 && std::cmp_less_equal(number, records.size()) ? &records[static_cast<std::size_t>(number - 1)]
                                                                      : nullptr;
}

const HookFilling kClearConfigHook{worldHooks::clearWizardConfig, [] { WizardConfig::getInstance(/*clear=*/true); }};

}  // namespace

WizardConfig* WizardConfig::getInstance(bool clear) {
    static WizardConfig config;
    // Clearing also resets isLoaded_, so the next call without `clear` reads the file again.
    if (clear)
        config.clearAllData();
    else if (!config.isLoaded_)
        config.rendConfigFile();
    return &config;
}

void WizardConfig::rendConfigFile() {
    // Set before parsing, so that a file that can't be read is tried once and not at every call.
    isLoaded_ = true;
    if (const auto root = XMLNode::parseFromFile("gamedata/wizard.xml")) read(*root);
}

void WizardConfig::read(const XMLNode& root) {
    isLoaded_ = true;
    for (const XMLNode* entry : root) readEntry(*entry);
}

void WizardConfig::readEntry(const XMLNode& entry) {
    guanqia floor;
    for (const XMLNode* part : entry) {
        const std::string& name = part->getName();
        if (name == "diaoluo") readItems(*part, floor.diaoluoList);
        if (name == "meirijiangli") readItems(*part, floor.meirijiangliList);
        if (name == "huode") readItems(*part, floor.huodeList);
        if (name == "qita") readGuard(*part, floor);
        if (name == "jump") readJumps(*part);
        if (name == "shoucitongguan") readItems(*part, firstWinMap_.emplace_back().items);
        if (name != "pvp") continue;
        for (const XMLNode* need : *part)
            if (need->getName() == "jingyan") expList.push_back(need->getValueAsInt());
    }
    // An entry with one of these three parts isn't a floor. Adding it would shift the numbers of
    // the floors after it.
    if (!entry.findChild("pvp") && !entry.findChild("jump") && !entry.findChild("shoucitongguan"))
        guanqiaMap_.push_back(std::move(floor));
}

void WizardConfig::readJumps(const XMLNode& rows) {
    jump row;
    for (const XMLNode* field : rows) {
        if (field->getName() == "from") row.from = field->getValueAsInt();
        if (field->getName() == "to") row.to = field->getValueAsInt();
        if (field->getName() != "zhanli") continue;
        row.zhanli = field->getValueAsInt();
        // The field "zhanli" completes a row, so "from" and "to" must stand before it. The row
        // isn't reset: from 5, to 8, then zhanli 100 and 200 give two jumps from 5 to 8.
        jumpList.push_back(row);
    }
}

const guanqia* WizardConfig::getguanqiaItem(int floor) const { return numbered(guanqiaMap_, floor); }

const firstWin* WizardConfig::getshoutong(int number) const { return numbered(firstWinMap_, number); }

const dropItem* WizardConfig::firstDropOf(int floor) const {
    const guanqia* const record = getguanqiaItem(floor);
    // Null both for an unknown floor and for one that drops nothing.
    return record ? numbered(record->diaoluoList, 1) : nullptr;
}
