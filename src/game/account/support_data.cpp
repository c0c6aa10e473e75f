/*
 * Keeps the message list up to date from the account's read-only record, an hourly request and the
 * player's own new letters. The record and the refresh replace the whole list, while a new letter
 * is appended. A refresh time of zero holds back the per-frame check until the record has come.
 */
#include "game/account/support_data.h"

#include "data/record_names.h"
#include "data/utc_time.h"
#include "game/account/account_news.h"
#include "game/account/account_records.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/server_time.h"

namespace {

constexpr std::int64_t kRefreshDelay = 60 * 60 * kSecond;
constexpr std::int64_t kFirstRefreshDelay = 5 * kSecond;

std::vector<MySupportData> ReadMessages(const std::string& text) {
    std::vector<MySupportData> messages;
    const Json json = Json::ParseOrNull(text);
    for (const Json& entry : json.elements())
        messages.push_back({entry["type"].ToInt(), entry["sid"].ToText(), entry["body"].ToText()});
    return messages;
}

}  // namespace

void SupportData::OnRecvSupportData(const Json& userReadOnlyData) {
    listMySupportData = ReadMessages(RecordText(userReadOnlyData, Record::kInquiries));
    // With messages in the record the first refresh follows after 5 seconds, otherwise after an
    // hour.
    supportRefreshTime = ServerTime::UtcNow() + (listMySupportData.empty() ? kRefreshDelay : kFirstRefreshDelay);
}

void SupportData::UpdateRefreshTime() {
    const std::int64_t now = ServerTime::UtcNow();
    if (supportRefreshTime == 0 || now < supportRefreshTime) return;
    // Moved on before the request goes out, or each frame until the answer would send another.
    supportRefreshTime = now + kRefreshDelay;
    PlayFabApiManager::instance().RequestRefreshInquiryList(
        [this](const std::string& jsonInquiryData) { OnRecvRefreshInquiry(jsonInquiryData); });
}

void SupportData::OnRecvRefreshInquiry(const std::string& jsonInquiryData) {
    listMySupportData = ReadMessages(jsonInquiryData);
    AccountNews::inquiriesChanged();
}

void SupportData::OnRecvWriteInquiry(const std::string& body) {
    listMySupportData.push_back({0, "", body});
}
