/** A small table of values by key in the browser's own database. Values may be all that a browser can copy, keys of ciphers too. */
interface IndexedStore<T> {
  readonly get: (key: string) => Promise<T | undefined>;
  /** Resolves when the value outlives the browser; with "strict" durability, a power cut too. */
  readonly set: (key: string, value: T) => Promise<void>;
  /** Keeps what is there, else stores the value. Gives what is stored. */
  readonly setOnce: (key: string, value: T) => Promise<T>;
  readonly remove: (key: string) => Promise<void>;
  readonly keys: () => Promise<readonly string[]>;
  readonly entries: () => Promise<readonly (readonly [key: string, value: T])[]>;
  readonly clear: () => Promise<void>;
}

const STORE = "values";
const textsOf = (keys: readonly IDBValidKey[]) => keys.filter((key) => typeof key === "string");

const open = (name: string, factory = indexedDB) =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const request = factory.open(name, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onerror = () => reject(request.error);
    request.onsuccess = () => resolve(request.result);
  });

/** Whether this page has had a database open. In windows that never let it open any, a new document is no help. */
let hasOpened = false;

/**
 * Safari ends the process behind all databases when memory is short. A page that had one open can't open any more until it is
 * loaded anew, but a new document within it can.
 */
async function openInFrame(name: string): Promise<IDBDatabase | null> {
  const frame = document.createElement("iframe");
  frame.hidden = true;
  document.body.append(frame);
  try {
    const database = await open(name, frame.contentWindow?.indexedDB);
    // Whatever was under way hears of its end before this, and would never do so without its document.
    database.onclose = () => frame.remove();
    return database;
  } catch {
    frame.remove();
    return null;
  }
}

export function createIndexedStore<T>(
  name: string,
  durability: IDBTransactionDurability = "relaxed",
): IndexedStore<T> {
  let connection: Promise<IDBDatabase> | undefined;

  const connect = async () => {
    try {
      const database = await open(name).catch(async (error: unknown) => {
        const other = hasOpened ? await openInFrame(name) : null;
        if (!other) throw error;
        return other;
      });
      hasOpened = true;
      database.onversionchange = () => database.close();
      return database;
    } catch (error) {
      connection = undefined;
      throw error;
    }
  };

  const begin = async (mode: IDBTransactionMode) => {
    const used = (connection ??= connect());
    const database = await used;
    try {
      return database.transaction(STORE, mode, { durability });
    } catch {
      // The browser has closed the database. Another call may have opened it again already.
      if (connection === used) connection = undefined;
      return (await (connection ??= connect())).transaction(STORE, mode, { durability });
    }
  };

  /** Runs one transaction. Its result counts when the whole of it is stored. */
  const run = async <R>(
    mode: IDBTransactionMode,
    work: (store: IDBObjectStore, done: (result: R) => void) => void,
  ) => {
    const transaction = await begin(mode);
    return new Promise<R>((resolve, reject) => {
      let result: R;
      transaction.oncomplete = () => resolve(result);
      let failure: unknown;
      // Once it was committed, Safari gives the reason here alone.
      transaction.onerror = ({ target }) => (failure = (target as IDBRequest).error);
      transaction.onabort = () => reject(transaction.error ?? failure);
      work(transaction.objectStore(STORE), (value) => (result = value));
      // By itself it ends when the page has heard of the results. Safari keeps a page that was left, which hears nothing, and all
      // others would wait for it.
      transaction.commit();
    });
  };
  const write = (work: (store: IDBObjectStore) => void) => run<void>("readwrite", work);
  const get = (key: string) =>
    run<T | undefined>("readonly", (store, done) => {
      const request: IDBRequest<T | undefined> = store.get(key);
      request.onsuccess = () => done(request.result);
    });

  return {
    get,
    set: (key, value) => write((store) => store.put(value, key)),
    async setOnce(key, value) {
      // Adding fails where there is a value.
      try {
        await write((store) => store.add(value, key));
        return value;
      } catch (error) {
        const stored = await get(key);
        if (stored === undefined) throw error;
        return stored;
      }
    },
    remove: (key) => write((store) => store.delete(key)),
    keys: () =>
      run("readonly", (store, done) => {
        const request = store.getAllKeys();
        request.onsuccess = () => done(textsOf(request.result));
      }),
    entries: () =>
      run("readonly", (store, done) => {
        const keys = store.getAllKeys();
        const values: IDBRequest<T[]> = store.getAll();
        values.onsuccess = () => {
          const names = textsOf(keys.result);
          done(values.result.map((value, at) => [names[at] ?? "", value] as const));
        };
      }),
    clear: () => write((store) => store.clear()),
  };
}
