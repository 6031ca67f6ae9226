.pragma library

// Where the parts of an icon stand. Each keeps to a corner, an edge or the middle (`across` from 0 at the left to 1 at
// the right, `down` from the top), is moved from there by `x` and `y`, and has room for `width` and `height`,
// with a sign `before` the text. Pictures with words tell how large their `letters` are.
const places = {
  // The thing itself: its kind along the left edge, its rarity below, figures at the lower right.
  Attribute: { across: 0, down: 0, x: 2, y: 2, width: 52, height: 52 },
  Role: { across: 0, down: 0, x: 5, y: 54, width: 44, height: 44 },
  CharacterType: { across: 0, down: 0, x: 5, y: 97, width: 44, height: 44 },
  FirstMemoryKind: { across: 0, down: 0, x: 6, y: 6, width: 46, height: 46 },
  SecondMemoryKind: { across: 0, down: 0, x: 6, y: 52, width: 46, height: 46 },
  Rarity: { across: 0, down: 1, x: 2, y: -4, width: 84, height: 42 },
  LowerRightText: { across: 1, down: 1, x: -12, y: -8, width: 164, height: 90 },
  LowerRightTextBeside: { across: 1, down: 1, x: -10, y: -8, width: 102, height: 90 },
  RarityBesideLong: { across: 0, down: 1, x: 0, y: -5, width: 66, height: 33 },
  LongTextBeside: { across: 1, down: 1, x: -8, y: -6, width: 124, height: 40 },

  // Ribbons, badges and plates on the upper edge.
  Tasuki: { across: 0, down: 0, x: -6, y: 8, width: 132, height: 40, letters: 24 },
  TasukiBeside: { across: 0, down: 0, x: 44, y: 8, width: 132, height: 40, letters: 24 },
  LeftBadge: { across: 0, down: 0, x: 2, y: 2, width: 60, height: 60 },
  RightBadge: { across: 1, down: 0, x: 8, y: -8, width: 60, height: 60 },
  BadgeLabel: { across: 0.5, down: 0, x: 0, y: -14, width: 132, height: 40, letters: 24 },
  TextWithClock: { across: 0.5, down: 0, x: 0, y: 8, width: 168, height: 36, before: 30 },
  TopLeftText: { across: 0, down: 0, x: 12, y: 8, width: 120, height: 40 },
  TopCenterText: { across: 0.5, down: 0, x: 0, y: -14, width: 172, height: 36 },
  CountText: { across: 1, down: 0, x: -8, y: 8, width: 96, height: 36 },
  Notification: { across: 1, down: 0, x: 10, y: -10, width: 44, height: 44 },
  Caution: { across: 1, down: 0, x: -4, y: 4, width: 52, height: 52 },
  Event: { across: 1, down: 0, x: -4, y: 2, width: 52, height: 52 },

  // States at the right edge.
  Penalty: { across: 1, down: 0, x: -4, y: 56, width: 48, height: 48 },
  StatusEffect: { across: 1, down: 0, x: -4, y: 56, width: 48, height: 48 },
  AffectionLevel: { across: 1, down: 1, x: -8, y: -6, width: 68, height: 62 },
  Costume: { across: 0, down: 0, x: 6, y: 8, width: 76, height: 36 },

  // What else a skill does, and the ranks of a module's gears.
  LeftColorImage: { across: 0, down: 0, x: 8, y: 8, width: 50, height: 50 },
  LeftKind: { across: 0, down: 0, x: 13, y: 13, width: 40, height: 40 },
  RightColorImage: { across: 1, down: 0, x: -8, y: 8, width: 50, height: 50 },
  RightKind: { across: 1, down: 0, x: -13, y: 13, width: 40, height: 40 },
  LeftModuleGear: { across: 0, down: 0, x: 4, y: 30, width: 54, height: 54 },
  TopModuleGear: { across: 0.5, down: 0, x: 0, y: 2, width: 54, height: 54 },
  RightModuleGear: { across: 1, down: 0, x: -4, y: 30, width: 54, height: 54 }
};

function of(name) { return places[name] ?? places.Rarity }
function x(place, width) { return place.across * (width - place.width) + place.x }
function y(place, height) { return place.down * (height - place.height) + place.y }
