/*
 * Flips between two pictures. A press runs the base button's click and then changeStatus, which
 * sets state and picture through setStatus and reports the new state.
 */
#include "Classes/Base/Widget/QzCheckBox.h"
#include "Classes/Base/BaseLabel.h"

QzCheckBox* QzCheckBox::create(const std::string& onPicture, const std::string& offPicture,
                               const std::string& disabledPicture, OnChange onChange)
{
    return tryMake<QzCheckBox>(onPicture, offPicture, disabledPicture, std::move(onChange));
}

bool QzCheckBox::init(const std::string& onPicture, const std::string& offPicture, const std::string& disabledPicture,
                      OnChange onChange)
{
    m_onPicture = onPicture;
    m_offPicture = offPicture;
    m_onChange = std::move(onChange);
    // Starts with the on picture because m_open starts as true. The disabled picture is optional:
    // an empty name passes null.
    return setPictures(make<Sprite>(onPicture), make<Sprite>(onPicture),
                       disabledPicture.empty() ? nullptr : make<Sprite>(disabledPicture));
}

void QzCheckBox::onClick()
{
    QzScaleButton::onClick();
    changeStatus();
}

void QzCheckBox::changeStatus()
{
    // When unselecting is forbidden, a press on an open box changes and reports nothing; only code
    // can close it then.
    if (m_open && !m_canUnselect)
        return;
    setStatus(!m_open);
    // Called last, so the function finds the new state in place and may set it back with setStatus
    // without being called again.
    m_onChange(this, m_open);
}

void QzCheckBox::setStatus(bool open)
{
    m_open = open;
    setNormalPicture(make<Sprite>(open ? m_onPicture : m_offPicture));
}

void QzCheckBox::createAppendText(const std::string& text)
{
    add(BaseLabel::create(text, 60, BaseLabel::NORMAL, true),
        {.at = {getWidth() + 30, getHeight() / 2}, .anchor = {0, 0.5f}});
}
