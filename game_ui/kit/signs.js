.pragma library

// The signs of the icon face by name.
const signs = {
  back: "\ue070", backpack: "\ue022", bell: "\ue004", bolt: "\ue02d", book: "\ue01f", bookmark: "\ue049",
  cake: "\ue05b", calendar: "\ue01c", camera: "\ue012", cap: "\ue021", cards: "\ue05f", cart: "\ue044",
  chart: "\ue04d", chat: "\ue007", check: "\ue069", chest: "\ue061", circle: "\ue060", clock: "\ue01b",
  close: "\ue068", cloud: "\ue054", coffee: "\ue05c", coin: "\ue025", coins: "\ue026", compass: "\ue04f",
  copy: "\ue034", crown: "\ue02a", cube: "\ue040", door: "\ue050", down: "\ue06f", download: "\ue073",
  edit: "\ue011", expand: "\ue07a", eye: "\ue035", fast: "\ue019", filter: "\ue002", fire: "\ue02e",
  flag: "\ue039", flask: "\ue041", flower: "\ue063", forward: "\ue071", game: "\ue05d", gem: "\ue027",
  gift: "\ue006", globe: "\ue03c", grid: "\ue038", hammer: "\ue042", hand: "\ue03a", heart: "\ue00a",
  hidden: "\ue036", home: "\ue000", image: "\ue037", info: "\ue00e", key: "\ue03b", leave: "\ue079",
  left: "\ue06c", like: "\ue045", link: "\ue077", list: "\ue075", lock: "\ue00c", mail: "\ue005", map: "\ue01e",
  medal: "\ue029", megaphone: "\ue03e", menu: "\ue001", minus: "\ue06b", moon: "\ue053", more: "\ue076",
  music: "\ue013", news: "\ue03d", notebook: "\ue020", offline: "\ue032", palette: "\ue055", party: "\ue05a",
  pause: "\ue017", paw: "\ue062", pencil: "\ue059", phone: "\ue031", pin: "\ue01d", play: "\ue016", plus: "\ue06a",
  puzzle: "\ue03f", question: "\ue066", refresh: "\ue067", rewind: "\ue01a", right: "\ue06d", robot: "\ue05e",
  rotate: "\ue07b", run: "\ue04c", scroll: "\ue057", seal: "\ue04b", search: "\ue064", send: "\ue047",
  settings: "\ue003", share: "\ue033", shield: "\ue02c", shirt: "\ue056", shop: "\ue023", silent: "\ue015",
  skip: "\ue018", smile: "\ue046", sort: "\ue065", sound: "\ue014", sparkle: "\ue02f", star: "\ue00b",
  steps: "\ue058", sun: "\ue052", swap: "\ue078", sword: "\ue02b", tack: "\ue048", tag: "\ue04a", target: "\ue04e",
  ticket: "\ue024", trash: "\ue010", tree: "\ue051", trophy: "\ue028", undo: "\ue072", unlock: "\ue00d",
  up: "\ue06e", upload: "\ue074", user: "\ue009", users: "\ue008", wand: "\ue030", warning: "\ue00f",
  wrench: "\ue043"
};
