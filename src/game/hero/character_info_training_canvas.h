#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/countdown.h"
#include "game/account/currency_data.h"
#include "game/basics/widgets/count_down_number.h"
#include "game/hero/character_info_page.h"

class OrbFill;
class PriceButton;
class Text;
class TweenAnimation;

/// The page on which a character trains: once a day for gold, then once for diamonds.
class CharacterInfoTrainingCanvas final : public SceneInstance<CharacterInfoTrainingCanvas, CharacterInfoPage> {
public:
    static constexpr int TrainingMax = 10000;

    static void Describe(Fields& fields);

    Ref<SceneObject> trainingTextTransform;
    Ref<OrbFill> percentOrbFill;
    Ref<Text> trainingPercentValueText;
    Ref<TweenAnimation> percentValueTweenAnimation;
    Ref<Text> addPercentValueText;
    Ref<Text> hpValueText;
    Ref<TweenAnimation> hpValueTweenAnimation;
    Ref<Text> attackValueText;
    Ref<TweenAnimation> attackValueTweenAnimation;
    Ref<PriceButton> priceButton;
    Ref<Text> remainTimeText;

    /// What can be done today: the training for gold, the one for diamonds, nothing.
    enum eTraining { Gold, Diamond, None };
    static eTraining GetTraining();
    static CurrencyData::eCurrencyType GetCurrencyType(eTraining training);
    static int GetPrice(eTraining training);
    /// What his next training brings.
    static std::string TellGain(const CharacterData& hero);

    void RefreshInfo() override { RefreshInfo(false); }
    /// Without `ignoreResetFillGauge` the orb fills from its bottom.
    void RefreshInfo(bool ignoreResetFillGauge);
    void OnClickTrainingTextButton();
    void OnClickTrainingButton();

    void OnUpdate() override;

private:
    /// The second training of a day counts several times.
    static int GainFactor(eTraining training);
    int RollGain(eTraining training) const;
    void Train(eTraining training);
    Routine TrainingProcess(int gain);

    void RefreshRemainTime();
    void ShowTrainingValue(int value);
    void ShowBonuses(int value);

    eTraining _training = None;  // as shown
    Countdown _countdown;
    CountDownNumber _gain;
};
