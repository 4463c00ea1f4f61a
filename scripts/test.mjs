// `npm test`: every check and test, ending by itself. `--devices` adds the bundles for Android and iOS.
import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "./build.mjs";
import { fail, installPackages, provideBrowser, run, StepFailed } from "./tools.mjs";

const reports = mkdtempSync(join(tmpdir(), "kevra-tests-"));
const totals = { passed: 0, failed: 0 };

async function stage(name, work) {
  const start = performance.now();
  const took = () => `${((performance.now() - start) / 1000).toFixed(1)} s`;
  try {
    await work();
    console.log(`✓ ${name}  ${took()}`);
  } catch (error) {
    console.log(`✗ ${name}  ${took()}`);
    console.error(error instanceof StepFailed ? error.message : error);
    throw new StepFailed(`${name} failed`);
  }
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

/** Waits for all, so that one run shows every failure. */
async function together(...stages) {
  const results = await Promise.allSettled(stages);
  const failed = results.find((result) => result.status === "rejected");
  if (failed) throw failed.reason;
}

try {
  await stage("packages", () => installPackages());
  let browser = "";
  await stage("browser", async () => (browser = await provideBrowser()));
  const env = { CHROMIUM_PATH: browser };
  await stage("generated code", () => run("relay-compiler", [], { quiet: true }));
  await together(
    stage("format", () => run("oxfmt", ["--check", "."], { quiet: true })),
    stage("lint", () => run("oxlint", ["--type-aware", "--deny-warnings"], { quiet: true })),
    stage("texts", () => run("node", ["scripts/texts.mjs"], { quiet: true })),
    stage("types", async () => {
      for (const project of ["tsconfig.json", "tsconfig.node.json", "tsconfig.native.json"])
        await run("tsc", ["-p", project], { quiet: true });
    }),
    stage("build", build),
  );
  await stage("tests in Node", () => vitest("node", env));
  await stage("simulation", () =>
    run("node", ["scripts/simulate.mjs", "--seeds", "10000", "--seconds", "60"]),
  );
  await stage("tests in Chromium", () => vitest("web", env));
  await stage("the built application", () => vitest("e2e", env));
  if (process.argv.includes("--devices"))
    await stage("device bundles", () => run("npm", ["run", "bundle:devices"], { quiet: true }));
} catch (error) {
  process.exitCode = 1;
  if (!(error instanceof StepFailed)) fail(error);
} finally {
  rmSync(reports, { recursive: true, force: true });
  console.log(`${totals.passed} passed, ${totals.failed} failed`);
}
