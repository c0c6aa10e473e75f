/*
 * Shows what the boxes have brought: sums at the top, then one line per character, revealed in
 * turn. RefreshInfo fills everything at once, hides the lines again with HoldBackItems and starts
 * ItemProcess, which brings them back one by one. The queue _itemsToCome is shared by that routine
 * and OnClickShowAll, so a tap can empty it while the routine waits. A page with a single line and
 * no level on offer closes by itself; otherwise it stays until a button or the leader's line is
 * tapped. Those ways out share OnClickExitButton.
 */
#include "game/shop/boxes/character_box_result_canvas.h"

#include "data/shop_rows.h"
#include "data/text_format.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/custom_follow_camera.h"
#include "game/drops/drop_manager.h"
#include "game/drops/sure_hero.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/level_goal.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/swap_canvas_list_item.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

constexpr float kStepTime = 0.15f, kLineTime = 1.6f, kSumsTime = 2.2f;

/// He could have risen without so much of it.
bool IsSpare(const std::string& actorId, int practice) {
    const PowerLevelCost cost = PowerLevelCost::Of(actorId);
    // havePp already includes the new practice. With 100 needed and 130 held, a gain of 20 is
    // spare, as 110 were there before; a gain of 50 is not, as 80 were too few.
    return cost.step == PowerLevelCost::Level && cost.havePp - practice >= cost.needPp;
}

/// What the practice is good for: the level that it opens, or how much of it is missing.
std::string NextLevelText(const CharacterData& character, int practice) {
    // Empty unless a level comes next. The spare case is asked first, because it also has enough
    // practice and would otherwise read as a level just made ready.
    const PowerLevelCost cost = PowerLevelCost::Of(character.actorId);
    if (cost.step != PowerLevelCost::Level) return "";
    if (IsSpare(character.actorId, practice))
        return GetString("ShopUI_PracticeTo", GetReachablePowerLevel(character.pp));
    const int next = character.powerLevel + 1;
    return cost.HasEnoughPp() ? GetString("ShopUI_LevelReady", next)
                              : GetString("ShopUI_PracticeLeft", cost.needPp - cost.havePp, next);
}

std::string TellMastery(const CharacterData& hero) {
    // Must come before TellStep(), which looks up the level after the present one.
    if (hero.transcendLevel == CharacterData::TranscendLevelMax) return "";
    return hero.IsTranscendAlarmState() ? GetString("ShopUI_TranscendReward")
                                        : CharacterBoxConfirmCanvas::TellStep(hero);
}

}  // namespace

void CharacterBoxResultListItem::Describe(Fields& fields) {
    fields.Add<&CharacterBoxResultListItem::characterListItem, &CharacterBoxResultListItem::commentText,
               &CharacterBoxResultListItem::ppText>();
}

bool CharacterBoxResultListItem::Initialize(const std::string& actorId, const std::string& words, int pp) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    if (character)
        characterListItem->Initialize(*character, [](const std::string& id) {
            // Taps do something on the leader's line alone, and there only while a level is on
            // offer for him.
            CharacterBoxResultCanvas& page = CharacterBoxResultCanvas::instance();
            if (id == PlayerData::instance().mainCharacterId && page.levelButton->object().activeSelf())
                page.ShowLeader();
        });
    // True when this very gain made the level possible. A character who could have risen before it
    // gets no alarm here, nor does a line without practice.
    const bool canRise = character && pp > 0 && character->IsPlusAlarmState() && !IsSpare(actorId, pp);
    characterListItem->ShowAlarm(canRise, true);
    const std::string comment = pp > 0 && character ? NextLevelText(*character, pp) : words;
    commentText->object().SetActive(!comment.empty());
    SetLocalizedText(commentText, comment);
    constexpr float kEdge = 20, kPoints = 150;
    Rect& line = commentText->Need<Rect>();
    // Moves the right edge of the comment inwards by 150 instead of 20 when the gain stands beside
    // it, so the two don't overlap.
    line.SetOffsets(line.offsetMin(), {pp > 0 ? -kPoints : -kEdge, line.offsetMax().y});
    ppText->object().SetActive(pp > 0);
    ppText->text = FormatText("+{0:N0}", {pp});
    return canRise;
}

