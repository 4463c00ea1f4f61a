import { Platform } from "react-native";
import TcpSockets from "react-native-tcp-socket";
import { base64 } from "../base64";
import { permissions } from "../permissions";
import { ownPorts } from "./ownPorts.native";
import { packets } from "./packets.native";
import { createTcpLine } from "./tcpLine";
import type { Sockets } from "./types";

export type * from "./types";

let questions = 0;

/** The name of the Wi-Fi interface on iPhones. */
const WIFI = "en0";

export const sockets: Sockets = {
  // Always true on iPhones, since the system asks people by itself.
  isAvailable: async () =>
    (await permissions.request("android.permission.ACCESS_LOCAL_NETWORK")) === "granted",
  connect({ address: host, port, timeout: connectTimeout, onlyWifi }, events) {
    const way = onlyWifi && Platform.OS === "ios" ? { localAddress: WIFI } : {};
    return createTcpLine(
      TcpSockets.createConnection({ host, port, connectTimeout, ...way }, () => {}),
      events,
    );
  },
  async ask({ address, port, data, options }, milliseconds, onAnswer) {
    const id = (questions += 1);
    const answers = packets.addListener("onAnswer", (answer) => {
      if (answer.id === id) onAnswer(base64.decodeBytes(answer.data));
    });
    const packet = {
      address,
      port,
      data: base64.encode(data),
      isBroadcast: options.includes("BROADCAST"),
      reusesAddress: options.includes("REUSEADDR"),
    };
    try {
      await packets.ask(id, packet, Math.round(milliseconds));
    } finally {
      answers.remove();
    }
  },
  ownPorts,
};
