#include "game/account/lost_tries.h"

#include "game/account/own_records.h"

namespace {

constexpr const char* kTries = "_LostTries";

}  // namespace

void LostTries::Add() {
    OwnRecords::Set(kTries, Count() + 1);
}

void LostTries::Forget() {
    OwnRecords::Set(kTries, 0);
}

int LostTries::Count() {
    return OwnRecords::Get(kTries);
}
