// The engine was made for a system with files. Its databases lie in the browser's private files, which it reaches another
// way; from the system it needs the time, and random bytes for what tells one log of a database from the next.

const RANDOM_BYTES = "/dev/urandom";
const HANDLE = 3;
const NO_SUCH_FILE = -44;
const NOT_OPEN = 8;

/** The same imports without a file system, but for random bytes. */
export function withoutFiles(imports: WebAssembly.Imports, code: WebAssembly.Module): WebAssembly.Imports {
  const { memory } = imports.env as { readonly memory: WebAssembly.Memory };

  const textAt = (start: number): string => {
    const bytes = new Uint8Array(memory.buffer, start);
    return new TextDecoder().decode(bytes.slice(0, bytes.indexOf(0)));
  };

  const files: Record<string, (...args: readonly number[]) => number> = {
    __syscall_openat: (_folder, path = 0) => (textAt(path) === RANDOM_BYTES ? HANDLE : NO_SUCH_FILE),
    fd_close: () => 0,
    fd_read(_file, pieces = 0, count = 0, result = 0) {
      const view = new DataView(memory.buffer);
      let total = 0;
      for (let piece = pieces; piece < pieces + 8 * count; piece += 8) {
        const length = view.getUint32(piece + 4, true);
        crypto.getRandomValues(new Uint8Array(memory.buffer, view.getUint32(piece, true), length));
        total += length;
      }
      view.setUint32(result, total, true);
      return 0;
    },
  };
  for (const { name } of WebAssembly.Module.imports(code)) {
    if (/^(__syscall|_mmap|_munmap)_/.test(name)) files[name] ??= () => NO_SUCH_FILE;
    if (name.startsWith("fd_")) files[name] ??= () => NOT_OPEN;
  }
  return Object.fromEntries(
    Object.entries(imports).map(([name, functions]) => [name, { ...functions, ...files }]),
  );
}
