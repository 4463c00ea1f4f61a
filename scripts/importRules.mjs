// Rules for the linter. `downwards`: areas of the application import only areas below them, in the order of the
// README's "Find your way". `light`: an `area.ts` imports only what the first script contains anyway. `distinct`: an
// import finds the same file on every disk.
import { readdirSync, readFileSync } from "node:fs";
import { basename, dirname, join, relative, resolve, sep } from "node:path";

const root = resolve(import.meta.dirname, "..");
const readme = readFileSync(join(root, "README.md"), "utf8");
const rows = readme.split("\n").filter((line) => line.startsWith("| `app/"));
const areas = rows.flatMap((row) => [...row.matchAll(/`app\/(\w+)`/g)].map(([, area]) => area));

/** The area of a file, or undefined for files that lie directly in `app`, such as the entry. */
const areaOf = (path) => /^app\/(\w+)\//.exec(relative(root, path).replaceAll(sep, "/"))?.[1];

const downwards = {
  create(context) {
    const file = context.filename;
    const from = areaOf(file);
    const check = ({ source }) => {
      if (!from || typeof source?.value !== "string" || !source.value.startsWith(".")) return;
      const to = areaOf(resolve(file, "..", source.value));
      if (!to || to === from) return;
      const unknown = [from, to].find((area) => !areas.includes(area));
      if (unknown)
        context.report({ node: source, message: `The README does not say where app/${unknown} stands.` });
      else if (areas.indexOf(to) < areas.indexOf(from))
        context.report({
          node: source,
          message: `app/${to} stands above app/${from} (README, "Find your way").`,
        });
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportAllDeclaration: check,
      ExportNamedDeclaration: check,
    };
  },
};

/** What an `area.ts` may import: modules that the first script contains anyway, and the area's own state. */
const LIGHT = /^app\/((core|router|state)\/|\w+\/state\/)/;

const light = {
  create: (context) => ({
    ImportDeclaration({ source, importKind }) {
      if (importKind === "type") return;
      const path = relative(root, resolve(context.filename, "..", source.value)).replaceAll(sep, "/");
      if (source.value.startsWith(".") && LIGHT.test(`${path}/`)) return;
      const message = "Every area.ts is part of the first script. A function can load this later.";
      context.report({ node: source, message });
    },
  }),
};

/** The name of a file without its endings: platforms and tests have several. */
const nameOf = (file) => basename(file).split(".")[0];

const distinct = {
  create: (context) => ({
    Program(node) {
      const name = nameOf(context.filename);
      const isLike = (other) => other !== name && other.toLowerCase() === name.toLowerCase();
      const twin = readdirSync(dirname(context.filename)).find((file) => isLike(nameOf(file)));
      if (twin)
        context.report({
          node,
          message: `Only capitals tell this name from ${twin}, and some disks ignore them.`,
        });
    },
  }),
};

export default { meta: { name: "imports" }, rules: { distinct, downwards, light } };
