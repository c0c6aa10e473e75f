/*
 * Runs the daily training of a character, from the price on the button to the animated result. The
 * state of the day decides between gold, diamonds and nothing, and with it the currency, price and
 * gain. A confirmed training rolls its gain here, sends it to the server and, once answered, plays
 * a timed routine behind an input lock. The per-frame update does the counting for that routine,
 * runs the countdown, and refreshes the page when the state of the day no longer matches what is
 * shown.
 */
#include "game/hero/character_info_training_canvas.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/orb_fill.h"
#include "game/showcase/hero_score.h"

namespace {

constexpr int kNeededTranscendLevel = 2;
constexpr Color kFullPercentColor{0.937f, 0.937f, 0.298f};
constexpr Color kDone{0.5f, 0.5f, 0.5f};

/// Only who has done all of it reads 100%.
std::string Percent(const char* format, int training) {
    // Integer division rounds down: 9999 of 10000 reads 99%, and a gain of 50 reads 0%.
    return FormatText(format, {training * 100 / CharacterInfoTrainingCanvas::TrainingMax});
}

/// If he had trained so much.
HeroScore ScoreAt(CharacterData hero, int training) {
    // The hero was passed by value, so the real one keeps his training.
    hero.trainingValue = training;
    return HeroScore::Of(hero);
}

}  // namespace

void CharacterInfoTrainingCanvas::Describe(Fields& fields) {
    CharacterInfoPage::Describe(fields);
    using C = CharacterInfoTrainingCanvas;
    fields.Add<&C::trainingTextTransform, &C::percentOrbFill, &C::trainingPercentValueText,
               &C::percentValueTweenAnimation, &C::addPercentValueText, &C::hpValueText, &C::hpValueTweenAnimation,
               &C::attackValueText, &C::attackValueTweenAnimation, &C::priceButton, &C::remainTimeText,
               &C::OnClickTrainingTextButton, &C::OnClickTrainingButton>();
}

// Gold comes first: whether the diamond training is done isn't even looked at until the gold one
// is.
CharacterInfoTrainingCanvas::eTraining CharacterInfoTrainingCanvas::GetTraining() {
    const PlayerData& player = PlayerData::instance();
    if (!player.dailyTrainingGoldCompleted) return Gold;
    return player.dailyTrainingDiaCompleted ? None : Diamond;
}

CurrencyData::eCurrencyType CharacterInfoTrainingCanvas::GetCurrencyType(eTraining training) {
    // None falls to diamonds as well, so a finished day keeps showing the price of its last
    // training.
    return training == Gold ? CurrencyData::Gold : CurrencyData::Diamond;
}

int CharacterInfoTrainingCanvas::GetPrice(eTraining training) {
    auto& constants = BattleInstanceManager::instance();
    return training == Gold ? PlayerData::instance().GoldOfToday(constants.GetCachedGlobalConstantInt("TrainingGold"))
                            : constants.GetCachedGlobalConstantInt("TrainingDiamond");
}

int CharacterInfoTrainingCanvas::GainFactor(eTraining training) {
    return training == Gold ? 1 : BattleInstanceManager::instance().GetCachedGlobalConstantInt("TrainingMulti");
}

// ---- What is shown

void CharacterInfoTrainingCanvas::RefreshInfo(bool ignoreResetFillGauge) {
    addPercentValueText->object().SetActive(false);
    // Set before the early return. FindCharacter stores a character even when his mastery is too
    // low, and OnUpdate would then find a difference and refresh again on every frame.
    _training = GetTraining();
    if (!FindCharacter(kNeededTranscendLevel)) return;
    if (!ignoreResetFillGauge) percentOrbFill->ResetFill();
    ShowTrainingValue(_characterData->trainingValue);
    ShowBonuses(_characterData->trainingValue);
    RefreshRemainTime();
    if (_characterData->trainingValue >= TrainingMax) return priceButton->ShowMax();
    priceButton->Show(GetCurrencyType(_training), GetPrice(_training), _training == None);
    priceButton->ShowGain(TellGain(*_characterData));
}

// Static and given its hero, so it looks up the row itself instead of using the page's, and works
// without the page having been refreshed.
std::string CharacterInfoTrainingCanvas::TellGain(const CharacterData& hero) {
    const ActorTableData& row = *TableDataManager::instance().FindActorTableData(hero.actorId);
    // Reckons with the middle of the range, capped by what is left. For a range of 100 to 200 that
    // is 150, but only 80 at a training of 9920. The factor follows after the cap, in the same
    // order as in RollGain.
    const float usual = std::min(float(row.trainingMin + row.trainingMax) / 2, float(TrainingMax - hero.trainingValue));
    const int points = int(usual * float(GainFactor(GetTraining())));
    const HeroGrowth growth{HeroScore::Of(hero), ScoreAt(hero, hero.trainingValue + points)};
    return growth.TellAboutAttack();
}

void CharacterInfoTrainingCanvas::RefreshRemainTime() {
    const PlayerData& player = PlayerData::instance();
    const bool waits = _training != Gold && _characterData->trainingValue < TrainingMax;
    remainTimeText->object().SetActive(waits);
    remainTimeText->color = _training == None ? kDone : Color();
    // With the gold training done the countdown runs to the gold reset, with both done to the
    // diamond reset. It gets 0 when gold can be trained now or the hero is at the maximum.
    _countdown.Start(!waits              ? 0
                     : _training == None ? player.dailyTrainingDiaResetTime
                                         : player.dailyTrainingGoldResetTime);
}

