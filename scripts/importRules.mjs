// Rules for the linter: areas of the application import downwards, in the order of the README's "Find your way", and what
// the frame reads of them is light.
import { readFileSync } from "node:fs";
import { join, relative, resolve, sep } from "node:path";

const root = resolve(import.meta.dirname, "..");
const readme = readFileSync(join(root, "README.md"), "utf8");
const rows = readme.split("\n").filter((line) => line.startsWith("| `app/"));
const areas = rows.flatMap((row) => [...row.matchAll(/`app\/(\w+)`/g)].map(([, area]) => area));

/** Nothing for files beside the areas, such as the entry. */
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

/** What the first script has anyway, and an area's own slices. */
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

export default { meta: { name: "imports" }, rules: { downwards, light } };
