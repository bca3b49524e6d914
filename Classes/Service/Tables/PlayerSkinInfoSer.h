#pragma once
#include "Classes/Service/Tables/ShopItemInfoBase.h"

// A cloak of the shop. It is a look, and each of its up to three value lines raises one of the mage's numbers.
class PlayerSkinInfo : public ShopItemInfoBase {
public:
    explicit PlayerSkinInfo(const TableRow& row);

    std::string getAtlasName() const { return "player_" + getTag(); } // also that of its skeleton
    std::string getImageFileName() const { return "player_skin_" + getTag() + ".png"; }
};

// The skins of "player_skin_config.xml". A change of language replaces them, so keep an index and not a skin.
class PlayerSkinInfoSer : public Object {
public:
    static PlayerSkinInfoSer* getInstance() { return service<PlayerSkinInfoSer>(); }
    PlayerSkinInfoSer();

    void load();
    PlayerSkinInfo* getPlayerSkinInfo(int index) const; // null outside the list
    int getPlayerSkinCount() const { return m_skins.count(); }
    PlayerSkinInfo* getXmasSkinInfo() const; // null when the table has none

private:
    ShopItemList m_skins;
};
