#pragma once
#include <string>

class Call;

/// Books what a mail or an event gives. "cu" is a currency by its code, "be" so many rolled items of a grade, "fe" one
/// certain item. Items come with the call as "EqpLst".
void TakeGift(Call& call, const std::string& type, const std::string& value, int count);
