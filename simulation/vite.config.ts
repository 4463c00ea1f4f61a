import { defineConfig, type Plugin } from "vite";
import relay from "vite-plugin-relay";
import { extensionsFor, webAliases } from "../vite/resolving.ts";

/** Areas know the way to their screens, which have no part in it. */
const withoutScreens: Plugin = {
  name: "without-screens",
  resolveDynamicImport: (_path, importer) => (importer?.endsWith("/area.ts") ? false : null),
};

/**
 * The simulation, and in the mode "device" the application that it runs several times in one process: as one script
 * with all its packages inside, so that each run of it has its own.
 */
export default defineConfig(({ mode }) => {
  const isDevice = mode === "device";
  return {
    plugins: [relay, withoutScreens],
    publicDir: false,
    // What measures with a probe can ask people something.
    resolve: { extensions: extensionsFor("node"), alias: webAliases },
    define: { __DEV__: "false" },
    ssr: { noExternal: isDevice || undefined },
    build: {
      ssr: true,
      target: "node24",
      outDir: "dist/simulation",
      emptyOutDir: !isDevice,
      minify: false,
      rolldownOptions: {
        // It reads a file beside it.
        external: /^fontkit/,
        input: isDevice ? "simulation/device.ts" : "simulation/main.ts",
        output: isDevice
          ? { format: "cjs", entryFileNames: "device.cjs", codeSplitting: false }
          : { entryFileNames: "main.js" },
      },
    },
  };
});
