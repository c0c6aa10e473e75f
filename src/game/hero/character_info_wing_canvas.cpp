/*
 * Shows the wings of a character and sells a new look, new powers or both for diamonds. A press on
 * a change button passes a currency check and a question before RequestChangeWing draws the result
 * and sends it to the back end. The answer starts ChangeWingProcess, which plays the effect, swaps
 * the model behind a dark screen and refreshes the page. eChangeType is the index of prices, texts
 * and buttons alike, and eStatsType that of the powers, so both enums must keep the order of those
 * lists.
 */
#include "game/hero/character_info_wing_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/wing_rolls.h"
#include "game/showcase/confirm_frame.h"

namespace {

constexpr int kNeededTranscendLevel = 3;

// The price id names a global constant; the other two name strings, for the question before buying
// and for the explanation.
struct ChangeTexts {
    const char* priceId;
    const char* confirmId;
    const char* moreId;
};
// Indexed by eChangeType: LookAndOptions is 0, Look 1 and Options 2.
constexpr ChangeTexts kChanges[] = {
    {"WingsChange", "GameUI_ChangeWingsConfirm", "GameUI_ChangeWingsMore"},
    {"WingsLook", "GameUI_ChangeWingsLookConfirm", "GameUI_ChangeWingsLookMore"},
    {"WingsAbility", "GameUI_ChangeWingsOptionsConfirm", "GameUI_ChangeWingsOptionsMore"},
};
// Indexed by eStatsType, from AttackSpeed to SpGain.
constexpr const char* kStatMore[] = {"GameUI_WingsAttackSpeedMore", "GameUI_WingsCriticalChanceMore",
                                     "GameUI_WingsCriticalDamageMore", "GameUI_WingsSpGainMore"};

/// In percent. The last power counts in hundredths of the ultimate already.
std::string ValueText(const WingPowerTableData& row) {
    // A value1 of 0.125 reads 12.5% for attack speed, while for SpGain it takes a value1 of 12.5
    // to read the same.
    return FormatText("{0:0.##}%", {row.wingType == CharacterInfoWingCanvas::SpGain ? row.value1 : row.value1 * 100});
}

}  // namespace

void CharacterInfoWingCanvas::Describe(Fields& fields) {
    CharacterInfoPage::Describe(fields);
    using C = CharacterInfoWingCanvas;
    fields.Add<&C::wingOptionTextTransform, &C::noWingGroupObject, &C::wingStatusGroupObject, &C::statsGroupObjectList,
               &C::statsValueTextList, &C::switchGroupObject, &C::hideSwitch, &C::changeWingText,
               &C::changeTextTransformList, &C::priceButtonList, &C::effectPrefab, &C::OnClickChangeButton,
               &C::OnClickChangeTextButton, &C::OnClickWingOptionTextButton, &C::OnClickStatsTextButton,
               &C::OnSwitchOnHide, &C::OnSwitchOffHide>();
}

// The button, the question and the request all take their price from here, so what is shown is
// also what is sent.
int CharacterInfoWingCanvas::GetPrice(eChangeType changeType) {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt(kChanges[changeType].priceId);
}

// ---- What is shown

void CharacterInfoWingCanvas::RefreshInfo() {
    // Without a character that FindCharacter accepts for this level the page stays as it was,
    // since everything below reads _characterData.
    if (!FindCharacter(kNeededTranscendLevel)) return;
    const bool hasWing = _characterData->HasWing();
    noWingGroupObject->SetActive(!hasWing);
    wingStatusGroupObject->SetActive(hasWing);
    switchGroupObject->SetActive(hasWing);
    if (hasWing) RefreshStats();
    // Stored before the flip: if the switch reports the flip through HideWing, the states are
    // equal by then and no request goes out.
    _hideState = _characterData->wingHide;
    if (hideSwitch->isOn != _hideState) hideSwitch->Flip();
    SetLocalizedText(changeWingText, GetString(hasWing ? "GameUI_ChangeWings" : "GameUI_CreateWings"));
    // The last argument is true for Look and Options while there are no wings, the same case in
    // which OnClickChangeButton turns the press away.
    for (const eChangeType type : {LookAndOptions, Look, Options})
        priceButtonList[type]->Show(CurrencyData::Diamond, GetPrice(type), type != LookAndOptions && !hasWing);
}

void CharacterInfoWingCanvas::RefreshStats() {
    for (int type = 0; type < Amount; ++type) {
        const int grade = _characterData->listWingGradeId[std::size_t(type)];
        // A grade of 0 means that the wings lack this power, and its group is hidden.
        statsGroupObjectList[std::size_t(type)]->SetActive(grade > 0);
        const WingPowerTableData* row = TableDataManager::instance().FindWingPowerTableData(type, grade);
        if (row)
            SetLocalizedText(statsValueTextList[std::size_t(type)],
                             FormatText("<color=#{0}>{1} +{2}</color>",
                                        {row->colorDex, GetString(row->gradeName), ValueText(*row)}));
    }
}

// ---- New wings

