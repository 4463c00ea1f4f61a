import { PROTECTED_FOLDER } from "./types";

/** The parts of a path. Names reach this place from server data too, and none may lead out of the application's folder. */
export function partsOf(path: string): readonly string[] {
  const parts = path.split("/");
  if (parts.some((part) => part === "" || part === "." || part === ".." || /[\\\0]/.test(part)))
    throw new Error(`Not a path of a file: ${JSON.stringify(path)}`);
  return parts;
}

export const isProtected = (path: string): boolean => partsOf(path)[0] === PROTECTED_FOLDER;
