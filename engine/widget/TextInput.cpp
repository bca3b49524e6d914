/*
 * A text field made of a label, a hint and a blinking caret, which takes what is typed while it is
 * open. m_text holds what has been entered and m_composing what an input method is still working
 * on; show() draws both and must follow each change of them or of m_open. Only one field has the
 * keyboard at a time, as recorded in the Keyboard service. A touch on the field opens it, and one
 * that lands elsewhere closes it.
 */
#include "engine/widget/TextInput.h"
#include "engine/app/Input.h"
#include "engine/core/Unicode.h"
#include "engine/node/Duty.h"
#include "engine/node/Fingers.h"
#include "engine/node/Layer.h"
#include <algorithm>

namespace {

constexpr float blinkSeconds = 0.5f;
constexpr float margin = 12; // a text that would come closer to the sides shrinks

struct Keyboard : Object {
    Weak<TextInput> owner;
};

// In UTF-8 the later bytes of a character have the form 10xxxxxx. Of the two bytes C3 A9, only C3
// begins a character.
bool beginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

} // namespace

TextInput::TextInput(const Style& style) : m_longest(style.longest)
{
    setSize(style.size);
    setAnchor({0.5f, 0.5f});
    const Vec2 middle = style.size / 2;
    if (style.background)
        add(style.background, {.at = middle, .z = -1, .anchor = {0.5f, 0.5f}});

    TextStyle hintStyle = style.text;
    hintStyle.size = style.hintSize;
    m_hint = add(make<Label>(style.hint, hintStyle), {.at = middle});
    m_hint->setColor(style.hintColor);
    m_label = add(make<Label>("", style.text), {.at = middle});
    m_label->setColor(style.color);
    const auto [r, g, b] = style.color;
    m_caret = add(make<ColorLayer>(Color4B{r, g, b, 255}, Size(4, style.text.size)), {.anchor = {0, 0.5f}});
    show();

    listenToTouches({
        .began = [this](Touch& touch) { return covers(touch.getLocation()); },
        .ended = [this] { open(); },
        .swallow = true,
    });
    listen(Fingers::landed, [this](void* touch) {
        if (!covers(static_cast<Touch*>(touch)->getLocation()))
            close();
    });
    listen(input::typed, [this](void* typed) { onTyped(*static_cast<input::Typed*>(typed)); });
}

void TextInput::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    setChildrenOpacity(opacity);
}

void TextInput::setText(std::string_view text)
{
    m_text = text;
    show();
}

void TextInput::open()
{
    if (m_open)
        return;
    const Hold hold(this);
    // This field becomes the owner before the other one closes, so the other's close() leaves the
    // entry alone. Its showKeyboard(false) also comes before the showKeyboard(true) below, not
    // after it.
    if (TextInput* other = std::exchange(service<Keyboard>()->owner, this))
        other->close();
    m_open = true;
    machine().graphics->showKeyboard(true);
    show();
    m_onEvent(Event::opened);
}

void TextInput::close()
{
    // Closing twice does nothing, and the Event::closed is sent once for each opening.
    if (!std::exchange(m_open, false))
        return;
    const Hold hold(this);
    if (service<Keyboard>()->owner == this)
        service<Keyboard>()->owner = nullptr;
    machine().graphics->showKeyboard(false);
    m_composing.clear();
    show();
    m_onEvent(Event::closed);
}

void TextInput::onTyped(const input::Typed& typed)
{
    if (!m_open)
        return;
    switch (typed.what) {
    case host::Typing::text:
        return insert(typed.text);
    case host::Typing::composing:
        m_composing = typed.text;
        return show();
    case host::Typing::backspace:
        // While something is being composed, the entered text stays as it is.
        if (m_text.empty() || !m_composing.empty())
            return;
        // Takes off the later bytes of the last character, and the line after the loop its first:
        // for C3 A9 the loop drops A9, then C3 goes.
        while (m_text.size() > 1 && !beginsCharacter(m_text.back()))
            m_text.pop_back();
        m_text.pop_back();
        show();
        return m_onEvent(Event::deleted);
    case host::Typing::enter:
        return close();
    }
}

void TextInput::insert(std::string_view text)
{
    const std::size_t before = m_text.size();
    // The limit counts characters, not bytes, and 0 or less means none. Whatever goes beyond it is
    // dropped.
    while (!text.empty() && (m_longest <= 0 || std::ranges::count_if(m_text, beginsCharacter) < m_longest)) {
        const char* begin = text.data();
        // takeCharacter() moves the start of the text forward, so the bytes from begin up to there
        // are the character just read. Control characters such as line breaks and broken ones are
        // passed over.
        if (const char32_t character = takeCharacter(text); character >= ' ' && character != brokenCharacter)
            m_text.append(begin, text.data());
    }
    m_composing.clear();
    show();
    if (m_text.size() > before)
        m_onEvent(Event::inserted);
}

void TextInput::show()
{
    m_label->setText(m_text + m_composing);
    // A field 300 wide has room for 276, so a label of 552 is drawn at half its size.
    const float room = getWidth() - 2 * margin;
    for (Label* label : {m_label, m_hint})
        label->setScale(room > 0 && label->getWidth() > room ? room / label->getWidth() : 1);
    m_hint->setVisible(m_label->getText().empty() && !m_open);
    // The label is centred, so its right end lies half its scaled width from its position.
    m_caret->setPosition(m_label->getPosition() + Vec2(m_label->getWidth() * m_label->getScale() / 2 + 2, 0));
    m_caret->setVisible(m_open);
    // The blinking starts anew with each change, beginning with the visible half, so the caret
    // stays in sight during typing.
    m_caret->stopActions();
    if (m_open)
        m_caret->run(forever({wait(blinkSeconds), vanish(), wait(blinkSeconds), appear()}));
}
