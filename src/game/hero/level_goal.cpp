#include "game/hero/level_goal.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/power_level_cost.h"

void LevelGoal::Describe(Fields& fields) {
    fields.Add<&LevelGoal::wordsText, &LevelGoal::gauge>();
    fields.AddOptional<&LevelGoal::coin, &LevelGoal::keepText>();
}

bool LevelGoal::Show(const std::string& actorId, int gold) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    const PowerLevelCost cost = PowerLevelCost::Of(actorId);
    if (!character || cost.step == PowerLevelCost::Max) return false;
    const int level = character->powerLevel + 1;
    int have = gold, need = cost.price;
    std::string words = GetString("HeroUI_GoldToLevel", need - have, level);
    if (cost.step == PowerLevelCost::LimitBreak) {
        have = CurrencyData::instance().dia;
        words = GetString("HeroUI_LimitBreak");
    } else if (have >= need) {
        have = cost.havePp, need = cost.needPp;
        words = have >= need ? GetString("HeroUI_LevelReady", level)
                : have == 0  ? GetString("HeroUI_PracticeFromBoxes")  // nobody knows yet
                             : GetString("HeroUI_PracticeToLevel", have, need);
    }
    SetLocalizedText(wordsText, words);
    if (keepText) {
        keepText->object().parent()->SetActive(cost.breakAfter > 0);
        SetLocalizedText(keepText, GetString("HeroUI_KeepToLevel", cost.breakAfter, level + 1));
    }
    gauge->object().SetActive(true);
    if (coin) coin->SetActive(cost.step == PowerLevelCost::Level && gold < cost.price);
    gauge->SetValue(std::min(1.0f, float(have) / float(std::max(need, 1))));
    return true;
}
