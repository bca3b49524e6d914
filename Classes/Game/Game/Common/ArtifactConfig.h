#pragma once
#include "Classes/Service/Types/ArtifactOccasion.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/StrategyType.h"
#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include <string>
#include <vector>

class TableRow;

// One artifact, a row of "artifact_config.xml": where it is offered, what it costs, its texts in the current language.
// Its strength is a price, which its effect and its description turn into numbers through NumericalHelper.
struct ArtifactConfig : Object {
    static constexpr int s_topLevel = 4;

    ArtifactConfig() = default;
    explicit ArtifactConfig(const TableRow& row);

    float getRealValuePrice() const { return static_cast<float>(valuePrice) * priceMult; }
    const std::string& getDescription() const { return description; }
    bool containsStrategyType(StrategyType strategy) const;
    std::string getLevelName() const;
    Color3B getLevelColor() const;

    std::string pot; // the occasion as the table writes it
    ArtifactOccasion occasion = ArtifactOccasion::none;
    int valuePrice = 0;
    int barPrice = 0; // coins
    int sellPrice = 0;
    ArtifactType artifactType = ArtifactType::none;
    bool visible = false; // else only the lottery gives it
    int level = 0;        // 1 common to 4 legendary
    std::string name;     // also the stem of its picture
    std::string displayName;
    std::string displayNameCn;
    std::string rawDescription; // with its placeholders
    std::string description;
    int value1 = 0;
    int value2 = 0;
    float priceMult = 0;
    bool dayChallenge = false;
    bool novice = false;
    int weight = 0;
    bool reusable = false;
    bool endlessOnly = false;
    std::vector<StrategyType> strategies;
};

// Fills "[N]", "[HP]" and the other placeholders with this artifact's numbers.
std::string adjustArtifactDescription(const ArtifactConfig& config, std::string text);
