import { CAPTURED_PATH } from "../camera/types";
import { adopt } from "../files";
import { hex } from "../hex";
import { random } from "../random";

export const newPath = (): string => `${CAPTURED_PATH}/${hex(random.bytes(16))}`;

/** Puts a film that the system has written among the application's files, under its own ending. */
export const takeOver = async (uri: string): Promise<string> => {
  const path = `${newPath()}${uri.slice(uri.lastIndexOf(".")).toLowerCase()}`;
  await adopt(uri, path);
  return path;
};
