import { defineConfig } from "vite";
import { extensionsFor } from "../vite/resolving.ts";

/** Bundles the application's declarations into the local server. Installed packages stay outside. */
export default defineConfig({
  publicDir: false,
  resolve: { extensions: extensionsFor("node") },
  define: { __DEV__: "false" },
  build: {
    ssr: true,
    target: "node24",
    outDir: "dist/server",
    rolldownOptions: { input: { start: "server/start.ts", index: "server/index.ts" } },
  },
});
