#pragma once
#include "game/lobby/growth_offer.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/test_scene_testing.h"

/// What a sensible player does between two runs: takes the gifts, opens boxes, practises with whoever walks, buys
/// levels and puts on the best tools.
class Upkeep {
public:
    explicit Upkeep(TestScene& scene) : _scene(scene) {}
    /// Answers how many levels were bought.
    int Do();

    bool mayChangeLeader = true;                        ///< for who has outgrown the one who walks
    int triedToSharpen = 0, errands = 0, balanced = 0;  ///< so far

private:
    using Sender = std::function<void(std::function<void()> booked)>;
    /// False when the back end did not agree in time.
    bool Send(const Sender& request);
    int TakeOffers();
    void TakeMails();
    void TakeGiftOfTheDay();
    void OpenBoxes();
    void BuyPractice();
    void BuyPractice(const DailyShopSlotInfo& offer, const std::string& actorId);
    void BuyMastery();
    /// Of others than who walks only as long as they cost little.
    int BuyLevels(const std::string& actorId);
    void ReadAlmanac();
    void WearTools();
    void SharpenTools();
    void SellTools();
    void TakeErrand();
    void GrowBeyondLevels();
    void ChooseLeader();

    TestScene& _scene;
};
