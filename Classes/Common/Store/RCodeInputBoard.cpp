/*
 * Takes a typed redeem code through local checks, a request to the server and the payout.
 * onSureCallback refuses an empty, malformed or already paid code without any request; otherwise
 * the answer goes to settle, which parses it, looks the reward up in RCodeConfig, closes the
 * board, marks the code as paid and shows the diamonds. The mark in LocalDataSer is the state that
 * both ends share: it is read before the request and again on the answer.
 */
#include "Classes/Common/Store/RCodeInputBoard.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/RCodeConfig.h"
#include "Classes/Main/DiamondCompensationBoard.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/QzHttpClient.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/data/Store.h"
#include <algorithm>
#include <charconv>

namespace {

constexpr std::size_t longestCode = 32;
constexpr int timeOutSeconds = 5;

bool isWellFormed(const std::string& code)
{
    // The parameter is unsigned because isalnum is undefined for negative values, and the limit of
    // 0x80 keeps bytes of multi-byte characters out in any locale.
    const auto isLetterOrDigit = [](unsigned char c) { return c < 0x80 && std::isalnum(c); };
    return code.size() <= longestCode && std::ranges::all_of(code, isLetterOrDigit);
}

std::string paidKey(const std::string& code) { return "dLDKeyRCodePaid_" + code; }
bool isPaid(const std::string& code) { return LocalDataSer::getInstance()->getValue(paidKey(code)) != 0; }

void refuse(const char* reason) { ToastUtil::showToastCenter(LanguageService::getText(reason)); }

// The server answers with the id of a reward and nothing else: an error page that begins with a digit pays nothing.
std::optional<int> readReward(std::string_view answer)
{
    answer = answer.substr(0, answer.find_last_not_of(" \r\n") + 1);
    int id = 0;
    const char* end = answer.data() + answer.size();
    // from_chars stops at the first character that is no digit: "12" is read to its end and looked
    // up, while "404 Not Found" stops after the 404 and yields nothing.
    return std::from_chars(answer.data(), end, id).ptr == end ? RCodeConfig::getInstance()->getDiamond(id)
                                                              : std::nullopt;
}

void settle(const std::string& code, const std::string& answer, const Function<void()>& closeBoard)
{
    const std::optional<int> diamonds = readReward(answer);
    // Asked again here, since two requests for one code may overlap: the later answer finds the
    // mark that the earlier one set.
    if (!diamonds || isPaid(code))
        return refuse("兑换码无效");
    closeBoard();
    // Stays open to the end of the function, so that the mark and the payout fall into the same
    // transaction.
    const store::Transaction together;
    LocalDataSer::getInstance()->setValue(paidKey(code), 1);
    make<DiamondCompensationBoard>()->show(LanguageService::getText("兑换码"), LanguageService::getText("您获得了"),
                                           *diamonds, VqGetDiamondMethod::RedeemCode);
}

} // namespace

RCodeInputBoard::RCodeInputBoard()
{
    init(longestCode, LanguageService::getText("兑换码"), LanguageService::getText("请输入兑换码"));
}

void RCodeInputBoard::onSureCallback(const std::string& code)
{
    if (code.empty())
        return refuse("请输入兑换码");
    if (!isWellFormed(code))
        return refuse("兑换码无效");
    if (isPaid(code))
        return refuse("兑换码已使用");

    // Captures the code and a closing function by value, not the board itself, which may be gone
    // when the answer comes.
    const auto onAnswer = [code, close = leaveAtOnce()](const std::string& answer) {
        GlobalHelper::hideLoadingAnimation();
        settle(code, answer, close);
    };
    const auto onFailure = [] {
        GlobalHelper::hideLoadingAnimation();
        refuse("无法连接服务器");
    };
    GlobalHelper::showLoadingAnimation();
    QzHttpClient::getInstance()->HttpGet(GlobalHelper::getHttpReqBase() +
                                             "/common?type=11&rcode=" + QzStringUtil::UrlEncode(code),
                                         "checkActiveRCode" + code, onAnswer, onFailure, timeOutSeconds);
}
