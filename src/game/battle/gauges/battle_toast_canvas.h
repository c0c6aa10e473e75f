#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "game/basics/dialogs/notice_canvas.h"

class Actor;

/// One banner for what the player has to know in a fight. A new text replaces the old one. It stands still with the
/// fight, and waits until a boss has made his entrance and while skills are chosen. It always stands right below the
/// bars at the upper edge, where the camera lets no boss go. What was said in the room before goes when he comes.
class BattleToastCanvas final : public SceneService<BattleToastCanvas, NoticeCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> foeMark;     ///< lies under small foes of a kind as long as it is spoken of
    Ref<SceneObject> soughtMark;  ///< … until they fall, where it is asked for
    std::vector<std::string> asksForFall;

    /// Whoever has fallen is told no more about his foes.
    static bool IsHeroStanding();

    /// The text as it is read, not its id. What is said about a foe goes when he or the hero falls.
    void ShowToast(const std::string& text, float remainTime, float maxAlpha = 1, const Actor* foe = nullptr);
    /// What to do about a boss: it stands below his name and goes with it, or stays if nobody can have read
    /// it.
    void ShowWithArrival(const std::string& text, float remainTime);

    /// What a small one does is told three times in a life, and only when nothing else is being read. {0} is his name.
    /// His kind is marked, unless the words are about something else.
    static void TellOfSmallFoe(const Actor& foe, const std::string& stringId, float seconds, bool marks = true);

    /// Who has just read something in this fight looks up again before the next.
    static bool HasJustSpoken();
    /// Nobody needs the same words again while he still fights the same ones.
    bool WasShownLately(const std::string& text) const;
    /// What to do about a foe is said once on a road, and once more if just that has hurt the hero since (0: anything
    /// that he does) or he fell before it was read. Whoever tries out a hero reads about him alone.
    bool IsNewsAbout(const Actor& foe, const std::string& text, int attackState = 0) const;

    void OnUpdate() override;
    void OnDisabled() override;

private:
    void MarkKindOf(const Actor& foe, bool untilTheyFall);
    void StandBelowName();
    void TakePlace();

    struct Shown {
        double last = 0;
        int times = 0;
        bool wasCutShort = false;
    };
    std::map<std::string, Shown> _shown;
    std::optional<double> _spokeAt;  // in this fight
    std::optional<Vec3> _usualPlace;
    Ref<const Actor> _foe;
    std::vector<Ref<SceneObject>> _marks;
    int _stage = 0;  // where it was said
    bool _waits = false;
    bool _comesWithBoss = false;
};
