#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/instances.h"

/// One message between player and support.
struct MySupportData {
    int type = 0;     ///< 0 the player's, 1 an answer
    std::string sid;  ///< when set, the text with this id stands for the body
    std::string body;
};

/// The player's letters to support and the answers, renewed once an hour.
class SupportData final : public ProcessInstance<SupportData> {
public:
    std::vector<MySupportData> listMySupportData;
    std::int64_t supportRefreshTime = 0;

    void OnRecvSupportData(const Json& userReadOnlyData);
    void OnRecvRefreshInquiry(const std::string& jsonInquiryData);
    void OnRecvWriteInquiry(const std::string& body);

    void UpdateRefreshTime();
    void OnUpdate() override { UpdateRefreshTime(); }
};
