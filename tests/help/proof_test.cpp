/*
 * Hands made-up tokens and receipts to the client's support classes and checks what they accept. A
 * token put together by Payload and Proof goes into a SupportProof, which counts it for one player
 * and name until it runs out or is spent. A ReceiptRelay then cuts a receipt that suits the proof
 * into chat commands. Time is passed in as plain seconds, so nothing here really waits.
 */
#include <gtest/gtest.h>

#include "engine/device/encoding.h"
#include "session/systems_document.h"
#include "support/support_proof.h"

namespace {

const std::string seal(64, 'a'), key(32, 'b');

std::string Proof(const std::string& payload) { return ToBase64Url(payload) + '.' + seal; }
std::string Payload(const std::string& begins = "qzs1|live|1|7", const std::string& ends = "4c696c69") {
  return begins + "|10|20|" + key + '|' + ends;
}

// The result has exactly the length asked for: 180 gives a head filled with zeros up to 115, the
// '~' and 64 of seal. With the usual name, a length below 97 would cut into the head.
std::string Receipt(size_t length, const std::string& name = "4c696c69") {
  std::string head = "qzgn1|live|1|2|3|4|5|6|" + name + '|';
  head.resize(length - 65, '0');
  return head + '~' + seal;
}

}  // namespace

TEST(SupportProof, CountsForOnePlayerCharacterAndDesk) {
  const std::pair<std::string, bool> cases[] = {
      {Proof(Payload()), true},
      {Proof(Payload("qzs1|live|1|8")), false},
      {Proof(Payload("qzs1|live|0|7")), false},
      {Proof(Payload("qzs2|live|1|7")), false},
      {Proof(Payload("qzs1|test|1|7")), false},
      {Proof(Payload("qzs1|live|1|7", "4d")), false},
      {Proof(Payload() + "|more"), false},
      {Proof(Payload()) + '\n', false},
      {"A" + Proof(Payload() + "aa"), false},
      {"", false},
  };
  for (const auto& [token, valid] : cases) {
    SupportProof proof(7, "4c696c69");
    EXPECT_EQ(proof.Observe({1, token}, 0), valid) << token;
    EXPECT_EQ(proof.Valid(0), valid) << token;
  }
}

TEST(SupportProof, RunsOutAndIsNotTakenUpAgain) {
  SupportProof proof(7, "4c696c69");
  const std::string token = Proof(Payload());
  proof.Observe({1, token}, 0);
  EXPECT_TRUE(proof.Valid(239));
  EXPECT_FALSE(proof.Valid(240));
  proof.Spend();
  EXPECT_TRUE(proof.Reveal().empty());
  proof.Observe({1, token}, 10);
  EXPECT_FALSE(proof.Valid(10));
  // The same token counts again under a new serial, for 240 seconds from when it is seen: 10 + 240
  // = 250, so it still holds at 249.
  proof.Observe({2, token}, 10);
  EXPECT_TRUE(proof.Valid(249));
}

TEST(ReceiptRelay, SendsPiecesOneAfterTheOther) {
  SupportProof proof(7, "4c696c69");
  proof.Observe({1, Proof(Payload())}, 0);
  std::vector<std::string> said;
  bool takes = true;
  double now = 0;
  const auto drain = [&](ReceiptRelay& relay) {
    said.clear();
    for (const double end = now + 30; now < end; now += 0.06)
      relay.Tick(now, [&](const std::string& command) { return takes && (said.push_back(command), true); });
    return said.size();
  };
  // A piece holds 180 characters, so 12'300 make 68 full pieces and one of 60. One character more
  // and nothing is sent.
  const std::pair<std::string, size_t> cases[] = {
      {Receipt(180), 1},       {Receipt(181), 2},           {Receipt(12'300), 69},   {Receipt(12'301), 0},
      {Receipt(180, "4d"), 0}, {Receipt(180).substr(1), 0}, {Receipt(180) + '~', 0}, {"", 0},
  };
  for (const auto& [receipt, pieces] : cases) {
    ReceiptRelay relay;
    relay.Notify(receipt, 1, proof);
    EXPECT_EQ(drain(relay), pieces) << receipt.substr(0, 80);
  }

  ReceiptRelay relay;
  relay.Notify(Receipt(181), 1, proof);
  relay.Notify(Receipt(181), 1, proof);
  takes = false;
  EXPECT_EQ(drain(relay), 0u);
  takes = true;
  EXPECT_EQ(drain(relay), 2u) << "once for each case, and nothing is lost";
  EXPECT_TRUE(said[0].starts_with("/qz_support_notify "));
  EXPECT_NE(said[0].find(" 1 2 qzgn1|"), std::string::npos);
  EXPECT_TRUE(said[1].ends_with(" 2 2 a"));
}
