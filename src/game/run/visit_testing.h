#pragma once
#include <string>

#include "game/test_scene_testing.h"

class RoadPlayer;
struct StageTableData;

/// From the lobby into the first stage of the account's chapter.
void EnterRun(TestScene& scene);
/// As if the account had just opened that chapter. Its maps are chosen all at once.
void OpenChapter(TestScene& scene, int chapter, bool fog);
/// Puts the player onto a stage of his run, as if he had come that far.
void VisitStage(TestScene& scene, int number);
/// The same with a map that the run may not have, as that stage or as its next one.
void VisitMap(TestScene& scene, const std::string& mapId, int number = 0);
/// As if the player had chosen him on the way.
void TakeHero(TestScene& scene, const std::string& actorId);
/// Gives the hero the level and the tools of typical people who come to that stage, and `times` their HP.
void ArmHero(const StageTableData& stage, float times);
/// As many skills as they have chosen on the way there.
void LearnSkills(TestScene& scene, RoadPlayer& player, const StageTableData& stage);

/// The lamp where the road that is walked has its first well.
int FindWell();
/// As if whoever leads had just won a road with so many hits on its boss.
void WinWithHits(int hits);
