/*
 * Launches the whole game to its home page and touches it as a player would. The constructor puts
 * a mail away if one has come up. The other methods press the back key or find their target in the
 * scene and tap it, and some then wait for the result.
 */
#include "tests/support/Player.h"
#include "Classes/Home/Endless/HPEEndlessInfoMail.h"
#include "Classes/Home/HomeSelectorItem.h"
#include "Classes/Service/LanguageService.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Sprite.h"
#include "engine/test/SilentMachine.h"

Player::Player(Options options) : UiStage(std::move(options))
{
    silent().graphics.unpacksAtlases = false;
    launchToHome();
    if (find<HPEEndlessInfoMail>())
        goBack();
}

void Player::goBack()
{
    pressBack();
    frames(2);
}

void Player::tapBar(int page) { tap(findAll<HomeSelectorItem>(scene())[page]->getWorldPosition()); }

void Player::openPage(int page)
{
    tapBar(page);
    wait(0.25f);
}

void Player::tapButton(const char* picture)
{
    const Button* topmost = nullptr;
    // Each match replaces the one before, so the last in findAll()'s order is tapped.
    for (const Button* button : findAll<Button>(scene()))
        if (const auto* sprite = dynamic_cast<const Sprite*>(button->getNormalPicture());
            sprite && button->isShown() && sprite->getFrame() == pictures::find(picture))
            topmost = button;
    if (!topmost)
        throw std::runtime_error("No button on the screen shows " + std::string(picture));
    tap(topmost->getWorldPosition());
}

void Player::choose(const char* chinese)
{
    tapOn(LanguageService::getText(chinese));
    wait(0.1f);
}
