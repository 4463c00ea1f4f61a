// A setting is in the store before it is in the database. What is read from there meanwhile is older, and would undo it.

let lastSave: Promise<unknown> = Promise.resolve();
let saves = 0;

/** One after the other, in the order in which they were asked for. */
export const saveInOrder = (write: () => Promise<void>): Promise<void> => {
  saves += 1;
  const save = lastSave.then(write);
  lastSave = save.catch(() => {});
  return save;
};

/** Reads when everything is saved, and again when something was changed while it read. */
export const readSaved = async <Result>(read: () => Promise<Result>): Promise<Result> => {
  for (;;) {
    await lastSave;
    const known = saves;
    const result = await read();
    if (saves === known) return result;
  }
};
