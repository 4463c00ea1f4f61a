import { readFileSync } from "node:fs";
import { parse, print, stripIgnoredCharacters, visit } from "graphql";
import type { Plugin } from "vite";

const SCHEMA = /\.graphql\?raw$/;

/**
 * Leaves out the descriptions and blanks of the schema. They are for its readers, and the descriptions alone a third of what the
 * first screen loads of it.
 */
export const shortSchema: Plugin = {
  name: "short-schema",
  apply: "build",
  enforce: "pre",
  load: {
    filter: { id: SCHEMA },
    handler(id) {
      const { definitions } = visit(parse(readFileSync(id.replace(/\?raw$/, ""), "utf8")), {
        StringValue: (_node, key) => (key === "description" ? null : undefined),
      });
      // Types are found in the text by their lines.
      const lines = definitions.map((definition) => stripIgnoredCharacters(print(definition)));
      return `export default ${JSON.stringify(lines.join("\n"))}`;
    },
  },
};
