#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <string>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "engine/base/object.h"
#include "kxtek/net/net_data_package.h"

// Records read like the wire: the members are as wide as their values there, and read() names them in order. A
// value that is kept in another width, and a flag that is true for more than the byte 1, is popped by hand.
// A text that only another field tells the writer of is read as a PacketText.
//
// A packet that is cut short fills a new record up to the cut: ask failed() before it is used. What is kept already is
// read over by readWhole or readList, which leave it as it was then.

template <class Field>
void readField(NetDataPackage* package, Field& field) {
    if constexpr (std::convertible_to<PacketText, Field>) {
        field = package->popString();
    } else if constexpr (std::is_same_v<Field, bool>) {
        field = package->popAnByte() == 1;
    } else if constexpr (std::is_integral_v<Field>) {
        if constexpr (sizeof(Field) == 1) field = static_cast<Field>(package->popAnByte());
        if constexpr (sizeof(Field) == 2) field = static_cast<Field>(package->popU16());
        if constexpr (sizeof(Field) == 4) field = static_cast<Field>(package->popU32());
        if constexpr (sizeof(Field) == 8) field = static_cast<Field>(package->popU64());
    } else {
        field.read(package);
    }
}

/// Whose text is it? A ServerText, a PlayerName or PlayerWords says so.
void readField(NetDataPackage* package, std::string& field) = delete;

template <class Field, std::size_t Size>
void readField(NetDataPackage* package, std::array<Field, Size>& fields) {
    for (Field& field : fields) readField(package, field);
}

template <class Record>
void readField(NetDataPackage* package, engine::Ref<Record>& record) {
    record = engine::Ref<Record>::adopt(new Record);
    record->read(package);
}

template <class... Fields>
void readFields(NetDataPackage* package, Fields&&... fields) {
    (readField(package, fields), ...);
}

/// Appends up to `count` rows. The count is the server's word: nothing is sized by it, the rows end with the bytes,
/// and a row that the packet cuts off is dropped.
template <class Row, class ReadRow>
void readRows(NetDataPackage* package, s64 count, std::vector<Row>& rows, ReadRow readRow) {
    for (s64 i = 0; i < count && !package->failed(); ++i) {
        readRow(rows.emplace_back());
        if (package->failed()) rows.pop_back();
    }
}

template <class Row>
void readRows(NetDataPackage* package, s64 count, std::vector<Row>& rows) {
    readRows(package, count, rows, [package](Row& row) { readField(package, row); });
}

/// In place of what these hold. False, with all of them as they were, when the packet is cut short.
template <class... Fields>
bool readWhole(NetDataPackage* package, Fields&... kept) {
    std::tuple<Fields...> fresh(kept...);
    std::apply([package](Fields&... fields) { readFields(package, fields...); }, fresh);
    if (package->failed()) return false;
    std::tie(kept...) = std::move(fresh);
    return true;
}

/// A list in place of the old one: the count, as wide as `Count`, then the rows. A negative count is none. False, with
/// the old list as it was, when the packet is cut short.
template <class Count, class Row, class ReadRow>
bool readList(NetDataPackage* package, std::vector<Row>& rows, ReadRow readRow) {
    Count count = 0;
    readField(package, count);
    std::vector<Row> fresh;
    readRows(package, count, fresh, readRow);
    if (package->failed()) return false;
    rows = std::move(fresh);
    return true;
}

template <class Count, class Row>
bool readList(NetDataPackage* package, std::vector<Row>& rows) {
    return readList<Count>(package, rows, [package](Row& row) { readField(package, row); });
}

/// The other way round, for requests: each value as wide as its type.
template <class Field>
void writeField(NetDataPackage* package, const Field& field) {
    if constexpr (std::derived_from<Field, std::string>) {
        package->pushString(field);
    } else {
        package->pushDataToPack(field);
    }
}

template <class... Fields>
void writeFields(NetDataPackage* package, const Fields&... fields) {
    (writeField(package, fields), ...);
}
