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

export function createIndexedStore<T>(
  name: string,
  durability: IDBTransactionDurability = "relaxed",
): IndexedStore<T> {
  let connection: Promise<IDBDatabase> | undefined;

  const connect = () =>
    new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open(name, 1);
      const forget = () => (connection = undefined);
      request.onupgradeneeded = () => request.result.createObjectStore(STORE);
      request.onerror = () => {
        forget();
        reject(request.error);
      };
      request.onsuccess = () => {
        request.result.onclose = forget;
        request.result.onversionchange = () => {
          request.result.close();
          forget();
        };
        resolve(request.result);
      };
    });

  /** Runs one transaction. Its result counts when the whole of it is stored. */
  const run = async <R>(
    mode: IDBTransactionMode,
    work: (store: IDBObjectStore, done: (result: R) => void) => void,
  ) => {
    const database = await (connection ??= connect());
    return new Promise<R>((resolve, reject) => {
      const transaction = database.transaction(STORE, mode, { durability });
      let result: R;
      transaction.oncomplete = () => resolve(result);
      transaction.onabort = () => reject(transaction.error);
      work(transaction.objectStore(STORE), (value) => (result = value));
    });
  };
  const write = (work: (store: IDBObjectStore) => void) => run<void>("readwrite", work);

  return {
    get: (key) =>
      run("readonly", (store, done) => {
        const request: IDBRequest<T | undefined> = store.get(key);
        request.onsuccess = () => done(request.result);
      }),
    set: (key, value) => write((store) => store.put(value, key)),
    setOnce: (key, value) =>
      run("readwrite", (store, done) => {
        const request: IDBRequest<T | undefined> = store.get(key);
        request.onsuccess = () => {
          if (request.result === undefined) store.put(value, key);
          done(request.result ?? value);
        };
      }),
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
