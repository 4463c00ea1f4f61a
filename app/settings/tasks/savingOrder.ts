// Settings are in the store before they are in the database. Loading them from there during a save would bring back old
// values.

let lastSave: Promise<unknown> = Promise.resolve();
let saves = 0;

/** Saves one after the other, in the order of the calls. */
export const saveInOrder = (write: () => Promise<void>): Promise<void> => {
  saves += 1;
  const save = lastSave.then(write);
  lastSave = save.catch(() => {});
  return save;
};

/** Reads after all saves are done, and again if something was saved meanwhile. */
export const readSaved = async <Result>(read: () => Promise<Result>): Promise<Result> => {
  for (;;) {
    await lastSave;
    const known = saves;
    const result = await read();
    if (saves === known) return result;
  }
};
