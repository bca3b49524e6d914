/*
 * Holds the screen name and event prefix of each kind of game and picks one pair from the flags of
 * CommonData.
 */
#include "Classes/Game/Main/GameModeNames.h"
#include "Classes/Game/Main/CommonData.h"

const GameModeNames GameModeNames::easy = {"普通模式", "act_floor"};
const GameModeNames GameModeNames::hard = {"困难模式", "act_hard"};
const GameModeNames GameModeNames::endless = {"无尽模式", "act_endless"};
const GameModeNames GameModeNames::challenge = {"挑战模式", "act_challenge_floor"};

const GameModeNames& GameModeNames::ofCurrentMode()
{
    const CommonData* game = CommonData::getInstance();
    if (game->isChallengeGame())
        return challenge;
    if (game->isEndlessMode())
        return endless;
    // A difficulty of hard counts in a normal game alone; a test game stays easy.
    return game->isNormalGame() && game->getGameDifficulty() == GameDifficulty::hard ? hard : easy;
}
