#pragma once
#include "Classes/Base/BaseDialog.h"

// The game's framed dialog, of any size: a dark panel between two ornaments, with a title, over the
// mask. Lay it out with one of the init functions, fill it, then runEnter().
class BaseVariableBoard : public BaseDialog {
public:
    // touchEmpty: a touch beside the panel or the back key closes the board.
    void initWithBottom(const std::string& title, float bottomY, float height, bool touchEmpty, float width);
    void initWithCenter(const std::string& title, float centerY, float height, bool touchEmpty, float width);
    void initWithDefault(const std::string& title, float height, bool touchEmpty, float width);

    // Offsets are measured from the panel's centre.
    BaseLabel* createContentText(const std::string& text, float yOffset);
    BaseLabel* createLine(const std::string& text, float yOffset, int fontSize = 60); // shrinks, and never wraps
    void createNote(const std::string& text, float yOffset);                          // a small, pale line
    QzCommonButton* createDefaultButton(const std::string& text, Function<void(Object*)> onClick, float yOffset,
                                        float scale);
    void createDiamondGroup(int count, float yOffset);
    void createBottomStrips();

    const Rect& getBoardRect() const { return m_boardRect; }

protected:
    Function<void()> leaveAtOnce(); // for buttons and keys that do nothing else

    Function<void()> m_onTouchEmpty; // runs one frame after a touch beside the panel
    Rect m_boardRect;
    Vec2 m_center;
    float m_boardScale = 1; // of the ornaments
    BaseSprite* m_panel = nullptr;

private:
    void initBoard(const std::string& title);
    void initTouchEmpty(bool closes);
};
