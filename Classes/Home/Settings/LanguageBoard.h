#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The list of the game's languages. A choice is stored at once, and the home scene comes back in it.
class LanguageBoard : public BaseVariableBoard {
public:
    LanguageBoard();

    static void changeLanguage(int index); // its place in the list

private:
    void initLanguageItems();
};

// Covers the old home scene while texts and pictures are read anew.
class ChangeLanguageLoading : public BaseDialog {
public:
    ChangeLanguageLoading();
};
