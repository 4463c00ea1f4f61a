import type { LocalServer } from "./localServer";
import type { Tablet } from "./tablet";

/** The clocks of some devices and of their server, which were opened at its time. */
export const holdClocks = (server: LocalServer, devices: readonly Tablet[]) => {
  const setOffline = (isOffline: boolean) =>
    Promise.all(devices.map((device) => device.setOffline(isOffline)));
  const move = async (milliseconds: number) => {
    await Promise.all(devices.map(({ page }) => page.clock.fastForward(milliseconds)));
    await server.pass(milliseconds);
  };
  return {
    setOffline,
    move,
    /** Devices take over the server's time, so no answer may arrive while only some clocks have moved. */
    pass: async (milliseconds: number) => {
      await setOffline(true);
      await move(milliseconds);
      await setOffline(false);
    },
  };
};
