import { readFile } from "node:fs/promises";
import { parse, print, visit } from "graphql";
import type { Plugin } from "vite";

// Libraries bring along much that nothing here uses, and that the bundler cannot tell from the rest.

/**
 * The database engine has several ways to store files, of which the application uses one, and tables written in
 * JavaScript. These are its own questions whether to leave such a part out. It also brings a worker of its own.
 */
const UNUSED_IN_ENGINE =
  /sqlite3\.config\.disable\??\.vfs(\??\.kvvfs|\??\.opfs|(\?\.)?\["opfs-(vfs|wl)"\])|!sqlite3\.wasm\.exports\.sqlite3_declare_vtab/g;

export const smallEngine: Plugin = {
  name: "small-engine",
  transform: {
    filter: { id: /sqlite-wasm/ },
    handler: (code) => ({
      code: code
        .replace(UNUSED_IN_ENGINE, "true")
        .replace("sqlite3.initWorker1API = function", "sqlite3.initWorker1API = true || function"),
      map: null,
    }),
  },
};

const USED_HOOKS = ["useFragment", "useRelayEnvironment", "RelayEnvironmentProvider"];

/** Subscriptions, updates through queries, a cache of answers, and what is behind switches. */
const UNUSED_IN_RELAY =
  /\/(requestSubscription|createUpdatableProxy|RelayQueryResponseCache|useFragmentInternal_CURRENT|(observe|waitFor)\w+Experimental|NormalizationEngine)\.js$/;

export const smallRelay: Plugin = {
  name: "small-relay",
  load: {
    filter: { id: /\/(react-relay|relay-runtime)\/lib\// },
    handler(id) {
      if (id.endsWith("/react-relay/lib/hooks.js"))
        return USED_HOOKS.map((name) => `exports.${name} = require("./relay-hooks/${name}");`).join("\n");
      return UNUSED_IN_RELAY.test(id) ? "module.exports = {};" : null;
    },
  },
};

/** A test validates the schema, whose text ships with the application. Checking one needs a description of all schemas. */
export const validSchema: Plugin = {
  name: "valid-schema",
  load: {
    filter: { id: /\/graphql\/type\/validate\.mjs$/ },
    handler: () => `
      export const validateSchema = () => [];
      export const assertValidSchema = () => {};
      export const validateDefaultInput = () => {};`,
  },
};

/** Comments and descriptions of the schema are for whoever reads its source. */
export const schemaWithoutComments: Plugin = {
  name: "schema-without-comments",
  enforce: "pre",
  load: {
    filter: { id: /\.graphql\?raw$/ },
    async handler(id) {
      const schema = parse(await readFile(id.replace("?raw", ""), "utf8"), { noLocation: true });
      const bare = visit(schema, {
        enter: (node) => ("description" in node ? { ...node, description: undefined } : undefined),
      });
      return `export default ${JSON.stringify(print(bare))}`;
    },
  },
};
