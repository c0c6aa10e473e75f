/*
 * Keeps the offers of the daily shop, what was bought of them today, and whom chance has put into
 * the open slots. OnRecvShopData fills it from the title data and the records of the account;
 * LateInitialize then reads back the draws of today or makes them. OnUpdate fetches fresh offers
 * shortly before midnight UTC. Offers are found by day and slot, so one list can hold several
 * days. An open slot has only a type and a seed, and the drawn id is kept apart in
 * _dicUnfixedData.
 */
#include "game/shop/daily_shop/daily_shop_data.h"

#include "data/number_text.h"
#include "data/record_names.h"
#include "data/utc_time.h"
#include "engine/core/random.h"
#include "game/account/account_news.h"
#include "game/account/account_records.h"
#include "game/account/contents_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/drops/drop_manager.h"

namespace {

constexpr std::int64_t kRefreshBeforeMidnight = 5 * 60 * kSecond;
// With 4 heroic characters a slot "uph" turns into "upn"; with 5 it stays.
constexpr int kHeroicCharactersForPoints = 5;

int Today() {
    return UtcDateOf(ServerTime::UtcNow()).day;
}

// A text that cannot be read as a date counts as not today, so an account without such a record
// has bought and taken nothing yet.
bool IsToday(const std::string& date) {
    std::int64_t moment = 0;
    return ParseUtc(date, moment) && ServerTime::IsToday(moment);
}

int CountOwnedHeroicCharacters() {
    const auto& characters = PlayerData::instance().listCharacterData;
    return int(std::count_if(characters.begin(), characters.end(), [](const CharacterDataPtr& character) {
        const ActorTableData* row = TableDataManager::instance().FindActorTableData(character->actorId);
        return row && row->grade == 1;
    }));
}

}  // namespace

// ---- What the back end has

void DailyShopData::OnRecvShopData(const Json& titleData, const Json& userReadOnlyData) {
    // New records may bring other draws, so the next CheckUnfixedItemInfo has to look at them
    // again.
    _checkedUnfixedItemInfo = false;
    OnRecvShopData(titleData);
    _lastUnfixedDateTimeString = RecordText(userReadOnlyData, Record::kLastShopDraws);
    _unfixedDataString = RecordText(userReadOnlyData, Record::kShopDraws);
    dailyFreeItemReceived = IsToday(RecordText(userReadOnlyData, Record::kLastFreeItem));
    for (int slot = 0; slot <= ShopSlotMax; ++slot)
        _listShopSlotPurchased[std::size_t(slot)] =
            IsToday(RecordText(userReadOnlyData, Record::kLastShopPurchase + std::to_string(slot)));
    unlockLevel = 0;
    ReadRecord(userReadOnlyData, Record::kShopSlotsUnlocked, unlockLevel);

    const std::int64_t now = ServerTime::UtcNow();
    dailyShopSlotPurchasedResetTime = ServerTime::NextMidnight(now);
    // At 12:00 the next refresh is due at 23:55 of the same day. At 23:57 that moment has passed,
    // so it moves to 23:55 of the next day; otherwise OnUpdate would fetch at once what has just
    // arrived.
    dailyShopRefreshTime = dailyShopSlotPurchasedResetTime - kRefreshBeforeMidnight;
    if (now >= dailyShopRefreshTime) dailyShopRefreshTime += kDay;
}

void DailyShopData::OnRecvShopData(const Json& titleData) {
    _listDailyShopSlotInfo.clear();
    // The value is itself a text with JSON in it, which is why it is parsed a second time.
    const Json offers = Json::ParseOrNull(titleData["daShp"].ToText());
    for (const Json& offer : offers.elements())
        if (!offer["tp"].ToText().empty())
            _listDailyShopSlotInfo.push_back({offer["dy"].ToInt(), offer["sl"].ToInt(), offer["tp"].ToText(),
                                              offer["vl"].ToText(), offer["cn"].ToInt(), offer["pt"].ToText(),
                                              offer["pp"].ToInt(), offer["pr"].ToInt()});
    _listDailyFreeItemInfo.clear();
    const Json items = Json::ParseOrNull(titleData["daFre"].ToText());
    for (const Json& item : items.elements())
        _listDailyFreeItemInfo.push_back({item["dy"].ToInt(), item["cd"].ToText(), item["cn"].ToInt()});
}

void DailyShopData::OnRecvDailyShopSlotInfo(const std::string& lastPurchasedTime, int slotId) {
    // `at` throws for a slot outside the array, whereas IsPurchasedTodayShopData answers false for
    // one.
    _listShopSlotPurchased.at(std::size_t(slotId)) = IsToday(lastPurchasedTime);
}

