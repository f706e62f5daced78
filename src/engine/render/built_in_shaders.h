#pragma once

class ShaderLibrary;

// The engine's own shaders:
// "Sprites/Default": vertex colour times `_MainTex` times `_Color`, blended; for lines and trails too.
// "Engine/Lit": a matt surface of `_MainTex` times `_Color` with light, shadows and fog; for tests and tools.
void AddBuiltInShaders(ShaderLibrary& shaders);
