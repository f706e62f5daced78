#pragma once
#include <string_view>

#include "engine/base/math.h"

class LoginFields;
class PasswordEye;

// The field for the account name or, with `secret`, for the password. A press opens the phone's editor.
void EntryField(const Rect& rect, LoginFields& fields, bool secret, PasswordEye& eye);

void FieldLabel(const Rect& rect, std::string_view text);  // over a field or a choice
