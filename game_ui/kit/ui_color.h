/*
 * Keeps colours as hex strings known at compile time, `inline` so that one definition serves
 * wherever the header is included. The names up to SkyBlue hold six digits, red, green and blue;
 * those after it hold eight, so code that cuts such a string apart must look at its length first.
 */
#pragma once

/// The game's palette. Texts take it by `Colored` (text_definition.h).
/// `Theme` gives templates the same colours.
namespace UiColor {

inline constexpr auto Fukushia = "#fa3c8c";
inline constexpr auto Azure = "#0096ff";
inline constexpr auto RedRyb = "#ff1c0b";
inline constexpr auto TropicalOrange = "#ff701a";
inline constexpr auto Turquoise = "#00AAB9";
inline constexpr auto BrightTurquoise = "#00FFE4";
inline constexpr auto Arsenic = "#3c4346";
inline constexpr auto AuroMetalSaurus = "#6a8181";
inline constexpr auto WildBlueYonder = "#a0a9c9";
inline constexpr auto AntiFlashWhite = "#ebeff4";
inline constexpr auto PaleGray = "#d9e2ec";
// Close to TropicalOrange: only green differs, 0x7f (127) against 0x70 (112).
inline constexpr auto VividOrange = "#ff7f1a";
inline constexpr auto DarkGray = "#4c4c4c";
inline constexpr auto Gray = "#808080";
inline constexpr auto White = "#ffffff";
inline constexpr auto SpanishGray = "#989898";
inline constexpr auto BrightSkyBlue = "#34d5ff";
inline constexpr auto ElectricPurple = "#b500f8";
inline constexpr auto BrightPink = "#ff6f94";
inline constexpr auto VividBlue = "#1585d3";
inline constexpr auto BrightOrange = "#ff9600";
inline constexpr auto VividGreen = "#02cf71";
inline constexpr auto VividPinkRed = "#ff376b";
inline constexpr auto DarkCrimson = "#78001b";
inline constexpr auto Violet = "#770bc3";
inline constexpr auto TealGreen = "#009b8f";
inline constexpr auto CherryRed = "#ef3352";
inline constexpr auto SkyBlue = "#3786d2";

// With their opacity in front: these colour surfaces, not texts.
inline constexpr auto Transparent = "#00ffffff";
// 0x80 is 128 of 255, so black at about 50%.
inline constexpr auto ModestGrayOut = "#80000000";
// 0x99 is 153 of 255, so black at 60%.
inline constexpr auto Cover = "#99000000";

}  // namespace UiColor
