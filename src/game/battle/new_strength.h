#pragma once
#include <string>

#include "engine/core/instances.h"

class MonsterActor;

/// What has been bought since the last walk shows on the next one: foes who would have stood one hit more break in
/// gold.
class NewStrength final : public SceneService<NewStrength> {
public:
    /// So many times as hard he hits as on his last walk.
    float times = 1;

    /// `surplus` is what the blows on a foe who falls were worth beyond his health, as a part of it.
    bool Fells(float surplus) const { return 1 + surplus < times; }

    /// He has read there that one hit fells those of that name now.
    void Promise(const std::string& name, int lamp);
    /// So any hit of his side does, also a tool's.
    bool FellsAtOnce(const MonsterActor& foe) const;

private:
    std::string _fallsAtOnce;
    int _lamp = 0;
};
