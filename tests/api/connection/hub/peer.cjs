// The published hub protocol, as the other side of message_test.cpp. Prints what it reads in the frames of its
// argument (hexadecimal), then frames of its own.
const { MessagePackHubProtocol } = require("@microsoft/signalr-protocol-msgpack");
const protocol = new MessagePackHubProtocol();
const silent = { log() {} };

const frames = Uint8Array.from(Buffer.from(process.argv[2], "hex"));
for (const message of protocol.parseMessages(frames.buffer, silent)) console.log(JSON.stringify(message));

const own = [
  { type: 1, target: "OnChatMessage", arguments: [["w-1", "x".repeat(200)]], streamIds: [] },
  { type: 1, invocationId: "7", target: "NotifyServerShutdown", arguments: [] },
  { type: 3, invocationId: "1", result: [true, null] },
  { type: 3, invocationId: "2" },
  { type: 3, invocationId: "3", error: "no" },
  { type: 6 },
  { type: 7 },
  { type: 9, sequenceId: 5 },
];
console.log(own.map((message) => Buffer.from(protocol.writeMessage(message)).toString("hex")).join(""));
