/*
 * Keeps the line being written as plain text with short codes, and the things behind those codes
 * beside it. The add methods put in a code and its thing together, and setText drops a thing whose
 * code has been deleted. From this one state echo makes the markup that the player sees, and
 * outgoing makes the text with placeholders and the link tags that are sent.
 */
#include "Classes/chat/room/chat_draft.h"

#include <utility>

#include "Classes/chat/chat_markup.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/text.h"
#include "engine/base/utf8.h"

namespace {

constexpr std::size_t kLongestOpenDraft = 36;  // characters, to which something can still be added
constexpr char kPlaceLinkColour[] = "ff0a7b97";

std::string bracketed(const std::string& name) { return kNameOpens.str() + name + kNameCloses.str(); }

// The colour is padded to six digits behind a full alpha, so 0x00FF00 becomes "ff00FF00".
std::string inColour(int rgb, const std::string& pieces) {
    return kxStringFormat("<font color=\"ff{0%06X}\">", rgb) + pieces + "</font>";
}

std::string thingTag(const std::string& element, const char* key, const TEXTITEM_DATA& thing,
                     const std::string& label) {
    const std::string colour = kxStringFormat("ff{0%06X}", thing.colour), link = key + std::to_string(thing.id) + "|";
    return "<" + element + " color=\"" + colour + "\" link=\"" + link + "\">" + label + "</" + element + ">";
}

}  // namespace

void ChatDraft::setText(std::string text) {
    inputText_ = std::move(text);
    // Dropping a thing together with its code frees its place, so that another can be inserted.
    const auto lacks = [this](int code) { return inputText_.find(chatMarkup::typedCode(code)) == std::string::npos; };
    if (lacks(chatMarkup::kItemCode)) insertedItem_.reset();
    if (lacks(chatMarkup::kPetCode)) insertedPet_.reset();
    if (lacks(chatMarkup::kPlaceCode)) insertedLocation_.reset();
}

bool ChatDraft::append(int code) {
    // This counts characters, not bytes, and looks at the text before the addition: at 36 a code
    // still fits and makes the text longer, at 37 it is refused.
    if (engine::utf8::count(inputText_) > kLongestOpenDraft) return false;
    inputText_ += chatMarkup::typedCode(code);
    return true;
}

void ChatDraft::addFace(int number) {
    // A face's number is also its code. The range check keeps other numbers from being added as
    // the code of an item, pet or place.
    if (number >= 0 && number < chatMarkup::kFaceCount) append(number);
}

void ChatDraft::addItem(TEXTITEM_DATA item) {
    // The order matters: the thing is kept only if its code went into the text, so a refused code
    // leaves no item without a code.
    if (!insertedItem_ && append(chatMarkup::kItemCode)) insertedItem_ = std::move(item);
}

void ChatDraft::addPet(TEXTITEM_DATA pet) {
    if (!insertedPet_ && append(chatMarkup::kPetCode)) insertedPet_ = std::move(pet);
}

void ChatDraft::addLocation(LOCATION_DATA location) {
    // The brackets become part of the stored name, so label() and tag() both carry them. Items and
    // pets get theirs only when they are written out.
    location.name = bracketed(location.name);
    if (!insertedLocation_ && append(chatMarkup::kPlaceCode)) insertedLocation_ = std::move(location);
}

std::string ChatDraft::echo() const {
    using namespace chatMarkup;
    // Copies, because once() empties them: only the first code of an item or pet is shown as its
    // name, and a repeated one remains ordinary text.
    std::optional<TEXTITEM_DATA> item = insertedItem_, pet = insertedPet_;
    const auto once = [](std::optional<TEXTITEM_DATA>& unshown) {
        const std::optional<TEXTITEM_DATA> thing = std::exchange(unshown, {});
        return thing ? inColour(thing->colour, plainRun(bracketed(thing->name))) : "";
    };
    const auto shown = [&](int code) -> std::string {
        if (code >= 0 && code < kFaceCount) return face(code);
        if (code == kItemCode) return once(item);
        if (code == kPetCode) return once(pet);
        return code == kPlaceCode && insertedLocation_ ? inColour(kSkyBlue, plainRun(insertedLocation_->label())) : "";
    };

    std::string pieces;
    std::size_t start = 0;
    for (std::size_t place = 0; place < inputText_.size(); ++place) {
        // Positions inside a code that was just replaced are skipped, so that its characters can't
        // be read as another code.
        const int code = place < start ? -1 : codeAt(inputText_, place);
        const std::string insert = shown(code);
        if (insert.empty()) continue;
        // For "ab", a code and "c", this adds "ab" and the insert, and start moves behind the
        // code. The "c" follows after the loop.
        pieces += plainRun(inputText_.substr(start, place - start)) + insert;
        // substr throws when it starts beyond the end, so start never passes the text's size.
        start = std::min(place + typedCode(code).size(), inputText_.size());
    }
    return inColour(kParchment, pieces + plainRun(inputText_.substr(start)));
}

ChatDraft::Outgoing ChatDraft::outgoing() const {
    Outgoing message{chatMarkup::typedWords(inputText_), {}, insertedItem_ ? insertedItem_->flag : u8{0}};
    const auto attach = [&message](int code, const std::string& placeholder, std::string tag) {
        const std::string typed = chatMarkup::typedCode(code);
        // The search goes on behind the placeholder. Each occurrence of the code is replaced, but
        // the thing has a single attachment, and these follow in the order item, pet, place.
        for (std::size_t place = 0; (place = message.text.find(typed, place)) != std::string::npos;
             place += placeholder.size())
            message.text.replace(place, typed.size(), placeholder);
        message.attachments.push_back(std::move(tag));
    };
    if (insertedItem_)
        attach(chatMarkup::kItemCode, "<hl>", thingTag("l", "ird=", *insertedItem_, bracketed(insertedItem_->name)));
    if (insertedPet_) {
        const std::string label = kNameOpens.str() + insertedPet_->name + "<f>" + kNameCloses.str() + "</f>";
        attach(chatMarkup::kPetCode, "<pet>", thingTag("pet", "prd=", *insertedPet_, label));
    }
    if (insertedLocation_) attach(chatMarkup::kPlaceCode, "<location>", insertedLocation_->tag(kPlaceLinkColour));
    return message;
}
