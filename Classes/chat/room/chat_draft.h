#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/chat/location_data.h"
#include "kxtek/base/int_types.h"

/// An item or a pet.
struct TEXTITEM_DATA {
    u64 id = 0;
    std::string name;
    int colour = 0;
    u8 flag = 0;  // 1: the item isn't in the bag
};

/// What the player is writing: a text in which codes stand for faces, and for one item, one pet and one place at most.
class ChatDraft {
  public:
    struct Outgoing {
        std::string text;                      // with "<hl>", "<pet>" and "<location>" where the server puts the links
        std::vector<std::string> attachments;  // item, pet, place
        u8 flag = 0;
    };

    [[nodiscard]] const std::string& text() const { return inputText_; }
    /// What has lost its code is no longer inserted.
    void setText(std::string text);

    [[nodiscard]] bool hasItem() const { return insertedItem_.has_value(); }
    [[nodiscard]] bool hasLocation() const { return insertedLocation_.has_value(); }
    // These do nothing when the text is too long for more, or has such a thing already.
    void addFace(int number);
    void addItem(TEXTITEM_DATA item);
    void addPet(TEXTITEM_DATA pet);
    void addLocation(LOCATION_DATA location);

    /// As markup, for the input while nobody types in it.
    [[nodiscard]] std::string echo() const;
    [[nodiscard]] Outgoing outgoing() const;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] bool hasPet() const { return insertedPet_.has_value(); }

  private:
    bool append(int code);

    std::string inputText_;
    std::optional<TEXTITEM_DATA> insertedItem_;
    std::optional<TEXTITEM_DATA> insertedPet_;
    std::optional<LOCATION_DATA> insertedLocation_;
};
