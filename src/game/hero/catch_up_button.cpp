/*
 * Offers a hero who lags behind all the levels within his reach at once. Show works out the target
 * level and its price and keeps both; OnClick holds them against the hero as he is by then, and
 * against the purse, before it buys.
 */
#include "game/hero/catch_up_button.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/power_level_cost.h"

void CatchUpButton::Describe(Fields& fields) {
    fields.Add<&CatchUpButton::priceButton, &CatchUpButton::levelText, &CatchUpButton::OnClick>();
}

bool CatchUpButton::Show(const std::string& actorId, Action then) {
    _actorId = actorId;
    _then = std::move(then);
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const LevelsInReach offered = hero ? LevelsInReach::NextTowardsTheBest(*hero) : LevelsInReach();
    const bool isBehind = hero && offered.last > hero->powerLevel;
    object().SetActive(isBehind);
    if (!isBehind) return false;
    _level = offered.last, _price = offered.price;
    SetLocalizedText(levelText, GetString("HeroUI_LevelTo", hero->powerLevel, _level));
    priceButton->Show(CurrencyData::Gold, _price);
    return true;
}

void CatchUpButton::OnClick() {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(_actorId);
    if (!hero || _level <= hero->powerLevel || !CheckCurrency(CurrencyData::Gold, _price)) return;
    // Sets _level to 0 before the purchase begins, so a second touch fails the check above until
    // Show makes a new offer.
    BuyLevels(hero, std::exchange(_level, 0), Bind([this] {
                  SoundManager::instance().PlaySFX("Number");
                  AccountNews::heroesChanged();
                  // Calls a copy, because the action may lead to Show, which replaces _then while
                  // it is still running.
                  if (const Action then = _then) then();
              }));
}
