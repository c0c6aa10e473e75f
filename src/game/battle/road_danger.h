#pragma once

/// From the third road on its rooms are to be feared. Fog and Open Water, and the first roads on which one learns, have
/// their own measure.
namespace RoadDanger {

bool IsHere();
/// Times as long as elsewhere small foes catch their breath between two strikes.
float Breath();
/// Seconds for which they let another one strike first at the same place.
float Patience();
/// So many more of them come close at a time.
int MoreStrikers();

}  // namespace RoadDanger
