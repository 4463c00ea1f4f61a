/** Belongs to a database that was not closed. Left behind, it would damage the next file of that name. */
export const COMPANIONS = ["-wal", "-shm", "-journal"] as const;

/** A copy takes its real name when it is whole. */
export const UNFINISHED_COPY = "-copy";

export const isCompanion = (name: string): boolean =>
  [...COMPANIONS, UNFINISHED_COPY].some((ending) => name.endsWith(ending));

/** Names reach this place from server data too; none may lead out of the folder. */
export function checkName(name: string): string {
  if (!/^\w[\w.-]*$/.test(name) || isCompanion(name))
    throw new Error(`Not a database name: ${JSON.stringify(name)}`);
  return name;
}
