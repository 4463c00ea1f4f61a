import { readFileSync } from "node:fs";
import { parse, print, visit } from "graphql";
import type { Plugin } from "vite";

const SCHEMA = /\.graphql\?raw$/;

/** Leaves out the descriptions of the schema. They are for its readers, and a third of what the first screen loads of it. */
export const shortSchema: Plugin = {
  name: "short-schema",
  apply: "build",
  enforce: "pre",
  load: {
    filter: { id: SCHEMA },
    handler(id) {
      const schema = visit(parse(readFileSync(id.replace(/\?raw$/, ""), "utf8")), {
        StringValue: (_node, key) => (key === "description" ? null : undefined),
      });
      return `export default ${JSON.stringify(print(schema))}`;
    },
  },
};
