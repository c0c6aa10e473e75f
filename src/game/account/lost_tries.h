#pragma once

/// Nobody is to be stuck: each try that is lost on the newest road wears its monsters down a little. This device keeps count.
namespace LostTries {

void Add();
void Forget();

/// Times as strong as its stages say.
float Wear();

}  // namespace LostTries
