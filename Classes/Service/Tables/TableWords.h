/*
 * Gives the table loaders one shared set of vocabularies, which turn the words in cells into enum
 * values with find() and back into words with nameOf().
 */
#pragma once
#include "Classes/Service/Tables/Vocabulary.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/CharacterState.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/SkillType.h"
#include "Classes/Service/Types/StrategyType.h"

// The words that several tables share.
extern const Vocabulary<SkillType> skillTypeNames;
extern const Vocabulary<SkillAttribute> attributeNames;
extern const Vocabulary<ArtifactType> artifactTypeNames;
extern const Vocabulary<CharacterState> animStateNames;
extern const Vocabulary<StrategyType> strategyTypeNames;
