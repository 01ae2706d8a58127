/*
 * Joins a random first name and second name into a player's name. The lists are read in the
 * constructor, male and female second names going into one list. used_ remembers what was handed
 * out, and lasts as long as the instance.
 */
#include "Classes/settings/random_name_config.h"

#include <cstdlib>

#include "kxtek/files/xml_node.h"

namespace {

/// The texts of all elements of a name, two levels below the root.
void readNames(const XMLNode& root, const char* element, std::vector<std::string>& names) {
    for (const XMLNode* const group : root)
        for (const XMLNode* const name : *group)
            if (name->getName() == element) names.push_back(name->getValue());
}

// The list must not be empty, or this divides by zero; getRandomName() checks that beforehand.
std::size_t randomIndex(const std::vector<std::string>& names) {
    return static_cast<std::size_t>(lrand48()) % names.size();
}

}  // namespace

RandomNameConfig* RandomNameConfig::getInstance() {
    if (!instance_) instance_ = new RandomNameConfig;
    return instance_;
}

// Clearing the pointer is what makes the next getInstance() build a new instance.
RandomNameConfig::~RandomNameConfig() { instance_ = nullptr; }

void RandomNameConfig::rendConfigFile() {
    const auto first = XMLNode::parseFromFile("res://gamedata/firstName.xml");
    const auto male = XMLNode::parseFromFile("res://gamedata/male_secondName.xml");
    const auto female = XMLNode::parseFromFile("res://gamedata/female_secondName.xml");
    // One missing file leaves both lists empty, and getRandomName() then returns an empty string.
    if (!first || !male || !female) return;
    readNames(*first, "firstName", firstNames_);
    readNames(*male, "secondName", secondNames_);
    readNames(*female, "secondName", secondNames_);
}

std::string RandomNameConfig::getRandomName() {
    if (firstNames_.empty() || secondNames_.empty()) return {};
    // From a pair on through all others, until one gives a new name.
    const std::size_t pairs = firstNames_.size() * secondNames_.size();
    // Numbers the pairs row by row: with 3 second names, first name 2 and second name 1 make pair
    // 7, and 7 / 3 and 7 % 3 give them back.
    const std::size_t start = randomIndex(firstNames_) * secondNames_.size() + randomIndex(secondNames_);
    for (std::size_t i = 0; i < pairs; ++i) {
        const std::size_t pair = (start + i) % pairs;
        // Different pairs can spell the same name, so the joined text is tested, not the pair.
        const auto [name, isNew] =
            used_.insert(firstNames_[pair / secondNames_.size()] + secondNames_[pair % secondNames_.size()]);
        if (isNew) return *name;
    }
    return {};
}
