#pragma once
#include "Classes/Home/HomePageBase.h"

// The encyclopedia: the home page on which the player looks up skills and artifacts, in two books with a tab each.
// Artifacts that are not unlocked yet are grey and keep their secret.
class HomePageInstructions : public HomePageBase {
public:
    HomePageInstructions();

private:
    void initSelector();
    void initContentBoard();
    void initSkillLogos();
    void initArtifactLogos();
    void showBook(int book);

    Rect m_content;
    Node* m_skillBook;
    Node* m_artifactBook;
};
