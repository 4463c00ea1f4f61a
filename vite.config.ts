import { dirname, join } from "node:path";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { VitePWA } from "vite-plugin-pwa";
import relay from "vite-plugin-relay";
import { licenses } from "./vite/licenses.ts";
import { pdfFiles } from "./vite/pdf.ts";
import { promptPresses } from "./vite/presses.ts";
import { extensionsFor, webAliases } from "./vite/resolving.ts";
import { worklets } from "./vite/worklets.ts";

const areas = join(import.meta.dirname, "app");
/**
 * Apart from those at the top, which start the application, nobody imports one of its modules for what it does while it
 * loads. So each comes with the first screen that uses it, also where a list of exports names it.
 */
const moduleSideEffects = (id: string): false | undefined =>
  id.startsWith(areas) && dirname(id) !== areas && /\.tsx?$/.test(id) ? false : undefined;

/** With all that they import. In one piece it is smaller and there sooner; everything else comes when it is asked for. */
const FIRST_SCREEN =
  /\/app\/(index|shell\/frame\/MainApp|timeClock\/home\/Home|graphql\/execution\/index)\.tsx?$/;

export default defineConfig({
  plugins: [
    relay,
    react(),
    worklets,
    promptPresses,
    pdfFiles,
    // In place of the comments that name them.
    licenses("licenses.md"),
    VitePWA({
      registerType: "prompt",
      injectRegister: "script-defer",
      manifest: {
        name: "Kevra",
        short_name: "Kevra",
        display: "standalone",
        // While an installed application starts: the blue of its icon, as white would glare in the dark.
        background_color: "#0078c8",
        theme_color: "#0078c8",
        icons: [{ src: "icon.svg", sizes: "any", type: "image/svg+xml", purpose: "any" }],
      },
      workbox: {
        // A device stays on the page that set it up. Without this a new version would take that page's place unseen.
        clientsClaim: true,
        importScripts: ["takeOver.js", "notifications.js"],
        globPatterns: ["**/*.{html,js,mjs,css,wasm,ttf,woff2,svg,png,mp3}"],
        // Few documents need them. Those that did open again without a connection.
        globIgnores: ["pdf/{cmaps,standard_fonts}/**"],
        runtimeCaching: [{ urlPattern: /\/pdf\//, handler: "CacheFirst" }],
        maximumFileSizeToCacheInBytes: 8 * 1024 * 1024,
        navigateFallbackDenylist: [
          /^\/(api|v1|graphql|health|files|pages|consumerDashboard|virtual|socket\.io)\b/,
        ],
      },
    }),
  ],
  publicDir: "assets/public",
  resolve: { alias: webAliases, extensions: extensionsFor("web") },
  define: { global: "globalThis", __DEV__: JSON.stringify(process.env.NODE_ENV !== "production") },
  // The engine finds its .wasm beside its own module, which pre-bundling would move.
  optimizeDeps: {
    // The benchmarks have a page too, whose libraries are installed only there.
    entries: ["index.html", "app/developer/sandbox/gallery/index.html"],
    exclude: ["@sqlite.org/sqlite-wasm"],
    rolldownOptions: {
      plugins: [worklets, promptPresses],
      resolve: { extensions: extensionsFor("web") },
      shimMissingExports: true,
    },
  },
  worker: {
    format: "es",
    plugins: () => [licenses()],
    rolldownOptions: { output: { comments: { legal: false } } },
  },
  build: {
    target: "es2022",
    outDir: "dist/web",
    rolldownOptions: {
      shimMissingExports: true,
      treeshake: { moduleSideEffects },
      output: {
        codeSplitting: {
          groups: [
            { name: "database", test: /\/app\/startDatabase\.ts$/, priority: 1 },
            { name: "first", test: FIRST_SCREEN },
            // Each file is one more to wait for before the application starts without a network. What draws labels
            // would bring its library for fonts along.
            { name: "shared", test: /\/app\/(?!rendering\/)/, minShareCount: 3, maxModuleSize: 8000 },
          ],
        },
      },
    },
  },
});
