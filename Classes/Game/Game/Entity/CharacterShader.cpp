/*
 * Swaps the program that draws a character's skeleton and can later put back the one held as the
 * origin. A timed look leaves the way back to a timer on the character. The frozen flag shields
 * ice twice: it turns away new timed looks, and a restore already pending does nothing while it is
 * set.
 */
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Service/ShaderSer.h"
#include "engine/picture/Program.h"

namespace {

constexpr std::string_view restoreKey = "enemyRecoverGLProgram";

} // namespace

CharacterShader::CharacterShader(CharacterEntity* character)
    : m_character(character), m_origin(character->getAnimController()->getProgram())
{
}

void CharacterShader::setShader(ShaderType type, float seconds)
{
    if (m_frozen)
        return;
    setShaderForever(type);
    const auto restore = [this] {
        if (!m_frozen)
            recoverToOrginShader();
    };
    // A new flash restarts the countdown: a 0.3 s flash repeated after 0.1 s ends at 0.4 s.
    m_character->stopTimer(restoreKey);
    m_character->after(seconds, restoreKey, {this, restore});
}

void CharacterShader::setShaderForever(ShaderType type)
{
    m_frozen = type == ShaderType::frozen;
    m_character->getAnimController()->setProgram(ShaderSer::getInstance()->getGLProgram(type));
}

void CharacterShader::recoverToOrginShader()
{
    m_frozen = false;
    m_character->getAnimController()->setProgram(m_origin);
}

Program* CharacterShader::getOriginProgram() const { return m_origin; }

void CharacterShader::setOriginProgram(Program* program) { m_origin = program; }
