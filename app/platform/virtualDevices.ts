declare const __SERVER_URL__: string | undefined;

// A browser reaches few devices by itself. The local server has some that stand nowhere: a WebSocket leads to each of them,
// and a page shows how they are doing.

export const virtualPrinters = "/virtual/printers";
export const virtualProbes = "/virtual/probes";
export const virtualScales = "/virtual/scales";

export const openVirtualDevice = (path: string): WebSocket => {
  const server = typeof __SERVER_URL__ === "string" ? __SERVER_URL__ : "";
  const address = new URL(server + path, location.href);
  address.protocol = address.protocol.replace("http", "ws");
  const socket = new WebSocket(address);
  socket.binaryType = "arraybuffer";
  return socket;
};
