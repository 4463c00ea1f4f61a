declare const __SERVER_URL__: string | undefined;

// The addresses of virtual devices. A browser reaches few real ones, so the local server plays some: each has a
// WebSocket, and a page that shows its state.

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
