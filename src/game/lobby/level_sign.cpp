/*
 * Chooses what stands beside the menu button, be it a plate, one or two cards or a goal to save
 * for, and carries out a tap on it. In each OnUpdate, Refresh compares purse, leader and calls
 * with those it last wrote down. RefreshOffers reads the fields that Refresh sets, so it must
 * follow it; it gathers the offers and lets PurseChoice pick one. Then the parts are switched on
 * and off, and a tap acts on these stored fields. What is bought here goes through Take, whose
 * callback calls Celebrate.
 */
#include "game/lobby/level_sign.h"

#include <algorithm>
#include <utility>

#include "data/equip_rows.h"
#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/newest_road.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/spending.h"
#include "game/basics/current_scene.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/object_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/drops/worn_tools.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/tool_choice.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/level_goal.h"
#include "game/hero/points_gain.h"
#include "game/hero/practice_offer.h"
#include "game/lobby/box_goal.h"
#include "game/lobby/choice_card.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/growth_gain.h"
#include "game/lobby/introductions.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/mail_canvas.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/lobby/purse_choice.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/run/gate_pillar.h"
#include "game/run/growth_since_walk.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/free_pearls.h"
#include "game/showcase/growth_words.h"

namespace {

ChoiceCard::Choice CardOf(const EquipData& tool, const EquipData& other) {
    const EquipTableData& row = *tool.cachedEquipTableData();
    const std::string name = GetString(row.nameId);
    return {row.shotAddress,
            GetString(&row == WornTools::FindCarried() ? "GameUI_KeepTool" : "GameUI_TakeTool", name),
            ToolChoice::TellDifference(tool, other)};
}

/// A kind of growth that he has never been offered.
bool IsForLaterVisit(const GrowthOffer& offer) {
    using I = Introductions;
    switch (offer.kind) {
        case GrowthOffer::Page:
            return !I::MayCall(I::Almanac);
        case GrowthOffer::Tool:
            return !I::MayCall(I::Tools);
        case GrowthOffer::Box:
            return !I::MayCall(I::HeroBox);
        case GrowthOffer::Other:
            // A level and practice need no introduction; the other kinds wait until Introductions
            // lets them be called.
            return offer.number != GrowthStep::Practice && !I::MayCall(I::Mastery);
        case GrowthOffer::Level:
            return false;
    }
    return false;
}

}  // namespace

void LevelSign::Describe(Fields& fields) {
    using L = LevelSign;
    fields.Add<&L::plate, &L::nameText, &L::offerButtons, &L::question, &L::goal, &L::boxGoal, &L::levelEffect,
               &L::roundLevelEffect, &L::OnClickPlate, &L::OnClickOffer>();
}

/// Those that he has seen in the Loft, and left there, are no news.
bool LevelSign::HasNewTools() {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace) || TimeSpaceGround::IsShown() || !tools.grantNewEquip ||
        !(tools.HasBetterEquip() || ToolChoice::HasRival()))
        return false;
    constexpr double kWeighEvery = 0.5;  // that takes longer than all else here
    if (Time::now() >= _weighAgainAt) {
        _weighAgainAt = Time::now() + kWeighEvery;
        _newTools = ToolChoice::Find();
        _isWorthATap = !_newTools.empty() || IsBestWorthATap();
        if (!_isWorthATap) ToolChoice::PutUpUnfelt();
    }
    return _isWorthATap;
}

void LevelSign::OnClickPlate() {
    if (HoldsPlayer::IsAny()) return;  // he is on his way elsewhere, and would be taken off the stage
    // A break that waits keeps no flag here. With none of these three set it falls through to
    // ShowLeader, as the goal is hidden while a break calls.
    if (_isForTools) return ToolChoice::TakeBest();
    if (_isForPoints) return CharacterListCanvas::ShowLeaderForPoints();
    if (_isForLetters) return TakeLetters();
    if (goal->object().activeSelf() && goal->lacksPearls())
        if (const FreePearls pearls = FreePearls::Find(); pearls.words) return pearls.Show(&MailCanvas::TakeIfShown);
    if (goal->object().activeSelf() && _roadToGold > 0)
        return UIInstanceManager::instance().ShowCanvasAsync("ChapterCanvas");
    CharacterListCanvas::ShowLeader();
}

