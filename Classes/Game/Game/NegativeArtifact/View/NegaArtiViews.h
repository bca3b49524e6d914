#pragma once
#include "Classes/Base/BaseBoard.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Game/NegativeArtifact/NegaArtiPlayerHolding.h"

// The plain icon of a kind of curse.
class NegaArtiSprite : public BaseSprite {
public:
    explicit NegaArtiSprite(int curseId);
    static NegaArtiSprite* create(int curseId) { return make<NegaArtiSprite>(curseId); }
};

// The icon of a curse that lies on the mage, as the pause page lists it.
class NegaArtiNode : public NegaArtiSprite {
public:
    explicit NegaArtiNode(const NegaArtiPlayerHolding& holding);
    void addTouchToShowDetail();

private:
    NegaArtiPlayerHolding m_holding;
};

// Explains a curse at its rank. The caller enters it; a touch beside it or the back key closes it.
class NegaArtiDetailBoard : public BaseBoard {
public:
    explicit NegaArtiDetailBoard(const NegaArtiPlayerHolding& holding);
};

// Lists what some of the held curses do, over a button that confirms it. No screen opens it.
class NegaArtiDrawBoard : public BaseBoard {
public:
    NegaArtiDrawBoard(const std::vector<int>& curseIds, Function<void()> onConfirm);
};
