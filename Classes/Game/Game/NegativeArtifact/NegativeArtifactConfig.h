#pragma once
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

// One kind of curse, a row of "nega_artifact_config.xml": a handicap that endless runs hand out, rank by rank.
struct NegativeArtifactConfig : Object {
    explicit NegativeArtifactConfig(const TableRow& row);

    int getValue(int rank) const { return init + (rank - 1) * upgrade; }
    std::string getDescription(int rank) const;
    std::string getImageFileName() const { return displayName + ".png"; }

    int id;
    std::string displayName; // simplified Chinese: names its effect and its picture
    std::string name;        // in the current language
    std::string description; // "[n]" stands for the value, "[s]" for the rank's text
    int maxRank;
    int init;
    int upgrade;
    int weight;     // in the draw
    int appearTurn; // the first lap, counted from 0, in which it can be drawn
    std::vector<std::string> rankTexts;
};

// All kinds of curse. A change of language replaces the records, so keep ids and look them up.
class NegativeArtifactConfigMgr : public Object {
public:
    NegativeArtifactConfigMgr();

    void loadData();
    bool hasNegativeArtifactConfig(int id) const;
    // Null, with an assertion, for what the table lacks.
    NegativeArtifactConfig* getNegativeArtifactConfig(int id) const;
    NegativeArtifactConfig* getNegativeArtifactConfig(std::string_view displayName) const;
    // In table order.
    std::vector<int> getAllNegaArtiIDs() const;
    std::vector<std::string> getAllNegaArtiNames() const;

private:
    std::vector<Strong<NegativeArtifactConfig>> m_configs;
    std::vector<Strong<NegativeArtifactConfig>> m_previous; // the scene that changed the language may still show them
};
