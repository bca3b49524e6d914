#pragma once
#include "engine/test/TestStage.h"

// A TestStage for tests of the game: it finds the shipped assets on the game's own search paths, and in front
// of them the files that the test writes. Developer switches come from its settings and end with it.
//   GameStage test;
//   test.writeFile("loading_tips.xml", R"(<root><row tips="..."/></root>)");
class GameStage : public TestStage {
public:
    GameStage() : GameStage(Options{}) {}
    explicit GameStage(Options options);
    ~GameStage();

    // A broken expect() fails the test at the stage's end, unless the test has claimed it by its function's name.
    void expectAssertion(std::string function) { m_claimed.push_back(std::move(function)); }

    std::string writeFile(const std::string& name, std::string_view content); // answers its full path
    void writePicture(const std::string& name, int width, int height, Color4B color = {});

    // The whole real game, on the saved data that the test has prepared. From here on it finds shipped files only.
    void launch();       // its first frame is the next
    void launchToHome(); // until the home scene takes touches; on the first start of a day the mail lies over it
    Application& application() const { return *m_application; }

private:
    std::unique_ptr<Application> m_application;
    std::vector<std::string> m_claimed;
};

// The same search paths for a stage of another kind, such as a Screen.
void findShippedAssets();
