#pragma once
#include "engine/widget/TextInput.h"

// A line that the player types in, centred on the node. It tells when the keyboard opens ("attach")
// and closes ("detach").
class BaseInputNode : public Node {
public:
    std::string getText() const { return m_input->getText(); }
    virtual void setMaxLength(int length) = 0;

    Function<void()> getOnAttachFunc() const { return m_onAttach; }
    void setOnAttachFunc(Function<void()> function) { m_onAttach = std::move(function); }
    Function<void()> getOnDetachFunc() const { return m_onDetach; }
    void setOnDetachFunc(Function<void()> function) { m_onDetach = std::move(function); }

protected:
    explicit BaseInputNode(const TextInput::Style& style);
    virtual void onInputEvent(TextInput::Event event) = 0;

    TextInput* m_input;
    Function<void()> m_onAttach;
    Function<void()> m_onDetach;
};

// The line on the boards for nicknames and redeem codes.
class BaseEditBox : public BaseInputNode {
public:
    BaseEditBox(Size size, const std::string& placeholder);
    static BaseEditBox* create(Size size, const std::string& placeholder);

    void setMaxLength(int characters) override;

private:
    void onInputEvent(TextInput::Event event) override;
};

// A line that tells of changes, and can be limited to a whole number within a range.
class BaseTextField : public BaseInputNode {
public:
    BaseTextField(const std::string& text, Size size, const std::string& placeholder);
    static BaseTextField* create(const std::string& text, Size size, const std::string& placeholder);

    void setMaxLength(int bytes) override { m_maxBytes = bytes; }
    void enableNumber(int minimum, int maximum);
    int getNumber() const; // the minimum while the line is empty

    void showKeyBoard() { m_input->open(); }
    void closeKeyBoard() { m_input->close(); }
    TextInput* getTextField() const { return m_input; }

    // Runs after each edit that leaves another text than the one that the keyboard opened on.
    Function<void()> getOnTextChangedFunc() const { return m_onTextChanged; }
    void setOnTextChangedFunc(Function<void()> function) { m_onTextChanged = std::move(function); }

private:
    void onInputEvent(TextInput::Event event) override;
    void refuseWhatDoesNotFit();
    void checkChange();

    bool m_numberMode = false;
    int m_minimum = 0;
    int m_maximum = 0;
    int m_maxBytes = 99;
    std::string m_textAtAttach;
    Function<void()> m_onTextChanged;
};
