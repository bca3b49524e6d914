/*
 * Turns a count of finished steps into the length of a bar and a percentage in whole numbers.
 */
#include "Classes/Loading/LoadingBar.h"
#include "Classes/Base/BaseLabel.h"
#include "engine/picture/Sprite.h"

LoadingBar::LoadingBar(int stepCount) : m_stepCount(stepCount)
{
    add(make<Sprite>("res_loading_bg.png"));
    m_progress = add(make<ProgressBar>("res_loading_progress.png"));
    m_label = add(BaseLabel::create("0%", 60, BaseLabel::NORMAL, false), {.at = {0, -100}});
}

void LoadingBar::advance()
{
    // With 11 steps, the third call gives 27.27, which the label cuts to 27%.
    const float percent = 100.f * ++m_stepsDone / m_stepCount;
    m_progress->setPercent(percent);
    m_label->setText(std::to_string(int(percent)) + '%');
}
