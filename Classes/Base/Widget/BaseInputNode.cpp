/*
 * Wraps a TextInput in two kinds of line and turns its events into callbacks. The edit box hands
 * its length limit to the input, while the text field checks the text itself after each insertion
 * and writes back what may stay. When the keyboard opens, the text field remembers its text; that
 * copy later decides whether an edit counts as a change, and refills a number line that was left
 * empty.
 */
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "engine/core/Value.h"
#include "engine/node/Layer.h"
#include <cctype>

namespace {

TextInput::Style editBoxStyle(Size size, const std::string& placeholder)
{
    auto* background = make<NineSlice>("ui_line.png", size);
    background->setColor({91, 95, 128});
    background->setOpacity(200);
    return {.size = size,
            .background = background,
            .text = {.font = getFontName(BaseLabel::TEXT), .size = 60},
            .hint = placeholder,
            .hintSize = 50,
            .hintColor = {160, 164, 196}};
}

TextInput::Style textFieldStyle(Size size, const std::string& placeholder)
{
    const float fontSize = float(int(size.height / 2));
    return {.size = size,
            .background = make<ColorLayer>(Color4B{110, 91, 71, 200}, size),
            .text = {.font = getBasicFontName(BaseLabel::TITLE), .size = fontSize},
            .hint = placeholder,
            .hintSize = fontSize,
            .hintColor = {190, 172, 150}};
}

void dropLastCharacter(std::string& text)
{
    // Removes a whole character, so that no broken UTF-8 is left: for the two bytes C3 A9 the loop
    // takes A9 and the last step takes C3. An empty text stays empty.
    while (!text.empty() && (text.back() & 0xC0) == 0x80) // the later bytes of a UTF-8 character
        text.pop_back();
    if (!text.empty())
        text.pop_back();
}

} // namespace

BaseInputNode::BaseInputNode(const TextInput::Style& style)
{
    m_input = add(make<TextInput>(style));
    // Each event goes to the derived class's onInputEvent.
    m_input->setOnEvent({this, &BaseInputNode::onInputEvent});
}

BaseEditBox::BaseEditBox(Size size, const std::string& placeholder) : BaseInputNode(editBoxStyle(size, placeholder)) {}

BaseEditBox* BaseEditBox::create(Size size, const std::string& placeholder)
{
    return make<BaseEditBox>(size, placeholder);
}

void BaseEditBox::setMaxLength(int characters) { m_input->setLongest(characters); }

void BaseEditBox::onInputEvent(TextInput::Event event)
{
    if (event == TextInput::Event::opened) {
        LogUtil::log("editBoxEditingDidBegin");
        m_onAttach();
    } else if (event == TextInput::Event::closed) {
        LogUtil::log("editBoxReturn");
        m_onDetach();
        LogUtil::log("editBoxEditingDidEndWithAction");
    } else {
        LogUtil::log("editBoxTextChanged:%s", m_input->getText().c_str());
    }
}

BaseTextField::BaseTextField(const std::string& text, Size size, const std::string& placeholder)
    : BaseInputNode(textFieldStyle(size, placeholder))
{
    m_input->setText(text);
}

BaseTextField* BaseTextField::create(const std::string& text, Size size, const std::string& placeholder)
{
    return make<BaseTextField>(text, size, placeholder);
}

// The bounds apply from the next insertion on; the text that is already there is not checked.
void BaseTextField::enableNumber(int minimum, int maximum)
{
    m_numberMode = true;
    m_minimum = minimum;
    m_maximum = maximum;
}

int BaseTextField::getNumber() const
{
    // The field must have been put in number mode with enableNumber before.
    expect(m_numberMode);
    return m_input->getText().empty() ? m_minimum : Value(getText()).asInt();
}

void BaseTextField::onInputEvent(TextInput::Event event)
{
    LogUtil::log("##TextField addEventListener...EventType：%d", int(event));
    switch (event) {
    case TextInput::Event::opened:
        m_textAtAttach = getText();
        m_onAttach();
        break;
    case TextInput::Event::closed:
        // Comes before the detach function, so that this finds the old number again and not an
        // empty line. If the line was empty when the keyboard opened, it stays empty and getNumber
        // gives the minimum.
        if (m_numberMode && m_input->getText().empty())
            m_input->setText(m_textAtAttach);
        m_onDetach();
        break;
    case TextInput::Event::inserted:
        // Must come before checkChange, so that the change function sees only the text that was
        // kept.
        refuseWhatDoesNotFit();
        checkChange();
        break;
    case TextInput::Event::deleted:
        checkChange();
        break;
    }
}

void BaseTextField::refuseWhatDoesNotFit()
{
    std::string text = getText();
    // Drops whole characters until the bytes fit: with a limit of 7, three characters of three
    // bytes are cut to two, which take 6.
    while (!text.empty() && int(text.size()) > m_maxBytes)
        dropLastCharacter(text);
    if (m_numberMode && !text.empty()) {
        const int number = Value(text).asInt();
        // With bounds of 1 and 50, a 7 typed after a 5 makes 57, so the 7 goes and 5 stays.
        if (!std::isdigit(static_cast<unsigned char>(text.back())) || number < m_minimum || number > m_maximum)
            dropLastCharacter(text);
    }
    m_input->setText(text);
}

void BaseTextField::checkChange()
{
    if (m_input->getText() != m_textAtAttach)
        m_onTextChanged();
}
