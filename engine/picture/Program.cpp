/*
 * Builds shader programs from fragment source and keeps them by name. A program that cannot be
 * built still exists, with an m_name of 0, which Painter treats like no program at all.
 */
#include "engine/picture/Program.h"
#include "engine/app/Machine.h"
#include "engine/core/Log.h"
#include "engine/core/TextMap.h"

namespace {

struct Programs : Object {
    TextMap<Strong<Program>> byName;
};

} // namespace

Program::Program(std::string_view fragmentSource, std::string_view name)
{
    // The reason logged for an empty source, for which createProgram() is not called.
    std::string complaint = "it is missing or empty";
    if (!fragmentSource.empty())
        m_name = machine().graphics->createProgram(fragmentSource, complaint);
    if (!m_name)
        writeLog("The plain program stands in for %.*s: %s", int(name.size()), name.data(), complaint.c_str());
}

Program::~Program()
{
    // Zero means that nothing was created, so there is nothing to drop.
    if (m_name)
        machine().graphics->dropProgram(m_name);
}

Program* programs::find(std::string_view name)
{
    const auto& byName = service<Programs>()->byName;
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second.get();
}

void programs::add(std::string_view name, Program* program)
{
    service<Programs>()->byName[std::string(name)] = program;
}
