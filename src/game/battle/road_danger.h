#pragma once

/// From the third road on its rooms are to be feared. Fog and Open Water, and the first roads on which one learns, have
/// their own measure.
namespace RoadDanger {

bool IsHere();
/// Times as long as elsewhere small foes catch their breath between two strikes.
float Breath();
/// The same for bosses between two attacks: none of their blows takes much, so there are more of them.
float BreathOfBoss();
/// Seconds for which they let another one strike first at the same place.
float Patience();

}  // namespace RoadDanger
