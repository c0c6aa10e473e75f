/*
 * Puts a question about two heroes on screen and keeps it for the buttons. Ask stores the question
 * first, since Show reads it for either side and calls its findWay for the words; a later touch
 * hands the choice to its answer.
 */
#include "game/hero/hero_choices.h"

#include <utility>

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/hero/hero_choice.h"

void HeroChoices::Describe(Fields& fields) {
    using H = HeroChoices;
    fields.Add<&H::stayChoice, &H::leadChoice, &H::stayGrowText, &H::leadGrowText, &H::OnClickStay, &H::OnClickLead,
               &H::OnClickStayGrow, &H::OnClickLeadGrow>();
}

void HeroChoices::Ask(Question question) {
    _question = std::move(question);
    Show(_question.stays, *stayChoice, *stayGrowText);
    Show(_question.leads, *leadChoice, *leadGrowText);
}

bool HeroChoices::OffersLevels() const {
    return stayGrowText->object().parent()->activeSelf() || leadGrowText->object().parent()->activeSelf();
}

void HeroChoices::Show(const std::string& actorId, HeroChoice& choice, Text& growText) const {
    const Way way = _question.findWay(actorId);
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const LevelsInReach levels = way.isRoad && hero ? LevelsInReach::BeforeWalk(*hero) : LevelsInReach();
    // The levels and their price stand in one place at a time: on the hero's own button if his way
    // includes them, else in the row below, which goes if the price is 0.
    const bool areIncluded = way.withLevels && levels.price > 0;
    choice.Show(actorId, areIncluded ? GetString("GameUI_WithLevelFor", levels.last, levels.price) : way.words,
                _question.isLeadAdvised && actorId == _question.leads);
    // The text's parent is the button itself; OffersLevels reads this same switch.
    growText.object().parent()->SetActive(levels.price > 0 && !areIncluded);
    SetLocalizedText(&growText, GetString("GameUI_HeroToLevel", CharacterData::GetLowNameByActorId(actorId),
                                          levels.last, levels.price));
}
