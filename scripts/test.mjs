// `npm test`: every check and test, ending by itself. `--devices` adds the bundles for Android and iOS.
import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { availableParallelism, tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "./build.mjs";
import { installPackages, provideBrowser, run, StepFailed } from "./tools.mjs";

const reports = mkdtempSync(join(tmpdir(), "kevra-tests-"));
const totals = { passed: 0, failed: 0 };

/** Prints how it ended and how long it took, and gives whether it went well: one run shows everything that fails. */
async function stage(name, work) {
  const start = performance.now();
  const took = () => `${((performance.now() - start) / 1000).toFixed(1)} s`;
  try {
    await work();
    console.log(`✓ ${name}  ${took()}`);
    return true;
  } catch (error) {
    console.log(`✗ ${name}  ${took()}`);
    console.error(error instanceof StepFailed ? error.message : error);
    process.exitCode = 1;
    return false;
  }
}

/** Each of the long stages keeps about four cores busy. */
const room = Math.max(1, Math.floor(availableParallelism() / 4));

/** Takes them in order, as many at once as there is room for. */
async function inTurn(stages) {
  const waiting = [...stages];
  const work = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) await next();
  };
  await Promise.all(Array.from({ length: room }, work));
}

async function vitest(project, env) {
  const report = join(reports, `${project}.json`);
  try {
    await run(
      "vitest",
      ["run", "--project", project, "--reporter=default", "--reporter=json", `--outputFile.json=${report}`],
      {
        quiet: true,
        env,
      },
    );
  } finally {
    try {
      const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(report, "utf8"));
      totals.passed += numPassedTests;
      totals.failed += numFailedTests;
    } catch {
      // The run ended before it could write its report; its own failure says why.
    }
  }
}

async function checkTypes() {
  for (const project of ["tsconfig.json", "tsconfig.node.json", "tsconfig.native.json"])
    await run("tsc", ["-p", project], { quiet: true });
}

let browser = "";
const isReady =
  (await stage("packages", () => installPackages())) &&
  (await stage("browser", async () => (browser = await provideBrowser()))) &&
  (await stage("generated code", () => run("node", ["scripts/generate.mjs"], { quiet: true })));
if (isReady) {
  const env = { CHROMIUM_PATH: browser };
  const [isBuilt] = await Promise.all([
    stage("build", build),
    stage("format", () => run("oxfmt", ["--check", "."], { quiet: true })),
    stage("lint", () => run("oxlint", ["--type-aware", "--deny-warnings"], { quiet: true })),
    stage("texts", () => run("node", ["scripts/texts.mjs"], { quiet: true })),
    stage("types", checkTypes),
  ]);
  await inTurn([
    () => stage("tests in Chromium", () => vitest("web", env)),
    () => stage("tests in Node", () => vitest("node", env)),
    // Without a build there is nothing to try.
    ...(isBuilt ? [() => stage("the built application", () => vitest("e2e", env))] : []),
    () => stage("simulation", () => run("node", ["scripts/simulate.mjs", "--seeds", "100"])),
    ...(process.argv.includes("--devices")
      ? [() => stage("device bundles", () => run("npm", ["run", "bundle:devices"], { quiet: true }))]
      : []),
  ]);
}
rmSync(reports, { recursive: true, force: true });
console.log(`${totals.passed} passed, ${totals.failed} failed`);
