#pragma once
#include "Classes/Service/LocalDataType.h"
#include "engine/core/Object.h"
#include "engine/core/TextMap.h"
#include "engine/core/Value.h"
#include <type_traits>

enum class ArtifactType;
enum class SkillType;

struct LocalDataModel {
    std::string key;
    int defaultValue;
};

// The player's settings and lasting progress. Every write is safe when the call returns; reads come
// from a cache, so the default of the first read of an absent key stays until the key is written.
class LocalDataSer : public Object {
public:
    static LocalDataSer* getInstance() { return service<LocalDataSer>(); }

    int getValue(LocalDataType type);
    void setValue(LocalDataType type, int value);
    void addValue(LocalDataType type, int amount);
    void subValue(LocalDataType type, int amount);
    static LocalDataModel getDataModelByType(LocalDataType type);

    int getValue(std::string_view key, int defaultValue = 0);
    void setValue(std::string_view key, int value);
    void addValue(std::string_view key, int amount);
    void subValue(std::string_view key, int amount);

    std::int64_t getLongValue(std::string_view key);
    void setLongValue(std::string_view key, std::int64_t value);

    std::string getStringValue(std::string_view key, std::string_view defaultText = "");
    void setStringValue(std::string_view key, std::string_view text);

    bool isArtifactUnlocked(ArtifactType artifact);
    void setArtifactUnlocked(ArtifactType artifact, bool unlocked);
    bool isRuneSKillVisited(SkillType skill);
    void setRuneSKillVisited(SkillType skill, bool visited);

    // A record that was stored as its bytes; those that the store lacks are zero.
    template <class Record>
    static Record getData(std::string_view key)
    {
        static_assert(std::is_trivially_copyable_v<Record>);
        Record record;
        readBytes(key, &record, sizeof record);
        return record;
    }

private:
    const Value& cached(std::string_view key, std::string_view defaultText);
    static void readBytes(std::string_view key, void* record, std::size_t size);

    TextMap<Value> m_cache;
    std::unordered_map<LocalDataType, const Value*> m_numbered; // into the cache: battles read these without a key
};