void CharacterInfoTrainingCanvas::ShowTrainingValue(int value) {
    percentOrbFill->Fill = float(value) / TrainingMax;
    trainingPercentValueText->text = Percent("{0}%", value);
    trainingPercentValueText->color = value >= TrainingMax ? kFullPercentColor : Color();
}

void CharacterInfoTrainingCanvas::ShowBonuses(int value) {
    // Subtracting the score without training leaves only the share that training has in it.
    const HeroScore gained = ScoreAt(*_characterData, value) - ScoreAt(*_characterData, 0);
    hpValueText->text = '+' + gained.HpText();
    attackValueText->text = '+' + gained.AttackText();
}

void CharacterInfoTrainingCanvas::OnUpdate() {
    if (_countdown.IsRunning()) _countdown.Update(remainTimeText);
    if (_gain.Update()) {
        const int left = _gain.left();
        // The character already holds the new total here, so the part not yet counted is taken
        // off. With a gain of 200 that led to 3000, the orb goes from 2800 to 3000 while the added
        // percentage falls from 2% to 0%.
        ShowTrainingValue(_characterData->trainingValue - left);
        addPercentValueText->text = Percent("+{0}%", left);
        addPercentValueText->object().SetActive(left > 0);
    }
    // A new day.
    const bool isPresenting = CharacterInfoCanvas::instance().inputLockObject->activeSelf();
    // A completed training changes the state of the day too. The lock keeps that from refreshing
    // the page in the middle of the presentation, which does it itself near its end. Before a
    // character has been found there is nothing to refresh.
    if (_characterData && !isPresenting && GetTraining() != _training) RefreshInfo(true);
}

void CharacterInfoTrainingCanvas::OnClickTrainingTextButton() {
    ShowExplanation(GetString("GameUI_TrainingMore"), trainingTextTransform);
}

// ---- Training

void CharacterInfoTrainingCanvas::OnClickTrainingButton() {
    if (_characterData->trainingValue >= TrainingMax) return ShowToast("GameUI_MaxTrainingToast");
    // Asked anew rather than taken from _training, and handed on to Train, which checks that it
    // still holds when the player confirms.
    const eTraining training = GetTraining();
    if (training == None) return ShowToast("GameUI_NoMoreTraining");
    if (!CheckCurrency(GetCurrencyType(training), GetPrice(training))) return;
    AskToSpendFor("HeroUI_TabTraining",
                  GetString(training == Gold ? "GameUI_ConfirmTraining" : "GameUI_ConfirmTrainingSecond") + "\n" +
                      TellGain(*_characterData),
                  "HeroUI_Train", GetCurrencyType(training), GetPrice(training),
                  Bind([this, training] { Train(training); }));
}

/// The second one may go beyond what is left to gain.
int CharacterInfoTrainingCanvas::RollGain(eTraining training) const {
    const int rolled = Random::global().Between(_actorTableData->trainingMin, _actorTableData->trainingMax);
    // Capped before it is multiplied: at 9900 a roll of 180 becomes 100, and a factor of 3 makes
    // it 300.
    const int gain = std::min(rolled, TrainingMax - _characterData->trainingValue);
    return gain * GainFactor(training);
}

void CharacterInfoTrainingCanvas::Train(eTraining training) {
    // A new day has begun over the question, and with it another price.
    if (training != GetTraining()) {
        // The open question names the old price, so it goes before the click is handled again from
        // the start.
        CloseSpendQuestion();
        return OnClickTrainingButton();
    }
    // The gain is settled before the request and captured, so the number presented is the one that
    // was sent.
    const int gain = RollGain(training), price = GetPrice(training);
    PlayFabApiManager::instance().RequestCharacterTraining(
        _characterData, gain, training == Gold ? price : 0, training == Gold ? 0 : price, Bind([this, gain] {
            CloseSpendQuestion();
            CharacterInfoCanvas::instance().currencySmallInfo->RefreshInfo();
            Run(TrainingProcess(gain));
        }));
}

// The steps last 3.6 seconds in all, with input locked from the first to the last. A new exit in
// between would have to release the lock as well.
Routine CharacterInfoTrainingCanvas::TrainingProcess(int gain) {
    constexpr float kCountSeconds = 0.6f;
    const Ref<SceneObject> lock = CharacterInfoCanvas::instance().inputLockObject;
    lock->SetActive(true);
    priceButton->object().SetActive(false);
    remainTimeText->object().SetActive(false);
    addPercentValueText->text = Percent("+{0}%", gain);
    addPercentValueText->object().SetActive(true);
    co_await Seconds(0.7f);
    // Only starts the counter; OnUpdate moves it. The wait after it uses the same constant, so the
    // tween starts when the count is over.
    _gain.Start(float(gain), kCountSeconds);
    co_await Seconds(kCountSeconds);
    percentValueTweenAnimation->Restart();
    CharacterListCanvas::instance().Cheer();
    co_await Seconds(0.5f);
    // Until now the bonuses still showed the values from before the training.
    ShowBonuses(_characterData->trainingValue);
    hpValueTweenAnimation->Restart();
    attackValueTweenAnimation->Restart();
    SoundManager::instance().PlaySFX("Number");
    co_await Seconds(0.8f);
    // Takes over the new state of the day before the lock opens, so OnUpdate sees no difference;
    // the orb isn't reset, as it already stands at the right value.
    RefreshInfo(true);
    ShowToast("GameUI_TrainingDone");
    co_await Seconds(1);
    lock->SetActive(false);
}
