/*
 * Reads the asset list into one map for each kind of asset, from name to description, and looks up
 * animations in the description of a skeleton.
 */
#include "tools/check_tables/AssetList.h"
#include "Classes/Util/QzStringUtil.h"

AssetList::AssetList(std::string_view tsv)
{
    for (const std::string& line : QzStringUtil::splitString(tsv, "\n")) {
        const std::vector<std::string> cells = QzStringUtil::splitString(line, "\t");
        // A line needs a kind and a name. The last cell is the description, and a name listed
        // twice keeps the later one.
        if (cells.size() < 2)
            continue;
        const std::string& kind = cells[0];
        if (kind == "picture" || kind == "frame" || kind == "text")
            m_pictures[cells[1]] = cells.back();
        else if (kind == "sound")
            m_sounds[cells[1]] = cells.back();
        else if (kind == "skeleton")
            m_skeletons[cells[1]] = cells.back();
    }
}

// A skeleton's description reads "...; animations stay run die; ...".
bool AssetList::hasAnimation(std::string_view skeleton, std::string_view animation) const
{
    const auto found = m_skeletons.find(skeleton);
    if (found == m_skeletons.end())
        return false;
    // Blanks are put around both texts so that only whole words match: " run " is found in
    // "animations stay run die ", while " ru " is not.
    for (const std::string& clause : QzStringUtil::splitString(found->second, "; "))
        if (clause.starts_with("animations "))
            return QzStringUtil::isSubStrExisted(clause + " ", " " + std::string(animation) + " ");
    return false;
}
