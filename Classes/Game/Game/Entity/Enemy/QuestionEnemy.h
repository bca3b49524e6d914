#pragma once
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

// The mystery enemy: a question mark in place of a skeleton. A room replaces it by a real one before the fight.
class QuestionEnemy : public BaseEnemy {
public:
    QuestionEnemy(EnemyType type, const EnemyConfig* config, const EnemyChapterConfig* chapterConfig);
};
