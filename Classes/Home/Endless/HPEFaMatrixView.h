#pragma once
#include "Classes/Base/BaseDialog.h"

class BaseLabel;
class DiamondButton;
class GSFamatrixGemstoneView;

// The dialog of the magic array ("famatrix"), opened from the endless page. Its button buys a draw, which raises one
// gemstone by a rank; each draw ever made makes the next one dearer.
class HPEFaMatrixView : public BaseDialog {
public:
    HPEFaMatrixView();

private:
    void initTestMenu();
    void initFamatrixGemstone();
    void initDrawNote();
    void showOrHideOffer();
    void initOrResetDrawGemstoneButton();
    void drawGemstone();
    void onGemstoneShown(int hole);

    GSFamatrixGemstoneView* m_matrixView = nullptr;
    DiamondButton* m_drawButton = nullptr;
    BaseLabel* m_drawNote = nullptr;
    int m_drawsWhileOpen = 0;
};
