#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/basics/screens/lobby_screen.h"

class CurrencySmallInfo;
class DailyPackageInfo;
class DailyShopMainInfo;
class DailyShopMajorInfo;
class DailyShopMinorInfo;
class DiaListItem;
class GoldListItem;
class LevelPackageInfo;
class PriceButton;
class ReturnScrollItem;
class Text;
class Toggle;
struct DailyShopSlotInfo;
struct PracticeOffer;
struct ShopBoxTableData;

/// The shop. Each of its parts sells something of its own; they are anew whenever it is shown.
class CashShopCanvas final : public SceneInstance<CashShopCanvas, LobbyScreen> {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    Ref<LevelPackageInfo> levelPackageInfo;
    Ref<DailyPackageInfo> dailyPackageInfo;
    Ref<DailyShopMainInfo> dailyShopMainInfo;
    Ref<DailyShopMajorInfo> dailyShopMajorInfo;
    Ref<DailyShopMinorInfo> dailyShopMinorInfo;

    Ref<Text> characterBoxNameText;
    Ref<Text> characterBoxAddText;
    Ref<Text> characterBoxChanceText;  ///< how likely somebody new is in it
    Ref<PriceButton> characterBoxPrice;
    Ref<SceneObject> equipBoxRectObject;
    Ref<Text> equipBox1NameText;
    Ref<Text> equipBox1AddText;
    Ref<PriceButton> equipBox1Price;
    Ref<Text> equipBox8NameText;
    Ref<Text> equipBox8AddText;
    Ref<PriceButton> equipBox8Price;
    std::vector<Ref<DiaListItem>> diaListItemList;
    std::vector<Ref<GoldListItem>> goldListItemList;
    std::vector<Ref<ReturnScrollItem>> returnScrollItemList;
    Ref<SceneObject> returnScrollRectObject;
    Ref<SceneObject> boxesObject;
    Ref<SceneObject> todayObject;
    Ref<Toggle> boxesTab;
    Ref<Toggle> todayTab;
    Ref<SceneObject> moneyTabObject;  ///< what costs money; not where there is no store to pay at
    Ref<SceneObject> diaPacksObject;
    Ref<SceneObject> goldHomeObject;     ///< the way home calls: nothing is left to do here
    Ref<SceneObject> pearlSourceObject;  ///< says there where Pearls come from
    Ref<SceneObject> termsGroupObject;   ///< the way to the terms of service, for Korean players

    void RefreshInfo();
    void RefreshDailyShopInfo();

    static const ShopBoxTableData& CharacterBox();
    static std::string TellOddsOfCharacterBox();
    /// The player has the Pearls for a box with characters.
    static bool CanPayCharacterBox();
    /// He does, and is so new that he may not know what they are for.
    static bool IsBoxForBeginner();
    /// Each return of the first evenings brings one box or chest. What else there is waits for the next one.
    static bool HasBeginnerHadHisGift();
    /// He does, and has not just opened one as a beginner.
    static bool IsCharacterBoxDue();
    /// After his last box a beginner would look for what else he is to do here.
    static bool IsEmptyForHim();
    /// He has what he was called to, or there is nothing else: a box that has been opened leads home.
    static bool LeadsHome();

    /// For whoever has followed a sign: the gift of the day comes with that touch, unless a first box goes before it.
    static void TakeGiftIfShown();
    /// For whoever was called here: a beginner is asked at once whether he buys a box.
    static void ShowForBox();
    /// Asks anybody.
    static void ShowForCharacterBox();
    /// Over whatever is shown.
    static void OfferCharacterBox();
    /// For whoever saves to meet that hero once more.
    static void ShowForMeeting(const std::string& actorId);
    /// For whoever lacks practice for his next level: a shelf of today, else a box, which has some for the leader.
    static void ShowForPractice(const std::string& actorId);
    static PracticeOffer FindPractice(const std::string& actorId);
    /// Whoever came for it is back at his level, or at his next Mastery. False for everybody else.
    bool OnTaught(const std::string& actorId);

    void OnClickCharacterBox() { OfferCharacterBox(); }
    void OnClickEquipBox1() { OpenEquipBox(true); }
    void OnClickEquipBox8() { OpenEquipBox(false); }
    void OnClickTermsButton();

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void OnOpened() override;
    static bool IsGiftNext();
    static const ShopBoxTableData& EquipBox(bool miniBox);
    void OpenEquipBox(bool miniBox);
    static void ShowOffer(const DailyShopSlotInfo* offer);

    std::string _learner;       // came to grow
    bool _isForOneBox = false;  // that the Landing has offered
};