void CharacterInfoWingCanvas::OnClickChangeButton(int changeType) {
    const auto type = eChangeType(changeType);
    const bool hasWing = _characterData->HasWing();
    // The first wings come from LookAndOptions alone; it is the same purchase as a full change,
    // under another question.
    if (type != LookAndOptions && !hasWing) return ShowToast("GameUI_WingsCreateFirst");
    if (!CheckCurrency(CurrencyData::Diamond, GetPrice(type))) return;
    AskToSpend("HeroUI_TabWings", hasWing ? kChanges[type].confirmId : "GameUI_CreateWingsConfirm", "SystemUI_Sew",
               CurrencyData::Diamond, GetPrice(type), Bind([this, type] { RequestChangeWing(type); }));
}

void CharacterInfoWingCanvas::RequestChangeWing(eChangeType changeType) {
    // Without wings 0 stands for the current look.
    const int current = _characterData->HasWing() ? _characterData->wingLookId : 0;
    // Options draws no look and keeps 0. Otherwise GetWingLookId gets the current look, and 0 from
    // it means that no other was found.
    int look = changeType == Options ? 0 : GetWingLookId(current);
    if (look == 0 && changeType == Look) return CloseSpendQuestion();  // there is no other one to pay for
    // The powers are still drawn here, so the purchase goes on with the old look: with look 7 worn
    // and 0 drawn, 7 is sent.
    if (look == 0 && changeType == LookAndOptions) look = current;
    // A change of look alone draws no powers and sends four zeros.
    const std::array<int, 4> grades = changeType == Look ? std::array<int, 4>{} : GetWingPowerId();
    // Begins to load the model while the request is under way; ChangeWingProcess asks for the same
    // address and waits for it.
    if (const WingLookTableData* row = TableDataManager::instance().FindWingLookTableData(look))
        AddressableAssetLoadManager::GetAddressableGameObject(row->prefabAddress);
    PlayFabApiManager::instance().RequestChangeWing(
        _characterData, changeType, look, grades[0], grades[1], grades[2], grades[3], GetPrice(changeType),
        Bind([this, changeType] {
            CloseSpendQuestion();
            CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
            Run(ChangeWingProcess(changeType));
        }));
}

// Input stays locked from the first step to the last, which takes 1.5 + 0.3 + 1 = 2.8 seconds on
// top of the loading.
Routine CharacterInfoWingCanvas::ChangeWingProcess(eChangeType changeType) {
    const Ref<SceneObject> lock = CharacterInfoCanvas::instance().inputLockObject;
    lock->SetActive(true);
    if (const WingLookTableData* row = TableDataManager::instance().FindWingLookTableData(_characterData->wingLookId)) {
        auto model = AddressableAssetLoadManager::GetAddressableGameObject(row->prefabAddress);
        // The effect starts only when the model is there, so that loading doesn't hold up the swap
        // below.
        co_await model;
    }
    PlayStageEffect(effectPrefab);
    co_await Seconds(1.5f);
    FadeCanvas::instance().FadeOut(0.3f, 0.85f, false);
    // As long as the fade takes, so the wings change when the screen is at its darkest.
    co_await Seconds(0.3f);
    // The character may have no cached actor, and new powers alone leave the model as it is.
    PlayerActor* actor = BattleInstanceManager::instance().GetCachedPlayerActor(_characterData->actorId);
    if (actor && changeType != Options) actor->RefreshWing();
    RefreshInfo();
    ShowToast("GameUI_WingsChangeDone");
    FadeCanvas::instance().FadeIn(1.5f);
    CharacterListCanvas::instance().Cheer();
    co_await Seconds(1);
    lock->SetActive(false);
}

/// The switch also tells what was set from here.
void CharacterInfoWingCanvas::HideWing(bool hide) {
    // Equal states end here, which also stops the echo of a flip made by RefreshInfo.
    if (hide == _hideState || !_characterData) return;
    // Set without waiting for the answer, so a repeated event sends nothing more.
    _hideState = hide;
    PlayFabApiManager::instance().RequestHideWing(
        _characterData, hide, [hide] { ShowToast(hide ? "GameUI_HideWingsOn" : "GameUI_HideWingsOff"); });
}

// ---- Explanations

void CharacterInfoWingCanvas::OnClickWingOptionTextButton() {
    ShowExplanation(GetString("GameUI_WingsOptionsMore"), wingOptionTextTransform);
}

void CharacterInfoWingCanvas::OnClickChangeTextButton(int changeType) {
    ShowExplanation(GetString(kChanges[changeType].moreId), changeTextTransformList[std::size_t(changeType)]);
}

void CharacterInfoWingCanvas::OnClickStatsTextButton(int statsType) {
    const int grade = _characterData->listWingGradeId[std::size_t(statsType)];
    const WingPowerTableData* row = TableDataManager::instance().FindWingPowerTableData(statsType, grade);
    // A power that the wings lack has no row to explain.
    if (!row) return;
    ShowExplanation(GetString(kStatMore[statsType]) + "\n\n" + GetGradeValueText(statsType),
                    statsGroupObjectList[std::size_t(statsType)]);
}

/// All grades of a power.
std::string CharacterInfoWingCanvas::GetGradeValueText(int wingType) {
    std::string text;
    for (const WingPowerTableData& row : TableDataManager::instance().wingPowerTable.dataArray) {
        if (row.wingType != wingType) continue;
        // The break goes before each grade but the first, so the text has none at its end.
        if (!text.empty()) text += '\n';
        text += GetString(row.gradeName) + ' ' + ValueText(row);
    }
    return text;
}
