#pragma once
#include <string>
#include <string_view>
#include <vector>

// Every way to choose `count` of a text's bytes, for generating data: "abc" and 2 give ab, ac, bc.
class CPermUtil {
public:
    static std::vector<std::string> Secret(std::string_view text, int count);
    static void perm(std::string_view text, int count, std::string& chosen, std::vector<std::string>& results);
};

// The same with every order of each choice: ab, ba, ac, ca, bc, cb.
class ApermUtil {
public:
    static std::vector<std::string> Secret(std::string_view text, int count);
    static constexpr auto Cperm = CPermUtil::perm;
    static void Aperm(std::string& letters, int position, int count, std::vector<std::string>& results);
};
