/*
 * Builds the texts that need more than a table lookup: coloured and sprite tags, refusals, names
 * put together from two parts, reading times and the long gacha cautions. The functions keep no
 * state and return fresh strings, with tags left in for whatever draws the text.
 */
#include "game_ui/kit/text_definition.h"

#include <fmt/format.h>

#include "base/text_format.h"

namespace {

std::string Sprite(const char* name) { return "<sprite name=" + std::string(name) + ">"; }

// With an item the words become a sentence about it, "ガチャ" giving "ガチャは実装中です"; without one they
// stand alone.
std::string About(const std::string& item, const char* what) { return item.empty() ? what : item + "は" + what; }

}  // namespace

std::string RichTextSnippet::OrangeRightArrows() {
  auto arrow =
      "<sprite name=\"" + std::string(TextSpriteName::RightArrow) + "\" color=" + UiColor::TropicalOrange + ">";
  return arrow + arrow + arrow;
}

std::string Colored(std::string_view color, std::string_view text) {
  return fmt::format("<color={}>{}</color>", color, text);
}

// Expects a text already found to show nothing and only picks the reason: spaces alone give
// `missing`, anything else is blamed on emoji, even ordinary letters.
std::string RefusalOfBlank(const PlayerText& text, std::string missing) {
  return Trimmed(text.Raw()).empty() ? std::move(missing) : "絵文字は表示できません";
}

namespace TextDefinition {

std::string RankingAttribute(std::optional<RankingAttributes> attribute) {
  if (attribute == RankingAttributes::All) return "総合";
  if (!attribute) return "";
  // Converts by number, so both enumerations must give the same attribute the same value.
  return CharacterAttribute(static_cast<CharacterAttributes>(*attribute));
}

std::string CharacterDisplayName(const std::string& characterBaseName, const std::string& characterName) {
  return characterBaseName + "[" + characterName + "]";
}

float EstimateSecondsToRead(int textLength) {
  // Fifty letters take 50 * 60 / 500 + 1.6 = 7.6 seconds; an empty text still gets the margin of
  // 1.6.
  constexpr float LettersAMinute = 500, Margin = 1.6f;
  return static_cast<float>(textLength * 60) / LettersAMinute + Margin;
}

// clang-format off
std::string GachaRateCautions() {
  return Sprite(TextSpriteName::SentenceBlue) +
         " 個別の提供割合は、小数点第2位以上を表示しているため"
         "レアリティ別の合計値または全体の合計値が100％にならない場合があります。";
}

std::string GachaCautions() {
  return Sprite(TextSpriteName::SentenceBlue) +
         " キャラクターごとに設定された提供割合に基づき、1回ごとに抽選を行います。"
         "複数回ガチャを引いた場合も、提供割合に基づき抽選を行います。\n\n"
         "サーバーとの通信状況やその他の原因により、ガチャの演出がスキップされたり、"
         "演出が正常に表示されない場合がありますが、キャラクターやガチャポイントなどは正常に獲得できておりますので、"
         "お問い合わせの前に一度、該当する一覧をご確認ください。\n\n"
         "獲得済みのキャラクターが排出された場合、自動で対象のスタイルカードに変換されます。"
         "スタイルカードはキャラクターの限界突破に使用します。";
}
// clang-format on

}  // namespace TextDefinition

std::string AlphaVersion::Master(const std::string& item) { return About(item, "マスター版で実装予定です"); }
std::string AlphaVersion::CommingSoon(const std::string& item) { return About(item, "実装中です"); }
std::string AlphaVersion::MasterData(const std::string& item) { return About(item, "マスター入力待ちです"); }
