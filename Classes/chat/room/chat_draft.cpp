#include "Classes/chat/room/chat_draft.h"

#include <utility>

#include "Classes/chat/chat_markup.h"
#include "Classes/ui/kit/text.h"
#include "engine/base/utf8.h"

namespace {

constexpr std::size_t kLongestOpenDraft = 36;  // characters, to which something can still be added
constexpr TextId kLinkOpens{0, 99};
constexpr TextId kLinkCloses{0, 100};

std::string bracketed(const std::string& name) { return kLinkOpens.str() + name + kLinkCloses.str(); }

std::string placeLabel(const LOCATION_DATA& place) { return place.lineName + "-" + bracketed(place.name); }

std::string inColour(int rgb, const std::string& pieces) {
    return kxStringFormat("<font color=\"ff{0%06X}\">", rgb) + pieces + "</font>";
}

std::string linkTag(const std::string& element, const std::string& colour, const std::string& link,
                    const std::string& label) {
    return "<" + element + " color=\"" + colour + "\" link=\"" + link + "\">" + label + "</" + element + ">";
}

std::string thingTag(const char* element, const char* key, const TEXTITEM_DATA& thing, const std::string& label) {
    return linkTag(element, kxStringFormat("ff{0%06X}", thing.colour), key + std::to_string(thing.id) + "|", label);
}

std::string placeTag(const LOCATION_DATA& place) {
    const std::string where =
        kxStringFormat("mapid={0%d}|lineid={1%u}|cx={2%d}|cy={3%d}|", place.mapId, place.lineId, place.x, place.y);
    return linkTag("location", "ff0a7b97", where + "lineName=" + place.lineName + "|", placeLabel(place));
}

}  // namespace

void ChatDraft::setText(std::string text) {
    text_ = std::move(text);
    const auto lacks = [this](int code) { return text_.find(chatMarkup::typedCode(code)) == std::string::npos; };
    if (lacks(chatMarkup::kItemCode)) item_.reset();
    if (lacks(chatMarkup::kPetCode)) pet_.reset();
    if (lacks(chatMarkup::kPlaceCode)) location_.reset();
}

bool ChatDraft::append(int code) {
    if (engine::utf8::count(text_) > kLongestOpenDraft) return false;
    text_ += chatMarkup::typedCode(code);
    return true;
}

void ChatDraft::addFace(int number) {
    if (number >= 0 && number < chatMarkup::kFaceCount) append(number);
}

void ChatDraft::addItem(TEXTITEM_DATA item) {
    if (!item_ && append(chatMarkup::kItemCode)) item_ = std::move(item);
}

void ChatDraft::addPet(TEXTITEM_DATA pet) {
    if (!pet_ && append(chatMarkup::kPetCode)) pet_ = std::move(pet);
}

void ChatDraft::addLocation(LOCATION_DATA location) {
    if (!location_ && append(chatMarkup::kPlaceCode)) location_ = std::move(location);
}

std::string ChatDraft::echo() const {
    using namespace chatMarkup;
    std::optional<TEXTITEM_DATA> item = item_, pet = pet_;
    const auto once = [](std::optional<TEXTITEM_DATA>& unshown) {
        const std::optional<TEXTITEM_DATA> thing = std::exchange(unshown, {});
        return thing ? inColour(thing->colour, plainRun(bracketed(thing->name))) : "";
    };
    const auto shown = [&](int code) -> std::string {
        if (code >= 0 && code < kFaceCount) return face(code);
        if (code == kItemCode) return once(item);
        if (code == kPetCode) return once(pet);
        return code == kPlaceCode && location_ ? inColour(kSkyBlue, plainRun(placeLabel(*location_))) : "";
    };

    std::string pieces;
    std::size_t start = 0;
    for (std::size_t place = 0; place < text_.size(); ++place) {
        const int code = place < start ? -1 : codeAt(text_, place);
        const std::string insert = shown(code);
        if (insert.empty()) continue;
        pieces += plainRun(text_.substr(start, place - start)) + insert;
        start = std::min(place + typedCode(code).size(), text_.size());
    }
    return inColour(kParchment, pieces + plainRun(text_.substr(start)));
}

ChatDraft::Outgoing ChatDraft::outgoing() const {
    Outgoing message{text_, {}, item_ ? item_->flag : u8{0}};
    const auto attach = [&message](int code, const std::string& placeholder, std::string tag) {
        const std::string typed = chatMarkup::typedCode(code);
        for (std::size_t place = 0; (place = message.text.find(typed, place)) != std::string::npos;
             place += placeholder.size())
            message.text.replace(place, typed.size(), placeholder);
        message.attachments.push_back(std::move(tag));
    };
    if (item_) attach(chatMarkup::kItemCode, "<hl>", thingTag("l", "ird=", *item_, bracketed(item_->name)));
    if (pet_) {
        const std::string label = kLinkOpens.str() + pet_->name + "<f>" + kLinkCloses.str() + "</f>";
        attach(chatMarkup::kPetCode, "<pet>", thingTag("pet", "prd=", *pet_, label));
    }
    if (location_) attach(chatMarkup::kPlaceCode, "<location>", placeTag(*location_));
    return message;
}