void CharacterBoxResultCanvas::Describe(Fields& fields) {
    using C = CharacterBoxResultCanvas;
    fields.Add<&C::goldDiaRootRectTransform, &C::goldValueText, &C::diaGroupRectTransform, &C::diaValueText,
               &C::levelGoal, &C::heroGoalText, &C::gainCharacterText, &C::balancePpRootObject, &C::balancePpValueText,
               &C::contentItemPrefab, &C::contentRootRectTransform, &C::levelUpPossibleTextObject, &C::showAllObject,
               &C::exitObject, &C::doneFace, &C::levelButton, &C::levelText, &C::OnClickShowAll, &C::OnClickExitButton,
               &C::OnClickLevelButton>();
}

void CharacterBoxResultCanvas::OnEnabled() {
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().isCoveredBelow = true;  // it is his moment
    DragThresholdController::instance().ApplyUIDragThreshold();
}

void CharacterBoxResultCanvas::OnDisabled() {
    // Both are asked for with Exists() first, so switching the page off doesn't depend on either
    // still being there.
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().isCoveredBelow = false;
    if (DragThresholdController::Exists()) DragThresholdController::instance().ResetUIDragThreshold();
}

void CharacterBoxResultCanvas::RefreshInfo(const LobbyDropInfo& reward) {
    const int gold = reward.GetLobbyGoldAmount(), dia = reward.lobbyDiaAmount;
    goldDiaRootRectTransform->SetActive(gold > 0 || dia > 0);
    goldValueText->text = FormatText("+{0:N0}", {gold});
    diaGroupRectTransform->SetActive(dia > 0);
    diaValueText->text = FormatText("+{0:N0}", {dia});
    balancePpRootObject->SetActive(reward.lobbyBalancePpAmount > 0 &&
                                   ContentsManager::IsKnown(ContentsManager::Balance));
    balancePpValueText->text = FormatText("+{0:N0}", {reward.lobbyBalancePpAmount});

    const bool anyCharacter = !reward.listGrantCharacterRequest.empty() || !reward.listCharacterTrpRequest.empty();
    SetLocalizedText(gainCharacterText, GetString(anyCharacter ? "ShopUI_CharacterReward" : "ShopUI_BoxHeld"));
    _container.HideAll();
    for (const std::string& actorId : reward.listGrantCharacterRequest)
        AddItem(actorId, GetString("ShopUI_NewCharacter"), 0);
    for (const CharacterTrpRequest& request : reward.listCharacterTrpRequest) {
        const CharacterDataPtr character = PlayerData::instance().GetCharacterData(request.actorId);
        AddItem(request.actorId, character ? TellMastery(*character) : "", 0);
    }
    bool canRise = false;
    // When practice is all there is to show, spare gains are listed too; otherwise the list could
    // be empty although something was won.
    const bool isPracticeAll = !anyCharacter && gold == 0 && dia == 0;
    // The |= evaluates AddItem() for each line that passes the test. With || in its place, lines
    // after the first character who can rise would not be added.
    for (const CharacterPpRequest& request : reward.listCharacterPpRequest)
        if (isPracticeAll || !IsSpare(request.actorId, request.add))
            canRise |= AddItem(request.actorId, "", request.add);
    levelUpPossibleTextObject->SetActive(canRise);
    OfferLevel();
    TellGoals();

    HoldBackItems();
    // Ends a routine still running from an earlier refresh; two of them would take lines from the
    // same queue and could close the page too early.
    StopRoutines();
    Run(ItemProcess(this));

    AccountNews::heroesRewarded(!reward.listCharacterTrpRequest.empty());
    // Stands last because the reward passed in may be the very one that is cleared here.
    DropManager::instance().ClearLobbyDropInfo();
}

