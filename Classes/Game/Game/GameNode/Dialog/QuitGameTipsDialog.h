#pragma once
#include "Classes/Base/BaseTipsDialog.h"

// Asks before the player leaves a run that cannot be resumed any more. It opens over the pause page.
class QuitGameTipsDialog : public BaseTipsDialog {
public:
    void show();

private:
    void onSureCallback();
};
