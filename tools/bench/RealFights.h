#pragma once

// The robot plays the real game, and this prints what its frames cost in processor time. False when a run could not
// be played.
bool measureRealFights();
