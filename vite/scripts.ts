import { minifySync, type Plugin, type Rolldown } from "vite";

// Chromium keeps what it has made of plain scripts. Modules it reads and compiles anew at each start, which took longer
// than running them. So the application comes as plain scripts, which get one another as in Node: each begins with a call
// of `script` that says which others it needs.

type Exports = Record<string, unknown>;

interface Script {
  readonly needs: readonly string[];
  readonly make: (require: (path: string) => unknown, exports: Exports) => void;
  exports?: Exports;
}

declare global {
  function script(path: string, needs: Script["needs"], make: Script["make"]): void;
}

/** Runs in the page before all scripts. Those that stand in the page itself come first, and `start` among them begins. */
export function connectScripts(takeFirst: () => void, start: string): void {
  const scripts = new Map<string, Script>();
  const files = new Map<string, Promise<unknown>>();
  const pageIsRead = new Promise((resolve) =>
    document.addEventListener("readystatechange", resolve, { once: true }),
  );
  globalThis.script = (path, needs, make) => void scripts.set(path, { needs, make });

  const fetchFile = (path: string) =>
    new Promise((resolve, reject) => {
      const element = document.createElement("script");
      element.src = `/assets/${path}`;
      // A guest network gives its own page in place of the script, which is no error.
      element.onload = element.onerror = () => {
        if (scripts.has(path)) return resolve(undefined);
        // Whoever asks again gets it when the network is back.
        files.delete(path);
        reject(new Error(`${path} could not be loaded`));
      };
      document.head.append(element);
    });

  const gather = async (path: string, gathered = new Set<string>()): Promise<void> => {
    if (gathered.has(path)) return;
    gathered.add(path);
    if (!scripts.has(path)) {
      const file = files.get(path) ?? fetchFile(path);
      files.set(path, file);
      await file;
    }
    await Promise.all(scripts.get(path)!.needs.map((needed) => gather(needed, gathered)));
  };

  const run = (path: string): Exports => {
    const script = scripts.get(path)!;
    if (!script.exports) {
      script.exports = {};
      script.needs.forEach(run);
      script.make(require, script.exports);
    }
    return script.exports;
  };

  /** Gives at once what a script needs from its start, and a promise where `import()` asks for what is not there yet. */
  const require = (path: string): unknown =>
    scripts.get(path)?.exports ?? Promise.all([gather(path), pageIsRead]).then(() => run(path));

  takeFirst();
  run(start);
}

const pathOf = (fileName: string) => fileName.replace("assets/", "./");

/** These chunks with all that they need. */
function withNeeded(
  chunks: readonly Rolldown.OutputChunk[],
  bundle: Rolldown.OutputBundle,
): ReadonlySet<Rolldown.OutputChunk> {
  const found = new Set(chunks);
  // What is added on the way has its turn too.
  for (const { imports } of found)
    for (const name of imports) {
      const needed = bundle[name];
      if (needed?.type === "chunk") found.add(needed);
    }
  return found;
}

export const plainScripts: Plugin = {
  name: "plain-scripts",
  apply: "build",
  config: () => ({
    // Only asked for the addresses of other files, which all begin at the root.
    define: { "import.meta.url": "location.href" },
    build: {
      modulePreload: false,
      cssCodeSplit: false,
      rolldownOptions: {
        checks: { emptyImportMeta: false },
        output: {
          format: "cjs",
          strict: true,
          // One other letter would double what the browser keeps of a script.
          charset: "ascii",
          // The brackets around the function have it compiled with the script, beside the page, and not when it runs.
          postBanner: ({ fileName, imports }) =>
            `script(${JSON.stringify(pathOf(fileName))},${JSON.stringify(imports.map(pathOf))},(function(require,exports){`,
          postFooter: "}))",
        },
      },
    },
  }),
  // Of a library without modules it would ask for the default export while the script is still on its way.
  renderChunk: (code) =>
    code.replaceAll(
      /\(\) => (\/\* @__PURE__ \*\/ [\w.$]+)\((require\("[^"]+"\))\.default, 1\)/g,
      "() => $2).then((library) => $1(library.default, 1)",
    ),
  transformIndexHtml: {
    order: "post",
    handler(html, { bundle = {}, chunk: start }) {
      if (!start) return html;
      // The page's own script is short and starts the database, for which everything waits. So it stands in the page.
      const inPage = withNeeded([start], bundle);
      const codes = [...inPage].map(({ code }) => code).join(";");
      const source = `(${String(connectScripts)})(()=>{${codes}},${JSON.stringify(pathOf(start.fileName))})`;
      const { code } = minifySync("page.js", source);
      const application = Object.values(bundle).filter(
        (file) => file.type === "chunk" && file.moduleIds.some((id) => id.endsWith("/app/index.ts")),
      );
      const others = [...withNeeded(application as Rolldown.OutputChunk[], bundle)].filter(
        (chunk) => !inPage.has(chunk),
      );
      return {
        html: html.replace(/<script type="module".*?<\/script>/, () => `<script>${code}</script>`),
        // The browser reads the application's at the same time.
        tags: others.map(({ fileName }) => ({
          tag: "link",
          attrs: { rel: "preload", as: "script", href: `/${fileName}` },
        })),
      };
    },
  },
};
