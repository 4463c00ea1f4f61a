import type { Plugin } from "vite";

// Libraries bring along much that nothing here uses, and that the bundler cannot tell from the rest.

/**
 * The database engine can store files in several ways, keep notes of changes, offer tables written in JavaScript and
 * answer from a worker of its own. The application uses one way to store files. Some parts ask whether they are wanted;
 * others are left out with the places that name them.
 */
const UNUSED_IN_ENGINE: readonly (readonly [RegExp, string])[] = [
  [/sqlite3\.config\.disable\??\.vfs(\??\.kvvfs|\??\.opfs|(\?\.)?\["opfs-(vfs|wl)"\])/g, "true"],
  [/!sqlite3\.wasm\.exports\.sqlite3_declare_vtab/g, "true"],
  [/!!wasm\.exports\.sqlite3changegroup_add/g, "false"],
  [/sqlite3\.initWorker1API = function/, "sqlite3.initWorker1API = true || function"],
  [
    /(capi\.sqlite3_(?:create_\w+|values?_to_js|result_(?:error_)?js|js_(?:posix|vfs)_create_file|js_db_export|wasmfs_\w+|db_config|config|column_js)) = function/g,
    "$1 = (() => {}) || function",
  ],
  // The file system, in whose place app/platform/sqlite/system.web.ts stands.
  [/\b(__syscall_\w+|_mmap_js|_munmap_js|fd_\w+): _\w+,/g, ""],
  [
    /^\s*(if \(.*noFSInit.*|TTY\.init\(\);|FS\.ignorePermissions = .*|FS\.\w+ = FS_\w+;|FS\.staticInit\(\);)$/gm,
    "",
  ],
  [/var (\w*FS|PATH|TTY|SYSCALLS) = \{/g, "var $1 = true || {"],
  // Makes and removes a file at each start, to learn whether the browser is too old for the application anyway.
  [/const apiVersionCheck = async \(\) => \{/, "$& return true;"],
  // Second names for the engine's functions.
  [/Module\["_\w+"\] = wasmExports\["\w+"\];/g, ""],
];

export const smallEngine: Plugin = {
  name: "small-engine",
  transform: {
    filter: { id: /sqlite-wasm/ },
    handler: (code) => ({
      code: UNUSED_IN_ENGINE.reduce((left, [part, instead]) => left.replace(part, instead), code),
      map: null,
    }),
  },
};

const NOTHING = "module.exports = {};";

/** What Relay's libraries offer here. The linter refuses other imports from them. */
const RELAY: Readonly<Record<string, string>> = {
  "react-relay/lib/hooks": ["useFragment", "useRelayEnvironment", "RelayEnvironmentProvider"]
    .map((name) => `exports.${name} = require("./relay-hooks/${name}");`)
    .join("\n"),
  "relay-runtime/lib/index": `
    Object.assign(
      exports,
      require("./query/GraphQLTag"),
      require("./store/RelayModernOperationDescriptor"),
      require("./store/RelayModernSelector"),
      require("./util/handlePotentialSnapshotErrors"),
    );
    exports.Environment = require("./store/RelayModernEnvironment");
    exports.Network = require("./network/RelayNetwork");
    exports.RecordSource = require("./store/RelayRecordSource");
    exports.Store = require("./store/RelayModernStore");
    exports.commitLocalUpdate = require("./mutations/commitLocalUpdate");
    exports.commitMutation = require("./mutations/commitMutation");
    exports.fetchQuery = require("./query/fetchQuery");
    // For react-relay.
    exports.RelayFeatureFlags = require("./util/RelayFeatureFlags");
    exports.getPendingOperationsForFragment = require("./util/getPendingOperationsForFragment");
    exports.recycleNodesInto = require("./util/recycleNodesInto");
    exports.__internal = {
      ...require("./query/fetchQueryInternal"),
      createRelayContext: require("./store/createRelayContext"),
      createRelayLoggingContext: require("./store/createRelayLoggingContext"),
    };`,
  // Fields that are computed on the client.
  "relay-runtime/lib/store/live-resolvers/LiveResolverCache": `
    const { NoopResolverCache } = require("../ResolverCache");
    exports.LiveResolverCache = class extends NoopResolverCache {
      unsubscribeFromLiveResolverRecords() {}
      invalidateResolverRecords() {}
    };
    exports.getUpdatedDataIDs = (ids) => ids;`,
  "react-relay/lib/relay-hooks/QueryResource": NOTHING,
  "react-relay/lib/relay-hooks/useFragmentInternal_CURRENT": NOTHING,
  // Directives that change lists of records.
  "relay-runtime/lib/handlers/RelayDefaultHandlerProvider": NOTHING,
  "relay-runtime/lib/mutations/RelayDeclarativeMutationConfig": NOTHING,
  // Updates through queries.
  "relay-runtime/lib/mutations/createUpdatableProxy": NOTHING,
};

/** What the compiler writes for an operation that needs one of them. */
const NEEDS_UNUSED = /"kind": "(LinkedHandle|ScalarHandle|RelayResolver|RelayLiveResolver|ClientEdge\w+)"/;

export const smallRelay: Plugin = {
  name: "small-relay",
  load: {
    filter: { id: /\/(react-relay|relay-runtime)\/lib\// },
    handler: (id) => RELAY[/node_modules\/(.*)\.js$/.exec(id)?.[1] ?? ""],
  },
  transform: {
    filter: { id: /\/__generated__\//, code: NEEDS_UNUSED },
    handler(_code, id) {
      this.error(`${id} needs a part of relay-runtime that vite/unused.ts leaves out.`);
    },
  },
};

/**
 * The schema ships with the application and a test validates it, so checking it, which needs a description of all schemas,
 * is left out. So is what helps people who write operations by hand: proposals, and the place of an error in the text.
 */
const INSTEAD_IN_GRAPHQL: Readonly<Record<string, string>> = {
  "type/validate": `
    export const validateSchema = () => [];
    export const assertValidSchema = () => {};
    export const validateDefaultInput = () => {};`,
  "language/printer": "export const print = ({ kind, value }) => String(value ?? kind);",
  "language/printLocation": `export const printLocation = () => "", printSourceLocation = printLocation;`,
  "jsutils/suggestionList": "export const suggestionList = () => [];",
  diagnostics: "export const shouldTrace = () => false;",
};

export const smallGraphQL: Plugin = {
  name: "small-graphql",
  load: {
    filter: { id: /\/node_modules\/graphql\// },
    handler: (id) => INSTEAD_IN_GRAPHQL[/\/graphql\/(.*)\.mjs$/.exec(id)?.[1] ?? ""],
  },
};

/** Chromium throws at a rule for another browser, and with its tools attached reads the whole script again to say where. */
export const smallStyles: Plugin = {
  name: "small-styles",
  transform: {
    filter: { id: /react-native-web\/dist\/exports\/StyleSheet\/dom\/index\.js/ },
    handler: (code) => ({ code: code.replace(/^\s*"button::-moz-focus-inner.*$/m, ""), map: null }),
  },
};
