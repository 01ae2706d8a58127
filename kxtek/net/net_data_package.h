#pragma once

#include <memory>
#include <string>
#include <type_traits>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"
#include "kxtek/net/packet_text.h"

class KXNetConnection;
class NetDataCache;

/// One game-server packet: head fields and a byte node with head and body. Integers are little-endian; a string is
/// a u16 length, the bytes and one byte 0x45.
///
/// Pops are bounded by the bytes that are there: past the end they give 0 or an empty text, the read point moves to
/// the end and failed() stays true. Entry loops ask it: `for (u16 i = 0; i < count && !package->failed(); ++i)`.
class NetDataPackage {
  public:
    // Null when there is no memory, or no node.
    static std::unique_ptr<NetDataPackage> packWithAutoSize();
    static std::unique_ptr<NetDataPackage> packWithAssignSize(u32 size);
    /// Takes over the received node's one reference and reads the receive head from it.
    static std::unique_ptr<NetDataPackage> packWithMemNode(NetDataCache* node);
    /// A copy that shares the bytes and starts again at the first body byte, whatever the source has read.
    static constexpr int kBodyCopy = 2;  // the only mode
    static std::unique_ptr<NetDataPackage> packWithPackage(const NetDataPackage* source, int mode);
    /// The whole packet's length, from the first bytes of a received head.
    static u32 getPackHeadLength(const char* head);

    virtual ~NetDataPackage();
    NetDataPackage(const NetDataPackage&) = delete;
    NetDataPackage& operator=(const NetDataPackage&) = delete;

    [[nodiscard]] virtual NetDataCache* getMemNode() const { return node_.get(); }  // the package holds it
    virtual void setVersion(u8 version) { version_ = version; }
    virtual void setPriority(u8 priority) { priority_ = priority; }
    [[nodiscard]] virtual u16 getType() const { return type_; }
    virtual void setType(u16 type) { type_ = type; }
    virtual void setId(u32 id) { id_ = id; }
    virtual void setFlag(u8 flag) { flag_ = flag; }
    [[nodiscard]] virtual u8 getResult() const { return result_; }
    virtual void setResult(u8 result) { result_ = result; }

    s64 receivedAt = 0;  // milliseconds of the steady clock; 0 for one that didn't come over the link

    /// Appends the value's low `width` bytes (1, 2, 4 or 8; 0: as wide as its type), widened when it is narrower.
    template <class T>
    requires(!std::is_pointer_v<T>) void pushDataToPack(T value, int width = 0) {
        pushInteger(static_cast<u64>(value), width == 0 ? static_cast<int>(sizeof(T)) : width);
    }
    void pushDataToPack(const int* values, int count);  // each as four bytes
    void pushString(const std::string& text);

    u8 popAnByte();
    u16 popU16();
    u32 popU32();
    u64 popU64();
    u64 popUnitId() { return popU64(); }
    PacketText popString();
    /// Whether a pop asked for more than there was.
    [[nodiscard]] bool failed() const { return failed_; }
    /// Body bytes not yet read: counts from the wire are held against it before anything is sized.
    [[nodiscard]] u32 bytesLeft() const;

    /// Writes the send head and queues the bytes. The package stays the caller's. False, and nothing sent, when the
    /// packet is too long for its length field.
    bool addToNetWork(KXNetConnection* connection);

    // Only kept: nothing in the game calls these.
    virtual void setMemNode(NetDataCache* node);  // takes over the caller's reference
    [[nodiscard]] virtual u16 getPackLength() const { return length_; }
    virtual void setPackLength(u16 length) { length_ = length; }
    [[nodiscard]] virtual u8 getVersion() const { return version_; }
    [[nodiscard]] virtual u8 getPriority() const { return priority_; }
    [[nodiscard]] virtual u32 getId() const { return id_; }
    [[nodiscard]] virtual u8 getFlag() const { return flag_; }
    void popBytes(void* buffer, u32 size);  // what is missing becomes 0

  private:
    explicit NetDataPackage(NetDataCache* node);
    void fillPackHead();
    void pushInteger(u64 value, int width);
    bool has(u32 size);

    engine::Ref<NetDataCache> node_;  // never null
    u16 length_ = 0;
    u8 version_ = 0;
    u8 priority_ = 0;
    u16 type_ = 0;
    u32 id_ = 0;
    u8 flag_ = 0;
    u8 result_ = 0;
    bool failed_ = false;
};
