import { defineConfig, type Plugin } from "vite";
import relay from "vite-plugin-relay";
import { extensionsFor, webAliases } from "../vite/resolving.ts";

/** Leaves the screens out of the build: each `area.ts` imports them dynamically, but the simulation shows none. */
const withoutScreens: Plugin = {
  name: "without-screens",
  resolveDynamicImport: (_path, importer) => (importer?.endsWith("/area.ts") ? false : null),
};

/**
 * Builds the simulation, or in the mode "device" the application. That becomes one script including all packages, so
 * that the simulation can run it several times in one process and each run has its own modules.
 */
export default defineConfig(({ mode }) => {
  const isDevice = mode === "device";
  return {
    plugins: [relay, withoutScreens],
    publicDir: false,
    // The code that measures with a probe imports dialogs, so React Native has to be replaced as in the browser.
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
        // fontkit reads a file that lies beside its own code, so it can't become part of the script.
        external: /^fontkit/,
        input: isDevice ? "simulation/device.ts" : "simulation/main.ts",
        output: isDevice
          ? { format: "cjs", entryFileNames: "device.cjs", codeSplitting: false }
          : { entryFileNames: "main.js" },
      },
    },
  };
});
