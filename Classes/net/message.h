#pragma once

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// Base of the message records: one class a message, fields in wire order. A record reads exactly its own fields and
/// leaves the package's result byte to its handler.
class AbstractMessage : public engine::Object {
  public:
    explicit AbstractMessage(u16 type) : type_(type) {}

    virtual void read(NetDataPackage*) {}
    virtual void write(NetDataPackage*) {}

    [[nodiscard]] u16 getType() const { return type_; }
    /// The typed record of a code, with count 1, for the listeners that take messages; null for most codes.
    [[nodiscard]] static AbstractMessage* createMessage(u16 code);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] virtual u16 gettype() const { return type_; }
    virtual void settype(u16 type) { type_ = type; }

  private:
    u16 type_;
};

class Request : public AbstractMessage {
  public:
    using AbstractMessage::AbstractMessage;
};

class Response : public AbstractMessage {
  public:
    using AbstractMessage::AbstractMessage;
};
