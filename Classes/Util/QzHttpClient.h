#pragma once
#include "engine/core/Function.h"
#include "engine/core/TextMap.h"

struct HttpAnswer;

// The game's one road to its server: level table, redeem codes, leaderboards. A tag names a kind of
// request, and every answer goes to the functions last given for its tag. They outlive their caller,
// so a screen names itself as their owner: {this, &Board::onAnswer}.
class QzHttpClient : public Object {
public:
    static QzHttpClient* getInstance() { return service<QzHttpClient>(); }

    // An empty function leaves the tag's earlier one. The time-out holds for later POST requests too.
    void HttpGet(const std::string& url, const std::string& tag, Function<void(const std::string& body)> onSuccess,
                 Function<void()> onFailure, int seconds);
    void HttpPost(const std::string& url, const std::string& body, const std::string& tag);

private:
    void complete(const HttpAnswer& answer);

    struct Callbacks {
        Function<void(const std::string&)> onSuccess;
        Function<void()> onFailure;
    };
    TextMap<Callbacks> m_callbacks;
};