/// He sees them, and is back at once.
void LevelSign::TakeLetters() {
    VisitCalls::instance().OnFollowed();
    UIInstanceManager::instance().ShowCanvasAsync("MailCanvas", &MailCanvas::TakeIfShown);
}

void LevelSign::OnClickOffer(int index) {
    constexpr double kDoubleTouch = 0.4;
    // A second touch could fall on a card that has taken the place of the first. Only a touch that
    // counts moves _takenAt: after one at 10.0 another at 10.3 is dropped, and one at 10.5 counts.
    if (HoldsPlayer::IsAny() || Time::now() - _takenAt < kDoubleTouch) return;
    _takenAt = Time::now();
    // With tools on show the index picks one of them. Otherwise a single card stands there and the
    // index no longer matters; a negative one turns into a huge number and so goes on to the card
    // too.
    if (std::size_t(index) < _tools.size()) return ToolChoice::Take(_tools[std::size_t(index)]);
    if (!_card) return;
    const GrowthOffer offer = *_card;
    if (offer.kind == GrowthOffer::Box) {
        hasSeenBox = true;
        return CashShopCanvas::ShowForCharacterBox();
    }
    if (offer.kind == GrowthOffer::Tool && std::ranges::count(GrowthOffer::FindAll(), offer) == 0)
        return;  // in this very moment another day has filled the shelves
    const GrowthGain gain(offer);
    if (offer.IsForGold()) return Take(offer, gain);
    // Gold is spent without a question, Pearls are not. What comes to this line must have a tool
    // row, as its name is read without a test.
    AskToSpendFor(offer.ToolRow()->nameId, GetString("GameUI_BuyWithPearls", gain.growth().Tell()), "ShopUI_Buy",
                  offer.currency, offer.price, Bind([=, this] { Take(offer, gain); }));
}

void LevelSign::TakeLevel() {
    // Take reads the level of _leader, and this can be called before Refresh has noticed that
    // somebody else leads.
    _leader = PlayerData::instance().mainCharacterId;
    if (const GrowthOffer level = GrowthOffer::FindLevel(); level.number > 0) Take(level, GrowthGain(level));
}

void LevelSign::Take(const GrowthOffer& offer, const GrowthGain& growth) {
    const bool isForRoad = offer.kind == GrowthOffer::Level && GatePillar::Exists();
    // Where AdviseSpared takes over, it gets this very call to make later. Offer and growth are
    // captured by value, since those of the caller may be gone by then.
    if (isForRoad && GatePillar::instance().AdviseSpared(Bind([=, this] { Take(offer, growth); }))) return;
    if (offer.kind == GrowthOffer::Other) {
        if (offer.number == GrowthStep::Meeting) return CashShopCanvas::ShowForMeeting(_leader);
        if (offer.number == GrowthStep::Practice) return PracticeOffer::show(_leader);
        return CharacterListCanvas::ShowLeaderForMastery();
    }
    // Gain and level are noted before the purchase alters them; Celebrate needs the old level to
    // see whether a ten was passed.
    const AutoEquipResultCanvas::Gain gain = growth.Describe(offer);
    const int levelBefore = PlayerData::instance().GetCharacterData(_leader)->powerLevel;
    _hasNewTool |= offer.kind == GrowthOffer::Tool;
    offer.Take(Bind([=, this] {
        CloseSpendQuestion();
        VisitCalls::instance().OnFollowed();
        Celebrate(levelBefore);
        if (gain.IsAny()) AutoEquipResultCanvas::Tell(gain);  // a tool tells of itself once it is put to use
    }));
}

/// Where he stands.
void LevelSign::Celebrate(int levelBefore) const {
    constexpr int kRound = 10;
    constexpr float kHeight = 0.35f, kSeconds = 0.28f;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    PlayerActor& hero = *battle.playerActor;
    const int level = PlayerData::instance().GetCharacterData(hero.actorId)->powerLevel;
    // Whole tens are compared, so a jump over the round level counts too: from 19 to 21 gives 2
    // against 1, from 20 to 21 gives 2 against 2 and no second effect. If the level is unchanged,
    // levelEffect plays alone.
    const bool isRound = level / kRound > levelBefore / kRound;
    for (const Ref<SceneObject>& effect : {levelEffect, isRound ? roundLevelEffect : Ref<SceneObject>()})
        if (effect) battle.GetCachedObject(effect, hero.transform().position(), kNoRotation);
    hero.transform().SetRotation(LookRotation(-kForward));  // he shows himself
    hero.actionController->animator->CrossFade(Animator::Hash("Cheer"), 0.1f);
    const Ref<SceneObject> model = hero.actionController->animator->object();
    // A jump still in progress is ended first. Otherwise the raised height would be read as his
    // resting place, and he would stay in the air after the new one.
    Tween::CompleteAllOf(model);
    Tween::JumpLocal(model, model->transform.localPosition(), kHeight, kSeconds);
}

