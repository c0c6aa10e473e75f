#pragma once
#include <map>
#include <string>

#include "engine/core/fields.h"

/// How loud groups of sounds are. Each group has a level that the player sets and a fade that the game sets; neither
/// disturbs the other.
class SoundMixer {
public:
    static constexpr float kSilent = -80;  ///< decibels

    static void SetLevel(const std::string& group, float decibels);
    static float Level(const std::string& group);
    /// Moves the fade to `target`, 0 silent to 1, over some seconds of real time.
    static void FadeTo(const std::string& group, float target, float seconds);
    /// What its sounds are multiplied with at the moment.
    static float GainOf(const std::string& group);

    /// Called in each frame in which a sound is heard that others step back for. 1 takes the place of the music.
    static void Hush(float share);
    /// What is left of the music, or of what has taken its place.
    static float Hushed(bool tookPlace);

    /// Called in each frame in which one of the many small sounds is heard: a hit, a shot. Answers what each is
    /// multiplied with, so that a hail of them is hardly louder than a few, and softer still behind what others step
    /// back for.
    static float JoinCrowd();
};

/// Where the fades of some groups shall go together.
struct MixerSnapshot {
    std::map<std::string, float> fades;

    static void Describe(Fields& fields);
    void MoveTo(float seconds) const;
};
