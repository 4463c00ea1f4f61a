import { cpSync, existsSync, mkdtempSync, rmSync } from "node:fs";
import { join } from "node:path";
import { afterAll, inject } from "vitest";
import { SHARED_ADDRESS } from "./browser";
import { LocalServer } from "./localServer";
import { CONNECTED } from "./prepare";
import { Tablet, type TabletOptions } from "./tablet";

type OpenOptions = Pick<TabletOptions, "screen" | "time" | "isWhole">;

/** A copy of the prepared location, whose devices are connected and have its data. All of it ends with the tests. */
export async function openLocation() {
  const prepared = inject("prepared");
  const folder = mkdtempSync(join(prepared, "location-"));
  const copy = (from: string, to: string) =>
    cpSync(join(prepared, from), join(folder, to), { recursive: true });
  copy("server", "server");
  const server = await LocalServer.start(join(folder, "server"));
  const tablets = new Set<Tablet>();
  afterAll(async () => {
    await Promise.all([...tablets].map((tablet) => tablet.close()));
    await server.stop();
    rmSync(folder, { recursive: true, force: true });
  });

  const profileOf = (name: string) => join(folder, name);
  const unused = [...CONNECTED];
  return {
    server,
    profileOf,
    /** A name stands for the same device whenever it is opened. */
    open: async (name: string, options: OpenOptions = {}): Promise<Tablet> => {
      const profile = profileOf(name);
      if (!existsSync(profile)) {
        const device = unused.shift();
        if (!device) throw new Error("No more devices were prepared");
        copy(device, name);
      }
      const tablet = await Tablet.open({ profile, address: SHARED_ADDRESS, port: server.port, ...options });
      tablets.add(tablet);
      return tablet;
    },
  };
}
