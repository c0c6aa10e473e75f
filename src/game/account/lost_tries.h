#pragma once

/// Nobody is to be stuck: each try that is lost on the newest road wears its monsters down a little, once there is fog to
/// practise in. This device keeps count.
namespace LostTries {

void Add();
void Forget();
/// Since the newest road was opened.
int Count();

/// Times as strong as its stages say.
float Wear();

}  // namespace LostTries