void DailyShopData::OnRecvDailyFreeItemInfo(const std::string& lastReceiveTime) {
    dailyFreeItemReceived = IsToday(lastReceiveTime);
}

void DailyShopData::OnUpdate() {
    // With an empty list there is nothing to replace, so nothing is fetched.
    if (_listDailyShopSlotInfo.empty() || ServerTime::UtcNow() < dailyShopRefreshTime) return;
    // Moved on before the request is sent, or each frame until the answer would send another one.
    dailyShopRefreshTime += kDay;
    PlayFabApiManager::instance().RequestGetTitleData({"daShp", "daFre", "lvRst"}, Bind([this](const Json& titleData) {
                                                          OnRecvShopData(titleData);
                                                          PlayerData::instance().OnRecvLevelPackageResetInfo(titleData);
                                                      }));
}

// Starts a new day for the slots. The draws come after the day has changed, because they read the
// offers of today.
void DailyShopData::ResetDailyShopSlotPurchaseInfo() {
    dailyShopSlotPurchasedResetTime = ServerTime::NextMidnight();
    _listShopSlotPurchased.fill(false);
    RegisterUnfixedInfo();
    PreloadIcons();
}

void DailyShopData::ResetDailyFreeItemInfo() {
    dailyFreeItemReceived = false;
    AccountNews::shopChanged();
}

// ---- What there is

const DailyShopSlotInfo* DailyShopData::GetShopSlotData(int day, int slotId) {
    const auto found =
        std::find_if(_listDailyShopSlotInfo.begin(), _listDailyShopSlotInfo.end(),
                     [&](const DailyShopSlotInfo& offer) { return offer.dy == day && offer.sl == slotId; });
    if (found == _listDailyShopSlotInfo.end()) return nullptr;
    // With few heroic characters their points would always be for the same one.
    if (found->tp == "uph" && CountOwnedHeroicCharacters() < kHeroicCharactersForPoints) found->tp = "upn";
    // The pointer leads into the stored list and is valid only until offers are received again.
    // The changed type is written there too, so it remains until then even if the player gains a
    // fifth heroic character.
    return &*found;
}

const DailyShopSlotInfo* DailyShopData::GetTodayShopData(int slotId) {
    return GetShopSlotData(Today(), slotId);
}

bool DailyShopData::IsOfferedNow(const DailyShopSlotInfo& offer) {
    const DailyShopSlotInfo* now = GetTodayShopData(offer.sl);
    // The whole offer has to match, not just its slot, and while the account still waits for its
    // new day nothing counts as offered.
    return now && *now == offer && !PlayerData::instance().IsWaitingRefreshDailyInfo();
}

std::string DailyShopData::GetUnfixedResult(int slotId) const {
    // Empty for a slot without a draw, and also for one whose draw was dropped as a duplicate.
    const auto found = _dicUnfixedData.find(slotId);
    return found == _dicUnfixedData.end() ? "" : found->second;
}

bool DailyShopData::IsPurchasedTodayShopData(int slotId) const {
    return slotId >= 0 && slotId <= ShopSlotMax && _listShopSlotPurchased[std::size_t(slotId)];
}

bool DailyShopData::IsClearedShopSlotPurchasedInfo() const {
    const bool anyPurchased =
        std::find(_listShopSlotPurchased.begin(), _listShopSlotPurchased.end(), true) != _listShopSlotPurchased.end();
    // Once midnight has passed the answer is false even if nothing was bought, because the slots
    // have not been reset for the new day.
    return !anyPurchased && ServerTime::UtcNow() < dailyShopSlotPurchasedResetTime;
}

const DailyFreeItemInfo* DailyShopData::GetTodayFreeItemData() const {
    const int today = Today();
    for (const DailyFreeItemInfo& item : _listDailyFreeItemInfo)
        if (item.dy == today) return &item;
    return nullptr;
}

void DailyShopData::PreloadIcons() {
    constexpr int lastSmallSlot = 7;
    for (int slot = 0; slot <= lastSmallSlot; ++slot) {
        const DailyShopSlotInfo* offer = GetTodayShopData(slot);
        // Only "fe" offers name a piece of equipment in `vl`, whose picture can be asked for
        // ahead.
        if (!offer || offer->tp != "fe") continue;
        if (const EquipTableData* row = TableDataManager::instance().FindEquipTableData(offer->vl))
            AddressableAssetLoadManager::GetAddressableSprite(row->shotAddress);
    }
}

