#pragma once
#include "Classes/Base/BaseDialog.h"
#include <vector>

class NumberEditor;

// The developer's list of all curses, where each gets the rank that test runs start with. The developer page opens it.
class NegaArtiTestEditor : public BaseDialog {
public:
    NegaArtiTestEditor();

private:
    struct Row {
        int curseId;
        int maxRank;
        NumberEditor* rank;
    };

    Node* createRow(int curseId, int rank);
    void clearData();
    void selectAll();
    void updateData() const;

    std::vector<Row> m_rows;
};
