#pragma once
#include "Classes/Base/BaseLayer.h"

// An empty scene with all pictures loaded, in which a developer tries things out.
class TestLayer2 : public BaseLayer {
public:
    static inline bool s_isTesting = false; // it opens in place of the home scene

    TestLayer2();
};
