#pragma once
#include <optional>
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "game/battle/growth_promise.h"
#include "game/equip/running_number.h"
#include "game/showcase/hero_score.h"

class Rect;
class Text;
struct EquipTableData;

/// What whoever leads has just gained on the spot: by the best tools, a level, a page. What one will see of it stands
/// above the number. All of it stands over his head, takes no touches, and comes before what the Landing has to tell.
class AutoEquipResultCanvas final : public SceneInstance<AutoEquipResultCanvas> {
public:
    static void Describe(Fields& fields);

    struct Gain {
        std::string title;
        HeroGrowth growth;
        GrowthPromise::Words promise;          ///< what comes of it in the next fights
        const EquipTableData* tool = nullptr;  ///< that has brought most of it
        std::string way;                       ///< in which that fights along, if he carries it
        std::string more;                      ///< what to know about it

        bool IsAttack() const { return growth.IsAttackMost(promise.SpeaksOfHp()); }
        bool IsAny() const { return growth.HitsHarder() > 0 || growth.LastsLonger() > 0; }
        const std::string& sight() const { return way.empty() ? promise.text : way; }
        /// As it was offered: tools are, all else where no hits say how much it is.
        bool IsInPercent() const { return IsAny() && (tool || !promise.CountsHits()); }
    };

    Ref<Rect> panel;
    Ref<Text> titleText;
    Ref<SceneObject> textRootObject;
    Ref<Text> diffValueText;       // while it counts
    Ref<Text> scaleDiffValueText;  // at the end
    Ref<Text> sightText;
    Ref<Text> wordsText;

    /// At once; only a note that he hasn't had the time to read comes first. It says what was promised, and no more.
    static void Tell(Gain gain);
    /// Stories make room for it, and come back.
    static bool IsWaiting() { return s_waiting > 0; }
    /// The window has opened.
    void OnCompleteScaleAnimation();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    static Routine TellAfterOthers(Gain gain);
    void ShowInfo(Gain gain);
    void TellMore();
    bool HasLine() const;  ///< below what he will see
    void StandOverHero();
    void ShowTool() const;
    void RunOn();
    void ShowSoFar();
    float After() const;

    inline static int s_waiting = 0;
    Gain _gain;
    std::optional<Vec3> _usualPlace;
    float _rest = 0;  // until the window closes by itself
    RunningNumber _value;
};
