import { createServer } from "node:net";
import { vi } from "vitest";

/**
 * A free port, which the application takes for its server's. It reads the address once, when it is loaded, so a test
 * asks for the port in `vi.hoisted`.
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
