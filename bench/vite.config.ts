import { join } from "node:path";
import { fileURLToPath } from "node:url";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import relay from "vite-plugin-relay";
import { extensionsFor, webAliases } from "../vite/resolving.ts";

const folder = fileURLToPath(new URL(".", import.meta.url));

/**
 * Builds the benchmarks, so that they measure code as people run it, and not as the development server transforms it.
 */
export default defineConfig(({ isSsrBuild }) => ({
  root: folder,
  plugins: [relay, react()],
  publicDir: "../assets/public",
  resolve: {
    alias: webAliases,
    extensions: extensionsFor(isSsrBuild ? "node" : "web"),
  },
  define: { __DEV__: "false", ...(isSsrBuild ? {} : { global: "globalThis" }) },
  worker: { format: "es" },
  // Bundles all packages, since `bench/peer` has another version of a package that the application uses too.
  ssr: { noExternal: true, external: ["playwright-core"] },
  build: {
    target: "es2022",
    emptyOutDir: true,
    outDir: isSsrBuild ? "../dist/bench/node" : "../dist/bench/web",
    rolldownOptions: {
      shimMissingExports: true,
      ...(!isSsrBuild && {
        input: ["index.html", "barePage.html", "plainItem.html"].map((page) => join(folder, page)),
      }),
    },
  },
}));