/// Late in the game a chest holds little else: it counts by what it brings nearer.
void CharacterBoxResultCanvas::TellGoals() {
    const CurrencyData& purse = CurrencyData::instance();
    levelGoal->Show(PlayerData::instance().mainCharacterId, purse.gold);
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    SetLocalizedText(heroGoalText, !SureHero::IsInBox() ? GetString("ShopUI_DiamondReward")
                                   : purse.dia >= price ? GetString("GameUI_HeroWaits")
                                                        : GetString("ShopUI_PearlsToHero", purse.dia, price));
}

void CharacterBoxResultCanvas::OfferLevel() {
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    const LevelsInReach offer = LevelsForSale(*leader);
    // A price of zero means that no level is on offer. This has to be settled before ItemProcess()
    // starts, which looks at the button to decide whether the page may close.
    const bool canRise = offer.price > 0;
    levelButton->object().SetActive(canRise);
    doneFace->flat = canRise;
    if (!canRise) return;
    levelButton->Show(CurrencyData::Gold, offer.price);  // what it brings needs more room: he reads it when he has it
    SetLocalizedText(levelText,
                     GetString("HeroUI_OtherGoal", CharacterData::GetLowNameByActorId(leader->actorId), offer.last));
}

bool CharacterBoxResultCanvas::AddItem(const std::string& actorId, const std::string& words, int pp) {
    const Ref<CharacterBoxResultListItem> item = _container.GetCachedItem(contentItemPrefab, contentRootRectTransform);
    // A cached item may still have its place from an earlier use; moving it to the end makes the
    // lines follow the order of the calls.
    item->object().SetAsLastSibling();
    return item->Initialize(actorId, words, pp);
}

// ---- One after the other

void CharacterBoxResultCanvas::HoldBackItems() {
    _itemsToCome.clear();
    // Items left inactive in the cache don't belong to this reward and must not be revealed with
    // the others.
    for (const Ref<CharacterBoxResultListItem>& item : _container.items())
        if (item->object().activeSelf()) _itemsToCome.push_back(item->object());
    for (const Ref<SceneObject>& item : _itemsToCome) item->SetActive(false);
    showAllObject->SetActive(true);
    exitObject->SetActive(false);
}

Routine CharacterBoxResultCanvas::ItemProcess(Ref<CharacterBoxResultCanvas> self) {
    const bool hasSums = self->goldDiaRootRectTransform->activeSelf();
    // The sums count as a line: one character alone or sums alone make 1, both together 2. It is
    // worked out before the loop, which empties the queue.
    const bool isOneLine = self->_itemsToCome.size() + std::size_t(hasSums) == 1;
    while (!self->_itemsToCome.empty()) {
        self->_itemsToCome.front()->SetActive(true);
        // Taken out before the wait, so that OnClickShowAll() can clear the queue meanwhile; the
        // loop then finds it empty and ends.
        self->_itemsToCome.pop_front();
        SoundManager::instance().PlaySFX("DropGainObject");
        co_await RealSeconds(kStepTime);
    }
    self->OnClickShowAll();
    if (!isOneLine || self->levelButton->object().activeSelf()) co_return;
    co_await RealSeconds(hasSums ? kSumsTime : kLineTime);  // is read at a glance
    // The player may have left during the wait; without this check the exit would run a second
    // time.
    if (self->object().activeSelf()) self->OnClickExitButton();
}

void CharacterBoxResultCanvas::OnClickShowAll() {
    // Also called by ItemProcess() at its end, when the queue is empty and just the two buttons
    // change places.
    for (const Ref<SceneObject>& item : _itemsToCome) item->SetActive(true);
    _itemsToCome.clear();
    showAllObject->SetActive(false);
    exitObject->SetActive(true);
}

void CharacterBoxResultCanvas::OnClickExitButton() {
    object().SetActive(false);
    RandomBoxScreenCanvas::Hide();
    if (CashShopCanvas::LeadsHome()) SceneNews::home();
}

// Spends nothing itself: it closes the page, calls for home whether or not the shop leads there,
// and then announces the level.
void CharacterBoxResultCanvas::OnClickLevelButton() {
    OnClickExitButton();
    SceneNews::home();
    SceneNews::levelBought();
}

void CharacterBoxResultCanvas::ShowLeader() {
    OnClickExitButton();
    SceneNews::home();
    CharacterListCanvas::ShowLeader();
}
