#pragma once
#include "Classes/Base/BaseBoard.h"

// A note with one button, or a question with two. show() lays it out and enters it:
//   make<BaseTipsDialog>()->show(title, text);
class BaseTipsDialog : public BaseBoard {
public:
    void show(const std::string& title, const std::string& content);

    // The functions are given the button. The back key is no answer and does not close the question.
    void show(const std::string& title, const std::string& content, const std::string& leftText,
              const std::string& rightText, Function<void(Object*)> onLeft, Function<void(Object*)> onRight);

    bool getLeaveOnTouchLeft() const { return m_leaveOnTouchLeft; }
    void setLeaveOnTouchLeft(bool leave) { m_leaveOnTouchLeft = leave; }
    bool getLeaveOnTouchRight() const { return m_leaveOnTouchRight; }
    void setLeaveOnTouchRight(bool leave) { m_leaveOnTouchRight = leave; }

private:
    bool m_leaveOnTouchLeft = true;
    bool m_leaveOnTouchRight = true;
};