void LevelSign::OnUpdate() {
    Refresh();
    RefreshOffers();
    const bool isPlateShown = (_calls || _isForLetters) && !waits;
    plate->SetActive(isPlateShown);
    // The plate, or a turn that belongs to something else, leaves no card at all. Otherwise tools
    // come before the card: a pair gives 2 even if _card is set, _card alone gives 1, neither
    // gives 0.
    const std::size_t cards = isPlateShown || waits ? 0 : _tools.empty() ? _card.has_value() : _tools.size();
    for (std::size_t i = 0; i < offerButtons.size(); ++i) offerButtons[i]->object().SetActive(i < cards);
    question->object().SetActive(cards > 1 && !NewChapterCanvas::IsAdvising());
    // Comes after the switches above, since it measures from the question if that is active.
    KeepSignsAbove(cards);
    // A goal shows only when nothing can be had now. The box takes the place of the level if its
    // gauge is fuller, say 0.6 against 0.4; at equal gauges the level keeps it.
    const bool canOnlySave = _gold >= 0 && !isPlateShown && _tools.empty() && _offers.empty() && !waits;
    const bool isBoxNearer = canOnlySave && _hasBoxGoal &&
                             (!_hasGoal || boxGoal->gauge->value() > goal->gauge->value()) &&
                             Introductions::MayCall(Introductions::HeroBox);
    goal->object().SetActive(_hasGoal && canOnlySave && !isBoxNearer);
    boxGoal->object().SetActive(isBoxNearer);
}

void LevelSign::OnDisabled() {
    // The mark is static and outlives the cards: left as it was, it would go on keeping room for
    // them.
    ObjectIndicatorCanvas::takenBelow = 0;
}

/// "Shop" lay under the question and the price.
void LevelSign::KeepSignsAbove(std::size_t cards) const {
    constexpr float kPrice = 24;  // stands out above a card
    const bool asks = question->object().activeSelf();
    const Rect& highest = asks ? *question : offerButtons[0]->Need<Rect>();
    // The first card stands for both, as ShowCards makes a pair equally high. Its price sticks out
    // by 24 more, which the question needs no room for. With no cards the mark goes back to 0.
    const Vec2 top = highest.area().max + Vec2(0, asks ? 0 : kPrice);
    ObjectIndicatorCanvas::takenBelow = cards > 0 ? highest.transform().TransformPoint({top, 0}).y : 0;
}

