import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { dirname, join } from "node:path";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { VitePWA } from "vite-plugin-pwa";
import relay from "vite-plugin-relay";
import { licenses } from "./vite/licenses.ts";
import { leadToOpened } from "./vite/opened.ts";
import { pdfFiles } from "./vite/pdf.ts";
import { promptPresses } from "./vite/presses.ts";
import { extensionsFor, webAliases } from "./vite/resolving.ts";
import { shortSchema } from "./vite/shortSchema.ts";
import { wholeWorker } from "./vite/wholeWorker.ts";
import { worklets } from "./vite/worklets.ts";

const areas = join(import.meta.dirname, "app");
/**
 * Says that the modules of the areas do nothing by themselves when they are loaded. So the build puts each into the
 * first screen that really uses it, even if a list of exports names it elsewhere. The files at the top of `app` start
 * the application and are excepted.
 */
const moduleSideEffects = (id: string): false | undefined =>
  id.startsWith(areas) && dirname(id) !== areas && /\.tsx?$/.test(id) ? false : undefined;

/**
 * The modules of the first screen. With all their imports they become one script, which is smaller and arrives sooner
 * than several. All others are loaded when they are needed.
 */
const FIRST_SCREEN =
  /\/app\/(index|shell\/frame\/MainApp|timeClock\/home\/Home|graphql\/execution\/index)\.tsx?$/;

const outDir = "dist/web";
const hashOf = (file: string): string =>
  createHash("sha256")
    .update(readFileSync(join(import.meta.dirname, outDir, file)))
    .digest("base64");

/** Keeps what a server answers, but not the page of a guest network. The build copies this into the service worker. */
const keepFile = async ({ response }: { readonly response: Response }): Promise<Response | null> =>
  response.status === 200 && !response.headers.get("Content-Type")?.startsWith("text/html") ? response : null;

/** Hands out a file of an older version, which is still there while a page needs it. Copied into the service worker too. */
const readOldFile = async ({ request }: { readonly request: Request }): Promise<Response> =>
  (await caches.match(request)) ?? fetch(request);

export default defineConfig({
  plugins: [
    relay,
    react(),
    worklets,
    promptPresses,
    leadToOpened,
    pdfFiles,
    shortSchema,
    // Lists the licenses of all packages in one file, which replaces the license comments in the scripts.
    licenses("licenses.md"),
    VitePWA({
      registerType: "prompt",
      // `index.html` registers the service worker, as this script could be spoilt like any other.
      injectRegister: false,
      manifest: {
        name: "Kevra",
        short_name: "Kevra",
        display: "standalone",
        // Shown while the installed application starts: the blue of its icon, as white would glare in the dark.
        background_color: "#0078c8",
        theme_color: "#0078c8",
        icons: [{ src: "icon.svg", sizes: "any", type: "image/svg+xml", purpose: "any" }],
      },
      workbox: {
        // The first service worker also takes over the page that installed it, as a device stays on that page.
        // Otherwise a new version would replace the first one unseen.
        clientsClaim: true,
        // The worker's file has to be the only one: see `wholeWorker`.
        inlineWorkboxRuntime: true,
        globPatterns: ["**/*.{html,js,mjs,css,wasm,ttf,woff2,svg,png,mp3,webmanifest}"],
        // A guest network may answer with its own page in place of any file. With their hashes, such a version isn't
        // installed, and the browser tries again later. So a server has to hand out the files as they were built.
        manifestTransforms: [
          (files) => ({
            manifest: files.map((file) => ({ ...file, integrity: `sha256-${hashOf(file.url)}` })),
          }),
        ],
        // Character maps and fonts that few PDF documents need. They are stored when a document asks for them, so that
        // it opens again without a connection. The picture for home screens is asked for by the system, never by the page.
        globIgnores: ["pdf/{cmaps,standard_fonts}/**", "assets/icon-*.png"],
        runtimeCaching: [
          { urlPattern: /\/assets\//, handler: readOldFile },
          {
            urlPattern: /\/pdf\//,
            handler: "CacheFirst",
            // The browser itself may have kept a guest network's page.
            options: { fetchOptions: { cache: "reload" }, plugins: [{ cacheWillUpdate: keepFile }] },
          },
        ],
        maximumFileSizeToCacheInBytes: 8 * 1024 * 1024,
        navigateFallbackDenylist: [
          /^\/(api|v1|graphql|health|files|pages|consumerDashboard|virtual|socket\.io)\b/,
        ],
      },
    }),
    wholeWorker(join(import.meta.dirname, outDir, "sw.js")),
  ],
  publicDir: "assets/public",
  resolve: {
    alias: [
      ...Object.entries(webAliases).map(([find, replacement]) => ({ find, replacement })),
      { find: /^react-relay$/, replacement: join(import.meta.dirname, "vite/relayHooks.js") },
    ],
    extensions: extensionsFor("web"),
  },
  define: {
    global: "globalThis",
    __DEV__: JSON.stringify(process.env.NODE_ENV !== "production"),
    // Builds for devices see only variables that begin like these.
    __SERVER_URL__: JSON.stringify(process.env.EXPO_PUBLIC_SERVER_URL),
    __WEB_URL__: JSON.stringify(process.env.EXPO_PUBLIC_WEB_URL),
  },
  // SQLite's engine finds its .wasm beside its own module, which pre-bundling would move.
  optimizeDeps: {
    // Without this list, Vite would also look at the benchmarks' pages, whose libraries are installed only there.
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
    outDir,
    rolldownOptions: {
      shimMissingExports: true,
      treeshake: { moduleSideEffects },
      output: {
        codeSplitting: {
          groups: [
            { name: "database", test: /\/app\/startDatabase\.ts$/, priority: 1 },
            { name: "first", test: FIRST_SCREEN },
            // Small modules that several screens use go into one file, since a start without a network waits for each
            // file. Those that draw labels are excepted: they would bring their library for fonts along.
            { name: "shared", test: /\/app\/(?!rendering\/)/, minShareCount: 3, maxModuleSize: 8000 },
          ],
        },
      },
    },
  },
});
