#pragma once
#include "Classes/Base/Widget/QzScaleButton.h"

class BaseLabel;
class NineSlice;

// The standard button: a coloured plate of any size with a caption that is made to fit.
class QzCommonButton : public QzScaleButton {
public:
    enum ButtonType { YELLOW, RED, GREEN, PURPLE, BLACK };
    static constexpr float standardFontSize = 65;
    static constexpr Size standardSize = {380, 170};

    QzCommonButton(const std::string& text, Function<void(Object*)> onClick, float fontSize, Size size,
                   ButtonType type);
    static QzCommonButton* create(const std::string& text, Function<void(Object*)> onClick, float fontSize, Size size,
                                  ButtonType type);
    static QzCommonButton* create(const std::string& text, Function<void(Object*)> onClick, ButtonType type = YELLOW);

    BaseLabel* getTextLabel() const { return m_textLabel; }
    void setLabelString(const std::string& text);
    virtual void adjustLabelLength();

protected:
    void fitCaption(float widthOfNeighbours); // leaves that much of its line free
    Vec2 getCaptionPoint() const;

private:
    BaseLabel* m_textLabel;
};

// The standard button with the video mark, for rewards that an advertisement pays for.
class QzVideoButton : public QzCommonButton {
public:
    QzVideoButton(const std::string& text, Function<void(Object*)> onClick, Size size, ButtonType type);
    static QzVideoButton* create(const std::string& text, Function<void(Object*)> onClick, Size size = standardSize,
                                 ButtonType type = YELLOW);

    void adjustLabelLength() override;

private:
    Node* m_logo;
    bool m_stacked; // the mark hangs below the caption instead of standing before it
};

NineSlice* createScale9Sprite(std::string_view image, Size size); // a button's plate
