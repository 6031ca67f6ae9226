pragma Singleton
import QtQuick

// All that decides how the game looks. Templates use these names and no values of their own.
// The world is a school day in soft light: paper, ink and bright stationery under an open sky.
QtObject {
  // The game's palette, for signs and surfaces. Texts colour their parts with the same codes.
  readonly property color fukushia: "#fa3c8c"
  readonly property color azure: "#0096ff"
  readonly property color redRyb: "#ff1c0b"
  readonly property color tropicalOrange: "#ff701a"
  readonly property color turquoise: "#00aab9"
  readonly property color brightTurquoise: "#00ffe4"
  readonly property color arsenic: "#3c4346"
  readonly property color auroMetalSaurus: "#6a8181"
  readonly property color wildBlueYonder: "#a0a9c9"
  readonly property color antiFlashWhite: "#ebeff4"
  readonly property color paleGray: "#d9e2ec"
  readonly property color vividOrange: "#ff7f1a"
  readonly property color darkGray: "#4c4c4c"
  readonly property color gray: "#808080"
  readonly property color white: "#ffffff"
  readonly property color black: "#000000"
  readonly property color spanishGray: "#989898"
  readonly property color brightSkyBlue: "#34d5ff"
  readonly property color electricPurple: "#b500f8"
  readonly property color brightPink: "#ff6f94"
  readonly property color vividBlue: "#1585d3"
  readonly property color brightOrange: "#ff9600"
  readonly property color vividGreen: "#02cf71"
  readonly property color vividPinkRed: "#ff376b"
  readonly property color darkCrimson: "#78001b"
  readonly property color violet: "#770bc3"
  readonly property color tealGreen: "#009b8f"
  readonly property color cherryRed: "#ef3352"
  readonly property color skyBlue: "#3786d2"
  readonly property color transparent: "#00ffffff"
  readonly property color modestGrayOut: "#80000000"
  readonly property color cover: "#99000000"

  // Surfaces, from the farthest to the nearest.
  readonly property color skyTop: "#bfe4ff"
  readonly property color skyBottom: "#f6fbff"
  readonly property color farCloud: "#d2ecff"       // behind the white ones
  readonly property color sunbeam: "#66ffffff"
  readonly property color backdrop: "#8c123a68"     // dims what lies behind a window
  readonly property color desk: "#e8f1fa"           // sunken places: tracks, wells, empty slots
  readonly property color paper: "#ffffff"
  readonly property color paperTo: "#fafdff"        // paper turns a little blue towards its lower end
  readonly property color line: "#d3e0ee"
  readonly property color header: "#e3f3ff"         // the strip with a window's title
  readonly property color headerTo: "#d3ebff"
  readonly property color tab: "#ecf6fe"            // an index tab that is not open
  readonly property color tabTo: "#d2e5f6"
  readonly property color glass: "#d9ffffff"        // lies on pictures
  readonly property color phone: "#3b4a6b"
  readonly property color phoneTo: "#27324c"
  readonly property color metal: "#f7faff"          // a binder's rings, and the holes that they go through
  readonly property color metalTo: "#b9c9de"
  readonly property color hole: "#8fa9c6"
  readonly property color marker: "#66ffe27a"       // a highlighter's stroke under what matters
  readonly property color shade: "#3d2c5a8c"        // the shadow of everything

  // The light that falls into a room, by the time of day: on everything in it, from the sky, and back from the floor.
  readonly property var light: ({
    morning: { room: "#fff8ea", sky: "#33ffe3a6", floor: "#00ffe3a6", beam: "#38fff3cf", mote: "#fffbe6" },
    day: { room: "#ffffff", sky: "#1affffff", floor: "#00ffffff", beam: "#30ffffff", mote: "#ffffff" },
    evening: { room: "#ffe9d8", sky: "#40d0607c", floor: "#33ffa648", beam: "#3dffc078", mote: "#ffe1a8" },
    night: { room: "#8792d2", sky: "#4016246b", floor: "#38ffb45e", beam: "#12bcd2ff", mote: "#ffe98a" }
  })

  // Land on maps, on the way that all go, on one that leads aside, and on the hard one. `firs` is how many trees are.
  readonly property var land: ({
    Normal: { far: "#cfeccf", grass: "#a9dd8c", grassTo: "#7cc86f", road: "#fbeccb", trunk: "#a9805e", petal: "#ffb3d0", firs: 0.2,
      leaves: ["#ffc0d6", "#6dbf78", "#5fb9a4", "#f5b45f"] },
    Branch: { far: "#c6ecec", grass: "#94dccd", grassTo: "#58bfb4", road: "#f0f6e2", trunk: "#8a8172", petal: "#fff0a6", firs: 0.6,
      leaves: ["#4fb3a5", "#7fd0b2", "#5aa8c4", "#9ad6a0"] },
    Hard: { far: "#ffd9c4", grass: "#f3b98a", grassTo: "#d98b72", road: "#ffeeda", trunk: "#8c5a55", petal: "#ffe08a", firs: 0.5,
      leaves: ["#ef7d63", "#e0965a", "#c96a7d", "#f2a65a"] }
  })

  // Letters, cards and photographs of students, by how rare they are.
  readonly property var rarity: ({
    1: { top: "#f2f6ff", bottom: "#b5c2de", deep: "#5b6c93", glow: "#8cc5d4f2" },
    3: { top: "#fff0bd", bottom: "#ffb13a", deep: "#b4640a", glow: "#b3ffd271" },
    5: { top: "#ffb3d9", bottom: "#5b7dff", deep: "#4a3fc0", glow: "#ccffb8f0" }
  })

  // Students' attributes and kinds, as their signs show them.
  readonly property var natures: ({
    Aggressive: "#ff6b5e", Smart: "#3f97f5", Shy: "#9a83ee", Cute: "#ff7fae", Comical: "#ffb52e", Clever: "#3cc48a",
    Physical: "#ff8a4a", Energy: "#4aa8f7", Agility: "#5fcf8f"
  })

  // In battle: numbers by what they tell, and the dark in which only one student is seen.
  readonly property var combat: ({
    normal: { face: "#ffffff", edge: "#24355c" },
    critical: { face: "#ffe14a", edge: "#d43a12" },
    weak: { face: "#ffd2e0", edge: "#d0215f" },
    resist: { face: "#cfdcf0", edge: "#53678f" },
    miss: { face: "#eef3fa", edge: "#8493ad" },
    heal: { face: "#d9ffe3", edge: "#0f9a58" }
  })
  readonly property color dark: "#0e1b33"
  readonly property color dusk: "#b8c8ea"           // falls on what lies behind her
  readonly property color streak: "#4dffffff"
  readonly property color hurt: "#73ff3a4a"
  readonly property color cured: "#7354e69a"
  readonly property var cockpits: ["#8fd0ff", "#ffc9a8", "#bfe8c6"]

  // What shines: a full gauge, a record. And the skies after a battle that was won, or lost.
  readonly property var gold: ({ top: "#ffe05c", bottom: "#ff9f1f", deep: "#8a3700", pale: "#fff3a0" })
  readonly property var silver: ({ top: "#f4f8ff", bottom: "#a9bbd6", deep: "#43557c" })
  readonly property var bronze: ({ top: "#ffd0a0", bottom: "#d98347", deep: "#662c06" })
  readonly property var triumph: ({
    top: "#0a86f0", middle: "#58bcff", bottom: "#d9f2ff", glow: "#fffbe0", far: "#e4f5ff", cloud: "#ffffff"
  })
  readonly property var sunset: ({
    top: "#3d4c8f", middle: "#b07fb0", bottom: "#ffc08e", glow: "#ffe3b0", far: "#d99ba6", cloud: "#c58aa4",
    deep: "#38477c", pale: "#dfe6fa"
  })

  // Ink on paper.
  readonly property color ink: "#2f3b55"
  readonly property color inkSoft: "#4a5a77"
  readonly property color inkFaint: "#5c6b85"
  readonly property color inkOnColor: "#ffffff"
  readonly property real dimmed: 0.7                // the opacity of what is there, but cannot be used
  // Coloured ink: the palette's bright colours can be read on paper only when they are this dark.
  readonly property color inkBlue: "#0069b8"
  readonly property color inkPink: "#c42b6c"
  readonly property color inkOrange: "#b04a0e"
  readonly property color inkRed: "#cc1509"
  readonly property color inkGreen: "#00727c"

  // Type sizes and weights.
  readonly property int sizeNote: 20
  readonly property int sizeSmall: 24
  readonly property int sizeText: 28
  readonly property int sizeLarge: 32
  readonly property int sizeTitle: 38
  readonly property int sizeHeading: 48
  readonly property int sizeDisplay: 72
  readonly property int medium: 500
  readonly property int bold: 700
  readonly property int heavy: 800

  // Room between things and inside them.
  readonly property int gapXS: 4
  readonly property int gapS: 8
  readonly property int gapM: 16
  readonly property int gapL: 24
  readonly property int gapXL: 32
  readonly property int gapXXL: 48

  // Corners.
  readonly property int radiusS: 10
  readonly property int radiusM: 18
  readonly property int radiusL: 28
  readonly property int radiusXL: 40
  readonly property int roundEnds: 999

  // How high things float.
  readonly property int liftLow: 6
  readonly property int liftCard: 12
  readonly property int liftPanel: 22
  readonly property int liftWindow: 44

  // What stands above what, for `Raised { order: Theme.order.overlay }`.
  readonly property var order: ({
    foreground: 10, persistentComponents: 11, guideHighlight: 17, guideDragArrow: 19, guideNarration: 19, overlay: 20,
    click: 102, system: 103
  })

  // Heights of what is touched.
  readonly property int touchSmall: 64
  readonly property int touch: 84
  readonly property int touchLarge: 104
  readonly property int card: 188
  readonly property int tile: 172
  readonly property int categoryWidth: 260
  readonly property int toastLeast: 560
  readonly property int toastMost: 1400
  readonly property int bannerWidth: 860
  readonly property int headerRoom: 116
  readonly property int headerSide: 400             // what there is to do today, at home and in the menu
  readonly property int footerRoom: 128
  readonly property int stageWidth: 1920
  readonly property int stageHeight: 1080
  readonly property int phoneWidth: 680
  readonly property int phoneRadius: 72
  readonly property int windowHeader: 100
  readonly property int windowButton: 280
  readonly property int lineWidth: 2
  readonly property int frame: 4                    // the white frame around stickers and faces
  readonly property int edge: 6

  // Milliseconds.
  readonly property int quick: 90
  readonly property int brisk: 160
  readonly property int calm: 280
  readonly property int slow: 480
  readonly property int stagger: 40                 // from one cell's arrival to the next
  readonly property int settle: Easing.OutCubic
  readonly property int spring: Easing.OutBack

  // What colour means. Buttons, tags and notices share these.
  readonly property var tones: ({
    primary: { top: "#1f7ff5", bottom: "#0c62d6", edge: "#0a4aa8", text: "#ffffff", pale: "#e0f2ff", deep: "#0a62bd", glow: "#5c0a62d0" },
    accent:  { top: "#ea3782", bottom: "#c71a65", edge: "#9c124e", text: "#ffffff", pale: "#ffe6f0", deep: "#bf1f62", glow: "#5cd0306f" },
    good:    { top: "#07965d", bottom: "#007845", edge: "#005a34", text: "#ffffff", pale: "#ddf8ec", deep: "#08744a", glow: "#5c0a8a55" },
    warm:    { top: "#ffc95e", bottom: "#ffa632", edge: "#db7d0f", text: "#5c2b00", pale: "#fff0dc", deep: "#a14700", glow: "#5cf08a20" },
    wise:    { top: "#8661e4", bottom: "#6842c4", edge: "#4a2a97", text: "#ffffff", pale: "#efe8ff", deep: "#6038bf", glow: "#5c6842c4" },
    danger:  { top: "#ee4650", bottom: "#c81f2e", edge: "#9a1420", text: "#ffffff", pale: "#ffe5e8", deep: "#ba1f3a", glow: "#5ccc3048" },
    plain:   { top: "#ffffff", bottom: "#f1f7fd", edge: "#c3d5e8", text: "#2269b8", pale: "#edf3f9", deep: "#52627f", glow: "#3d2c5a8c" },
    quiet:   { top: "#00ffffff", bottom: "#00ffffff", edge: "#00ffffff", text: "#2269b8", pale: "#edf3f9", deep: "#2269b8", glow: "#00000000" },
    off:     { top: "#e6edf5", bottom: "#dfe8f2", edge: "#cbd7e5", text: "#54637e", pale: "#eef3f8", deep: "#54637e", glow: "#00000000" }
  })
  readonly property string iconFace: "Game Icons"
}
