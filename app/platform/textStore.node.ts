import { readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { dataFolder } from "./dataFolder";
import { beforeStorage } from "./faults";

type Texts = Readonly<Record<string, string>>;

/** Texts by key in one JSON file. Read afresh each time: a file is all that two runs of the application share. */
export function createTextStore(facility: string) {
  const path = () => join(dataFolder(facility), "texts.json");
  const read = (): Texts => {
    try {
      return JSON.parse(readFileSync(path(), "utf8")) as Texts;
    } catch (error) {
      if (error instanceof Error && "code" in error && error.code === "ENOENT") return {};
      throw error;
    }
  };
  return {
    read,
    write(texts: Texts): void {
      beforeStorage(facility);
      writeFileSync(`${path()}.new`, JSON.stringify(texts));
      renameSync(`${path()}.new`, path());
    },
  };
}
