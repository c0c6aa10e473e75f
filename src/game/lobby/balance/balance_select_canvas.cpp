/*
 * Lists the player's characters from the least practised to the best and lets one be picked.
 * RefreshGrid must sort before anything is selected, because OnClickListItem takes the last in the
 * list for the best. The choice reaches BalanceCanvas only through the yes button.
 */
#include "game/lobby/balance/balance_select_canvas.h"

#include "game/account/player_data.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/hero/swap_canvas_list_item.h"
#include "game/lobby/balance/balance_canvas.h"

namespace {

bool IsLower(const CharacterDataPtr& a, const CharacterDataPtr& b) {
    const ActorTableData* rowA = TableDataManager::instance().FindActorTableData(a->actorId);
    const ActorTableData* rowB = TableDataManager::instance().FindActorTableData(b->actorId);
    // Tuples compare from left to right, so a later value matters only if all before it are equal.
    // The negated index puts the later character first: of 5 and 8, -8 is the smaller.
    const auto rank = [](const CharacterData& one, const ActorTableData* row) {
        return std::make_tuple(one.pp, one.powerLevel, row ? row->grade : 0, one.transcendLevel,
                               row ? -row->orderIndex : 0);
    };
    return rank(*a, rowA) < rank(*b, rowB);
}

}  // namespace

void BalanceSelectCanvas::Describe(Fields& fields) {
    using B = BalanceSelectCanvas;
    LobbyScreen::Describe(fields);
    fields.Add<&B::contentItemPrefab, &B::contentRootRectTransform, &B::OnClickYesButton>();
}

void BalanceSelectCanvas::RefreshGrid(const std::string& selectActorId) {
    _container.HideAll();
    std::vector<CharacterDataPtr>& characters = PlayerData::instance().listCharacterData;
    // This reorders the player's own list, not a copy, so other readers see the new order too.
    std::stable_sort(characters.begin(), characters.end(), IsLower);
    for (const CharacterDataPtr& one : characters) {
        const Ref<SwapCanvasListItem> card = _container.GetCachedItem(contentItemPrefab, contentRootRectTransform);
        card->Initialize(*one, Bind([this](const std::string& id) { OnClickListItem(id); }));
        card->ShowAlarm(one->IsPlusAlarmState(), true);
    }
    if (!characters.empty()) OnClickListItem(selectActorId.empty() ? characters.front()->actorId : selectActorId);
}

void BalanceSelectCanvas::OnClickListItem(const std::string& actorId) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    if (!character) return;
    // Everybody level with the best is refused as well, and the earlier selection stays.
    if (character->pp == PlayerData::instance().listCharacterData.back()->pp)
        return ShowToast("BalanceUI_CannotSelectBest");
    _selectedActorId = actorId;
    // Cards are reused, and a hidden one may still carry the id of an earlier list, so only active
    // ones are marked.
    for (const Ref<SwapCanvasListItem>& card : _container.items())
        card->ShowSelectObject(card->actorId == actorId && card->object().activeSelf());
}

void BalanceSelectCanvas::OnClickYesButton() {
    if (_selectedActorId.empty()) return;
    object().SetActive(false);
    BalanceCanvas::instance().RefreshTargetActor(_selectedActorId);
}
