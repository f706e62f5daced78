// How many of the values are above zero.
extern "C" int SampleCount(const float* values, int count) {
  int above = 0;
  for (int i = 0; i < count; ++i) above += values[i] > 0;
  return above;
}
