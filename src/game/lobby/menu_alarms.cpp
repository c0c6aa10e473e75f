// The badges of the menu: what there is to do behind each of its buttons.

#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/mail_data.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/hero/growth_step.h"
#include "game/hero/page_gain.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/introductions.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"

namespace {

template <class Condition>
bool IsAnyCharacter(Condition condition) {
    const std::vector<CharacterDataPtr>& characters = PlayerData::instance().listCharacterData;
    return std::any_of(characters.begin(), characters.end(), [&](const auto& one) { return condition(*one); });
}

/// Whoever comes back wants to walk: what only has to be taken calls when he is home again.
bool WaitsForItsTurn(DotMainMenuCanvas::eButtonType button) {
    using D = DotMainMenuCanvas;
    if ((button == D::Shop || button == D::Mail) && !StageDataManager::HasWalkedToday()) return true;
    if (button == D::Shop)  // what it gives away comes with the letters
        return !Introductions::MayCall(Introductions::Shop) || (D::IsAlarmMail() && !WaitsForItsTurn(D::Mail));
    if (button == D::Research) return !Introductions::MayCall(Introductions::Almanac);
    if (button == D::Character)
        return (D::IsAlarmCharacter() || D::IsAnyLevelForSale()) && !IsAnyCharacter(&GrowthStep::Calls);
    return button == D::Mail && (CashShopCanvas::HasBeginnerHadHisGift() || !MailData::instance().IsWorthAVisit() ||
                                 !Introductions::MayCall(Introductions::Letters));
}

/// Its mark is shown on this visit, however much he has followed: the next one introduces something else.
bool IsIntroduced(DotMainMenuCanvas::eButtonType button) {
    using D = DotMainMenuCanvas;
    return (button == D::Mail && Introductions::IsNew(Introductions::Letters)) ||
           (button == D::Shop && Introductions::IsNew(Introductions::Shop)) ||
           (button == D::Research && Introductions::IsNew(Introductions::Almanac));
}

}  // namespace

bool DotMainMenuCanvas::IsAlarmCashShop() {
    return DailyShopData::instance().IsFreeItemWaiting() ||
           (CurrencyData::instance().dailyDiaRemainCount > 0 && !PlayerData::instance().sharedDailyPackageOpened);
}

bool DotMainMenuCanvas::IsAlarmCharacter() {
    return IsAnyCharacter([](const CharacterData& character) { return character.IsAlarmState(); }) ||
           PowerLevelCost::Of(PlayerData::instance().mainCharacterId).CanBreak();
}

bool DotMainMenuCanvas::IsPlusAlarmCharacter() {
    return IsAnyCharacter([](const CharacterData& character) { return character.IsPlusAlarmState(); });
}

bool DotMainMenuCanvas::IsTutorialPlusAlarmCharacter() {
    return !IsAnyCharacter([](const CharacterData& character) { return character.powerLevel > 1; }) &&
           IsPlusAlarmCharacter();
}

bool DotMainMenuCanvas::IsAnyLevelForSale() {
    return IsAnyCharacter([](const CharacterData& one) { return PowerLevelCost::Of(one.actorId).IsLevelForSale(); });
}

/// Neither now, nor after all that he has followed on this visit.
bool DotMainMenuCanvas::IsQuiet(eButtonType button) {
    return WaitsForItsTurn(button) || (!IsIntroduced(button) && VisitCalls::instance().LetsWait(button));
}

bool DotMainMenuCanvas::IsAlarmResearch() {
    return ContentsManager::IsKnown(ContentsManager::Research) && PageGain::Calls();
}

bool DotMainMenuCanvas::IsAlarmMail() {
    return MailData::instance().GetReceivableMailPresentCount() > 0;
}

bool DotMainMenuCanvas::AreLettersCalling() {
    return IsAlarmMail() && !IsQuiet(Mail);
}

bool DotMainMenuCanvas::IsAlarmBalance() {
    return PlayerData::instance().balancePp > 0 && PlayerData::instance().balancePpAlarmState &&
           ContentsManager::IsKnown(ContentsManager::Balance);
}

void DotMainMenuCanvas::RefreshAlarmObject(eButtonType button, bool isAlarm, bool refreshLobbyAlarm) {
    if (Exists()) {
        const Ref<SceneObject>& holder = instance().alarmRootTransformList[button];
        isAlarm ? AlarmObject::Show(holder) : AlarmObject::Hide(holder);
        instance()._alarmsChanged = true;
    }
    if (refreshLobbyAlarm && LobbyCanvas::Exists()) LobbyCanvas::instance().RefreshAlarmObject(button, isAlarm);
}

void DotMainMenuCanvas::RefreshCashShopAlarmObject(bool refreshLobbyAlarm) {
    RefreshAlarmObject(Shop, IsAlarmCashShop(), refreshLobbyAlarm);
}

void DotMainMenuCanvas::RefreshResearchAlarmObject(bool refreshLobbyAlarm) {
    RefreshAlarmObject(Research, IsAlarmResearch(), refreshLobbyAlarm);
}

void DotMainMenuCanvas::RefreshMailAlarmObject(bool refreshLobbyAlarm) {
    RefreshAlarmObject(Mail, IsAlarmMail(), refreshLobbyAlarm);
}

void DotMainMenuCanvas::RefreshBalanceAlarmObject(bool refreshLobbyAlarm) {
    RefreshAlarmObject(Balance, IsAlarmBalance(), refreshLobbyAlarm);
}

/// One of three: how to grow for the first time, what is new, or what could be done.
void DotMainMenuCanvas::RefreshCharacterAlarmObject(bool refreshLobbyAlarm) {
    const bool tutorial = IsTutorialPlusAlarmCharacter();
    const bool isAlarm = !tutorial && IsAlarmCharacter();
    RefreshAlarmObject(Character, isAlarm, refreshLobbyAlarm);
    if (!Exists()) return;
    if (tutorial) AlarmObject::ShowTutorialPlusAlarm(instance().alarmRootTransformList[Character]);
    instance()._reserveCharacterPlusAlarm = !tutorial && !isAlarm && IsPlusAlarmCharacter();
}

/// What helps him grow, gifts, and a page of the Almanac, which costs less than a level and is worth most to whoever
/// reads it at once. Scales have a dot, and their turn comes.
void DotMainMenuCanvas::CallForOneThing() {
    bool isCalled = false;
    for (const eButtonType button : {Character, Mail, Shop, Research, Balance}) {
        const Ref<SceneObject>& holder = alarmRootTransformList[button];
        if (!AlarmObject::IsShown(*holder)) continue;
        const bool isQuiet = IsQuiet(button);
        AlarmObject::SetWaiting(holder, isQuiet || (isCalled && button == Balance));
        isCalled |= !isQuiet;
    }
}
