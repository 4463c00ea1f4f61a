// `npm run simulate -- --seeds 1000`: three devices and the local server, and everything that can go wrong between them.
import { fail, installPackages, run } from "./tools.mjs";

try {
  installPackages();
  await run("node", ["scripts/generate.mjs"], { quiet: true });
  await run("vite", ["build", "--config", "simulation/vite.config.ts"], { quiet: true });
  await run("vite", ["build", "--config", "simulation/vite.config.ts", "--mode", "device"], { quiet: true });
  await run("node", ["dist/simulation/main.js", ...process.argv.slice(2)]);
} catch (error) {
  fail(error);
}
