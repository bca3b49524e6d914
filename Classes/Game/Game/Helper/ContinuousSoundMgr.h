#pragma once
#include <string>

class Node;

// Repeats a sound that is shorter than what it goes with: a laser, a rush, a long barrage. The repeats end with their
// owner, and those of an enemy rest while it is frozen or otherwise held.
struct ContinuousSoundMgr {
    static void playAudio(const std::string& file, float seconds, Node* owner, float volume);
    static void playAudio(const std::string& file, int count, float interval, Node* owner, float volume);
};

float getAudioTime(std::string_view file); // seconds; 0 for a sound that is not made for repeating
