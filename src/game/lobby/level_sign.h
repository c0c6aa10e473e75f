#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/equip_data.h"
#include "game/hero/growth_step.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/growth_offer.h"
#include "game/showcase/hero_score.h"

class BoxGoal;
class ChoiceCard;
class GrowthGain;
class LevelGoal;
class Rect;
class Text;

/// What stands beside the button of the menu: all that makes whoever walks next stronger at once, or how far it is
/// until then. What is left of the purse buys more afterwards; only two tools, of which he carries one, stand side by
/// side.
class LevelSign final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> plate;  ///< for what costs no gold
    Ref<Text> nameText;
    std::vector<Ref<ChoiceCard>> offerButtons;
    Ref<Rect> question;    ///< above two tools
    Ref<LevelGoal> goal;   ///< in the place of them all
    Ref<BoxGoal> boxGoal;  ///< above it
    Ref<SceneObject> levelEffect;
    Ref<SceneObject> roundLevelEffect;  ///< comes with every tenth level

    /// Better tools are put up on the spot. All else leads to where it is had, and from there back to the Landing.
    void OnClickPlate();
    void OnClickOffer(int index);
    /// The one that is offered him, wherever he has agreed to it.
    void TakeLevel();

    /// Since his last walk he has looked at the box that was suggested.
    static inline bool hasSeenBox = false;
    /// Light, sound and a pose where whoever leads stands, when he has grown.
    void Celebrate(int levelBefore) const;

    bool waits = false;           ///< something else has its turn before it
    bool areLettersNext = false;  ///< nothing else calls, and one touch takes all that they hold
    /// Something can be done at once. Who keeps his Pearls isn't called to a tool that stands there all day.
    bool calls() const { return _calls || !_tools.empty() || _hasOfferForGold; }
    /// Whoever can pay for his next level sees that before the road, however easy that is, but not before a reward
    /// that the post has for him.
    bool isLevelNext() const { return _isLevelNext; }

    void OnUpdate() override;
    void OnDisabled() override;

private:
    void KeepSignsAbove(std::size_t cards) const;
    void Refresh();
    void RefreshOffers();
    void ShowCards();
    void ShowOffer();
    void Take(const GrowthOffer& offer, const GrowthGain& gain);
    void TakeLetters();
    bool HasNewTools();

    std::string _leader;  // whose name stands there
    PowerLevelCost _cost;
    GrowthStep _nearest;
    std::vector<EquipDataPtr> _newTools;
    std::vector<EquipDataPtr> _tools;  // of which he carries one; before all offers
    std::vector<GrowthOffer> _offers;
    HeroScore _strength;  // for which the cards were written
    std::optional<GrowthOffer> _card;
    std::string _spared;        // who does better on the next road
    bool _hasNewTool = false;   // one after each walk: the shop has more for who looks there
    bool _areCardsOld = false;  // an offer may be gone from its shelf, so that they are drawn with the new ones alone
    bool _calls = false;
    bool _hasGoal = false;
    int _roadToGold = 0;  // an easier chapter that leads there
    bool _hasBoxGoal = false;
    bool _hasOfferForGold = false;
    bool _isLevelNext = false;
    bool _isForBox = false;
    bool _isBeforeRoad = false;  // the card is what helps him most
    bool _isForTools = false;
    bool _isForPoints = false;
    bool _isForLetters = false;
    bool _isWorthATap = false;
    double _weighAgainAt = 0;
    double _offersSeenAt = 0;
    double _takenAt = 0;
    int _gold = -1;
    int _pearls = -1;
};
