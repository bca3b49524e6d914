/*
 * Keeps a current value and a shadow value and draws each as a strip. Changes go through setHP,
 * which moves the current strip at once and tells the listener; update lets the shadow catch up
 * frame by frame.
 */
#include "Classes/Game/Game/GameNode/Hud/HPBarBase.h"
#include "engine/picture/Sprite.h"
#include <algorithm>
#include <cmath>

HPBarBase::HPBarBase(std::string_view framePicture, std::string_view barPicture, int fullHp, Size size)
    : m_fullHp(fullHp), m_currentHp(fullHp), m_shadowHp(fullHp)
{
    setSize(size);
    add(make<NineSlice>(framePicture, Size(size.width + 8, size.height + 6)));

    // A picture of its own: whitening the bar's by a shader would cost two draw calls for each hurt enemy.
    m_shadowPart = add(make<NineSlice>("hpbar_lost.png"));
    m_currentPart = add(make<NineSlice>(barPicture));

    updateCurrentHPUI();
    updateShadowHPUI();
    startUpdates();
}

void HPBarBase::layOut(Node* part, int hp)
{
    // The clamp limits only the drawing, not the stored value. A full value of 0 draws an empty
    // bar instead of dividing by it.
    const float width = m_fullHp > 0 ? std::clamp(float(hp) / float(m_fullHp), 0.f, 1.f) * getWidth() : 0;
    part->setSize({width, getHeight()});
    // Keeps the left edge still: at half of 120, the strip is 60 wide and sits at -30.
    part->setX((width - getWidth()) / 2);
    m_shadowPart->setOpacity(m_shadowHp > m_currentHp ? 230 : 0);
}

void HPBarBase::setHP(int hp, bool immediate)
{
    m_currentHp = hp;
    m_onChanged(hp);
    updateCurrentHPUI();
    if (immediate) {
        m_shadowHp = hp;
        updateShadowHPUI();
    }
}

int HPBarBase::subHP(int amount)
{
    setHP(std::max(m_currentHp - amount, 0), false);
    return m_currentHp;
}

int HPBarBase::addHP(int amount)
{
    setHP(m_currentHp + std::min(amount, m_fullHp - m_currentHp), false);
    return m_currentHp;
}

void HPBarBase::update(float dt)
{
    constexpr double leastSpeed = 300; // HP a second
    if (m_shadowHp == m_currentHp)
        return;
    const double gap = double(m_shadowHp) - m_currentHp;
    // A gap of 600 closes at 1200 HP a second, so 20 in a frame of 1/60 second.
    const double step = std::max(1.0, std::round(std::max(2 * gap, leastSpeed) * dt));
    // After healing the gap is negative, so the shadow jumps straight to the current value.
    m_shadowHp = step < gap ? m_shadowHp - int(step) : m_currentHp;
    updateShadowHPUI();
}

void HPBarBase::createGridLines(int hpPerCell)
{
    // 750 HP at 100 a cell rounds to 8 cells, hence 7 lines; ten cells are the limit.
    const int cells = std::min(int(std::lround(float(m_fullHp) / float(hpPerCell))), 10);
    for (int i = 1; i < cells; ++i) {
        auto* line = add(make<Sprite>("line.png"), {.at = {getWidth() * (float(i) / cells - 0.5f), 0}});
        line->setScale(scaleForWidth(line, 5), scaleForHeight(line, getHeight()));
        line->setColor({0, 0, 0});
        line->setOpacity(100);
    }
}
