#pragma once
#include "Classes/Base/BaseDialog.h"

// The letter from the game's makers, with tips for the endless mode. The mail button opens it, and in
// Brastow's edition it opens by itself once a day.
class HPEEndlessInfoMail : public BaseDialog {
public:
    HPEEndlessInfoMail();

private:
    void createHeading(float y);
    void createScrollText(const Rect& window);
    void createSignature(float y);

    Node* m_letter; // holds all of it, around the middle of the screen
};
