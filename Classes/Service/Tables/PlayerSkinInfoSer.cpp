/*
 * Builds the shop's skins from their table, at construction and again when the language changes.
 * The captions of a row are paired in order with its value columns.
 */
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Types/VelmoraTypes.h"
#include "Classes/Util/QzStringUtil.h"

PlayerSkinInfo::PlayerSkinInfo(const TableRow& row) : ShopItemInfoBase("skin", row, VqCostDiamondMethod::Skin)
{
    // The column counts only in the brastow version; elsewhere a set flag has no effect.
    m_byIAP = GameDefineData::s_currentProoxyVersion == GameDefineData::brastow && row.integer("iap") != 0;
    if (!LanguageService::getInstance()->isLongTextLan())
        m_name += LanguageService::getText("斗篷");

    // The captions decide how many value lines there are, and what the skin gives must not depend on the language.
    std::vector<std::string> captions = QzStringUtil::splitString(row.translated("descritpion"), "#");
    // With three Chinese captions and two translated ones the third value would be lost, so the
    // Chinese list then replaces the translated one as a whole.
    if (std::vector<std::string> chinese = row.texts("descritpion", "#"); captions.size() != chinese.size()) {
        row.report(QzStringUtil::getLanKeyName("descritpion"), "needs %zu captions", chinese.size());
        captions = std::move(chinese);
    }
    constexpr const char* valueColumns[] = {"value1", "value2", "value3"};
    // A fourth caption would have no column and is dropped.
    for (std::size_t line = 0; line < std::min(captions.size(), std::size(valueColumns)); ++line)
        readValueInfo(captions[line], row, valueColumns[line]);
}

PlayerSkinInfoSer::PlayerSkinInfoSer()
{
    load();
    LanguageService::getInstance()->pushLanguageChangeFunc({this, &PlayerSkinInfoSer::load});
}

void PlayerSkinInfoSer::load()
{
    m_skins.load("player_skin_config.xml",
                 [](const TableRow& row) -> ShopItemInfoBase* { return make<PlayerSkinInfo>(row); });
}

PlayerSkinInfo* PlayerSkinInfoSer::getPlayerSkinInfo(int index) const
{
    // load() fills the list with PlayerSkinInfo objects only, which is what makes this cast valid.
    return static_cast<PlayerSkinInfo*>(m_skins.at(index));
}

PlayerSkinInfo* PlayerSkinInfoSer::getXmasSkinInfo() const
{
    for (int index = getPlayerSkinCount() - 1; index >= 0; --index) // of two rows the later counts
        if (PlayerSkinInfo* skin = getPlayerSkinInfo(index); skin->getTag() == "xmas")
            return skin;
    return nullptr;
}
