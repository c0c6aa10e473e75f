#include "game/account/lost_tries.h"

#include "engine/core/settings.h"

namespace {

constexpr const char* kTries = "_LostTries";

}  // namespace

void LostTries::Add() {
    Settings::Set(kTries, Count() + 1);
}

void LostTries::Forget() {
    Settings::Set(kTries, 0);
}

int LostTries::Count() {
    return Settings::GetInt(kTries);
}