// ---- Who is drawn for the day

void DailyShopData::LateInitialize() {
    CheckUnfixedItemInfo();
    PreloadIcons();
}

void DailyShopData::CheckUnfixedItemInfo() {
    // The flag is not set during the tutorial, so a later call can still do the work.
    if (_checkedUnfixedItemInfo || ContentsManager::IsTutorialChapter()) return;
    _checkedUnfixedItemInfo = true;
    // Draws made today are read back and not rolled again, so the slots keep their characters when
    // the records are loaded anew. Older ones are replaced.
    if (!IsToday(_lastUnfixedDateTimeString)) return RegisterUnfixedInfo();
    _dicUnfixedData.clear();
    const Json drawn = Json::ParseOrNull(_unfixedDataString);
    for (const auto& [key, actorId] : drawn.members())
        if (int slot = 0; ParseNumber(key, slot)) _dicUnfixedData[slot] = actorId.ToText();
}

void DailyShopData::RegisterUnfixedInfo() {
    // The draws of the day leave no trace: neither in a reward that is being revealed, nor in what chance brings next.
    DropManager& drops = DropManager::instance();
    // Saves the current draws and empties them in one step, so that the draws below start without
    // those of a reward.
    const LobbyDraws drawsBefore = std::exchange(drops.lobbyDraws, {});
    const std::string randomBefore = Random::global().State();
    // Whom the day offers by name is not drawn while there is somebody else.
    for (int slot = 0; slot <= ShopSlotMax; ++slot)
        if (const DailyShopSlotInfo* offer = GetTodayShopData(slot);
            offer && offer->tp == "fp" && PlayerData::instance().ContainsActor(offer->vl))
            drops.lobbyDraws.listDroppedPowerPointId.push_back(offer->vl);
    // Emptied before the loop, so that CheckDuplicate meets only draws of this round and none of
    // yesterday.
    _dicUnfixedData.clear();
    Json drawn = Json::Object();
    for (int slot = 0; slot <= ShopSlotMax; ++slot) {
        const DailyShopSlotInfo* offer = GetTodayShopData(slot);
        if (!offer || (offer->tp != "uch" && offer->tp != "upn" && offer->tp != "uph")) continue;
        std::string actorId = DrawFor(*offer);
        // If slots 3 and 5 are both "upn" and draw the same character, slot 3 keeps him and slot 5
        // becomes empty. The empty id is registered as well, so the slot stays without anybody
        // when the draws are read back.
        if (CheckDuplicate(*offer, actorId)) actorId.clear();
        drawn[std::to_string(slot)] = actorId;
        _dicUnfixedData[slot] = std::move(actorId);
    }
    drops.lobbyDraws = drawsBefore;
    Random::global().SetState(randomBefore);
    PlayFabApiManager::instance().RequestRegisterDailyShopUnfixedInfo(drawn.Dump());
}

std::string DailyShopData::DrawFor(const DailyShopSlotInfo& offer) const {
    int seed = 0;
    ParseNumber(offer.vl, seed);
    // The seed comes from the offer, so the draw depends on it and on the state the draw functions
    // read, not on earlier chance. RegisterUnfixedInfo puts the former random state back
    // afterwards.
    Random::global().SetSeed(std::uint64_t(seed));
    DropManager& drops = DropManager::instance();
    if (offer.tp == "uch") return drops.GetGachaCharacterId(false, false, 1, true);
    // The third argument is the grade: 0 for "upn", 1 for "uph".
    return drops.GetGachaPowerPointId(false, false, offer.tp == "upn" ? 0 : 1, true);
}

/// The same is not offered twice on one day.
bool DailyShopData::CheckDuplicate(const DailyShopSlotInfo& offer, const std::string& actorId) {
    // A drawn character is compared with slots that name one outright, a drawn point with slots
    // that name whose points they sell. A character and his points may therefore be offered on the
    // same day.
    const std::string fixedType = offer.tp == "uch" ? "fc" : "fp";
    for (int slot = 0; slot <= ShopSlotMax; ++slot) {
        const DailyShopSlotInfo* other = slot == offer.sl ? nullptr : GetTodayShopData(slot);
        if (!other) continue;
        if (other->tp == fixedType && other->vl == actorId) return true;
        // Slots that come later in the round are not in the map yet, so of two equal draws the
        // earlier slot wins. Only slots of the same type are compared here.
        const auto drawn = _dicUnfixedData.find(slot);
        if (other->tp == offer.tp && drawn != _dicUnfixedData.end() && drawn->second == actorId) return true;
    }
    return false;
}
