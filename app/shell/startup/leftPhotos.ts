import { STORAGE_KEY } from "../../core/storageKeys";
import { CAPTURED_PATH } from "../../platform/camera/types";
import { files } from "../../platform/files";
import { keyValue } from "../../platform/keyValue";

/**
 * Deletes photos that were neither saved nor discarded before the application ended. Each is kept for one start, since
 * a photo that is new now may be in use.
 */
export const removeLeftPhotos = async (): Promise<void> => {
  if (!(await files.exists(CAPTURED_PATH))) return;
  const [present, former, answers] = await Promise.all([
    files.list(CAPTURED_PATH),
    keyValue.get(STORAGE_KEY.CAPTURED_FILES),
    keyValue.get(STORAGE_KEY.UNSAVED_ANSWERS),
  ]);
  const wasThere: readonly string[] = JSON.parse(former ?? "[]");
  const isLeft = (name: string) => wasThere.includes(name) && !answers?.includes(name);
  for (const name of present.filter(isLeft)) await files.remove(`${CAPTURED_PATH}/${name}`);
  const kept = present.filter((name) => !isLeft(name));
  await keyValue.set(STORAGE_KEY.CAPTURED_FILES, JSON.stringify(kept));
};
