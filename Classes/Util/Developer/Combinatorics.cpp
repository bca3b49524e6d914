/*
 * Lists combinations and permutations of a text's bytes by recursion, gathering them in one vector
 * passed down by reference. ApermUtil takes each combination from CPermUtil and swaps its letters
 * into every order.
 */
#include "Classes/Util/Developer/Combinatorics.h"

std::vector<std::string> CPermUtil::Secret(std::string_view text, int count)
{
    std::vector<std::string> results;
    std::string chosen;
    perm(text, count, chosen, results);
    return results;
}

// Takes the first byte, then skips it, each time going on with the rest. A branch with too few
// bytes left ends without a result.
void CPermUtil::perm(std::string_view text, int count, std::string& chosen, std::vector<std::string>& results)
{
    if (count == 0) {
        results.push_back(chosen);
    } else if (count > 0 && count <= int(text.size())) {
        chosen.push_back(text.front());
        perm(text.substr(1), count - 1, chosen, results);
        chosen.pop_back();
        perm(text.substr(1), count, chosen, results);
    }
}

std::vector<std::string> ApermUtil::Secret(std::string_view text, int count)
{
    std::vector<std::string> results;
    for (std::string& choice : CPermUtil::Secret(text, count))
        Aperm(choice, 0, count, results);
    return results;
}

// Positions count, not letters, so "aa" comes out twice. The second swap restores the order for
// the next round.
void ApermUtil::Aperm(std::string& letters, int position, int count, std::vector<std::string>& results)
{
    if (position == count)
        results.push_back(letters);
    for (int i = position; i < count; ++i) {
        std::swap(letters[position], letters[i]);
        Aperm(letters, position + 1, count, results);
        std::swap(letters[position], letters[i]);
    }
}
