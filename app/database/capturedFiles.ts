import { getContextInfo } from "../core/context";
import { logGeneral } from "../core/logging";
import { clock } from "../platform/clock";
import { files } from "../platform/files";
import { getFullPath } from "./paths";

/** Takes a file that the device captured into the current location's media folder and gives its name there. */
export async function moveFile(sourcePath: string, id: string, extension: string): Promise<string> {
  const name = `${id}.${extension}`;
  try {
    const { locationId } = getContextInfo();
    if (!locationId) throw new Error("No location is open");
    await files.move(sourcePath.replace("file://", ""), getFullPath(name, locationId));
  } catch (error) {
    logGeneral.error("ERROR MOVING FILE: ", error);
    throw error;
  }
  return name;
}

/** Columns of a file that was captured on this device just now and isn't uploaded. */
export const newOnDevice = () => ({ uploaded: 0, downloaded: clock.now() });
