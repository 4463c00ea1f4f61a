// `npm run gallery`: shows every shared control with its states, in light and dark, and updates at each saved change.
import { fail, installPackages, run } from "./tools.mjs";

try {
  installPackages();
  await run("vite", ["--open", "/app/developer/sandbox/gallery/", ...process.argv.slice(2)]);
} catch (error) {
  fail(error);
}
