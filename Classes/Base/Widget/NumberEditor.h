#pragma once
#include "Classes/Base/BaseNode.h"

class QzNumberLabel;

// A number between a minus and a plus button, for the developer's pages. Its caption ends left of the minus.
class NumberEditor : public BaseNode {
public:
    NumberEditor(const std::string& caption, int number, Function<void(int)> onChange, int lowest, int highest,
                 int step);
    static NumberEditor* create(const std::string& caption, int number, Function<void(int)> onChange, int lowest,
                                int highest, int step);

    int getNumber() const;
    void setNumber(int number); // kept within the bounds, and without a call

private:
    QzNumberLabel* m_label;
    int m_lowest;
    int m_highest;
};
