// `npm start`: installs and builds what is missing, then serves the application until Ctrl+C.
import { build } from "./build.mjs";
import { fail, installPackages, run } from "./tools.mjs";

try {
  installPackages();
  await build();
  await run("node", ["dist/server/start.js", ...process.argv.slice(2)]);
} catch (error) {
  fail(error);
}
