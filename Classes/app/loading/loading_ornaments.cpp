/*
 * Adds optional decoration to the loading layer, such as clouds, a random tip and the version, and
 * holds small text helpers that pick a number or a piece of a line out of a longer text. Each
 * drawing method adds new children on every call and keeps no pointer to them.
 */
#include <algorithm>
#include <cmath>

#include "Classes/app/loading/loading_scene.h"
#include "Classes/download/scene_kit.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/kx_text_show.h"
#include "engine/nodes/label.h"
#include "kxtek/base/random.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"

void LoadingScene::closeMJCloud() {
    constexpr int kCloudOrder = 100;
    // On a layer 800 wide the clouds stand at 200 and 600. If the picture is missing, neither is
    // added.
    for (const float across : {0.25f, 0.75f}) {
        engine::Sprite* const cloud = engine::Sprite::create("pelkui/res/picture/denglu/mjCloud.png");
        if (!cloud) return;
        cloud->setScale(3.5f);
        cloud->setPosition({getContentSize().width * across, getContentSize().height / 2});
        addChild(cloud, kCloudOrder);
    }
}

void LoadingScene::drawString(const engine::Node& below) {
    KXTextShow* const tip = KXTextShow::node(480, 0, {0, 0, 0, 1});
    addColouredText(tip, markup(randString(store().getTipsType())), 0xEFD4AA, 20, TEXT_ANCHOR_LEFT);
    // The text must be in already, as its height counts here. Scaled by -1 from an anchor at 0,
    // the tip hangs down from its position. Above a node centred at 38 and 20 high, a tip 30 high
    // is placed at 88 and ends at 58, ten above the node's top.
    const float y = below.getPosition().y + tip->getContentSize().height + below.getContentSize().height / 2;
    tip->setAnchorPoint({0.5f, 0});
    tip->setPosition(getContentSize().width / 2, std::trunc(y) + 10);
    tip->setScaleY(-1);
    addChild(tip);
}

void LoadingScene::drawVersion() {
    engine::Label* const version = sceneLabel(PublicConst::getInstance()->getShowVer(), "Helvetica-Bold", 16, 0x33FFFF);
    version->setAnchorPoint({1, 0});
    version->setPosition({getContentSize().width, 0});
    addChild(version);
}

std::string LoadingScene::randString(int mapType) const {
    const auto tips = tipsByMapType.find(mapType);
    // An unknown or empty kind gets a line with its number, so the draw below has at least one tip
    // to choose from.
    if (tips == tipsByMapType.end() || tips->second.empty())
        return kxStringFormat("No String MapType = {0%d}", mapType);
    return tips->second[getRandomInt(0, static_cast<int>(tips->second.size()))];
}

// The upper bound is excluded: pictures 2 to 4.
std::string LoadingScene::getLoadWordImg() { return "load/" + intToString(getRandomInt(2, 5)) + ".png"; }

int LoadingScene::getKey(std::string_view text, std::size_t position) {
    const std::string_view before = text.substr(0, position);
    // With "map12=" and position 5, the last non-digit is at 2, which leaves "12". If all are
    // digits, npos + 1 wraps to 0 and the whole piece counts. A position beyond the text makes
    // substr throw.
    const std::string digits(before.substr(before.find_last_not_of("0123456789") + 1));
    return digits.empty() ? 0 : stringToInt(digits);
}

std::string LoadingScene::getString(std::string_view text, std::size_t position, std::size_t end) {
    // The start is cut to the end of the shortened text, so places out of range or in the wrong
    // order give an empty string, not an exception.
    const std::string_view part = text.substr(0, end).substr(std::min({position, end, text.size()}));
    const std::size_t lineEnd = part.find('\n');
    // The line break itself is included: "ab\ncd" from 1 to 5 gives "b\n".
    return std::string(lineEnd == part.npos ? part : part.substr(0, lineEnd + 1));
}
