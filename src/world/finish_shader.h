#pragma once

class ShaderLibrary;

// Works over the drawn world before it shows: how light it is, its colours, and what light does in the air.
inline constexpr char finishShader[] = "Qz/MobileFinish";

struct FinishPass {
  enum Number { BloomStart, Blur, Occlusion, Finish, ShaftStart, ShaftBlur, ExposureOnly };
};

void AddFinishShader(ShaderLibrary& shaders);
