#pragma once
#include "Classes/Service/LanguageType.h"
#include <string>
#include <vector>

// The folders in which assets are looked up by their bare names, first one first. Pictures with words in
// them, the publisher's logos and the season's theme each have a folder of their own.
std::vector<std::string> getSearchPaths(LanguageType language);
