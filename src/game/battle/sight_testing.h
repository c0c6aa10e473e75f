#pragma once

#include <functional>
#include <vector>

#include "engine/core/math.h"

class FramePainter;
class Renderer;

/// What is left to a player's eyes by what shines and flies on his own side: 1 as if nothing of that was there, 0 not a
/// thing, -1 nobody to be seen.
struct Sight {
    float hero = -1;
    float danger = -1;  // warnings and foes' shots
    float boss = -1;
    float foes = -1;
    float covered = 0;  // part of the picture on which his own side is seen
};

/// Draws the present moment several times, with and without each of them. Where his side shows little there is nothing
/// to say.
Sight MeasureSight(FramePainter& painter);

/// How much is seen of the hero now, as if he stood alone on that ground: 1 all of him, 0 nothing, -1 he isn't there.
float MeasureHero(FramePainter& painter);

/// How much is seen now of the ground that is red, as if nobody but the hero stood on it and nothing flew above it. -1
/// none is.
float MeasureRedGround(FramePainter& painter);

/// How far somebody stands out from what is around him now: as many times as he differs from that, in all that is seen
/// of him, it differs from itself. At 1 he is one more speck in it.
struct Prominence {
    float hero = -1;  // nobody to be seen
    std::vector<float> foes;
};
Prominence MeasureProminence(FramePainter& painter);
/// The same for all those together who are chosen, how far they are of another colour than what is around them, as
/// somebody sees who only glances at them (0 the same, 1 another or far brighter), and how much of the picture each of
/// so many takes.
struct Appearance {
    float prominence = -1;
    float color = 0;
    float part = 0;
};
Appearance MeasureAppearance(FramePainter& painter, const std::function<bool(const Renderer&)>& which, int count);
/// How bright the floor around the hero is and which colour it has, without anybody on it. Two that are further than 1
/// from each other are told apart at a glance, below 0.3 they are the same.
Vec3 MeasureFloor(FramePainter& painter);

/// How loud some of what is seen is now, for eyes: how much it changes where it is. -1 it isn't there. What may be
/// overlooked should be quieter than what may not.
float MeasureLoudness(FramePainter& painter, const std::function<bool(const Renderer&)>& which);
/// Which part of what is red in the picture now is danger, or somebody who is about to strike. -1 nothing is red.
float MeasureRed(FramePainter& painter);
bool IsHero(const Renderer& renderer);
bool IsAnyFoe(const Renderer& renderer);
/// Warnings and foes' shots.
bool IsDanger(const Renderer& renderer);
/// What shines and flies on the hero's side.
bool IsOwnSplendour(const Renderer& renderer);
