#pragma once
#include "Classes/Base/BaseLabel.h"

// One whole number between a prefix and a suffix, which can count to a new value. Coins, diamonds,
// scores and damage are shown with it.
class QzNumberLabel : public BaseLabel {
public:
    // hundredths: 1234 is shown as 12.34.
    QzNumberLabel(int number, int fontSize, bool shadow, bool hundredths);
    static QzNumberLabel* create(int number, int fontSize, bool shadow, bool hundredths = false);

    int getCurNumber() const { return m_number; }
    void setNumber(int number); // a running count goes on from there
    const std::string& getPrependString() const { return m_prefix; }
    void setPrependString(const std::string& prefix);
    const std::string& getAppendString() const { return m_suffix; }
    void setAppendString(const std::string& suffix);

    // Both answer how long the count really takes, without the delay.
    float changeNumberWithDuration(int target, float seconds, float delay = 0);
    float addNumberWithDuration(int amount, float seconds); // to the last target, not to the number shown
    void stopChangeNumber();                                // where it is, and without a call

    Function<void()> getStopChangeFunc() const { return m_onStop; }
    void setStopChangeFunc(Function<void()> function) { m_onStop = std::move(function); }
    Function<void()> getUpdateChangeFunc() const { return m_onTick; }
    void setUpdateChangeFunc(Function<void()> function) { m_onTick = std::move(function); }

private:
    void tick();
    void refresh();

    int m_number;
    int m_target = 0;
    int m_step = 0;
    bool m_hundredths;
    std::string m_prefix;
    std::string m_suffix;
    Function<void()> m_onStop;
    Function<void()> m_onTick;
};
