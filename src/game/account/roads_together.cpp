/*
 * Keeps a count for each actor id in OwnRecords and calls it few while it is below two, so the
 * second Add ends that.
 */
#include "game/account/roads_together.h"

#include "game/account/own_records.h"

namespace {

int CountWith(const std::string& actorId) {
    return OwnRecords::Get("_RoadsWith" + actorId);
}

}  // namespace

void RoadsTogether::Add(const std::string& actorId) {
    OwnRecords::Set("_RoadsWith" + actorId, CountWith(actorId) + 1);
}

bool RoadsTogether::AreFew(const std::string& actorId) {
    constexpr int kFew = 2;
    return CountWith(actorId) < kFew;
}
