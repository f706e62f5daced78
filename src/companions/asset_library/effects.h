#pragma once

void ForgetEffects();  // what was read of the content
