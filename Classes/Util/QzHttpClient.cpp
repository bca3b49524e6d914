/*
 * Sends requests and hands each answer to the functions stored under its tag. Only HttpGet()
 * stores functions, so a POST relies on an earlier GET call with the same tag to have set them.
 */
#include "Classes/Util/QzHttpClient.h"
#include "Classes/Util/LogUtil.h"
#include "engine/data/Http.h"

void QzHttpClient::HttpGet(const std::string& url, const std::string& tag,
                           Function<void(const std::string& body)> onSuccess, Function<void()> onFailure, int seconds)
{
    Callbacks& callbacks = m_callbacks[tag];
    if (onSuccess)
        callbacks.onSuccess = std::move(onSuccess);
    if (onFailure)
        callbacks.onFailure = std::move(onFailure);

    http::setTimeouts(seconds, seconds);
    http::send({.url = url, .tag = tag, .onAnswer = {this, &QzHttpClient::complete}});
}

void QzHttpClient::HttpPost(const std::string& url, const std::string& body, const std::string& tag)
{
    // The body ends before its first zero byte, or is sent whole if it has none.
    const std::string text = body.substr(0, body.find('\0'));
    http::send({.url = url, .tag = tag, .post = true, .body = text, .onAnswer = {this, &QzHttpClient::complete}});
}

void QzHttpClient::complete(const HttpAnswer& answer)
{
    // Looked up when the answer arrives, so functions replaced in the meantime get the answer to
    // an older request too.
    const Callbacks& callbacks = m_callbacks[answer.request.tag];
    if (answer.success) {
        callbacks.onSuccess(answer.body);
    } else {
        LogUtil::log("##error msg is:%s", answer.error.c_str());
        callbacks.onFailure();
    }
}
