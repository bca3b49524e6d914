#pragma once

// Where in a run an artifact is offered.
enum class ArtifactOccasion : int {
    none = 0,
    common = 1,
    bar = 2,
    elite = 3,
    boss = 4,
    demon = 5,
};
