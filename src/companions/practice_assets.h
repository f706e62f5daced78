#pragma once
#include <string>

class LocalModule;

// Adds `setup` to the asset and text module, which opens the content for the native asset library. `package`
// is the folder of the files that came with the application; downloaded ones go before them.
void AddPracticeAssets(LocalModule& module, const std::string& package);

// A file or folder of what the application brings along, which the build puts beside the program.
std::string BuiltContent(const std::string& name);
