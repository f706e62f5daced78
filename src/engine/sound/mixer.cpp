/*
 * Mixes the voices into stereo floats through an OpenAL loopback device, which renders only when
 * asked. Render lets the streamed voices refill themselves before each block and then mixes it.
 * OpenAL's calls go to the thread's current context, so the methods that need one call Use first.
 * The gate guards the list of streamed voices and their state, which the rendering thread and the
 * game's thread share.
 */
#include "engine/sound/mixer.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/sound/voice.h"

namespace {

constexpr float highsFromBehind = 0.16f;  // of their strength
constexpr size_t fading = 1;              // s; then nothing is left of the last voice
constexpr size_t renderedAtOnce = 512;    // frames; streamed voices keep more than that ahead

template <class Function>
Function Extension(const char* name) {
  return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}
const auto openLoopback = Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
const auto renderSamples = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
const auto setThreadContext = Extension<PFNALCSETTHREADCONTEXTPROC>("alcSetThreadContext");
const auto getThreadContext = Extension<PFNALCGETTHREADCONTEXTPROC>("alcGetThreadContext");
const auto makeFilters = Extension<LPALGENFILTERS>("alGenFilters");
const auto deleteFilters = Extension<LPALDELETEFILTERS>("alDeleteFilters");
const auto setFilterKind = Extension<LPALFILTERI>("alFilteri");
const auto setFilter = Extension<LPALFILTERF>("alFilterf");

}  // namespace

Mixer::Mixer(int rate) : rate(rate) {
  // clang-format off
  const ALCint format[] = {
      ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
      ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
      ALC_FREQUENCY, rate,
      ALC_HRTF_SOFT, ALC_FALSE,
      ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE,  // a crowded fight doesn't crackle
      0};
  // clang-format on
  device = openLoopback(nullptr);
  context = device ? alcCreateContext(device, format) : nullptr;
  if (!context) throw InvalidOperationError("The sound mixer doesn't start");
  Use();
  // Volume falls in a straight line between a source's reference and maximum distance: with 1 and
  // 500 it is half at 250.5.
  alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
  makeFilters(1, &filter);
  setFilterKind(filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
}

Mixer::~Mixer() {
  Use();
  deleteFilters(1, &filter);
  // The context must not be current on this thread any more when it is destroyed.
  if (getThreadContext() == context) setThreadContext(nullptr);
  alcDestroyContext(context);
  alcCloseDevice(device);
}

void Mixer::Use() {
  if (getThreadContext() != context) setThreadContext(context);
}

void Mixer::Render(std::span<float> stereo) {
  // Counts frames, two floats each. At a rate of 48000, mixing stops once more than 48000 frames
  // have passed without a voice, and a new voice sets the count back to 0.
  quiet = voices > 0 ? 0 : quiet + stereo.size() / 2;
  if (quiet > fading * size_t(rate)) {
    std::ranges::fill(stereo, 0.0f);
    return;
  }
  // The caller may be in the middle of another mixer's work, so its context is put back at the
  // end.
  ALCcontext* before = getThreadContext();
  Use();
  // A block is 512 frames, 10.7 ms at 48000. Streamed voices have 80 ms queued, so they can't run
  // dry within one.
  while (!stereo.empty()) {
    const auto block = stereo.first(std::min(stereo.size(), renderedAtOnce * 2));
    {
      // Held for the refilling only; other threads can get at the voices while the block is mixed.
      std::lock_guard hold(gate);
      for (Voice* voice : streamed) voice->Refill();
    }
    renderSamples(device, block.data(), ALCsizei(block.size() / 2));
    stereo = stereo.subspan(block.size());
  }
  setThreadContext(before);
}

void Mixer::SetListener(Vec3 position, Quat rotation, bool nowMirrored) {
  Use();
  mirrored = nowMirrored;
  const Vec3 place = ToMixer(position), forward = ToMixer(rotation * Vec3(0, 0, 1)),
             up = ToMixer(rotation * Vec3(0, 1, 0));
  const float directions[] = {forward.x, forward.y, forward.z, up.x, up.y, up.z};
  ears = position;
  // Without its height, so that only the turn along the ground decides what is behind.
  ahead = Normalized(rotation * Vec3(0, 0, 1) * Vec3(1, 0, 1));
  alListener3f(AL_POSITION, place.x, place.y, place.z);
  alListenerfv(AL_ORIENTATION, directions);
}

void Mixer::ShadeFromBehind(unsigned source, Vec3 position) const {
  // 0 from ahead to the side, 1 straight behind. At 120 degrees from ahead it is 0.5, which leaves
  // 0.58 of the highs.
  const float behind = std::max(0.0f, -glm::dot(ahead, Normalized((position - ears) * Vec3(1, 0, 1))));
  setFilter(filter, AL_LOWPASS_GAINHF, glm::mix(1.0f, highsFromBehind, behind));
  alSourcei(source, AL_DIRECT_FILTER, static_cast<ALint>(filter));  // takes its present values
}

void Mixer::AddStreamed(Voice& voice) {
  std::lock_guard hold(gate);
  streamed.push_back(&voice);
}

void Mixer::RemoveStreamed(Voice& voice) {
  std::lock_guard hold(gate);
  std::erase(streamed, &voice);
}
