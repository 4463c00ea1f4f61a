import { existsSync } from "node:fs";
import { delimiter, join, relative } from "node:path";
import react from "@vitejs/plugin-react";
import { playwright } from "@vitest/browser-playwright";
import type { Plugin } from "vite";
import relay from "vite-plugin-relay";
import { defineConfig, type TestProjectInlineConfiguration } from "vitest/config";
import { patientPages } from "./app/testing/pageConnection.node.ts";
import { printerCommands, printers } from "./app/testing/pagePrinter.node.ts";
import { probeCommands, probes } from "./app/testing/pageProbes.node.ts";
import { promptPresses } from "./vite/presses.ts";
import { extensionsFor, webAliases } from "./vite/resolving.ts";
import { worklets } from "./vite/worklets.ts";

const findOnPath = (...names: readonly string[]): string | undefined => {
  const folders = (process.env.PATH ?? "").split(delimiter);
  return names
    .flatMap((name) => folders.map((folder) => join(folder, name)))
    .find((path) => existsSync(path));
};

/** The browser named by CHROMIUM_PATH, or the first one found on PATH. Without either, the one that Playwright installed. */
const WHOLE =
  process.env.CHROMIUM_PATH ??
  findOnPath("chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "chrome");

/**
 * Chromium without its windows needs two thirds of the time. It has neither settings nor notifications, and can't
 * ask for a Bluetooth device. Tests of these take the whole one, and where a machine lacks the quick one, all do.
 */
const QUICK = findOnPath("chromium-headless-shell") ?? WHOLE;

/** Letters as the whole browser draws them. */
const PLAIN_LETTERS = "--font-render-hinting=none";

/** Relative, since the browser takes each space in this command for the end of a word. */
const PAGE_PROCESS = relative(process.cwd(), join(import.meta.dirname, "app/testing/pageProcess.sh"));
const ON_ONE_CORE = findOnPath("taskset") ? [`--renderer-cmd-prefix=sh ${PAGE_PROCESS}`] : [];

const ASKS_FOR_BLUETOOTH = "app/peripherals/interfaces/interfaces.web.test.ts";

/** A library found only while tests run makes the page load again in the middle of them. */
const BUNDLED_BEFORE = [
  "react",
  "react/jsx-runtime",
  "react/jsx-dev-runtime",
  "react-dom",
  "react-dom/client",
  "react-native-web",
  "react-native-svg",
  "@reduxjs/toolkit",
  "react-redux",
  "redux",
  "redux-saga",
  "typed-redux-saga",
  "react-relay",
  "relay-runtime",
  "graphql",
  "dayjs",
  "zxing-wasm/reader",
  "pdfjs-dist/legacy/build/pdf.mjs",
];

/** A camera that shows a shelf with a QR code, allowed without a question. */
const FAKE_CAMERA = [
  "--use-fake-device-for-media-stream",
  "--use-fake-ui-for-media-stream",
  `--use-file-for-fake-video-capture=${join(import.meta.dirname, "app/platform/camera/fakeCamera.mjpeg")}`,
];

/** Linux has it off; elsewhere, and from version 159 on, both are there without it. */
const BLUETOOTH = "--enable-features=WebBluetooth,WebBluetoothNewPermissionsBackend";

/** A place where it is six in the morning, so that the lists of a day's beginning are there whenever the tests run. */
function findMorning(): string {
  const hoursAhead = 6 - new Date().getUTCHours();
  const offset = hoursAhead < -12 ? hoursAhead + 24 : hoursAhead;
  // These names count westwards.
  return `Etc/GMT${offset > 0 ? "-" : "+"}${Math.abs(offset)}`;
}

/** Milliseconds. Whoever is writing a test sets fewer seconds. */
const PATIENCE = 1000 * Number(process.env.PATIENCE ?? 120);

/** The only time limits, for machines that do much else at the same time. They end what hangs, and judge nothing. */
const limits = {
  testTimeout: 5 * PATIENCE,
  hookTimeout: 5 * PATIENCE,
  expect: { poll: { timeout: PATIENCE } },
  provide: { patience: PATIENCE },
};

/**
 * Source maps are two thirds of what a page of tests would load. The runner has them itself, to say where an error comes
 * from.
 */
const withoutSourceMaps: Plugin = {
  name: "without-source-maps",
  configureServer({ middlewares }) {
    middlewares.use((_request, response, next) => {
      const end = response.end.bind(response) as (body?: unknown) => typeof response;
      response.end = (body?: unknown) => {
        const text = typeof body === "string" ? body : "";
        const map = text.lastIndexOf("\n//# sourceMappingURL=data:");
        return end(map < 0 ? body : text.slice(0, map));
      };
      next();
    });
  },
};

const openBrowser = (executablePath: string | undefined) =>
  playwright({
    actionTimeout: PATIENCE,
    launchOptions: { executablePath, args: [...FAKE_CAMERA, ...ON_ONE_CORE, BLUETOOTH, PLAIN_LETTERS] },
  });

const define = { __DEV__: "true" };

const inNode = (test: TestProjectInlineConfiguration["test"]): TestProjectInlineConfiguration => ({
  plugins: [relay],
  define,
  resolve: { extensions: extensionsFor("node") },
  test: { ...limits, environment: "node", setupFiles: ["app/testing/setup.ts"], ...test },
});

export default defineConfig({
  test: {
    silent: "passed-only",
    projects: [
      inNode({
        name: "node",
        // A thread for each test file costs half as much as a process.
        pool: "threads",
        include: ["{app,scripts,server}/**/*.test.ts"],
        exclude: ["**/*.{web,zones}.test.ts", "**/node_modules/**"],
      }),
      // Threads share their time zone, so tests that change it run in processes.
      inNode({ name: "zones", pool: "forks", include: ["app/**/*.zones.test.ts"] }),
      {
        define,
        resolve: { extensions: extensionsFor("node") },
        test: {
          ...limits,
          name: "e2e",
          environment: "node",
          include: ["e2e/**/*.test.ts"],
          globalSetup: "e2e/prepare.ts",
          env: {
            TZ: findMorning(),
            CHROMIUM_PATH: WHOLE ?? "chromium",
            QUICK_CHROMIUM_PATH: QUICK ?? "chromium",
          },
        },
      },
      {
        plugins: [relay, react(), worklets, withoutSourceMaps, patientPages, printers, probes],
        define: { ...define, global: "globalThis" },
        publicDir: "assets/public",
        resolve: { alias: webAliases, extensions: extensionsFor("web") },
        // The engine finds its .wasm beside its own module, which pre-bundling would move.
        optimizeDeps: {
          include: BUNDLED_BEFORE,
          exclude: ["@sqlite.org/sqlite-wasm"],
          rolldownOptions: {
            plugins: [worklets, promptPresses],
            resolve: { extensions: extensionsFor("web") },
            shimMissingExports: true,
          },
        },
        worker: { format: "es" },
        test: {
          ...limits,
          name: "web",
          setupFiles: ["app/testing/setup.ts", "app/testing/setup.web.ts"],
          include: ["app/**/*.web.test.{ts,tsx}", "app/**/*.shared.test.ts"],
          browser: {
            enabled: true,
            headless: true,
            // By itself the runner waits for the second browser to say that it can do this, and until then no page keeps
            // a module that it has loaded.
            importMapMocks: true,
            instances: [
              { browser: "chromium", provider: openBrowser(QUICK), exclude: [ASKS_FOR_BLUETOOTH] },
              {
                browser: "chromium",
                name: "whole browser",
                provider: openBrowser(WHOLE),
                include: [ASKS_FOR_BLUETOOTH],
              },
            ],
            commands: { ...printerCommands, ...probeCommands },
            screenshotFailures: false,
          },
        },
      },
    ],
  },
});
