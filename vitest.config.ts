import react from "@vitejs/plugin-react";
import type { Plugin } from "vite";
import relay from "vite-plugin-relay";
import { defineConfig, type TestProjectInlineConfiguration } from "vitest/config";
import { BaseSequencer, type TestSpecification } from "vitest/node";
import { openBrowser, QUICK, WHOLE } from "./app/testing/pageBrowser.node.ts";
import { patientPages } from "./app/testing/pageConnection.node.ts";
import { printerCommands, printers } from "./app/testing/pagePrinter.node.ts";
import { probeCommands, probes } from "./app/testing/pageProbes.node.ts";
import { findMorning } from "./e2e/time.ts";
import { promptPresses } from "./vite/presses.ts";
import { extensionsFor, webAliases } from "./vite/resolving.ts";
import { worklets } from "./vite/worklets.ts";

const ASK_FOR_BLUETOOTH = [
  "app/bluetooth/components/ProbeMeasurement.web.test.tsx",
  "app/peripherals/interfaces/interfaces.web.test.ts",
];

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

const IN_BROWSER = ["app/**/*.web.test.{ts,tsx}", "app/**/*.shared.test.ts"];

/** Milliseconds. `npm test` sets more seconds, for machines that do much else at the same time. */
const waitFor = (seconds: number) => 1000 * Number(process.env.PATIENCE ?? seconds);
const PATIENCE = waitFor(15);
/** Tablets send what is new only after ten quiet seconds. */
const PATIENCE_WITH_TABLETS = waitFor(30);

/** Milliseconds. Whole days at the built application take minutes. */
const LONGEST_TEST = 600_000;

/** The only time limits. They end what hangs, and judge nothing. */
const limitsWith = (patience: number) => ({
  testTimeout: LONGEST_TEST,
  hookTimeout: LONGEST_TEST,
  expect: { poll: { timeout: patience } },
  provide: { patience },
});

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

/** Vitest begins with the longest files, but knows them only from earlier runs. This one takes by far the most time. */
class DayFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const isDay = ({ moduleId }: TestSpecification) => Number(moduleId.endsWith("/e2e/day.test.ts"));
    return (await super.sort(files)).toSorted((a, b) => isDay(b) - isDay(a));
  }
}

const define = { __DEV__: "true" };

const inNode = (test: TestProjectInlineConfiguration["test"]): TestProjectInlineConfiguration => ({
  plugins: [relay],
  define,
  resolve: { extensions: extensionsFor("node") },
  test: {
    ...limitsWith(PATIENCE),
    environment: "node",
    setupFiles: ["app/testing/setup.node.ts", "app/testing/setup.ts"],
    sequence: { setupFiles: "list" },
    ...test,
  },
});

export default defineConfig({
  test: {
    silent: "passed-only",
    sequence: { sequencer: DayFirst },
    projects: [
      inNode({
        name: "node",
        // Threads cost half as much as processes, and most files need less time than the start of one.
        pool: "threads",
        isolate: false,
        include: ["{app,scripts,server}/**/*.test.ts"],
        exclude: ["**/*.{web,zones}.test.ts", "**/node_modules/**"],
      }),
      // Threads share their time zone, so tests that change it run in processes.
      inNode({ name: "zones", pool: "forks", include: ["app/**/*.zones.test.ts"] }),
      {
        define,
        resolve: { extensions: extensionsFor("node") },
        test: {
          ...limitsWith(PATIENCE_WITH_TABLETS),
          name: "e2e",
          environment: "node",
          include: ["e2e/**/*.test.ts"],
          globalSetup: "e2e/prepare.ts",
          env: {
            ...findMorning(),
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
          // The runner names the tests by their whole paths, which aren't found as patterns where a folder is called "(1)".
          entries: IN_BROWSER,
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
          ...limitsWith(PATIENCE),
          name: "web",
          setupFiles: ["app/testing/setup.ts", "app/testing/setup.web.ts"],
          sequence: { setupFiles: "list" },
          include: IN_BROWSER,
          browser: {
            enabled: true,
            headless: true,
            // By itself the runner waits for the second browser to say that it can do this, and until then no page keeps
            // a module that it has loaded.
            importMapMocks: true,
            instances: [
              { browser: "chromium", provider: openBrowser(QUICK, PATIENCE), exclude: ASK_FOR_BLUETOOTH },
              {
                browser: "chromium",
                name: "whole browser",
                provider: openBrowser(WHOLE, PATIENCE),
                include: ASK_FOR_BLUETOOTH,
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
