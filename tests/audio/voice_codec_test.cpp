/*
 * Sends practice speech through the codec frame by frame and compares what comes out with what
 * went in, then damages packets and demands that they are refused. Encode returns the number of
 * bytes and Decode the number of samples; both say 0, without throwing, when they refuse.
 */
#include "audio/voice_codec.h"

#include <gtest/gtest.h>

#include <cmath>

#include "audio/voice_policy.h"
#include "companions/practice_speech.h"
#include "engine/base/random.h"

namespace {

constexpr size_t frame = QzVoicePolicy::frame;

struct Codec : testing::Test {
  void SetUp() override { ASSERT_TRUE(codec.Available()); }

  // Offers room for the longest payload and cuts it to what was written; a refusal gives an empty
  // vector.
  std::vector<uint8_t> Encoded(std::span<const int16_t> samples) {
    std::vector<uint8_t> bytes(QzVoicePolicy::longestPayload);
    bytes.resize(size_t(codec.Encode(samples, bytes)));
    return bytes;
  }

  QzVoiceCodec codec;
  // Room for one frame, overwritten by each Decode. Braces around the size would make a single
  // sample of that value.
  std::vector<int16_t> decoded = std::vector<int16_t>(frame);
};

TEST_F(Codec, KeepsSpeechUnderstandable) {
  for (const float pitch : {92.0f, 262.0f})
    for (const float loudness : {0.05f, 1.0f, 8.0f}) {
      std::vector<int16_t> speech = PracticeSpeech{pitch, 1}.Say(1, 10 * frame);
      // Speech made eight times as loud may leave the 16-bit range, and converting such a float is
      // undefined, so it is cut off first.
      for (int16_t& sample : speech) sample = int16_t(std::clamp(sample * loudness, -32768.0f, 32767.0f));
      double power = 0, noise = 0;
      for (size_t at = 0; at < speech.size(); at += frame) {
        const auto part = std::span(speech).subspan(at, frame);
        const std::vector<uint8_t> bytes = Encoded(part);
        EXPECT_LE(bytes.size(), frame * sizeof(int16_t) / 3);
        ASSERT_EQ(codec.Decode(bytes, decoded), int(frame));
        for (size_t i = 0; i < frame; ++i) {
          power += std::pow(part[i], 2);
          noise += std::pow(part[i] - decoded[i], 2);
        }
      }
      // 20 dB means that the power of the error is less than a hundredth of that of the speech.
      EXPECT_GT(10 * std::log10(power / noise), 20) << pitch << " Hz, " << loudness << " times as loud";
    }
}

TEST_F(Codec, RefusesWhatIsDamaged) {
  const std::vector<uint8_t> whole = Encoded(PracticeSpeech().Say(1, frame));
  Random chance{3};
  for (int i = 0; i < 2000; ++i) {
    std::vector<uint8_t> bytes = whole;
    // Flips a single bit, the smallest damage there is.
    bytes[size_t(chance.Whole(0, int(bytes.size()) - 1))] ^= uint8_t(1 << chance.Whole(0, 7));
    EXPECT_EQ(codec.Decode(bytes, decoded), 0);
    // Cuts off at least one byte, and sometimes all of them.
    bytes.resize(size_t(chance.Whole(0, int(bytes.size()) - 1)));
    EXPECT_EQ(codec.Decode(bytes, decoded), 0);
  }
  EXPECT_EQ(codec.Decode(whole, std::span(decoded).first(frame - 1)), 0) << "there is no room for it";
  std::vector<uint8_t> small(whole.size() - 1);
  EXPECT_EQ(codec.Encode(PracticeSpeech().Say(1, frame), small), 0);
}

TEST(MissingCodec, IsOnlyMissing) { EXPECT_FALSE(QzVoiceCodec("no_such_codec").Available()); }

}  // namespace