/// Who walks up in a moment has another purse, another hero or other shelves; to weigh tools takes time.
void LevelSign::RefreshOffers() {
    constexpr double kEvery = 0.25;
    // Refresh sets _offersSeenAt to 0 when it has found a change, so that this runs in the same
    // update instead of up to 0.25 later.
    if (Time::now() - _offersSeenAt < kEvery) return;
    _offersSeenAt = Time::now();
    _hasBoxGoal = boxGoal->Refresh();
    std::vector<GrowthOffer> offers = _gold < 0 ? std::vector<GrowthOffer>() : GrowthOffer::FindAll();
    std::erase_if(offers, [this](const GrowthOffer& offer) {
        return (_isForBox && offer.kind == GrowthOffer::Other && _nearest.kind == GrowthStep::Practice) ||
               (_hasNewTool && offer.kind == GrowthOffer::Tool);
    });
    if (_gold >= 0 && !_isForBox && !hasSeenBox)
        if (const GrowthOffer box = GrowthOffer::FindBox(); box.price > 0) offers.push_back(box);
    const PlayerData& player = PlayerData::instance();
    const bool isRoadHard = player.LevelToGrowTo(player.selectedChapter) > 0;
    // After enough calls the box goes in any case and levels stay in any case; the rest stay only
    // if the selected chapter still asks for a higher level.
    if (VisitCalls::instance().AreEnough())
        std::erase_if(offers, [=](const GrowthOffer& offer) {
            return offer.kind == GrowthOffer::Box || (offer.kind != GrowthOffer::Level && !isRoadHard);
        });
    GatePillar::sellsGrowth = false;  // what is new to him is no reason to offer it
    // What he has not been introduced to is left out, unless that leaves nothing and the pillar
    // waits for growth. If mastery is the one offer and new to him, the list ends up empty without
    // that wait, and keeps mastery with it.
    std::vector<GrowthOffer> known = offers;
    std::erase_if(known, &IsForLaterVisit);
    if (!known.empty() || !GatePillar::WaitsForGrowth()) offers = std::move(known);
    // What is free, and all that his next level lacks, comes before what he can buy.
    if (_hasGoal && goal->lacksPearls() && FreePearls::Find().isAtHand) offers.clear();
    const HeroScore strength = LeaderScoreWith({});  // a tool that he has put up changes what all others bring
    // This and _isLevelNext are set before the early return, so that they are fresh even if the
    // cards stay as they are.
    GatePillar::sellsGrowth = std::ranges::any_of(offers, &GrowthOffer::IsForGold);
    const auto isLevel = [](const GrowthOffer& offer) { return offer.kind == GrowthOffer::Level; };
    _isLevelNext = !GatePillar::IsMaxPurify() && std::ranges::any_of(offers, isLevel);
    const bool isBeforeRoad = _isLevelNext || (!offers.empty() && GatePillar::WaitsForGrowth());
    std::string spared = GatePillar::TellWhomRoadSpares();
    if (offers == _offers && strength == _strength && isBeforeRoad == _isBeforeRoad && spared == _spared &&
        !_areCardsOld)
        return;
    _spared = std::move(spared);
    _isBeforeRoad = isBeforeRoad;
    _areCardsOld = false;
    _strength = strength;
    _offers = std::move(offers);
    _hasOfferForGold = GatePillar::sellsGrowth;
    _card = PurseChoice::instance().Choose(_offers);
    ShowCards();
}

void LevelSign::ShowCards() {
    // Needs either no tools or exactly two: 1 - i gives each the other, 1 for 0 and 0 for 1.
    for (std::size_t i = 0; i < _tools.size(); ++i) offerButtons[i]->Show(CardOf(*_tools[i], *_tools[1 - i]), false);
    if (_tools.empty() && _card) ShowOffer();
    if (_tools.size() > 1) {
        const auto heightOf = [this](int i) { return offerButtons[std::size_t(i)]->Need<Rect>().height(); };
        const float height = std::max(heightOf(0), heightOf(1));
        for (const Ref<ChoiceCard>& card : offerButtons) card->GrowTo(height);
    }
    constexpr float kAir = 24;  // the price stands out above a card
    // The question moves as a whole until its lower edge is 24 above the card, so this must follow
    // GrowTo. With the card's top at 200 and that edge at 210 it rises by 14; a second run gives
    // 0.
    const float below = offerButtons[0]->Need<Rect>().offsetMax().y + kAir - question->offsetMin().y;
    question->SetOffsets(question->offsetMin() + Vec2(0, below), question->offsetMax() + Vec2(0, below));
}

/// What he will see, then how much it is. Before he pays for levels he reads who does better on the next road.
void LevelSign::ShowOffer() {
    const GrowthOffer& offer = *_card;
    const CharacterData& leader = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    std::string use;
    const bool isForMastery = offer.kind == GrowthOffer::Other && offer.number != GrowthStep::Practice;
    if (offer.kind == GrowthOffer::Box) {
        use = offer.isSure ? CashShopCanvas::TellOddsOfCharacterBox()
                           : CharacterBoxConfirmCanvas::TellOfContents(CashShopCanvas::CharacterBox());
    } else if (isForMastery) {
        use = PointsGain::TellMastery(leader);
    } else {
        const GrowthGain gain(offer);
        const EquipTableData* tool = offer.ToolRow();
        // A tool with a joinsInWith is told by its own words, found under that key with "Way"
        // added, and anything else by the promise of its gain. If there are no words, the bare
        // growth is told.
        const GrowthPromise::Words sight = tool && !tool->joinsInWith.empty()
                                               ? GrowthPromise::Words{.text = GetString(tool->joinsInWith + "Way")}
                                               : gain.FindPromise();
        use = sight.text.empty() ? gain.growth().Tell() : TellGrowth(sight, gain.growth());
    }
    if (offer.kind == GrowthOffer::Level && !_spared.empty()) use += '\n' + _spared;
    const bool isFirst = _isBeforeRoad && (offer.isSure || offer.IsForGold());
    offerButtons[0]->Show({offer.FindPicture(), offer.TellName(), use, offer.price, offer.currency, isFirst}, true);
}

