/*
 * Runs the game's code on shipped assets with the test's own files in front, and checks assertions
 * at the end. The constructor reads the settings and sets the search paths, writeFile() sets them
 * again after each new file, and the destructor compares the log with the claims gathered by
 * expectAssertion(). launch() creates the application, and launchToHome() then plays frames until
 * the home scene is there.
 */
#include "tests/support/GameStage.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Main/SearchPaths.h"
#include "Classes/Test/TestData.h"
#include "engine/app/Application.h"
#include "engine/app/Window.h"
#include "engine/data/Files.h"
#include "engine/picture/Image.h"
#include "tests/support/Folders.h"
#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>
#include <set>
#include <sstream>

namespace {

TestStage::Options withShippedAssets(TestStage::Options options)
{
    if (options.assetFolder.empty())
        options.assetFolder = folders::assets();
    return options;
}

} // namespace

void findShippedAssets()
{
    std::vector<std::string> paths = getSearchPaths(LanguageType(window::language()));
    paths.insert(paths.begin(), files::writableFolder());
    files::setSearchPaths(std::move(paths));
}

GameStage::GameStage(Options options) : TestStage(withShippedAssets(options))
{
    TestData::readSettings();
    if (!options.application) // which has chosen its own paths
        findShippedAssets();
}

GameStage::~GameStage()
{
    TestData::reset();
    std::set<std::string> unmet(m_claimed.begin(), m_claimed.end());
    std::istringstream lines(log());
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with("Assertion failed"))
            continue;
        // A claim matches as the text after a comma and a blank, so the beginning of a function's
        // name is enough. One claim covers any number of its assertions, and a claim that no line
        // meets is a failure too.
        const auto claim = std::ranges::find_if(
            m_claimed, [&](const std::string& function) { return line.find(", " + function) != line.npos; });
        if (claim == m_claimed.end())
            ADD_FAILURE() << line;
        else
            unmet.erase(*claim);
    }
    for (const std::string& function : unmet)
        ADD_FAILURE() << "No assertion came from " << function;
}

void GameStage::launch()
{
    m_application = createApplication();
    m_application->onLaunch();
}

void GameStage::launchToHome()
{
    launch();
    for (int waited = 0; SceneManager::getInstance()->getSceneType() != SceneType::home; ++waited) {
        if (waited == 600)
            throw std::runtime_error("The game does not reach its home scene:\n" + log());
        frames(1);
    }
    wait(0.7f); // the fade, and the boards that follow it
}

std::string GameStage::writeFile(const std::string& name, std::string_view content)
{
    const std::filesystem::path path = files::writableFolder() + name;
    std::filesystem::create_directories(path.parent_path());
    if (!files::write(path.string(), content))
        throw std::runtime_error("Cannot write " + path.string());
    findShippedAssets(); // forgets a shipped file of that name
    return path;
}

void GameStage::writePicture(const std::string& name, int width, int height, Color4B color)
{
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < width * height; ++i)
        pixels.insert(pixels.end(), {color.r, color.g, color.b, color.a});
    // writeFile() with no content makes the folders and the file and answers the path, which
    // savePng() then fills. 2 by 3 pixels are 24 bytes in the vector.
    savePng(writeFile(name, ""), pixels, width, height);
}
