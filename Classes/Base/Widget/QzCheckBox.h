#pragma once
#include "Classes/Base/Widget/QzScaleButton.h"

// A switch that is on ("open") at first and flips with each press. It clicks, but does not shrink.
class QzCheckBox : public QzScaleButton {
public:
    using OnChange = Function<void(Object* sender, bool open)>;

    QzCheckBox() : QzScaleButton(nullptr) {}
    bool init(const std::string& onPicture, const std::string& offPicture, const std::string& disabledPicture,
              OnChange onChange);
    static QzCheckBox* create(const std::string& onPicture, const std::string& offPicture,
                              const std::string& disabledPicture, OnChange onChange); // null when a picture is missing

    void changeStatus();       // as a press does
    void setStatus(bool open); // without a call
    bool getOpenStatus() const { return m_open; }
    void setOpenStatus(bool open) { m_open = open; } // without a call, and the picture stays
    bool getCanUnSelect() const { return m_canUnselect; }
    void setCanUnSelect(bool can) { m_canUnselect = can; }

    void createAppendText(const std::string& text); // a caption to its right

    void onPress() override { Button::onPress(); }
    void onRelease() override { Button::onRelease(); }
    void onClick() override;

private:
    std::string m_onPicture;
    std::string m_offPicture;
    OnChange m_onChange;
    bool m_open = true;
    bool m_canUnselect = true;
};