void LevelSign::Refresh() {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    const PowerLevelCost cost = PowerLevelCost::Of(leader);
    // Whoever falls on the first road needs the level that he can pay. The rest comes behind it.
    const bool isOpen = !ContentsManager::IsTutorialChapter() || cost.IsLevelForSale();
    const bool isFree = isOpen && !TitleCanvas::IsShown() && !DotMainMenuCanvas::IsShown();
    const GrowthStep nearest = GrowthStep::NearestOf(leader);
    const CurrencyData& wallet = CurrencyData::instance();
    // -1 says that the sign is closed: RefreshOffers then offers nothing and OnUpdate shows no
    // goal. Since this value is compared below, opening and closing count as a change.
    const int gold = isFree ? wallet.gold : -1;
    const bool isForFirstBox = TreasureChestIndicatorCanvas::IsForHero();
    // He is called to the chest, and will find practice; or he has just found some.
    const bool isForBox =
        isForFirstBox || CashShopCanvas::HasBeginnerHadHisGift() ||
        (TreasureChestIndicatorCanvas::IsDailyBoxType() && Introductions::IsKnown(Introductions::Chest));
    const bool isForTools = isFree && HasNewTools();
    const bool isForLetters = isFree && areLettersNext;
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(leader);
    // One reason at a time: tools before a break, a break before points. Letters word the plate
    // only if none of these does.
    const bool isForBreak = isFree && !isForTools && nearest.kind == GrowthStep::Break;
    const bool isForPoints = isFree && !isForTools && !isForBreak && hero && hero->IsPotentialAlarmState() &&
                             !VisitCalls::instance().AreEnough();
    // A break is not compared by itself, as it follows from purse, nearest step and tools, which
    // are. The list of tools counts only while they are called for.
    if (gold == _gold && wallet.dia == _pearls && cost == _cost && nearest == _nearest && leader == _leader &&
        isForBox == _isForBox && isForPoints == _isForPoints && isForTools == _isForTools &&
        isForLetters == _isForLetters && (!isForTools || _newTools == _tools))
        return;
    // Must come before _leader is overwritten, or the change of hero would go unseen.
    if (hero && leader != _leader) GrowthSinceWalk::instance().Remember(*hero);
    _leader = leader, _cost = cost, _nearest = nearest, _gold = gold, _pearls = wallet.dia, _isForBox = isForBox;
    _isForTools = isForTools, _isForPoints = isForPoints, _isForLetters = isForLetters;
    _offersSeenAt = 0;
    // Cards and taps keep to this copy, while HasNewTools may replace _newTools every half second.
    _tools = isForTools ? _newTools : std::vector<EquipDataPtr>();
    _areCardsOld = true;
    if (isForTools)
        SetLocalizedText(nameText, GetString("GameUI_ToolsWait", LeaderGrowthByBest().TellAttack()));
    else if (isForBreak)
        SetLocalizedText(nameText, GetString("GameUI_BreakWaits"));
    else if (isForPoints)
        SetLocalizedText(nameText, PointsGain::TellRest(*hero));
    else if (isForLetters)
        SetLocalizedText(nameText, GetString("GameUI_LettersWait"));
    // A pair of tools is shown as cards and so does not call for the plate; letters bring it up by
    // their own flag.
    _calls = (isForTools && _tools.empty()) || isForBreak || isForPoints;
    _hasGoal = isFree && !_calls && !isForFirstBox && goal->Show(leader, wallet.gold);
    _roadToGold = _hasGoal && goal->lacksGold() && !PlayerData::instance().currentChaosMode()
                      ? EasierRoadThan(PlayerData::instance().selectedChapter)
                      : 0;
    if (_roadToGold > 0) goal->TellAlso(GetString("GameUI_EasierRoad", GetChapterNumber(_roadToGold)));
    if (!_hasGoal || !goal->lacksPearls()) return;
    if (const FreePearls pearls = FreePearls::Find(); pearls.words) goal->TellAlso(GetString(pearls.words));
}
