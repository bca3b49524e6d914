#pragma once
#include "Classes/Service/ShaderType.h"
#include "engine/core/Object.h"

class CharacterEntity;
class Program;

// Changes the look of a character's skeleton for a moment or for good: hit flashes, poison, ice, gold.
class CharacterShader : public Object {
public:
    explicit CharacterShader(CharacterEntity* character);

    void setShader(ShaderType type, float seconds); // a frozen character does not flash
    void setShaderForever(ShaderType type);
    void recoverToOrginShader();

    Program* getOriginProgram() const; // the look that every flash returns to
    void setOriginProgram(Program* program);

private:
    CharacterEntity* m_character; // owns this
    Strong<Program> m_origin;
    bool m_frozen = false;
};
