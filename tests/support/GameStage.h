#pragma once
#include "engine/test/TestStage.h"

// A TestStage for tests of the game: it finds the shipped assets by their bare names, and in front of
// them the files that the test writes. Developer switches come from its settings and end with it.
//   GameStage test;
//   test.writeFile("loading_tips.xml", R"(<root><row tips="..."/></root>)");
class GameStage : public TestStage {
public:
    GameStage() : GameStage(Options{}) {}
    explicit GameStage(Options options);
    ~GameStage();

    std::string writeFile(const std::string& name, std::string_view content); // answers its full path
    void writePicture(const std::string& name, int width, int height, Color4B color = {});
};

// The same search paths for a stage of another kind, such as a Screen.
void findShippedAssets();
