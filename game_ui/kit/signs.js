.pragma library

// The signs of the icon face by name.
const signs = {
  add: "\ue066", archive: "\ue083", back: "\ue0a1", backpack: "\ue022", bag: "\ue094", bandage: "\ue07c",
  basketball: "\ue074", battery: "\ue092", bell: "\ue004", block: "\ue0b2", bolt: "\ue02d", book: "\ue01f",
  bookmark: "\ue049", brain: "\ue08a", bug: "\ue07f", bus: "\ue06a", cake: "\ue05b", calendar: "\ue01c",
  camera: "\ue012", cap: "\ue021", cards: "\ue05f", care: "\ue07b", cart: "\ue044", chart: "\ue04d",
  chat: "\ue007", check: "\ue09a", chest: "\ue061", circle: "\ue060", clap: "\ue088", clipboard: "\ue086",
  clock: "\ue01b", close: "\ue099", cloud: "\ue054", coffee: "\ue05c", coin: "\ue025", coins: "\ue026",
  compass: "\ue04f", copy: "\ue034", crown: "\ue02a", cube: "\ue040", dice: "\ue080", done: "\ue064",
  door: "\ue050", down: "\ue0a0", download: "\ue0a4", drop: "\ue06f", edit: "\ue011", exchange: "\ue0ad",
  expand: "\ue0ab", eye: "\ue035", failed: "\ue065", fall: "\ue0b1", fast: "\ue019", file: "\ue085",
  filter: "\ue002", fire: "\ue02e", fist: "\ue089", flag: "\ue039", flask: "\ue041", flower: "\ue063",
  folder: "\ue084", football: "\ue075", forward: "\ue0a2", game: "\ue05d", gem: "\ue027", ghost: "\ue07e",
  gift: "\ue006", globe: "\ue03c", grid: "\ue038", guitar: "\ue077", hammer: "\ue042", hand: "\ue03a",
  handshake: "\ue087", headphones: "\ue078", heart: "\ue00a", hidden: "\ue036", home: "\ue000", image: "\ue037",
  info: "\ue00e", key: "\ue03b", leaf: "\ue070", leave: "\ue0aa", left: "\ue09d", level: "\ue08f",
  lightbulb: "\ue08b", like: "\ue045", link: "\ue0a8", list: "\ue0a6", lock: "\ue00c", mail: "\ue005",
  map: "\ue01e", medal: "\ue029", megaphone: "\ue03e", menu: "\ue001", microphone: "\ue079", microscope: "\ue072",
  minus: "\ue09c", money: "\ue093", moon: "\ue053", more: "\ue0a7", mountain: "\ue06c", music: "\ue013",
  news: "\ue03d", notebook: "\ue020", offline: "\ue032", paint: "\ue071", palette: "\ue055", party: "\ue05a",
  pause: "\ue017", paw: "\ue062", pencil: "\ue059", percent: "\ue0af", phone: "\ue031", pin: "\ue01d",
  play: "\ue016", plus: "\ue09b", puzzle: "\ue03f", question: "\ue097", racket: "\ue076", record: "\ue08e",
  refresh: "\ue098", report: "\ue090", rewind: "\ue01a", right: "\ue09e", rise: "\ue0b0", robot: "\ue05e",
  rocket: "\ue069", rotate: "\ue0ac", ruler: "\ue073", run: "\ue04c", school: "\ue08c", scroll: "\ue057",
  seal: "\ue04b", search: "\ue095", send: "\ue047", settings: "\ue003", share: "\ue033", shield: "\ue02c",
  shirt: "\ue056", shop: "\ue023", silent: "\ue015", skip: "\ue018", skull: "\ue07d", sliders: "\ue081",
  smile: "\ue046", snow: "\ue06e", sort: "\ue096", sound: "\ue014", sparkle: "\ue02f", stack: "\ue082",
  star: "\ue00b", steps: "\ue058", stop: "\ue08d", sum: "\ue0ae", sun: "\ue052", sword: "\ue02b",
  tack: "\ue048", tag: "\ue04a", target: "\ue04e", ticket: "\ue024", timer: "\ue067", train: "\ue06b",
  trash: "\ue010", tree: "\ue051", trophy: "\ue028", tv: "\ue07a", undo: "\ue0a3", unlock: "\ue00d", up: "\ue09f",
  upload: "\ue0a5", user: "\ue009", users: "\ue008", wait: "\ue068", wand: "\ue030", warning: "\ue00f",
  watering: "\ue0b3", waves: "\ue06d", wifi: "\ue091", wrench: "\ue043"
};

function signOf(name) {
  if (name && !signs[name]) console.warn("There is no sign \"" + name + "\"");
  return signs[name] ?? "";
}
