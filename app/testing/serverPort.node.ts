import { createServer } from "node:net";
import { vi } from "vitest";

/**
 * Finds a free port and makes it that of the application's server. The application reads the address when it is loaded,
 * so call this in `vi.hoisted`.
 */
export async function takeServerPort(): Promise<number> {
  const port = await new Promise<number>((resolve) => {
    const probe = createServer().listen(0, () => {
      const address = probe.address();
      probe.close(() => resolve(typeof address === "object" && address ? address.port : 0));
    });
  });
  vi.stubGlobal("__SERVER_URL__", `http://localhost:${port}`);
  return port;
}
