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
    fields.Add<&H::stayChoice, &H::leadChoice, &H::goText, &H::plainText, &H::growText, &H::OnClickStay,
               &H::OnClickLead, &H::OnClickGo, &H::OnClickGrow>();
}

void HeroChoices::Ask(Question question) {
    _question = std::move(question);
    Choose(_question.isLeadBest ? _question.leads : _question.stays);
}

void HeroChoices::Choose(const std::string& actorId) {
    _chosen = actorId;
    stayChoice->Show(_question.stays, actorId == _question.stays);
    leadChoice->Show(_question.leads, actorId == _question.leads);
    const Way way = _question.findWay(actorId);
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const LevelsInReach levels = way.isRoad && hero ? LevelsInReach::BeforeWalk(*hero) : LevelsInReach();
    const bool canGrow = levels.price > 0;
    goText->object().parent()->SetActive(!canGrow);
    for (const Ref<Text>& text : {plainText, growText}) text->object().parent()->SetActive(canGrow);
    for (const Ref<Text>& text : {goText, plainText}) SetLocalizedText(text, way.words);
    SetLocalizedText(growText, GetString("GameUI_HeroToLevel", CharacterData::GetLowNameByActorId(actorId), levels.last,
                                         levels.price));
}
