import { File } from "expo-file-system";
import { CAPTURED_PATH } from "../camera/types";
import { files } from "../files";
import { hex } from "../hex";
import { random } from "../random";

export const newPath = (): string => `${CAPTURED_PATH}/${hex(random.bytes(16))}`;

/** Puts a film that the system has written among the application's files, under its own ending. */
export const takeOver = async (uri: string): Promise<string> => {
  const path = `${newPath()}${uri.slice(uri.lastIndexOf(".")).toLowerCase()}`;
  const written = new File(uri);
  await files.write(path, await written.bytes());
  written.delete();
  return path;
};
