#pragma once

class Call;
struct DropLimits;

/// Books what a chest or a character box held: power points, transcend points, new characters and points for the
/// balance. Answers the ids of the new characters in "adChrIdPay". Returns whether a character came out.
bool TakeBoxContents(Call& call, const DropLimits& limits);

/// A character drawn again gives one transcend point, until it has all that its levels need.
void AddTranscendPoint(struct Character& hero);
