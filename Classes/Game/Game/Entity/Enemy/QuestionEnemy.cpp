/*
 * Hides the enemy's own skeleton and adds a picture whose lower edge stands on the entity's
 * position.
 */
#include "Classes/Game/Game/Entity/Enemy/QuestionEnemy.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"

QuestionEnemy::QuestionEnemy(EnemyType type, const EnemyConfig* config, const EnemyChapterConfig* chapterConfig)
    : BaseEnemy(type, config, chapterConfig)
{
    getAnimController()->setVisible(false);
    add(BaseSprite::create("question.png"), {.scale = 0.7f, .anchor = {0.5f, 0}});
}
