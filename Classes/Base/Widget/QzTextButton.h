#pragma once
#include "Classes/Base/Widget/QzScaleButton.h"

class BaseLabel;

// A picture to press with a caption on it.
class QzTextRectButton : public QzScaleButton {
public:
    QzTextRectButton(const std::string& picture, const std::string& text, Function<void(Object*)> onClick,
                     float fontSize);
    static QzTextRectButton* create(const std::string& picture, const std::string& text,
                                    Function<void(Object*)> onClick, float fontSize);

    BaseLabel* getTextLabel() const { return m_textLabel; }

private:
    BaseLabel* m_textLabel;
};

// A bare text to press, without motion or sound.
class QzTextButton : public Button {
public:
    QzTextButton(const std::string& text, Function<void(Object*)> onClick, float fontSize);
    static QzTextButton* create(const std::string& text, Function<void(Object*)> onClick, float fontSize);
};
