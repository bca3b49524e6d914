#pragma once
#include "engine/core/Log.h"
#include "engine/data/Store.h"
#include <bit>
#include <cstring>
#include <type_traits>

// Plain structs that the key-value store keeps as their bytes.
static_assert(std::endian::native == std::endian::little, "saved records are little-endian");

template <class Record>
void writeStoredRecord(std::string_view key, const Record& record)
{
    static_assert(std::is_trivially_copyable_v<Record>);
    store::setBytes(key, {reinterpret_cast<const std::uint8_t*>(&record), sizeof record});
}

// Nothing when none was stored, or when what was stored has another size and so is no such record.
template <class Record>
std::optional<Record> readStoredRecord(std::string_view key)
{
    static_assert(std::is_trivially_copyable_v<Record>);
    const std::optional<std::vector<std::uint8_t>> bytes = store::getBytes(key);
    if (!bytes || bytes->empty())
        return {};
    if (bytes->size() != sizeof(Record)) {
        writeLog("The saved %s has %zu bytes instead of %zu", std::string(key).c_str(), bytes->size(), sizeof(Record));
        return {};
    }
    Record record;
    std::memcpy(&record, bytes->data(), sizeof record);
    return record;
}
